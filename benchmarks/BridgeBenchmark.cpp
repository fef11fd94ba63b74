#include <benchmark/benchmark.h>

#include "CActionsManager.h"
#include "CEngineIf.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "Director.h"
#include "Dispatcher.h"
#include "GroupBuilder.h"
#include "InteractiveLayerInterface.h"
#include "NewActions.h"
#include "RuntimeActions.h"
#include "TestFolders.h"
#include "TextureCache.h"
#include "View.h"

namespace {

// A page of 500 pictures from 50 files.
struct Meadow : IPage {
    static constexpr int objects = 500, files = 50;

    Meadow() {
        stage::Clock::startAt(0);
        stage::Director::get().setView(std::make_unique<stage::View>());
        stage::Director::get().view().setFrameSize({1024, 768});
        CQZActionsInterfaces::ms_pGraphicInteface = &engine;
        CQZActionsInterfaces::ms_pExecutor = &manager;
        InteractiveLayerInterface::m_bEnableTouch = true;
        engine.setTouchObserver(&manager);
        engine.setPageInterface(this);
        engine.newPageScene();
        manager.setPage(this);
        for (int i = 0; i < files; ++i)
            stage::Image(128, 128).save(folders / ("content/" + std::to_string(i) + ".png"));
        for (int i = 0; i < objects; ++i) {
            QzObject& object = *layer.add(std::make_unique<QzObject>());
            object.image.setStringList(std::to_string(i % files) + ".png");
            object.basePosition.setPos({float(i % 25) * 4, float(i / 25) * 5});
            group(object, "onTap").then(hide());
        }
    }
    ~Meadow() override {
        stage::Director::get().reset();
        CQZActionsInterfaces::ms_pGraphicInteface = nullptr;
        CQZActionsInterfaces::ms_pExecutor = nullptr;
        CQZActionsInterfaces::ms_pTouchPointProvider = nullptr;
        CQZActionsInterfaces::ms_pImageReplacer = nullptr;
    }

    void build() {
        engine.createNextScene(&scene);
        layer.m_tag = engine.newLayer(&layer, false, nullptr, nullptr, 2);
        for (const auto& object : layer.m_childObjects) engine.newSprite(&layer, object.get(), 1, true);
        engine.activateNextScene();
        stage::Director::get().replaceScene(engine.getActiveScene());
    }
    static void frame() {
        stage::Director::get().step();
        stage::Director::get().endFrame();
    }
    QzScene* getScene() const override { return &scene; }
    QzScenes* getScenes() const override { return nullptr; }

    TestFolders folders;
    mutable QzScene scene;
    QzLayer& layer = *scene.m_layers.emplace_back(std::make_shared<QzLayer>());
    CEngineIf engine;
    CActionsManager manager{engine, nullptr};
};

void buildPage(benchmark::State& state) {
    Meadow meadow;
    const bool cold = state.range(0);
    for (auto _ : state) {
        if (cold) stage::Director::get().textures().removeAll();
        meadow.build();
        Meadow::frame();
    }
    if (meadow.layer.getEngineNode()->children().size() != Meadow::objects)
        state.SkipWithError("pictures are missing");
}
BENCHMARK(buildPage)->ArgName("cold")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// Nothing lies deeper than the first object.
void touchUntilGroupStarts(benchmark::State& state) {
    registerRuntimeActions();
    Meadow meadow;
    meadow.build();
    Meadow::frame();
    stage::Dispatcher& fingers = stage::Director::get().dispatcher();
    for (auto _ : state) {
        fingers.fingerDown(1, {1, 767});
        fingers.fingerUp(1, {1, 767});
        Meadow::frame();
    }
}
BENCHMARK(touchUntilGroupStarts)->Unit(benchmark::kMicrosecond);

}  // namespace
