/*
 * Brings the player up and takes it down. The constructor connects the services that AppStarter
 * owns and publishes them as global pointers, through which the rest of the program finds them.
 * startContent then loads the game data and the book, settles which page comes first and starts
 * the book there. The destructor deletes the book while the pointers still stand and clears them
 * afterwards.
 */
#include "AppStarter.h"

#include "Application.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "EngineSchedulerAdapter.h"
#include "FindObjects.h"
#include "GameDataManager.h"
#include "IBannerAds.h"
#include "LocalNotificationManager.h"
#include "LuaSetup.h"
#include "NotificationCenter.h"
#include "PackagesManager.h"
#include "PropertyList.h"
#include "Random.h"
#include "Switches.h"
#include "TraceScope.h"
#include "XmlExpressionEvaluator.h"
#include "qzLog.h"

using WUX::CMService;
using WUX::CVarsContainer;

namespace {
void loadGameData() {
    const std::string path = CMService::lookForFile("GameData.plist");
    // A book without the file is normal and only noted; a file that can't be read, or is empty, is
    // logged as an error. In both cases the start goes on.
    if (path.empty()) return qzPrint("AppStarter::startContent(): GameData.plist doesn't exist");
    const auto* settings = stage::Dictionary::createWithContentsOfFile(path);
    if (!settings || settings->count() == 0)
        return qzLog(6, "QZ", "AppStarter::startContent(): GameData.plist is not a plist file!");
    auto& games = WUX::GameDataManager::sharedGameDataManager();
    games.loadConfiguration(settings);
    // Needs the configuration, so it follows loadConfiguration.
    games.updateAllTimedMissions();
}

// A reminder that was tapped may want another page than the book begins with, for this time.
void chooseStartScene(const QzScenes& book, int& first) {
    auto* reminders = WUX::LocalNotificationManager::sharedManager().getNotificationHandler();
    // Reading the name also clears it, so the next start begins at the usual page again. An
    // unknown name leaves `first` as it was.
    const std::string name = reminders ? reminders->getAndClearNotificationSceneName() : "";
    if (name.empty()) return;
    const int scene = CCreativeStructHelper::findSceneByName(&book, name);
    if (scene < 0) return qzPrint("Cound not find scene named %s (from tapped notification)", name.c_str());
    qzPrint("Starting with scene index %d due to notification tapped", scene);
    first = scene;
}

// The switch "page" names one, with its folder or without; it holds for one start. False ends the program.
bool chooseWantedPage(const QzScenes& book, int& first) {
    const std::string wanted = stage::Switches::get("page");
    if (wanted.empty()) return true;
    // Cleared before the search, so that a wrong name doesn't block the next start too.
    stage::Switches::set("page", "");
    int found = CCreativeStructHelper::findSceneByName(&book, wanted);
    std::string names;
    for (size_t i = 0; i < book.m_scenes.size(); ++i) {
        const std::string name = book.m_scenes[i]->name.getString();
        // A full name found above wins; otherwise the first page whose last part fits is taken.
        // "menu" finds "games/menu" but not "games/mainmenu", because the slash belongs to the
        // comparison.
        if (found < 0 && name.ends_with("/" + wanted)) found = int(i);
        names += "\n  " + name;
    }
    if (found >= 0) return first = found, true;
    stage::log(6, "QZ", "There is no page %s. The book has:%s", wanted.c_str(), names.c_str());
    stage::Application::fail();
    stage::Application::quit();
    return false;
}

// The page comes up with its banner; while a language is being chosen there is none.
void updateBanner(const QzScenes& book, int first) {
    IBannerAds* banner = CQZActionsInterfaces::ms_pBannerAds;
    if (!banner) return;
    const QzScene* scene = CCreativeStructHelper::getScene(&book, first);
    const bool choosing = WUX::variables().getFloatVar("inSetLanguage") == 1;
    // An index without a scene counts as a page with a banner. Otherwise the page must want one
    // and no language may be in the choosing.
    !scene || (scene->showAdsInScene.getBool() && !choosing) ? banner->showBannerAdsAndScale()
                                                             : banner->hideBannerAdsAndScale();
}
}  // namespace

namespace Player {

AppStarter::AppStarter()
    : m_varsScheduler(
          std::make_unique<WUX::SecondResolutionClock>(), std::make_unique<WUX::EngineSchedulerAdapter>(),
          WUX::NotificationCenter::sharedNotificationCenter(), WUX::variables(),
          std::make_unique<WUX::VarsModificationScheduleStorage>("Mirovel", m_storage), m_scripts) {
    // The services are connected to each other first and published afterwards, so nobody finds one
    // through the pointers that is only half set up.
    m_scripts.setVariables(&WUX::variables());
    m_engine.setTouchObserver(&m_actions);
    m_engine.registerActionInjector(&m_gate);
    PackagesManager::init();
    publish(true);
    LuaSetup::setup(m_scripts);
}

AppStarter::~AppStarter() {
    m_book.deleteBook();  // while its records find what they say goodbye to
    // Members are destroyed after this body has run, so the pointers are cleared while the objects
    // behind them still exist.
    publish(false);
}

// One list serves for setting and clearing, so a service added here is also taken back at the end.
void AppStarter::publish(bool on) {
    using Interfaces = CQZActionsInterfaces;
    // The entry keeps its own interface type and `&service` is converted to it. That lets one
    // object stand behind several entries, as m_engine does.
    const auto set = [on](auto*& entry, auto& service) { entry = on ? &service : nullptr; };
    set(Interfaces::ms_pExecutor, m_actions);
    set(Interfaces::ms_pOperatorCalculator, m_actions);
    set(Interfaces::ms_pContentController, m_book);
    set(Interfaces::ms_pScriptExecution, m_scripts);
    set(Interfaces::ms_pVarsModificationScheduler, m_varsScheduler);
    set(Interfaces::ms_pTouchPointProvider, m_engine);
    set(Interfaces::ms_pParticlesSystemProvider, m_engine);
    set(Interfaces::ms_pGraphicInteface, m_engine);
    set(Interfaces::ms_pImageReplacer, m_engine);
    set(Interfaces::ms_pBehaviorManager, m_behaviors);
    set(Interfaces::ms_pFunctionsManager, m_functions);
    set(Interfaces::ms_pPlatformDialogManager, m_dialogs);
    set(Interfaces::ms_pBannerAds, m_banner);
    set(Interfaces::ms_pPopups, m_popups);
    set(Interfaces::ms_pRateUsService, m_rateUs);
    set(Interfaces::ms_pParentalGateManager, m_gate);
    // What content writes as "#variable", "object@x" and "script:function".
    const ExpressionContext context{&WUX::variables(), &m_scripts,
                                    CCreativeStructHelper::getObjectFieldValueQzId};
    // The context points to m_scripts, so it has to be emptied along with the pointers.
    XmlExpressionEvaluator::setContext(on ? context : ExpressionContext{});
}

bool AppStarter::startContent(Choice choice) {
    const TraceScope trace("AppStarter::startContent()");
    stage::Random::reseed();
    CMService::deleteFolder(CMService::getDesignsDir());  // no creation is open yet
    m_popups.m_sessionStartShown = choice.sessionStartShown;
    if (choice.debugPlayer) m_book.setDebugMode();
    loadGameData();
    // A boot book keeps this -1, as the code that chooses a page runs only for the ordinary book.
    int first = -1;
    BookPaths boot;
    // The boot file is used only if it is asked for and found. It skips the variables, the choice
    // of page, the banner and the design resolution below.
    if (choice.bootFile) boot.book = CMService::lookForFile("BootMirovel.xml");
    if (!boot.book.empty()) {
        if (!m_book.loadXml(boot)) return false;
    } else {
        const bool isLandscape = WUX::ConfigurationService::instance().isLandscape();
        // Set before the book is loaded, so that the values are there for whatever reads them
        // during loading.
        WUX::variables().setVar("isLandscape", isLandscape);
        WUX::variables().setVar("showMoreApps", m_shelf.isMoreAppsAvailable());
        if (!m_book.loadXml(BookPaths::find())) return false;
        const QzScenes& book = *m_book.getScenes();
        // Each later choice overrides the one before: with a start scene 0, a reminder for page 4
        // and a switch for page 7, the book opens at 7.
        first = book.startScene.getInt();
        chooseStartScene(book, first);
        if (!chooseWantedPage(book, first)) return false;
        // Follows the last change to `first`, since the banner depends on the page that will be
        // shown.
        updateBanner(book, first);
        m_book.configureDesignResolution();
    }
    return m_book.start(0, valueOf(CPageTransitionEnumData, "fade"), first);
}

}  // namespace Player
