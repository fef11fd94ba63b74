#include "WritingSystems.h"

#include <fribidi.h>

#include <algorithm>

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

std::vector<FriBidiCharType> typesOf(std::u32string_view text) {
    std::vector<FriBidiCharType> types;
    for (const char32_t letter : text) types.push_back(fribidi_get_bidi_type(letter));
    return types;
}
}  // namespace

bool runsLeft(const char* script) { return script[0] == 'A' || script[0] == 'H'; }

bool beginsLeftward(std::u32string_view text) {
    return fribidi_get_par_direction(typesOf(text).data(), int(text.size())) == FRIBIDI_PAR_RTL;
}

std::vector<Direction> directionsOf(std::u32string_view line, bool textRunsLeft) {
    const std::vector<FriBidiCharType> types = typesOf(line);
    std::vector<FriBidiBracketType> brackets;
    for (const char32_t letter : line) brackets.push_back(fribidi_get_bracket(letter));
    std::vector<FriBidiLevel> levels(line.size());
    FriBidiParType base = textRunsLeft ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), int(line.size()), &base,
                                             levels.data()))
        std::ranges::fill(levels, 0);

    std::vector<Direction> result;
    const char* leftward = "Hebr";  // signs that run to the left join the letters before them
    for (size_t i = 0; i < line.size(); ++i) {
        const char* script = scriptOf(line[i]);
        if (runsLeft(script)) leftward = script;
        result.push_back({levels[i], levels[i] % 2 ? leftward : runsLeft(script) ? "Latn" : script});
    }
    return result;
}

}  // namespace stage
