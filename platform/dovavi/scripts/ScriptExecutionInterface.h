#pragma once

#include <string>

namespace WUX {

class BehaviorResource;
class CVarsContainer;
class LuaSetupDelegateInterface;

// Runs the scripts of a book. The variables of the container given last read as globals.
class ScriptExecutionInterface {
public:
    virtual ~ScriptExecutionInterface() = default;

    virtual void setVariables(CVarsContainer* container) = 0;     // not owned
    virtual void setup(LuaSetupDelegateInterface* delegate) = 0;  // calls the delegate before it returns
    virtual bool runFile(const std::string& path, std::string& error) = 0;

    // 0 = ran, −1 = failed, with the result unchanged.
    virtual int run(const std::string& text) = 0;
    virtual int evaluate(const std::string& text, std::string& result) = 0;  // nil "", true "1", false "0"
    virtual int evaluateCondition(const std::string& text,
                                  bool& result) = 0;  // false for "", "0" and "false"

    // A global function without arguments. 0 = done, −1 = it gave another type, 1 = no such function.
    virtual int callFunction(const std::string& name, float& result) = 0;
    virtual int callFunction(const std::string& name, bool& result) = 0;
    virtual int callFunction(const std::string& name, std::string& result) = 0;

    virtual BehaviorResource* loadBehaviorResource(const std::string& file) = 0;  // null when it fails
};

}  // namespace WUX
