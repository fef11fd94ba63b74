#pragma once

#include <algorithm>
#include <string_view>

// Calls `use` with each word of the text; blanks separate them.
template <class Use>
constexpr void forEachWord(std::string_view text, Use use) {
    while (!text.empty()) {
        const size_t end = std::min(text.find(' '), text.size());
        if (end > 0) use(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}
