/*
 * Feeds scripts to one Lua state that try to run forever, use up memory, overflow the stack, upset
 * the libraries or reach the system. Each attempt has to end as an ordinary failure of run(), and
 * later scripts have to work as before. The limits are static members of ScriptState, so the
 * fixture lowers them for the time of a test and puts them back.
 */
#include <gtest/gtest.h>

#include "CVarsContainer.h"
#include "LuaLuncher.h"
#include "LuaSetupDelegateInterface.h"
#include "ScriptState.h"

using namespace WUX;

namespace {

// Scripts come with downloaded packages. Whatever one does, the program goes on, and so do the other scripts.
struct HostileScripts : testing::Test {
    // Both limits are lowered before the luncher below is built, as members are set up in the
    // order of their declaration.
    const size_t work = std::exchange(ScriptState::maxWork, 1'000'000);
    // That is 4 MiB, which the sizes in the tests are chosen to stay under or exceed.
    const size_t memory = std::exchange(ScriptState::maxMemory, 4 << 20);
    ~HostileScripts() override {
        ScriptState::maxWork = work;
        ScriptState::maxMemory = memory;
    }
    LuaLuncher luncher;
};

// The scripts run one after another in the same luncher, so each also checks that the ones before
// it left the state in order.
TEST_F(HostileScripts, areStopped) {
    for (const std::string script : {
             "while true do end",
             "while true do pcall(function() while true do end end) end",
             "xpcall(error, function() while true do end end)",
             "while true do coroutine.resume(coroutine.create(function() while true do end end)) end",
             "while true do pcall(coroutine.wrap(function() while true do end end)) end",
             "local s = 'x' while true do s = s .. s end",
             "local t = {} while true do t[#t + 1] = ('x'):rep(1e5) .. #t end",
             "while true do pcall(string.rep, 'x', 1e6) end",
             "string.rep('x', 1e10)",
             "local function f() return 1 + f() end f()",
             "local function f() return 1 + coroutine.wrap(f)() end f()",
             "local function f() return ('x'):gsub('x', f) end f()",
             "local t = setmetatable({}, {}) getmetatable(t).__index = function(t, k) return t[k] end return "
             "t.x",
             "return ('a'):rep(50):find(('a?'):rep(50) .. ('a'):rep(50))",
             "return ('a'):rep(1e5):find('.-.-.-b')",
             "return ('x'):rep(1e4):find(('x?'):rep(1e4))",
             "table.insert({}, -2^31, 0)",
             "table.insert({}, 2^31, 0)",
             "local t = {} for i = 1, 1e5 do t[i] = i end while true do table.sort(t) end",
             "return unpack({}, 1, 1e7)",
             "return unpack({}, -2^31, 2^31 - 1)",
             "assert(loadstring(('('):rep(1e5)))",
             "return os.date(('%c'):rep(1e5))",
             "assert(loadstring('\\27Lua'))",
             "local n = 0 assert(load(function() n = n + 1 return n == 1 and '\\27Lua' or nil end))",
             "getmetatable('').__index = nil",
             "setmetatable(_G, {})",
             "setmetatable(CMService, {})",
             "CMService.__gc(1)",
             "CMService.getFileContent(5, 'x')",
             "CMService.getFileContent(_G, 'x')",
             "require 'io'",
         })
        EXPECT_EQ(luncher.run(script), -1) << script;

    std::string result;
    // This call goes through the metatable of strings, which a script above tried to empty. Of the
    // two values that gsub returns, only the first is the result.
    EXPECT_EQ(luncher.evaluate("return ('good'):gsub('oo', 'a')", result), 0);
    EXPECT_EQ(result, "gad");
}

TEST_F(HostileScripts, garbageIsNoMemory) {
    // The strings add up to 5 million bytes, more than the limit, but one at a time is in use.
    // Memory that can be collected must not count, even with 15000 small tables kept besides.
    EXPECT_EQ(luncher.run("kept = {} for i = 1, 1.5e4 do kept[i] = { i } end "
                          "for i = 1, 100 do local s = ('x'):rep(5e4) .. i end"),
              0);
}

// Text stored in variables lies outside the Lua state but has to count as well, or a script could
// fill memory through the program.
TEST_F(HostileScripts, leaveRoomForOthersWhateverTheyStore) {
    struct : LuaSetupDelegateInterface {
        CVarsContainer variables;
        void setup(lua_State* lua) override {
            pushObject(lua, static_cast<VarsContainerInterface*>(&variables), "VarsContainerInterface");
            lua_setglobal(lua, "vars");
        }
    } program;
    luncher.setup(&program);
    // Sixty texts of 100000 bytes would exceed the limit, but each replaces the one before.
    EXPECT_EQ(luncher.run("text = ('x'):rep(1e5) for i = 1, 60 do vars:setVar('same', text) end"), 0);
    // Under different names they add up, and the script is stopped before it reaches the
    // thirtieth.
    EXPECT_EQ(luncher.run("for i = 1, 60 do vars:setVar('other' .. i, text) end"), -1);
    EXPECT_FALSE(program.variables.containsVar("other30"));
    // Setting the large variable to 1 frees its share, so there is room again to join two texts.
    EXPECT_EQ(luncher.run("vars:setVar('same', 1) return #(text .. text)"), 0);
}

TEST_F(HostileScripts, aByteOrderMarkIsNoFaultAndHidesNoPrecompiledCode) {
    EXPECT_EQ(luncher.run("\xEF\xBB\xBFreturn 1"), 0);
    std::string result;
    // The same mark, written as decimal bytes, stands before the first byte of precompiled code.
    // On failure loadstring returns nil and a message, and select picks the message.
    luncher.evaluate("return select(2, loadstring('\\239\\187\\191\\27Lua', 'it'))", result);
    EXPECT_EQ(result, "it: precompiled scripts are refused");
}

TEST_F(HostileScripts, findNoWayOut) {
    std::string result;
    // Collects each forbidden name that it finds. Looking with rawget leaves metatables out, and
    // the empty table stands in where tolua is not there.
    EXPECT_EQ(luncher.evaluate(R"(
        local found = ""
        for _, library in ipairs { _G, package.loaded, package, os, string, tolua or {} } do
            for _, name in ipairs { "io", "debug", "newproxy", "loadlib", "module", "execute", "exit", "getenv",
                                    "remove", "rename", "tmpname", "dump", "cast", "IBehaviorTarget" } do
                if rawget(library, name) then found = found .. name .. " " end
            end
        end
        return found)",
                               result),
              0);
    EXPECT_EQ(result, "");
}

}  // namespace
