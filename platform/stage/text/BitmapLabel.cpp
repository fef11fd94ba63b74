/*
 * Reads fonts whose letters are cut from a picture, and sets and draws text in them. A BitmapFont
 * is shared by path among the labels that hold it. A label lays out its text once, in setText,
 * into m_letters; draw only turns these into textured rectangles, so whatever changes the text or
 * its alignment has to go through setText.
 */
#include "BitmapLabel.h"

#include <algorithm>
#include <filesystem>

#include "Director.h"
#include "Journal.h"
#include "Numbers.h"
#include "Post.h"
#include "PropertyList.h"
#include "Renderer.h"
#include "TextBlock.h"
#include "TextureCache.h"
#include "Utf8.h"

namespace stage {

// --- BitmapFont

Ptr<BitmapFont> BitmapFont::named(const std::string& path) {
    // The weak entries don't keep a font alive: when its last user lets go, the next call reads
    // the file again. A failed read isn't remembered either, so it is tried and logged anew each
    // time.
    static std::unordered_map<std::string, Weak<BitmapFont>> used;
    Ptr<BitmapFont> font = used[path].get();
    if (font) return font;
    font = make<BitmapFont>();
    if (!font->read(path)) return nullptr;
    used[path] = font;
    return font;
}

bool BitmapFont::read(const std::string& path) {
    const Dictionary* file = Dictionary::createWithContentsOfFile(path);
    const Dictionary* glyphs = file ? file->dictionaryForKey("glyphs") : nullptr;
    if (!glyphs) {
        log(6, "QZ", "There is no font in %s", path.c_str());
        return false;
    }
    const std::filesystem::path folder = std::filesystem::path(resolveFile(path)).parent_path();
    m_texture = Director::get().textures().add(folder / file->stringForKey("textureFileName"));
    m_lineHeight = file->floatForKey("lineHeight");
    for (const auto& [key, value] : *glyphs) {
        float n[7];
        const std::u32string letter = fromUtf8(key);
        const auto* text = dynamic_cast<const PropertyText*>(value.get());
        // The empty key is stored as letter 0, where glyph looks for its substitute. A bad entry
        // is logged and skipped, and the rest of the font stays usable.
        if (text && letter.size() <= 1 && readNumbers(text->text(), n))
            m_glyphs[letter.empty() ? 0 : letter[0]] = {{n[0], n[1], n[2], n[3]}, {n[4], n[5]}, n[6]};
        else
            log(6, "QZ", "%s: the glyph \"%s\" needs one character and seven numbers", path.c_str(),
                key.c_str());
    }
    return m_texture.get();
}

const BitmapFont::Glyph* BitmapFont::glyph(char32_t letter) const {
    auto found = m_glyphs.find(letter);
    if (found == m_glyphs.end()) found = m_glyphs.find(0);
    return found == m_glyphs.end() ? nullptr : &found->second;
}

// --- BitmapLabel

bool BitmapLabel::init(const std::string& fontFile, const std::string& text, HorizontalAlign align) {
    m_font = BitmapFont::named(fontFile);
    m_align = align;
    if (!m_font || !init()) return false;
    setText(text);
    return true;
}

void BitmapLabel::setAlign(HorizontalAlign align) {
    m_align = align;
    // This passes m_text to setText as its own argument, so setText must not empty m_text before
    // it has read the text.
    setText(m_text);
}

void BitmapLabel::setText(const std::string& text) {
    m_text = text;
    m_letters.clear();
    if (!m_font || text.empty()) return setContentSize({});

    struct Line {
        size_t end;  // in `m_letters`
        float width;
    };
    std::vector<Line> lines(1, {0, 0});
    for (const char32_t letter : fromUtf8(text)) {
        if (letter == '\n') {
            lines.push_back({m_letters.size(), 0});
        } else if (const BitmapFont::Glyph* glyph = m_font->glyph(letter)) {
            // The pointer leads into the font's map and stays valid because m_font holds the font.
            // For now x counts from the start of the line and y is open, since both need the
            // measure of the whole text.
            m_letters.push_back({glyph, {lines.back().width + glyph->offset.x, 0}});
            lines.back() = {m_letters.size(), lines.back().width + glyph->advance};
        }
    }
    const float widest = std::max_element(lines.begin(), lines.end(), [](const Line& a, const Line& b) {
                             return a.width < b.width;
                         })->width;
    float top = m_font->lineHeight() * static_cast<float>(lines.size());
    setContentSize({widest, top});
    size_t i = 0;
    for (const Line& line : lines) {
        for (; i < line.end; ++i) {
            const BitmapFont::Glyph& glyph = *m_letters[i].glyph;
            // Gets the room that the line leaves beside the widest one: 40 for a line of 60 below
            // one of 100.
            m_letters[i].corner.x += start(m_align, widest - line.width);
            // From the line's top down to the glyph's lower edge, with y up: in two lines of
            // height 20, a glyph with offset 3 and height 12 lies at 40 - 3 - 12 = 25 in the first
            // line and at 5 in the second.
            m_letters[i].corner.y = top - glyph.offset.y - glyph.part.height;
        }
        top -= m_font->lineHeight();
    }
}

void BitmapLabel::draw(Renderer& renderer, const Affine& transform, unsigned) {
    // Letters exist only when there is a font, so this also guards the use of m_font below.
    if (m_letters.empty()) return;
    const Size size = m_font->texture()->size();
    const Color4 tint = premultiplied(color(), shownOpacity());
    for (const auto& [glyph, corner] : m_letters) {
        const Rect& part = glyph->part;
        renderer.rectangle(
            m_font->texture(), {}, transform, {corner.x, corner.y, part.width, part.height},
            {part.x / size.width, part.y / size.height, part.width / size.width, part.height / size.height},
            tint, globalZ());
    }
}

}  // namespace stage
