#pragma once

#include <string>

#include "Image.h"

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

namespace stage {

struct Stretch;

// One font file of the system. Sizes are those of the em square, in points.
class Font {
public:
    // Content names fonts that don't exist here; fonts.txt tells what stands in for them. No name fails.
    static Font& named(const std::string& name);
    // The table also lists fonts for letters that others lack; null after the last one.
    static Font* spare(size_t index, const std::string& name);
    static void purge();  // closes all; they open again when needed

    explicit Font(const std::string& path);  // draws nothing, after one log line, when the file is missing
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    float ascent(float size) const;
    float lineHeight(float size) const;
    size_t lacks(std::u16string_view letters) const;  // how many of the visible ones
    // Sets the advance of each letter of a part of the text.
    static constexpr int unitsPerSize = 200 * 64;
    void measure(std::u16string_view text, const Stretch& part, int* advances) const;
    // In white, from the pen at x to the right.
    void draw(std::u16string_view text, const Stretch& part, float size, Image& picture, float x,
              int baseline) const;

private:
    hb_blob_t* m_file;
    FT_FaceRec_* m_face = nullptr;
    hb_font_t* m_font;
};

}  // namespace stage
