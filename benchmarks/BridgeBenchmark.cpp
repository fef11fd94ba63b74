/*
 * Times the way from records to engine nodes and back: building a page of 500 objects, drawing it,
 * and tapping it until an action group starts. Meadow writes the content files, fills one layer
 * with records and connects the engine with the manager; build then turns the records into nodes,
 * and a step or a frame has to follow it. Building and tapping check their result after the loop,
 * so that a page without pictures or groups can't pass for a fast one.
 */
#include <benchmark/benchmark.h>

#include "CActionsManager.h"
#include "CEngineIf.h"
#include "CQZActionsInterfaces.h"
#include "Dispatcher.h"
#include "DrawingEngine.h"
#include "GroupBuilder.h"
#include "LabelStructs.h"
#include "NewActions.h"
#include "RuntimeActions.h"
#include "TestFolders.h"
#include "TextureCache.h"

namespace {

// A page of 500 objects: pictures from 50 files and from a sheet, and labels.
struct Meadow : DrawingEngine, IPage {
    static constexpr int objects = 500, files = 50;

    Meadow() {
        // The engine and the manager are found through static pointers. They lead to members of
        // this object, which is why the destructor sets them back to null.
        CQZActionsInterfaces::ms_pGraphicInteface = &engine;
        CQZActionsInterfaces::ms_pExecutor = &manager;
        engine.setTouchObserver(&manager);
        engine.setPageInterface(this);
        engine.newPageScene();
        manager.setPage(this);
        std::string frames;
        for (int i = 0; i < files; ++i) {
            const std::string name = std::to_string(i);
            stage::Image(128, 128).save(folders / ("content/" + name + ".png"));
            // All frames of the sheet lie in 0.png and differ only in their first number: frame 7
            // is 7,0,64,64.
            frames += "<key>" + name + "</key><string>" + name + ",0,64,64</string>";
        }
        folders.write("content/sheet.plist",
                      "<plist><dict><key>textureFileName</key><string>0.png</string><key>frames</key><dict>" +
                          frames + "</dict></dict></plist>");
        for (int i = 0; i < objects; ++i) {
            // Of ten objects in a row, the first is a label, the next three take a frame of the
            // sheet and the other six a file of their own. Object 57 gets the file 7.png, object
            // 52 the frame 2, and object 50 is a label with the text 0.
            QzObject& object =
                *layer.add(i % 10 ? std::make_unique<QzObject>() : std::make_unique<QzObjectStructLabel>());
            std::string name = std::to_string(i % files), error;
            Attributes attributes;
            if (i % 10 == 0)
                object.type.setEnum("lable");
            else if (i % 10 < 4)
                attributes.add("spriteSheet", "sheet.plist");
            else
                name += ".png";
            object.putVal("qzImage", name, "", error, attributes);
            // Gives a grid of 25 columns and 20 rows. Object 57 is in column 7 and row 2, at (28,
            // 10), and the last one stands at (96, 95).
            object.basePosition.setPos({float(i % 25) * 4, float(i / 25) * 5});
            object.scale.setFloat(0.25f);  // side by side
            group(object, "onTap").then(hide());
        }
    }
    ~Meadow() override {
        director.reset();
        CQZActionsInterfaces::ms_pGraphicInteface = nullptr;
        CQZActionsInterfaces::ms_pExecutor = nullptr;
        CQZActionsInterfaces::ms_pTouchPointProvider = nullptr;
        CQZActionsInterfaces::ms_pImageReplacer = nullptr;
    }

    void build() {
        // The scene is created and activated before the layer is added, and the layer before its
        // sprites, since each call builds on what the one before it made.
        engine.createNextScene(&scene);
        engine.activateNextScene();
        layer.m_tag = engine.newLayer(&layer, nullptr, 2, false);
        for (const auto& object : layer.m_childObjects) engine.newSprite(&layer, object.get(), 1, false);
        director.replaceScene(engine.getActiveScene());
    }
    void step() const {  // a frame that isn't drawn
        director.step();
        director.endFrame();
    }
    QzScene* getScene() const override { return &scene; }
    QzScenes* getScenes() const override { return nullptr; }

    TestFolders folders;
    mutable QzScene scene;
    // The scene's list owns the layer and this is only a reference to it, so the scene has to be
    // declared first. In the same way the manager comes after the engine that it is given.
    QzLayer& layer = *scene.m_layers.emplace_back(std::make_shared<QzLayer>());
    CEngineIf engine;
    CActionsManager manager{engine, nullptr};
};

void buildPage(benchmark::State& state) {
    Meadow meadow;
    const bool cold = state.range(0);
    for (auto _ : state) {
        // With cold 1 the pictures have to be loaded from their files again; with 0 they can come
        // from the cache that the round before has filled.
        if (cold) meadow.director.textures().removeAll();
        meadow.build();
        meadow.step();
    }
    if (meadow.layer.getEngineNode()->children().size() != Meadow::objects)
        state.SkipWithError("pictures are missing");
}
BENCHMARK(buildPage)->ArgName("cold")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void drawPage(benchmark::State& state) {
    Meadow meadow;
    meadow.build();
    // One frame ahead of the loop keeps the work of the first drawing out of the measurement.
    meadow.frame();
    for (auto _ : state) {
        meadow.frame();
        // Without the wait a round could end while its picture is still being drawn.
        meadow.waitUntilDrawn();
    }
    state.counters["drawCalls"] = static_cast<double>(meadow.director.renderer().lastFrame().drawCalls);
}
BENCHMARK(drawPage)->Unit(benchmark::kMillisecond);

// Nothing lies deeper than the first object.
void touchUntilGroupStarts(benchmark::State& state) {
    registerRuntimeActions();
    Meadow meadow;
    meadow.build();
    meadow.step();
    stage::Dispatcher& fingers = meadow.director.dispatcher();
    for (auto _ : state) {
        // This point lies in the corner where object 0 stands at (0, 0), the object whose count is
        // compared below.
        fingers.fingerDown(1, {1, 767});
        fingers.fingerUp(1, {1, 767});
        meadow.step();
    }
    // One start per tap is expected, neither fewer nor more.
    if (meadow.layer.m_childObjects[0]->m_triggerCount != state.iterations())
        state.SkipWithError("the group doesn't start each time");
}
BENCHMARK(touchUntilGroupStarts)->Unit(benchmark::kMicrosecond);

}  // namespace
