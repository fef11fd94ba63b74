/*
 * Times three small services that are called often: looking for a file by its name, reading one of
 * 500 variables, and posting to three observers.
 */
#include <benchmark/benchmark.h>

#include "CVarsContainer.h"
#include "NotificationCenter.h"
#include "TestFolders.h"

using namespace WUX;

namespace {

// What every read of a file-valued setting costs.
void lookForFile(benchmark::State& state) {
    const TestFolders folders;
    folders.write("content/pictures/cat.png");
    const std::string name = "pictures/cat.png";
    for (auto _ : state) {
        // With argument 1 a change is reported before each search, so the two cases show what a
        // search costs after a change and what it costs without one.
        if (state.range(0)) stage::fileChanged("");
        benchmark::DoNotOptimize(CMService::lookForFile(name));
    }
}
BENCHMARK(lookForFile)->ArgName("afterAChange")->Arg(0)->Arg(1);

// What every evaluation of every expression costs per variable.
void readVariable(benchmark::State& state) {
    CVarsContainer vars;
    for (int i = 0; i < 500; ++i) vars.setVar("variable" + std::to_string(i), static_cast<float>(i));
    const std::string name = "variable77";
    for (auto _ : state) benchmark::DoNotOptimize(vars.getFloatVar(name));
}
BENCHMARK(readVariable);

void postNotification(benchmark::State& state) {
    NotificationCenter center;
    int keys[3], heard = 0;
    // Only the addresses of the array's elements are used, to tell three observers of the same
    // name apart; their values are never read.
    for (const int& key : keys) center.addObserver("851", &key, [&](const auto&, auto*) { ++heard; });
    const std::string name = "851";
    for (auto _ : state) center.post(name);
    benchmark::DoNotOptimize(heard);
}
BENCHMARK(postNotification);

}  // namespace
