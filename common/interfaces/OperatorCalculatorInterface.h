#pragma once

#include <string>

class QzOperator;

namespace WUX {
class CVarsContainer;
class ScriptExecutionInterface;
}  // namespace WUX

// Variables of the book, and values computed from them.
class OperatorCalculatorInterface {
public:
    virtual ~OperatorCalculatorInterface() = default;

    // 0 = done; otherwise variable and result stay as they are.
    virtual int setVariable(const std::string& name, const QzOperator* value) = 0;
    virtual int setVariable(const std::string& name, const QzOperator* value, std::string& result) = 0;
    virtual int calculateOperator(const QzOperator* value, std::string& result) = 0;
    virtual bool runConditionScript(const std::string& script) = 0;  // false when it fails, too

    virtual WUX::ScriptExecutionInterface* getScriptExecute() const = 0;
    virtual WUX::CVarsContainer* getVarContainer() const = 0;
};
