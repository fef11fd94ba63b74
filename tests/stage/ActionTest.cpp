/*
 * Checks when actions run, in which order, and how exactly they end. An action is built from
 * pooled parts, handed to a node with run() and then stepped once per frame; its effects are noted
 * together with the number of the frame. notes() returns what was noted and starts both the list
 * and the frame count anew, so expected numbers count from the last call of it. The second half
 * looks at what motions leave on a node and at how long actions and their owners live.
 */
#include "Actions.h"

#include <gmock/gmock.h>

#include "ActionManager.h"
#include "Director.h"
#include "FrameCache.h"
#include "Run.h"
#include "Scheduler.h"
#include "Sprite.h"

using namespace stage;

namespace {

struct Actions : Run {
    Node* node = add(Node::create());

    Action* say(const std::string& what) {
        // The text is copied into the call, which runs in a later frame, when the argument is long
        // gone.
        return Call::create([=, this] { note(what); });
    }

    // Notes each end, that is each progress of exactly 1.
    struct Timed : IntervalAction {
        // Has to be set before the action runs, as update() calls it without asking; end() sees to
        // that.
        std::function<void()> ended;
        void update(float progress) override {
            if (progress == 1) ended();
        }
    };
    Action* end(const std::string& what, double seconds) {
        auto* action = createPooled<Timed>(seconds);
        action->ended = [=, this] { note(what); };
        return action;
    }
};

// What runs in which frame, and in which order. The first step counts 0 s, so that an action of n frames ends
// in frame n + 1.
TEST_F(Actions, runInTheirFrameAndOrder) {
    // Six frames last 6 / 60 = 0.1 s, and what follows runs in frame 7. A wait of 0 or less takes
    // no time.
    const auto wait = [](int frames) { return Delay::create(frames / 60.0); };
    const auto series = [](auto... members) { return Sequence::create(members...); };
    const auto both = [](auto... members) { return Together::create(members...); };
    const auto act = [](auto function) { return Call::create(function); };
    // Held from outside, so that a case may remove the group from the stage in the middle of its
    // own action.
    Ptr<Node> group;
    Action* part = nullptr;

    const struct {
        const char* what;
        std::function<Action*()> make;
        std::string expected;
    } cases[] = {
        {"zero-length members follow at once",
         [&] { return series(say("a"), say("b"), wait(6), say("c"), nullptr, wait(0), wait(-3), say("d")); },
         "1 a, 1 b, 7 c, 7 d"},
        {"time left over counts for the next member, however deep",
         [&] {
             // The first wait ends at 1.5 frames and is noticed in frame 3. In all the waits take
             // 0.025 + 0.075 + 0.0125 + 0.0125 = 0.125 s or 7.5 frames, hence frame 9. If each
             // member began on a whole frame, b would come later.
             return series(series(Delay::create(0.025), say("a")), Repeat::create(Delay::create(0.025), 3),
                           Ease::create(Delay::create(0.0125), 6), Delay::create(0.0125), say("b"));
         },
         "3 a, 9 b"},
        {"members that run together are stepped in list order, and the longest counts",
         [&] {
             return series(both(series(wait(2), say("a")), say("b"), series(wait(2), say("c"))), say("d"));
         },
         "1 b, 3 a, 3 c, 3 d"},
        {"clean-up lets the moment finish",
         [&] {
             // Removing the group cleans up its actions while they are being stepped. What takes
             // no time still runs in this frame, also in the neighbouring members; what has to
             // wait never comes.
             return series(
                 both(series(act([&] { group->removeFromParent(); }), say("a"), wait(1), say("never")),
                      say("b"), series(wait(1), say("never"))),
                 say("never"));
         },
         "1 a, 1 b"},
        {"so does dropping all actions",
         [&] {
             // All that fits into the same moment still runs, including a timed action of 0 s. The
             // one of 1 s is where it ends.
             return series(act([] { Director::get().actions().removeAll(); }), series(say("a"), say("b")),
                           Repeat::create(say("c"), 2), end("d", 0), end("never", 1), say("never"));
         },
         "1 a, 1 b, 1 c, 1 c, 1 d"},
        {"after a stop nothing more runs",
         [&] {
             // A stop is stricter than clean-up: nothing follows it even in the same frame,
             // neither in its own series nor in the one beside it.
             return series(both(series(wait(1), act([&] { node->stopAllActions(); }), say("never")),
                                series(wait(1), say("never"))),
                           say("never"));
         },
         ""},
        {"also when clean-up came first",
         [&] {
             return series(act([&] { group->removeFromParent(); }), say("a"),
                           act([&] { node->stopAllActions(); }), say("never"));
         },
         "1 a"},
        {"a stopped member keeps its time",
         [&] {
             // The stopped part still fills its 1 + 2 frames without acting, so a comes in frame
             // 4. The second one, stopped before it began, takes its one frame too, which puts b
             // in frame 5.
             part = Ease::create(series(wait(1), say("never"), wait(2)), 0);
             Action* later = series(say("never"), wait(1));
             return series(both(part, act([=] { part->stop(), later->stop(); })), say("a"), later, say("b"));
         },
         "4 a, 5 b"},
        {"progress ends once per repetition, under every ease",
         [&] {
             // All 18 curves run side by side, twice 0.2 s each, and so end in frames 13 and 25. A
             // curve whose last value were not exactly 1, or was 1 twice, would change the list.
             std::vector<Action*> members;
             for (int curve = 0; curve < 18; ++curve)
                 members.push_back(Repeat::create(Ease::create(end("x", 0.2), curve), 2));
             return Together::create(members);
         },
         [] {
             std::string all;
             for (int i = 0; i < 36; ++i) all += std::string(i ? ", " : "") + (i < 18 ? "13 x" : "25 x");
             return all;
         }()},
        {"an ease over a series ends its members once and in order",
         [&] { return Ease::create(series(end("a", 0.2), say("b"), end("c", 0.2), say("d")), 16); },
         "5 a, 5 b, 25 c, 25 d"},
        {"also when everything takes no time",
         [&] {
             return series(Ease::create(Ease::create(end("a", 0), 10), 13), Repeat::create(end("b", 0), 3));
         },
         "1 a, 1 b, 1 b, 1 b"},
        {"repeating for ever what takes no time is done once per frame",
         [&] { return both(RepeatForever::create(say("a")), Repeat::create(say("b"), -1), wait(1)); },
         "1 a, 1 b, 2 a, 2 b, 3 a, 3 b"},
        {"repeating 0 times is nothing", [&] { return series(Repeat::create(say("never"), 0), say("a")); },
         "1 a"},
        {"unprepared actions do nothing",
         [&] {
             return series(Repeat::create(createPooled<Sequence>(std::vector<Action*>{}), 2),
                           Ease::create(nullptr, 3), Together::create(), say("a"));
         },
         "1 a"},
    };
    for (const auto& [what, make, expected] : cases) {
        SCOPED_TRACE(what);
        // Both nodes are replaced before make() is called, since the lambdas refer to them by
        // reference.
        group = add(Node::create());
        node = Node::create();
        group->addChild(node);
        node->run(make());
        EXPECT_EQ(notes(), "") << "run executes nothing";
        // The endless case is recognised by its expected text and gets 3 frames. Others get 30,
        // enough for the latest note in frame 25; a new case that takes longer needs more.
        frames(expected.find("3 a, 3 b") != std::string::npos ? 3 : 30);
        EXPECT_EQ(notes(), expected);
        // This also ends the endless actions, which would otherwise add notes to the next case.
        group->removeFromParent();
    }
}

TEST_F(Actions, beginWithTheNextPassAndOnlyOnTheStage) {
    // Timers run before actions within a frame, so what a timer starts is stepped in the same
    // frame. What an action starts has to wait for the next one.
    Director::get().scheduler().schedule(node, "timer", [&](float) { node->run(say("from a timer")); },
                                         {.repeat = 0});
    node->run(Call::create([&] { node->run(say("from an action")); }));
    Node* waiting = Node::create();
    waiting->run(say("on the stage"));
    // The node has no parent for three frames and needs this reference to survive them. Its action
    // doesn't begin until the node is added, hence frame 4.
    const Ptr<Node> held = waiting;
    frames(3);
    add(waiting);
    frame();
    EXPECT_EQ(notes(), "1 from a timer, 2 from an action, 4 on the stage");
}

TEST_F(Actions, instantOnesAreSteppedOnceWhateverTheirDoneFlagSays) {
    struct Liar : InstantAction {
        std::function<void()> called;
        bool says = false;
        void update(float) override { called(); }
        bool isDone() const override { return says; }
    };
    // A flag of false must not lead to a second step, nor a flag of true to none.
    for (const bool says : {false, true}) {
        auto* liar = createPooled<Liar>();
        liar->says = says;
        liar->called = [this] { note("once"); };
        node->run(Sequence::create(Ease::create(liar, 0), say("next")));
    }
    frames(3);
    EXPECT_EQ(notes(), "1 once, 1 next, 1 once, 1 next");
}

// Sounds and reminders last for hours, and everyday times have no exact binary form.
TEST_F(Actions, longAndCrookedTimesAreExact) {
    // The sum is 3.1 s or 186 frames, so the note is due in frame 187, the first after the check.
    // As a float 0.6 is slightly more than 0.6, and taken literally it would push the end one
    // frame further.
    node->run(Sequence::create(Delay::create(2.0f), Delay::create(0.6f), Delay::create(0.5f), say("3.1 s")));
    frames(186);
    EXPECT_EQ(notes(), "");
    frame();
    EXPECT_EQ(notes(), "1 3.1 s");

    const auto late = make<Delay>();
    late->init(50000);
    late->start(node);
    // Starts at 1 to include the call that ends the loop; step() is negative as long as time is
    // missing. Called directly, the first step counts in full, so 50000 s need exactly 3,000,000
    // calls, without any drift from adding up 1 / 60.
    int steps = 1;
    while (late->step(1.0 / 60) < 0) ++steps;
    EXPECT_EQ(steps, 50000 * 60);
}

TEST_F(Actions, framesAreShownInTurn) {
    // The content doesn't matter. Each frame is told apart by its size of 1, 2 or 3, which the
    // sprite takes over as its width.
    const uint8_t white[4 * 9] = {};
    const auto all = [&] {
        std::vector<Ptr<Frame>> frames;
        for (int i = 1; i <= 3; ++i) {
            const auto size = static_cast<float>(i);
            frames.push_back(make<Frame>(Texture::create(3, 3, white, true), Rect{0, 0, size, size}));
        }
        return frames;
    }();
    auto* sprite = add(Sprite::create());
    // The null frame is left out and takes no time: 3 frames * 0.1 s * 2 rounds = 0.6 s, so the
    // flip comes in the 37th step, where i is 36.
    sprite->run(
        Sequence::create(FrameAnimation::create({all[0].get(), nullptr, all[1].get(), all[2].get()}, 0.1, 2),
                         FlipX::create(true)));
    std::string shown;
    for (int i = 0; i < 37; ++i) {
        frame();
        const char size = static_cast<char>('0' + static_cast<int>(sprite->contentSize().width));
        // Just changes are recorded, so a frame shown for several steps appears once.
        if (shown.empty() || shown.back() != size) shown += size;
        EXPECT_EQ(sprite->flipX(), i == 36);
    }
    EXPECT_EQ(shown, "123123");
}

struct Motions : Actions {
    void finish(Action* action, double time = 0.2) {
        node->run(action);
        seconds(time);
        // The first step counts 0 s, so one frame more than the duration is needed to reach the
        // end.
        frame();
    }
};

TEST_F(Motions, relativeOnesAddUpExactlyAndKeepWhatOthersMoved) {
    for (const int curve : {0, 5, 10, 13, 16}) {
        std::vector<Action*> turns;
        // The turns add up to 0, and each is shorter than a frame, so several may end within one
        // step. The comparison is exact: no rounding may be left behind.
        for (const float degrees : {5, -10, 10, -10, 9, -8, 4})
            turns.push_back(Ease::create(RotateBy::create(0.01, degrees), curve));
        finish(Sequence::create(turns));
        EXPECT_EQ(node->rotation(), 0);
    }

    // Scaling by 1.1 and back by its inverse must give exactly 1, though 1.1 has no exact binary
    // form.
    auto* larger = ScaleBy::create(0.1, 1.1f, 3);
    finish(Sequence::create(larger, larger->reverse()));
    EXPECT_EQ(node->scaleX(), 1);
    EXPECT_EQ(node->scaleY(), 1);

    node->run(MoveBy::create(0.2, {60, 0}));
    node->run(JumpBy::create(0.1, {0, 8}, 50, 2));
    frames(7);
    // The node is shifted by hand halfway. Relative motions add to where the node is now, so 60 +
    // 100 = 160 remains; the jump is over by then and has added its 8.
    node->setPositionX(node->position().x + 100);
    seconds(0.2);
    EXPECT_NEAR(node->position().x, 160, 1e-3);
    EXPECT_NEAR(node->position().y, 8, 1e-3);
}

TEST_F(Motions, absoluteOnesEndOnTheirTarget) {
    node->setRotation(350);
    node->setPosition(7, 7);
    node->setOpacity(99);
    node->run(MoveTo::create(0.2, {0.1f, 500}));
    node->run(RotateTo::create(0.2, 10));
    node->run(TintTo::create(0.2, {1, 2, 3}));
    node->run(FadeIn::create(0.2));
    node->run(ScaleTo::create(0, 0));
    // The first step has a progress of 0: the fade already starts from 0 and not from the 99 set
    // before, and scaling in 0 s is done.
    frame();
    EXPECT_EQ(node->opacity(), 0);
    EXPECT_EQ(node->scale(), 0);
    frames(6);
    // From 350 to 10 the shorter way is 20 degrees across 360, and half of it ends at 360, which
    // reads as 0.
    EXPECT_FLOAT_EQ(node->rotation(), 0) << "the shorter way";
    // An absolute motion ignores this shift and still ends exactly on its target.
    node->setPosition(-300, 0);
    frames(6);
    EXPECT_EQ(node->position(), (Point{0.1f, 500}));
    EXPECT_EQ(node->rotation(), 10);
    EXPECT_EQ(node->color(), (Color3{1, 2, 3}));
    EXPECT_EQ(node->opacity(), 255);

    node->run(BezierTo::create(0.2, {0, 0}, {0, 0}, {80, 80}));
    frames(7);
    // Halfway a cubic curve has an eighth of its start and an eighth of its end, with both control
    // points at 0: 80 / 8 = 10 for x, and 500 / 8 + 10 = 72.5 for y.
    EXPECT_NEAR(node->position().x, 10, 0.1);
    EXPECT_NEAR(node->position().y, 72.5, 0.1);
    frames(6);
    EXPECT_EQ(node->position(), (Point{80, 80}));
}

// A prepared action may have refused its data.
TEST_F(Motions, unpreparedOnesLeaveTheNodeAlone) {
    node->setPosition(5, 5);
    const auto unprepared = make<MoveTo>();
    finish(Repeat::create(Ease::create(unprepared.get(), 4), 2));
    EXPECT_EQ(node->position(), (Point{5, 5}));
}

TEST_F(Motions, anEaseMayOvershootAWholeSeries) {
    node->run(Ease::create(Sequence::create(MoveBy::create(1, {100, 0}), MoveBy::create(1, {0, 100})), 16));
    float highest = 0;
    for (int i = 0; i < 121; ++i) frame(), highest = std::max(highest, node->position().y);
    // The curve reaches 1.1, and a tenth of 2 s is 0.2 s. The last move carries the excess: 100 *
    // 1.2 = 120.
    EXPECT_NEAR(highest, 120, 1) << "a tenth of the whole way too far";
    EXPECT_EQ(node->position(), (Point{100, 100}));
}

TEST_F(Actions, holdWhatTheyNeedAndLetGo) {
    const auto owner = make<Counted>();
    Call::create([] {}, owner.get());
    EXPECT_EQ(owner->references(), 2);
    frame();
    EXPECT_EQ(owner->references(), 1) << "never run, so it died with the frame";

    // There and back: both moves are parts of the series that plays them.
    struct ThereAndBack : Sequence {
        MoveBy there, back;
        ThereAndBack() {
            // The two moves are plain members, not objects of their own, so they are tied to the
            // series before it takes their addresses.
            there.ownedBy(this), back.ownedBy(this);
            there.init(0.1, {10, 0}), back.init(0.1, {-10, 0});
            init({&there, &back});
        }
    };
    Weak<Action> life;
    {
        const auto both = make<ThereAndBack>();
        life = both.get();
        // From here on the running action is what keeps the series alive, as the local reference
        // ends with the block.
        node->run(both.get());
    }
    frames(7);
    EXPECT_EQ(node->position().x, 10);
    EXPECT_TRUE(life);
    frames(6);
    EXPECT_EQ(node->position().x, 0);
    EXPECT_FALSE(life);
}

TEST_F(Actions, areFoundAndStoppedByTagAndNode) {
    Node* other = add(Node::create());
    Action* foreign = other->run(Delay::create(1), 5);
    node->run(end("a", 0.1), 5);
    node->run(end("b", 0.1), 6);
    // Asking a node to stop an action of another one changes nothing, nor does a tag that isn't in
    // use. Only b is stopped.
    node->stopAction(foreign);
    node->stopByTag(6);
    node->stopByTag(7);
    EXPECT_EQ(node->runningActionCount(), 1u);
    EXPECT_EQ(other->actionByTag(5), foreign);
    node->pause();
    frames(10);
    node->resume();
    frames(7);
    // The action needs 6 frames after its first step. The 10 paused frames count for the notes but
    // not for the action: 10 + 7 = 17.
    EXPECT_EQ(notes(), "17 a");
    EXPECT_EQ(node->runningActionCount(), 0u);
}

}  // namespace
