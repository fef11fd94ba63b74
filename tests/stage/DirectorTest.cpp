/*
 * Drives the director frame by frame and compares the order in which scenes, actions, timers and
 * posted calls are heard. Pages write a note whenever they enter, finish entering or leave, and a
 * test reads the collected notes as one string. Scene changes are only requested by a call and
 * happen in the next frame, so each test asks first, runs frames and then looks. The later tests
 * cover the number of frames due by the clock, the merging of message boxes and the scaling of a
 * page to a window.
 */
#include "Director.h"

#include <gmock/gmock.h>

#include "ActionManager.h"
#include "Actions.h"
#include "Clock.h"
#include "Journal.h"
#include "MessageBox.h"
#include "Post.h"
#include "Run.h"
#include "Scheduler.h"
#include "Transition.h"
#include "View.h"

using namespace stage;

namespace {

struct Scenes : Run {
    struct Page : Scene {
        Run* test = nullptr;
        void say(const char* what) { test->note(name() + " " + what); }
        // The note is written before the call is passed on, so a page's note comes ahead of those
        // of its children.
        void onEnterStage() override { say("enters"), Scene::onEnterStage(); }
        void onEntryFinished() override { say("is in"), Scene::onEntryFinished(); }
        void onLeaveStage() override { say("leaves"), Scene::onLeaveStage(); }
    };
    Director& director = Director::get();

    // The page starts with only the pool's count, which is dropped at the end of a frame; a test
    // that needs it for longer must hold it or put it on the stage.
    Page* page(const std::string& name) {
        auto* result = createPooled<Page>();
        result->test = this;
        result->setName(name);
        return result;
    }
    void turnTo(Scene* next, double time) { director.replaceScene(make<Transition>(time, next).get()); }
};

TEST_F(Scenes, changeInOneOrderOfEvents) {
    Page* first = page("first");
    director.runScene(first);
    EXPECT_EQ(director.runningScene(), scene) << "not inside the call";
    frame();
    // The number in front of a note is the frame in which it was written, counted since the last
    // call of notes, which also empties the list.
    EXPECT_EQ(notes(), "1 first enters, 1 first is in");

    // Two changes are asked for in one frame and the later one wins. The skipped page never
    // enters, and as only the pool held it, it is gone after the frame.
    const Weak<Page> skipped = page("skipped");
    director.replaceScene(skipped.get());
    turnTo(page("second"), 0);
    frame();
    EXPECT_EQ(notes(), "1 second enters, 1 first leaves, 1 second is in");
    EXPECT_FALSE(skipped);

    Page* third = page("third");
    turnTo(third, 0.1);
    frames(2);
    // The new scene counts as the running one from the start of the transition. At 60 frames a
    // second 0.1 seconds are 6 frames, so the old page leaves in frame 1 + 6 = 7.
    EXPECT_EQ(director.runningScene(), third);
    frames(10);
    EXPECT_EQ(notes(), "1 third enters, 7 second leaves, 7 third is in");
}

TEST_F(Scenes, keepRunningDuringATransitionAndAChangeEndsItFirst) {
    Page* first = page("first");
    turnTo(first, 0.1);
    frame();
    notes();
    // The delay of 0.05 seconds is 3 frames long, so a beat started before frame 1 is heard in
    // frames 1, 4, 7 and 10.
    const auto beat = [this](const char* what) {
        return RepeatForever::create(
            Sequence::create(Call::create([=, this] { note(what); }), Delay::create(0.05)));
    };
    scene->run(beat("old"));
    first->run(beat("new"));
    frames(4);
    EXPECT_EQ(notes(), "1 old, 1 new, 4 old, 4 new");

    turnTo(page("second"), 0.1);
    frame();
    // The unfinished transition is completed before the next begins, so first is fully in before
    // second enters.
    EXPECT_EQ(notes(), "1 first is in, 1 second enters");
    frames(10);
    // The beat goes on undisturbed: frames 2 and 5 here are frames 7 and 10 since it started. The
    // old scene has left, and its beat is silent.
    EXPECT_EQ(notes(), "2 new, 5 new, 6 first leaves, 6 second is in");
}

// Closing groups unload their own layer, turn the page and then post that they are done.
TEST_F(Scenes, mayBeReplacedFromAnywhereAndReturn) {
    Page* first = page("first");
    // The page is shown again after it has left the stage, so the test must keep it alive in
    // between.
    const Ptr<Page> held = first;
    director.runScene(first);
    frame();
    first->run(Sequence::create(Call::create([&] { turnTo(page("second"), 0.05); }), RemoveSelf::create(),
                                Call::create([&] { note("done"); })));
    frames(2);
    turnTo(first, 0);
    frame();
    EXPECT_EQ(notes(),
              "1 first enters, 1 first is in, 2 done, 2 second enters, 4 first leaves, 4 second is in, "
              "4 first enters, 4 second leaves, 4 first is in");
    // Asking for the scene that already runs, or for none, changes nothing and makes no page leave
    // or enter.
    director.replaceScene(first);
    director.replaceScene(static_cast<Scene*>(nullptr));
    frame();
    EXPECT_EQ(notes(), "");
}

TEST_F(Scenes, whatIsAddedLaterHearsEachEntryOnce) {
    struct Child : Node {
        Run* test = nullptr;
        void onEnterStage() override { test->note("enter"), Node::onEnterStage(); }
        void onEntryFinished() override { test->note("in"), Node::onEntryFinished(); }
    };
    const auto child = [this] {
        auto* result = createPooled<Child>();
        result->test = this;
        return result;
    };
    add(child());
    EXPECT_EQ(notes(), "0 enter, 0 in");
    Page* next = page("next");
    next->addChild(child());
    turnTo(next, 0.05);
    frame();
    // Added in the middle of the transition, this child hears its entering at once, but the end of
    // the entry only together with the others, 3 frames after frame 1.
    next->addChild(child());
    frames(3);
    EXPECT_EQ(notes(), "1 next enters, 1 enter, 1 enter, 4 next is in, 4 in, 4 in");
}

TEST_F(Scenes, theFrameHasAnOrder) {
    director.onFrameEnd([this] { note("sounds"); });
    post([this] {
        note("posted");
        // A call posted by a posted call waits for the next frame, so a chain of them can't hold
        // up the current one.
        post([this] { note("posted again"); });
    });
    director.scheduler().schedule(scene, "timer", [this](float) { note("timer"); }, {.repeat = 0});
    scene->run(Call::create([this] { note("action"); }));
    turnTo(page("next"), 1);
    frames(2);
    EXPECT_EQ(notes(), "1 posted, 1 timer, 1 action, 1 next enters, 1 sounds, 2 posted again, 2 sounds");
}

TEST_F(Scenes, framesFollowTheComputersClock) {
    const auto due = [this](double after) {
        Clock::advance(after);
        return director.framesDue();
    };
    EXPECT_GE(due(1), 1);
    // A frame is due after each full sixtieth of a second, and the remainder is kept: 0.010 is too
    // little, 0.020 gives one frame and leaves 0.0033, and with 0.050 more there are three. After
    // a long pause at most 5 are due.
    EXPECT_EQ(due(0.010), 0);
    EXPECT_EQ(due(0.010), 1);
    EXPECT_EQ(due(0.050), 3);
    EXPECT_EQ(due(9), 5);
    EXPECT_EQ(due(0.001), 0) << "the rest is dropped";
}

TEST_F(Scenes, messageBoxesMergeWhatIsOpenOrJustReported) {
    const auto counts = [] {
        std::string result;
        for (const auto& entry : Journal::entries("message"))
            result += entry.event + std::to_string(entry.count) + " ";
        return result;
    };
    // These reports spread over 5 seconds and still make one entry, so the time for merging counts
    // from the latest report, not from the first. Another text starts an entry of its own, and so
    // does a gap of 2 seconds.
    for (int i = 0; i < 300; ++i) messageBox("1 + ", "broken"), frame();
    messageBox("saved", "broken");
    EXPECT_EQ(counts(), "broken300 broken1 ");
    seconds(2);
    messageBox("saved", "broken");
    EXPECT_EQ(counts(), "broken300 broken1 broken1 ");

    std::function<void()> close;
    setMessagePanel([&, this](const std::string& text, const std::string&, std::function<void()> closed) {
        note(text);
        close = std::move(closed);
    });
    notes();
    messageBox("hello", "a");
    seconds(5);
    // The same message is still open here and so isn't shown twice. After it was closed it opens
    // anew, in frame 300 + 300 + 1.
    messageBox("hello", "a");
    close();
    seconds(5);
    messageBox("hello", "a");
    frame();
    EXPECT_EQ(notes(), "1 hello, 601 hello");
}

struct Views : testing::Test {};

TEST_F(Views, fitPagesIntoFramesOfAnotherShape) {
    using enum View::Policy;
    // The frame of 480 x 512 gives the scales 480 / 768 = 0.625 and 512 / 1024 = 0.5. With
    // noBorder the larger one makes the page 640 high, so 64 are cut off at each end; with showAll
    // the smaller one makes it 384 wide and leaves 48 at each side. With fixedWidth the height 512
    // / 0.625 = 819.2 is rounded up to 820, which puts the page 0.25 below the frame.
    const struct {
        View::Policy policy;
        Size design;
        Rect frame;     // where the page's rectangle 0, 0, 100, 100 lies in it
        Point touched;  // the view point of the frame's middle
    } cases[] = {
        {exactFit, {768, 1024}, {0, 0, 62.5f, 50}, {384, 512}},
        {noBorder, {768, 1024}, {0, -64, 62.5f, 62.5f}, {384, 512}},
        {showAll, {768, 1024}, {48, 0, 50, 50}, {384, 512}},
        {fixedHeight, {960, 1024}, {0, 0, 50, 50}, {480, 512}},
        {fixedWidth, {768, 820}, {0, -0.25f, 62.5f, 62.5f}, {384, 410}},
    };
    for (const auto& [policy, design, frame, touched] : cases) {
        SCOPED_TRACE(static_cast<int>(policy));
        View view;
        view.setFrameSize({480, 512});
        view.setDesignResolution(768, 1024, policy);
        EXPECT_EQ(view.designSize(), design);
        EXPECT_EQ(view.toFrame({0, 0, 100, 100}), frame);
        EXPECT_EQ(view.fromFrame({240, 256}), touched);
        EXPECT_EQ(view.toView(view.toWorld(touched)), touched);
        // A frame without width would give a scale of zero, so the last usable size stays in
        // force.
        view.setFrameSize({0, 512});
        EXPECT_EQ(view.designSize(), design) << "a hidden window";
    }
}

}  // namespace
