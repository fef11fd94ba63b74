/*
 * Draws a sticker's picture into textures of its own: unchanged to save it, or widened and
 * whitened to make a glow that pulses above it. The glow is a child held by a weak pointer, so
 * darkening or flipping the sticker reaches it only while there is one. A new glow copies the
 * flip, as it is drawn from the unflipped picture.
 */
#include "Sticker.h"

#include "Actions.h"
#include "Director.h"
#include "RenderTexture.h"
#include "Renderer.h"

using namespace stage;

namespace {
// The picture as it is in its file, drawn once for each step up and to the right that makes it wider.
RenderTexture* smeared(const Sprite& sprite, int steps) {
    Sprite* plain = Sprite::create(sprite.texture(), sprite.textureRect());
    if (!plain || !Director::get().hasRenderer()) return nullptr;
    const Size size = plain->contentSize();
    auto* picture =
        RenderTexture::create(static_cast<int>(size.width) + steps, static_cast<int>(size.height) + steps);
    if (!picture) return nullptr;
    plain->setAnchor({0, 0});
    picture->begin();
    // Both ends count, so 4 steps draw it 25 times, and a picture of 100 by 60 fills 104 by 64.
    for (int y = 0; y <= steps; ++y)
        for (int x = 0; x <= steps; ++x) {
            plain->setPosition(static_cast<float>(x), static_cast<float>(y));
            plain->visit();
        }
    picture->end();
    return picture;
}

// The sprite's shape in white, two pixels wider on every side.
Sprite* createGlowSpriteForNode(const Sprite& sprite) {
    RenderTexture* shape = smeared(sprite, 4);
    if (!shape) return nullptr;
    const Size size = shape->texture()->size();
    shape->begin();
    // Multiplies the new colour by the alpha already drawn there, so the shape stays and the
    // picture's own colours go.
    Director::get().renderer().rectangle(nullptr, {772, 0},  // GL_DST_ALPHA, GL_ZERO
                                         {}, {0, 0, size.width, size.height}, {}, Color4{});
    shape->end();
    Sprite* glow = shape->sprite();
    glow->setBlend({770, 1});  // GL_SRC_ALPHA, GL_ONE
    return glow;
}
}  // namespace

void Sticker::setGlowing(bool glowing) {
    // The old glow goes first, so calling this twice with true still leaves just one.
    if (m_glow) m_glow->removeFromParent();
    m_glow = glowing ? createGlowSpriteForNode(*this) : nullptr;
    if (!m_glow) return;
    constexpr uint8_t faint = 32, bright = 96;
    addChild(m_glow.get(), 1);
    m_glow->setPosition(contentSize().width / 2, contentSize().height / 2);
    m_glow->setFlipX(flipX());
    m_glow->setOpacity(faint);
    m_glow->run(
        RepeatForever::create(Sequence::create(FadeTo::create(0.5f, bright), FadeTo::create(0.5f, faint))));
}

void Sticker::markAsTrash(bool isTrash) {
    setColor(isTrash ? Color3{40, 40, 40} : Color3{});
    if (m_glow) m_glow->setVisible(!isTrash);
}

void Sticker::faceRight(bool right) {
    setFlipX(right);
    if (m_glow) m_glow->setFlipX(right);
}

bool Sticker::savePicture(const std::string& path) const {
    // No steps means a single drawing. Flip, scale and rotation aren't in it and have to be saved
    // apart.
    RenderTexture* picture = smeared(*this, 0);
    return picture && picture->save(path);
}
