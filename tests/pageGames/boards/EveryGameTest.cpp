/*
 * Checks what the page games have in common: they can be left at any moment, start from a games
 * menu, keep the page from turning and give it back afterwards. A table of pages drives the first
 * test once for each game, while the next two build their own pages in XML and loop over the
 * games. The last two tests cover the message shown with the stars, which must go away with its
 * page or after its time.
 */
#include "CMService.h"
#include "PlayedGame.h"
#include "ShownBook.h"

namespace {

// One row of the table. gtest finds PrintTo through the type of its argument and names the game in
// its output, where it would otherwise print the bytes of the struct.
struct GamePage {
    const char *name, *button;
    const char* variable;  // 0 while the game isn't on
    friend void PrintTo(const GamePage& game, std::ostream* out) { *out << game.name; }
};

struct EveryGame : PlayedGame, testing::WithParamInterface<GamePage> {};
// placing and jigsaw share button and variable, so only the page name tells them apart.
INSTANTIATE_TEST_SUITE_P(Playground, EveryGame,
                         testing::Values(GamePage{"counting", "countingGameStartButton", "countingOpenClose"},
                                         GamePage{"memory", "memoryGameStartButton", "memoryGameOpenClose"},
                                         GamePage{"finding", "findItemInSceneLayer", "findItemInSceneActive"},
                                         GamePage{"placing", "puzzleButtonLayer", "PuzzleIsOpen"},
                                         GamePage{"jigsaw", "puzzleButtonLayer", "PuzzleIsOpen"}));

TEST_P(EveryGame, canBeLeftAtAnyMoment) {
    const auto [name, button, variable] = GetParam();
    openPlayground(name);
    // Leaves the game right after the tap, after 1.6 seconds and after 4. The page is then opened
    // anew, so each round starts without a game.
    for (const double time : {0.0, 1.6, 4.0}) {
        seconds(0.2);
        tapOn(button);
        seconds(time);
        EXPECT_TRUE(leavesNothingBehind()) << time;
        EXPECT_EQ(book().getFloatVar(variable), 0) << time;
        turnTo(std::string("playground/") + name);
        EXPECT_TRUE(musicPlays()) << time;
    }
    // This time the game is still on when the book restarts.
    seconds(0.2);
    tapOn(button);
    seconds(4);
    EXPECT_EQ(errors(), "");
    restart();
}

TEST_F(ShownBook, gamesStartFromTheGamesMenuAndGiveItBack) {
    writePicture("red.png", 100, 100);
    std::string objects = PlayedGame::thing("1", 50, 50) + R"(<qzObject qzType="gamesMenu" qzImage="menu"
        qzGamesIdList="countingGame,memoryGame,findItemInScene,placementPuzzle,jigsawPuzzle"/>)";
    // Each entry starts inside the quotes of qzType, and the loop adds the first and the last
    // quote. An entry can so bring attributes along: the first one becomes qzType='countingGame'
    // qzGameCloseButtonImage='red.png'.
    for (const char* game :
         {"countingGame' qzGameCloseButtonImage='red.png", "memoryGame' qzGameCloseButtonImage='red.png",
          "findItemInScene' qzText='Red?' qzFontSize='20", "placementPuzzle",
          "jigsawPuzzle' qzOpenInNewScene='NO' qzGameBackgroundImageList='red.png' "
          "qzImagesSelectionCloseButtonImage='red.png"})
        objects += std::string("<qzObject qzType='") + game +
                   "' qzImage='red.png' qzGameStartButton='red.png' qzGroupOfObjectsIdList='1'>" +
                   PlayedGame::at(0, 0) + "</qzObject>";
    openPage("<qzLayer qzName='games'>" + objects + "</qzLayer>",
             "<qzReadAlongWhiteBox>red.png</qzReadAlongWhiteBox>");
    seconds(0.2);

    // All their buttons stand in the lower left corner.
    for (const auto& [game, layer] : {std::pair("countingGame", "countingGameGameBoard"),
                                      {"memoryGame", "memoryGameGameBoard"},
                                      {"findItemInScene", "findItemInSceneReadalong_0"},
                                      {"jigsawPuzzle", "jigsawPuzzleBoardLayer"},
                                      {"placementPuzzle", "puzzleDeckItemsLayer"}}) {
        forget();
        // While the menu is there, a tap on the corner must not start a game. The same corner ends
        // most games once the menu has started them.
        tap(stage::Point{10, 10});
        press("menuOpen.png", 3.5);
        EXPECT_FALSE(book().checkIfLayerIsLoaded(layer)) << game;
        press(std::string(game) + ".png", 5);
        ASSERT_TRUE(book().checkIfLayerIsLoaded(layer)) << game;
        EXPECT_EQ(showing("menuOpen.png").opacity(), 0) << game;
        // The std::string makes this compare the text; two const char pointers would compare
        // addresses.
        tap(stage::Point{layer == std::string("puzzleDeckItemsLayer") ? 215.f : 10.f,
                         10});  // beside the deck
        seconds(3);
        EXPECT_EQ(posted("2731"), 1) << game;
        EXPECT_EQ(showing("menuOpen.png").opacity(), 255) << game;
        EXPECT_TRUE(WUX::CMService::isMultipleTouchEnabled()) << game;
    }
}

// Games put away only the text whose layer is called "readAlongLayer".
TEST_F(PlayedGame, noPageTurnsByItselfWhileAGameIsOn) {
    writePicture("red.png", 100, 100);
    folders.writeSound("content/voice.wav");
    std::string xml = "<qzLayer qzName='games'>" + thing("1", 50, 50);
    int x = 0;
    for (const char* game : {"countingGame' qzGameBackgroundImage='red.png",
                             "memoryGame' qzGameBackgroundImage='red.png", "findItemInScene' qzText='Red?"})
        xml += std::string("<qzObject qzType='") + game +
               "' qzImage='red.png' qzGameStartButton='red.png' qzGroupOfObjectsIdList='1'>" +
               at(x += 20, 10) + "</qzObject>";
    xml += "</qzLayer>";
    for (const std::string text : {"verse", "rhyme"})
        xml += "<qzLayer qzName='" + text +
               "'><qzObject qzType='compoundReadAlong' qzImage='Hop!' qzFile='voice.wav'/></qzLayer>";
    openBook(
        "<qzScenes qzAutoPageTurnTime='3' qzReadAlongWhiteBox='red.png'>"
        "<qzScene qzName='cover'><qzLayer qzName='cover'/></qzScene><qzScene qzName='story'>" +
        xml + "</qzScene><qzScene qzName='end'><qzLayer qzName='end'/></qzScene></qzScenes>");
    book().setVar("autoReadingMode", 1);
    for (const char* button : {"countingGameStartButton", "memoryGameStartButton", "findItemInSceneLayer"}) {
        // Going by way of another page ends the game of the last round and enters the story
        // afresh.
        turnTo("end");
        turnTo("story");
        tapOn(button);
        // Longer than the 3 seconds set as the time for turning pages.
        seconds(5);
        EXPECT_EQ(page(), "story") << button;
    }
}

// A menu file gives all pages the same layer.
TEST_F(PlayedGame, theMessageOfTheStarsDialogGoesWithItsPage) {
    folders.write("content/MirovelMenu.xml",
                  "<qzScenes><qzScene qzName='menu'><qzLayer qzName='menu'/></qzScene></qzScenes>");
    openGame(thing("1", 50, 50, "<qzActionsGroup><qzAction qzType='starsDialog'/></qzActionsGroup>"), "",
             "<qzStarsDialog qzRatingMessageImage1='red.png' qzRatingMessageSound1='music.wav'/>");
    tap("1");
    EXPECT_EQ(stars(), 1) << "no timer was started";
    // Counted while the message is up, so one child less later means that the message alone has
    // gone.
    const size_t withMessage = layer("starsDialog")->m_childObjects.size();
    seconds(1.8);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(layer("starsDialog")->m_childObjects.size(), withMessage - 1);
    EXPECT_EQ(errors(), "");
}

TEST_F(PlayedGame, theMessageGoesAwayWhereTheBookDrawsTheStars) {
    openGame(thing("1", 50, 50, "<qzActionsGroup><qzAction qzType='starsDialog'/></qzActionsGroup>"),
             "<qzLayer qzName='starsDialog' qzLoadAtInit='NO'>" + thing("star", 50, 90) + "</qzLayer>",
             "<qzStarsDialog qzRatingMessageImage1='red.png' qzRatingMessageSound1='music.wav'/>");
    // The second round shows that the message comes back after it has faded. The book's own star
    // is child 0 of the layer, so the message is child 1.
    for (int time = 0; time < 2; ++time) {
        tap("1");
        seconds(2.4);
        const stage::Node& message = *objectOn("starsDialog", 1).getEngineNode();
        EXPECT_TRUE(message.scale() > 0.5 && message.opacity() == 255);
        seconds(1);
        EXPECT_EQ(message.opacity(), 0);
    }
}

}  // namespace
