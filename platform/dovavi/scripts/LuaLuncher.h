#pragma once

#include <memory>
#include <unordered_map>

#include "ScriptExecutionInterface.h"

namespace WUX {

class ScriptState;

// Runs the scripts of a book in one Lua state; ScriptState.h tells what they may do. A variable's name reads
// as its value, unless scripts have a global of that name.
//
// Compiled texts are kept: hundreds of conditions are evaluated at every touch move. A failing script is
// logged once; one that ran for too long isn't run again.
class LuaLuncher : public ScriptExecutionInterface {
public:
    LuaLuncher();
    ~LuaLuncher() override;

    void setVariables(CVarsContainer* container) override;
    void setup(LuaSetupDelegateInterface* delegate) override;
    bool runFile(const std::string& path, std::string& error) override;
    int run(const std::string& text) override;
    int evaluate(const std::string& text, std::string& result) override;
    int evaluateCondition(const std::string& text, bool& result) override;
    int callFunction(const std::string& name, float& result) override;
    int callFunction(const std::string& name, bool& result) override;
    int callFunction(const std::string& name, std::string& result) override;
    BehaviorResource* loadBehaviorResource(const std::string& file) override;

private:
    bool evaluate(const std::string& text);     // leaves the result on the stack
    int callFunction(const std::string& name);  // likewise

    std::shared_ptr<ScriptState> m_state;  // shared with behaviours, which may live longer
    std::unordered_map<std::string, int> m_chunks;
};

}  // namespace WUX
