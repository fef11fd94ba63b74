/*
 * Checks which groups of actions the manager starts, and when: run limits, groups side by side,
 * conditions, disabled objects and the reach of notifications. Tests attach groups to the ball
 * first, call load(), and then touch it or execute a notification. Results are read from the
 * answer of touch(), the trigger and run counts of objects and groups, or the notes of listeners.
 * Tables of cases reuse one page, so counts and running actions are put back between rows.
 */
#include "CActionsManager.h"

#include <set>

#include "BuildObjects.h"
#include "PlayingBook.h"

namespace {

struct Triggers : PlayingBook {
    QzObject& ball = addObject(layer, "ball");
};

// The taps, of seven, at which a group plays whose sibling plays each time.
TEST_F(Triggers, countForTheLimitsOfAGroup) {
    constexpr struct {
        int times, first, every;
        // From the third tap on with every second one, 3, 5 and 7 play; with 0 in the place of
        // "every", the third alone. Two runs from the second tap with every third give 2 and 5.
        // The large number is no limit within seven taps.
        const char* taps;
    } cases[] = {
        {9999999, 1, 1, "1234567"}, {2, 1, 1, "12"},      {0, 1, 1, ""},
        {9999999, 3, 2, "357"},     {9999999, 3, 0, "3"}, {2, 2, 3, "25"},
    };
    // Plays at every tap, so touch() answers true even when the limited group sits out. That is
    // why the run count of the limited one is compared.
    group(ball, "onTap").then(notify("2050"));
    QzActionsGroup& limited = group(ball, "onTap").then(notify("2051")).get();
    load();
    for (const auto& row : cases) {
        // Puts the counts back; otherwise the seven runs of the first row would use up the two
        // that the second row allows.
        ball.initOnNewPage();
        limited.maxNumberOfTimesToRun.setInt(row.times);
        limited.firstSequenceToRun.setInt(row.first);
        limited.runEvery.setInt(row.every);
        std::string taps;
        for (char tap = '1'; tap <= '7'; ++tap) {
            const int before = limited.m_runCount;
            EXPECT_TRUE(touch(ball));
            if (limited.m_runCount > before) taps += tap;
            frame();
        }
        EXPECT_EQ(taps, row.taps) << row.times << " " << row.first << " " << row.every;
    }
}

// Which groups start while the one for "onTouchesBegan" still runs.
TEST_F(Triggers, findGroupsRunningSideBySide) {
    constexpr struct {
        int mode;
        const char* started;
    } cases[] = {{0, ""}, {1, "ended posted "}, {2, "began ended posted "}, {5, "began posted "}};
    group(ball, "onTouchesBegan").named("began").then(delay(1));
    group(ball, "onTouchesEnded").named("ended").then(delay(1));
    notificationGroup(ball, "2050").named("posted").then(delay(1));
    load();
    for (const auto& row : cases) {
        ball.parallelActionsGroup.setInt(row.mode);
        std::string started;
        for (const auto& group : ball.m_actionGroups) {
            // Each group is tried against a freshly started "began": what ran before is stopped, a
            // frame passes, and the touch starts it again.
            ball.getEngineNode()->stopAllActions();
            frame();
            EXPECT_TRUE(touch(ball, IEventObserver::touchBegan)) << "what was stopped blocks nothing";
            if (manager.playActionGroup(&layer, &ball, group.get())) started += group->name.getString() + " ";
        }
        EXPECT_EQ(started, row.started) << row.mode;
    }
}

TEST_F(Triggers, passConditions) {
    constexpr struct {
        const char* value;
        bool plays;
    } cases[] = {{"1", true}, {"0.5", true}, {"true", true}, {"0", false}, {"false", false}, {"", false}};
    // The colons are needed, because the new variable already hides the function of the same name
    // in its own initializer.
    QzActionsGroup& group = ::group(ball, "onTap").then(notify("2050")).get();
    group.condition = std::make_unique<QzOperator>();
    group.condition->variable.setString("open");
    load();
    for (const auto& row : cases) {
        WUX::CVarsContainer::instance().setVar("open", row.value, true);
        EXPECT_EQ(touch(ball), row.plays) << row.value;
        frame();
    }
    group.condition->script.setString("this is no script");
    EXPECT_FALSE(touch(ball));
}

TEST_F(Triggers, playOneOfTwoGroupsWithOppositeConditions) {
    // Each group changes the variable so that the other one's condition becomes true. If the
    // second condition were checked after the first group had set it, one tap would play both; the
    // notes show one per tap, in turn.
    group(ball, "onTap").when("return (open == 0)").then(setVariable("open", "1"), notify("2050"));
    group(ball, "onTap").when("return (open == 1)").then(setVariable("open", "0"), notify("2051"));
    listen("2050"), listen("2051");
    WUX::CVarsContainer::instance().setVar("open", 0);
    load();
    for (int i = 0; i < 3; ++i) {
        touch(ball);
        frame();
    }
    EXPECT_EQ(notes(), "1 2050, 2 2051, 3 2050");
}

TEST_F(Triggers, reachADisabledObjectOnlyToBringItBack) {
    group(ball, "onTap").then(action("enableObject"));
    // This group has no action that enables the object, so its notification must not count as a
    // trigger; the one for "2051" has and gets through.
    notificationGroup(ball, "2050").then(delay(0));
    notificationGroup(ball, "2051").then(action("enableObject"));
    ball.enabled.setBool(false);
    load();
    EXPECT_FALSE(touch(ball));
    manager.executeNotification("2050");
    EXPECT_EQ(ball.m_triggerCount, 0);
    manager.executeNotification("2051");
    frame();
    EXPECT_TRUE(ball.enabled.getBool());
    EXPECT_TRUE(touch(ball));
}

TEST_F(Triggers, reachAsFarAsTheNumberOfANotificationSays) {
    QzObject& bush = addObject(layer, "bush");
    QzLayer& sky = addLayer(getScene()->m_layers, "sky");
    QzObject& sun = addObject(sky, "sun");
    constexpr struct {
        // A number such as 875 stays with the object that sends it, 12 reaches the objects of its
        // layer, and 2050 or a name reaches other layers too.
        const char* name;
        const char* heard;
    } cases[] = {
        {"875", "ball "}, {"12", "ball bush "}, {"2050", "ball bush sun "}, {"rain", "ball bush sun "}};
    for (QzObject* object : {&ball, &bush, &sun})
        for (const auto& row : cases) notificationGroup(*object, row.name).then(delay(0));
    load();
    // The second layer is loaded on its own, so that the sun can hear as well.
    OpenBook::loadLayer(&sky, nullptr, 0, 0, -1, true, false);
    for (const auto& row : cases) {
        manager.executeNotification(row.name, &ball);
        std::string heard;
        for (QzObject* object : {&ball, &bush, &sun})
            if (std::exchange(object->m_triggerCount, 0)) heard += object->getTargetId() + " ";
        EXPECT_EQ(heard, row.heard) << row.name;
        frame();
    }
    manager.executeTargetedNotification("2050", &sun);
    EXPECT_TRUE(sun.m_triggerCount == 1 && ball.m_triggerCount == 0);
}

TEST_F(Triggers, throwDice) {
    QzOperator die;
    const auto faces = [&](const char* script) {
        die.script.setString(script);
        std::set<std::string> seen;
        // With 200 throws, the chance that one of six even faces never shows is far below one in a
        // million million.
        for (int i = 0; i < 200; ++i) {
            EXPECT_EQ(manager.setVariable("die", &die), 0);
            seen.insert(variable("die"));
        }
        return seen;
    };
    EXPECT_EQ(faces("qzRand(1,6)"), (std::set<std::string>{"1", "2", "3", "4", "5", "6"}));
    // Bounds in the wrong order give the same range as in the right one.
    EXPECT_EQ(faces("qzRand(2,1)"), (std::set<std::string>{"1", "2"}));
    // A script that can't be read is answered with -1, and the variable isn't emptied.
    die.script.setString("return nothing(");
    EXPECT_EQ(manager.setVariable("die", &die), -1);
    EXPECT_NE(variable("die"), "");
}

// A layer whose balls hang on the finger.
struct PhysicsLayer : Triggers {
    bool containsLayerTag(int) const override { return true; }
    bool mouseJointTouchesBegan() override { return note("grab"), true; }
    void mouseJointTouchesEnded() override { return note("let go"); }
};

TEST_F(PhysicsLayer, letsGoHoweverTheTouchEnds) {
    group(ball, "onTouchesBegan").then(notify("2050"));
    load();
    EXPECT_TRUE(touch(ball, IEventObserver::touchBegan));
    // The joint took the touch, so the group for "onTouchesBegan" isn't triggered. Cancelling and
    // ending must both let go, or the ball would hang on a finger that is gone.
    EXPECT_EQ(ball.m_triggerCount, 0);
    touch(ball, IEventObserver::touchCanceled);
    touch(ball, IEventObserver::touchEnded);
    EXPECT_EQ(notes(), "0 grab, 0 let go, 0 let go");
}

}  // namespace
