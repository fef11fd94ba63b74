/*
 * Checks the services that pages call, run frame by frame with the engine: pausing, splash,
 * scores, reminders, web views, ads, usage events and the keeping of textures. What happens is
 * gathered as notes or read from the journal. Many answers must not come during the call that asks
 * for them but in a later frame, so tests often look once before and once after a frame.
 */
#include <gmock/gmock.h>

#include <thread>

#include "Analytics.h"
#include "CWebViewService.h"
#include "Clock.h"
#include "DeviceServices.h"
#include "Director.h"
#include "Dispatcher.h"
#include "FocusGrabber.h"
#include "GameDataManager.h"
#include "Journal.h"
#include "LocalNotificationManager.h"
#include "NotificationCenter.h"
#include "Post.h"
#include "Run.h"
#include "Scheduler.h"
#include "SplashManager.h"
#include "Switches.h"
#include "TestFolders.h"
#include "TextureCache.h"
#include "TextureCacheManager.h"

using namespace stage;
using namespace WUX;

namespace {

// Notes the names of posted notifications. The center is shared and outlives a test, so the
// destructor has to remove the handlers, which hold a pointer to the fixture.
struct Services : Run {
    void observe(std::initializer_list<const char*> names) {
        for (const char* name : names)
            NotificationCenter::sharedNotificationCenter().addObserver(
                name, this, [this](const std::string& posted, NotificationData*) { note(posted); });
    }
    ~Services() override { NotificationCenter::sharedNotificationCenter().removeObserver(this); }
};

TEST_F(Services, aGrabbedPageStandsStillWhileTheRestGoesOn) {
    int ofPage = 0, ofOthers = 0, posted = 0;
    Node* ball = add(Node::create());
    Node* sleeper = add(Node::create());
    sleeper->pause();
    const Ptr<Counted> controller = make<Counted>();
    Director::get().scheduler().schedule(ball, "tick", [&](float) { ++ofPage; }, {});
    // The controller is no node of the scene, so its timer runs on while the page is paused.
    Director::get().scheduler().schedule(controller.get(), "tick", [&](float) { ++ofOthers; }, {});

    FocusGrabber popup({{PauseService::scene, true}, {PauseService::touches, true}}, "popup");
    FocusGrabber camera({{PauseService::scene, true}, {PauseService::music, false}}, "camera");
    popup.onStart();
    // A second start of the same grabber counts for nothing: the single onStop below is enough to
    // release what it held.
    popup.onStart();
    camera.onStart();
    popup.onStop();
    // Only the popup held the touches, so they are back, while the camera still holds the scene.
    EXPECT_TRUE(Director::get().dispatcher().enabled());
    post([&] { ++posted; });
    frames(3);
    EXPECT_EQ(ofPage, 0);
    EXPECT_EQ(ofOthers, 3);
    EXPECT_EQ(posted, 1);

    camera.onStop();
    camera.onStop();
    frames(2);
    EXPECT_EQ(ofPage, 2);
    // The sleeper was paused before the grabbers came, so their end must not wake it.
    EXPECT_TRUE(sleeper->paused());
}

TEST_F(Services, theSplashReportsItsEndOnceInALaterFrame) {
    SplashManager& splash = SplashManager::instance();
    splash.setFinishedCallback([&] { note("start"); });
    EXPECT_EQ(notes(), "");
    frames(2);
    EXPECT_EQ(notes(), "1 start");

    splash.onSplashWillShow();
    // With a splash on show the callback is held back, and touches are off, until
    // onSplashDidFinish.
    splash.setFinishedCallback([&] { note("start"); });
    frames(2);
    EXPECT_TRUE(splash.getSplashIsActive());
    EXPECT_FALSE(Director::get().dispatcher().enabled());
    splash.onSplashDidFinish();
    frames(2);
    // The 3 is made up of the two frames under the splash and the one after its end.
    EXPECT_EQ(notes(), "3 start");
    EXPECT_TRUE(Director::get().dispatcher().enabled());
}

TEST_F(Services, scoresTellOfEachChange) {
    Scores& scores = GameDataManager::sharedGameDataManager().scores();
    NotificationCenter::sharedNotificationCenter().addObserver(
        "ScoreChanged", this, [this](const std::string&, NotificationData* data) {
            const auto* score = dynamic_cast<Score*>(data->object());
            note(score->name() + " " + std::to_string(score->value()));
        });
    scores.set("gameScore", 2'000'000'000);
    scores.add("gameScore", 2'000'000'000);
    // The sum of 4,000,000,000 does not fit an int, so the score stops at the largest one,
    // 2,147,483,647.
    EXPECT_EQ(notes(), "0 gameScore 2000000000, 0 gameScore 2147483647");
    EXPECT_EQ(scores.get("hungerLevel"), 0);
}

// Is the handler of tapped reminders itself, and notes what it is given.
struct Reminders : Services, ILocalNotificationHandler {
    TestFolders folders;

    void handle(const std::string& id, const std::string& text, const std::string& page,
                ApplicationState state) override {
        note("tapped " + id + " " + text + " " + page + " " + std::to_string(state));
    }
    std::string getAndClearNotificationSceneName() override { return ""; }
};

TEST_F(Reminders, areDueInTimeAlsoAfterARestart) {
    {
        LocalNotificationManager manager;
        manager.scheduleNotification("soon", Clock::now() + 5, "old", "", {});
        // The same id replaces the earlier reminder, so only "new" is left, due after one second.
        manager.scheduleNotification("soon", Clock::now() + 1, "new", "", {});
        manager.scheduleNotification("later", Clock::now() + 10, "Come back!", "", {{"scene", "forest"}});
        manager.scheduleNotification("never", Clock::now() + 3, "", "", {});
        manager.removeNotification("never");
        seconds(6);
    }
    Journal::clear();
    // A new manager stands for the restart. It knows "later" only from what the first one has
    // stored.
    LocalNotificationManager manager;
    // Together with the 6 seconds above this makes 9.9, just short of the 10 after which "later"
    // is due; the next step reaches 10.1.
    seconds(3.9);
    EXPECT_THAT(journal("reminder"), testing::IsEmpty());
    seconds(0.2);
    EXPECT_THAT(journal("reminder"), testing::ElementsAre("due id=later text=Come back!"));

    manager.scheduleNotification("meanwhile", Clock::now() + 60, "Hello!", "", {});
    Clock::advance(90);  // in the background, where timers stand still
    // No timer has run meanwhile, so the return to the foreground is what makes the manager look
    // for reminders that came due.
    NotificationCenter::sharedNotificationCenter().post("applicationEnterForground");
    frame();
    EXPECT_THAT(journal("reminder"), testing::Contains("due id=meanwhile text=Hello!"));

    manager.registerNotificationHandler(this);
    manager.tap("later");
    manager.tap("later");
    // The page is the "scene" value given when the reminder was scheduled, so that has survived
    // the restart as well.
    EXPECT_THAT(notes(), testing::EndsWith("tapped later Come back! forest 3"));
}

TEST_F(Services, whatADesktopLacksIsStillAnswered) {
    observe({"WebViewClosed", "rewardedAdNotReady", "rewardedAdWillShowNew", "rewardedAdShowSuccess",
             "rewardedAdShowFail", "rewardedAdDidShowNew"});
    qzServices::CWebViewService::instance().openWebView("http://example.org", {});
    RewardedAdsServiceFactory::getRewardedAdsService()->show();
    // Nothing is answered within the calls, so a caller can finish its own work before the
    // notification arrives.
    EXPECT_EQ(notes(), "");
    frame();
    EXPECT_EQ(notes(), "1 WebViewClosed, 1 rewardedAdNotReady");

    Switches::set("reward success");
    RewardedAdsServiceFactory::getRewardedAdsService()->show();
    frame();
    EXPECT_EQ(notes(), "1 rewardedAdWillShowNew, 1 rewardedAdShowSuccess, 1 rewardedAdDidShowNew");
}

TEST_F(Services, pleaseWaitStaysOverPageTurnsUntilItIsHidden) {
    const auto covers = [] { return Director::get().runningScene()->children().size(); };
    ProgressDialogService::show();
    ProgressDialogService::show();
    EXPECT_EQ(covers(), 1);
    Director::get().replaceScene(Scene::create());
    frames(3);
    EXPECT_EQ(covers(), 1);
    // One hide is enough for two calls of show, as there was only one cover.
    ProgressDialogService::hide();
    frames(3);
    EXPECT_EQ(covers(), 0);
}

TEST_F(Services, usageEventsPairWhatContentNames) {
    Analytics::logEvent(true, "Game", {"level", "tool"}, {"3"});
    Analytics::endTimedEvent("Game", {{"result", "won"}});
    // Names and values are paired by position; a name without a value, such as tool, is written
    // with an empty one.
    EXPECT_THAT(journal("analytics"),
                testing::ElementsAre("begin name=Game level=3 tool=", "end name=Game result=won"));
}

// Plays both the page that names its pictures and the one told when they are loaded. It counts the
// calls, so a second one would show.
struct Page : ICacheable, ITextureCacheCallback {
    std::set<std::string> pictures;
    int completed = 0;
    void getTextures(std::set<std::string>& names) override { names = pictures; }
    void onCompleted() override { ++completed; }
};

TEST_F(Services, picturesOfAPageAreKeptUntilItTakesOver) {
    TestFolders folders;
    Image(2, 2).save(folders / "documents/cat.png");
    TextureCache& textures = Director::get().textures();
    auto& manager = TextureCacheManager::getInstance();
    const auto page = std::make_shared<Page>(), empty = std::make_shared<Page>(),
               gone = std::make_shared<Page>();
    page->pictures = {"cat.png", "missing.png"};
    // Pages may be handed over from another thread; the call back still waits for the frames
    // below.
    std::thread([&] { manager.cacheObject(page.get(), page); }).join();
    manager.cacheObject(empty.get(), empty);
    {
        Page shortLived;
        manager.cacheObject(&shortLived, gone);
        // The key leaves before any frame has run, yet its callback is still told, which works
        // because the callback is an object of its own.
        manager.removeObject(&shortLived);
    }
    EXPECT_EQ(page->completed, 0);
    frames(4);
    // The missing picture does not hold up the report, nor does a page without pictures go without
    // one.
    EXPECT_EQ(page->completed, 1);
    EXPECT_EQ(empty->completed, 1);
    EXPECT_EQ(gone->completed, 1);

    textures.removeUnused();
    // Nothing but the manager keeps this texture in use; once the page is removed below, it can
    // go.
    EXPECT_TRUE(textures.get("cat.png"));
    manager.removeObject(page.get());
    manager.removeObject(nullptr);
    textures.removeUnused();
    EXPECT_FALSE(textures.get("cat.png"));
}

}  // namespace
