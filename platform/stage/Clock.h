#pragma once

#include <ctime>

namespace stage {

// The only source of time of layer and player. In a window it follows the computer; headless it stands
// still and is moved on by whole steps, so that a run repeats exactly.
class Clock {
public:
    static double now();        // seconds since 1970, with microseconds
    static double monotonic();  // seconds, never set back
    static std::tm localTime();

    // From here on time moves only by `advance`.
    static void startAt(double secondsSince1970);
    static void advance(double seconds);
    static void followComputer();
};

// Whether a time has come: within a microsecond, and within what millions of frames add in rounding.
inline bool reached(double now, double due) { return now >= due - 1e-6 - due * 1e-9; }

}  // namespace stage
