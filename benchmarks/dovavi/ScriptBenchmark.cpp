/*
 * Times Lua conditions that are evaluated again and again by one LuaLuncher, with about 500
 * variables set, and counts the allocations.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "CVarsContainer.h"
#include "LuaLuncher.h"

using namespace WUX;

namespace {

// What every action group with a condition asks at each touch move.
void evaluateCondition(benchmark::State& state, const char* script) {
    CVarsContainer variables;
    for (int i = 0; i < 500; ++i) variables.setVar("variable" + std::to_string(i), static_cast<float>(i));
    variables.setVar("menuIsOpen", 0);
    // Widened to a double, 0.1f is about 0.1000000015 and not equal to the 0.1 of the script. The
    // condition called fraction therefore depends on how the value is converted for Lua.
    variables.setVar("speed", 0.1f);
    LuaLuncher luncher;
    luncher.setVariables(&variables);
    const std::string condition = script;
    bool result = false;
    // The first evaluation stays out of the count, along with anything that is prepared only once
    // for a script.
    luncher.evaluateCondition(condition, result);
    const size_t before = allocations();
    for (auto _ : state) luncher.evaluateCondition(condition, result);
    state.counters["allocations"] = static_cast<double>(allocations() - before);
    // Looks at the last evaluation, since a condition that fails could be quicker than one that
    // holds.
    if (!result) state.SkipWithError("the condition must hold");
}

BENCHMARK_CAPTURE(evaluateCondition, oneVariable, "return (menuIsOpen == 0)");
BENCHMARK_CAPTURE(evaluateCondition, unsetVariable, "return (neverSet == nil)");
BENCHMARK_CAPTURE(evaluateCondition, fraction, "return (speed == 0.1)");
BENCHMARK_CAPTURE(evaluateCondition, twoVariables, "return ((menuIsOpen == 0) and (variable7 == 7))");

}  // namespace
