#pragma once

#include <cctype>
#include <string>

// Whether a script has this name as a whole word.
inline bool hasWord(const std::string& text, const std::string& word) {
    const auto isLetter = [&](size_t at) {
        return at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] == '_');
    };
    for (size_t at = 0; !word.empty() && (at = text.find(word, at)) != text.npos; ++at)
        if (!isLetter(at - 1) && !isLetter(at + word.size())) return true;
    return false;
}
