/*
 * Gives a sprite touch tests, dragging and a base position to which an action can bring it back.
 * `setPosition` records the first position as the base, and the loader replaces that once the
 * attributes are there.
 */
#include "QzBaseSprite.h"

#include "GameHelpers.h"
#include "Motions.h"
#include "Touch.h"

using namespace stage;

namespace VodiradOdov {

namespace {
class BaseSpriteLoader : public WUX::LoaderOf<QzBaseSprite> {
    void onAttributes(Node& node, bool enabled) override {
        auto& sprite = static_cast<QzBaseSprite&>(node);
        sprite.setEnabled(enabled);
        // The first position set during loading need not be the final one.
        sprite.setBasePosition(sprite.position());
    }
};

// A bounding box is in the parent's space, so it is the parent's transform that makes boxes under
// different parents comparable.
Rect boxInWorld(const Node& node) { return node.parentToWorld() * node.boundingBox(); }
}  // namespace

void QzBaseSprite::registerZvbNodeLoader(WUX::NodeLoaderLibrary& library) {
    library.registerLoader("QzBaseSprite", make<BaseSpriteLoader>().get());
}

bool QzBaseSprite::isTouched(const Touch& touch) const {
    return m_enabled && shown() && contains(touch.location());
}

bool QzBaseSprite::isTouchingObject(const Node* node) const {
    return node && boxInWorld(*this).intersects(boxInWorld(*node));
}

void QzBaseSprite::moveToTouch(const Touch& touch) {
    setPosition(parent() ? parent()->toNode(touch) : touch.location());
}

Action* QzBaseSprite::getGoToAction() const { return MoveTo::create(0.25, getBasePosition()); }

void QzBaseSprite::bringToFront() { bringNodeToFront(this); }
void QzBaseSprite::bringToBack() { bringNodeToBack(this); }

void QzBaseSprite::setPosition(Point to) {
    Sprite::setPosition(to);
    // Later moves, such as dragging, leave the base alone.
    if (!m_basePosition) m_basePosition = position();
}

}  // namespace VodiradOdov
