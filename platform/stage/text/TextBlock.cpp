/*
 * Turns a UTF-8 text into lines that are measured and can be drawn. The constructor does the work
 * in a fixed order: it cleans the text, cuts it into stretches of one script and direction, gives
 * these their fonts as runs, adds up the advances in m_reach and then breaks the lines. Runs and
 * lines are both ranges in m_text and independent of each other; draw() has them cut to each line
 * and put in the order of the page.
 */
#include "TextBlock.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <cmath>
#include <numeric>
#include <ranges>
#include <set>

#include "Font.h"
#include "Journal.h"
#include "Utf8.h"

namespace stage {

namespace {
constexpr char16_t softHyphen = 0xAD;

// Control characters, and the skin colours of emoji, since all letters have one colour.
bool isLeftOut(char32_t letter) {
    return (u_isISOControl(static_cast<UChar32>(letter)) && letter != '\n') ||
           (letter >= 0x1F3FB && letter <= 0x1F3FF);
}

bool endsLine(char32_t letter) { return letter == 0x2028 || letter == 0x2029; }

std::set<std::string> told;  // letters that no font has

void tellOnce(const std::string& letter) {
    if (told.insert(letter).second) log(5, "QZ", "No font has the letter %s", letter.c_str());
}

struct Choice {
    Font* font;
    size_t lacks;
};

// The named one, or the first spare one that has more.
Choice bestFont(std::u16string_view letters, const std::string& name) {
    Font* font = &Font::named(name);
    Choice best{font, font->lacks(letters)};
    // Ends at the first font that lacks nothing. On a tie the earlier one stays, so a spare font
    // must be better than the named one to replace it.
    for (size_t i = 0; best.lacks > 0 && (font = Font::spare(i, name)); ++i)
        if (const size_t lacks = font->lacks(letters); lacks < best.lacks) best = {font, lacks};
    return best;
}
}  // namespace

void TextBlock::forgetToldLetters() { told.clear(); }

TextBlock::TextBlock(const std::string& text, const std::string& fontName, float fontSize, float width)
    : m_font(Font::named(fontName)), m_fontSize(fontSize > 0 ? fontSize : 0) {
    if (text.empty()) return;
    std::u32string letters = fromUtf8(text);
    // Before the control characters are left out, as tabs are among them.
    std::ranges::replace(letters, U'\t', U' ');
    std::ranges::replace_if(letters, endsLine, U'\n');
    std::erase_if(letters, isLeftOut);
    m_text = toUtf16(letters);
    m_reach.resize(m_text.size() + 1);
    for (const Stretch& part : stretchesOf(m_text, beginsLeftward(m_text))) chooseFonts(part, fontName);
    for (const Run& run : m_runs) run.font->measure(m_text, run, m_reach.data());
    // Turns advances into sums of what comes before: 5, 7, 6 and the extra 0 at the end become 0,
    // 5, 12, 18, so a width is one subtraction. Line feeds are in no stretch and add 0.
    std::exclusive_scan(m_reach.begin(), m_reach.end(), m_reach.begin(), 0);

    // The size itself is a valid start, so a line feed at the end of the text opens one more,
    // empty line.
    for (size_t start = 0, end; start <= m_text.size(); start = end + 1) {
        end = std::min(m_text.find(u'\n', start), m_text.size());
        breakLines(start, end, width);
    }
    for (const Line& line : m_lines) m_size.width = std::max(m_size.width, this->width(line.start, line.end));
    m_size.height = static_cast<float>(m_lines.size()) * m_font.lineHeight(m_fontSize);
}

void TextBlock::chooseFonts(const Stretch& part, const std::string& fontName) {
    const std::u16string_view text = m_text;
    if (m_font.lacks(text.substr(part.start, part.end - part.start)) == 0)
        return m_runs.push_back({part, &m_font});
    // Words are tried before letters, so that a word keeps one font where some font has all of it.
    // Either may reach beyond this stretch, hence the limit below.
    const Divisions words(Divisions::words, text), letters(Divisions::letters, text);
    const size_t before = m_runs.size();
    for (Stretch piece = part; piece.start < part.end; piece.start = piece.end) {
        const auto choose = [&](const Divisions& divisions) {
            piece.end = std::min(part.end, divisions.after(piece.start));
            return bestFont(text.substr(piece.start, piece.end - piece.start), fontName);
        };
        Choice choice = choose(words);
        if (choice.lacks > 0) choice = choose(letters);
        if (choice.lacks > 0) tellOnce(toUtf8(text.substr(piece.start, piece.end - piece.start)));
        // A blank stays in the run before it, whatever font was chosen for it. Runs of earlier
        // stretches aren't extended, since their script or direction may differ.
        const bool joins = m_runs.size() > before &&
                           (m_runs.back().font == choice.font || u_isWhitespace(text[piece.start]));
        if (joins)
            m_runs.back().end = piece.end;
        else
            m_runs.push_back({piece, choice.font});
    }
}

bool TextBlock::showHyphen(size_t end, float room) {
    int advance = 0;
    m_font.measure(u"-", stretchesOf(u"-", false).front(), &advance);
    if (static_cast<float>(advance) * m_fontSize / Font::unitsPerSize > room) return false;
    m_text[end - 1] = '-';
    // All later places move by the same amount, so the widths of what follows stay as they were.
    for (size_t place = end; place < m_reach.size(); ++place) m_reach[place] += advance;
    return true;
}

void TextBlock::breakLines(size_t start, size_t end, float most) {
    const auto withoutBlanks = [&](size_t place) {  // which take no room at the end of a line
        while (place > start && u_isWhitespace(m_text[place - 1])) --place;
        return place;
    };
    const auto isTooWide = [&] { return most > 0 && width(start, withoutBlanks(end)) > most; };
    if (!isTooWide()) return m_lines.push_back({start, end});
    const Divisions letters(Divisions::letters, m_text), lines(Divisions::lines, m_text);
    while (isTooWide()) {
        const auto places = std::views::iota(start, end + 1);
        const auto fits = [&](size_t place) { return width(start, place) <= most; };
        // The last place that fits. With sums 0, 5, 12, 18 and room for 13, place 3 is the first
        // that doesn't fit and full is 2. Such a place exists because the line is too wide, and
        // start itself fits with width 0.
        const size_t full = *std::ranges::partition_point(places, fits) - 1;
        // Blanks may hang over the edge, so a break behind them still counts.
        size_t next = full;
        while (next < end && u_isWhitespace(m_text[next])) ++next;
        next = lines.upTo(next);
        // A break at a soft hyphen needs room for the visible one; without it, the next earlier
        // break is tried.
        while (next > start && m_text[next - 1] == softHyphen && !showHyphen(next, most - width(start, next)))
            next = lines.upTo(next - 1);
        // At least one letter goes into the line, even when it is too wide, or the loop wouldn't
        // end.
        if (next <= start)
            next = std::max(letters.upTo(full), letters.after(start));  // a word wider than the line
        m_lines.push_back({start, withoutBlanks(next)});
        start = next;
    }
    m_lines.push_back({start, end});
}

std::vector<TextBlock::Run> TextBlock::runs(const Line& line) const {
    std::vector<Run> result;
    int highest = 0;
    for (Run run : m_runs) {
        run.start = std::max(run.start, line.start);
        run.end = std::min(run.end, line.end);
        if (run.start >= run.end) continue;
        result.push_back(run);
        highest = std::max(highest, run.level);
    }
    // As they stand on the page: each phrase is reversed, from the innermost ones outwards.
    for (int level = highest; level > 0; --level) {
        // For runs A B C D of levels 1, 2, 2, 1, the pass for level 2 gives A C B D and the one
        // for level 1 then D B C A.
        const auto isInside = [&](const Run& run) { return run.level >= level; };
        for (auto first = result.begin(), end = first; end != result.end(); std::reverse(first, end)) {
            first = std::find_if(end, result.end(), isInside);
            end = std::find_if_not(first, result.end(), isInside);
        }
    }
    return result;
}

float TextBlock::width(size_t start, size_t end) const {
    // An advance of 6400 at size 12 is 6400 * 12 / 12800 = 6 points.
    return static_cast<float>(m_reach[end] - m_reach[start]) * m_fontSize / Font::unitsPerSize;
}

int TextBlock::margin() const { return static_cast<int>(m_fontSize / 4) + 1; }

Image TextBlock::draw(HorizontalAlign align) const {
    if (m_size.width <= 0 || m_size.height <= 0 ||
        !Image::canHave(m_size.width + 2. * margin() + 1, m_size.height + 2. * margin() + 1, "A text"))
        return {};
    Image picture(static_cast<int>(std::ceil(m_size.width)) + 2 * margin(),
                  static_cast<int>(std::ceil(m_size.height)) + 2 * margin());
    float baseline = m_font.ascent(m_fontSize);
    for (const Line& line : m_lines) {
        float pen = std::round(start(align, m_size.width - width(line.start, line.end)));
        for (const Run& run : runs(line)) {
            // The exact baseline is summed up and rounded here for each line, so that rounding
            // errors don't grow down the page.
            run.font->draw(m_text, run, m_fontSize, picture, static_cast<float>(margin()) + pen,
                           margin() + static_cast<int>(std::lround(baseline)));
            pen += width(run.start, run.end);
        }
        baseline += m_font.lineHeight(m_fontSize);
    }
    return picture;
}

}  // namespace stage
