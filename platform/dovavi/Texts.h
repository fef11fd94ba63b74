#pragma once

#include <string>
#include <vector>

namespace qzUtils {

// "a,,b" are three parts, blanks included. A delimiter at the very end adds none.
std::vector<std::string> splitDelimitedText(const std::string& text, char delimiter = ',');

// What was put in isn't searched again: "aaa" with "aa" replaced by "b" is "ba".
std::string findReplace(std::string text, const std::string& search, const std::string& replacement);

}  // namespace qzUtils
