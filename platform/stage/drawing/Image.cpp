#include "Image.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <mutex>

#include "Files.h"
#include "Journal.h"
#include "Post.h"

namespace stage {

namespace {
struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

Surface decode(const std::string& path) {
    if (path.empty()) {
        SDL_SetError("there is no such file");
        return nullptr;
    }
    static std::once_flag once;  // the codecs' own start-up isn't safe in several threads
    std::call_once(once, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); });
    SDL_RWops* file = SDL_RWFromFile(path.c_str(), "rb");
    if (!file) return nullptr;
    Surface surface;
    if (IMG_isPNG(file)) {
        surface.reset(IMG_LoadPNG_RW(file));
    } else if (IMG_isJPG(file)) {
        surface.reset(IMG_LoadJPG_RW(file));
    } else {
        SDL_SetError("neither PNG nor JPEG");
    }
    SDL_RWclose(file);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    return surface;
}
}  // namespace

Image::Image(int width, int height) {
    if (width <= 0 || height <= 0) return;
    m_width = width, m_height = height, m_rgba.resize(size_t(4) * width * height);
}

Image::Image(int width, int height, std::vector<uint8_t> rgba) {
    if (width <= 0 || height <= 0 || rgba.size() != size_t(4) * width * height) return;
    m_width = width, m_height = height, m_rgba = std::move(rgba);
}

Image Image::fromFile(const std::string& name) {
    const Surface surface = decode(resolveFile(name));
    if (!surface) {
        log(6, "QZ", "Can't read the picture %s: %s", name.c_str(), SDL_GetError());
        return {};
    }
    Image image(surface->w, surface->h);
    const size_t row = size_t(4) * surface->w;
    for (int y = 0; y < surface->h; ++y)
        std::memcpy(&image.m_rgba[y * row],
                    static_cast<uint8_t*>(surface->pixels) + size_t(y) * surface->pitch, row);
    return image;
}

bool Image::hasAlpha() const {
    for (size_t i = 3; i < m_rgba.size(); i += 4)
        if (m_rgba[i] != 255) return true;
    return false;
}

Color4 Image::pixel(int x, int y) const {
    if (!inside(x, y)) return {0, 0, 0, 0};
    const uint8_t* p = &m_rgba[4 * (size_t(y) * m_width + x)];
    return {p[0], p[1], p[2], p[3]};
}

void Image::setPixel(int x, int y, Color4 color) {
    if (inside(x, y)) std::memcpy(&m_rgba[4 * (size_t(y) * m_width + x)], &color, 4);
}

Image Image::crop(int x, int y, int width, int height) const {
    const int left = std::clamp(x, 0, m_width), right = std::clamp(x + width, left, m_width);
    const int top = std::clamp(y, 0, m_height), bottom = std::clamp(y + height, top, m_height);
    if (left == right || top == bottom) return {};
    Image result(right - left, bottom - top);
    for (int row = top; row < bottom; ++row)
        std::memcpy(&result.m_rgba[size_t(4) * (row - top) * result.m_width],
                    &m_rgba[4 * (size_t(row) * m_width + left)], size_t(4) * result.m_width);
    return result;
}

Image Image::upsideDown() const {
    Image result(m_width, m_height);
    const size_t row = size_t(4) * m_width;
    for (int y = 0; y < m_height; ++y)
        std::memcpy(&result.m_rgba[y * row], &m_rgba[(m_height - 1 - y) * row], row);
    return result;
}

bool Image::save(const std::string& path, bool keepAlpha) const {
    if (empty()) {
        log(6, "QZ", "An empty picture can't be saved as %s", path.c_str());
        return false;
    }
    const bool jpeg = path.ends_with(".jpg");
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<uint8_t*>(m_rgba.data()), m_width, m_height, 32, 4 * m_width,
        keepAlpha && !jpeg ? SDL_PIXELFORMAT_RGBA32 : SDL_PIXELFORMAT_XBGR8888));
    return writeFile(path, [&](const std::string& temporary) {
        return (jpeg ? IMG_SaveJPG(surface.get(), temporary.c_str(), 90)
                     : IMG_SavePNG(surface.get(), temporary.c_str())) == 0;
    });
}

void premultiply(uint8_t* rgba, size_t pixels) {
    for (uint8_t* p = rgba; pixels > 0; --pixels, p += 4) {
        const unsigned a = p[3];
        if (a == 255) continue;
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
    premultiply(&result.r, 1);
    return result;
}

}  // namespace stage
