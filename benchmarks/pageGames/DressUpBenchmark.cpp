/*
 * Times how long a dress-up deck takes to fill itself again. A one-page book with the asked number
 * of hats is written into test folders, opened as the app opens one, and given 120 frames to show
 * its deck. Each timed turn sends replaceCategories and steps three frames; nothing is drawn, so
 * the GPU has no part in the result.
 */
#include <benchmark/benchmark.h>

#include "AppStarter.h"
#include "ConfigurationService.h"
#include "DrawingEngine.h"
#include "Image.h"
#include "Registrations.h"
#include "TestFolders.h"

namespace {

// The deck is filled anew with so many hats, as at each change of category; classic, or as a slider.
void refillDressUpDeck(benchmark::State& state) {
    DrawingEngine engine;
    TestFolders folders;
    registerEverything();
    folders.write("content/config.json", R"({"orientation": "landscape"})");
    WUX::ConfigurationService::instance().loadLocalConfigFile();
    stage::Image(120, 120).save(folders / "content/hat.png");
    std::string hats;
    // Every hat uses the same picture, so a longer deck adds entries but no files.
    for (int i = 0; i < state.range(0); ++i)
        hats += "<qzImage>hat.png</qzImage><qzThumbnails>hat.png</qzThumbnails>";
    folders.write("content/Mirovel.xml",
                  R"(<qzScenes qzLandscape="LandscapeLeft"><qzScene qzName="page"><qzLayer qzName="doll">
        <qzObject qzType="regularSprite" qzId="hat">)" +
                      hats + R"(</qzObject>
        <qzObject qzType="dressUpPuzzle" qzImage="-" qzMenuIsOpenOnStart="YES" qzObjectsIdList="hat"
                  qzGameStartButton="hat.png" qzMenuBackgroundImage="hat.png" qzUsingNewSlider=")" +
                      (state.range(1) ? "YES" : "NO") + R"(">
            <qzCategoriesDeck qzMenuBackgroundImage="hat.png" qzNormalImage="hat.png" qzSelectedImage="hat.png"/>
        </qzObject></qzLayer></qzScene></qzScenes>)");
    Player::AppStarter player;
    if (!player.startContent()) return state.SkipWithError("the book doesn't open");
    const auto step = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            engine.director.step();
            engine.director.endFrame();
        }
    };
    step(120);
    // No return is needed: after SkipWithError the timed loop makes no turns, and the scene is
    // still cleared below.
    if (player.book().getFloatVar("PuzzleIsOpen") != 1) state.SkipWithError("the deck doesn't open");
    player.book().setVar("dressupCategoryIndex", 1);
    for (auto _ : state) {
        player.book().sendNotification("replaceCategories", nullptr);
        step(3);
    }
    // Takes the page off the stage while the player still lives; locals go in reverse order, the
    // player first and the engine last.
    engine.director.replaceScene(stage::Scene::create());
    step(1);
}
BENCHMARK(refillDressUpDeck)->ArgsProduct({{10, 100}, {0, 1}})->Unit(benchmark::kMicrosecond);

}  // namespace
