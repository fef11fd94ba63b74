#pragma once

// For the file that tolua++ generates from ScriptTypes.pkg, and for nothing else.

#include "CMService.h"
#include "ConfigTables.h"
#include "IBehaviorTarget.h"
#include "ScriptState.h"
#include "ScriptTypes.h"
#include "ScriptValues.h"
#include "VarsContainerInterface.h"

using namespace WUX;
using stage::Point, stage::PropertyValue, stage::Rect;
using Strings = std::vector<std::string>;
using Targets = std::vector<IBehaviorTarget*>;
using Categories = std::vector<IDressUpCategory*>;
using Audience = IAudience;
using Text = std::string;  // of any value

namespace {
// A result that belongs to the caller.
template <class T>
void pushNew(lua_State* lua, void* result, const char*) {
    const std::unique_ptr<T> owned(static_cast<T*>(result));
    if (owned)
        push(lua, *owned);
    else
        lua_pushnil(lua);
}

void pushBehavior(lua_State* lua, void* behavior, const char*) {
    if (behavior)
        push(lua, *static_cast<Behavior*>(behavior));
    else
        lua_pushnil(lua);
}

void pushSetting(lua_State* lua, const void* value, const char*) {
    push(lua, static_cast<const PropertyValue*>(value));
}

int isTable(lua_State* lua, int index, const char*, int, tolua_Error* error) {
    *error = {index, 0, "table"};
    return lua_istable(lua, index);
}

int isAnything(lua_State*, int, const char*, int, tolua_Error*) { return 1; }

// The generated code copies the answer at once.
template <class T>
T* to(lua_State* lua, int index, void*) {
    static T value;
    value = {};
    read(lua, index, value);
    return &value;
}

std::string readFile(CMService*, const std::string& name) { return CMService::getFileContent(name); }

// What stays in the program counts against the memory of scripts.
void storeVariable(VarsContainerInterface* variables, lua_State* lua, const Text& name, const Text& value,
                   bool changed) {
    ScriptState::of(lua).store(lua, "vars", name, value.size());
    variables->setVar(name, value, changed);
}

void storeText(PersistencyInterface* texts, lua_State* lua, const Text& key, const Text& value) {
    ScriptState::of(lua).store(lua, "persistency", key, value.size());
    texts->put(key, value);
}

void addScore(ScoresInterface* scores, lua_State* lua, const Text& name, int value) {
    ScriptState::of(lua).store(lua, "scores", name, sizeof value);
    scores->add(name, value);
}

void setScore(ScoresInterface* scores, lua_State* lua, const Text& name, int value) {
    ScriptState::of(lua).store(lua, "scores", name, sizeof value);
    scores->set(name, value);
}

// A wrong argument is the script's error. An object that died meanwhile answers nil.
int refuse(lua_State* lua, const char* message, tolua_Error* error) {
    if (error) tolua_error(lua, message, error);
    lua_pushnil(lua);
    return 1;
}
}  // namespace
#define tolua_error(lua, message, error) return refuse(lua, message, error)
