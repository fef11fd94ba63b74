/*
 * Makes, checks, cuts and flips pictures in memory and converts their colours to and from
 * premultiplied alpha. A picture whose size or data is refused stays empty, with width and height
 * 0, so callers test `empty()` instead of catching an error. The size of the byte vector is always
 * four times width times height unless a caller resizes it through `bytes()`.
 */
#include "Image.h"

#include <algorithm>
#include <atomic>
#include <cstring>

#include "Journal.h"

namespace stage {

namespace {
constexpr double mostPixels = 8192 * 8192;  // 256 MB
// Atomic because pictures may be made on any thread while the limit is being set.
std::atomic<int> largestSide = 16384;
}  // namespace

void Image::setLargestSide(int pixels) { largestSide = pixels; }

bool Image::canHave(double width, double height, const char* what) {
    // Both limits apply: 16384 x 4096 is exactly the most pixels, 16384 x 8192 fits the sides but
    // is refused. As doubles the sizes can't overflow when multiplied, and NaN fails the
    // comparisons.
    if (width <= largestSide && height <= largestSide && width * height <= mostPixels) return true;
    log(6, "QZ", "%s of %.6g x %.6g pixels is too large to be drawn", what, width, height);
    return false;
}

Image::Image(int width, int height) {
    if (width <= 0 || height <= 0 || !canHave(width, height)) return;
    m_width = width, m_height = height, m_rgba.resize(size_t(4) * width * height);
}

Image::Image(int width, int height, std::vector<uint8_t> rgba) {
    // The byte count must match exactly. Starting the product with a `size_t` keeps it from
    // overflowing an int.
    if (width <= 0 || height <= 0 || rgba.size() != size_t(4) * width * height) return;
    m_width = width, m_height = height, m_rgba = std::move(rgba);
}

bool Image::hasAlpha() const {
    for (size_t i = 3; i < m_rgba.size(); i += 4)
        if (m_rgba[i] != 255) return true;
    return false;
}

Image Image::crop(int x, int y, int width, int height) const {
    // The right edge is clamped to no less than the left, so a negative width gives an empty
    // picture. In a picture 100 wide, x = -5 with width 10 keeps columns 0 to 4.
    const int left = std::clamp(x, 0, m_width), right = std::clamp(x + width, left, m_width);
    const int top = std::clamp(y, 0, m_height), bottom = std::clamp(y + height, top, m_height);
    if (left == right || top == bottom) return {};
    Image result(right - left, bottom - top);
    for (int row = top; row < bottom; ++row)
        std::memcpy(&result.m_rgba[size_t(4) * (row - top) * result.m_width],
                    &m_rgba[4 * (size_t(row) * m_width + left)], size_t(4) * result.m_width);
    return result;
}

Image upsideDown(Image image) {
    const auto row = [&](int y) { return image.bytes().begin() + ptrdiff_t(4) * y * image.width(); };
    // Rows are swapped in pairs from outside in; the middle one of an odd number stays, and an
    // empty picture never enters the loop.
    for (int low = 0, high = image.height() - 1; low < high; ++low, --high)
        std::swap_ranges(row(low), row(low + 1), row(high));
    return image;
}

void premultiply(uint8_t* rgba, size_t pixels) {
    for (uint8_t* p = rgba; pixels > 0; --pixels, p += 4) {
        const unsigned a = p[3];
        if (a == 0) std::memset(p, 0, 4);
        if (a == 0 || a == 255) continue;  // as most pixels are
        // Adding 127 rounds to the nearest number: 200 at alpha 128 gives 25727 / 255 = 100.
        for (int i = 0; i < 3; ++i) p[i] = static_cast<uint8_t>((p[i] * a + 127) / 255);
    }
}

void unpremultiply(uint8_t* rgba, size_t pixels) {
    for (uint8_t* p = rgba; pixels > 0; --pixels, p += 4) {
        const unsigned a = p[3];
        if (a == 255) continue;
        // Adding up glows can leave a colour above its alpha.
        for (int i = 0; i < 3; ++i)
            p[i] = a == 0 ? 0 : static_cast<uint8_t>(std::min(255u, (p[i] * 255 + a / 2) / a));
    }
}

Color4 premultiplied(Color3 color, uint8_t opacity) {
    Color4 result{color.r, color.g, color.b, opacity};
    // Relies on r, g, b and a lying one after another as four bytes. Opacity 0 gives all zeros,
    // whatever the colour.
    premultiply(&result.r, 1);
    return result;
}

}  // namespace stage
