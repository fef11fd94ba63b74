#pragma once

#include <string>
#include <vector>

#include "Image.h"
#include "Values.h"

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
    // Lines end at line feeds and, when there is a width, where the next word doesn't fit.
    TextBlock(const std::string& text, const std::string& fontName, float fontSize, float width = 0);

    Size size() const { return m_size; }  // of the widest line, and of all lines
    // White letters. The picture has a margin on all sides, since letters reach beyond their place.
    Image draw(HorizontalAlign align) const;
    int margin() const;

private:
    // What is drawn at one go: neighbours of one font and one script.
    struct Run {
        Font* font;
        const char* script;
        int level;  // see WritingSystems.h
        std::string text;
    };
    // From left to right.
    std::vector<Run> runs(std::u32string_view line) const;
    float width(std::u32string_view line) const;
    void breakLines(std::u32string_view paragraph, float width);

    Font &m_font, &m_rest;
    float m_fontSize;
    bool m_runsLeft = false;
    Size m_size;
    std::vector<std::u32string> m_lines;
};

}  // namespace stage
