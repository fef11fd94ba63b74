#pragma once

#include <memory>

#include "Sprite.h"

// A sprite that keeps the pixels of its picture, to tell what is drawn at a point. Without them it is
// transparent all over.
class PixelAwareBaseSprite : public stage::Sprite {
public:
    static PixelAwareBaseSprite* create(const std::string& file);  // null when it can't be loaded
    bool initWithFile(const std::string& file);
    void generatePixelMapFromFile(const std::string& file);  // for a sprite that got its picture otherwise

    bool isNonTransparentPixel(float x, float y) const;              // in the parent's space
    stage::Color4 getColorOfTouch(const stage::Touch& touch) const;  // the average of 3 x 3 pixels

private:
    stage::Point pixelAt(stage::Point own) const;
    const uint8_t* pixel(int column, int row) const;  // its four bytes; null outside

    std::unique_ptr<uint8_t[]> m_pixels;
    int m_width = 0, m_height = 0;  // of the file
};
