#include <benchmark/benchmark.h>

#include "DrawingEngine.h"
#include "Image.h"
#include "Scene.h"
#include "Sprite.h"
#include "SpriteMenuItem.h"
#include "WUSlideMenu.h"

using namespace stage;

namespace {

// One frame of a looped row that never stops. However long it is, "quads" stays at those of its window.
void glidingSlider(benchmark::State& state) {
    DrawingEngine engine;
    const Ptr<Texture> texture = Texture::create(Image(90, 90));
    WUSlideMenu::Items items;
    for (int i = 0; i < state.range(0); ++i)
        items.push_back(SpriteMenuItem::create(Sprite::create(texture.get())));
    WUSlideMenu* menu = WUSlideMenu::menuWithItemsIndent({100, 100}, {800, 100}, true, false, items);
    menu->setTouchArea({0, 0, 800, 100});
    menu->setMovementFriction(0);
    menu->setSpeed(7);
    Scene* scene = Scene::create();
    scene->addChild(menu);
    engine.director.runScene(scene);
    for (auto _ : state) {
        engine.frame();
        DrawingEngine::waitUntilDrawn();
    }
    state.counters["quads"] = double(engine.director.renderer().lastFrame().quads);
}
BENCHMARK(glidingSlider)->Arg(20)->Arg(500)->Unit(benchmark::kMicrosecond);

}  // namespace
