/*
 * Runs the player through its life on the device. launched reads the configuration and sets a
 * timer; that leads to start and startContent, which builds an AppStarter, and the end of the
 * splash leads to startRunning, which begins the first page. When a page is loaded, onSceneLoaded
 * tells the services that the app is ready. On the way back from the background
 * reloadServicesIfNeeded compares the time away with two thresholds and may begin a session or
 * restart the book. m_startingProcess holds that check back until a first page is shown, and
 * m_restartAfterTransition carries a restart over a running transition.
 */
#include "GameApplication.h"

#include "Analytics.h"
#include "BreadCrumbs.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Call.h"
#include "Clock.h"
#include "ConfigurationService.h"
#include "DebugCMService.h"
#include "DeviceServices.h"
#include "Director.h"
#include "FindLayers.h"
#include "GameDataManager.h"
#include "HubkitWrappers.h"
#include "IPopups.h"
#include "ImagePickerController.h"
#include "Label.h"
#include "LanguageDictionaryService.h"
#include "LocalNotificationManager.h"
#include "NotificationCenter.h"
#include "Numbers.h"
#include "Post.h"
#include "PostNotification.h"
#include "QzWakeUpNotificationsManager.h"
#include "Scene.h"
#include "SimpleRecordEngine.h"
#include "SplashManager.h"
#include "StartButtons.h"
#include "TimeFrame.h"
#include "TimeTracking.h"
#include "UserDataService.h"
#include "View.h"
#include "qzLog.h"

using WUX::Analytics;
using WUX::CMService;
using WUX::ConfigurationService;
using WUX::TimeTracking;

namespace {
constexpr int fade = valueOf(CPageTransitionEnumData, "fade");

void crumb(const std::string& text) { BreadCrumbLog("AppFlow", text, "players/cpp/code/shell", 0); }

// Fractions are cut off, so "12.9" gives 12. Text that readNumber can't use leaves the 0 it
// started with.
int64_t wholeNumber(const std::string& text) {
    double number = 0;
    stage::readNumber(text, number);
    return static_cast<int64_t>(number);
}

// A threshold that is missing, no number or 0 has its usual value.
int64_t threshold(const char* key, int64_t unit, int64_t usual) {
    // The fraction is lost before the unit is applied: with a unit of 60, "5" gives 300, but "0.5"
    // counts as 0 and gives the usual value.
    const int64_t set = wholeNumber(ConfigurationService::instance().getValue(key));
    return set == 0 ? usual : set * unit;
}

// The boxes that say why a book doesn't open need a page to lie on.
void giveUp() {
    // Nothing is drawn when the application is already on its way out.
    if (stage::Application::quitting()) return;
    const char* const text = "The book can't be opened.";
    qzLog(6, "QZ", "%s", text);
    stage::Application::fail();
    const stage::Size size = stage::Director::get().winSize();
    stage::Label* label = stage::Label::create(text, "Arial", size.width / 24);
    label->setPosition(size.width / 2, size.height * 0.9f);
    stage::Scene* scene = stage::Scene::create();
    scene->addChild(label);
    stage::Director::get().runScene(scene);
}

// Spans of time that end with one of the player's events. Without a player nobody hears of their end.
class EventTimeFrame : public TimeFrame {
public:
    explicit EventTimeFrame(std::function<SingleCallPublisher*()> event) : m_event(std::move(event)) {}
    // The event is looked up at each subscription, not when the time frame is made: the publisher
    // for scenes belongs to the book, and a reload replaces the book.
    void registerToTimeFrameEvent(std::function<void()> callback) const override {
        if (SingleCallPublisher* event = m_event()) event->subscribe(std::move(callback));
    }

private:
    std::function<SingleCallPublisher*()> m_event;
};

class PlatformTimeFrameFactory : public TimeFrameFactory {
public:
    // The lambdas keep a reference to the application, so the factory must not outlive it; the
    // destructor of GameApplication takes it out of TimeFrameFactory.
    explicit PlatformTimeFrameFactory(GameApplication& application)
        : m_scene([&]() {
              return application.book() ? &application.book()->getSceneTransitionPublisher() : nullptr;
          }),
          m_session([&] { return &application.sessionSubscribers(); }),
          m_restart([&] { return &application.restartSubscribers(); }) {}
    TimeFrame* getSceneTimeFrame() override { return &m_scene; }
    TimeFrame* getSessionTimeFrame() override { return &m_session; }
    TimeFrame* getRestartApplicationTimeFrame() override { return &m_restart; }

private:
    EventTimeFrame m_scene, m_session, m_restart;
};

struct ImagePickerControllerFactory : ImagePickerControllerFactoryService {
    ImagePickerController* getNewImagePickerController() override { return new ImagePickerController; }
};
}  // namespace

GameApplication::GameApplication() { CQZActionsInterfaces::ms_pBackButtonManager = &m_backButton; }

// Whatever points back to this object from outside is undone here, in the body, while the members
// still exist. The callbacks of the splash and of the notification center hold `this`, and the
// interface pointer leads to m_backButton.
GameApplication::~GameApplication() {
    CQZActionsInterfaces::ms_pBackButtonManager = nullptr;
    TimeFrameFactory::setSharedFactory(nullptr);
    SplashManager::instance().setFinishedCallback(nullptr);
    WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
}

// --- Start

bool GameApplication::launched() {
    TimeTracking::recordApplicationStart();
    WUX::NotificationCenter::sharedNotificationCenter().followEngine();
    LocalNotificationManager::sharedManager().restart();
    auto& configuration = ConfigurationService::instance();
    // The orientation is read right after this, so the local file has to be loaded first. A
    // landscape book gets a stage of 1024 by 768, a portrait one 768 by 1024.
    configuration.loadLocalConfigFile();  // an app may have unpacked the book since it chose the folders
    const bool landscape = configuration.isLandscape();
    stage::Director& director = stage::Director::get();
    director.view().setDesignResolution(landscape ? 1024 : 768, landscape ? 768 : 1024,
                                        stage::View::Policy::exactFit);
    // A fresh launch is counted under the same event, and with the same type, as a return that
    // begins a new session in reloadServicesIfNeeded.
    Analytics::logEvent(false, "Back from Background", {{"Type", "New session"}});
    director.setStatistics(false);
    director.setFrameInterval(1 / 60.0);

    // Loaded before "logEnable" is read, so that these files have a say in it, too.
    configuration.loadExteranlConfigFiles();
    qzLogEnable(configuration.getValue("logEnable") == "yes");
    // Who warns of a silent device asks the Java side for the outcome.
    java::call("AudioManagerService", "initMuteTest", "()Z");
    updateSessionParams();
    // The book opens from the timer and not within this call, so the factories set below are in
    // place when its parts are built.
    m_timer = stage::Timer(0.1, [this] { start(); });
    TimeFrameFactory::setSharedFactory(std::make_unique<PlatformTimeFrameFactory>(*this));
    ImagePickerControllerFactoryService::setInstance(std::make_unique<ImagePickerControllerFactory>());
    return true;
}

// Language and dictionary are set before the AppStarter is built. m_starter is assigned before the
// content starts, so book() already answers while the book loads. If the start fails, m_starter is
// emptied again and book() returns null; the splash callback is set all the same, because
// startRunning copes with a missing book.
void GameApplication::startContent(Player::AppStarter::Choice choice) {
    CMService::setLanguage(WUX::LanguageService::getPreferredLanguage());
    LanguageDictionaryService::instance().initLanguageDictionary();
    m_starter = std::make_unique<Player::AppStarter>();
    if (m_starter->startContent(choice)) {
        book()->setSceneLoadedCallback([this] { onSceneLoaded(); });
        QzWakeUpNotificationsManager::removeNotifications();  // the child is here
    } else {
        m_starter = nullptr;
        giveUp();
    }
    SplashManager::instance().setFinishedCallback([this] { startRunning(); });
}

void GameApplication::reloadContent(bool debugPlayer, bool plainContentManager) {
    m_backButton.enableBackButton();  // a dialog or script that disabled it goes with its book
    m_startingProcess = true;
    m_restartAfterTransition = false;
    // Read before the old starter goes, as its popups hold the answer. The new book gets it in its
    // Choice.
    const bool sessionStartShown = m_starter && m_starter->sessionStartShown();
    // The old book must go first. The assignment in startContent builds the new AppStarter before
    // it destroys the previous one, so two would be alive at once, and both are found through
    // CQZActionsInterfaces.
    m_starter = nullptr;
    auto& configuration = ConfigurationService::instance();
    // What a downloaded story says about itself must not decide whether stories count.
    configuration.setBookConfigFilePath("");
    configuration.loadLocalConfigFile();
    configuration.loadExteranlConfigFiles();
    const bool playsStories = configuration.getValue("debugPlayer") == "yes";
    if (playsStories) {
        const std::string story = WUX::UserDataService::instance().get("storyName");
        CMService::setInstance(plainContentManager ? nullptr : std::make_unique<DebugCMService>(story));
        // The file is looked up after the instance has been changed, so the search goes through
        // the content manager chosen just above.
        configuration.setBookConfigFilePath(CMService::lookForFile("config.json"));
    }
    // The boot file is ruled out only for a story played through DebugCMService. With
    // "debugPlayer" not "yes", or with the plain content manager, it is allowed.
    startContent({debugPlayer, !playsStories || plainContentManager, sessionStartShown});
}

void GameApplication::start() {
    startContent();
    // Added even if the book didn't open: then book() is null and a press of the back button quits
    // the application.
    WUX::NotificationCenter::sharedNotificationCenter().addObserver(
        "androidBackButtonPressed", this, [this](const std::string&, WUX::NotificationData*) {
            book() ? m_backButton.onBackButtonPressed() : quit();
        });
}

void GameApplication::startRunning() {
    crumb("startRunning");
    // The first page is begun here and not in startContent, because this runs when the splash has
    // finished.
    if (book()) book()->initiateScene();
    // What the services wanted to show at the start, they couldn't under the splash.
    if (CQZActionsInterfaces::ms_pPopups && SplashManager::instance().wasHubkitReadyReceived()) {
        CQZActionsInterfaces::ms_pPopups->showPopupOnSessionStart();
        crumb(
            "Synchronization problem: Gotten from hubkit onHubkitReady before onSplashRemoved - this should "
            "not happen - notify platform. As a workaround - trying to show popup at this time (on splash "
            "removed) instead of in onHubkitReady (which must have failed because the splash was on)");
    }
}

// The exchange clears the flag as it reads it, so one request gives one restart. When a restart
// was waiting, the page just loaded belongs to the old run: m_startingProcess stays true and the
// services hear nothing until the first page of the restarted book comes through here.
void GameApplication::onSceneLoaded() {
    if (std::exchange(m_restartAfterTransition, false)) return startBook();
    m_startingProcess = false;
    qzPrint("AppFlow: QzEngineScene Apply after transition actions appIsReady");
    HubkitServiceManagerWrapper::appIsReady(true);
}

// Called at launch and for each new session after a time away. A stored "7" becomes "8"; a count
// that reads as 0 becomes "1".
void GameApplication::updateSessionParams() {
    auto& data = WUX::UserDataService::instance();
    data.put("numOfSessions", std::to_string(wholeNumber(data.get("numOfSessions")) + 1));
    TimeTracking::recordSessionStart();
    data.save();
}

// --- Away and back

void GameApplication::enteredBackground() {
    crumb("applicationDidEnterBackground");
    SplashManager::instance().stopSplashFocusGrab();
    // Pauses touches, effects and music until onStop in willEnterForeground; the two calls belong
    // together.
    m_focusGrabber.onStart();
    QZRecorder::SimpleRecordEngine::sharedEngine().cutShort();
    TimeTracking::recordBackground();
    // The player can be sent away before the book opens or after it failed to open, so both the
    // book and its scene may be null.
    const QzScene* scene = book() ? book()->getCurrentScene() : nullptr;
    Analytics::logEvent(
        false, "QZ_App Closed",
        {{"QZ_Current Scene", scene ? CCreativeStructHelper::getFlurrySceneName(scene) : "Not avaliable"},
         {"QZ_State", getState()}});
    // The reminders are set on leaving and removed on return, or when a book starts.
    QzWakeUpNotificationsManager::scheduleNotifications();
    WUX::UserDataService::instance().tryAgain();
}

void GameApplication::willEnterForeground() {
    TimeTracking::recordForeground();
    crumb("applicationWillEnterForeground");
    m_focusGrabber.onStop();
    // While a first page is still on its way, neither a session nor a restart is considered,
    // however long the player was away. The flag starts out true, so this also holds during
    // launch.
    if (m_startingProcess) {
        HubkitServiceManagerWrapper::resendAppIsReady();
        crumb(" App is in starting process! Do not check for reset/ restart");
    } else {
        crumb(" Not in starting process");
        reloadServicesIfNeeded();
    }
    WUX::GameDataManager::sharedGameDataManager().updateAllTimedMissions();
    QzWakeUpNotificationsManager::removeNotifications();
}

// Both thresholds are in seconds here. With the usual values, 400 seconds away exceed 300 but not
// 3600: a new session begins and the book stays where it was. After 4000 seconds the session
// begins first and the restart follows. The comparison is strict, so exactly 300 seconds is no new
// session. The services are told "not ready" at the start, and each way out must lead to "ready"
// again, at the end here or later in onSceneLoaded.
void GameApplication::reloadServicesIfNeeded() {
    HubkitServiceManagerWrapper::appIsReady(false);
    qzPrint("AppFlow: reloadServicesIfNeeded - appIsReady(false)");
    const int64_t left = wholeNumber(TimeTracking::getBackgroundTime());
    // A time of 0 means that no departure is known. It counts as no time away; without this the
    // whole clock value would pass for the absence and restart the book.
    const int64_t away = left == 0 ? 0 : static_cast<int64_t>(stage::Clock::now()) - left;

    const int64_t session = threshold("pauseSecondsBeforeNewSession", 1, 300);
    // Configured in minutes, unlike the line above: "10" gives 600 seconds.
    const int64_t restart = threshold("pauseMinutesBeforeRestart", 60, 3600);
    const bool isNewSession = away > session;
    if (left != 0)
        Analytics::logEvent(false, "Back from Background",
                            {{"Type", isNewSession ? "New session" : "Not new session"}});
    if (isNewSession) {
        qzPrint("AppFlow: Background interval (%d seconds) has passed - starting new session", int(session));
        crumb("Starting new session");
        updateSessionParams();
        if (CQZActionsInterfaces::ms_pPopups) CQZActionsInterfaces::ms_pPopups->resetSession();
        // The thresholds were read before this load, so new values for them count from the next
        // return. The subscribers below are called after it and find the new configuration.
        ConfigurationService::instance().loadExteranlConfigFiles();
        m_sessionSubscribers.invokeAllSubscribers();
    }
    // A paused director keeps its book, however long the absence; the services then hear at once
    // that the app is ready.
    if (away > restart && !stage::Director::get().paused()) {
        qzPrint("AppFlow: Background interval (%d seconds) has passed - restarting book", int(restart));
        crumb("Restarting book");
        restartBook();
        // These subscribers run after the restart was requested, but startBook is only posted or
        // waits for a transition.
        m_restartSubscribers.invokeAllSubscribers();
        crumb("Application is restarted : do not send app is ready (appIsReady)");
        return;  // the services hear that the app is ready when the first page is shown
    }
    qzPrint("AppFlow: reloadServicesIfNeeded - appIsReady(true)");
    HubkitServiceManagerWrapper::appIsReady(true);
}

// Setting m_startingProcess first keeps another return to the foreground from restarting again
// before the first page is shown. During a transition the restart is left to onSceneLoaded, which
// runs when the page has loaded; otherwise it is posted, so the present call ends first.
void GameApplication::restartBook() {
    m_startingProcess = true;
    qzPrint("AppFlow: onApplicationRestart");
    java::call("AppRestartProxy", "onApplicationRestart", "()V");
    if (auto* changes = CQZActionsInterfaces::ms_pVarsModificationScheduler) changes->catchUp();
    if (book() && book()->getInSceneTransition())
        m_restartAfterTransition = true;
    else
        stage::post([this] { startBook(); });
}

void GameApplication::startBook() {
    if (CQZActionsInterfaces::ms_pPopups) CQZActionsInterfaces::ms_pPopups->startBook();
    if (book()) book()->startBook(fade);
}

// --- What others ask of the book

stage::Node* GameApplication::objectNode(const std::string& id) const {
    // A shown node wins. If the object is hidden or has no node, the start button that belongs to
    // the id stands in for it, even if that button is hidden itself. Without a button the hidden
    // node is returned, or null when there is none, as is the case without a book.
    const auto nodeOf = [this](const std::string& wanted) {
        const QzObject* object =
            book() ? CCreativeStructHelper::getObjectByQzId(book()->getCurrentScene(), wanted) : nullptr;
        return object ? object->getEngineNode() : nullptr;
    };
    stage::Node* node = nodeOf(id);
    if (node && node->shown()) return node;
    stage::Node* button = nodeOf(CGamesHelper::startButtonId(id));
    return button ? button : node;
}

std::string GameApplication::variable(const std::string& name) const {
    return WUX::variables().getStringVar(name);
}

// Searches all scenes of the book, not just the active ones. No book counts as no such scene and
// gives false.
bool GameApplication::goToSceneNamed(const std::string& name) {
    const int scene = book() ? CCreativeStructHelper::findSceneByName(book()->getScenes(), name) : -1;
    if (scene < 0) {
        qzPrint("Cannot find a scene named %s", name.c_str());
        return false;
    }
    book()->goTo(scene, fade, 1, false);
    return true;
}

void GameApplication::sendBookNotification(const std::string& name) { postNotification(name); }

std::string GameApplication::getState() const {
    if (!book()) return "Not avaliable";
    // The first loaded layer in this order decides: with both the web view and the app shelf
    // loaded, the answer is "Web view".
    for (const auto& [layer, state] :
         {std::pair("webViewLayer", "Web view"), std::pair("starsDialog", "Stars dialog"),
          std::pair("appShelfLayer", "App Shelf")})
        if (book()->checkIfLayerIsLoaded(layer)) return state;
    return "Normal";
}
