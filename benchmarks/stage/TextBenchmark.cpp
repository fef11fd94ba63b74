#include <benchmark/benchmark.h>

#include "TextBlock.h"

using namespace stage;

namespace {

// What a label does for a new text: it is measured, and drawn once it is seen. Both lines have 45 letters.
// The Arabic one may take twice as long as the Latin one.
void newText(benchmark::State& state, const char* text, float width) {
    for (auto _ : state) {
        benchmark::DoNotOptimize(TextBlock(text, "ArialMT", 30, width).size());
        benchmark::DoNotOptimize(TextBlock(text, "ArialMT", 30, width).draw(HorizontalAlign::left));
    }
}
constexpr const char *latin = "Pip and Luna look for the moon in the garden.",
                     *arabic = "بيب ولونا يبحثان عن القمر في الحديقة الكبيرة.";
BENCHMARK_CAPTURE(newText, latin, latin, 0)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(newText, latinInLines, latin, 200)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(newText, arabic, arabic, 0)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(newText, arabicInLines, arabic, 200)->Unit(benchmark::kMicrosecond);

}  // namespace
