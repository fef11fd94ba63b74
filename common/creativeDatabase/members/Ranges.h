#pragma once

#include <string>
#include <vector>

// Lists of numbers and names as content writes them: "2,5-7,door" is 2, 5, 6, 7 and door. The first gap
// between two commas ends them.
namespace qzUtils {

std::vector<std::string> getVectorFromRange(const std::string& text);  // the first 10,000
std::vector<float> getFloatsFromRange(const std::string& text);        // single numbers only
bool isInRange(const std::string& text, int number);

}  // namespace qzUtils
