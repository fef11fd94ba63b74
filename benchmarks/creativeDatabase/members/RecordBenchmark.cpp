/*
 * Times reading a single number or text from a QzObject, and constructing a whole one.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "QzObject.h"

namespace {

// What every line of the player pays that looks at a property.
template <class Read>
void readMember(benchmark::State& state, Read read) {
    QzObject object;
    object.zOrder.setInt(3);
    object.scale.setFloat(0.5f);
    // Too long for the buffer inside a std::string, so a read that copied the text would show up
    // among the allocations.
    object.file.setString("pictures/a picture with a long name.png");
    const size_t before = allocations();
    for (auto _ : state) {
        // With the address given away, the compiler must assume that the object has changed, and
        // can't move the read out of the loop.
        benchmark::DoNotOptimize(&object);
        benchmark::DoNotOptimize(read(object));
    }
    state.counters["allocations"] = static_cast<double>(allocations() - before);
}
BENCHMARK_CAPTURE(readMember, int, [](const QzObject& o) { return o.zOrder.getInt(); });
BENCHMARK_CAPTURE(readMember, float, [](const QzObject& o) { return o.scale.getFloat(); });
BENCHMARK_CAPTURE(readMember, text, [](const QzObject& o) { return o.file.getString().size(); });

// An object has 50 members.
void constructRecord(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(QzObject());
    state.counters["members"] = static_cast<double>(QzObject::ownClass().members().size());
    state.counters["bytes"] = sizeof(QzObject);
}
BENCHMARK(constructRecord);

}  // namespace
