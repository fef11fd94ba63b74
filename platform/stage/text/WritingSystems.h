#pragma once

#include <string>
#include <vector>

namespace stage {

// The systems of writing, by their four-letter codes: letters of one script are joined by its own rules.

bool runsLeft(const char* script);              // Hebrew and Arabic
bool beginsLeftward(std::u32string_view text);  // by its first letter, apart from signs and numbers

// What Unicode's bidirectional algorithm says of a letter: odd levels run to the left, and a higher level is
// a phrase inside a lower one. The script is one that runs that way.
struct Direction {
    int level;
    const char* script;
};
std::vector<Direction> directionsOf(std::u32string_view line, bool textRunsLeft);

}  // namespace stage
