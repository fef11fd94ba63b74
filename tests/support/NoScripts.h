#pragma once

#include "ScriptExecutionInterface.h"

// A script host that knows no function and fails at every text; a test overrides what it needs.
struct NoScripts : WUX::ScriptExecutionInterface {
    void setVariables(WUX::CVarsContainer*) override {}
    void setup(WUX::LuaSetupDelegateInterface*) override {}
    bool runFile(const std::string&, std::string&) override { return false; }
    int run(const std::string&) override { return -1; }
    int evaluate(const std::string&, std::string&) override { return -1; }
    int evaluateCondition(const std::string&, bool&) override { return -1; }
    int callFunction(const std::string&, float&) override { return 1; }
    int callFunction(const std::string&, bool&) override { return 1; }
    int callFunction(const std::string&, std::string&) override { return 1; }
    WUX::BehaviorResource* loadBehaviorResource(const std::string&) override { return nullptr; }
};
