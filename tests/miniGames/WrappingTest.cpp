/*
 * Taps items that ride past on belts, in whole levels and in levels built from a few chosen
 * events. start() replaces the level file's events with those made by event() and returns once the
 * belts are heard, after which the tests wait for items, tap them and measure how far they move
 * per frame. Events are timed by the seconds left on the level's clock, so whatever changes the
 * clock also shifts them.
 */
#include <cmath>

#include "Arcade.h"
#include "GameHelpers.h"

namespace {

struct Wrapping : Arcade {
    static constexpr const char* file = "miniGames/wrapping/presents.plist";

    // Builds one plist entry. Several times go into one string, as in "32,30.5" for an item that
    // comes twice. The strings are inserted as they are, so they must not contain markup.
    static std::string event(const std::string& item, const std::string& times, const Values& params = {}) {
        std::string xml = "<key>" + item + "</key><dict><key>secondsLeft</key><string>" + times +
                          "</string><key>params</key><dict>";
        for (const auto& [key, value] : params) xml += "<key>" + key + "</key><string>" + value + "</string>";
        return xml + "</dict></dict>";
    }
    // Level 2, of 35 seconds, with these events alone.
    void start(const std::string& events, const Values& keys = {}) {
        // The level's own events stay in the file under a key nobody reads, and the new dictionary
        // takes their place. This has to happen before openGame().
        changeText(file, "<key>gameEvents</key>",
                   "<key>gameEvents</key><dict>" + events + "</dict><key>unused</key>");
        changeKeys(file, keys);
        openGame("beltTapping", {{"gameConfiguration", file}, {"level", "2"}});
        ASSERT_TRUE(waitUntil([] { return played("sounds/belt"); }));
    }
    static stage::Node* newest() {
        const auto items = nodes("beltItem");
        if (items.empty()) return nullptr;
        // Only an item well inside the page is returned, between 8 and 92 percent of its width. On
        // a page 1024 wide that is from about 82 to 942.
        const float x = items.back()->toWorld({}).x, width = percentageToLocation({100, 0}).x;
        return x > 0.08f * width && x < 0.92f * width ? items.back() : nullptr;
    }
    stage::Ptr<stage::Node> waitForItem(size_t count = 1) {
        // A count of 2 makes sure that the second item has come, so that tapItem(2) hits it and
        // not the one that came before.
        EXPECT_TRUE(waitUntil([&] { return nodes("beltItem").size() >= count && newest(); }));
        return newest();
    }
    void tapItem(size_t count = 1) {
        if (const auto item = waitForItem(count)) tap(item->toWorld({}));
    }
    // Lets one frame pass, so each call moves the game on. The result is signed and shows the
    // direction too.
    stage::Point stepOf(const stage::Node& item) {
        const stage::Point before = item.position();
        frame();
        return item.position() - before;
    }
};

TEST_F(Wrapping, thePresentsAreWrappedForThreeStars) {
    openPlayground("presents");
    seconds(5.5);
    EXPECT_NEAR(waitForItem()->position().x, 512, 3) << "the tutorial's item waits";
    // HasFailure() ends the loop when waitForItem() finds nothing more to tap.
    const std::string won = "wrappingGame-success-notLastLevel-NumOfStars-3";
    while (!posted(won) && !HasFailure()) tapItem();
    EXPECT_EQ(played("sounds/arrive"), 9) << "thirteen points without the tutorial's";
    tapCard("won");
    seconds(13);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

using UprightWrapping = Upright<Wrapping>;
TEST_F(UprightWrapping, isWonForThreeStars) {
    openGame("beltTapping", {{"gameConfiguration", file}, {"level", "3"}});
    const std::string won = "wrappingGame-success-lastLevel-NumOfStars-3";
    while (!posted(won) && !HasFailure()) tapItem();
    EXPECT_EQ(errors(), "");
}

TEST_F(Wrapping, eventsComeOnceEachWhateverHappensToTheTime) {
    // The times of the ball are out of order on purpose. The first item adds 3 seconds, which can
    // put the clock back above 33.5, and that ball must not come again: one time item and three
    // balls make 4 arrivals.
    start(event("time", "35", {{"amount", "3"}}) + event("ball", "2,33.5,1.5"), {{"levelTime", "35"}});
    waitForItem(2);
    tap(nodes("beltItem")[0]->position());
    // Tapped about 2 seconds into the level, the extra time leaves 35 - 2 + 3 = 36 seconds: more
    // than 35, but less than 37.
    EXPECT_FALSE(waitFor("wrappingGame-failure", 35));
    EXPECT_TRUE(waitFor("wrappingGame-failure", 2));
    EXPECT_EQ(played("sounds/arrive"), 4);
    EXPECT_EQ(played("tapMissed"), 1);
    EXPECT_THAT(events("QZ_MiniGameActionsQZ__beltTappingQZ__Presents"), testing::HasSubstr("QZ_LoseByTime"));
}

TEST_F(Wrapping, reversingSendsTheBeltsBackAndForth) {
    // Takes away the timeline the reversal would play. The belts must turn all the same, and two
    // reversals may complain only once.
    changeText("miniGames/wrapping/workshop.zvbi", "reverseBelts", "unused");
    start(event("ball", "35") + event("reverse", "32,30.5"));
    const auto ball = waitForItem();
    const stage::Point forth = stepOf(*ball);
    EXPECT_EQ(std::abs(forth.x), 3);
    tapItem(2);
    EXPECT_EQ(stepOf(*ball).x, -forth.x);
    tapItem(2);
    EXPECT_EQ(stepOf(*ball).x, forth.x);
    EXPECT_THAT(errors(), testing::MatchesRegex("[^\n]*no timeline reverseBelts[^\n]*\n?")) << "told once";
}

TEST_F(Wrapping, speedChangesForAWhileAndAHurryTakesTheClockAlong) {
    // The ball is left alone and serves as the gauge, while the two items after it change the
    // speed.
    start(event("ball", "35") + event("fast", "33", {{"multiplier", "2"}, {"length", "1"}}) +
              event("slow", "30", {{"multiplier", "0.05"}, {"length", "9"}}),
          {{"speed", "12"}});
    const auto ball = waitForItem();
    tapItem(2);
    // Twice the usual 2 points per frame, for the 1 second given as length.
    EXPECT_NEAR(stepOf(*ball).length(), 4, 0.01);
    seconds(1.1);
    EXPECT_NEAR(stepOf(*ball).length(), 2, 0.01);
    // In the second of double speed the clock ran 2 seconds, so the item due at 30 arrives after
    // about 4 seconds instead of 5.
    seconds(0.1);
    EXPECT_EQ(played("sounds/arrive"), 3) << "a second early";
    tapItem(2);
    const stage::Point before = ball->position();
    seconds(1);
    // 2 * 0.05 = 0.1 points per frame, and 60 frames make 6.
    EXPECT_NEAR(ball->position().distance(before), 6, 1) << "steps below half a point add up";
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(Wrapping, eachLookOfADynamicItemMovesUntilItIsClearedAway) {
    start(event("frog", "35") + event("clear", "33"));
    waitForItem();
    const float scale = node("m_tapNode1")->scaleY();
    frames(7);
    EXPECT_NE(node("m_tapNode1")->scaleY(), scale);
    // The first tap doesn't remove the frog but changes its look: the first look moves by scaling,
    // the second by turning.
    tapItem();
    const float turn = node("m_tapNode2")->rotation();
    frames(7);
    EXPECT_NE(node("m_tapNode2")->rotation(), turn);
    tapItem(2);
    seconds(0.5);
    EXPECT_TRUE(node("m_itemsPlaceholder")->children().empty());
    EXPECT_EQ(errors(), "");
}

TEST_F(Wrapping, slopedBeltsKeepTheirItemsOnTheLineInEitherDirection) {
    // Without an offset every item must lie exactly on the line of its belt.
    changeKeys(file, {{"maxOffset", "0"}});
    openGame("beltTapping", {{"gameConfiguration", file}, {"level", "3"}});
    seconds(12);
    // The two belts run from 8 percent left of the page to 8 percent right of it, 116 in all, and
    // the distance to the nearer one counts. At x = 512 `along` is 58 / 116 = 0.5, so the heights
    // are 48 and 19 percent.
    const auto offLine = [](stage::Point at) {
        const float along = (at.x / 10.24f + 8) / 116, y = at.y / 7.68f;
        return std::min(std::abs(y - (42 + 12 * along)), std::abs(y - (12 + 14 * along)));
    };
    // Without items the loop below would have less to check and could pass too easily.
    ASSERT_GT(nodes("beltItem").size(), 2u);
    for (const char* holder : {"m_itemsPlaceholder", "m_beltsPlaceholder"})
        for (const auto& each : node(holder)->children()) {
            EXPECT_LT(offLine(each->position()), 0.01);
            // Both lines rise by about 5 degrees, which as a rotation is about 355.
            EXPECT_GT(each->rotation(), 350);
            EXPECT_NEAR(each->position().x, 512, 850);
        }
}

TEST_F(Wrapping, whatIsMissingIsLeftOut) {
    changeText(file, "<key>mainProgressView</key>", "<key>unused</key>");
    changeText(file, "<key>tapSounds</key>", "<key>unused</key>");
    changeText(file, "frog.zvbi", "gone.zvbi");
    // Two taps are enough for this goal, so the level can be won although view, sounds, frog and
    // tutorial item are missing. Each of the errors below names one of them.
    changeKeys(file, {{"tutorialItemName", "cake"}, {"levelGoal", "2"}, {"levelGoalOneStar", "1"}});
    openGame("beltTapping", {{"gameConfiguration", file}, {"level", "1"}});
    tapItem();
    tapItem();
    EXPECT_EQ(posted("wrappingGame-success-notLastLevel-NumOfStars-3"), 1);
    for (const char* told : {"Progress bar initilization failed", "cake", "gone.zvbi"})
        EXPECT_THAT(errors(), testing::HasSubstr(told));
}

}  // namespace
