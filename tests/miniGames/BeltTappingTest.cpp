/*
 * Plays the belt tapping game from its opening to a win, a loss or a turned page, and checks what
 * was posted, played, shown and logged. A test calls open(), which rewrites the plist before the
 * game starts, then pressOk() to begin, except where the missing pictures make that needless.
 * After that tapNext() and collect() wait for things to ride into the middle of the page and tap
 * them. Progress is read from the sounds played, so collect() depends on the sound that a thing's
 * last tap makes.
 */
#include "Arcade.h"
#include "Director.h"
#include "QZSimpleAudioEngine.h"

namespace {

struct BeltTapping : Arcade {
    static constexpr const char* file = "miniGames/beltTapping/workshop.plist";

    // With quick belts, and things of these kinds alone.
    void open(const std::vector<std::string>& kinds, Values keys = {}, const std::string& level = "2") {
        // insert() leaves a key alone that is already there, so a test that passes a speed of 4
        // keeps it and the others get 1.5.
        keys.insert({"speed", "1.5"});
        changeKeys(file, keys);
        // The weights in the plist are switched off by renaming their keys, so that nothing but
        // the wanted kinds can be drawn. This must come before the new weights are added, or those
        // would be renamed too.
        for (const std::string kind : {"tap1", "tap2", "tap3", "bomb", "freezeTime", "doublePoints"})
            changeText(file, "<key>" + kind + "</key><integer>", "<key>unused</key><integer>");
        // Without tap1 among the kinds its weight is written as an explicit 0. The wanted kinds
        // share 100 by integer division: one kind gets 100, four get 25 each.
        std::string weights = std::ranges::count(kinds, "tap1") ? "" : "<key>tap1</key><integer>0</integer>";
        for (const std::string& kind : kinds)
            weights += "<key>" + kind + "</key><integer>" + std::to_string(100 / kinds.size()) + "</integer>";
        // The new keys are put in front of the speed key, which therefore has to be in the file.
        changeText(file, "<key>speed</key>", weights + "<key>speed</key>");
        openGame("convertBeltsTap", {{"level", level}}, "", file);
    }
    void pressOk() {
        seconds(1.6);
        tap("okButton");
    }
    // Finds the first node of that name at z-order 2 whose position is well inside the page both
    // ways, or returns nullptr. On a page 1000 wide, x has to be above 150 and below 800. The
    // margins leave time for several taps before the thing rides off.
    static stage::Node* riding(const std::string& name) {
        const stage::Size page = stage::Director::get().winSize();
        const auto isWellInside = [](float place, float length) {
            return place > length * 0.15f && place < length * 0.8f;
        };
        for (stage::Node* each : nodes(name))
            if (each->zOrder() == 2 && isWellInside(each->position().x, page.width) &&
                isWellInside(each->position().y, page.height))
                return each;
        return nullptr;
    }
    void tapNext(const std::string& name, int times = 1) {
        ASSERT_TRUE(waitUntil([&] { return riding(name); }));
        // The pointer is held through the loop because the position is asked for again before each
        // tap, while the thing moves on and may already have been taken.
        const stage::Ptr<stage::Node> thing = riding(name);
        for (int i = 0; i < times; ++i) tap(thing->position());
    }
    // Counts the tap5 sound, which marks a finished thing, not the single taps. A thing that needs
    // three taps is thus tapped by three rounds of the loop. HasFailure() ends the loop when no
    // thing arrives, since the ASSERT in tapNext() leaves only tapNext().
    void collect(int count) {
        const int before = played("tap5");
        while (played("tap5") - before < count && !HasFailure()) tapNext("tapObject");
    }
    // Sets the limits for one, two and three stars at 10, 20 and 30 items, so 25 items earn two
    // stars.
    static Values counts(const std::string& timer) {
        return {{"numberOfItems", "10"},
                {"numberOfItemsForTwoStars", "20"},
                {"numberOfItemsForThreeStars", "30"},
                {"timer", timer},
                {"twoImagesProbability", "0"}};
    }
};

TEST_F(BeltTapping, theWorkshopTeachesAndIsWon) {
    openPlayground("workshop");
    pressOk();
    seconds(3.2);
    const stage::Point belt = node("belt")->position();
    seconds(0.3);
    // During the tutorial the belt has to stand still, so its position is the same 0.3 seconds
    // later.
    EXPECT_EQ(node("belt")->position(), belt);
    tap("tutorialObject");
    seconds(1);
    EXPECT_EQ(textOf("numberOfItemsLabelPosition"), "6");
    collect(7);
    EXPECT_TRUE(waitFor("convertBeltTapGame-success-numOfStars-1", 40));
    EXPECT_EQ(played("firstStar"), 1);
    tapCard("won");
    pressOk();
    seconds(5);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(BeltTapping, theThirtiethItemWinsAtTheEndOfItsFlight) {
    open({"tap1"}, counts("60"));
    pressOk();
    collect(30);
    // Straight after the last tap the item is still in flight and nothing may be posted; 0.6
    // seconds later the win has to be there, once.
    EXPECT_EQ(posted("convertBeltTapGame-success-numOfStars-3"), 0);
    seconds(0.6);
    EXPECT_EQ(posted("convertBeltTapGame-success-numOfStars-3"), 1);
    EXPECT_THAT(events("QZ_MiniGameActionsQZ__FactoryGameQZ__Workshop"), testing::HasSubstr("QZ_Win3"));
    for (const stage::Node* belt : nodes("belt")) EXPECT_EQ(belt->runningActionCount(), 0u);
    EXPECT_EQ(errors(), "");
}

using UprightBelts = Upright<BeltTapping>;
TEST_F(UprightBelts, areWonLikeTheOthers) {
    open({"tap1"},
         {{"numberOfItems", "2"}, {"numberOfItemsForTwoStars", "3"}, {"numberOfItemsForThreeStars", "4"}});
    pressOk();
    collect(4);
    EXPECT_TRUE(waitFor("convertBeltTapGame-success-numOfStars-3", 1));
    EXPECT_EQ(errors(), "");
}

TEST_F(BeltTapping, aLongPageIsFilled) {
    // The page width has to be set before open(), which builds the page from it.
    ofBook = "<qzBaseResulotionWidth>1900</qzBaseResulotionWidth>";
    open({"tap1"});
    pressOk();
    const auto covered = [](const stage::Node& node, stage::Point point) {
        return node.boundingBox().contains(point);
    };
    EXPECT_TRUE(covered(*node("background"), {1, 1}) && covered(*node("background"), {1899, 767}));
    const auto& shown = node("background")->parent()->children();
    // The stars have no name to look for, so they are told by z-order 3 and by lying on the
    // progress background.
    const auto stars = std::ranges::count_if(shown, [&](const auto& each) {
        return each->zOrder() == 3 && covered(*node("progressBackground"), each->position());
    });
    EXPECT_EQ(stars, 3);
    // Looks at both edges at five moments 0.3 seconds apart, because a gap between the tiles may
    // show only at some moments of the belt's movement.
    for (int i = 0; i < 5; ++i, seconds(0.3))
        for (const float x : {1.f, 1899.f})
            for (const stage::Node* belt : nodes("belt"))
                EXPECT_TRUE(
                    std::ranges::any_of(belt->children(),
                                        [&](const auto& tile) {
                                            return covered(*tile, belt->toNode({x, tile->position().y}));
                                        }))
                    << x << " " << i;
}

TEST_F(BeltTapping, aTimeOutWith25ItemsGivesTwoStars) {
    open({"tap1"}, counts("30"));
    pressOk();
    collect(25);
    EXPECT_TRUE(waitFor("convertBeltTapGame-success-numOfStars-2"));
    EXPECT_EQ(played("noTime"), 6);
}

TEST_F(BeltTapping, theLastTapOfAThingIsTheFifthSound) {
    open({"tap3"}, {{"speed", "4"}, {"timer", "4"}});
    pressOk();
    // The thing takes three taps, heard as tap3, tap4 and tap5. The fourth tap hits a thing that
    // is already done and must not add a sound.
    tapNext("tapObject", 4);
    for (const char* sound : {"tap3", "tap4", "tap5"}) EXPECT_EQ(played(sound), 1) << sound;
    EXPECT_TRUE(waitFor("convertBeltTapGame-fail-timeout"));
}

TEST_F(BeltTapping, aBombLoses) {
    open({"bomb"}, {{"speed", "4"}});
    pressOk();
    tapNext("bomb");
    EXPECT_EQ(nodes("bomb").size(), 1u);
    EXPECT_TRUE(waitFor("convertBeltTapGame-fail-bomb", 1.1));
    EXPECT_EQ(played("sounds/bomb.mp3"), 1);
}

TEST_F(BeltTapping, doublePointsTakeTheirTapsAndCountTwice) {
    // With a goal of 2, a single item that counts twice is enough to win. Without the star system
    // the notification has no number of stars at its end.
    open({"doublePoints"}, {{"speed", "4"}, {"numberOfItems", "2"}, {"usesStarSystem", "no"}});
    pressOk();
    tapNext("doublePoints");
    EXPECT_EQ(played("doublePointsTaken"), 0);
    tapNext("doublePoints");
    EXPECT_TRUE(waitFor("convertBeltTapGame-success", 0.6));
}

TEST_F(BeltTapping, iceHoldsTheClockAndLeavesWithThePage) {
    open({"freezeTime"});
    pressOk();
    seconds(3.5);
    tapNext("freezeTime");
    const std::string time = textOf("timerCountDown");
    // The clock still stands 4.8 seconds after the tap, with the ice already cracking, and runs
    // again 1.3 seconds later.
    seconds(4.8);
    EXPECT_EQ(textOf("timerCountDown"), time);
    EXPECT_EQ(played("timerIceCracking"), 1);
    seconds(1.3);
    EXPECT_FALSE(node("timerIce"));
    EXPECT_NE(textOf("timerCountDown"), time);

    // The page is left while a second freeze is on. The journal is then emptied, so any
    // beltTapping sound in the next 10 seconds would come from a game that is gone.
    tapNext("freezeTime");
    EXPECT_TRUE(leavesNothingBehind());
    forget();
    seconds(10);
    EXPECT_EQ(played("beltTapping"), 0);
}

TEST_F(BeltTapping, theBooksOneTuneIsBackOnTheNextPage) {
    const auto& music = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
    const std::string tune = "miniGames/tossing/sounds/background.mp3";
    openPage("<qzExternalGameLayer qzName='game' qzType='convertBeltsTap' qzConfigurationFile='" +
                 std::string(file) + "'/>",
             "<qzBackgroundMusicFile>" + tune + "</qzBackgroundMusicFile>");
    seconds(3);
    EXPECT_THAT(music.backgroundMusicFile(), testing::HasSubstr("beltTapping"));
    turnTo("blank");
    EXPECT_THAT(music.backgroundMusicFile(), testing::EndsWith(tune));
}

TEST_F(BeltTapping, missingPicturesHoldNothingUp) {
    for (const char* name : {"ok", "levelStarts", "ball0", "pip0"})
        changeText(file, "images/" + std::string(name) + ".png", "images/gone.png");
    open({"tap1", "tap2", "tap3", "tap4"}, {}, "1");
    // Nobody presses OK here: with its picture missing, the first level has to get going by itself
    // within 5 seconds.
    EXPECT_TRUE(waitUntil([] { return riding("tapObject"); }, 5));
    EXPECT_THAT(errors(), testing::HasSubstr("gone.png"));
}

TEST_F(BeltTapping, aTapCountWithoutPicturesIsToldOnce) {
    open({"tap5"}, {{"showDebugInfo", "1"}});
    pressOk();
    seconds(10);
    // The pattern allows no line break except at the end, so a second message fails the test even
    // though the kind is drawn again and again for 10 seconds.
    EXPECT_THAT(errors(), testing::MatchesRegex("[^\n]*no list of 6 pictures[^\n]*\n?"));
    tap("debugTimeOut");
    EXPECT_EQ(posted("convertBeltTapGame-fail-timeout"), 1);
}

}  // namespace
