/*
 * Asks for a rating through the platform's dialog and sends the outcome to analytics. The
 * deprecated service checks its own conditions for older scripts and then hands the work to the
 * service in ms_pRateUsService. Whether asking is armed and which app version has been dealt with
 * are kept in UserDataService; pauses, the last vote and the time of the last dialog live only in
 * the objects. A vote, or a closing while paused, ends the asking for the current version.
 */
#include "RateUsService.h"

#include "Analytics.h"
#include "AuthorMessage.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "ConfigurationService.h"
#include "DeviceServices.h"
#include "Enumerations.h"
#include "IContentController.h"
#include "IPlatformDialogManager.h"
#include "Logger.h"
#include "UserDataService.h"
#include "qzLog.h"

using Interfaces = CQZActionsInterfaces;
using WUX::Analytics;
using WUX::UserDataService;

namespace qzServices {

namespace {
constexpr int rateUs = valueOf(CPlatformDialogTypeEnumData, "rateUs");
// Written by the new service but checked only by the deprecated one, where nothing but "1" counts
// as armed.
constexpr const char* isArmed = "rateUsServiceIsArmed";
constexpr const char* usedVersion = "rateUsWasUsedVersion";

bool refuse(const char* reason) {
    qzPrint("RateUsDialog: failed %s", reason);
    return false;
}

void report(const std::string& result) {
    Analytics::logEvent(false, "QZ_QZ_RateUsResult", {{"QZ_Location ID", result}});
}
}  // namespace

// --- The service

bool RateUsServiceNew::showRateUsDialog(const std::string& location) {
    // Compares for equality, not for order: after a vote on 2.1 the dialog is refused on 2.1 and
    // possible again on any other version.
    if (UserDataService::instance().get(usedVersion) == WUX::AppLauncher::getAppVersion())
        return refuse(" - was used on current version");
    IPlatformDialogManager* dialogs = Interfaces::ms_pPlatformDialogManager;
    if (dialogs && dialogs->isDialogLoaded(rateUs)) return refuse(" - dialog was already loaded");
    if (!dialogs || !dialogs->loadDialog(rateUs)) return false;
    // An empty location sends no event and leaves m_location as it was, so a later vote or closing
    // is reported under the former one.
    if (!location.empty()) {
        m_location = location;
        Analytics::logEvent(false, "QZ_QZ_RateUsDialog", {{"QZ_Location ID", location}});
    }
    return true;
}

// With m_location "end", 4 stars are reported as "QZ_High_end" and 3 as "QZ_Low_end". A number out
// of range is logged as an error and isn't remembered as a vote, yet it ends the asking for this
// version as well.
void RateUsServiceNew::vote(int stars) {
    if (stars >= 1 && stars <= 5) {
        m_lastVote = stars;
        report((stars >= 4 ? "QZ_High_" : "QZ_Low_") + m_location);
    } else {
        const std::string text =
            "Invalid Vote value: " + std::to_string(stars) + " must be between: 1 and: 5";
        qzLog(6, "QZ", "%s", text.c_str());
        WUX::Logger::instance().logEvent(WUX::logErrors, text, WUX::levelError);
    }
    stopService();
}

void RateUsServiceNew::onClose() {
    // A vote has been reported already, so the closing after it adds nothing.
    if (m_lastVote != 0) return;
    // Without a pause the version isn't marked as used, and the dialog may come again.
    if (m_paused) stopService();
    Analytics::logEvent(
        false, "QZ_QZ_RateUsResult",
        {{"QZ_Location ID", "QZ_Close_" + m_location}, {"QZ_Is Suppressed", m_paused ? "QZ_Yes" : "QZ_No"}});
}

void RateUsServiceNew::arm(bool armed) {
    UserDataService::instance().put(isArmed, armed ? "1" : "0");
    UserDataService::instance().save();
}

void RateUsServiceNew::stopService() {
    // Has to precede arm, whose save then stores both values.
    UserDataService::instance().put(usedVersion, WUX::AppLauncher::getAppVersion());
    arm(false);
}

void RateUsServiceNew::reset() {
    m_lastVote = 0;
    m_paused = false;
    for (const char* key : {isArmed, usedVersion}) UserDataService::instance().remove(key);
    UserDataService::instance().save();
}

// --- What older scripts use

namespace {
// The current service, which does the work; it may be null.
WUX::RateUsInterface* insteadOf(const std::string& operation, const char* note = "") {
    ShowOnce("Using old rateUsService:" + operation +
             " - it's deprecated. Please use the new rate us service" + note);
    return Interfaces::ms_pRateUsService;
}
}  // namespace

bool RateUsServiceDeprecated::showRateUsDialog(const std::string& location) {
    // Called ahead of the checks, so the deprecation message comes even when the dialog is
    // refused.
    WUX::RateUsInterface* service = insteadOf("showRateUsDialog");
    const IContentController* book = Interfaces::ms_pContentController;
    if (m_paused) return refuse("- is supressed");
    // Scene 0 is the cover.
    if (!book || book->getSceneIndex() < 1) return refuse(" - is on cover scene");
    if (UserDataService::instance().get(isArmed) != "1") return refuse(" - is not armed");
    if (isBelowMinimumTimeBetweenDialogs()) return refuse(" - below minimum time between dialogs");
    if (!service || !service->showRateUsDialog(location)) return false;
    // Noted only once the dialog has loaded, so a refused try doesn't start the waiting time.
    // Disarming makes content arm again before the next one.
    m_shownThisRun = true;
    m_lastShownTime = stage::Clock::now();
    service->arm(false);
    return true;
}

// With the default of 600 and a dialog at 1000, a try at 1599 is too early and one at 1600 is not.
// m_shownThisRun is needed because the initial time of 0 would otherwise pass for a dialog.
bool RateUsServiceDeprecated::isBelowMinimumTimeBetweenDialogs() const {
    const int minimum = WUX::ConfigurationService::instance().getInt("minTimeBetweenRateUsDialogsInSec", 600);
    return m_shownThisRun && stage::Clock::now() - m_lastShownTime < minimum;
}

void RateUsServiceDeprecated::vote(int stars) {
    if (auto* service = insteadOf("vote")) service->vote(stars);
}

void RateUsServiceDeprecated::arm(bool armed) {
    auto* service =
        insteadOf("arm", ". Note that arm functionality doesn't exist anymore, the flow was changed");
    // Arming during the waiting time is dropped, not put off: content has to arm again afterwards.
    // Disarming goes through at any time.
    if (service && !(armed && isBelowMinimumTimeBetweenDialogs())) service->arm(armed);
}

void RateUsServiceDeprecated::pause() {
    // The two flags do different things: this one refuses new dialogs, the one in the service
    // decides what a closing means.
    m_paused = true;
    if (auto* service = insteadOf("pause")) service->pause();
}

void RateUsServiceDeprecated::resume() {
    m_paused = false;
    if (auto* service = insteadOf("resume")) service->resume();
}

void RateUsServiceDeprecated::reset() {
    m_paused = m_shownThisRun = false;
    if (auto* service = insteadOf("reset")) service->reset();
}

void RateUsServiceDeprecated::onClose() {
    // Doesn't go through insteadOf, so closing the dialog brings no deprecation message.
    if (Interfaces::ms_pRateUsService) Interfaces::ms_pRateUsService->onClose();
}

}  // namespace qzServices
