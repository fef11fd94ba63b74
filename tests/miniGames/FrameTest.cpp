/*
 * Checks what the mini games have in common: how results turn into notification names, how chance
 * is drawn, and how a game is placed, ends with its page, shows its numbers or refuses to open.
 * The first tests call the arcade functions directly. The later ones open real games, and two of
 * them are tables in which each row names a game and a change to its files. A row of the one has
 * to show the right text without errors, a row of the other has to log its reason and show no
 * game.
 */
#include <algorithm>

#include "Arcade.h"
#include "Draws.h"
#include "GameResults.h"

namespace {

using testing::HasSubstr;

TEST_F(Run, resultsBecomeOneNotification) {
    // Each case gives results and the name expected without and with stars; an empty name means
    // that nothing is posted. Seven items with limits of 5 and 8 reach the second limit but not
    // the third, so they give two stars.
    const struct {
        arcade::Results results;
        std::string plain, withStars;
    } cases[] = {{{}, "", ""},
                 {{{"timeout", "late"}}, "g-failure", "g-timeout"},
                 {{{"success", ""}}, "", "g-success-"},
                 {arcade::levelResults(false, true, 2), "g-failure", "g-failure"},
                 {arcade::levelResults(true, false), "g-success-notLastLevel", "g-success-notLastLevel"},
                 {arcade::levelResults(true, true, arcade::starsFor(7, 5, 8)), "g-success-lastLevel",
                  "g-success-lastLevel-numOfStars-2"}};
    const auto name = [](const arcade::ResultNaming& naming, const arcade::Results& results) {
        // The journal is emptied for every case, so the first line found belongs to this one. The
        // name is what follows the first equals sign.
        RealBook::forget();
        arcade::ResultCallback(naming).notify(results, nullptr);
        const auto lines = journal("notification");
        return lines.empty() ? "" : lines[0].substr(lines[0].find('=') + 1);
    };
    for (const auto& each : cases) {
        EXPECT_EQ(name(arcade::levelNames("g"), each.results), each.plain);
        EXPECT_EQ(name(arcade::namesWithStars("g"), each.results), each.withStars);
    }
}

TEST_F(Run, drawsFollowTheirWeights) {
    int drawn[4] = {};
    // Weights of 90 and 10 should give the last index about 100 of 1000 draws. The range from 71
    // to 129 leaves about three standard deviations on either side, while an index of weight 0
    // must not come up at all.
    for (int i = 0; i < 1000; ++i) ++drawn[arcade::drawWeighted(std::array{0, 90, 0, 10})];
    EXPECT_THAT(drawn, testing::ElementsAre(0, 1000 - drawn[3], 0,
                                            testing::AllOf(testing::Gt(70), testing::Lt(130))));
    // With no weight at all there is nothing to draw. The result is then -1, which a caller must
    // not use as an index.
    EXPECT_EQ(arcade::drawWeighted(std::array{0, 0}), -1);

    // Without variance, 30 is divided evenly: six shares of 5.
    EXPECT_EQ(arcade::drawShares(30, 6, 0), std::vector(6, 5.f));
    // With a variance of 50, the longest of 100 shares has to be between 1.40 and 1.50 times the
    // shortest, so the shares really differ, but within bounds.
    const auto [shortest, longest] = std::ranges::minmax(arcade::drawShares(30, 100, 50));
    EXPECT_NEAR(longest / shortest, 1.45, 0.05);
}

TEST_F(Arcade, aGameIsOverAsSoonAsItsPageBeginsToTurn) {
    changeKeys("miniGames/serving/servingConfiguration.plist", {{"levelTime", "1"}});
    openGame("hotDogServing", {{"initLevel", "1"}});
    tap("m_goButton");
    // Makes sure that the button was hit. Had the game never started, the zeros below would prove
    // nothing.
    ASSERT_EQ(played("general_button1"), 1);
    fadeToAnotherPage();
    // Neither count can be negative, so a sum of 0 means that both are 0. The level lasts 1
    // second, so a game that ran on during the fade would be lost soon.
    EXPECT_EQ(posted("vodiradOdov-failure") + played("clock_1_sec"), 0);
    EXPECT_EQ(events("VodiradOdov"), "");
}

using UprightArcade = Upright<Arcade>;
TEST_F(UprightArcade, aPageMayPlaceItsGameItself) {
    // Three copies of one game on an upright page: one leaves its place to the page, one has its
    // own scale and one its own position. Only the first may be fitted, to twice the size in the
    // middle of the page; the others keep what they were given.
    openPage(R"(<qzExternalGameLayer qzName='fitted' qzType='hotDogServing'>
                    <qzInitParam name='initLevel' valueScript='return 1'/></qzExternalGameLayer>
                <qzExternalGameLayer qzName='scaled' qzType='hotDogServing' qzScale='0.5'>
                    <qzInitParam name='initLevel' valueScript='return 1'/></qzExternalGameLayer>
                <qzExternalGameLayer qzName='placed' qzType='hotDogServing'>
                    <qzInitParam name='initLevel' valueScript='return 1'/><qzBasePosition x='10' y='10'/></qzExternalGameLayer>)",
             ofBook);
    std::vector<std::array<float, 3>> views;
    for (const stage::Node* popup : nodes("m_startPopupPlaceHolder")) {
        // The popup's placeholder is a direct child of the game's view, so its parent tells how
        // the view was scaled and placed.
        const stage::Node* view = popup->parent();
        views.push_back({view->scale(), view->position().x, view->position().y});
    }
    EXPECT_THAT(views,
                testing::UnorderedElementsAre(std::array{2.f, 384.f, 512.f}, std::array{0.5f, 0.f, 0.f},
                                              std::array{1.f, 153.6f, 204.8f}));
}

// One label of one game, and the text it has to show once it is drawn with a font from the book.
// The configuration file stays empty for games that are opened without one.
struct Lettered {
    const char *game, *level, *folder, *file, *label, *text, *configurationFile = "";
};
struct ArcadeInTheBooksLetters : Arcade, testing::WithParamInterface<Lettered> {};

TEST_P(ArcadeInTheBooksLetters, showsItsNumbers) {
    const Lettered& given = GetParam();
    const std::string folder = std::string("miniGames/") + given.folder + "/";
    // The start of the label's tag as it stands in the layout. Putting bm in front turns it into a
    // bitmap label while its outlet stays the same, so the game has to accept either sort under
    // that name.
    const std::string label = std::string("label outlet=\"") + given.label + "\" font=";
    writePicture("letters.png", 8, 8);
    // The font has to be written before the game opens, since the changed layout refers to it.
    folders.write("content/letters.plist",
                  "<plist><dict><key>textureFileName</key><string>letters.png</string><key>lineHeight</key>"
                  "<real>8</real><key>glyphs</key><dict><key></key><string>0,0,8,8,0,0,9</string></dict>"
                  "</dict></plist>");
    changeText(folder + given.file, label + "\"MarkerFelt-Bold\"", "bm" + label + "\"letters.plist\"");
    openGame(given.game,
             {{"initLevel", given.level}, {"gameConfiguration", folder + given.configurationFile}}, "",
             *given.configurationFile ? folder + given.configurationFile : "");
    EXPECT_EQ(textOf(given.label), given.text);
    EXPECT_EQ(errors(), "");
}

// The game's name becomes the name of the test, and those have to differ, so a game can have only
// one row here.
INSTANTIATE_TEST_SUITE_P(
    , ArcadeInTheBooksLetters,
    testing::Values(Lettered{"hotDogServing", "2", "serving", "genericServing.zvbi", "m_currentLevel", "2"},
                    Lettered{"catchingGame", "2", "catching", "catchingGame.zvbi", "m_levelLabel", "2"},
                    Lettered{"catchingGameV2", "2", "catchingV2", "pond.zvbi", "m_digitalTimer", "35",
                             "berries.plist"},
                    Lettered{"hotDogEatingContest", "2", "eating", "images/eatingContest.zvbi",
                             "m_levelLabel", "Level 2"},
                    Lettered{"hotDogEatingContestV2", "2", "eatingV2", "feast.zvbi", "m_levelLabel",
                             "Level 2", "feast.plist"},
                    Lettered{"tossingGame", "1", "tossing", "jetty.zvbi", "m_levelNumberLabel", "Level 1",
                             "jetty.plist"}),
    [](const auto& each) { return each.param.game; });

// One reason why a game can't open. A null file means that nothing is damaged and the parameters
// alone are at fault; otherwise one text in that file is replaced.
struct Unplayable {
    const char *name, *game;
    Arcade::Values parameters;
    const char *file, *from, *to;  // what is damaged
    const char* message;
    const char* configurationFile = "";
};
struct ArcadeWithoutGame : Arcade, testing::WithParamInterface<Unplayable> {};

TEST_P(ArcadeWithoutGame, tellsWhy) {
    const Unplayable& given = GetParam();
    if (given.file) changeText(given.file, given.from, given.to);
    openGame(given.game, given.parameters, "", given.configurationFile);
    // Exactly two lines are expected, the reason first and then the general one, so any further
    // message fails the test.
    EXPECT_THAT(journal("log"), testing::ElementsAre(HasSubstr(given.message), HasSubstr("can't be shown")));
    EXPECT_FALSE(node("m_timerFrame") || node("m_needle"));
    // A tap where the game would have been must do no harm, and the page has to be left as cleanly
    // as any other.
    tap(stage::Point{512, 340});
    EXPECT_TRUE(leavesNothingBehind());
}

// Shared by rows of several games. The tossing game gets a gameConfiguration through it and still
// reports no configuration file, since it takes its file from the last argument of openGame().
const Arcade::Values secondLevel{{"initLevel", "2"},
                                 {"gameConfiguration", "miniGames/catchingV2/berries.plist"}};
// Most rows damage a single thing and expect its name in the message. Item types are counted from
// 0, so cutting the list of bites from 3,4 to 3 leaves type 1 without any.
INSTANTIATE_TEST_SUITE_P(
    , ArcadeWithoutGame,
    testing::Values(
        Unplayable{"noLevel", "hotDogServing", {}, nullptr, "", "", "initLevel is \"\""},
        Unplayable{
            "levelBeyond", "catchingGame", {{"initLevel", "4"}}, nullptr, "", "", "there are 3 levels"},
        Unplayable{"noConfiguration", "progressBarMiniGameLayer", {}, nullptr, "", "", "can't be read"},
        Unplayable{"makerLacksOutlet", "hotDogServing", secondLevel, "miniGames/serving/hotdogServing.zvbi",
                   "\"m_grill\"", "\"m_oven\"", "m_grill"},
        Unplayable{"bombWithoutClass", "catchingGame", secondLevel, "miniGames/catching/bomb.zvbi",
                   "class=\"CatchingGameBombView\"", "", "CatchingGameBombView"},
        Unplayable{"unknownOpponent", "catchingGameV2", secondLevel, "miniGames/catchingV2/berries.plist",
                   "opponentIndex</key><integer>0", "opponentIndex</key><integer>1", "opponentIndex"},
        Unplayable{"foodWithoutBites", "hotDogEatingContest", secondLevel,
                   "miniGames/eating/eatingContestConfiguration.plist", ">3,4<", ">3<",
                   "item type 1 has no bites"},
        Unplayable{"eaterLacksOutlet",
                   "hotDogEatingContestV2",
                   {{"initLevel", "3"}, {"gameConfiguration", "miniGames/eatingV2/feast.plist"}},
                   "miniGames/eatingV2/owl.zvbi",
                   "m_biteParticles",
                   "m_crumbs",
                   "m_biteParticles"},
        Unplayable{"beltsWithoutFile", "convertBeltsTap", {}, nullptr, "", "", "no configuration file"},
        Unplayable{"tossingWithoutFile", "tossingGame", secondLevel, nullptr, "", "",
                   "no configuration file"},
        Unplayable{"tossingLacksOutlet",
                   "tossingGame",
                   {{"initLevel", "1"}},
                   "miniGames/tossing/jetty.zvbi",
                   "m_endPointProgressBar",
                   "m_top",
                   "m_endPointProgressBar",
                   "miniGames/tossing/jetty.plist"},
        Unplayable{"presentWithoutPictures",
                   "beltTapping",
                   {{"level", "1"}, {"gameConfiguration", "miniGames/wrapping/presents.plist"}},
                   "miniGames/wrapping/presents.plist",
                   "tapImages",
                   "unused",
                   "no taps or no pictures"},
        Unplayable{"noTimer", "catchingGameV2", secondLevel, "miniGames/catchingV2/pond.zvbi",
                   "m_digitalTimer", "m_clock", "m_digitalTimerBM"}),
    [](const auto& each) { return each.param.name; });

}  // namespace
