#pragma once

#include <unordered_map>
#include <vector>

#include "TextNode.h"
#include "Texture.h"

namespace stage {

// A font whose letters are parts of a picture. Its file is a property list with "textureFileName" (beside
// it), "lineHeight", and "glyphs": character → "x,y,width,height,offsetX,offsetY,advance". Offsets count from
// the pen and the top of the line, y down. The glyph "" stands for missing ones.
class BitmapFont : public virtual Counted {
public:
    struct Glyph {
        Rect part;  // of the picture, from its first row
        Point offset;
        float advance;
    };

    // Read once as long as somebody uses it; null, with a log line, when it can't be.
    static Ptr<BitmapFont> named(const std::string& path);

    Texture* texture() const { return m_texture.get(); }
    float lineHeight() const { return m_lineHeight; }
    const Glyph* glyph(char32_t letter) const;  // null when there isn't even one for missing letters

private:
    bool read(const std::string& path);

    Ptr<Texture> m_texture;
    float m_lineHeight = 0;
    std::unordered_map<char32_t, Glyph> m_glyphs;  // 0 = for missing ones
};

// A text in such a font, as large as its letters; it breaks only at line feeds.
class BitmapLabel : public TextNode {
public:
    // Null when the font can't be read.
    static BitmapLabel* create(const std::string& fontFile, const std::string& text,
                               HorizontalAlign align = HorizontalAlign::centre) {
        return createPooled<BitmapLabel>(fontFile, text, align);
    }
    BitmapLabel() { setAnchor({0.5f, 0.5f}); }
    using Node::init;
    virtual bool init(const std::string& fontFile, const std::string& text, HorizontalAlign align);

    const std::string& text() const override { return m_text; }
    void setText(const std::string& text) override;
    void setAlign(HorizontalAlign align);

    void draw(Renderer& renderer, const Affine& transform, unsigned flags) override;

private:
    struct Letter {
        const BitmapFont::Glyph* glyph;
        Point corner;  // lower left
    };

    Ptr<BitmapFont> m_font;
    std::string m_text;
    HorizontalAlign m_align = HorizontalAlign::centre;
    std::vector<Letter> m_letters;
};

}  // namespace stage
