/*
 * Plays the two catching games, hot dogs and berries, and checks catches, bombs, the bar, the
 * spread of shots and how a level ends. startFirst() and startSecond() change a level's numbers
 * and then open the game at a level that by default has no guided catch. Both games share the same
 * helpers: waitForStart() listens for the narration, inTheAir() lists what can be caught, and
 * catchUntil() taps until a result is posted. Items are named differently in the two games, which
 * inTheAir() evens out.
 */
#include "Arcade.h"
#include "GameHelpers.h"
#include "QzBaseSprite.h"

namespace {

struct Catching : Arcade {
    static constexpr const char* first = "miniGames/catching/catchingGameConfiguration.plist";
    static constexpr const char* second = "miniGames/catchingV2/berries.plist";

    // Equal minimum and maximum with a variance of 0 take chance out of the number and spacing of
    // the shots, so that tests can count on them.
    static Values shots(int balls, int bombs, int levelTime, int goal) {
        const std::string many = std::to_string(balls), few = std::to_string(bombs);
        return {{"minBallsToShoot", many},          {"maxBallsToShoot", many},
                {"minBombsToShoot", few},           {"maxBombsToShoot", few},
                {"shootingVariance", "0"},          {"levelTime", std::to_string(levelTime)},
                {"levelGoal", std::to_string(goal)}};
    }
    void startFirst(const Values& level) {
        changeKeys(first, level);
        openGame("catchingGame", {{"initLevel", "2"}});
        go();
    }
    // Returns while the count-down is still running, unlike startFirst(), which waits for the
    // start. A test that measures time has to call waitForStart() itself.
    void startSecond(const Values& level, const std::string& number = "2") {
        changeKeys(second, level);
        openGame("catchingGameV2", {{"initLevel", number}, {"gameConfiguration", second}});
    }
    void go() {
        seconds(1.3);
        tap("goButton");
        waitForStart();
    }
    void waitForStart() {
        // Compares with the count so far, so it also works for a second or third level, when
        // earlier narrations are still in the journal.
        const int before = played("narration_start");
        ASSERT_TRUE(waitUntil([&] { return played("narration_start") > before; }));
    }

    // Those that can be caught. The bomb of the first game is the one with an explosion inside.
    static std::vector<stage::Point> inTheAir(bool bombs) {
        // Positions are converted to page coordinates, since the items sit in different parents.
        // Only enabled items between 3 and 83 percent of the height count. An item is a bomb if it
        // is a burr or has two children, and it is listed only if that agrees with what was asked
        // for.
        std::vector<stage::Point> places;
        for (const char* name : {"m_itemSprite", "berry", "burr"})
            for (const stage::Node* item : nodes(name))
                if (const stage::Point at = item->parentToWorld() * item->position();
                    dynamic_cast<const VodiradOdov::QzBaseSprite&>(*item).isEnabled() &&
                    locationToPercentage(at).y > 3 && locationToPercentage(at).y < 83 &&
                    bombs == (item->name() == "burr" || item->children().size() == 2))
                    places.push_back(at);
        return places;
    }
    stage::Point waitForItem(bool bomb = false) {
        // ASSERT can't be used in a function that returns a value, hence EXPECT and the check
        // below it. No frame passes between the wait and the second look, so the list still has a
        // first element.
        EXPECT_TRUE(waitUntil([&] { return !inTheAir(bomb).empty(); }));
        return HasFailure() ? stage::Point{} : inTheAir(bomb)[0];
    }
    void catchUntil(const std::string& result) {
        // Levels 1 and 2 post the same result, so the journal has to be emptied first, or the last
        // level's win would end the loop at once.
        forget();
        while (!posted(result) && !HasFailure()) tap(waitForItem());
    }
    void takeTheGuidedCatch() {
        ASSERT_TRUE(waitUntil([] { return node("m_pointingHand"); }));
        seconds(3);
        tap(percentageToLocation({50, 50}));
        seconds(1.2);
        EXPECT_FALSE(node("m_tapToHit"));
        // The guided catch is practice and must not move the bar.
        EXPECT_EQ(barPercent(), 0);
    }
};

TEST_F(Catching, hotDogsAreCaughtInThePlayground) {
    openPlayground("catching");
    seconds(1);
    tap("m_okButton");
    takeTheGuidedCatch();
    EXPECT_EQ(played("ohh_yeah"), 1);
    for (int level = 1; level <= 2; ++level) {
        go();
        catchUntil("catchingGame-success-notLastLevel");
        EXPECT_EQ(textOf("m_digitalTimer"), "0:00");
        tapCard("won");
    }
    go();
    EXPECT_TRUE(waitFor("catchingGame-failure", 41));
    EXPECT_LE(nodes("m_itemSprite").size(), 3) << "what has landed is gone";
    tapCard("lost");
    go();
    catchUntil("catchingGame-success-lastLevel");
    // catchUntil() emptied the journal before the last level, so neither the earlier wins nor the
    // loss is in it.
    EXPECT_EQ(events("CatchingGame"), "CatchingGameWin Level=3\n");
    EXPECT_EQ(errors(), "");
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(Catching, berriesAreCaughtInThePlayground) {
    openPlayground("berries");
    takeTheGuidedCatch();
    for (const char* card : {"won", "won", "wonAll"}) {
        waitForStart();
        // One side has to be a std::string, or the addresses of the two texts would be compared
        // instead of their letters.
        catchUntil(card == std::string("won") ? "catchingGame-success-notLastLevel"
                                              : "catchingGame-success-lastLevel");
        seconds(1);
        EXPECT_EQ(barPercent(), 100);
        EXPECT_TRUE(node("m_afterHitBGNode")->children().empty());
        EXPECT_EQ(errors(), "");
        tapCard(card);
    }
    // After the last card the game starts over at level 1 with a full clock.
    EXPECT_EQ(textOf("m_levelLabel") + ", " + textOf("m_digitalTimer"), "Level 1, 30");
    EXPECT_TRUE(leavesNothingBehind());
}

using UprightCatching = Upright<Catching>;
TEST_F(UprightCatching, hotDogsAreCaughtAfterAGuidedCatch) {
    openGame("catchingGame", {{"initLevel", "1"}});
    seconds(1);
    tap("m_okButton");
    takeTheGuidedCatch();
    go();
    catchUntil("catchingGame-success-notLastLevel");
    EXPECT_EQ(errors(), "");
}

TEST_F(UprightCatching, berriesOfThreeFrogsAreCaught) {
    openGame("catchingGameV2", {{"initLevel", "3"}, {"gameConfiguration", second}});
    waitForStart();
    catchUntil("catchingGame-success-lastLevel");
    EXPECT_EQ(errors(), "");
}

TEST_F(Catching, aFingerThatLiftsAfterTheEndCatchesNothing) {
    startFirst(shots(1, 0, 5, 1));
    // The level lasts 5 seconds. The finger goes down after at least 4 of them and lifts 2 seconds
    // later, when the level is lost, so the ball it held must not count.
    seconds(4);
    const stage::Point ball = waitForItem();
    down(ball.x, ball.y);
    seconds(2);
    up(ball.x, ball.y);
    seconds(2);
    EXPECT_EQ(posted("catchingGame-failure"), 1);
    EXPECT_EQ(events("CatchingGame"), "CatchingGameLose Level=2\n");
    EXPECT_EQ(played("hiting_hot_dog"), 0);
}

TEST_F(Catching, eachFingerHoldsItsOwnItemEvenBeyondItsLanding) {
    startFirst(shots(2, 1, 20, 4));
    for (int finger = 1; finger <= 3; ++finger) {
        waitUntil([] { return inTheAir(false).size() + inTheAir(true).size() > 0; });
        // The bomb may come at any of the three turns, so its finger gets the number 9, whichever
        // turn it is. One of the fingers 1 to 3 then never goes down, and lifting it below does
        // nothing.
        const bool isBomb = inTheAir(false).empty();
        const stage::Point item = waitForItem(isBomb);
        down(item.x, item.y, isBomb ? 9 : finger);
        frames(2);
    }
    seconds(4.1);
    EXPECT_EQ(nodes("m_itemSprite").size(), 3);
    // The fingers lift in the corner, far from their items, and still catch them. The bomb comes
    // last, when there are points to lose: 2 balls less 1 for the bomb make 1 of 4, which is 25
    // percent.
    for (const int finger : {1, 2, 3, 9}) up(0, 0, finger), frame();
    seconds(0.6);
    EXPECT_EQ(played("hiting_hot_dog"), 2);
    EXPECT_EQ(played("lossing_score_bar"), 1);
    EXPECT_EQ(barPercent(), 25);
    seconds(0.5);
    EXPECT_TRUE(nodes("m_itemSprite").empty());
}

TEST_F(Catching, aGoalOf0IsAFullBarAndIsWonByWaiting) {
    // With a goal of 0 the share of the goal can't be had by division. The bar has to be full,
    // even after a bomb was hit, and the level is won when its 4 seconds are over.
    startSecond(shots(0, 2, 4, 0));
    tap(waitForItem(true));
    seconds(0.6);
    EXPECT_EQ(barPercent(), 100);
    EXPECT_TRUE(waitFor("catchingGame-success-notLastLevel"));
    EXPECT_EQ(textOf("m_digitalTimer"), "0");
}

TEST_F(Catching, starsFlyFromTheItemWhereverTheirHolderStands) {
    changeText("miniGames/catching/catchingGame.zvbi", R"("m_progressBarParticlesHolder")",
               R"("m_progressBarParticlesHolder" pos="300,200")");
    startFirst(shots(3, 0, 20, 9));
    const stage::Point ball = waitForItem();
    tap(ball);
    const stage::Node* holder = node("m_progressBarParticlesHolder");
    ASSERT_EQ(holder->children().size(), 1);
    // The star's place is compared in page coordinates. If it were set without allowing for the
    // moved holder, it would be off by as much as the holder was moved.
    EXPECT_LT(holder->toWorld(holder->children()[0]->position()).distance(ball), 60);
}

TEST_F(Catching, everyShotFliesHoweverLongAnOpponentTakesToAim) {
    // Aiming takes 2 seconds here, while eight shots in 9 seconds come about one second apart. The
    // next shot is therefore due before the last one has been fired, and none may be dropped for
    // that.
    changeText("miniGames/catchingV2/frog.zvbi", R"("preItemShot" length="0.3")",
               R"("preItemShot" length="2")");
    Values level = shots(8, 0, 9, 9);
    level["minBallSpeed"] = level["maxBallSpeed"] = "20";
    level["minQuietLength"] = level["maxQuietLength"] = "0";
    level["minActivityLength"] = level["maxActivityLength"] = "9";
    startSecond(level, "3");
    waitForStart();
    seconds(8.9);
    EXPECT_GE(std::ssize(nodes("berry")), 6) << "but for those of the last two seconds";
}

TEST_F(Catching, aCountDownDoesNotRunOnIntoTheNextPage) {
    startSecond(shots(3, 0, 1, 1));
    // The page is left during the count-down. The level would last only 1 second, so a count-down
    // that ran on would soon be heard, and its loss posted.
    seconds(2.2);
    fadeToAnotherPage();
    EXPECT_EQ(played("narration_start"), 0);
    EXPECT_EQ(posted("catchingGame-failure"), 0);
}

// One way to divide a level into active and quiet stretches, in seconds, with the times after the
// start at which the shots are expected.
struct Pauses {
    const char *name, *active, *quiet;
    std::vector<double> shots;
};
struct CatchingWithPauses : Catching, testing::WithParamInterface<Pauses> {};

TEST_P(CatchingWithPauses, spreadsItsShots) {
    Values level = shots(3, 0, 10, 1);
    level["minActivityLength"] = level["maxActivityLength"] = GetParam().active;
    level["minQuietLength"] = level["maxQuietLength"] = GetParam().quiet;
    startSecond(level);
    waitForStart();
    std::vector<double> times;
    // Runs 10 seconds at 60 frames each and two frames more, so that the end of the level is
    // included. The frame runs before the sounds are counted; a shot first heard in frame 120 is
    // noted as 2.0 seconds.
    for (int i = 1; i <= 10 * 60 + 2; ++i)
        if (frame(), played("spit") > std::ssize(times)) times.push_back(i / 60.0);
    EXPECT_THAT(times, testing::Pointwise(testing::DoubleNear(0.06), GetParam().shots));
    EXPECT_EQ(posted("catchingGame-failure"), 1);
}

// Three shots cut the active time into four equal parts. With 4 active and 2 quiet seconds, 8 of
// the 10 are active, so the shots come after 2, 4 and 6 active seconds; the third is moved past
// the pause to 8. Lengths of 0 make the whole level active: 10 / 4 gives 2.5, 5 and 7.5.
INSTANTIATE_TEST_SUITE_P(, CatchingWithPauses,
                         testing::Values(Pauses{"twoPeriods", "4", "2", {2, 4, 8}},
                                         Pauses{"noLengths", "0", "0", {2.5, 5, 7.5}}),
                         [](const auto& each) { return each.param.name; });

TEST_F(Catching, theCountDownEndsAGuidedCatchThatIsStillGoingOn) {
    // The hit animation is stretched from 0.2 to 60 seconds, so it is still playing when the level
    // starts. Catches in the level have to count all the same.
    changeText("miniGames/catchingV2/berry.zvbi", "\"hitBG\" length=\"0.2\"", "\"hitBG\" length=\"60\"");
    startSecond(shots(3, 0, 6, 2), "1");
    takeTheGuidedCatch();
    waitForStart();
    EXPECT_EQ(played("fireworks"), 1);
    for (int i = 0; i < 2; ++i) tap(waitForItem());
    EXPECT_EQ(posted("catchingGame-success-notLastLevel"), 1);
}

}  // namespace
