#include "PlayedGame.h"

namespace {

struct GamePage {
    const char *name, *button;
    const char* variable;  // 0 while the game isn't on
    friend void PrintTo(const GamePage& game, std::ostream* out) { *out << game.name; }
};

struct EveryGame : PlayedGame, testing::WithParamInterface<GamePage> {};
INSTANTIATE_TEST_SUITE_P(Playground, EveryGame,
                         testing::Values(GamePage{"counting", "countingGameStartButton", "countingOpenClose"},
                                         GamePage{"memory", "memoryGameStartButton", "memoryGameOpenClose"},
                                         GamePage{"finding", "findItemInSceneLayer", "findItemInSceneActive"},
                                         GamePage{"placing", "puzzleButtonLayer", "PuzzleIsOpen"},
                                         GamePage{"jigsaw", "puzzleButtonLayer", "PuzzleIsOpen"}));

TEST_P(EveryGame, canBeLeftAtAnyMoment) {
    const auto [name, button, variable] = GetParam();
    openPlayground(name);
    for (const double time : {0.0, 1.6, 4.0}) {
        seconds(0.2);
        tapOn(button);
        seconds(time);
        EXPECT_TRUE(leavesNothingBehind()) << time;
        EXPECT_EQ(book().getFloatVar(variable), 0) << time;
        turnTo(std::string("playground/") + name);
        EXPECT_TRUE(musicPlays()) << time;
    }
    seconds(0.2);
    tapOn(button);
    seconds(4);
    EXPECT_EQ(errors(), "");
    restart();
}

// The menu's own notifications stand in for it.
TEST_F(PlayedGame, withAGamesMenuTheGamesWaitForIt) {
    const std::string common = " qzImage='red.png' qzGameStartButton='red.png' qzGroupOfObjectsIdList='1'";
    openGame(thing("1", 50, 50) + "<qzObject qzType='gamesMenu' qzImage='red.png' qzVisible='NO'/>" +
             "<qzObject qzType='countingGame'" + common + ">" + at(90, 10) + "</qzObject>" +
             "<qzObject qzType='findItemInScene' qzText='Red?' qzFontSize='20'" + common + ">" + at(90, 10) +
             "</qzObject>" + "<qzObject qzType='placementPuzzle'" + common + ">" + at(90, 10) +
             "</qzObject>");
    const stage::Point buttons{0.9f * 1024, 0.1f * 768};
    tap(buttons);
    EXPECT_TRUE(isLoaded("readAlongLayer")) << "no button answers";

    const struct {
        std::vector<const char*> start;
        const char *layer, *button;
    } games[] = {{{"2514"}, "countingGameGameBoard", nullptr},
                 {{"2513"}, "findItemInSceneReadalong_0", "findItemInSceneLayer"},
                 {{"2110", "2060"}, "puzzleDeckItemsLayer", "puzzleButtonLayer"}};
    for (const auto& game : games) {
        forget();
        for (const char* notification : game.start) post(notification);
        post("2726");
        seconds(2);
        EXPECT_TRUE(isLoaded(game.layer)) << game.layer;
        if (game.button) {
            EXPECT_EQ(objectOn(game.button).getEngineNode()->shownOpacity(), 255);
            tap(buttons);
        } else {
            post("2515");
        }
        seconds(2.5);
        EXPECT_EQ(posted("2731"), 1) << game.layer;
        EXPECT_TRUE(isLoaded("readAlongLayer"));
        EXPECT_FALSE(game.button && objectOn(game.button).getEngineNode()->visible()) << game.layer;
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
    const size_t withMessage = layer("starsDialog")->m_childObjects.size();
    seconds(1.8);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(layer("starsDialog")->m_childObjects.size(), withMessage - 1);
    EXPECT_EQ(errors(), "");
}

}  // namespace
