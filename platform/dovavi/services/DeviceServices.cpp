/*
 * Answers requests to the device from what a desktop has: the journal, switches, user data, the
 * environment and the process's own figures. Launches and rewards are written down, and a switch
 * decides how they turn out. The language is stored with the user data and handed on to the file
 * lookup, while the waiting spinner is shared by its show and hide through one weak pointer.
 */
#include "DeviceServices.h"

#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>

#include "Actions.h"
#include "CMService.h"
#include "ConfigurationService.h"
#include "Journal.h"
#include "NotificationCenter.h"
#include "Overlay.h"
#include "OwnPictures.h"
#include "Post.h"
#include "Switches.h"
#include "UserDataService.h"

namespace WUX {

using stage::Journal;
using stage::Switches;

int CDeviceOrientation::ms_val = 4;
// Null until setInstance() hands over a factory.
std::unique_ptr<ImagePickerControllerFactoryService> ImagePickerControllerFactoryService::s_instance;

void AppLauncher::OpenApp(const std::string& bundleId, const std::string& link, const std::string& storeId) {
    constexpr const char* allowed[]{"http://", "https://", "market://", "amzn://", "itms-apps://"};
    if (std::none_of(std::begin(allowed), std::end(allowed),
                     [&](const char* scheme) { return link.starts_with(scheme); }))
        return stage::log(5, "apps", "no address of a web page or a store: %s", link.c_str());
    Journal::add("apps", "open", {{"id", bundleId}, {"link", link}, {"store id", storeId}});
}
void AppLauncher::openStoreApp() { Journal::add("apps", "open store"); }
bool AppLauncher::isLocalApp(const std::string& bundleId) {
    return Switches::get("app " + bundleId) == "installed";
}
std::string AppLauncher::getAppVersion() {
    const std::string version = ConfigurationService::instance().getValue("applicationVersion");
    return version.empty() ? "1.0" : version;  // others remember for which one they did something
}

void RewardedAdsService::show() {
    const std::string outcome = Switches::get("reward");
    Journal::add("reward", "show", {{"outcome", outcome}});
    // The outcome was read before and is copied in, so a switch changed in the meantime doesn't
    // alter this film's answer.
    stage::post([outcome] {
        NotificationCenter& center = NotificationCenter::sharedNotificationCenter();
        // With the switch unset or set to another word this is the one notification; the "will
        // show" and "did show" pair frames real outcomes only.
        if (outcome != "success" && outcome != "fail") return center.post("rewardedAdNotReady");
        center.post("rewardedAdWillShowNew");
        center.post(outcome == "success" ? "rewardedAdShowSuccess" : "rewardedAdShowFail");
        center.post("rewardedAdDidShowNew");
    });
}
RewardedAdsService* RewardedAdsServiceFactory::getRewardedAdsService() {
    static RewardedAdsService service;
    return &service;
}

namespace {
stage::Weak<stage::Overlay> spinner;
}

void ProgressDialogService::show() {
    Journal::add("progress", "show");
    // Shows aren't counted: a second one keeps the spinner that is there, and a single hide() ends
    // it.
    if (spinner) return;
    const auto overlay = stage::make<stage::Overlay>();
    overlay->init({0, 0, 0, 60});
    const stage::Size page = overlay->contentSize();
    // Without the picture the overlay is shown all the same, just with no wheel.
    if (stage::Sprite* wheel = createOwnPicture("platform/misc/activityindicator.png")) {
        wheel->setPosition(page.width / 2, page.height / 2);
        wheel->run(stage::RepeatForever::create(stage::RotateBy::create(1, 360)));
        overlay->addChild(wheel);
    }
    overlay->show();
    spinner = overlay;
}

void ProgressDialogService::hide() {
    Journal::add("progress", "hide");
    if (spinner) spinner->close();
}

constexpr const char* chosenLanguage = "preferred_language";

void LanguageService::setPreferredLanguage(const std::string& code) {
    UserDataService::instance().put(chosenLanguage, code);
    UserDataService::instance().save();
    // Asks again instead of passing the code on: after "" was stored, the environment's language
    // or "en" must apply.
    CMService::setLanguage(getPreferredLanguage());
}

std::string LanguageService::getPreferredLanguage(bool) {
    if (std::string chosen = UserDataService::instance().get(chosenLanguage); !chosen.empty()) return chosen;
    const auto letter = [](char c) { return c >= 'a' && c <= 'z'; };
    // The first variable that is set and not empty decides, even if it names no language: LC_ALL
    // "C" gives "en" though LANG is "de_DE.UTF-8", which alone would give "de".
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* locale = std::getenv(name); locale && *locale)
            return letter(locale[0]) && letter(locale[1]) ? std::string(locale, 2) : "en";
    return "en";
}

uint64_t MemoryUsageService::getUsedMemory() {
    uint64_t all = 0, resident = 0;
    std::ifstream pages("/proc/self/statm");
    pages.imbue(std::locale::classic());  // elsewhere a blank may stand within a number
    // Both numbers count pages, hence the multiplication: 2560 resident pages of 4096 bytes are
    // 10485760 bytes. If the file can't be read, the result is 0.
    pages >> all >> resident;
    return resident * static_cast<uint64_t>(sysconf(_SC_PAGESIZE));
}

}  // namespace WUX
