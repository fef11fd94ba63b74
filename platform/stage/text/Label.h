#pragma once

#include "TextBlock.h"
#include "TextNode.h"
#include "Texture.h"

namespace stage {

// A text in one of the system's fonts. Its size is right after each change; the letters are drawn when they
// are first seen.
//
// Without a box it is as large as its text. A box with a width breaks the lines, and one with a height places
// the text in it; what is too tall juts out.
class Label : public TextNode {
public:
    static Label* create() { return createPooled<Label>(); }
    static Label* create(const std::string& text, const std::string& fontName, float fontSize, Size box = {},
                         HorizontalAlign horizontal = HorizontalAlign::centre,
                         VerticalAlign vertical = VerticalAlign::top) {
        return createPooled<Label>(text, fontName, fontSize, box, horizontal, vertical);
    }
    Label() { setAnchor({0.5f, 0.5f}); }
    using Node::init;
    virtual bool init(const std::string& text, const std::string& fontName, float fontSize, Size box = {},
                      HorizontalAlign horizontal = HorizontalAlign::centre,
                      VerticalAlign vertical = VerticalAlign::top);

    const std::string& text() const override { return m_text; }
    void setText(const std::string& text) override;
    const std::string& fontName() const { return m_fontName; }
    void setFontName(const std::string& name);  // none fails, see Font.h
    float fontSize() const { return m_fontSize; }
    void setFontSize(float size);
    Size box() const { return m_box; }
    void setBox(Size box);
    VerticalAlign verticalAlign() const { return m_vertical; }
    void setAlign(HorizontalAlign horizontal, VerticalAlign vertical);

    void draw(Renderer& renderer, const Affine& transform, unsigned flags) override;

protected:
    virtual Color3 letterColor() const { return color(); }

private:
    TextBlock block() const { return {m_text, m_fontName, m_fontSize, m_box.width}; }
    void measure();

    std::string m_text, m_fontName;
    float m_fontSize = 12;
    Size m_box;
    HorizontalAlign m_horizontal = HorizontalAlign::centre;
    VerticalAlign m_vertical = VerticalAlign::top;
    bool m_drawn = false;
    Ptr<Texture> m_letters;
    Rect m_place;  // of the letters' picture
};

}  // namespace stage
