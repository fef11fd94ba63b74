#include <benchmark/benchmark.h>

#include <cmath>

#include "DrawingEngine.h"
#include "FeatureState.h"
#include "PaintSceneViewController.h"
#include "Scene.h"
#include "TestFolders.h"

using namespace stage;

namespace {

// The game with the app's configuration and a drawing, without a book around it.
struct OpenPaintGame : DrawingEngine {
    OpenPaintGame() {
        Scene* scene = Scene::create();
        game = createPooled<PaintSceneViewController>(ExternalLayerConfig{}, nullptr);
        scene->addChild(game->getMainView());
        director.runScene(scene);
        frame();
        game->behaviorsStarted();
        paintModel().loadDrawing(0, 0);
        for (int i = 0; i < 40; ++i) frame();
    }
    ~OpenPaintGame() {
        WUX::FeatureStates::ofPage().endAll();
        PaintModel::forget();
    }

    const TestFolders folders;
    Ptr<PaintSceneViewController> game;
};

// A whole frame while a finger paints circles, with the sparks of the last four seconds.
void paintGameStroke(benchmark::State& state) {
    const OpenPaintGame page;
    float angle = 0;
    const auto next = [&] {
        angle += 0.05f;
        return Point{512 + 200 * std::cos(angle), 300 + 200 * std::sin(angle)};
    };
    const auto paintFrame = [&] {
        page.director.dispatcher().fingerMoved(1, next());
        page.frame();
        page.waitUntilDrawn();
    };
    page.director.dispatcher().fingerDown(1, next());
    for (int i = 0; i < 4 * 60; ++i) paintFrame();
    for (auto _ : state) paintFrame();
}
BENCHMARK(paintGameStroke)->Unit(benchmark::kMillisecond)->UseRealTime();

// Outlines alone (0), or with a mask and a base picture (2).
void paintGameLoadDrawing(benchmark::State& state) {
    const OpenPaintGame page;
    for (auto _ : state) {
        paintModel().loadDrawing(int(state.range(0)), 0);
        page.frame();
        page.waitUntilDrawn();
    }
}
BENCHMARK(paintGameLoadDrawing)->Arg(0)->Arg(2)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
