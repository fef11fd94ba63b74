#include "WritingSystems.h"

#include <algorithm>
#include <iterator>

namespace stage {

namespace {
constexpr struct {
    char32_t first, last;
    const char* script;
} blocks[] = {
    {0x590, 0x5FF, "Hebr"}, {0x600, 0x6FF, "Arab"},   {0x750, 0x77F, "Arab"},   {0x8A0, 0x8FF, "Arab"},
    {0x900, 0x97F, "Deva"}, {0x980, 0x9FF, "Beng"},   {0xA00, 0xA7F, "Guru"},   {0xA80, 0xAFF, "Gujr"},
    {0xB00, 0xB7F, "Orya"}, {0xB80, 0xBFF, "Taml"},   {0xC00, 0xC7F, "Telu"},   {0xC80, 0xCFF, "Knda"},
    {0xD00, 0xD7F, "Mlym"}, {0xD80, 0xDFF, "Sinh"},   {0xE00, 0xE7F, "Thai"},   {0xE80, 0xEFF, "Laoo"},
    {0xF00, 0xFFF, "Tibt"}, {0xFB1D, 0xFB4F, "Hebr"}, {0xFB50, 0xFDFF, "Arab"}, {0xFE70, 0xFEFF, "Arab"}};

const char* scriptOf(char32_t letter) {
    for (const auto& block : blocks)
        if (letter >= block.first && letter <= block.last) return block.script;
    return "Latn";
}

bool isNumber(char32_t letter) { return letter >= '0' && letter <= '9'; }

bool isSign(char32_t letter) {
    if (letter < 0x80) return !isNumber(letter) && !((letter | 0x20) >= 'a' && (letter | 0x20) <= 'z');
    return letter < 0xC0 || letter == 0xD7 || letter == 0xF7 || (letter >= 0x2000 && letter < 0x2C00);
}
}  // namespace

bool runsLeft(const char* script) { return script[0] == 'A' || script[0] == 'H'; }

const char* leadingScript(std::u32string_view text) {
    const auto first = std::find_if(text.begin(), text.end(),
                                    [](char32_t letter) { return !isSign(letter) && !isNumber(letter); });
    return first == text.end() ? "Latn" : scriptOf(*first);
}

std::vector<const char*> scriptsOf(std::u32string_view line, const char* leading) {
    std::vector<const char*> result;
    for (const char32_t letter : line) result.push_back(scriptOf(letter));
    const char* before = leading;
    for (size_t i = 0; i < line.size(); ++i) {
        if (!isSign(line[i])) {
            before = result[i];
            continue;
        }
        const auto next = std::find_if_not(line.begin() + static_cast<ptrdiff_t>(i), line.end(), isSign);
        const char* after = next == line.end() ? leading : scriptOf(*next);
        const bool agree = runsLeft(before) == runsLeft(after) || runsLeft(before) == runsLeft(leading);
        const char* around = agree ? before : after;
        if (runsLeft(around)) result[i] = around;
    }
    return result;
}

}  // namespace stage
