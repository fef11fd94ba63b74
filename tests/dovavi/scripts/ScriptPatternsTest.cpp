/*
 * Runs the same string.find, match, gsub and gmatch scripts in a LuaLuncher and in a plain Lua
 * state, and expects equal text from both. No results are written down here: the plain Lua is the
 * measure, also for malformed patterns, where both sides must end as "failed". One luncher serves
 * all the scripts, while reference() opens a new state for each, so the scripts keep their values
 * in locals.
 */
#include <gtest/gtest.h>

#include <lua.hpp>

#include "LuaLuncher.h"

namespace {

// Runs the text in an ordinary Lua.
std::string reference(const std::string& script) {
    lua_State* lua = luaL_newstate();
    luaL_openlibs(lua);
    const bool ran = luaL_dostring(lua, script.c_str()) == 0;
    // The length is passed along because results may contain zero bytes. The text is copied before
    // lua_close, which frees the memory it points to.
    const std::string result = ran ? std::string(lua_tostring(lua, -1), lua_objlen(lua, -1)) : "failed";
    lua_close(lua);
    return result;
}

TEST(ScriptPatterns, matchAsInOrdinaryLua) {
    WUX::LuaLuncher luncher;
    for (const std::string call : {
             "find('hello world', 'o w')",
             "find('hello', 'l', -2)",
             "find('hello', 'l', 50)",
             "find('hello', '', 6)",
             "find('a.b', '.', 1, true)",
             "find('a+b', '%+')",
             "find('key = value', '^(%w+)%s*=%s*(%w+)$')",
             "find('', '^$')",
             "match('<dict/>', '<(%/?)([%w:]+)(%/?)>')",
             "match('</key>', '<(%/?)([%w:]+)(%/?)>')",
             "match('  trim me  ', '^%s*(.-)%s*$')",
             "match('2026-12-26', '(%d+)-(%d+)-(%d+)')",
             "match('hello', '()ll()')",
             "match('aaab', 'a-b')",
             "match('aaab', 'a?a?a?a?a?b')",
             "match('x[]]y', '[]]+')",
             "match('a-z', '[a%-]+')",
             "match('a^b', '[%^]')",
             "match('hello', '[^aeiou]+', 2)",
             "match('f(a(b)c)d', '%b()')",
             "match('f(a(b', '%b()')",
             "match('THE (quick) fox', '%f[%a]%a+%f[%A]')",
             "match([['it''s']], [[(['\"]).-%1]])",
             "match('abcabc', '(abc)%1')",
             "match('\\0a\\0', '%z%a%z')",
             "match('hello', 'h(')",
             "match('hello', 'h)')",
             "match('hello', '[a')",
             "match('hello', 'l%')",
             "match('hello', '%1')",
             "match('hello', '%f')",
             "gsub('hello world', 'o', '0')",
             "gsub('hello world', 'o', '0', 1)",
             "gsub('hello', '', '-')",
             "gsub('abc', '%w', '%0%0')",
             "gsub('hello world', '(%w+) (%w+)', '%2 %1')",
             "gsub('hello', 'l', '%1%%')",
             "gsub('hello', 'l', '%2')",
             "gsub('$a $b', '%$(%w+)', {a = 1})",
             "gsub('abc', '%w', function(c) if c ~= 'b' then return c:upper() end end)",
             "gsub('abc', 'b', function() return {} end)",
             "gsub('abc abc', '^a', 'x')",
             "gsub('a,b,,c', ',', ';')",
             "gsub('abc', 'b', true)",
             "gsub('x', '()', '%1')",
         }) {
        // The call's results fill a table whose first five places become text, so that nil can be
        // joined too and the number of results is compared as well. Finding 'o w' in 'hello world'
        // gives 5|7|nil|nil|nil.
        const std::string script = "local results = { string." + call + R"( }
            for i = 1, 5 do results[i] = tostring(results[i]) end
            return table.concat(results, '|'))";
        // A failing script leaves this word in place, which is also what reference() returns for a
        // failure.
        std::string result = "failed";
        luncher.evaluate(script, result);
        EXPECT_EQ(result, reference(script)) << call;
    }
    // The first loop collects a1b2 and passes over c, which has no equals sign. The second matches
    // nothing but positions, so it must step on by itself: 1, 2, 3, 4.
    const std::string words =
        "local all = '' for k, v in ('a=1, b=2,c'):gmatch('(%w+)=(%w*)') do all = all .. k .. v end "
        "for place in ('abc'):gmatch('()') do all = all .. place end return all";
    std::string result;
    luncher.evaluate(words, result);
    EXPECT_EQ(result, reference(words));
}

}  // namespace
