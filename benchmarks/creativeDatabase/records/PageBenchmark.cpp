/*
 * Times building and deleting a page of 1000 objects and reports how much heap memory one object
 * takes with all that belongs to it.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "QzScene.h"

namespace {

constexpr int crowd = 1000;

// A full page: pictures with an id, a place, and two groups of one action each.
std::unique_ptr<QzScene> page() {
    auto scene = std::make_unique<QzScene>();
    QzLayer& layer = *scene->m_layers.emplace_back(std::make_shared<QzLayer>());
    for (int i = 0; i < crowd; ++i) {
        auto object = std::make_unique<QzObject>();
        object->id.setString("object" + std::to_string(i));
        object->image.addString("pictures/picture" + std::to_string(i) + ".png");
        object->basePosition.setPos({50, 50});
        for (int g = 0; g < 2; ++g) {
            auto group = std::make_unique<QzActionsGroup>();
            group->sequences.push_back(std::make_unique<QzSequenceGroup>());
            group->sequences[0]->actions.push_back(std::make_unique<QzActionStructBase>());
            object->m_actionGroups.push_back(std::move(group));
        }
        layer.add(std::move(object));
    }
    return scene;
}

void buildAndDeletePage(benchmark::State& state) {
    page();  // what is built once
    {
        // uordblks is the number of allocated bytes, so the difference is what the page holds. The
        // scene is kept in a variable because it must still exist at the second reading.
        const size_t before = mallinfo2().uordblks;
        const auto scene = page();
        // The division is one of whole numbers and drops the rest: 5,000,900 bytes are shown as
        // 5000.
        state.counters["bytes per object"] = static_cast<double>((mallinfo2().uordblks - before) / crowd);
    }
    // The page is a temporary that goes at the end of the statement, so each round includes
    // deleting it.
    for (auto _ : state) benchmark::DoNotOptimize(page());
}
BENCHMARK(buildAndDeletePage)->Unit(benchmark::kMicrosecond);

}  // namespace
