/*
 * Draws a rectangle of a texture as one quad. Pictures and frames both go through setTexture,
 * which resets the rectangle to the whole picture; setPicture and setTextureRect then set the
 * content size. A null texture or frame makes the setters answer false and leaves the old picture
 * in place.
 */
#include "Sprite.h"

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
    // Only the first texture sets the size; later ones are stretched to the size the sprite has.
    // This must be asked before m_texture changes.
    if (!m_texture) setContentSize(texture->size());
    m_texture = texture;
    m_rect = {0, 0, texture->size().width, texture->size().height};
    return true;
}

bool Sprite::setPicture(Texture* texture) {
    if (!setTexture(texture)) return false;
    setContentSize(texture->size());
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
    setContentSize(rect.size());
}

void Sprite::setBlend(Blend blend) {
    if (blend.valid())
        m_blend = blend;
    else
        log(6, "stage", "there is no blending %d, %d", blend.source, blend.destination);
}

void Sprite::draw(Renderer& renderer, const Affine& t, unsigned) {
    const uint8_t opacity = shownOpacity();
    // Other blendings can change the target even with a tint of zero, so only the default one is
    // skipped.
    if (!m_texture || (opacity == 0 && m_blend == Blend{})) return;
    const Size size = contentSize(), picture = m_texture->size();
    // The sprite's two edges after the transform; the other corners follow by addition, also when
    // it is rotated or skewed.
    const Point origin{t.tx, t.ty}, right{t.a * size.width, t.b * size.width},
        up{t.c * size.height, t.d * size.height};
    // The rectangle counts from the picture's top, so maxY is its lower edge: {64, 0, 32, 16} in a
    // 128 × 64 picture gives 0.5 to 0.75 across and 0 to 0.25 down.
    float left = m_rect.x / picture.width, far = m_rect.maxX() / picture.width;
    float top = m_rect.y / picture.height, bottom = m_rect.maxY() / picture.height;
    // Flipping swaps texture coordinates only; the quad stays in place.
    if (m_flipX) std::swap(left, far);
    if (m_flipY) std::swap(top, bottom);
    const Color4 tint = premultiplied(color(), opacity);
    const Point end = origin + right, high = origin + up, corner = end + up;
    renderer.quad(m_texture.get(), m_blend,
                  {{origin.x, origin.y, left, bottom, tint},
                   {end.x, end.y, far, bottom, tint},
                   {high.x, high.y, left, top, tint},
                   {corner.x, corner.y, far, top, tint}},
                  globalZ());
}

}  // namespace stage
