#include "ScriptState.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "CMService.h"
#include "CVarsContainer.h"
#include "ScriptNatives.h"
#include "ScriptTypes.h"
#include "qzLog.h"

namespace WUX {

namespace {
constexpr int checkEvery = 1000;  // instructions

constexpr std::string_view hostScript =
#include "host.inc"
    ;

std::vector<ScriptState*>& states() {
    static auto* all = new std::vector<ScriptState*>;  // outlives every static object that scripts have seen
    return *all;
}
}  // namespace

size_t ScriptState::maxWork = 50'000'000;
size_t ScriptState::maxMemory = 128 << 20;

const std::vector<ScriptState*>& ScriptState::all() { return states(); }

ScriptState::ScriptState() : m_lua(lua_newstate(allocate, this)) {
    Visit visit(*this);
    const luaL_Reg libraries[] = {{"", luaopen_base},
                                  {LUA_STRLIBNAME, luaopen_string},
                                  {LUA_TABLIBNAME, luaopen_table},
                                  {LUA_MATHLIBNAME, luaopen_math},
                                  {LUA_OSLIBNAME, luaopen_os}};
    for (const luaL_Reg& library : libraries) {
        lua_pushcfunction(m_lua, library.func);
        lua_pushstring(m_lua, library.name);
        lua_call(m_lua, 1, 0);
    }
    compile(m_lua, hostScript, "@host.lua");
    pushScriptNatives(m_lua);
    lua_pushvalue(m_lua, LUA_REGISTRYINDEX);
    if (!call(2, 2)) report("host.lua");
    m_boxes = luaL_ref(m_lua, LUA_REGISTRYINDEX);
    m_host = luaL_ref(m_lua, LUA_REGISTRYINDEX);

    tolua_tolua_open(m_lua);
    sealTypes();
    pushObject(m_lua, &CMService::instance(), "CMService");
    lua_setglobal(m_lua, "CMService");

    lua_pushvalue(m_lua, LUA_GLOBALSINDEX);
    lua_createtable(m_lua, 0, 2);
    lua_pushcfunction(m_lua, readVariable);
    lua_setfield(m_lua, -2, "__index");
    lua_pushboolean(m_lua, false);
    lua_setfield(m_lua, -2, "__metatable");
    lua_setmetatable(m_lua, -2);

    lua_sethook(m_lua, count, LUA_MASKCOUNT, checkEvery);  // coroutines inherit it
    // In steps of a megabyte. By default collecting falls behind a script that throws long strings away,
    // which would then run out of memory.
    lua_gc(m_lua, LUA_GCSETSTEPMUL, 100'000);
    states().push_back(this);
}

ScriptState::~ScriptState() {
    std::erase(states(), this);
    lua_close(m_lua);
}

ScriptState& ScriptState::of(lua_State* lua) {
    void* self;
    lua_getallocf(lua, &self);
    return *static_cast<ScriptState*>(self);
}

ScriptState::Visit::Visit(ScriptState& state)
    : m_state(state), m_inScript(std::exchange(state.m_inScript, false)), m_top(lua_gettop(state.m_lua)) {
    lua_checkstack(state.m_lua, LUA_MINSTACK);
    if (state.m_visits++ > 0) return;
    state.m_work = 0;
    state.m_nextCheck = checkEvery;
    state.m_began = {};
}

ScriptState::Visit::~Visit() {
    lua_settop(m_state.m_lua, m_top);
    m_state.m_inScript = m_inScript;
    --m_state.m_visits;
}

bool ScriptState::compile(lua_State* lua, std::string_view text, const char* name) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // some editors mark UTF-8 so
    if (text.starts_with(LUA_SIGNATURE[0])) {  // the interpreter trusts precompiled code blindly
        lua_pushfstring(lua, "%s: precompiled scripts are refused", name);
        return false;
    }
    return luaL_loadbuffer(lua, text.data(), text.size(), name) == 0;
}

bool ScriptState::call(int arguments, int results) {
    m_inScript = true;
    const int status = lua_pcall(m_lua, arguments, results, 0);
    m_inScript = false;
    // Else what the script has left behind could keep the next one from running.
    if (status == LUA_ERRMEM) lua_gc(m_lua, LUA_GCCOLLECT, 0);
    return status == 0;
}

void ScriptState::store(lua_State* lua, std::string_view where, std::string_view key, size_t bytes) {
    constexpr size_t perEntry = 256;  // its nodes, here and there
    const std::hash<std::string_view> hash;
    const size_t entry = hash(where) ^ hash(key);
    const auto known = m_entries.find(entry);
    const size_t before = known == m_entries.end() ? 0 : known->second, now = perEntry + key.size() + bytes;
    // No collector frees it: half of the memory stays for the scripts that come later.
    if (now > before && (m_stored + now - before > maxMemory / 2 || m_memory + now - before > maxMemory))
        luaL_error(lua, "not enough memory: scripts have stored too much");
    m_entries[entry] = now;
    m_stored += now - before;
    m_memory += now - before;
    spend(lua, now / 16);
}

void ScriptState::sealTypes() {
    if (!callHost("seal", 0)) report("host.lua");
}

void ScriptState::report(const std::string& script) {
    if (!m_reported.insert(script).second) return;
    const char* message = lua_tostring(m_lua, -1);
    std::string line = script.substr(0, 80) + ": " + (message ? message : "error without a message");
    std::replace_if(
        line.begin(), line.end(), [](unsigned char c) { return c < ' '; }, ' ');
    qzLog(6, "Lua", "%.500s", line.c_str());
}

int ScriptState::readVariable(lua_State* lua) {
    const CVarsContainer* variables = of(lua).variables;
    if (!variables || lua_type(lua, 2) != LUA_TSTRING) return 0;
    size_t size;
    const char* name = lua_tolstring(lua, 2, &size);
    const CVarsContainer::Value* value = variables->find({name, size});
    if (!value) return 0;
    // A fraction is read from its text: 0.1 as a float isn't what a script calls 0.1.
    if (value->isNumber && std::abs(value->number) < 1 << 24 && value->number == std::trunc(value->number))
        lua_pushnumber(lua, value->number);
    else
        push(lua, NumberOrText{value->text});
    return 1;
}

void* ScriptState::allocate(void* self, void* block, size_t oldSize, size_t newSize) {
    auto& state = *static_cast<ScriptState*>(self);
    if (newSize > oldSize && state.m_inScript && state.m_memory + newSize - oldSize > maxMemory)
        return nullptr;
    void* result = nullptr;
    if (newSize == 0)
        std::free(block);
    else if (!(result = std::realloc(block, newSize)))
        return nullptr;
    state.m_memory += newSize - oldSize;
    return result;
}

void ScriptState::count(lua_State* lua, lua_Debug*) {
    ScriptState& state = of(lua);
    const int instructions = lua_gethookcount(lua);
    // After an earlier script was stopped.
    if (instructions == 1 && state.m_nextCheck != 0) lua_sethook(lua, count, LUA_MASKCOUNT, checkEvery);
    state.spend(lua, instructions);
}

void ScriptState::check(lua_State* lua) {
    // Not the engine's clock: it stands still while a script runs.
    const auto now = std::chrono::steady_clock::now();
    if (m_began == decltype(m_began){}) m_began = now;
    if (m_nextCheck != 0 && m_work < maxWork && now - m_began < maxTime) {
        m_nextCheck = m_work + checkEvery;
        return;
    }
    m_nextCheck = 0;
    // A script that catches the error meets it again at its next instruction.
    lua_sethook(lua, count, LUA_MASKCOUNT, 1);
    luaL_where(lua, 0);
    if (!*lua_tostring(lua, -1)) luaL_where(lua, 1);  // in a library function
    lua_pushliteral(lua, "stopped, as it ran for too long");
    lua_concat(lua, 2);
    lua_error(lua);
}

}  // namespace WUX
