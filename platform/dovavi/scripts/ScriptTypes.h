#pragma once

#include <tolua++.h>

// The types that scripts know: see ScriptTypes.pkg. Every new state has them; opening them again is harmless.
TOLUA_API int tolua_tolua_open(lua_State* lua);
