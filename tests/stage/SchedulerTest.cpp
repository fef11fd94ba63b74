/*
 * Steps the scheduler frame by frame and compares a written record of the calls with the expected
 * one. Callbacks made by say note their name and the time since their last call, counted in frames
 * of a sixtieth of a second. Reading the notes also empties them and starts the frame count again,
 * so each expectation counts from the previous one. The target is deliberately no node.
 */
#include "Scheduler.h"

#include <cmath>

#include "Director.h"
#include "Run.h"

using namespace stage;

namespace {

struct Schedules : Run {
    // A controller that is no node.
    struct Clockwork : virtual Counted {
        std::function<void(float)> ticked;
        // Calling an empty function throws, so ticked has to be set before the first frame. SetUp
        // does this for the shared clockwork, and tests set it for their own.
        void tick(float seconds) { ticked(seconds); }
        void update(float seconds) { ticked(seconds); }
    };
    Scheduler& scheduler = Director::get().scheduler();
    Ptr<Clockwork> clockwork = make<Clockwork>();

    auto say(const std::string& what) {
        return [=, this](float seconds) { note(what + " " + std::to_string(std::lround(seconds * 60))); };
    }
    void SetUp() override { clockwork->ticked = say("tick"); }
};

// What is called in which frame, with the frames since its last call.
TEST_F(Schedules, callInTheirFrame) {
    // Repeats come on top of the first call, so repeat 1 means two calls. An interval of 0.025 is
    // one and a half frames: due at 1.5, 3, 4.5 and 6, the calls come in frames 2, 3, 5 and 6. The
    // remainder is carried on and not dropped.
    const struct {
        const char* what;
        Scheduler::When when;
        std::string expected;
    } cases[] = {
        {"after one interval, then on", {.interval = 0.1, .repeat = 1}, "6 tick 6, 12 tick 6"},
        {"after the delay, when there is one",
         {.interval = 0.1, .repeat = 1, .delay = 0.05},
         "3 tick 3, 9 tick 6"},
        {"every frame", {.repeat = 2}, "1 tick 1, 2 tick 1, 3 tick 1"},
        {"once in the next frame", {.repeat = 0}, "1 tick 1"},
        {"at most once per frame", {.interval = 0.001, .repeat = 1}, "1 tick 1, 2 tick 1"},
        {"an interval between frames is kept on average",
         {.interval = 0.025, .repeat = 3},
         "2 tick 2, 3 tick 1, 5 tick 2, 6 tick 1"},
        {"not while paused", {.interval = 0.1, .paused = true}, ""},
    };
    for (const auto& [what, when, expected] : cases) {
        SCOPED_TRACE(what);
        scheduler.schedule(clockwork.get(), &Clockwork::tick, when);
        frames(20);
        EXPECT_EQ(notes(), expected);
        // Clears away what is still waiting, such as the paused case, before the same method is
        // scheduled again.
        scheduler.unscheduleAll(clockwork.get());
    }
}

TEST_F(Schedules, whatIsPendingStaysAndOnlyChangesItsInterval) {
    scheduler.schedule(clockwork.get(), &Clockwork::tick, {.interval = 0.1, .delay = 0.05});
    frames(2);
    // The method is still pending, so the new repeat and delay are ignored. The first call stays
    // at frame 3 and the next follows twelve frames later, at 15.
    scheduler.schedule(clockwork.get(), &Clockwork::tick, {.interval = 0.2, .repeat = 0, .delay = 9});
    frames(20);
    EXPECT_EQ(notes(), "3 tick 3, 15 tick 12");

    scheduler.pause(clockwork.get());
    frames(60);
    scheduler.resume(clockwork.get());
    frames(5);
    // Seven frames had passed since the call at 15 when the pause began. Five more after it make
    // the twelve of the interval, and the 60 paused ones do not count.
    EXPECT_EQ(notes(), "65 tick 12") << "the time stood still";
    EXPECT_TRUE(scheduler.isScheduled(clockwork.get(), &Clockwork::tick));
}

TEST_F(Schedules, callbacksMayDoAnything) {
    scheduler.schedule(clockwork.get(), "again",
                       [this](float) {
                           note("again");
                           // Removes the entry whose callback is running, then the same name is
                           // used anew. The new entry waits for the next frame.
                           scheduler.unschedule(clockwork.get(), "again");
                           scheduler.unschedule(clockwork.get(), "never was");
                           scheduler.schedule(clockwork.get(), "again", say("new"), {.repeat = 0});
                           // The method stands behind this callback in the same frame and must be
                           // skipped, so no tick is noted.
                           scheduler.unschedule(clockwork.get(), &Clockwork::tick);
                       },
                       {});
    scheduler.schedule(clockwork.get(), &Clockwork::tick, {});
    frames(3);
    EXPECT_EQ(notes(), "1 again, 2 new 1");

    const Weak<Clockwork> life = clockwork;
    scheduler.schedule(clockwork.get(), "last",
                       [this, life](float) {
                           // Drops the last reference held here. The scheduler must keep its
                           // target alive until the callback returns and let go of it afterwards.
                           clockwork = nullptr;
                           note(life ? "alive" : "dead");
                       },
                       {});
    frames(3);
    EXPECT_EQ(notes(), "1 alive");
    EXPECT_FALSE(life);
}

TEST_F(Schedules, updatesComeBeforeTimersByPriority) {
    const auto early = make<Clockwork>();
    early->ticked = say("early");
    // Scheduled first and yet called last: updates go before timers, and among them the lower
    // priority goes first.
    scheduler.schedule(clockwork.get(), "timer", say("timer"), {});
    scheduler.scheduleUpdate(clockwork.get(), 3);
    scheduler.scheduleUpdate(early.get(), -3);
    frame();
    EXPECT_EQ(notes(), "1 early 1, 1 tick 1, 1 timer 1");
    scheduler.unscheduleUpdate(clockwork.get());
    scheduler.unscheduleUpdate(early.get());
    frame();
    EXPECT_EQ(notes(), "1 timer 1");
}

// A game cancels its view's countdown, which the view knows by another of its classes.
TEST_F(Schedules, aMethodIsKnownByAllItsClasses) {
    // This base has data of its own and comes before Clockwork, so a pointer to the Clockwork part
    // need not equal one to the whole object.
    struct Named : virtual Counted {
        int before = 0;
    };
    struct Game : Named, Clockwork {
        virtual void count(float) {}
    };
    struct Race : Game {
        void count(float) override {}
    };
    const auto race = make<Race>();
    Game* game = race.get();
    scheduler.schedule(race.get(), &Race::tick, {});
    scheduler.schedule(game, &Game::count, {});
    // Scheduled through Race and cancelled through Game. Both object and method must be recognised
    // across these types, also for count, which is virtual and overridden.
    scheduler.unschedule(game, &Clockwork::tick);
    EXPECT_FALSE(scheduler.isScheduled(race.get(), &Race::tick));
    EXPECT_TRUE(scheduler.isScheduled(race.get(), &Race::count));
}

TEST_F(Schedules, aTimerFiresOnceUnlessItIsDestroyed) {
    Timer kept(0.1, [this] { note("kept"); });
    Timer replaced(0.1, [this] { note("never"); });
    // Assigning drops the earlier callback before it is due. The new one fires in the first frame
    // and cancels its own timer while running, which must do no harm.
    replaced = Timer(0, [this, &replaced] {
        note("replaced");
        replaced.cancel();
    });
    {
        // The unnamed timer is destroyed at the end of this statement and therefore never fires.
        Timer(0.1, [this] { note("never"); });
    }
    EXPECT_TRUE(kept.pending());
    frames(20);
    EXPECT_EQ(notes(), "1 replaced, 6 kept");
    EXPECT_FALSE(kept.pending());
}

}  // namespace
