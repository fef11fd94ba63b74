#pragma once

struct lua_State;

namespace WUX {

// Adds to a new script state what scripts shall find there: globals, types of its own.
class LuaSetupDelegateInterface {
public:
    virtual ~LuaSetupDelegateInterface() = default;
    virtual void setup(lua_State* state) = 0;
};

}  // namespace WUX
