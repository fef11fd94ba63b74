#include "TextBlock.h"

#include <algorithm>
#include <cmath>

#include "Font.h"
#include "Journal.h"
#include "Utf8.h"
#include "WritingSystems.h"

namespace stage {

namespace {
// Chinese, Japanese and Korean lines may break at every letter.
bool breaksAnywhere(char32_t letter) { return letter >= 0x2E80 && letter < 0xFE00; }
}  // namespace

TextBlock::TextBlock(const std::string& text, const std::string& fontName, float fontSize, float width)
    : m_font(Font::named(fontName)),
      m_rest(Font::withMostLetters(fontName)),
      m_fontSize(fontSize > 0 ? fontSize : 0) {
    if (text.empty()) return;
    std::u32string letters = fromUtf8(text);
    std::replace(letters.begin(), letters.end(), U'\t', U' ');
    std::erase_if(letters, [](char32_t letter) { return letter < ' ' && letter != '\n'; });
    m_runsLeft = beginsLeftward(letters);
    for (size_t start = 0, end; start <= letters.size(); start = end + 1) {
        end = std::min(letters.find(U'\n', start), letters.size());
        breakLines(std::u32string_view(letters).substr(start, end - start), width);
    }
    for (const auto& line : m_lines) m_size.width = std::max(m_size.width, this->width(line));
    m_size.height = static_cast<float>(m_lines.size()) * m_font.lineHeight(m_fontSize);
}

void TextBlock::breakLines(std::u32string_view rest, float most) {
    const auto fits = [&](size_t end) {
        while (end > 0 && rest[end - 1] == ' ') --end;  // a blank at the end of a line takes no room
        return width(rest.substr(0, end)) <= most;
    };
    while (most > 0 && !fits(rest.size())) {
        size_t end = 0;
        for (size_t i = 1; i < rest.size(); ++i) {
            const bool mayBreak = (rest[i - 1] == ' ' && rest[i] != ' ') || breaksAnywhere(rest[i]);
            if (!mayBreak) continue;
            if (!fits(i)) break;
            end = i;
        }
        if (end == 0)  // a word wider than the line
            for (end = 1; end < rest.size() && fits(end + 1);) ++end;
        size_t drawn = end;
        while (drawn > 0 && rest[drawn - 1] == ' ') --drawn;
        m_lines.emplace_back(rest.substr(0, drawn));
        rest.remove_prefix(end);
    }
    m_lines.emplace_back(rest);
}

std::vector<TextBlock::Run> TextBlock::runs(std::u32string_view line) const {
    std::vector<Run> result;
    const std::vector<Direction> directions = directionsOf(line, m_runsLeft);
    int highest = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        const char32_t letter = line[i];
        const bool blank = letter == ' ' || (letter >= 0x200B && letter <= 0x200F);  // or without width
        Font* font = m_font.has(letter) || !m_rest.has(letter) ? &m_font : &m_rest;
        const Run* last = result.empty() ? nullptr : &result.back();
        const auto [level, script] = directions[i];
        const bool joins =
            last && last->level == level && (blank || (last->font == font && last->script == script));
        if (!joins) result.push_back({font, script, level, ""});
        result.back().text += toUtf8({&letter, 1});
        highest = std::max(highest, level);
    }
    // As they stand on the page: each phrase is reversed, from the innermost ones outwards.
    for (int level = highest; level > 0; --level) {
        const auto isInside = [&](const Run& run) { return run.level >= level; };
        for (auto first = result.begin(), end = first; end != result.end(); std::reverse(first, end)) {
            first = std::find_if(end, result.end(), isInside);
            end = std::find_if_not(first, result.end(), isInside);
        }
    }
    return result;
}

float TextBlock::width(std::u32string_view line) const {
    float result = 0;
    for (const Run& run : runs(line)) result += run.font->width(run.text, run.script, m_fontSize);
    return result;
}

int TextBlock::margin() const { return static_cast<int>(m_fontSize / 4) + 1; }

Image TextBlock::draw(HorizontalAlign align) const {
    if (m_size.width <= 0 || m_size.height <= 0 ||
        !Image::canHave(m_size.width + 2. * margin() + 1, m_size.height + 2. * margin() + 1, "A text"))
        return {};
    Image picture(static_cast<int>(std::ceil(m_size.width)) + 2 * margin(),
                  static_cast<int>(std::ceil(m_size.height)) + 2 * margin());
    float baseline = m_font.ascent(m_fontSize);
    for (const auto& line : m_lines) {
        float pen = start(align, m_size.width - width(line));
        for (const Run& run : runs(line)) {
            run.font->draw(run.text, run.script, m_fontSize, picture,
                           margin() + static_cast<int>(std::lround(pen)),
                           margin() + static_cast<int>(std::lround(baseline)));
            pen += run.font->width(run.text, run.script, m_fontSize);
        }
        baseline += m_font.lineHeight(m_fontSize);
    }
    return picture;
}

}  // namespace stage
