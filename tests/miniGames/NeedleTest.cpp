/*
 * Plays the mini game in which a needle passes a success zone and a tap counts while the two meet.
 * The fixture opens the game on one level file, polls both positions until they are close, and
 * taps. The tests change settings before opening, then compare the posted notifications, or what a
 * script heard in their place, with the hits made.
 */
#include "Arcade.h"

namespace {

struct Needle : Arcade {
    static constexpr const char* level = "miniGames/progressBar/level1.plist";
    void open(const std::string& inLayer = "") {
        openGame("progressBarMiniGameLayer", {{"progressBarMiniGameConfigPath", level}}, inLayer);
    }
    void waitForZone() {
        // Close means less than 20 points apart in x, on either side. On a timeout ASSERT_TRUE
        // leaves only this helper, so hit() still taps, in a test already marked as failed.
        ASSERT_TRUE(waitUntil([] { return std::abs(place("m_needle").x - place("m_successZone").x) < 20; }));
    }
    void hit() {
        waitForZone();
        tap(stage::Point{900, 600});
    }
};

TEST_F(Needle, isPlayedInThePlayground) {
    openPlayground("needle");
    tap(stage::Point{470, 250});
    seconds(2);
    EXPECT_EQ(place("m_needle").x, 170) << "it rests for its first pass";
    for (int i = 0; i < 3; ++i) hit();
    EXPECT_EQ(posted("progressBarMiniGame-success-notLastLevel"), 2);
    EXPECT_EQ(posted("progressBarMiniGame-success-lastLevel"), 1);
    tapCard("won");
    forget();
    waitForZone();
    // The needle is over the zone here, so this tap must count as closing and not as a hit.
    tap("m_closeButton");
    seconds(1);
    EXPECT_EQ(posted("progressBarMiniGame-failure"), 1);
    EXPECT_EQ(posted("progressBarMiniGame-success-notLastLevel"), 0);
    EXPECT_EQ(page(), "playground/doors");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

using UprightNeedle = Upright<Needle>;
TEST_F(UprightNeedle, isWonAndClosed) {
    open();
    for (int i = 0; i < 3; ++i) hit();
    EXPECT_EQ(posted("progressBarMiniGame-success-lastLevel"), 1);
    tap("m_closeButton");
    EXPECT_EQ(posted("progressBarMiniGame-failure"), 1);
    EXPECT_EQ(errors(), "");
}

TEST_F(Needle, tellsAScriptInPlaceOfThePageAndGoesOnAfterTheLastHit) {
    // 2.9 works as 2, so the second hit already gives lastLevel. The third gives notLastLevel,
    // closing gives failure, and after the script's reload() two hits give the first pair again.
    changeKeys(level, {{"numOfRequiredSuccess", "2.9"}});
    folders.write("content/packages/judge/judge.manifest", "<Dependencies/>");
    folders.write("content/packages/judge/Judge.bvr", R"(
        return Behavior.createBehavior("Judge", function(self)
            function self:start()
                self.game = self._behaviorTarget:getComponent("IExternalLayerProxy")
                self.game:setCallback(true, self._behaviorTarget:getTargetId(), "Judge")
            end
            function self:onExternalLayerNotify(results)
                vars:setVar("heard", vars:getStringVar("heard") .. (results.success or results.failure) .. " ")
                if results.failure then self.game:reload() end
            end
            return self
        end))");
    open("<qzBehavior qzName='Judge'/>");
    for (int i = 0; i < 3; ++i) hit();
    tap("m_closeButton");
    for (int i = 0; i < 2; ++i) hit();
    EXPECT_EQ(var("heard"), "notLastLevel lastLevel notLastLevel failure notLastLevel lastLevel ");
    EXPECT_EQ(posted("progressBarMiniGame-success-notLastLevel") + posted("progressBarMiniGame-failure"), 0);
    EXPECT_EQ(errors(), "");
}

TEST_F(Needle, easesByItsSettingsAndComplainsOfWrongOnes) {
    changeKeys(level,
               {{"easeInEaseOutType", "EaseOut"}, {"easeFactor", "2"}, {"numOfRequiredSuccess", "0.5"}});
    open();
    EXPECT_THAT(journal("alert"), testing::ElementsAre(testing::HasSubstr("wrong Plist values")));
    // Time is counted from the moment the needle leaves its resting place.
    waitUntil([] { return place("m_needle").x > 170; });
    seconds(1.2);
    // Factor 2 squares the time: 0.5 * 0.5 = 0.25, and 684 / 4 = 171, so about 341 is expected.
    EXPECT_NEAR(place("m_needle").x, 170 + 684 / 4, 6) << "a quarter of the way at half time";
}

}  // namespace
