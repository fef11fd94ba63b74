#pragma once

#include <string>
#include <vector>

namespace stage {

// The systems of writing, by their four-letter codes: letters of one script are joined by its own rules.

bool runsLeft(const char* script);  // Hebrew and Arabic

// The script that decides where a text begins: that of its first letter, apart from signs and numbers.
const char* leadingScript(std::u32string_view text);

// The script of each letter of a line. Blanks and signs between letters that run to the left do so, too;
// where the neighbours disagree, the leading script decides.
std::vector<const char*> scriptsOf(std::u32string_view line, const char* leading);

}  // namespace stage
