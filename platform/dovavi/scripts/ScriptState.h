#pragma once

#include <chrono>
#include <lua.hpp>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "ScriptValues.h"

namespace WUX {

class CVarsContainer;

// One Lua state, and what keeps the program safe from its scripts, which come with downloaded packages: only
// libraries that lead nowhere (see host.lua), no precompiled code, limits on work and memory.
//
// We link the C++ build of Lua: its errors travel as exceptions, so objects in functions called by scripts
// are destroyed as anywhere else.
class ScriptState {
public:
    static size_t maxWork;  // instructions, or steps of library functions
    static size_t maxMemory;
    static constexpr auto maxTime = std::chrono::seconds(10);

    ScriptState();
    ~ScriptState();
    ScriptState(const ScriptState&) = delete;
    ScriptState& operator=(const ScriptState&) = delete;

    static ScriptState& of(lua_State* lua);  // the state itself or one of its coroutines
    static const std::vector<ScriptState*>& all();
    lua_State* lua() const { return m_lua; }

    CVarsContainer* variables = nullptr;  // read as globals; not owned

    // The program at work on the state, until the end of the scope; then the stack is as it was. The
    // outermost visit gives scripts new limits, which never bind the program's own work between two calls.
    class Visit {
    public:
        explicit Visit(ScriptState& state);
        ~Visit();
        Visit(const Visit&) = delete;
        Visit& operator=(const Visit&) = delete;

    private:
        ScriptState& m_state;
        const bool m_inScript;
        const int m_top;
    };

    // These need a visit. They leave results on the stack, or the message of what failed.
    // Name: "@" and a file, or "=" and what messages shall call the text.
    static bool compile(lua_State* lua, std::string_view text, const char* name);
    bool call(int arguments, int results);
    template <class... Arguments>
    bool callHost(const char* function, int results, const Arguments&... arguments) {
        const int before = lua_gettop(m_lua);
        lua_rawgeti(m_lua, LUA_REGISTRYINDEX, m_host);
        lua_getfield(m_lua, -1, function);
        lua_replace(m_lua, -2);
        (push(m_lua, arguments), ...);
        return call(lua_gettop(m_lua) - before - 1, results);
    }
    void sealTypes();                      // after types were opened: see host.lua
    int boxes() const { return m_boxes; }  // registry reference of the objects that scripts hold
    // Logs the message on the stack, once for each script.
    void report(const std::string& script);

    // Library functions work between two instructions, where the count doesn't see them: they say themselves
    // what they do. Ends the script when it has used up its limits.
    void spend(lua_State* lua, size_t work) {
        m_work += work;
        if (m_work >= m_nextCheck) check(lua);
    }
    // What a script is about to store in the program, in place of what it stored under this key, counts as
    // its memory. Ends the script when that is too much.
    void store(lua_State* lua, std::string_view where, std::string_view key, size_t bytes);
    // Whether the script that just failed had used up its limits by itself, not as part of another one.
    bool ranTooLong() const { return m_nextCheck == 0 && m_visits == 1; }

private:
    static void* allocate(void* self, void* block, size_t oldSize, size_t newSize);
    static void count(lua_State* lua, lua_Debug*);
    static int readVariable(lua_State* lua);
    void check(lua_State* lua);

    int m_host = LUA_NOREF, m_boxes = LUA_NOREF;  // what host.lua returned
    int m_visits = 0;
    bool m_inScript = false;
    size_t m_memory = 0, m_work = 0;
    size_t m_stored = 0;                           // part of the memory
    std::unordered_map<size_t, size_t> m_entries;  // its bytes, by the hash of place and key
    size_t m_nextCheck = 0;                        // of the work; 0 = the limits are used up
    std::chrono::steady_clock::time_point m_began;
    std::unordered_set<std::string> m_reported;
    lua_State* m_lua;  // last, as making it allocates
};

}  // namespace WUX
