/*
 * Writes a tiny book for each name in the tables of actions and objects and in the lists of
 * controllers and games, restarts with it and watches what happens. Actions and controllers are
 * set off by posting a notification to the page's single object, while objects and games start
 * with the page. The proof differs: a quiet log, more nodes on the page, a controller found by its
 * name, or a loaded layer without errors.
 */
#include <set>

#include "Director.h"
#include "Journal.h"
#include "QzScenes.h"
#include "Scene.h"
#include "SmallBook.h"
#include "StructFactories.h"
#include "Words.h"

namespace {

// Every word of the content language is written into a page, with as little as it needs, and played.
struct EveryWord : SmallBook {
    EveryWord() { openPage(""); }

    // Replaces the whole book by a single scene named page. The file has to be written before the
    // restart, and what was noted earlier is forgotten first, so that errors found afterwards
    // belong to this book.
    void open(Text layers) {
        folders.write("content/Mirovel.xml",
                      "<qzScenes><qzScene qzName='page'>" + layers + "</qzScene></qzScenes>");
        forget();
        restart();
    }
    // The variable is set ahead of the action in the same group, so it tells that the group was
    // started even if the action itself does nothing visible.
    void openWithAction(Text action) { open(layer("main", thing("it", on("go", set("started") + action)))); }

    // Counts all descendants that have a width, whatever their type, but not the parent itself.
    // Layers can count too, so the number means something only beside that of an empty page.
    static int picturesIn(const stage::Node& parent) {
        int count = 0;
        for (const auto& child : parent.children())
            count += (child->contentSize().width > 0) + picturesIn(*child);
        return count;
    }
    static int pictures() { return picturesIn(*stage::Director::get().runningScene()); }
};

TEST_F(EveryWord, forAnActionPlays) {
    for (const NameRow& type : CActionTypeEnumData.rows()) {
        SCOPED_TRACE(type.name);
        EXPECT_TRUE(CCreativeStructActionsFactory::instance().create(type.value)) << "it has no record";
        openWithAction(act(type.name));
        // The level and the printing are set before the capture starts, and the capture encloses
        // just the post. Messages from opening the book are therefore not searched.
        stage::setLogLevel(3);  // at which a type that nothing plays is told
        stage::printLog(true);
        testing::internal::CaptureStderr();
        post("go");
        const std::string log = testing::internal::GetCapturedStderr();
        stage::printLog(false);
        stage::setLogLevel(5);
        EXPECT_THAT(log, testing::Not(testing::HasSubstr("is not implemented")));
        // An action may leave the page, and then the variable need not be there to ask; having
        // left is proof enough that it ran.
        EXPECT_TRUE(var("started") == "1" || page() != "page");
        // Lets the action play on for a while before the next book replaces it.
        seconds(0.5);
    }
}

TEST_F(EveryWord, forAnObjectShowsSomethingOrTellsWhatItLacks) {
    // These types may add nothing and report nothing when they get no more than a picture. A type
    // missing here has to do one or the other.
    const std::set<std::string> showNothingWhileEmpty{"textFieldInput",
                                                      "compoundMainMenu",
                                                      "compoundSlider",
                                                      "compoundSelectionSlider",
                                                      "compoundDraggableSlider",
                                                      "compoundStickerBookDraggableSlider",
                                                      "paletteSliderObject",
                                                      "dressUpSliderObject",
                                                      "compoundCategorySlider",
                                                      "timer",
                                                      "cannon",
                                                      "dirtObject",
                                                      "paintDesigner"};
    open(layer("main", ""));
    // The measure for all types below: if the empty page has 3 nodes with a width, an object must
    // bring it to at least 4 to count as shown.
    const int onEmptyPage = pictures();
    for (const NameRow& type : CObjectsTypeEnumData.rows()) {
        SCOPED_TRACE(type.name);
        open(layer("main", thing("it", "", "qzType='" + std::string(type.name) + "' qzImage='red.png'")));
        EXPECT_TRUE(pictures() > onEmptyPage || !errors().empty() ||
                    showNothingWhileEmpty.contains(type.name));
        // Nothing is expected of the tap in the middle, but an object that can't bear being
        // touched while nearly empty would break the test here.
        tap(stage::Point{512, 384});
        seconds(1);
    }
}

TEST_F(EveryWord, forAControllerMakesOne) {
    // Each try starts with a fresh book. The tray is made by an action ahead of the one under
    // test, so it is already there for a controller that refers to it.
    const auto expectController = [&](Text action, Text type, Text inside = "") {
        SCOPED_TRACE(type);
        openWithAction(act("initController", "qzControllerName='tray' qzControllerType='Tray'") +
                       act(action, "qzControllerName='it' qzControllerType='" + type + "'", inside));
        post("go");
        // The controller is looked for a few frames after the notification, not at once.
        frames(3);
        EXPECT_TRUE(book().getCurrentScene()->getController("it")) << errors();
        tap(stage::Point{512, 384});
    };
    // The pieces of text are joined without a gap, so each but the last needs its space at the
    // end; otherwise two types would run together into one unknown word.
    forEachWord(
        "BasicTool BasicToolManual BasicToolWithPopup MultiStateController RubbingDirect RubbingWithPopup "
        "SkinRash "
        "FeverMeasure EKG HeartRate Lamp MixingMiniGame Pinch Fractures Extraction Wounds WoundsDirect "
        "Bruises "
        "RemoveToTray Tossing",
        [&](std::string_view type) { expectController("initController", std::string(type)); });
    // These four are made by actions of their own instead of the general one.
    expectController("initMoodController", "Moods");
    expectController("initMusicLoopsController", "MusicLoopsController");
    expectController("initJigsawPuzzleController", "JigsawPuzzleController");
    expectController("initDressUpController", "DressUp");
}

TEST_F(EveryWord, forAGameShowsIt) {
    // The second text is the game's configuration file, and stays empty for games that are opened
    // without one.
    const std::pair<std::string, std::string> games[] = {
        {"tinsora", ""},
        {"progressBarMiniGameLayer", "miniGames/progressBar/level1.plist"},
        {"balloonsHelper", ""},
        {"hotDogServing", ""},
        {"catchingGame", ""},
        {"catchingGameV2", "miniGames/catchingV2/berries.plist"},
        {"hotDogEatingContest", ""},
        {"hotDogEatingContestV2", "miniGames/eatingV2/feast.plist"},
        {"convertBeltsTap", "miniGames/beltTapping/workshop.plist"},
        {"beltTapping", "miniGames/wrapping/presents.plist"},
        {"tossingGame", "miniGames/tossing/jetty.plist"}};
    // The value is wrapped into a script that returns it as text: for 1 the script is return "1".
    // The double quotes fit because the attribute itself uses single ones.
    const auto parameter = [](Text name, Text value) {
        return "<qzInitParam name='" + name + "' valueScript='return \"" + value + "\"'/>";
    };
    // Every game gets the same set of parameters, with the file under each of the names that a
    // game may read it from.
    for (const auto& [game, file] : games) {
        SCOPED_TRACE(game);
        open("<qzExternalGameLayer qzName='game' qzType='" + game + "' qzConfigurationFile='" + file + "'>" +
             parameter("level", "1") + parameter("initLevel", "1") + parameter("gameConfiguration", file) +
             parameter("progressBarMiniGameConfigPath", file) + "</qzExternalGameLayer>");
        seconds(1);
        // Both are needed: a layer can be loaded and still have reported an error.
        EXPECT_TRUE(book().checkIfLayerIsLoaded("game"));
        EXPECT_EQ(errors(), "");
    }
}

}  // namespace
