#pragma once

#include <string>
#include <vector>

#include "Image.h"
#include "Values.h"
#include "WritingSystems.h"

namespace stage {

class Font;

// Where something begins that leaves so much room beside it.
constexpr float start(HorizontalAlign align, float room) {
    return align == HorizontalAlign::left ? 0 : align == HorizontalAlign::right ? room : room / 2;
}
constexpr float start(VerticalAlign align, float room) {
    return align == VerticalAlign::bottom ? 0 : align == VerticalAlign::top ? room : room / 2;
}

// Text broken into lines and measured, ready to be drawn.
class TextBlock {
public:
    // Lines end at line feeds and, with a width, where the language allows it before what doesn't fit.
    TextBlock(const std::string& text, const std::string& fontName, float fontSize, float width = 0);

    Size size() const { return m_size; }  // of the widest line, and of all lines
    // White letters. The picture has a margin on all sides, since letters reach beyond their place.
    Image draw(HorizontalAlign align) const;
    int margin() const;

    // A letter that no font has is told once, and after this call once more.
    static void forgetToldLetters();

private:
    // What is drawn at one go.
    struct Run : Stretch {
        Font* font;
    };
    struct Line {
        size_t start, end;
    };
    // The named one where it has all letters, else one for each word, or else for each letter with its marks.
    void chooseFonts(const Stretch& part, const std::string& fontName);
    void breakLines(size_t start, size_t end, float width);
    bool showHyphen(size_t end, float room);  // the soft one before that place; false when it doesn't fit
    float width(size_t start, size_t end) const;
    std::vector<Run> runs(const Line& line) const;  // from left to right

    // Page turns and closing layers close all fonts: no block may outlive either.
    Font& m_font;
    float m_fontSize;
    Size m_size;
    std::u16string m_text;
    std::vector<Run> m_runs;
    std::vector<int> m_reach;  // of all letters before each place
    std::vector<Line> m_lines;
};

}  // namespace stage
