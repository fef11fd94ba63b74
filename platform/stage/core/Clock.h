#pragma once

#include <ctime>
#include <optional>

namespace stage {

// The only source of time of layer and player. In a window it follows the computer; headless it stands
// still and is moved on by whole steps, so that a run repeats exactly.
class Clock {
public:
    static double now();        // seconds since 1970, with microseconds
    static double monotonic();  // seconds since the start of the run, never set back
    static std::tm localTime();

    // From here on time moves only by `advance`.
    static void startAt(double secondsSince1970);
    static void advance(double seconds);
    static bool standsStill();  // between two steps
    // From here on time passes by itself, beginning with the given or else the present time.
    static void followComputer(std::optional<double> secondsSince1970 = {});
};

// Whether a time has come: within a microsecond, and within what millions of frames add in rounding.
inline bool reached(double now, double due) { return now >= due - 1e-6 - due * 1e-9; }

}  // namespace stage
