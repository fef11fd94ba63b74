#pragma once

#include <string>
#include <vector>

namespace qzUtils {

// What content means by "2,5-7,door": 2, 5, 6, 7 and door. The first gap between two commas ends it.
std::vector<std::string> getVectorFromRange(const std::string& text);

}  // namespace qzUtils
