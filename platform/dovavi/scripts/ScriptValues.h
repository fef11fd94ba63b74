#pragma once

#include <concepts>
#include <lua.hpp>
#include <string>
#include <utility>
#include <vector>

#include "ValueBags.h"
#include "Values.h"

namespace stage {
class PropertyValue;
}

namespace WUX {

class Behavior;
class ComponentHandle;
class IBehaviorTarget;
class IDressUpCategory;
struct QzTouch;

// How values pass between scripts and the program.

// nil "", true "1", false "0", numbers in fixed notation; "" for what has no text.
void read(lua_State* lua, int index, std::string& text);
void read(lua_State* lua, int index, MapWrapper& map);
void read(lua_State* lua, int index, DoubleMapWrapper& map);
void read(lua_State* lua, int index, ParamsContainer& params);

// A value that the program keeps in the registry of its state.
struct Kept {
    int reference;
};

// A text from content, which scripts get as a number when it is wholly one.
struct NumberOrText {
    const std::string& text;
};

void push(lua_State* lua, std::same_as<bool> auto value) {  // and no pointer in its place
    lua_pushboolean(lua, value);
}
inline void push(lua_State* lua, float value) { lua_pushnumber(lua, value); }
inline void push(lua_State* lua, Kept value) { lua_rawgeti(lua, LUA_REGISTRYINDEX, value.reference); }
void push(lua_State* lua, const std::string& text);
void push(lua_State* lua, NumberOrText value);
void push(lua_State* lua, stage::Point point);       // { x, y }
void push(lua_State* lua, const stage::Rect& rect);  // { x, y, width, height }
void push(lua_State* lua, const QzTouch& touch);     // { location, previous, start, force, maxForce }
void push(lua_State* lua, const std::vector<std::pair<std::string, std::string>>& pairs);  // by name
void push(lua_State* lua, const stage::PropertyValue* value);  // lists and dictionaries as tables
void push(lua_State* lua, const Behavior& behavior);           // what its class made
void push(lua_State* lua, const ComponentHandle& component);
void push(lua_State* lua, IBehaviorTarget* target);
void push(lua_State* lua, IDressUpCategory* category);

template <class T>
void push(lua_State* lua, const std::vector<T>& list) {
    lua_createtable(lua, static_cast<int>(list.size()), 0);
    for (size_t i = 0; i < list.size(); ++i) {
        push(lua, list[i]);
        lua_rawseti(lua, -2, static_cast<int>(i + 1));
    }
}

// An object under the name that scripts know its type by; nil for null and for unknown types. What scripts
// hold of it answers nil after `forgetInScripts`.
void pushObject(lua_State* lua, void* face, const char* type);

}  // namespace WUX
