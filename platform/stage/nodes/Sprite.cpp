#include "Sprite.h"

#include <algorithm>
#include <utility>

#include "Director.h"
#include "FrameCache.h"
#include "Journal.h"
#include "Renderer.h"
#include "TextureCache.h"

namespace stage {

Sprite* Sprite::createWithFrame(const std::string& name) {
    return create(Director::get().frames().frame(name));
}

bool Sprite::init(const std::string& path) { return init() && setPicture(path); }
bool Sprite::init(Texture* texture) { return init() && setPicture(texture); }
bool Sprite::init(Frame* frame) { return init() && setFrame(frame); }

bool Sprite::init(Texture* texture, const Rect& rect) {
    if (!init() || !setPicture(texture)) return false;
    setTextureRect(rect);
    return true;
}

bool Sprite::setTexture(Texture* texture) {
    if (!texture) return false;
    if (!m_texture) takeSize(texture->size());
    m_texture = texture;
    m_rect = {0, 0, texture->size().width, texture->size().height};
    return true;
}

bool Sprite::setPicture(Texture* texture) {
    if (!setTexture(texture)) return false;
    takeSize(texture->size());
    return true;
}

bool Sprite::setPicture(const std::string& path) { return setPicture(Director::get().textures().add(path)); }

bool Sprite::setFrame(Frame* frame) {
    if (!frame || !setTexture(frame->texture())) return false;
    setTextureRect(frame->rect());
    return true;
}

bool Sprite::setFrame(const std::string& name) { return setFrame(Director::get().frames().frame(name)); }

void Sprite::setTextureRect(const Rect& rect) {
    m_rect = rect;
    takeSize(rect.size());
}

void Sprite::takeSize(Size pixels) {
    setContentSize({pixels.width * m_pixelSize, pixels.height * m_pixelSize});
}

void Sprite::setPixelSize(float points) {
    const float growth = points / std::exchange(m_pixelSize, points);
    setContentSize({contentSize().width * growth, contentSize().height * growth});
}

void Sprite::setBlend(Blend blend) {
    if (blend.valid())
        m_blend = blend;
    else
        log(6, "stage", "there is no blending %d, %d", blend.source, blend.destination);
}

Rect Sprite::texturePart() const {
    if (!m_texture) return {};
    const Size size = m_texture->size();
    Rect part{m_rect.x / size.width, m_rect.y / size.height, m_rect.width / size.width,
              m_rect.height / size.height};
    if (m_flipX) part = {part.maxX(), part.y, -part.width, part.height};
    if (m_flipY) part = {part.x, part.maxY(), part.width, -part.height};
    return part;
}

void Sprite::draw(Renderer& renderer, const Affine& transform, unsigned) {
    const uint8_t opacity = shownOpacity();
    if (!m_texture || (opacity == 0 && m_blend == Blend{})) return;
    const Size size = contentSize();
    const Rect part = texturePart();
    const float corner = std::min({m_corner * m_pixelSize, size.width / 2, size.height / 2});
    const float cutX = m_corner / m_rect.width, cutY = m_corner / m_rect.height;
    // From the upper left: where the columns and rows begin, in points and in parts of the picture.
    const float x[]{0, corner, size.width - corner, size.width}, u[]{0, cutX, 1 - cutX, 1};
    const float y[]{size.height, size.height - corner, corner, 0}, v[]{0, cutY, 1 - cutY, 1};
    const auto draw = [&](int left, int right, int top, int bottom) {
        renderer.rectangle(m_texture.get(), m_blend, transform,
                           {x[left], y[bottom], x[right] - x[left], y[top] - y[bottom]},
                           {part.x + u[left] * part.width, part.y + v[top] * part.height,
                            (u[right] - u[left]) * part.width, (v[bottom] - v[top]) * part.height},
                           premultiplied(color(), opacity), globalZ());
    };
    if (corner == 0) return draw(0, 3, 0, 3);
    for (int column = 0; column < 3; ++column)
        for (int row = 0; row < 3; ++row) draw(column, column + 1, row, row + 1);
}

}  // namespace stage
