#pragma once

#include <string>
#include <string_view>

namespace stage {

// Text as whole characters. Broken sequences become replacement signs, one per wrong byte.
std::u32string fromUtf8(std::string_view text);
size_t brokenUtf8(std::string_view text);  // where the first such byte is; npos = nowhere
std::string toUtf8(std::u32string_view text);

}  // namespace stage
