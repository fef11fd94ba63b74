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
    renderer.rectangle(m_texture.get(), m_blend, transform, {0, 0, contentSize().width, contentSize().height},
                       texturePart(), premultiplied(color(), opacity), globalZ());
}

}  // namespace stage
