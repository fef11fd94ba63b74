/*
 * Shows a text as one picture of its letters. A change of text, font or box lays the text out at
 * once to get the content size; the picture is made in draw(), at the first frame after the
 * change. The TextBlock is built anew for both steps and not kept, since it holds on to a font
 * that may be closed in between.
 */
#include "Label.h"

#include <cmath>

#include "Renderer.h"

namespace stage {

bool Label::init(const std::string& text, const std::string& fontName, float fontSize, Size box,
                 HorizontalAlign horizontal, VerticalAlign vertical) {
    m_text = text;
    m_fontName = fontName;
    m_fontSize = fontSize;
    m_box = box;
    m_horizontal = horizontal;
    m_vertical = vertical;
    measure();
    return init();
}

void Label::setText(const std::string& text) {
    if (text == m_text) return;
    m_text = text;
    measure();
}

void Label::setFontName(const std::string& name) {
    m_fontName = name;
    measure();
}

void Label::setFontSize(float size) {
    m_fontSize = size;
    measure();
}

void Label::setBox(Size box) {
    m_box = box;
    measure();
}

void Label::setAlign(HorizontalAlign horizontal, VerticalAlign vertical) {
    m_horizontal = horizontal;
    m_vertical = vertical;
    // The size doesn't depend on the alignment, but lines are aligned within the picture, so that
    // has to be drawn again.
    m_drawn = false;
}

void Label::measure() {
    m_drawn = false;
    const Size text = block().size();
    setContentSize(
        {m_box.width > 0 ? m_box.width : text.width, m_box.height > 0 ? m_box.height : text.height});
}

void Label::draw(Renderer& renderer, const Affine& transform, unsigned) {
    if (!m_drawn || (m_letters && m_letters->lost())) {
        // Set before the attempt, so that a text that gives no picture isn't tried again at each
        // frame.
        m_drawn = true;
        const TextBlock text = block();
        m_letters = Texture::create(text.draw(m_horizontal));
        if (!m_letters) return;
        // Negative when the text is larger than the box: 50 points of text in 30 leave -20, so at
        // the top it starts at -20 and juts out below.
        const Size room{contentSize().width - text.size().width, contentSize().height - text.size().height};
        const auto margin = static_cast<float>(text.margin());
        // On whole points, where letters stay sharp. Their first row is at the top.
        const Size size = m_letters->size();
        m_place = {std::round(start(m_horizontal, room.width) - margin),
                   std::round(start(m_vertical, room.height) + text.size().height + margin - size.height),
                   size.width, size.height};
    }
    if (m_letters)
        renderer.rectangle(m_letters.get(), {}, transform, m_place, {0, 0, 1, 1},
                           premultiplied(letterColor(), shownOpacity()), globalZ());
}

}  // namespace stage
