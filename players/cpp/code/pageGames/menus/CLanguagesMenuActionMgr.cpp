/*
 * Opens the languages menu and switches the book to the language chosen in it. Multi-touch is held
 * off by a state of the page, while the switch itself waits in the scope of the book. A new
 * language is stored first, and then the running scene is replaced by a restart scene showing a
 * splash picture.
 */
#include "CLanguagesMenuActionMgr.h"

#include <algorithm>

#include "CActionsFactory.h"
#include "CLanguagesMenuHelper.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "ConfigurationService.h"
#include "ContentLanguages.h"
#include "DeviceServices.h"
#include "Director.h"
#include "GameActionStructs.h"
#include "HubkitWrappers.h"
#include "IBannerAds.h"
#include "IContentController.h"
#include "IPopups.h"
#include "Label.h"
#include "PostNotification.h"
#include "Scene.h"
#include "Sprite.h"
#include "Texts.h"
#include "UserDataService.h"

namespace {

// Its scope keeps multi-touch off while the menu is open.
struct OpenLanguagesMenu : WUX::FeatureState {};

void languagesMenuCloses() {
    // The state may be gone or never made, so it is looked up and not created.
    if (auto* menu = WUX::findState<OpenLanguagesMenu>()) menu->scope.end();
}

bool needToDownloadLanguage(const std::string& language) {
    const auto remote =
        qzUtils::splitDelimitedText(WUX::ConfigurationService::instance().getValue("remoteLanguages"));
    // A language needs a download when it is listed as remote and has no record: for "fr" the key
    // is "fr_languagePackDownloaded".
    return std::ranges::count(remote, language) &&
           WUX::UserDataService::instance().get(language + "_languagePackDownloaded").empty();
}

// What is seen while the book is read anew.
stage::Node* createSplashSprite(const std::string& language) {
    const auto [width, height] = stage::Director::get().winSize();
    std::string path = WUX::CMService::lookForFile(
        CCreativeStructLanguageHelper::languageSplashScreenPathFromLangIso(language));
    if (path.empty()) path = WUX::CMService::lookForFile("Default.png");

    stage::Node* splash = stage::Sprite::create(path);
    if (splash) {
        const auto [w, h] = splash->contentSize();
        // A picture that lies the other way than the window is turned, and its sides then swap
        // roles. For a window of 1024 by 768 and a picture of 768 by 1024, both scales come out as
        // 1.
        const bool isTurned = WUX::ConfigurationService::instance().isLandscape() ? h > w : w > h;
        splash->setRotation(isTurned ? -90 : 0);
        splash->setScale((isTurned ? height : width) / w, (isTurned ? width : height) / h);
    } else {
        splash = stage::Label::create("Loading...", "Arial", width < 400 ? 20 : 40);
        splash->setColor({255, 0, 0});
    }
    splash->setPosition(width / 2, height / 2);
    return splash;
}

void CQZLanguagesMenuAction(const QzActionStructLanguagesMenu& data, const ActionInfo& info) {
    if (!info.pQzScene || !CQZActionsInterfaces::ms_pContentController) return;
    auto& manager = WUX::bookState<CLanguagesMenuActionMgr>();
    data.command == LanguagesMenuCommand::open ? manager.open(*info.pQzScene.get())
                                               : manager.setLanguage(data.language);
}

}  // namespace

void CLanguagesMenuActionMgr::open(QzScene& scene) {
    WUX::GameScope& whileOpen = WUX::pageState<OpenLanguagesMenu>().scope;
    whileOpen.setMultiTouch(false);
    // Multi-touch returns as soon as closing is asked for. The same function is also handed over
    // as the unload callback, for a menu that goes without that request.
    whileOpen.observe(CLanguagesMenuHelper::closeRequest, languagesMenuCloses);
    CLanguagesMenuHelper::buildLanguagesMenuObjects(*CQZActionsInterfaces::ms_pContentController, scene,
                                                    languagesMenuCloses);
}

void CLanguagesMenuActionMgr::setLanguage(const std::string& language) {
    const bool isInUse = language == WUX::LanguageService::getPreferredLanguage();
    // A language that still has to be downloaded leaves the menu open for another choice. The one
    // in use passes on to close the menu, but restarts nothing.
    if (!isInUse && needToDownloadLanguage(language)) return CLanguagesMenuHelper::letChooseAgain();
    HubkitServiceManagerWrapper::setLanguage(language);
    postNotification(CLanguagesMenuHelper::closeRequest);
    if (isInUse) return;
    if (IPopups* popups = CQZActionsInterfaces::ms_pPopups) popups->startBook();
    if (IBannerAds* banner = CQZActionsInterfaces::ms_pBannerAds) banner->hideBannerAdsAndScale();
    // The second gives the menu time to shrink, which takes half of one. The name is copied, as
    // the action that brought it may be gone by then.
    scope.after(1, [language] { doSetLanguage(language); });
}

void CLanguagesMenuActionMgr::doSetLanguage(const std::string& language) {
    // The preference must be stored before the restart scene takes over, because the content is
    // then read in that language. newRestartScene has to be set by now; it is called unchecked.
    WUX::LanguageService::setPreferredLanguage(language);
    WUX::variables().setVar("inSetLanguage", 1);
    stage::Scene* restart = newRestartScene();
    restart->addChild(createSplashSprite(language));
    stage::Director::get().replaceScene(restart);
}

void registerLanguagesMenu() { CActionsFactory::instance().add("languagesMenu", CQZLanguagesMenuAction); }
