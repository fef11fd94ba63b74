#pragma once

#include "Journal.h"

// One line to the program log: level (3 trace, 4 info, 6 error), tag, printf format and its arguments, which
// aren't even evaluated while their level is off. Any thread.
#define qzLog(level, ...) (stage::logs(level) ? stage::log(level, __VA_ARGS__) : void())
#define qzPrint(...) qzLog(3, "QZ", __VA_ARGS__)

// Errors are always written, the rest only when switched on.
inline void qzLogEnable(bool on) { stage::setLogLevel(on ? 0 : 5); }
