/*
 * Plays the two eating contests and checks the player's items, the opponent, the boosters and the
 * results. A test sets the contest's numbers, opens a game and waits for the narration that starts
 * it. Then serve() drags an item to the plate and biteAway() taps it until it is gone, which is
 * what one item of eat() amounts to. The opponent is watched from outside, by the height of its
 * icon, its chewing sound and the placeholder that vanishes while it reaches for food.
 */
#include "Arcade.h"
#include "Clock.h"

namespace {

struct Eating : Arcade {
    static constexpr const char* first = "miniGames/eating/eatingContestConfiguration.plist";
    static constexpr const char* second = "miniGames/eatingV2/feast.plist";

    // Only hot dogs, of three bites.
    static Values contest(int time, int ofOpponent, Values more = {}) {
        const std::string count = std::to_string(ofOpponent);
        // insert() keeps the keys that a test has passed itself. Equal minimum and maximum fix
        // exactly how much the opponent eats.
        more.insert({{"timeForLevel", std::to_string(time)},
                     {"minNumOfItemsForOpponent", count},
                     {"maxNumOfItemsForOpponent", count},
                     {"itemTypeProbabilty", "1,0"}});
        return more;
    }
    void startSecond(const Values& keys) {
        changeKeys(second, keys);
        openGame("hotDogEatingContestV2", {{"initLevel", "3"}, {"gameConfiguration", second}});
        waitForStart();
    }
    void waitForStart() {
        // Any narration in the journal will do, so a test that starts a second contest has to call
        // forget() first, or this returns at once.
        ASSERT_TRUE(waitUntil([] { return played("narration_start"); }));
    }
    void pressGo() {
        seconds(1.1);
        tap("goButton");
        waitForStart();
    }
    void serve() {
        // Where the drag fails, the ASSERT leaves only serve(). biteAway() then finds no food and
        // passes, but the failure has been recorded.
        drag(place("m_playerStack"), place("m_playerEmptyPlate"), 0.1);
        ASSERT_TRUE(node("food"));
    }
    void biteAway() {
        // Stops as soon as the food is gone. The limit of four taps keeps a test from going on for
        // ever with food that can't be eaten up.
        for (int bites = 0; bites < 4 && node("food"); ++bites) tap("food");
        EXPECT_FALSE(node("food"));
    }
    void eat(int items) {
        for (int i = 0; i < items; ++i) serve(), biteAway();
    }
    void waitForBooster(const std::string& name) {
        ASSERT_TRUE(waitUntil([&] { return node(name); }));
        // A booster isn't tapped as soon as its node exists, but 0.6 seconds later.
        seconds(0.6);
    }
    void takeBooster(const std::string& name) {
        waitForBooster(name);
        tap(name);
    }
    // Measured from the start of the opponent's bar, so the value grows as it eats and stays the
    // same while it is frozen.
    static float heightOfOpponentIcon() {
        return place("m_progressBarIconOpponent").y - place("m_startPointProgressBarOpponent").y;
    }
};

TEST_F(Eating, thePicnicIsWonAndGoesOn) {
    openPlayground("picnic");
    seconds(1.1);
    tap("m_playerStack");
    EXPECT_FALSE(node("food")) << "the first touch only shows the hand";
    eat(1);
    pressGo();
    eat(5);
    // The sixth item is bitten only once and still lies on the plate when the time runs out.
    serve();
    tap("food");
    EXPECT_TRUE(waitFor("eatingContest-success-notLastLevel"));
    EXPECT_EQ(textOf("m_digitalTimer"), "0:00");
    EXPECT_EQ(played("clock_1_sec"), 11);
    EXPECT_THAT(events("EatingContestWin"), testing::HasSubstr("Level=1"));
    tapCard("won");
    EXPECT_EQ(textOf("m_levelLabel"), "Level 2");
    // Without this, pressGo() would take the narration of level 1 for that of level 2.
    forget();
    pressGo();
    seconds(2);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

using UprightEating = Upright<Eating>;
TEST_F(UprightEating, thePicnicIsWonAfterAGuidedItem) {
    openGame("hotDogEatingContest", {{"initLevel", "1"}});
    seconds(1);
    tap("m_opponent");
    eat(1);
    pressGo();
    eat(6);
    EXPECT_TRUE(waitFor("eatingContest-success-notLastLevel"));
    EXPECT_EQ(errors(), "");
}

TEST_F(UprightEating, theFeastIsWonWithABooster) {
    openGame("hotDogEatingContestV2", {{"initLevel", "1"}, {"gameConfiguration", second}});
    seconds(1);
    eat(1);
    waitForStart();
    takeBooster("m_boostersStopOpponent");
    EXPECT_EQ(played("sounds/freeze"), 1);
    eat(8);
    EXPECT_TRUE(waitFor("eatingContest-success-notLastLevel-numOfStars-2"));
    EXPECT_EQ(errors(), "");
}

TEST_F(Eating, theTutorialItemDoesNotCountAndADrawIsLost) {
    // The opponent eats exactly 2. The player eats one guided item, drops one beside the plate and
    // eats 2, so if the guided one counted it would be 3 to 2 and a win.
    changeKeys(first, contest(6, 2));
    openGame("hotDogEatingContest", {{"initLevel", "1"}});
    seconds(1);
    tap(stage::Point{20, 400});
    eat(1);
    pressGo();
    drag(place("m_playerStack"), {200, 500}, 0.1);
    seconds(0.4);
    EXPECT_FALSE(node("food")) << "dropped beside the plate";
    eat(2);
    EXPECT_TRUE(waitFor("eatingContest-failure"));
    EXPECT_EQ(played("chewing"), 2);
    // After the end the pile must not give out any more food.
    tap("m_playerStack");
    EXPECT_FALSE(node("food"));
    EXPECT_EQ(errors(), "");
}

TEST_F(Eating, eachHandCarriesItsOwnItem) {
    for (const bool isFirst : {true, false}) {
        if (isFirst) {
            openGame("hotDogEatingContest", {{"initLevel", "2"}});
            pressGo();
        } else {
            restart();
            // The first contest's narration is still in the journal, and startSecond() would not
            // wait for its own.
            forget();
            startSecond({});
        }
        const stage::Point pile = place("m_playerStack"), plate = place("m_playerEmptyPlate");
        // Finger 9 brings an item to the plate and holds it there, while the other finger takes a
        // second item from the pile. When finger 9 lifts, its item has to land, although the other
        // hand is still carrying.
        down(pile.x, pile.y, 9);
        frame();
        move(plate.x, plate.y, 9);
        frame();
        biteAway();  // while the other hand still holds it
        down(pile.x, pile.y);
        frame();
        move(pile.x, pile.y + 60);
        frame();
        up(plate.x, plate.y, 9);
        seconds(0.5);
        ASSERT_TRUE(node("food")) << isFirst;
        // The second item is dropped on a plate that is taken, and the food that lies there has to
        // stay within 2 of the plate's place.
        move(plate.x, plate.y);
        up(plate.x, plate.y);
        seconds(0.5);
        EXPECT_LT(place("food").distance(plate), 2) << isFirst;
    }
}

TEST_F(Eating, anOpponentWithoutAppetiteOrSoundAndABarWithoutLength) {
    // Nobody eats anything, and 0 to 0 is a draw, hence a loss. A bar for 0 items has no share to
    // work out; the icon is expected 290 above its start.
    startSecond(contest(25, 0, {{"progressBarMaxItems", "0"}, {"opponentBiteSound", ""}}));
    EXPECT_TRUE(waitFor("eatingContest-failure"));
    EXPECT_NEAR(heightOfOpponentIcon(), 290, 1);
    EXPECT_THAT(events("QZ_MiniGameActionsQZ__EatingContestQZ__Feast"), testing::HasSubstr("QZ_LoseByTime"));
}

TEST_F(Eating, theFeastIsWonWithBothBoosters) {
    openPlayground("feast");
    seconds(1);
    eat(1);
    waitForStart();
    takeBooster("m_boostersStopOpponent");
    EXPECT_EQ(played("sounds/freeze"), 1);
    EXPECT_EQ(played("sounds/double"), 0) << "the other booster lies on the same spot";
    // Lets the icon come to rest before its height is taken as the one to compare with.
    seconds(0.6);
    const float frozenAt = heightOfOpponentIcon();
    seconds(4.5);
    EXPECT_EQ(heightOfOpponentIcon(), frozenAt);

    // This item is served before the booster is taken and counts once. Of the six that follow, the
    // first counts twice, which makes 1 + 2 + 5 = 8.
    serve();
    takeBooster("m_boostersDoubleValue");
    biteAway();
    EXPECT_EQ(played("ohh_yeah"), 0) << "that one was on the plate already";
    eat(6);
    EXPECT_EQ(played("ohh_yeah"), 1);
    EXPECT_TRUE(waitFor("eatingContest-success-notLastLevel-numOfStars-2")) << "eight items";
    EXPECT_GT(heightOfOpponentIcon(), frozenAt);
    tapCard("won");
    seconds(4);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Eating, aSecondFreezeStartsTheTimeAnew) {
    // A booster of an unknown type is reported and left out, which leaves the freeze as the only
    // kind to appear.
    changeText(second, "<string>doubleValue</string>", "<string>cake</string>");
    startSecond(contest(20, 4, {{"amount", "2"}, {"minStartTime", "1"}, {"maxEndTime", "1"}}));
    EXPECT_THAT(errors(), testing::HasSubstr("unknown type \"cake\""));
    for (int i = 0; i < 2; ++i) {
        takeBooster("m_boostersStopOpponent");
        seconds(0.5);
    }
    // 4.7 seconds after the second tap the opponent is still frozen, and at 5.1 it is free. The
    // first tap was at least 1.1 seconds earlier, so its freeze would have run out by now if the
    // second had not replaced it.
    seconds(4.2);
    EXPECT_EQ(played("unfreeze"), 0);
    seconds(0.4);
    EXPECT_EQ(played("unfreeze"), 1);
}

TEST_F(Eating, anOpponentThatReachesForFoodIsNotHeardOnTheNextPage) {
    startSecond(contest(20, 4));
    // The placeholder is gone from the moment the opponent reaches out, so the page is left
    // between the reaching and the first chewing.
    ASSERT_TRUE(waitUntil([] { return !node("m_opponentItemPlaceHolder"); }));
    fadeToAnotherPage();
    EXPECT_EQ(played("chewing"), 0);
}

TEST_F(Eating, theOpponentEatsAsLongAfterATimeInTheBackground) {
    startSecond(contest(25, 2));
    ASSERT_TRUE(waitUntil([] { return !node("m_opponentItemPlaceHolder"); }));
    // The clock jumps by 60 seconds without a frame in between. An opponent that went by the clock
    // would have finished its item at once, and the icon would climb within the next 4 seconds.
    stage::Clock::advance(60);
    const float before = heightOfOpponentIcon();
    seconds(4);
    EXPECT_EQ(heightOfOpponentIcon(), before);
}

TEST_F(Eating, frozenWhileReachingTheOpponentStillEatsInSight) {
    // Reaching takes 3 seconds instead of 0.2, long enough for the booster to appear and be tapped
    // while the hand is still out. The check before the tap makes sure of that.
    changeText("miniGames/eatingV2/owl.zvbi", "\"preGrabbing\" length=\"0.2\">",
               "\"preGrabbing\" length=\"3\"><track node='ice' property='opacity' keys='0:0'/>");
    startSecond(contest(20, 4, {{"minStartTime", "1"}, {"maxEndTime", "1"}}));
    waitForBooster("m_boostersStopOpponent");
    ASSERT_FALSE(node("m_opponentItemPlaceHolder"));
    tap("m_boostersStopOpponent");
    ASSERT_TRUE(waitUntil([] { return played("chewing"); }));
    // Once the opponent chews, its food has to be visible again, though the freeze broke into the
    // reaching.
    EXPECT_TRUE(node("m_opponentItemPlaceHolder"));
}

}  // namespace
