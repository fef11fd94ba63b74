/*
 * Plays groups of actions and checks when their notifications arrive and where nodes end up. A
 * group is built on an object, load puts the page on show, and a touch or the manager starts it;
 * sequences added by then follow one another, while the actions of one sequence run together.
 * Notes carry the number of the frame, at 60 a second and counted anew after a reading. Further
 * types hold back a group or offer a function that content can call.
 */
#include "Actions.h"
#include "CActionsSequenceGenerator.h"
#include "IActionInjector.h"
#include "IFuncCallInterface.h"
#include "PlayingBook.h"

namespace {

using stage::Node;
using stage::Point;

struct PlayedGroups : PlayingBook {
    QzObject& ball = addObject(layer, "ball");
    PlayedGroups() {
        for (const char* name : {"2101", "2102"}) listen(name);
    }
    Node* node() { return ball.getEngineNode(); }
};

TEST_F(PlayedGroups, moveABallThreeTimesAndTellEachTime) {
    // One second is 60 frames, so the three rounds end in frames 61, 121 and 181. 50 percent of
    // the page is {512, 384}.
    auto move = eased(moveTo({50, 50}, 1), "easeElasticOut");
    move->actionRepeat.setInt(3);
    move->notificationIdentifyer.setString("2101");
    group(ball, "onTap").then(std::move(move));
    load();
    touch(ball);
    seconds(4);
    EXPECT_EQ(notes(), "61 2101, 121 2101, 181 2101");
    EXPECT_EQ(node()->position(), (Point{512, 384}));
}

TEST_F(PlayedGroups, playSequencesOneAfterAnotherAndTheirActionsTogether) {
    // The sequence lasts as long as its longest action, the turn of 1 second. After 0.75 seconds
    // about 44 of 60 steps are done: 90 * 44 / 60 = 66.
    group(ball, "onTap")
        .then(delay(0.5f), rotate(90, 1), action("shutSV"))  // a type that does nothing yet
        .then(notify("2101"));
    load();
    touch(ball);
    seconds(0.75);
    EXPECT_NEAR(node()->rotation(), 66, 3);
    seconds(0.5);
    EXPECT_EQ(notes(), "61 2101");
}

TEST_F(PlayedGroups, goOnAfterTheirOwnLayerIsGone) {
    // The notification right after the unloading still comes in frame 1, but the one behind the
    // delay isn't posted.
    group(ball, "onTap")
        .then(::unloadLayer("grass"))
        .then(notify("2101"))
        .then(delay(1))
        .then(notify("2102"));
    load();
    touch(ball);
    seconds(2);
    EXPECT_EQ(notes(), "1 2101") << "but they don't wait";
}

TEST_F(PlayedGroups, areStoppedByAnActionOfTheirOwn) {
    group(ball, "onTap").then(delay(0.5f)).then(stopRunningActions()).then(notify("2101"));
    // The group would start again every second. The stop has to end that too, along with the rest
    // of its own group and the move of the other.
    ball.m_actionGroups[0]->autoActionRunEvery.setFloat(1);
    group(ball, "onTap").then(moveTo({100, 0}, 1));
    load();
    touch(ball);
    seconds(3);
    EXPECT_EQ(notes(), "");
    // The stop comes after half a second, when the move has covered about half of 1024.
    EXPECT_LT(node()->position().x, 520);
    EXPECT_TRUE(touch(ball)) << "nothing is left that would block it";
}

// Each round begins with the frame after the last one's end.
TEST_F(PlayedGroups, repeatFromStartToStart) {
    // The next start waits for the longer of interval and group, plus a frame: 2 seconds, 120
    // frames, lead from 1 to 122, and a group of 3 seconds, 180 frames, from 1 to 182.
    constexpr struct {
        float lasts;
        const char* starts;
    } cases[] = {{0.5f, "1 2101, 122 2101, 243 2101"},
                 {3, "1 2101, 182 2101, 363 2101"},
                 {0, "1 2101, 122 2101, 243 2101"}};
    for (const auto& row : cases) {
        ball.m_actionGroups.clear();
        ball.initOnNewPage();
        group(ball, "automatic").every(2).then(notify("2101")).then(delay(row.lasts));
        if (!node()) load();
        manager.playAutomatics(&layer, &ball, ball.m_actionGroups[0].get());
        // 6.05 seconds are 363 frames, just enough for the third start of the longest row.
        seconds(6.05);
        EXPECT_EQ(notes(), row.starts) << row.lasts;
        // The repetition has no end of its own and would run into the next row.
        node()->stopAllActions();
        frame();
        notes();
    }
}

TEST_F(PlayedGroups, withNothingToPlayBlockNobody) {
    // With 0 here a running group keeps others from starting, so an empty group must not count as
    // running.
    ball.parallelActionsGroup.setInt(0);
    group(ball, "onTap").then(action("shutSV"));
    group(ball, "onTap").then(notify("2101"));
    load();
    EXPECT_TRUE(touch(ball)) << "it counts all the same";
    frame();
    EXPECT_EQ(notes(), "1 2101");
}

TEST_F(PlayedGroups, outliveTheirObjectWithoutHarm) {
    group(ball, "onTap").onLayer().then(delay(1)).then(show(), moveTo({1, 1}, 0), notify("2101"));
    load();
    touch(ball);
    frame();
    // The ball is removed during the delay. Its group was put on the layer, so it can go on and
    // post in frame 61.
    layer.remove(ball);
    seconds(2);
    EXPECT_EQ(notes(), "61 2101");
}

TEST_F(PlayedGroups, playOnLayersAroundTheirOwn) {
    QzLayer& inner = addLayer(layer.m_subLayers, "inner");
    QzObject& leaf = addObject(inner, "leaf");
    QzActionsGroup& group = ::group(leaf, "onTap").onLayer().then(moveTo({50, 0}, 0)).get();
    load();
    OpenBook::loadLayer(&inner, nullptr, 0, 0, -1, true, false);
    // Level 1 is the leaf's own layer and 2 the one around it; 7 is more than there are, and the
    // outermost layer moves.
    for (const int level : {1, 2, 7}) {
        group.applyOn.layerLevel = level;
        for (const QzLayer* each : {&layer, &inner}) each->getEngineNode()->setPosition(0, 0);
        touch(leaf);
        frame();
        EXPECT_EQ(inner.getEngineNode()->position().x, level == 1 ? 512 : 0) << level;
        EXPECT_EQ(layer.getEngineNode()->position().x, level == 1 ? 0 : 512) << level;
    }
    group.applyOn.setEnum(valueOf(CApplyOnEnumData, "scene"));
    touch(leaf);
    frame();
    EXPECT_EQ(scene->position().x, 512);
}

// Holds back whole groups until somebody agrees.
struct HeldGroups : PlayedGroups, IActionInjector {
    HeldGroups() { player.setInjector(this); }
    bool takesOver(const QzActionStructBase& action) const override {
        return action.type.getEnum() == valueOf(CActionTypeEnumData, "sendMail");
    }
    // Gets the whole group, not just the action that takesOver picked, and returns what is played
    // in its place. held keeps the group alive until the test runs it.
    stage::Action* getInjectedAction(stage::Action* group) override {
        held = group;
        return stage::Call::create([this] { note("may I?"); });
    }
    stage::Ptr<stage::Action> held;
};

TEST_F(HeldGroups, takesOverAWholeGroup) {
    group(ball, "onTap").then(notify("2101")).then(action("sendMail"));
    load();
    touch(ball);
    seconds(1);
    EXPECT_EQ(notes(), "1 may I?");
    node()->run(held.get());
    frame();
    EXPECT_EQ(notes(), "1 2101");
}

// An object with a function of its own.
struct Piano : QzObject, IFuncCallInterface {
    static void play(QzObject& self, const ActionInfo& call) {
        // The cast holds because the function is listed in the table of Piano and so is called
        // with one.
        static_cast<Piano&>(self).heard += call.pQzObject->id.getString();
    }
    const Functions& functions() const override {
        static const Functions all{{"play", {"", play}}};
        return all;
    }
    IFuncCallInterface* getFuncCallInterface() override { return this; }
    std::string heard;
};

TEST_F(PlayedGroups, callFunctionsOfObjects) {
    auto& piano = static_cast<Piano&>(*layer.add(std::make_unique<Piano>()));
    piano.id.setString("piano");
    // Just the first names an object and a function that go together; the others must pass without
    // a call.
    for (const char* call : {"piano.play", "piano.burn", "ball.play", "nobody.play", ""})
        group(ball, "onTap").then(action<QzActionStructBase>("moveToScene", [&](auto& a) {
            a.call.setString(call);
        }));
    load();
    touch(ball);
    frame();
    EXPECT_EQ(piano.heard, "ball");
}

}  // namespace
