/*
 * Cuts a text at its commas and hands each piece to one of three readings: as texts, as floats, or
 * as a test for one number. The pieces end at the first empty one, so "2,,5" is just 2.
 */
#include "Ranges.h"

#include <algorithm>
#include <cstdio>

#include "Numbers.h"

namespace {
constexpr size_t mostValues = 10000;

template <class Take>
void eachPiece(const std::string& text, const Take& take) {
    for (size_t start = 0, end; start < text.size() && text[start] != ','; start = end + 1) {
        // Without a further comma `end` is the size, and `start` then lies beyond it, which ends
        // the loop.
        end = std::min(text.find(',', start), text.size());
        take(text.substr(start, end - start));
    }
}

// "5-7", or a single number.
std::pair<int, int> bounds(const std::string& piece) {
    int first = 0, last = 0;
    std::sscanf(piece.c_str(), "%d-%d", &first, &last);
    return {first, piece.find('-') == std::string::npos ? first : last};
}
}  // namespace

std::vector<std::string> qzUtils::getVectorFromRange(const std::string& text) {
    std::vector<std::string> values;
    eachPiece(text, [&](const std::string& piece) {
        int first = 0, last = 0, end = 0;
        // "%n" tells how far the scan came, so "5-7a" stays a name.
        if (std::sscanf(piece.c_str(), "%d-%d %n", &first, &last, &end) != 2 || size_t(end) != piece.size())
            return values.push_back(piece);  // a name, as "red-hat"
        // Counts in a wider type, as an int would overflow after INT_MAX. "7-5" adds nothing.
        for (long long value = first; value <= last && values.size() < mostValues; ++value)
            values.push_back(std::to_string(value));
    });
    return values;
}

std::vector<float> qzUtils::getFloatsFromRange(const std::string& text) {
    std::vector<float> values;
    // Each piece gets its own entry, so positions match those in the text.
    eachPiece(text, [&](const std::string& piece) { stage::leadingNumber(piece, values.emplace_back(0.f)); });
    return values;
}

bool qzUtils::isInRange(const std::string& text, int number) {
    bool found = false;
    eachPiece(text, [&](const std::string& piece) {
        const auto [first, last] = bounds(piece);
        found |= number >= first && number <= last;
    });
    return found;
}
