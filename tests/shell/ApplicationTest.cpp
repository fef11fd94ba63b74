/*
 * Runs the whole player on books written into a test folder and drives it as the platform does: by
 * pauses, the back button, tapped reminders and calls from Java. The fixture writes its files
 * first and then starts the player, and the tests let frames pass until a page turn is over before
 * they look at the page. The clock, the journal, the director and the services are shared by the
 * process, so the fixture puts back what the next test would stumble over. Most effects are read
 * from the journal or from the name of the current page.
 */
#include "GameApplication.h"

#include <gmock/gmock.h>

#include <future>

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "Configured.h"
#include "Director.h"
#include "Dispatcher.h"
#include "EntryPoints.h"
#include "Expression.h"
#include "IBackButtonManager.h"
#include "Journal.h"
#include "LocalNotificationManager.h"
#include "NotificationCenter.h"
#include "QzEngineRestartScene.h"
#include "Run.h"
#include "Switches.h"
#include "TimeFrame.h"
#include "UserDataService.h"

using testing::Contains;
using testing::Not;
using testing::StartsWith;

namespace {

// The whole player with a book of two pages; "back" leads from the second to the first.
struct Application : Run, Configured {
    Application() {
        configure(R"({"orientation": "landscape"})");
        folders.write("content/Mirovel.xml", R"(<qzScenes>
            <qzScene qzName="first"><qzLayer qzName="meadow"/></qzScene>
            <qzScene qzName="second">
                <qzBackBehaviour qzBehavior="moveToScene" qzSceneName="first"/>
                <qzLayer qzName="pond"/>
                <qzDialogLayer qzName="question" qzLoadAtInit="NO"/>
                <qzDialogLayer qzName="answer" qzLoadAtInit="NO"/>
            </qzScene>
            <qzWakeUpNotification><qzHasntPlayedDays>3</qzHasntPlayedDays><qzHasntPlayed>
                <qzMessageBody>Come back</qzMessageBody><qzLandingScene>second</qzLandingScene>
            </qzHasntPlayed></qzWakeUpNotification></qzScenes>)");
        // Session counts of an earlier test would otherwise be carried on; the first session has
        // to be number 1.
        WUX::UserDataService::instance().forget();
        player.run();
        seconds(0.5);
    }
    // These objects outlive the fixture, so the scene, the service instance and the path of the
    // config file are reset here for the next test.
    ~Application() override {
        stage::Director::get().reset();
        WUX::CMService::setInstance(nullptr);
        WUX::ConfigurationService::instance().setBookConfigFilePath("");
    }

    // Of one page, with a button that leads out of a downloaded story.
    static std::string book(const std::string& page) {
        return "<qzScenes><qzScene qzName='" + page + R"('><qzLayer qzName='snow'>
            <qzObject qzType='lable' qzImage='back' qzFontSize='80'><qzBasePosition x='50' y='50'/>
                <qzActionsGroup><qzAction qzType='moveBackToDebugPlayer'/></qzActionsGroup>
            </qzObject></qzLayer></qzScene></qzScenes>)";
    }
    // The restart scene reads the book again; half a second of frames lets the new one open its
    // page.
    void reload() {
        stage::Director::get().replaceScene(QzEngineRestartScene::create(false, false));
        seconds(0.5);
    }
    // The clock jumps while the player is in the background, so no frame runs during the time
    // away.
    void pause(double time) {
        player.enteredBackground();
        stage::Clock::advance(time);
        player.willEnterForeground();
    }
    std::string page() const { return player.book()->getCurrentScene()->name.getString(); }
    // The post only starts the step back; a page turn needs the frames that follow.
    void back() {
        WUX::NotificationCenter::sharedNotificationCenter().post("androidBackButtonPressed");
        seconds(1.5);
    }

    GameApplication player;
};

TEST_F(Application, beginsSessionsAndRestartsAfterLongPauses) {
    const auto sessions = [] { return WUX::UserDataService::instance().get("numOfSessions"); };
    ASSERT_TRUE(player.goToSceneNamed("second"));
    EXPECT_FALSE(player.goToSceneNamed("nowhere"));
    seconds(1.5);
    // Both limits are exclusive. 300 seconds away continue the session and 301 begin a new one;
    // after 3600 the page stays, after 3601 the book starts over on its first page. The count runs
    // on from row to row.
    const struct {
        double away;
        const char *sessions, *page;
    } cases[] = {{300, "1", "second"}, {301, "2", "second"}, {3600, "3", "second"}, {3601, "4", "first"}};
    for (const auto& [away, count, shown] : cases) {
        pause(away);
        seconds(1.5);
        EXPECT_EQ(sessions(), count) << away;
        EXPECT_EQ(page(), shown) << away;
    }
}

// A pause in the middle of a page turn: what it asks for waits for the end of the turn.
TEST_F(Application, finishesThePageTurnThatAPauseInterrupts) {
    // Names of the pages in the order in which the journal lists them, each with a space behind
    // it.
    const auto pages = [] {
        std::string all;
        for (const auto& entry : stage::Journal::entries("book")) all += entry.value("name") + " ";
        return all;
    };
    for (const auto& [away, expected] : {std::pair(10, "second "), std::pair(3601, "second first ")}) {
        // Brings both passes back to the first page. The journal is cleared only after that, so
        // this move doesn't show up in the result.
        player.book()->goTo(0, 4, 0, true);
        seconds(0.5);
        stage::Journal::clear();
        player.goToSceneNamed("second");
        // Long enough for the turn to be under way, but not to end.
        seconds(0.4);
        pause(away);
        // Neither the turn nor the restart has brought up a page yet. After 10 seconds away only
        // the second page follows; after 3601 it still comes first and the restart follows it.
        EXPECT_EQ(pages(), "");
        seconds(2.5);
        EXPECT_EQ(pages(), expected) << away;
        EXPECT_FALSE(player.book()->getInTransition());
        EXPECT_TRUE(stage::Director::get().dispatcher().enabled());
    }
}

TEST_F(Application, startsNoPageUnderTheSplash) {
    java::enter("HubkitServicesWrapperJni", "onSplashScreenAdded");
    reload();
    // A transition that lasts as long as the splash does: the page is there but not begun.
    EXPECT_TRUE(player.book()->getInTransition());
    java::enter("HubkitServicesWrapperJni", "onSplashScreenDone");
    frames(2);
    EXPECT_FALSE(player.book()->getInTransition());
}

// The book reminds of itself after three days; who comes by itself sees nothing of it.
TEST_F(Application, opensThePageOfATappedReminder) {
    auto& reminders = LocalNotificationManager::sharedManager();
    const std::string id = "MirovelWakeUpNotification0";
    // Only a minute has gone by, so the reminder isn't due and the tap finds nothing to open.
    pause(60);
    reminders.tap(id);
    seconds(1.5);
    EXPECT_EQ(page(), "first");

    player.enteredBackground();
    // A minute beyond the three days of the book, so that the reminder has come by now.
    stage::Clock::advance(3 * 24 * 3600 + 60);
    // The tap comes before the return to the foreground, and the player has to remember the
    // landing page until then.
    reminders.tap(id);
    player.willEnterForeground();
    seconds(3);
    EXPECT_EQ(page(), "second");

    // A book that isn't open yet starts there; the open one hears of it.
    const auto tapped = [](const char* name, ILocalNotificationHandler::ApplicationState state) {
        java::enter("LocalNotificationCallback", "notificationTapped",
                    {name, "Come back", "second", int(state)});
    };
    // The page named here is kept for the next start and used up by it: the first reload opens the
    // second page, another one the first page again.
    tapped("9", ILocalNotificationHandler::notStarted);
    reload();
    EXPECT_EQ(page(), "second");
    reload();
    EXPECT_EQ(page(), "first");
    const auto together = {"2101", "2102"};  // of the same minute
    for (const char* each : together)
        WUX::NotificationCenter::sharedNotificationCenter().addObserver(
            each, this, [this](const std::string& name, WUX::NotificationData*) { note(name); });
    notes();
    for (const char* each : together) tapped(each, ILocalNotificationHandler::active);
    frames(3);
    // The number before each note counts the frames since the notes were last read. Both names
    // arrive, and in the same frame; neither replaces the other.
    EXPECT_EQ(notes(), "2 2101, 2 2102");
    // The observers hold this fixture, while the center lives on after the test.
    WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
}

TEST_F(Application, setsItsRemindersBeforeItEndsUnlessTheyAreSwitchedOff) {
    stage::Journal::clear();
    // The exit has to wait for the planning, as nothing could be planned after it.
    java::enter("LocalNotificationCallback", "beforeAppExit");
    frames(2);
    EXPECT_THAT(journal("reminder").back(), StartsWith("schedule id=MirovelWakeUpNotification0"));
    EXPECT_THAT(journal("device"), Contains("exit"));
    // Switching reminders off removes the planned one. The empty settings that follow don't plan
    // it anew at once, so the removal is still the last entry.
    for (const char* settings : {R"({"enableActionNotification": false})", "{}"}) {
        folders.write("content/config.json", settings);
        WUX::ConfigurationService::instance().loadLocalConfigFile();
    }
    EXPECT_EQ(journal("reminder").back(), "remove id=MirovelWakeUpNotification0");
}

TEST_F(Application, hearsTouchesAgainAfterAPause) {
    player.enteredBackground();
    EXPECT_FALSE(stage::Director::get().dispatcher().enabled());
    player.willEnterForeground();
    EXPECT_TRUE(stage::Director::get().dispatcher().enabled());
}

// One press each closes a dialog; then the page says where to go.
TEST_F(Application, goesBackStepByStep) {
    player.goToSceneNamed("second");
    seconds(1.5);
    CBook& book = *player.book();
    // The answer is opened last and therefore closes first. Only with both dialogs gone does the
    // page's own back behaviour apply.
    book.loadLayer("question", 0, 0, -1, true, false);
    book.loadLayer("answer", 0, 0, -1, true, false);
    const auto open = [&] {
        return std::string(book.checkIfLayerIsLoaded("question") ? "question " : "") +
               (book.checkIfLayerIsLoaded("answer") ? "answer " : "") + page();
    };
    back();
    EXPECT_EQ(open(), "question second");
    back();
    EXPECT_EQ(open(), "second");
    back();
    EXPECT_EQ(open(), "first");
}

TEST_F(Application, goesBackInABookThatIsReadAnew) {
    // The button must not stay disabled for the book that is read next.
    CQZActionsInterfaces::ms_pBackButtonManager->disableBackButton();  // as the age gate does
    reload();
    ASSERT_TRUE(player.goToSceneNamed("second"));
    seconds(1.5);
    back();
    EXPECT_EQ(page(), "first");
}

TEST_F(Application, callsWhoWaitsForTheEndOfATime) {
    TimeFrame* untilPage = TimeFrameFactory::getSharedFactory()->getSceneTimeFrame();
    // An empty function may be registered, too, and must not disturb the ones behind it.
    untilPage->registerToTimeFrameEvent({});
    untilPage->registerToTimeFrameEvent([&] {
        note("page");
        // Registered while the time frame is just ending, this one waits for the next end. It is
        // noted at frame 9, with the second page change, and not at frame 0.
        untilPage->registerToTimeFrameEvent([&] { note("next page"); });
    });
    TimeFrameFactory::getSharedFactory()->getSessionTimeFrame()->registerToTimeFrameEvent(
        [&] { note("session"); });
    notes();
    player.book()->goTo(1, 4, 0, false);
    EXPECT_EQ(notes(), "0 page");
    frames(9);
    player.book()->goTo(0, 4, 0, false);
    frames(9);
    // One second more than a session survives, so the session ends here, after twice nine frames.
    pause(301);
    EXPECT_EQ(notes(), "9 next page, 18 session");
}

TEST_F(Application, playsTheBookAsItsFilesAreNow) {
    // The player has already read the old file; the new one counts from the next reload on.
    folders.write("content/Mirovel.xml", book("new"));
    player.goToSceneNamed("second");
    frame();  // in the middle of a page turn
    reload();
    EXPECT_EQ(page(), "new");
    // A turn that was cut off must not leave the new book waiting for its end.
    EXPECT_FALSE(player.book()->getInTransition());
}

TEST_F(Application, beginsNoNewSessionWithTheReloadedBook) {
    // Counts the openings at the session start, which the journal writes with exactly these words.
    const auto popups = [] {
        return std::ranges::count(journal("location"), "show name=sessionStart attributes=1");
    };
    stage::Switches::set("location sessionStart ready");
    player.goToSceneNamed("second");
    seconds(2);
    ASSERT_EQ(popups(), 1);
    // Reading the book again is no return after a pause, so the count stays at one.
    reload();
    seconds(2);
    EXPECT_EQ(popups(), 1);
}

// A story counts, with its settings, only as long as the app itself says so.
TEST_F(Application, playsDownloadedStoriesForAuthorsOnly) {
    const auto setting = [] { return WUX::ConfigurationService::instance().getValue("speed"); };
    folders.write("content/BootMirovel.xml", book("chooser"));
    folders.write("documents/pond/Mirovel.xml", book("pond"));
    folders.write("documents/pond/config.json", R"({"debugPlayer": "yes", "speed": "3"})");
    WUX::UserDataService::instance().put("storyName", "pond");
    const struct {
        const char* config;
        bool back;
        const char *page, *speed;
    } cases[] = {{"{}", false, "chooser", ""},
                 {"{}", true, "chooser", ""},
                 {R"({"debugPlayer": "yes"})", false, "pond", "3"},
                 {R"({"debugPlayer": "yes"})", true, "chooser", ""},
                 {R"({"debugPlayer": "yes"})", false, "pond", "3"},
                 {"{}", false, "chooser", ""}};
    for (const auto& [config, back, shown, speed] : cases) {
        folders.write("content/config.json", config);
        // The button sits at 50 percent of both sides, which is 512, 384 on a screen of 1024 x
        // 768.
        back ? tap(512, 384) : reload();
        seconds(0.5);
        EXPECT_EQ(page(), shown);
        EXPECT_EQ(setting(), speed);
    }
}

// Java calls on threads of its own.
TEST_F(Application, answersTheJavaSide) {
    const auto call = [&](const char* name, const java::Values& values = {}) {
        auto other = std::async(std::launch::async,
                                [&] { return java::enter("ActionUtilsWrapperJni", name, values); });
        while (other.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) frame();
        // One more frame for whatever the call left to the main loop.
        frame();
        return other.get();
    };
    player.goToSceneNamed("second");
    seconds(1.5);
    EXPECT_EQ(java::as<int>(call("getSceneIndex")), 1);
    call("setVar", {"apples", 3.f});
    EXPECT_EQ(java::as<float>(call("getVar", {"apples"})), 3);
    EXPECT_EQ(Expression("#apples * 2").evaluate(), 6) << "content sees the same variables";
    EXPECT_TRUE(java::as<bool>(call("displayGateBeforeRateUs", {"link"})));
    // No result is checked for these; they have to come back while the book is open.
    for (const char* name : {"showExitDialog", "hideExitDialog", "notifyCameraTookPicture",
                             "scaleSceneToFullScreen", "scaleScene", "onAppshelfStartAnimationEnded"})
        call(name);
    stage::Switches::set("shelf on");
    call("startBookshelf");
    EXPECT_EQ(stage::Journal::entries("location").back().value("name"), "moreApps");
    // With the shelf gone the back button belongs to the page again, which leads to the first one.
    stage::Switches::set("shelf off");
    call("backButtonPressed");
    seconds(1.5);
    EXPECT_EQ(page(), "first");
}

TEST(Registry, isEmptyWithoutABook) {
    { Player::AppStarter player; }
    // Needs no book: the starter has been built and destroyed, and these shared pointers must not
    // be left pointing at anything.
    EXPECT_EQ(CQZActionsInterfaces::ms_pContentController, nullptr);
    EXPECT_EQ(CQZActionsInterfaces::ms_pGraphicInteface, nullptr);
    EXPECT_EQ(CQZActionsInterfaces::ms_pImageReplacer, nullptr);
}

}  // namespace
