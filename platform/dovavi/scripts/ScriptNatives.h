#pragma once

struct lua_State;

namespace WUX {

// Pushes a table of the functions that host.lua builds the scripts' libraries from.
void pushScriptNatives(lua_State* lua);

// find, match, gmatch and gsub, for that table. Their matching counts as work of the script: with a bad
// pattern it could take years.
void addScriptPatterns(lua_State* lua);

}  // namespace WUX
