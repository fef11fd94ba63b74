/*
 * Both functions go through the text once, from left to right; an empty text splits into no parts
 * at all.
 */
#include "Texts.h"

#include <sstream>

std::vector<std::string> qzUtils::splitDelimitedText(const std::string& text, char delimiter) {
    std::vector<std::string> parts;
    std::istringstream rest(text);
    for (std::string part; std::getline(rest, part, delimiter);) parts.push_back(part);
    return parts;
}

std::string qzUtils::findReplace(std::string text, const std::string& search,
                                 const std::string& replacement) {
    // An empty search would be found again and again without end, so it leaves the text alone.
    for (size_t at = 0; !search.empty() && (at = text.find(search, at)) != text.npos;
         at += replacement.size())
        text.replace(at, search.size(), replacement);
    return text;
}
