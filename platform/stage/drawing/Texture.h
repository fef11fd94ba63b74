#pragma once

#include <string>

#include "Counted.h"
#include "Image.h"
#include "Memory.h"

namespace stage {

// A picture to draw with. It goes to the graphics chip when it is first drawn, so that dozens of sprites can
// be made and measured while a book loads.
class Texture : public virtual Counted {
public:
    static Texture* create(Image image);  // pooled; null for an empty picture
    static Texture* create(int width, int height, const uint8_t* rgba, bool premultiplied);
    Texture() = default;
    Texture(int width, int height) : m_width(width), m_height(height) {}  // has no pixels yet
    bool init(Image image, bool premultiplied = false);

    int width() const { return m_width; }
    int height() const { return m_height; }
    Size size() const { return {static_cast<float>(m_width), static_cast<float>(m_height)}; }
    bool smooth() const { return m_smooth; }
    void setSmooth(bool smooth);  // off: pixels stay squares when enlarged

    void update(const uint8_t* rgba, bool premultiplied = false);  // all pixels

    // With the graphics memory. A picture that has a file is read again when it is next drawn.
    bool lost() const { return m_memory.lost() && m_waiting.empty(); }
    void setFile(const std::string& path) { m_file = path; }

    // Content's wish for a smaller format is remembered; the precision isn't reduced.
    static void setDefaultFormat(PixelFormat format);
    static PixelFormat defaultFormat();

    unsigned id();  // for the renderer; 0 when it can't be drawn
    // Makes room for who draws into it. Answers whether that is new, and holds anything.
    bool makeRoom();

private:
    int m_width = 0, m_height = 0;
    bool m_smooth = true;
    std::vector<uint8_t> m_waiting;  // premultiplied pixels that aren't on the chip yet
    gl::Memory m_memory;
    std::string m_file;
};

}  // namespace stage
