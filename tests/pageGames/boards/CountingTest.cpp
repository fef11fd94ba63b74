/*
 * Plays a counting board from its start button to its end and checks what it shows, plays, posts
 * and gives back to the page. The fixture opens a page with two objects; count waits for a level
 * through awaitLevel and then taps its items in order. Levels are told apart by how often 2516 was
 * posted, so a second round in one test must call forget first.
 */
#include "CMService.h"
#include "Clock.h"
#include "Label.h"
#include "PlayedGame.h"

namespace {

struct Counting : PlayedGame {
    static constexpr const char *button = "countingGameStartButton", *board = "countingGameGameBoard";

    void openWith(const std::vector<std::string>& items, const std::string& attributes,
                  const std::string& layers) {
        openGame(thing("1", 20, 20) + thing("2", 40, 20) +
                     "<qzObject qzType='countingGame' qzImage='red.png' qzGameStartButton='red.png' " +
                     "qzGameBackgroundImage='red.png' qzGameCloseButtonImage='red.png' " + attributes + ">" +
                     at(90, 10) + "<qzGameCloseButtonPosition x='90' y='90'/>" +
                     list("qzGroupOfObjectsIdList", items) + "</qzObject>",
                 layers);
    }
    void awaitLevel(size_t level) {
        ASSERT_TRUE(waitUntil([&] { return posted("2516") == int(level); }));
        seconds(0.6);
        // Children 0 to 3 belong to the board itself, 1 closing it and 3 showing the number, and
        // the items follow from 4. Level 3 thus has 7 children, and count taps 4, 5 and 6.
        ASSERT_EQ(layer(board)->m_childObjects.size(), 4 + level);
    }
    void count(size_t level) {
        awaitLevel(level);
        for (size_t item = 0; item < level; ++item) tapOn(board, 4 + item);
    }
    std::string number() { return static_cast<stage::Label*>(objectOn(board, 3).getEngineNode())->text(); }
};

TEST_F(Counting, tenLevelsEndWithStars) {
    openPlayground("counting");
    tapOn(button);
    for (size_t level = 1; level <= 3; ++level) count(level);

    awaitLevel(4);
    EXPECT_FALSE(isLoaded("readAlongLayer") || musicPlays());
    // Item 4 is tapped three times and item 5 once, so two different items count; 6 and 7 then
    // finish the level.
    for (const size_t item : {4, 4, 5, 4}) tapOn(board, item);
    EXPECT_EQ(number(), "two") << "an item counts once";
    for (const size_t item : {6, 7}) tapOn(board, item);

    for (size_t level = 5; level <= 10; ++level) count(level);
    ASSERT_TRUE(waitFor("2767"));
    EXPECT_EQ(stars(), 5);
    // Each level counts from one again, so the first number is heard in all ten and the last only
    // in level 10.
    EXPECT_EQ(played("counting/1.ogg"), 10);
    EXPECT_EQ(played("counting/10.ogg"), 1);
    EXPECT_EQ(played("counting/count.ogg"), 10);
    EXPECT_TRUE(waitUntil([&] { return !isLoaded("starsDialog"); }));
    EXPECT_EQ(played("rating_welldone_sound5"), 1);
    EXPECT_TRUE(!isLoaded(board) && isLoaded("readAlongLayer") && musicPlays());
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Counting, ninetyOneSecondsGiveFourStars) {
    openWith({"1"}, "", starsLayer);
    for (const auto& [time, earned] : {std::pair(90.5, 5), {91.0, 4}, {181.0, 1}}) {
        forget();
        tapOn(button);
        const double start = stage::Clock::monotonic();
        awaitLevel(1);
        // Waiting for the level has used up part of the time. The clock jumps by what is left: if
        // 2 seconds have passed, 90.5 needs 88.5 more.
        stage::Clock::advance(start + time - stage::Clock::monotonic());
        tapOn(board, 4);
        ASSERT_TRUE(waitFor("2767"));
        EXPECT_EQ(stars(), earned) << time;
        seconds(2);
        tapOn("starsDialog", 7);
        ASSERT_TRUE(waitUntil([&] { return !isLoaded("starsDialog"); }, 2));
    }
}

TEST_F(Counting, entriesWithoutObjectsAreDroppedAndThePageGoesOnWithoutStars) {
    openWith({"1", "99", "1-2"}, "", "");
    book().setVar("autoReadingMode", 1);
    tapOn(button);
    count(1);
    // Entry 99 is gone, so the entry after it supplies level 2.
    count(2);
    ASSERT_TRUE(waitFor("2731", 3));
    frames(2);
    EXPECT_EQ(posted("2050"), 1);
    EXPECT_TRUE(isLoaded("readAlongLayer") && musicPlays() && WUX::CMService::isMultipleTouchEnabled());
    EXPECT_THAT(errors(), testing::HasSubstr("99"));
}

TEST_F(Counting, closingBetweenLevelsEndsItOnce) {
    openWith({"1", "2"}, "", starsLayer);
    book().setVar("autoReadingMode", 1);
    tapOn(button);
    count(1);
    tapOn(board, 1);
    // Long enough for a second level to show itself if one were still due.
    seconds(6);
    EXPECT_EQ(posted("2516"), 1);
    EXPECT_EQ(posted("2050"), 1);
    EXPECT_EQ(stars(), 0);
    EXPECT_TRUE(!isLoaded(board) && isLoaded("readAlongLayer"));
    forget();
    tapOn(button);
    awaitLevel(1);
}

TEST_F(Counting, withNothingToCountThePageStaysAsItIs) {
    openWith({"99"}, "", "");
    tapOn(button);
    seconds(2);
    EXPECT_TRUE(!isLoaded(board) && isLoaded("readAlongLayer"));
    EXPECT_EQ(var("countingOpenClose"), "0");
    EXPECT_THAT(errors(), testing::HasSubstr("no objects"));
}

}  // namespace
