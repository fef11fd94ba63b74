#pragma once

#include <string>

#include "Image.h"

typedef struct _TTF_Font TTF_Font;

namespace stage {

// One font file of the system. Sizes are those of the em square, in points.
class Font {
public:
    // Content names fonts that don't exist here; a table (fonts.txt) tells what stands in for them. No name
    // fails. The second font has most of the letters that others lack.
    static Font& named(const std::string& name);
    static Font& withMostLetters(const std::string& name);
    static void purge();  // closes all; they open again when needed

    explicit Font(const std::string& path);  // draws nothing, after one log line, when the file is missing
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    bool has(char32_t letter) const;
    // From the letters' advances. The script is a four-letter code; several need their own rules of joining.
    float width(const std::string& text, const char* script, float size) const;
    float ascent(float size) const;
    float lineHeight(float size) const;
    // In white, from the pen at x to the right.
    void draw(const std::string& text, const char* script, float size, Image& picture, int x, int baseline);

private:
    std::string m_file;  // the whole file, so that any number of fonts can be open
    TTF_Font* m_measuring = nullptr;
    TTF_Font* m_drawing = nullptr;
};

}  // namespace stage
