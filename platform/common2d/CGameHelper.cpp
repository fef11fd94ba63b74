/*
 * Makes a new sprite, from the same part of a texture or from another image, and gives it the
 * placement of an existing one.
 */
#include "CGameHelper.h"

using stage::Sprite;

namespace {
Sprite* place(Sprite* copy, const Sprite& sprite) {
    if (!copy) return nullptr;
    copy->setAnchor(sprite.anchor());
    copy->setPosition(sprite.position());
    copy->setScale(sprite.scaleX(), sprite.scaleY());
    copy->setRotation(sprite.rotation());
    copy->setFlipX(sprite.flipX());
    copy->setFlipY(sprite.flipY());
    return copy;
}
}  // namespace

Sprite* CGameHelper::copySprite(const Sprite* sprite) {
    if (!sprite) return nullptr;
    Sprite* copy =
        sprite->texture() ? Sprite::create(sprite->texture(), sprite->textureRect()) : Sprite::create();
    // A sprite without a texture has no picture to take its size from, and a size may have been
    // set apart from the picture.
    copy->setContentSize(sprite->contentSize());
    return place(copy, *sprite);
}

Sprite* CGameHelper::copySprite(const std::string& image, const Sprite* sprite) {
    return sprite ? place(Sprite::create(image), *sprite) : nullptr;
}
