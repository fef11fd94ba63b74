/*
 * Plays the balloon game by tapping balloons where they are at that moment, and judges it by the
 * messages it posts, the balloons on the stage and the logged errors. Settings and pictures are
 * replaced before the game opens. Time passes only through the waits and taps of the helpers, so
 * the counts are checked right after the last needed pop.
 */
#include "Arcade.h"
#include "Director.h"

namespace {

struct Balloons : Arcade {
    static constexpr const char* stages = "PopTheBalloonsConfig.plist";
    static bool isInside(const stage::Node* balloon) {
        const stage::Rect box = balloon->boundingBox();
        const stage::Size page = stage::Director::get().winSize();
        // A balloon may stick out by less than 20 on each side and still count as inside.
        return box.minX() > -20 && box.maxX() < page.width + 20 && box.minY() > -20 &&
               box.maxY() < page.height + 20;
    }
    void pop(int count) {
        for (int i = 0; i < count; ++i) {
            // Filled in by the condition below, so the tap goes to the very balloon that ended the
            // wait.
            stage::Point at;
            ASSERT_TRUE(waitUntil([&] {
                for (const stage::Node* balloon : nodes("balloon"))
                    if (at = balloon->position(); isInside(balloon) && at.x > 150) return true;
                return false;
            }));
            tap(at);
        }
    }
};

TEST_F(Balloons, arePoppedInThePlayground) {
    openPlayground("balloons");
    for (const int balloons : {6, 10}) {
        pop(balloons);
        tapCard("won");
    }
    // The third stage has 18 balloons: 17 must not end the game, the next one must.
    pop(17);
    EXPECT_EQ(posted("BUBBLES GAME FINISHED"), 0);
    pop(1);
    tapCard("wonAll");
    // After the last stage the first one starts again with 6. Stages of 6, 10 and again 6 make
    // three finished levels, as the last stage posts the end of the game instead.
    pop(6);
    EXPECT_EQ(posted("BUBBLES LEVEL FINISHED"), 3);
    EXPECT_EQ(posted("BUBBLES GAME FINISHED"), 1);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

using UprightBalloons = Upright<Balloons>;
TEST_F(UprightBalloons, finishTheirFirstStage) {
    openGame("balloonsHelper");
    pop(6);
    EXPECT_EQ(posted("BUBBLES LEVEL FINISHED"), 1);
    EXPECT_EQ(errors(), "");
}

TEST_F(Balloons, allComeInsideAndStayThere) {
    changeKeys(stages, {{"numOfObjectsAtEachBatchStage1", "30"}, {"balloonsSpeedStage1", "25"}});
    openGame("balloonsHelper");
    seconds(25);
    // Counted ten times, half a second apart, so a balloon that drifts out again is noticed too.
    for (int i = 0; i < 10; ++i, seconds(0.5))
        EXPECT_EQ(std::ranges::count_if(nodes("balloon"), isInside), 30);
}

TEST_F(Balloons, aRequestDropsThoseInFlightAndThereIsNoStageAfterTheLast) {
    changeKeys(stages, {{"numOfStages", "1"}, {"numOfObjectsAtEachBatchStage2", "0"}});
    openGame("balloonsHelper");
    pop(4);
    post("BUBBLES PLAY LEVEL AGAIN");
    EXPECT_TRUE(nodes("balloon").empty());
    // The count starts afresh: 4 + 5 = 9 pops are more than the stage's 6, yet only the sixth
    // since the request ends it.
    pop(5);
    EXPECT_EQ(posted("BUBBLES GAME FINISHED"), 0);
    pop(1);
    post("BUBBLES CONTINUE TO NEXT LEVEL");
    seconds(3);
    EXPECT_TRUE(nodes("balloon").empty());
    EXPECT_EQ(posted("BUBBLES GAME FINISHED"), 1);
    EXPECT_THAT(errors(), testing::HasSubstr("stage 2 has no balloons"));
}

// Picture 2 falls to two of the six balloons, so 6 - 2 = 4 can be popped, and these must be enough
// to finish the stage.
TEST_F(Balloons, oneWithoutAPictureIsCountedOff) {
    folders.write("content/images/bubbles/bubble_2.png", "no picture");
    openGame("balloonsHelper");
    pop(4);  // of the pictures 1 2 3, 0 1 2
    EXPECT_TRUE(waitFor("BUBBLES LEVEL FINISHED", 2));
}

}  // namespace
