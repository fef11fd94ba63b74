#include "LuaLuncher.h"

#include "BehaviorResource.h"
#include "CMService.h"
#include "LuaSetupDelegateInterface.h"
#include "ScriptPlaces.h"
#include "ScriptState.h"

namespace WUX {

namespace {
// As the texts "", "0" and "false" would read, without making them.
bool isTrue(lua_State* lua) {
    switch (lua_type(lua, -1)) {
        case LUA_TBOOLEAN:
            return lua_toboolean(lua, -1);
        case LUA_TNUMBER:
            return lua_tonumber(lua, -1) != 0;
        case LUA_TSTRING: {
            const std::string_view text = lua_tostring(lua, -1);
            return !text.empty() && text != "0" && text != "false";
        }
        default:
            return false;
    }
}

// With empty lines before it, Lua counts the lines of a script as those of its file.
bool compileInPlace(lua_State* lua, const std::string& text) {
    const ScriptPlace* place = ScriptPlace::of(text);
    if (!place) return ScriptState::compile(lua, text, "=script");
    return ScriptState::compile(lua, std::string(std::max(place->line - 1, 0), '\n') + text,
                                ("@" + place->file).c_str());
}
}  // namespace

LuaLuncher::LuaLuncher() : m_state(std::make_shared<ScriptState>()) {}
LuaLuncher::~LuaLuncher() = default;

void LuaLuncher::setVariables(CVarsContainer* container) { m_state->variables = container; }

void LuaLuncher::setup(LuaSetupDelegateInterface* delegate) {
    ScriptState::Visit visit(*m_state);
    const auto call = [](lua_State* lua) {
        static_cast<LuaSetupDelegateInterface*>(lua_touserdata(lua, 1))->setup(lua);
        return 0;
    };
    if (lua_cpcall(m_state->lua(), call, delegate) != 0) m_state->report("setup");
    m_state->sealTypes();
}

bool LuaLuncher::runFile(const std::string& path, std::string& error) {
    const std::string text = CMService::getFileContent(path);
    ScriptState::Visit visit(*m_state);
    if (text.empty() && !CMService::checkFileExistence(path))
        error = "cannot read " + path;
    else if (!ScriptState::compile(m_state->lua(), text, ("@" + path).c_str()) || !m_state->call(0, 0))
        read(m_state->lua(), -1, error);
    else
        return true;
    return false;
}

bool LuaLuncher::evaluate(const std::string& text) {
    lua_State* lua = m_state->lua();
    const auto [entry, isNew] = m_chunks.try_emplace(text, LUA_NOREF);
    int& chunk = entry->second;
    if (isNew) {
        if (compileInPlace(lua, text))
            chunk = luaL_ref(lua, LUA_REGISTRYINDEX);
        else
            m_state->report(text);
    }
    if (chunk == LUA_NOREF) return false;

    lua_rawgeti(lua, LUA_REGISTRYINDEX, chunk);
    if (m_state->call(0, 1)) return true;
    m_state->report(text);
    if (m_state->ranTooLong()) luaL_unref(lua, LUA_REGISTRYINDEX, std::exchange(chunk, LUA_NOREF));
    return false;
}

int LuaLuncher::run(const std::string& text) {
    ScriptState::Visit visit(*m_state);
    return evaluate(text) ? 0 : -1;
}

int LuaLuncher::evaluate(const std::string& text, std::string& result) {
    ScriptState::Visit visit(*m_state);
    if (!evaluate(text)) return -1;
    read(m_state->lua(), -1, result);
    return 0;
}

int LuaLuncher::evaluateCondition(const std::string& text, bool& result) {
    ScriptState::Visit visit(*m_state);
    const bool ran = evaluate(text);
    result = ran && isTrue(m_state->lua());
    return ran ? 0 : -1;
}

int LuaLuncher::callFunction(const std::string& name) {
    lua_State* lua = m_state->lua();
    push(lua, name);
    lua_rawget(lua, LUA_GLOBALSINDEX);
    if (!lua_isfunction(lua, -1)) return 1;
    if (m_state->call(0, 1)) return 0;
    m_state->report(name);
    return -1;
}

int LuaLuncher::callFunction(const std::string& name, float& result) {
    ScriptState::Visit visit(*m_state);
    if (const int failure = callFunction(name)) return failure;
    if (!lua_isnumber(m_state->lua(), -1)) return -1;
    result = static_cast<float>(lua_tonumber(m_state->lua(), -1));
    return 0;
}

int LuaLuncher::callFunction(const std::string& name, bool& result) {
    ScriptState::Visit visit(*m_state);
    if (const int failure = callFunction(name)) return failure;
    if (!lua_isboolean(m_state->lua(), -1)) return -1;
    result = lua_toboolean(m_state->lua(), -1);
    return 0;
}

int LuaLuncher::callFunction(const std::string& name, std::string& result) {
    ScriptState::Visit visit(*m_state);
    if (const int failure = callFunction(name)) return failure;
    if (!lua_isstring(m_state->lua(), -1)) return -1;
    read(m_state->lua(), -1, result);
    return 0;
}

BehaviorResource* LuaLuncher::loadBehaviorResource(const std::string& file) {
    return BehaviorResource::load(m_state, file).release();
}

}  // namespace WUX
