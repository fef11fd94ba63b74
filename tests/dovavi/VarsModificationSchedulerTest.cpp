/*
 * Plays through delayed and repeated changes of variables on a clock that the tests move by hand.
 * A test schedules a script for a variable, lets time pass with seconds() or moves the clock at
 * one go, and compares the variable with the text kept in UserDataService. A call of restart()
 * stands for opening the book again: a new scheduler reads the stored plans and catches up on what
 * was missed. A script that fails holds its change back until pageIsOpen() or a later try, so the
 * order of restart(), pageIsOpen() and setVar() matters.
 */
#include "VarsModificationScheduler.h"

#include <limits>

#include "CVarsContainer.h"
#include "Clock.h"
#include "EngineSchedulerAdapter.h"
#include "KeyValueStorage.h"
#include "NoScripts.h"
#include "NotificationCenter.h"
#include "Run.h"
#include "TestFolders.h"
#include "UserDataService.h"

using namespace WUX;

namespace {

// Understands "+" and the name of a variable, for one more than its value, and "!" for 1 in place of 0 and back.
struct Scripts : NoScripts {
    CVarsContainer& vars;
    // Runs at the start of an evaluation, before the variable is read, so a test can change
    // variables or plans in the middle of the scheduler's work.
    std::function<void()> meanwhile;
    // False makes each script fail, as if it needed something that only an open page provides.
    bool work = true;
    explicit Scripts(CVarsContainer& v) : vars(v) {}
    int evaluate(const std::string& text, std::string& result) override {
        if (meanwhile) meanwhile();
        if ((text[0] != '+' && text[0] != '!') || !work) return -1;
        // A variable that isn't set reads as 0, so the first "+" makes it 1.
        const int value = static_cast<int>(vars.getFloatVar(text.substr(1)));
        result = std::to_string(text[0] == '+' ? value + 1 : 1 - value);
        return 0;
    }
};

struct ScheduledVariables : Run {
    ScheduledVariables() { forget(), restart(); }
    // The scheduler goes first, so that nothing it may do at its end reaches the stores after they
    // were cleared for the next test.
    ~ScheduledVariables() override { scheduler.reset(), forget(); }

    void restart() {
        // The new scheduler is complete before the assignment destroys the old one. Tests that
        // need the old one gone earlier call scheduler.reset() themselves.
        scheduler = std::make_unique<VarsModificationScheduler>(
            std::make_unique<SecondResolutionClock>(), std::make_unique<EngineSchedulerAdapter>(), center,
            vars, std::make_unique<VarsModificationScheduleStorage>("Book", storage), scripts);
        scheduler->catchUp();
    }
    // Plans outlast this, as the test of a restart shows, so it doesn't stand for losing what was
    // stored.
    static void forget() { UserDataService::instance().forget(), KeyValueStorage::forget(); }
    std::string gifts() const { return vars.getStringVar("my gifts"); }

    TestFolders folders;
    KeyValueStorage storage;
    NotificationCenter center;
    CVarsContainer vars;
    Scripts scripts{vars};
    // Comes last because it works with the members above, which have to outlive it.
    std::unique_ptr<VarsModificationScheduler> scheduler;
};

TEST_F(ScheduledVariables, changeAfterTheDelayAndAgain) {
    scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 60, 2);
    seconds(59);
    EXPECT_EQ(gifts(), "");
    // The tenth beyond the full minute keeps the check clear of the very moment at which the
    // change is due.
    seconds(1.1);
    EXPECT_EQ(gifts(), "1");
    seconds(60);
    EXPECT_EQ(gifts(), "2");
    // Both repeats are used up, so a further 100 seconds add nothing.
    seconds(100);
    EXPECT_EQ(gifts(), "2");
}

TEST_F(ScheduledVariables, surviveARestartAndCatchUp) {
    scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 60, 5);
    scheduler->scheduleSetVar("other", "+other", "id", 1000, 1);
    // A frame is enough for the plans to be stored: what comes after the restart has to be read
    // back, as the scheduler is gone by then.
    frame();
    scheduler.reset();
    forget();
    stage::Clock::advance(200);
    restart();
    seconds(0.2);
    // Of the changes due at 60, 120, 180, 240 and 300 seconds, three lie within the 200 that
    // passed.
    EXPECT_EQ(gifts(), "3");
    scheduler->unscheduleSetVar("my gifts");
    // A name without a plan is accepted and changes nothing.
    scheduler->unscheduleSetVar("nothing");
    seconds(120);
    EXPECT_EQ(gifts(), "3");
    // That makes 1020 seconds since the start, just past the delay of 1000. Taking back the plan
    // of one variable leaves that of the other.
    seconds(700);
    EXPECT_EQ(vars.getStringVar("other"), "1");
}

TEST_F(ScheduledVariables, comeOnTopOfWhatWasKept) {
    auto& kept = UserDataService::instance();
    kept.put("my gifts", "5");
    scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 60, 3);
    scheduler.reset();
    stage::Clock::advance(120);
    restart();
    seconds(0.2);
    // Both texts are joined to check them at once: the variable and the kept value are 7 each,
    // from 5 and two missed changes.
    EXPECT_EQ(gifts() + kept.get("my gifts"), "77") << "as two were missed";
    vars.setVar("my gifts", 1);
    // The third change was due at 180 seconds, and the clock now goes back from 120 to 20. It
    // still comes after one delay of 60, not after 160.
    stage::Clock::startAt(stage::Clock::now() - 100);  // put right
    center.post("applicationEnterForground");
    seconds(60.1);
    // The page's own 1 becomes 2, while the kept 7 stays.
    EXPECT_EQ(gifts() + kept.get("my gifts"), "27")
        << "as the child has something that its page may keep later";

    scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 0, 1);
    seconds(0.1);
    EXPECT_EQ(gifts() + kept.get("my gifts"), "37");

    // The category of loaded variables marks what some page loads. "first gift" is in it and
    // "other" isn't, so the missed change of "other" leaves no kept text.
    kept.put("first gift", "0", UserDataService::loadedVariables);
    for (const char* variable : {"first gift", "other"})
        scheduler->scheduleSetVar(variable, "+" + std::string(variable), "id", 60, 1);
    scheduler.reset();
    stage::Clock::advance(60);
    restart();
    seconds(0.1);
    EXPECT_EQ(kept.get("first gift") + kept.get("other"), "1") << "only what pages load is kept";
    kept.forget();
}

TEST_F(ScheduledVariables, areAlsoKeptIfTheyComeWhileTheBookIsOpen) {
    auto& kept = UserDataService::instance();
    kept.put("my gifts", "0", UserDataService::loadedVariables);
    // The script also sets a second variable on the side, which has to be kept along with the one
    // that was scheduled.
    scripts.meanwhile = [&] { vars.setVar("wrapped", "2", true); };
    for (const char* loaded : {"", "1"}) {  // as the open page doesn't need it, or does
        vars.clear();
        kept.put("wrapped", "3");
        if (*loaded) vars.setVar("my gifts", loaded, true);
        // Scheduling a name again replaces its former plan, so the repeats left over from the
        // first round don't add to the second.
        scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 60, 3);
        seconds(60.1);
        EXPECT_EQ(gifts(), *loaded ? "2" : "1");
        kept.forget();
        // The kept values are read after forget(), so they must have been stored by then.
        // "wrapped" went from 3 to the 2 that the script set.
        EXPECT_EQ(kept.get("my gifts") + kept.get("wrapped"), gifts() + "2") << "all that the script sets";
    }
    scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 1, 3);
    seconds(3.1);
    // Three changes, one second apart, take the variable from 2 to 5, but the kept text stays at
    // 2.
    EXPECT_EQ(gifts() + kept.get("my gifts"), "52") << "as a round of a game, which the page plays";
}

TEST_F(ScheduledVariables, thatNeedSomethingOfAPageWaitForIt) {
    auto& kept = UserDataService::instance();
    for (const int pages : {0, 1, 2}) {  // that were opened without it
        vars.clear();
        kept.put("my gifts", "5");
        scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 60, 5);
        scheduler.reset();
        // Three changes are missed, at 60, 120 and 180 seconds.
        stage::Clock::advance(185);
        scripts.work = false;
        restart();
        for (int i = 0; i < pages; ++i) scheduler->pageIsOpen();
        seconds(1);
        scripts.work = true;
        // The scripts failed up to here, however many pages were opened, and the missed changes
        // are neither made nor lost.
        EXPECT_EQ(kept.get("my gifts"), "5");
        scheduler->pageIsOpen();
        // Now the three are made up for at once, 5 becoming 8 in both places.
        EXPECT_EQ(gifts() + kept.get("my gifts"), "88");
        seconds(60);
        EXPECT_EQ(gifts() + kept.get("my gifts"), "99");
    }
    scripts.work = false;
    // The fifth change falls due at 300 seconds, while scripts fail. A later try within the next
    // 80 seconds makes it.
    seconds(60);
    scripts.work = true;
    seconds(80);
    EXPECT_EQ(gifts() + kept.get("my gifts"), "1010") << "also without a page turn";
    kept.forget();
}

TEST_F(ScheduledVariables, addUpForTheFirstPageThatLoadsThem) {
    scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 60, 4);
    scheduler->scheduleSetVar("night", "!night", "id", 60, 4);
    for (int night = 1; night <= 4; ++night) {
        // Clearing the variables stands for another page, which knows nothing of the nights
        // before.
        vars.clear();
        stage::Clock::advance(60);
        restart();
        EXPECT_EQ(gifts() + vars.getStringVar("night"), "11") << "other pages begin anew";
    }
    const auto given = UserDataService::instance().category(UserDataService::firstGifts);
    // The sums for the first page go on from night to night: the gifts reach 4, and the switch
    // goes 1, 0, 1, 0.
    EXPECT_EQ(given.at("my gifts") + given.at("night"), "40");
}

TEST_F(ScheduledVariables, ofARoundThatWasLeftDontHitTheNext) {
    for (const int pages : {0, 1}) {  // that were opened before it
        vars.clear();
        scheduler->scheduleSetVar("air", "+air", "id", 60, 9);
        // Eight of the nine changes are due by now, the last of them at 480 seconds.
        stage::Clock::advance(500);
        scripts.work = false;  // without the page of the round
        restart();
        for (int i = 0; i < pages; ++i) scheduler->pageIsOpen();
        scripts.work = true;
        // The page sets its variable before it reports that it is open. The eight missed changes
        // are dropped instead of being added to this 10.
        vars.setVar("air", 10);
        scheduler->pageIsOpen();
        seconds(30);
        EXPECT_EQ(vars.getStringVar("air"), "10");
        // The ninth change is due at 540 seconds, between the checks at 530 and 560.
        seconds(30);
        EXPECT_EQ(vars.getStringVar("air"), "11") << "as the plan goes on";
    }
}

TEST_F(ScheduledVariables, ofARoundGoOnOnceItHasBegun) {
    for (const int delay : {0, 1}) {
        scheduler->scheduleSetVar("time", "+time", "id", delay, std::numeric_limits<int>::max());
        stage::Clock::advance(500);
        scripts.work = false;
        restart();
        scheduler->pageIsOpen();
        vars.setVar("time", 0);
        seconds(1);
        scripts.work = true;
        seconds(6);
        EXPECT_GE(vars.getFloatVar("time"), 3) << delay;
        // With a delay of one second, the 500 missed changes would exceed this limit if they were
        // added.
        EXPECT_LE(vars.getFloatVar("time"), 360) << "none of the last round";
    }
}

TEST_F(ScheduledVariables, ofASavedClockRunOutBeforeTheNextRound) {
    UserDataService::instance().put("clock", "60");
    scheduler->scheduleSetVar("clock", "+clock", "id", 1, 50);
    // All fifty changes fall due during this time, so none is left for the round that follows.
    stage::Clock::advance(500);
    scripts.work = false;
    restart();
    scheduler->pageIsOpen();
    seconds(1);
    scripts.work = true;
    // The new round starts at 60. None of the fifty old changes may land on it, although a kept
    // value exists for this variable.
    vars.setVar("clock", 60);
    scheduler->pageIsOpen();
    seconds(2);
    EXPECT_EQ(vars.getStringVar("clock"), "60");
}

// The computer slept with the book open, or its clock was wrong for a while. A minute later all is there, and nothing
// that the clock of the moment doesn't show as due.
TEST_F(ScheduledVariables, followAClockThatJumps) {
    constexpr double hour = 3600, day = 24 * hour;
    const struct {
        const char* what;
        double delay;
        int repeats;
        std::vector<double> jumps;  // a minute of play follows each
        const char* expected;
    } cases[]{
        {"a night", day, 3, {23 * hour, hour}, "1"},
        {"three days", day, 5, {3 * day}, "3"},
        {"a month of minutes", 60, 100'000, {30 * day}, "43201"},
        {"ahead, and back", day, 3, {5 * hour, -5 * hour, 23 * hour, 0, hour}, "1"},
        {"back, and ahead", day, 3, {-5 * hour, 5 * hour, 23 * hour, 0, hour}, "1"},
        {"far ahead, and back", day, 3, {25 * hour, -25 * hour, 22 * hour, hour}, "1"},
        {"back for good", hour, 3, {-day, hour, hour}, "2"},
    };
    for (const auto& [what, delay, repeats, jumps, expected] : cases) {
        // Each case has a variable of its own, named after it, so plans left from earlier cases
        // can run on without disturbing it.
        scheduler->scheduleSetVar(what, std::string("+") + what, "id", delay, repeats);
        for (const double jump : jumps) {
            // For "a month of minutes" the jump brings 43200 changes, and the minute of play that
            // follows one more.
            stage::Clock::startAt(stage::Clock::now() + jump);
            seconds(60);
        }
        // In "far ahead, and back" the change made at 25 hours stays, and the second isn't due, as
        // only about 23 hours have passed since the return.
        EXPECT_EQ(vars.getStringVar(what), expected) << what;
    }
}

TEST_F(ScheduledVariables, waitNoLongerThanTheirDelayOnceAClockThatWasAheadIsRight) {
    const double now = stage::Clock::now();
    for (const bool isOpen : {true, false}) {
        // The plan is made while the clock is a million seconds ahead, so its due time lies far
        // off once the clock is right.
        stage::Clock::startAt(now + 1e6);
        scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 60, 2);
        stage::Clock::startAt(now);
        if (!isOpen) restart();
        seconds(59);
        // Variables aren't cleared between the rounds, so the second one starts from the 2 of the
        // first.
        EXPECT_EQ(gifts(), isOpen ? "" : "2");
        seconds(2);
        EXPECT_EQ(gifts(), isOpen ? "1" : "3");
        seconds(60);
        EXPECT_EQ(gifts(), isOpen ? "2" : "4");
    }
}

TEST_F(ScheduledVariables, comeWhenTheyShouldAfterAClockWasBehind) {
    const double now = stage::Clock::now();
    scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 60, 5);
    // Two starts with a clock far behind must not move the due time: back at 30 seconds, the first
    // change still comes at 60.
    for (const double time : {-1e6, -2e6, 30.}) {
        stage::Clock::startAt(now + time);
        restart();
        seconds(1);
    }
    EXPECT_EQ(gifts(), "");
    seconds(30);
    EXPECT_EQ(gifts(), "1");

    stage::Clock::startAt(now);
    restart();
    seconds(50);
    // The clock goes from 50 to 115 seconds, past the due time at 60 but short of 120. By 126 two
    // changes are made, and the third still waits for 180.
    stage::Clock::startAt(now + 115);  // put right while the book is open
    seconds(11);
    EXPECT_EQ(gifts(), "2");
    seconds(53);
    EXPECT_EQ(gifts(), "2");
    seconds(2);
    EXPECT_EQ(gifts(), "3");
}

TEST_F(ScheduledVariables, takeDamagedNumbersForTheNearestThatMakeSense) {
    // The key is the name of the book and of the variable, the text three numbers and the script.
    // These numbers are the ends of their ranges, where plain adding or subtracting would
    // overflow.
    storage.put("Book.my gifts", "-9223372036854775808 9223372036854775807 -2147483648 +my gifts");
    restart();
    seconds(1);
    EXPECT_EQ(gifts(), "1");
}

TEST_F(ScheduledVariables, openTheBookAlsoWhenTheyAreEndless) {
    scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 0, std::numeric_limits<int>::max());
    // This text begins with neither sign, so its script fails, and the endless plan has to wait as
    // well until the page is open.
    scheduler->scheduleSetVar("first", "of a page", "id", 0, 1);
    restart();
    const std::string before = gifts();
    seconds(1);
    EXPECT_EQ(gifts(), before) << "as all wait for the page";
    scheduler->pageIsOpen();
    const std::string opened = gifts();
    seconds(1);
    EXPECT_NE(gifts(), opened);
}

TEST_F(ScheduledVariables, mayBeCalledOffByAnotherChange) {
    scheduler->scheduleSetVar("my gifts", "+my gifts", "id", 60, 3);
    scheduler->scheduleSetVar("a flood", "+a flood", "id", 60, 1);
    // Both plans fall due together, and the first script to run calls one of them off. The
    // scheduler must cope with plans that vanish while it goes through them.
    scripts.meanwhile = [&] { scheduler->unscheduleSetVar("my gifts"); };
    seconds(200);
    EXPECT_EQ(vars.getStringVar("a flood"), "1");
    EXPECT_EQ(gifts(), "");
}

TEST_F(ScheduledVariables, aFailingScriptLeavesTheVariable) {
    vars.setVar("my gifts", 7);
    scheduler->scheduleSetVar("my gifts", "broken", "id", 0, 1);
    // With no repeats at all the variable isn't even created.
    scheduler->scheduleSetVar("never", "+never", "id", 0, 0);
    seconds(1);
    EXPECT_EQ(gifts(), "7");
    EXPECT_FALSE(vars.containsVar("never"));
}

}  // namespace
