#include "ScriptNatives.h"

#include "CMService.h"
#include "Clock.h"
#include "Random.h"
#include "ScriptState.h"
#include "UserDataService.h"
#include "qzLog.h"

namespace WUX {

namespace {
const char* const savedProperties = "behaviors";  // category of the user data

std::string argument(lua_State* lua, int index) {
    size_t size;
    const char* data = luaL_checklstring(lua, index, &size);
    return {data, size};
}

int answer(lua_State* lua, const std::string& text) {
    lua_pushlstring(lua, text.data(), text.size());
    return 1;
}

int answer(lua_State* lua, double number) {
    lua_pushnumber(lua, number);
    return 1;
}

int loadstring(lua_State* lua) {
    size_t size;
    const char* text = luaL_checklstring(lua, 1, &size);
    ScriptState::of(lua).spend(lua, size);
    if (ScriptState::compile(lua, {text, size}, luaL_optstring(lua, 2, text))) return 1;
    lua_pushnil(lua);
    lua_insert(lua, -2);
    return 2;
}

int rep(lua_State* lua) {
    const std::string part = argument(lua, 1);
    const lua_Number count = luaL_checknumber(lua, 2);
    const lua_Number size = part.size() * count;
    if (!(size >= 1)) return answer(lua, "");
    if (size > ScriptState::maxMemory) return luaL_error(lua, "resulting string too large");
    ScriptState::of(lua).spend(lua, static_cast<size_t>(size) / 16);
    std::string result;
    result.reserve(static_cast<size_t>(size));
    for (size_t i = static_cast<size_t>(count); i > 0; --i) result += part;
    return answer(lua, result);
}

// Lua's own counts its results in an `int`, and writes beyond its stack when that overflows.
int unpack(lua_State* lua) {
    luaL_checktype(lua, 1, LUA_TTABLE);
    const int64_t first = luaL_optint(lua, 2, 1);
    const int64_t count = luaL_optint(lua, 3, lua_objlen(lua, 1)) - first + 1;
    if (count <= 0) return 0;
    if (count > LUAI_MAXCSTACK || !lua_checkstack(lua, int(count)))
        return luaL_error(lua, "too many results to unpack");
    for (int i = 0; i < count; ++i) lua_rawgeti(lua, 1, int(first + i));
    return int(count);
}

// Upvalues: a library function whose work grows with its first argument, and the number of arguments with
// which it doesn't.
int callSized(lua_State* lua) {
    if (lua_gettop(lua) != lua_tointeger(lua, lua_upvalueindex(2))) {
        size_t work = lua_objlen(lua, 1);
        // `table.insert` moves everything down to a position however far below the first.
        if (const int position = static_cast<int>(lua_tointeger(lua, 2)); position < 0) work -= position;
        ScriptState::of(lua).spend(lua, work);
    }
    return lua_tocfunction(lua, lua_upvalueindex(1))(lua);
}

int sized(lua_State* lua) {
    lua_settop(lua, 2);
    lua_pushcclosure(lua, callSized, 2);
    return 1;
}

int log(lua_State* lua) {
    qzLog(3, "Lua", "%s", luaL_checkstring(lua, 1));
    return 0;
}

int readFile(lua_State* lua) { return answer(lua, CMService::getFileContent(argument(lua, 1))); }
int clock(lua_State* lua) { return answer(lua, stage::Clock::monotonic()); }
int now(lua_State* lua) { return answer(lua, stage::Clock::now()); }
int random(lua_State* lua) { return answer(lua, stage::Random::real()); }

int getSaved(lua_State* lua) {
    return answer(lua, UserDataService::instance().get(argument(lua, 1), savedProperties));
}

int putSaved(lua_State* lua) {
    UserDataService& data = UserDataService::instance();
    const std::string key = argument(lua, 1), value = argument(lua, 2);
    ScriptState::of(lua).store(lua, savedProperties, key, value.size());
    if (data.get(key, savedProperties) != value) data.put(key, value, savedProperties);
    return 0;
}
}  // namespace

void pushScriptNatives(lua_State* lua) {
    const luaL_Reg functions[] = {{"loadstring", loadstring}, {"readFile", readFile}, {"rep", rep},
                                  {"unpack", unpack},         {"sized", sized},       {"log", log},
                                  {"clock", clock},           {"now", now},           {"random", random},
                                  {"getSaved", getSaved},     {"putSaved", putSaved}, {nullptr, nullptr}};
    lua_newtable(lua);
    luaL_register(lua, nullptr, functions);
    addScriptPatterns(lua);
}

}  // namespace WUX
