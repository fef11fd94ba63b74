/*
 * Stacks a background, an optional canvas, stickers and a frame in one layer, and handles the
 * touching and removal of what lies on it. Plain stickers and animated items share m_stickerLayer,
 * while m_animationItems lists the items alone, the current one first. An item therefore has to
 * enter and leave both.
 */
#include "StickerEngine.h"

#include <algorithm>
#include <ranges>

#include "Actions.h"
#include "CMService.h"
#include "GameHelpers.h"

using namespace stage;

namespace {
enum StickerEngineZ { backgroundZ = 1, canvasZ = 2, stickersZ = 100, frameZ = 101 };
constexpr float vanishSeconds = 0.5f;

// The caller chooses the last action, because for an item more than the shrinking sprite has to
// go.
void shrinkAway(Sprite& sprite, Action* remove) {
    sprite.run(Sequence::create(
        Together::create(ScaleTo::create(vanishSeconds, 0), FadeOut::create(vanishSeconds)), remove));
}
}  // namespace

bool StickerEngine::init(bool withPaintEngine) {
    if (!Layer::init()) return false;
    if (withPaintEngine) m_paintEngine = WUPaintEngine::create();
    if (m_paintEngine) addChild(m_paintEngine.get(), canvasZ);
    m_stickerLayer = Node::create();
    addChild(m_stickerLayer.get(), stickersZ);
    return true;
}

void StickerEngine::setColor(Color3 color) {
    if (m_paintEngine) m_paintEngine->setColor(color);
}

void StickerEngine::setOpacity(uint8_t opacity) {
    if (m_paintEngine) m_paintEngine->setOpacity(opacity);
}

void StickerEngine::resetPainting() {
    if (m_paintEngine) m_paintEngine->resetPainting();
    m_stickerLayer->removeAllChildren();
    m_animationItems.clear();
    // The path is cleared at once though the frame takes half a second to fade, so that toggling
    // the same name shows the frame again instead of hiding it.
    m_frame.path.clear();
    if (m_frame.sprite)
        m_frame.sprite->run(Sequence::create(FadeOut::create(vanishSeconds), RemoveSelf::create()));
}

// --- Pictures

void StickerEngine::show(Picture& picture, const std::string& name, int z) {
    // The old picture goes first, so it is gone even when no new one can be made.
    if (picture.sprite) picture.sprite->removeFromParent();
    picture.path = WUX::CMService::lookForFile(name);
    picture.sprite = Sprite::create(picture.path);
    if (!picture.sprite) return;
    picture.sprite->setPosition(percentageToLocation({50, 50}));
    addChild(picture.sprite.get(), z);
}

void StickerEngine::setBackgroundImage(const std::string& name) { show(m_background, name, backgroundZ); }
void StickerEngine::setFrameImage(const std::string& name) { show(m_frame, name, frameZ); }

void StickerEngine::toggleFrameImage(const std::string& name) {
    // m_frame.path is the path that was found, not the name asked for, so the name is looked up
    // before they are compared.
    setFrameImage(WUX::CMService::lookForFile(name) == m_frame.path ? "" : name);
}

// --- Stickers

void StickerEngine::addSticker(Node* sticker) {
    constexpr int z = 2;
    // A sticker that is already in the layer is reordered, not added a second time.
    if (sticker->parent() == m_stickerLayer.get())
        m_stickerLayer->reorderChild(sticker, z);
    else
        m_stickerLayer->addChild(sticker, z);
}

void StickerEngine::removeStickerAnimation(Sprite& sticker) { shrinkAway(sticker, RemoveSelf::create()); }

Node* StickerEngine::stickerTouched(const Touch& touch) const {
    // Later stickers are tried first. One with a running action is passed over, so a sticker that
    // is shrinking away cannot be picked up.
    for (const auto& sticker : std::views::reverse(stickers()))
        if (sticker->contains(touch.location()) && sticker->runningActionCount() == 0) return sticker.get();
    return nullptr;
}

// --- Items

void StickerEngine::addItem(StickerItem* item) {
    addSticker(item);
    // A new item goes to the front and so becomes the current one, which animationTouched tries
    // first.
    m_animationItems.insert(m_animationItems.begin(), item);
}

bool StickerEngine::isItemInScene(const StickerItem* item) const {
    return std::find(m_animationItems.begin(), m_animationItems.end(), item) != m_animationItems.end();
}

void StickerEngine::setCurrentAnimation(StickerItem* item) {
    const auto found = std::find(m_animationItems.begin(), m_animationItems.end(), item);
    // Only the chosen item changes its rank: a, b, c, d with c chosen becomes c, a, b, d. An item
    // not in the list changes nothing.
    if (found != m_animationItems.end()) std::rotate(m_animationItems.begin(), found, found + 1);
}

StickerItem* StickerEngine::animationTouched(const Touch& touch) const {
    for (const auto& item : m_animationItems)
        if (item->isItemTouched(touch)) return item.get();
    return nullptr;
}

void StickerEngine::removeAnimationItemFromScene(StickerItem* item) {
    // The reference is weak because the item may be gone before the half second is over.
    shrinkAway(*item->getSprite(), Call::create([leaving = Weak<StickerItem>(item)] {
        if (leaving) leaving->removeFromParent();
    }));
    // The item leaves the list at once, so no touch finds it while it shrinks.
    std::erase(m_animationItems, item);
}
