/*
 * Evaluates an operator tree by recursion. `execute` decides what a node is, and for an operation
 * `compute` works out the operands through `execute` and applies a row of the table. Values pass
 * between nodes as text and are numbers only inside `compute`. The first failure ends the work and
 * is passed up as a code other than 0.
 */
#include "ExecuteOperator.h"

#include <algorithm>
#include <charconv>
#include <numeric>
#include <span>
#include <string_view>
#include <vector>

#include "Numbers.h"
#include "QzOperator.h"
#include "ScriptExecutionInterface.h"
#include "VarsContainerInterface.h"

namespace {

using Operands = std::span<const double>;
constexpr int failed = -1;
// The root has depth 0, so a node at depth 200 still counts and one at 201 fails.
constexpr int deepest = 200;  // content says how deep a tree is, the stack says how deep it may be

bool isTrue(double operand) { return operand != 0; }

constexpr struct Operation {
    std::string_view name;
    // Both bounds are inclusive and are checked before `result` is called, so the functions index
    // their operands without a check.
    size_t least, most;  // operands
    double (*result)(Operands);
} operations[] = {
    {"equal", 2, 2, [](Operands o) -> double { return o[0] == o[1]; }},
    {"not", 1, 1, [](Operands o) -> double { return !isTrue(o[0]); }},
    {"if", 3, 3, [](Operands o) { return isTrue(o[0]) ? o[1] : o[2]; }},
    {"plus", 2, 100, [](Operands o) { return std::accumulate(o.begin(), o.end(), 0.); }},
    {"minus", 2, 100, [](Operands o) { return std::accumulate(o.begin() + 1, o.end(), o[0], std::minus()); }},
    {"and", 2, 100, [](Operands o) -> double { return std::all_of(o.begin(), o.end(), isTrue); }},
    {"or", 2, 100, [](Operands o) -> double { return std::any_of(o.begin(), o.end(), isTrue); }},
};

// One digit less than a number holds, so that 0.1 + 0.2 is 0.3.
std::string text(double number) {
    // 15 digits with sign, point and exponent take at most 22 characters, so the buffer can't run
    // out and the error code isn't looked at.
    char buffer[32];
    const auto end = std::to_chars(buffer, std::end(buffer), number, std::chars_format::general, 15).ptr;
    return {buffer, end};
}

}  // namespace

int ExecuteOperator::execute(const QzOperator* node, std::string& result, int depth) const {
    if (!node || depth > deepest) return failed;
    // The order decides when several members are set: script, then type, then variable. The
    // constant is what remains.
    if (!node->script.atDefault())
        return m_scripts ? m_scripts->evaluate(node->script.getString(), result) : failed;
    if (!node->type.atDefault()) return compute(*node, result, depth);
    if (node->variable.atDefault()) {
        result = node->constant.getString();
        return 0;
    }
    if (!m_variables) return failed;
    result = m_variables->getStringVar(node->variable.getString());
    return 0;
}

int ExecuteOperator::compute(const QzOperator& node, std::string& result, int depth) const {
    const auto operation = std::find_if(std::begin(operations), std::end(operations),
                                        [&](const Operation& o) { return o.name == node.type.getString(); });
    if (operation == std::end(operations)) return failed;

    std::vector<double> operands;
    for (const auto& operand : node.operands) {
        std::string value;
        // Below an operation, a script's own code is replaced by −1; it reaches the caller only
        // from a script at the root.
        if (execute(operand.get(), value, depth + 1) != 0) return failed;
        stage::leadingNumber(value, operands.emplace_back(0));  // no number counts as 0
    }
    // Comes after the operands were worked out, so their scripts have run even when the count is
    // wrong.
    if (operands.size() < operation->least || operands.size() > operation->most) return failed;
    // Truth values come out as "1" or "0". "minus" with 10, 3 and 2 gives "5"; "if" with 0, 7 and
    // 9 gives "9".
    result = text(operation->result(operands));
    return 0;
}
