/*
 * Throws items at targets by flicking upwards from the place where the next item lies. The fixture
 * fixes the height at which throws come down, so the sideways part of a flick alone decides
 * between middle, rim and miss. The tests count items, stars and sounds, and check that a level
 * ends exactly once.
 */
#include "Arcade.h"

namespace {

struct TossingGame : Arcade {
    static constexpr const char* file = "miniGames/tossing/jetty.plist";

    // Every throw comes down at the height of level 1's ring in the middle.
    void open(Values parameters, Values keys = {}) {
        // insert() keeps what is already there, so a test's own keys win over these defaults. The
        // same holds for initLevel below.
        keys.insert({{"minImpactHeight", "54"}, {"maxImpactHeight", "54"}});
        changeKeys(file, keys);
        parameters.insert({"initLevel", "1"});
        openGame("tossingGame", parameters, "", file);
    }
    void flick(float sideways = 0) {
        // Gives the next item time to be ready before it is flicked.
        seconds(0.6);
        drag(onPage(0, 0), onPage(sideways, 200), 0.2);
    }
    // Points are relative to the item's placeholder, so the same flick works on upright and wide
    // pages.
    static stage::Point onPage(float x, float y) { return node("m_itemPlaceholder")->toWorld({x, y}); }
    void miss() { flick(-600); }
};

TEST_F(TossingGame, theJettyIsLearnedAndPlayed) {
    openPlayground("jetty");
    EXPECT_FALSE(node("goalBar"));
    flick();
    EXPECT_TRUE(waitFor("tossingGame-success-notLastLevel-numberOfStars-3"));
    tapCard("won");
    EXPECT_EQ(textOf("m_levelNumberLabel"), "Level 1");
    for (int i = 0; i < 3; ++i) flick();
    seconds(0.4);
    // Three throws leave five items.
    EXPECT_EQ(textOf("m_numberOfItemsLabel"), "5");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

using UprightTossing = Upright<TossingGame>;
TEST_F(UprightTossing, isWonWithFiveStraightThrows) {
    open({});
    for (int i = 0; i < 5; ++i) flick();
    EXPECT_TRUE(waitFor("tossingGame-success-notLastLevel-numberOfStars-3", 3));
    EXPECT_EQ(errors(), "");
}

TEST_F(TossingGame, threeMissesLoseOnce) {
    // Both numbers add up: 2 + 1 = 3 items, hence three misses to lose.
    open({{"numberOfItems", "2"}, {"extraNumberOfItems", "1"}});
    seconds(0.5);
    drag(onPage(0, 0), onPage(0, -60), 0.2);
    EXPECT_EQ(textOf("m_numberOfItemsLabel"), "3") << "downwards is no throw";
    for (int i = 0; i < 3; ++i) miss();
    EXPECT_TRUE(waitFor("tossingGame-failure-"));
    EXPECT_EQ(played("tossingMiss"), 3);
    const int rounds = played("sounds/background");
    seconds(9);
    EXPECT_EQ(posted("tossingGame-failure-"), 1);
    // The music must not start another round after the level is lost.
    EXPECT_EQ(played("sounds/background"), rounds);
}

TEST_F(TossingGame, theRimCountsHalf) {
    changeText("miniGames/tossing/ring.zvbi", "name=\"middle\"", "name=\"middle\" opacity=\"0\"");
    // Each rim hit is worth 5, so two make 10: exactly the goal for two stars, and half of the 20
    // that fill the bar.
    open({{"numberOfItems", "2"}}, {{"levelGoal", "5"}, {"twoStarsGoal", "10"}, {"threeStarsGoal", "20"}});
    flick(70);
    flick(-70);
    EXPECT_TRUE(waitFor("tossingGame-success-notLastLevel-numberOfStars-2"));
    EXPECT_EQ(barPercent(), 50);
    EXPECT_THAT(events("QZ_MiniGameActionsQZ__TossingGameQZ__Jetty"), testing::HasSubstr("QZ_Win2"));
}

TEST_F(TossingGame, aSceneFileMayLackWhatItsLevelDoesNotUse) {
    changeText("miniGames/tossing/jetty.zvbi", "PointProgressBar\"", "Mark\"");
    open({}, {{"useStarSystem", "no"}, {"progressBarParticles", ""}});
    for (int i = 0; i < 5; ++i) flick();
    EXPECT_TRUE(waitFor("tossingGame-success-notLastLevel", 3));
    EXPECT_EQ(errors(), "");
}

TEST_F(TossingGame, anItemStillInTheAirDoesNotEndTheLevelAgain) {
    // A flight of 2 seconds outlasts the pause between flicks, so the second item is airborne when
    // the first reaches the goal of 10. It still hits audibly, but the level must not end twice.
    open({}, {{"threeStarsGoal", "10"}, {"tossingDuration", "2"}, {"useStarSystem", "no"}});
    flick();
    flick();
    seconds(5);
    EXPECT_EQ(played("sounds/hit"), 2);
    EXPECT_EQ(played("endLevel"), 1);
    EXPECT_EQ(posted("tossingGame-success-notLastLevel"), 1);
}

TEST_F(TossingGame, badTargetsAndNoItemsStillMakeALevel) {
    changeText(file, "tossing/ring.zvbi", "tossing/gone.zvbi");
    open({{"initLevel", "3"}, {"numberOfItems", "0"}}, {{"levelGoal", "0"}});
    EXPECT_THAT(errors(), testing::HasSubstr("gone.zvbi"));
    seconds(0.5);
    input("down 1 512 668");
    // A cancelled touch must not use up the item, because the miss that follows needs one. With a
    // goal of 0 even that miss wins, with one star.
    input("cancel");
    miss();
    EXPECT_TRUE(waitFor("tossingGame-success-lastLevel-numberOfStars-1"));
}

}  // namespace
