#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <vector>

#include "Values.h"

namespace stage {

// A decoded picture: plain data that any thread may make. Colours are straight (not multiplied by alpha),
// four bytes per pixel, the first row on top.
class Image {
public:
    Image() = default;
    Image(int width, int height);  // transparent; empty for a size that it can't have
    Image(int width, int height, std::vector<uint8_t> rgba);
    // PNG or JPEG, told by the content; a full path or the name of a resource. Empty, with one log line, when
    // it is missing, broken or too large.
    static Image fromFile(const std::string& name);

    // Reads only the beginning of the file; 0 x 0, with a log line, when it is missing, broken or too large.
    static Size size(const std::string& name);

    // The one judge of sizes, asked before memory is taken: no picture is larger than the largest texture.
    // A refusal is one log line that begins with `what`.
    static bool canHave(double width, double height, const char* what = "A picture");
    static void setLargestSide(int pixels);  // what the graphics chip takes

    bool empty() const { return m_rgba.empty(); }
    int width() const { return m_width; }
    int height() const { return m_height; }
    const std::vector<uint8_t>& bytes() const { return m_rgba; }
    std::vector<uint8_t>& bytes() { return m_rgba; }
    bool hasAlpha() const;  // any pixel that isn't opaque

    // Outside the picture: nothing, and transparent black.
    Color4 pixel(int x, int y) const {
        Color4 color{0, 0, 0, 0};
        if (inside(x, y)) std::memcpy(&color, &m_rgba[4 * (size_t(y) * m_width + x)], 4);
        return color;
    }
    void setPixel(int x, int y, Color4 color) {
        if (inside(x, y)) std::memcpy(&m_rgba[4 * (size_t(y) * m_width + x)], &color, 4);
    }
    Image crop(int x, int y, int width, int height) const;

    // The extension ".png" or ".jpg" sets the kind. Complete when the call returns; after a failure (false, a
    // log line) an older file is untouched. Without alpha, pixels keep their colour and become opaque.
    bool save(const std::string& path, bool keepAlpha = true) const;

private:
    bool inside(int x, int y) const { return x >= 0 && y >= 0 && x < m_width && y < m_height; }

    int m_width = 0, m_height = 0;
    std::vector<uint8_t> m_rgba;
};

Image upsideDown(Image image);

// Both ways in whole numbers: a picture that is read back and drawn again doesn't change.
void premultiply(uint8_t* rgba, size_t pixels);
void unpremultiply(uint8_t* rgba, size_t pixels);
Color4 premultiplied(Color3 color, uint8_t opacity);

}  // namespace stage
