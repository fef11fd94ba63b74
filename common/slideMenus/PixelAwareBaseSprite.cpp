/*
 * Answers what a picture shows at a point from a copy of its pixels that is loaded beside the
 * sprite. Both queries turn their point into the sprite's own space, then into a column and a row
 * by pixelAt(), and read the bytes through pixel(), which checks the bounds.
 */
#include "PixelAwareBaseSprite.h"

#include <algorithm>
#include <cmath>

#include "CMService.h"
#include "Touch.h"
#include "qzLog.h"

using namespace stage;

PixelAwareBaseSprite* PixelAwareBaseSprite::create(const std::string& file) {
    auto* sprite = createPooled<PixelAwareBaseSprite>();
    return sprite->initWithFile(file) ? sprite : nullptr;
}

bool PixelAwareBaseSprite::initWithFile(const std::string& file) {
    if (!Sprite::init(file)) return false;
    generatePixelMapFromFile(file);
    return true;
}

void PixelAwareBaseSprite::generatePixelMapFromFile(const std::string& file) {
    m_pixels = WUX::CMService::getBitMapRawData(WUX::CMService::lookForFile(file), m_width, m_height);
}

// Rows count from the top.
Point PixelAwareBaseSprite::pixelAt(Point own) const {
    // In a sprite 100 high, y = 30 is row 70, or row 30 when it is flipped.
    return {flipX() ? contentSize().width - own.x : own.x, flipY() ? own.y : contentSize().height - own.y};
}

const uint8_t* PixelAwareBaseSprite::pixel(int column, int row) const {
    // The file and the sprite may differ in size, so the smaller one limits the access. The length
    // of a row in memory stays m_width.
    const int columns = std::min(m_width, int(contentSize().width));
    const int rows = std::min(m_height, int(contentSize().height));
    if (!m_pixels || column < 0 || row < 0 || column >= columns || row >= rows) return nullptr;
    return &m_pixels[(size_t(row) * size_t(m_width) + size_t(column)) * 4];
}

bool PixelAwareBaseSprite::isNonTransparentPixel(float x, float y) const {
    // A sprite scaled to 0 has no inverse transform.
    if (!boundingBox().contains({x, y}) || !nodeToParent().invertible()) return false;
    const Point at = pixelAt(nodeToParent().inverted() * Point{x, y});
    // Rounds down, so -0.5 becomes column -1 and is refused instead of counting as column 0.
    const uint8_t* rgba = pixel(int(std::floor(at.x)), int(std::floor(at.y)));
    if (!rgba) return false;
    const bool shows = rgba[0] || rgba[1] || rgba[2] || rgba[3];
    qzPrint("point (%f,%f) is%stransparent rgba: %d,%d,%d,%d", x, y, shows ? " not " : " ", rgba[0], rgba[1],
            rgba[2], rgba[3]);
    return shows;
}

Color4 PixelAwareBaseSprite::getColorOfTouch(const Touch& touch) const {
    if (!contains(touch.location())) return {0, 0, 0, 0};
    const Point at = pixelAt(toNode(touch));
    int sums[4] = {}, count = 0;
    // Pixels outside are left out of the average: at column 0, row 0 of a larger picture four of
    // the nine count.
    for (int row = int(at.y) - 1; row <= int(at.y) + 1; ++row)
        for (int column = int(at.x) - 1; column <= int(at.x) + 1; ++column)
            if (const uint8_t* rgba = pixel(column, row)) {
                for (int i = 0; i < 4; ++i) sums[i] += rgba[i];
                ++count;
            }
    const auto average = [&](int channel) {
        // With no pixel in reach the sums are 0, and dividing by 1 gives a transparent colour.
        return static_cast<uint8_t>(sums[channel] / std::max(count, 1));
    };
    qzPrint("pixel (%f,%f) || r=%d g=%d b=%d a= %d", at.x, at.y, average(0), average(1), average(2),
            average(3));
    return {average(0), average(1), average(2), average(3)};
}
