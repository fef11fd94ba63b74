#pragma once

#include <string>

class QzOperator;

namespace WUX {
class ScriptExecutionInterface;
class VarsContainerInterface;
}  // namespace WUX

// Works out a tree of operators: the condition of an action group, the value of a variable. Every operand is
// worked out, in order, whether it counts or not: the scripts in it run.
class ExecuteOperator {
public:
    ExecuteOperator(const WUX::VarsContainerInterface* variables, WUX::ScriptExecutionInterface* scripts)
        : m_variables(variables), m_scripts(scripts) {}

    // 0 = done; −1, or the script's own code, when any part fails.
    int execute(const QzOperator* root, std::string& result) const { return execute(root, result, 0); }

private:
    int execute(const QzOperator* node, std::string& result, int depth) const;
    int compute(const QzOperator& node, std::string& result, int depth) const;

    const WUX::VarsContainerInterface* m_variables;
    WUX::ScriptExecutionInterface* m_scripts;
};
