#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>

#include "Actions.h"
#include "Allocations.h"
#include "DrawingEngine.h"
#include "Label.h"
#include "Scene.h"
#include "Sprite.h"

using namespace stage;

namespace {

double seconds(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    DrawingEngine::waitUntilDrawn();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// From nothing to the first frame, with a text on it. Only the first time in a process is a real start.
void startUp(benchmark::State& state) {
    for (auto _ : state) {
        DrawingEngine engine;
        Scene* scene = Scene::create();
        scene->addChild(Label::create("Once upon a time", "Georgia", 40));
        engine.director.runScene(scene);
        engine.frame();
        benchmark::DoNotOptimize(engine.screen->picture());
    }
}
BENCHMARK(startUp)->Iterations(1)->Unit(benchmark::kMillisecond);

// 10,000 small sprites that move and turn, beside the floor: the same quads in one bare draw call. The best
// of many turns counts, since the machine may be busy. The goal for drawing alone is a ratio of at most 1.1;
// a whole frame also steps 20,000 actions.
void movingSprites(benchmark::State& state) {
    constexpr int crowd = 10'000;
    DrawingEngine engine;
    Scene* scene = Scene::create();
    engine.director.runScene(scene);
    Image image(8, 8);
    std::fill(image.bytes().begin(), image.bytes().end(), 200);
    const Ptr<Texture> texture = Texture::create(image);
    for (int i = 0; i < crowd; ++i) {
        Sprite* sprite = Sprite::create(texture.get());
        sprite->setPosition(static_cast<float>(std::rand() % engine.width),
                            static_cast<float>(std::rand() % engine.height));
        sprite->setRotation(static_cast<float>(i));
        sprite->run(MoveBy::create(1e4, {100, 100}));
        sprite->run(RotateBy::create(1e4, 36000));
        scene->addChild(sprite);
    }
    std::vector<Vertex> quads;
    for (const auto& child : scene->children()) {
        const Affine t = child->nodeToWorld();
        const Color4 white;
        for (const Point corner : {Point{0, 0}, Point{8, 0}, Point{0, 8}, Point{8, 8}}) {
            const Point p = t * corner;
            quads.push_back({p.x, p.y, 0, corner.x / 8, 1 - corner.y / 8, white});
        }
    }
    const auto floor = [&] {
        gl::clear({0, 0, 0, 1});
        gl::drawQuads(texture->id(), {}, quads.data(), crowd);
    };

    const auto frame = [&] { engine.frame(); };
    for (int i = 0; i < 10; ++i) frame();
    double bestFrame = 1, bestDrawing = 1, bestFloor = 1;
    for (auto _ : state) {
        bestFrame = std::min(bestFrame, seconds(frame));
        bestDrawing = std::min(bestDrawing, seconds([&] { engine.director.draw(); }));
        bestFloor = std::min(bestFloor, seconds(floor));
    }
    const size_t before = allocations();
    frame();
    state.counters["allocations"] = static_cast<double>(allocations() - before);
    state.counters["frame_us"] = bestFrame * 1e6;
    state.counters["floor_us"] = bestFloor * 1e6;
    state.counters["frame/floor"] = bestFrame / bestFloor;
    state.counters["drawing/floor"] = bestDrawing / bestFloor;
    state.counters["drawCalls"] = static_cast<double>(engine.director.renderer().lastFrame().drawCalls);
}
BENCHMARK(movingSprites)->Iterations(500)->Unit(benchmark::kMicrosecond);

}  // namespace
