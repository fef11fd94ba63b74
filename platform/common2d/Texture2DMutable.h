#pragma once

#include "Texture.h"
#include "WhenGraphicsLost.h"

// A texture that keeps its pixels in memory. They can be read and changed, and they outlast the graphics
// memory, which those of other textures do only when they come from a file.
class Texture2DMutable : public stage::Texture {
public:
    static Texture2DMutable* create(stage::Image pixels) {  // null for an empty picture
        return stage::createPooled<Texture2DMutable>(std::move(pixels));
    }
    bool init(stage::Image pixels) {
        m_pixels = std::move(pixels);
        return Texture::init(m_pixels);
    }

    // Outside the picture: transparent, and nothing.
    stage::Color4 pixelAt(int x, int y) const { return m_pixels.pixel(x, y); }
    void setPixelAt(int x, int y, stage::Color4 color) { m_pixels.setPixel(x, y, color); }
    void apply() { update(m_pixels.bytes().data()); }  // shows what was set

private:
    stage::Image m_pixels;
    stage::WhenGraphicsLost m_lost{[this] { apply(); }};
};
