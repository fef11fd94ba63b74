/*
 * Times one step of the director while 10,000 nodes each run a motion, without any drawing.
 * stepActions gets a function that makes the motion, calls it once per node, and lets 100 frames
 * pass before it measures.
 */
#include <benchmark/benchmark.h>

#include "Actions.h"
#include "Allocations.h"
#include "Clock.h"
#include "Director.h"
#include "Scene.h"

using namespace stage;

namespace {

constexpr int crowdSize = 10'000;

// One frame of a page on which everything moves.
void stepActions(benchmark::State& state, Action* (*motion)()) {
    Clock::startAt(0);
    Director& director = Director::get();
    Scene* scene = Scene::create();
    director.runScene(scene);
    for (int i = 0; i < crowdSize; ++i) {
        Node* node = Node::create();
        node->run(motion());
        scene->addChild(node);
    }
    const auto frame = [&] {
        director.step();
        director.endFrame();
    };
    for (int i = 0; i < 100; ++i) frame();  // all have begun, and every list has its size
    const size_t before = allocations();
    for (auto _ : state) frame();
    // The sum over all timed frames, not the number for one.
    state.counters["allocations"] = static_cast<double>(allocations() - before);
    // The director is shared by the whole process, so the crowd must not stay for the next
    // benchmark.
    director.reset();
}

BENCHMARK_CAPTURE(stepActions, move, []() -> Action* {
    // Lasts a million seconds, so no move ends while it is timed.
    return MoveBy::create(1e6, {100, 100});
})->Unit(benchmark::kMicrosecond);
// Paths of 0.6 seconds and turns of 0.2 seconds, so restarting nested actions is part of the cost.
BENCHMARK_CAPTURE(stepActions, moveAndTurnForEver, []() -> Action* {
    return Together::create(RepeatForever::create(Sequence::create(MoveBy::create(0.3, {100, 0}),
                                                                   MoveBy::create(0.3, {-100, 0}))),
                            RepeatForever::create(Ease::create(RotateBy::create(0.2, 360), 8)));
})->Unit(benchmark::kMicrosecond);

}  // namespace
