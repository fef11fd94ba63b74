/*
 * Turns Lua values into the program's texts and maps, and the program's values into Lua ones. Each
 * `read` leaves the stack as it found it, and each `push` adds exactly one value, so that
 * containers can nest them. Objects travel as userdata boxes that hold one pointer: `pushObject`
 * looks a box up by the object's address in a table that the ScriptState refers to, and
 * `forgetInScripts` empties it in each state that has one.
 */
#include "ScriptValues.h"

#include <charconv>

#include "Behavior.h"
#include "ComponentHandle.h"
#include "Numbers.h"
#include "PropertyList.h"
#include "QzTouch.h"
#include "ScriptState.h"

namespace WUX {

void read(lua_State* lua, int index, std::string& text) {
    switch (lua_type(lua, index)) {
        case LUA_TBOOLEAN:
            text = lua_toboolean(lua, index) ? "1" : "0";
            break;
        case LUA_TNUMBER: {
            // As many digits as Lua itself shows: 0.1 + 0.2 is 0.3 on a label.
            char digits[32];
            double number = lua_tonumber(lua, index);
            const auto end =
                std::to_chars(digits, std::end(digits), number, std::chars_format::general, 14).ptr;
            // Reading the digits back gives the rounded number: 0.30000000000000004 is written as
            // "0.3", and `number` becomes 0.3 before it turns into text.
            stage::readNumber({digits, end}, number);
            text = stage::text(number);
            break;
        }
        case LUA_TSTRING: {
            size_t size;
            const char* data = lua_tolstring(lua, index, &size);
            text.assign(data, size);
            break;
        }
        default:
            text.clear();
    }
}

namespace {
// Calls the function with each key of a table; its value is on top of the stack.
template <class F>
void forEach(lua_State* lua, int index, F&& function) {
    luaL_checkstack(lua, 4, "table too deep");
    // A copy on top, so that a relative index such as -1 is resolved once, before keys and values
    // shift the stack. It must be a table: lua_next doesn't check.
    lua_pushvalue(lua, index);
    for (lua_pushnil(lua); lua_next(lua, -2); lua_pop(lua, 1)) {
        std::string key;
        // `read` takes a number key with lua_tonumber. Calling lua_tolstring on it would turn the
        // key itself into a string and confuse lua_next.
        read(lua, -2, key);
        function(key);
    }
    lua_pop(lua, 1);
}

MapWrapper::Map readMap(lua_State* lua, int index) {
    MapWrapper::Map map;
    // Keys 1 and "1" both become "1"; the one visited last wins, and Lua leaves the order open. A
    // nested table becomes "".
    forEach(lua, index, [&](const std::string& key) { read(lua, -1, map[key]); });
    return map;
}
}  // namespace

void read(lua_State* lua, int index, MapWrapper& map) { map = readMap(lua, index); }

void read(lua_State* lua, int index, DoubleMapWrapper& map) {
    MapWrapper::Map texts;
    DoubleMapWrapper::DoubleMap attributes;
    forEach(lua, index, [&](const std::string& key) {
        if (lua_istable(lua, -1))
            attributes[key] = readMap(lua, -1);
        else
            read(lua, -1, texts[key]);
    });
    map = {std::move(texts), std::move(attributes)};
}

void read(lua_State* lua, int index, ParamsContainer& params) {
    // Each value is popped before the next access, which keeps a relative index valid. A nil
    // within the length is added as "", so later values keep their places.
    for (int i = 1, last = static_cast<int>(lua_objlen(lua, index)); i <= last; ++i) {
        std::string text;
        lua_rawgeti(lua, index, i);
        read(lua, -1, text);
        lua_pop(lua, 1);
        params.add(std::move(text));
    }
}

void push(lua_State* lua, const std::string& text) { lua_pushlstring(lua, text.data(), text.size()); }

void push(lua_State* lua, NumberOrText value) {
    double number;
    if (stage::readNumber(value.text, number))
        lua_pushnumber(lua, number);
    else
        push(lua, value.text);
}

namespace {
void setField(lua_State* lua, const char* name, lua_Number value) {
    lua_pushnumber(lua, value);
    lua_setfield(lua, -2, name);
}
}  // namespace

void push(lua_State* lua, stage::Point point) {
    lua_createtable(lua, 0, 2);
    setField(lua, "x", point.x);
    setField(lua, "y", point.y);
}

void push(lua_State* lua, const stage::Rect& rect) {
    lua_createtable(lua, 0, 4);
    setField(lua, "x", rect.x);
    setField(lua, "y", rect.y);
    setField(lua, "width", rect.width);
    setField(lua, "height", rect.height);
}

void push(lua_State* lua, const QzTouch& touch) {
    lua_createtable(lua, 0, 5);
    push(lua, touch.location);
    lua_setfield(lua, -2, "location");
    push(lua, touch.previous);
    lua_setfield(lua, -2, "previous");
    push(lua, touch.start);
    lua_setfield(lua, -2, "start");
    setField(lua, "force", touch.force);
    setField(lua, "maxForce", touch.maxForce);
}

void push(lua_State* lua, const std::vector<std::pair<std::string, std::string>>& pairs) {
    lua_createtable(lua, 0, static_cast<int>(pairs.size()));
    for (const auto& [name, value] : pairs) {
        push(lua, name);
        push(lua, value);
        lua_rawset(lua, -3);
    }
}

void push(lua_State* lua, const stage::PropertyValue* value) {
    using Type = stage::PropertyValue::Type;
    if (!value) return lua_pushnil(lua);
    // Each level of nesting keeps its table on the stack while it goes deeper, so every level asks
    // for room anew.
    luaL_checkstack(lua, 4, "list too deep");
    if (value->type() == Type::dictionary) {
        lua_newtable(lua);
        for (const auto& [key, item] : static_cast<const stage::Dictionary&>(*value)) {
            push(lua, key);
            push(lua, item.get());
            lua_rawset(lua, -3);
        }
    } else if (value->type() == Type::array) {
        lua_newtable(lua);
        int place = 0;
        for (const auto& item : static_cast<const stage::PropertyArray&>(*value)) {
            // An item that is null leaves a hole, but still uses up its index.
            push(lua, item.get());
            lua_rawseti(lua, -2, ++place);
        }
    } else {
        const auto& text = static_cast<const stage::PropertyText&>(*value);
        if (value->type() == Type::boolean)
            push(lua, text.boolean());
        else
            push(lua, NumberOrText{text.text()});
    }
}

void push(lua_State* lua, const Behavior& behavior) { push(lua, Kept{behavior.instance()}); }

void push(lua_State* lua, const ComponentHandle& component) {
    pushObject(lua, component.face(), component.type());
}

void push(lua_State* lua, IBehaviorTarget* target) { pushObject(lua, target, "IBehaviorTarget"); }
void push(lua_State* lua, IDressUpCategory* category) { pushObject(lua, category, "IDressUpCategory"); }

// From `metatable` up, the stack holds the type's metatable, the table of boxes, then the box. A
// box found there is reused when its metatable fits, so that an object pushed twice under one type
// is the same value to a script; otherwise a new box takes over the entry.
void pushObject(lua_State* lua, void* face, const char* type) {
    luaL_getmetatable(lua, type);
    const int metatable = lua_gettop(lua), boxes = metatable + 1;
    if (!face || !lua_istable(lua, metatable)) {
        lua_pop(lua, 1);
        lua_pushnil(lua);
        return;
    }
    lua_rawgeti(lua, LUA_REGISTRYINDEX, ScriptState::of(lua).boxes());
    lua_pushlightuserdata(lua, face);
    lua_rawget(lua, boxes);
    if (!lua_getmetatable(lua, -1) || !lua_rawequal(lua, -1, metatable)) {
        lua_settop(lua, boxes);
        *static_cast<void**>(lua_newuserdata(lua, sizeof face)) = face;
        lua_pushvalue(lua, metatable);
        lua_setmetatable(lua, -2);
        lua_pushlightuserdata(lua, face);
        lua_pushvalue(lua, -2);
        lua_rawset(lua, boxes);
    }
    // Drops what lies above the box, moves the box into the metatable's slot and cuts off the
    // rest, which leaves one new value.
    lua_settop(lua, boxes + 1);
    lua_replace(lua, metatable);
    lua_settop(lua, metatable);
}

void forgetInScripts(void* face) {
    for (ScriptState* state : ScriptState::all()) {
        // Restores the stack at the end of each turn, also after `continue`.
        ScriptState::Visit visit(*state);
        lua_State* lua = state->lua();
        lua_rawgeti(lua, LUA_REGISTRYINDEX, state->boxes());
        lua_pushlightuserdata(lua, face);
        lua_rawget(lua, -2);
        // Scripts share the userdata itself, so emptying it reaches the copies they have put into
        // variables and tables.
        if (!lua_isuserdata(lua, -1)) continue;
        *static_cast<void**>(lua_touserdata(lua, -1)) = nullptr;
        lua_pushlightuserdata(lua, face);  // another object may be born there
        lua_pushnil(lua);
        lua_rawset(lua, -4);
    }
}

}  // namespace WUX
