/*
 * Times repeated evaluation of one Expression, for a variable, a sum and a field of an object, and
 * counts the allocations.
 */
#include "Expression.h"

#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "CVarsContainer.h"
#include "XmlExpressionEvaluator.h"

namespace {

// What a number of a record costs at each read.
void evaluate(benchmark::State& state, const char* text) {
    WUX::CVarsContainer variables;
    variables.setVar("level", 2);
    XmlExpressionEvaluator::setContext(
        {&variables, nullptr, [](const std::string&, const std::string&) { return 40.f; }});
    const Expression expression(text);
    // The first evaluation comes before the count, so that work done only once isn't charged to
    // the reads.
    expression.evaluate();
    const size_t before = allocations();
    for (auto _ : state) benchmark::DoNotOptimize(expression.evaluate());
    state.counters["allocations"] = static_cast<double>(allocations() - before);
    // The context points to the local variables and must not outlive them.
    XmlExpressionEvaluator::setContext({});
}

BENCHMARK_CAPTURE(evaluate, variable, "level");
BENCHMARK_CAPTURE(evaluate, sum, "#level+1");
BENCHMARK_CAPTURE(evaluate, field, "theBallWithALongName@x * 2");

}  // namespace
