#pragma once

#include "NameTable.h"

// What makes a group of actions run ("qzTrigger").
inline constexpr FlagNames CTriggerFlagsData{{
    {"automatic", 1},
    {"notification", 2},
    {"onTouchesEnded", 4},
    {"onTouchesBegan", 8},
    {"onTouchesMoved", 16},
    {"onMenuSelected", 32},
    {"onTap", 64},
    {"onTouchesCanceled", 128},
    {"doNothing", 256},
}};

// What a gesture action listens to ("qzGestureType").
inline constexpr FlagNames CGesturesData{{{"pan", 1}, {"tap", 2}, {"pinch", 4}, {"rotate", 8}}};
