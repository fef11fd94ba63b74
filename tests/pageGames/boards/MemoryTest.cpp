/*
 * Plays the memory game by tapping and letting time pass, then checks what is shown, posted and
 * loaded. A test opens a playground page or one written by openWith, taps the start button and
 * lets awaitDeal pass before it looks for pairs, since cards don't answer while they are dealt.
 * Cards are addressed by value, where 0 and 1 are one pair, 2 and 3 the next. The game is left by
 * finishing its last level, by its close button or by turning the page, and the tests check that
 * the words and the music are back afterwards.
 */
#include "CMService.h"
#include "PlayedGame.h"

namespace {

struct Memory : PlayedGame {
    static constexpr const char *button = "memoryGameStartButton", *board = "memoryGameGameBoard";

    void openWith(const std::vector<std::string>& pictures, const std::string& attributes,
                  const std::string& ofBook = "") {
        openGame(
            thing("1", 20, 20) + thing("2", 40, 20) + thing("3", 60, 20) +
                "<qzObject qzType='memoryGame' qzImage='red.png' qzGameStartButton='red.png' "
                "qzGameBackgroundImage='red.png' "
                "qzCardFrontImage='red.png' qzCardBackImage='red.png' qzGameCloseButtonImage='red.png' " +
                attributes + ">" + at(90, 10) + "<qzGameCloseButtonPosition x='95' y='95'/>" +
                list("qzGroupOfObjectsIdList", pictures) + "</qzObject>",
            starsLayer, ofBook);
    }
    // The game gives its cards ids from 1000000 upwards, so value 3 is found as "1000003".
    static std::string card(int value) { return std::to_string(1000000 + value); }
    static bool showsPicture(int value) {
        // The picture is the card's first child, and it is visible just while the card lies face
        // up.
        return object(card(value))->m_children[0]->getEngineNode()->visible();
    }

    void awaitDeal(int number, int pairs, double time) {
        // The number counts the deals since the counts last started, not the level, so a caller
        // with several levels passes 1, 2, 3 and so on. A failed ASSERT leaves this helper but not
        // the test that called it.
        ASSERT_TRUE(waitUntil([&] { return posted("2521") == number; }));
        seconds(time);
        // Besides two cards for each pair the board holds two more objects: 14 in all for 6 pairs.
        // Object 1 is the one that closes the game when tapped.
        ASSERT_EQ(std::ssize(layer(board)->m_childObjects), 2 + 2 * pairs);
    }
    void findPairs(int pairs) {
        for (int value = 0; value < 2 * pairs; ++value) {
            tap(card(value));
            // An odd value completes a pair. The wait lets that pair settle before the next card
            // is tapped.
            if (value % 2) seconds(0.6);
        }
    }
};

TEST_F(Memory, allLevelsEndWithStars) {
    openPlayground("memory");
    tapOn(button);
    int deals = 0;
    for (const int pairs : {2, 3, 4, 6}) {
        awaitDeal(++deals, pairs, 3.8);
        // The last pair is tapped without the wait of findPairs, so that awaitDeal starts watching
        // at once. With 3 pairs findPairs taps 0 to 3 and the loop below taps 4 and 5.
        findPairs(pairs - 1);
        for (const int value : {2 * pairs - 2, 2 * pairs - 1}) tap(card(value));
    }
    ASSERT_TRUE(waitFor("2767"));
    EXPECT_EQ(stars(), 5);
    EXPECT_TRUE(waitUntil([&] { return !isLoaded("starsDialog"); }));
    EXPECT_TRUE(!isLoaded(board) && isLoaded("readAlongLayer") && musicPlays());
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Memory, aMissTurnsBothCardsBackAndCostsStars) {
    openWith({"1", "2"}, "qzNumberOfLevels='1'");
    tapOn(button);
    awaitDeal(1, 2, 1);
    tap(card(0));
    EXPECT_EQ(posted("2523"), 0) << "the cards are still being dealt";
    // Together with the second that awaitDeal let pass this makes 3.5 seconds, after which the
    // cards answer.
    seconds(2.5);

    // The second tap on 0 must not count as a choice, 2 makes the miss, and 1 comes while two
    // cards are open and has to stay closed.
    for (const int value : {0, 0, 2, 1}) tap(card(value));
    seconds(0.5);
    EXPECT_TRUE(showsPicture(0) && showsPicture(2) && !showsPicture(1));
    seconds(0.5);
    tap(card(3));  // while they turn back
    seconds(0.6);
    for (int value = 0; value < 4; ++value) EXPECT_FALSE(showsPicture(value)) << value;

    findPairs(2);
    ASSERT_TRUE(waitFor("2767"));
    EXPECT_EQ(stars(), 4) << "one miss for two pairs";
}

TEST_F(Memory, thePairsThatThereAreAreDealt) {
    // "99" names no object and is dropped, while "2-3" is one entry and makes one picture, so
    // there are two pairs. The second level wants three, which is told as an error, and is dealt
    // with the same two. A peek time of 0 has the cards face down after 0.6 seconds.
    openWith({"1", "99", "2-3"}, "qzNumberOfLevels='2' qzCardPeekTime='0' qzShowStarsDialog='NO'");
    tapOn(button);
    for (const int deal : {1, 2}) {
        awaitDeal(deal, 2, 0.6);
        EXPECT_FALSE(showsPicture(0));
        findPairs(2);
    }
    ASSERT_TRUE(waitFor("2518"));
    EXPECT_TRUE(stars() == 0 && isLoaded("readAlongLayer") && musicPlays());
    EXPECT_THAT(errors(), testing::HasSubstr("at least 3 different"));
}

// A turned face with an eye towards the right and its lid, named in any order, and a flat ball in a colour. That
// lies on a cushion, on a layer that wasn't shown yet.
TEST_F(Memory, cardsShowWhatThePageShows) {
    // On white a tint comes out as its pure colour, which lets the checks below compare exact
    // values.
    writePicture("white.png", 100, 100, {255, 255, 255, 255});
    const auto part = [](const std::string& id, int x, const std::string& look) {
        return "<qzObject qzType='regularSprite' qzImage='white.png' qzId='" + id + "' " + look + ">" +
               at(x, 50) + "</qzObject>";
    };
    const std::string flat = "qzScaleX='0.8' qzScaleY='0.4' ",
                      floor = "<qzLayer qzName='floor' qzLoadAtInit='NO'>" +
                              part("cushion", 10, flat + "qzZOrder='1'") + part("a", 10, "") +
                              part("b", 10, "") + part("ball", 10, flat + "qzBluePercentage='100'") +
                              "</qzLayer>";
    // The list names the lid first and the face last, against their order on the page, yet the eye
    // must end up above the face. The long peek time keeps the cards open while their colours are
    // read.
    openGame(part("face", 50, "qzScale='2' qzRotate='90' qzRedPercentage='100'") +
                 part("eye", 55, "qzScale='0.4' qzGreenPercentage='100'") +
                 part("lid", 55, "qzScale='0.4' qzVisible='NO'") +
                 "<qzObject qzType='memoryGame' qzImage='red.png' qzGameStartButton='red.png' "
                 "qzGameBackgroundImage='red.png' qzCardFrontImage='red.png' qzCardBackImage='red.png' "
                 "qzGameCloseButtonImage='red.png' qzCardPeekTime='9'>" +
                 at(90, 10) + list("qzGroupOfObjectsIdList", {"lid,eye,face", "cushion,ball"}) +
                 "</qzObject>",
             starsLayer + floor);
    tapOn(button);
    awaitDeal(1, 2, 1);
    const auto boxOn = [&](int value) {
        const stage::Node& picture = *object(card(value))->m_children[0]->getEngineNode();
        // The bounding box is in the space of the node's parent, so the parent's transform takes
        // it to the world.
        return picture.parentToWorld() * picture.boundingBox();
    };
    const auto colorOn = [&](int value, float aside) {  // in face widths from the middle of the card
        const stage::Rect box = boxOn(value);
        return colorAt(int(box.midX() + aside * box.width), int(box.midY()));
    };
    for (const int value : {0, 1}) {
        EXPECT_EQ(colorOn(value, 0), (stage::Color4{255, 0, 0, 255}));
        // The eye stands 5 percent of 1024 to the right of the face, which is 51.2, and the face
        // is 100 * 2 = 200 wide. A lid drawn by mistake would cover this point with white.
        EXPECT_EQ(colorOn(value, 51.2f / 200), (stage::Color4{0, 255, 0, 255}));
        EXPECT_EQ(colorOn(value + 2, 0), (stage::Color4{0, 0, 255, 255}));
        // The scales 0.8 and 0.4 make 80 x 40 out of the square picture, so a card that stretched
        // it would miss the ratio of 2.
        EXPECT_NEAR(boxOn(value + 2).width / boxOn(value + 2).height, 2, 0.01);
    }
}

TEST_F(Memory, onAWidePageNoCardCoversAnother) {
    openWith({"1", "2"}, "qzNumberOfLevels='1'", "<qzBaseResulotionHeight>472</qzBaseResulotionHeight>");
    tapOn(button);
    awaitDeal(1, 2, 1);
    // With b below a each two cards are compared once: 6 comparisons for 4 cards.
    for (int a = 0; a < 4; ++a)
        for (int b = 0; b < a; ++b)
            EXPECT_FALSE(node(card(a))->boundingBox().intersects(node(card(b))->boundingBox()));
}

TEST_F(Memory, aPageThatWasLeftInMidGameWorksAgain) {
    openWith({"1", "2"}, "qzNumberOfLevels='1'");
    tapOn(button);
    // Touches are limited to one finger during the game. That has to be undone when the game
    // closes, as the end of the test checks.
    EXPECT_FALSE(WUX::CMService::isMultipleTouchEnabled());
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_TRUE(musicPlays());

    turnTo("page");
    seconds(0.2);
    // The deal of this second visit is awaited as number 1, so the counts have to start anew.
    forget();
    tapOn(button);
    awaitDeal(1, 2, 1);
    tapOn(board, 1);
    ASSERT_TRUE(waitFor("2731", 1));
    EXPECT_TRUE(isLoaded("readAlongLayer") && WUX::CMService::isMultipleTouchEnabled());
    EXPECT_EQ(errors(), "");
}

}  // namespace
