/*
 * Lets nodes draw into a texture that a child sprite then shows. begin redirects the renderer and
 * starts a fresh matrix, end undoes both in reverse order, and clear and readPixels wrap
 * themselves in such a pair. Without a renderer, begin and end do nothing.
 */
#include "RenderTexture.h"

#include <algorithm>
#include <cstring>

#include "Director.h"
#include "Drawing.h"
#include "Renderer.h"

namespace stage {

bool RenderTexture::init(int width, int height, bool withDepth) {
    if (width <= 0 || height <= 0 || !Image::canHave(width, height) || !init()) return false;
    m_texture = make<Texture>(width, height);
    m_view = m_texture->size();
    m_withDepth = withDepth;
    m_sprite = Sprite::create(m_texture.get());
    // The texture's first row is the bottom one, so the sprite has to turn it over.
    m_sprite->setFlipY(true);
    addChild(m_sprite.get());
    return true;
}

void RenderTexture::begin() {
    if (!Director::get().hasRenderer()) return;
    const bool isNew = m_texture->makeRoom();
    // Made at the first begin rather than in init, since it needs a renderer.
    if (!m_framebuffer.buffer.id())
        m_framebuffer =
            gl::makeFramebuffer(m_texture->id(), m_texture->width(), m_texture->height(), m_withDepth);
    Director::get().renderer().beginTarget(m_framebuffer.buffer.id(), m_view, m_texture->size());
    Director::get().pushMatrix();
    Director::get().loadMatrix({});
    // Has to follow beginTarget, because clearing affects the framebuffer that is bound.
    if (isNew) gl::clear({0, 0, 0, 0});
}

void RenderTexture::begin(float red, float green, float blue, float alpha) {
    begin();
    const auto limited = [](float part) { return std::clamp(part, 0.f, 1.f); };
    // Colours are stored multiplied by alpha: (1, 0.5, 0, 0.5) clears to (0.5, 0.25, 0, 0.5).
    const float a = limited(alpha);
    gl::clear({limited(red) * a, limited(green) * a, limited(blue) * a, a});
}

void RenderTexture::end() {
    if (!Director::get().hasRenderer()) return;
    Director::get().popMatrix();
    Director::get().renderer().endTarget();
}

void RenderTexture::clear(float red, float green, float blue, float alpha) {
    begin(red, green, blue, alpha);
    end();
}

std::vector<uint8_t> RenderTexture::readPixels(const Rect& rect) {
    const int x = static_cast<int>(rect.x), width = std::max(0, static_cast<int>(rect.width));
    const int y = static_cast<int>(rect.y), height = std::max(0, static_cast<int>(rect.height));
    if (!Director::get().hasRenderer()) return std::vector<uint8_t>(size_t(4) * width * height);
    // Only the overlap is read. For x = -10 and width 30 on a wide enough texture that is 0 to 20,
    // copied below to column 10 of the result.
    const int left = std::clamp(x, 0, m_texture->width()),
              right = std::clamp(x + width, left, m_texture->width());
    const int low = std::clamp(y, 0, m_texture->height()),
              high = std::clamp(y + height, low, m_texture->height());
    begin();
    std::vector<uint8_t> inside = gl::readPixels(left, low, right - left, high - low);
    end();
    if (right - left == width && high - low == height) return inside;
    std::vector<uint8_t> result(size_t(4) * width * height);
    const size_t row = size_t(4) * (right - left);
    // An empty overlap has no element to point at, so the loop is skipped and the result stays
    // transparent.
    for (int i = 0; row > 0 && i < high - low; ++i)
        std::memcpy(&result[4 * (size_t(low - y + i) * width + left - x)], &inside[i * row], row);
    return result;
}

Image RenderTexture::newImage() {
    const Size size = m_texture->size();
    return upsideDown({m_texture->width(), m_texture->height(), readPixels({0, 0, size.width, size.height})});
}

}  // namespace stage
