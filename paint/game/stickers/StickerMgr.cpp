/*
 * Holds at most one selected sticker and turns the finger's way and the gestures into changes of
 * its sprite. onTouchBegan() selects it and notes where everything starts; later moves are
 * reckoned from those starts, not added up from event to event. drop() then either throws the
 * sticker away or has letGo() release it. The finger's lift and a gesture's end both lead there,
 * and whichever comes second finds m_selected empty and does nothing. selectedSprite(), letGo()
 * and drop() need a selection, so their callers check for one.
 */
#include "StickerMgr.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "GameHelpers.h"
#include "OwnPictures.h"
#include "PaintResources.h"
#include "qzLog.h"

using namespace stage;
using qzServices::GestureRecognizer;

bool StickerMgr::init() {
    if (!Layer::init()) return false;
    m_engine = StickerEngine::create(true);
    m_trash = createPooled<StickerTrash>();
    addChild(m_engine.get(), 100);
    addChild(m_trash.get(), 300);
    m_minScale = 0.5f;
    m_maxScale = 1.5f;
    return true;
}

void StickerMgr::addSticker(const std::string& path, const std::string& sound) {
    PaintItemBase* item = nullptr;
    if (path.ends_with("zvbi")) item = createPooled<PaintAnimationItem>(path, sound);
    if (path.ends_with("png")) item = createPooled<PaintImageItem>(path);
    if (!item) return;
    m_engine->addItem(item);
    // Both points are percentages of the window, converted so that the sticker lands in its middle
    // even if the engine is zoomed or panned.
    item->arrive(m_engine->toNode(percentageToLocation({50, 20})),
                 m_engine->toNode(percentageToLocation({50, 50})));
    item->startOnTouchAnimation();
}

void StickerMgr::resetPainting() {
    if (m_selected) letGo();
    m_engine->resetPainting();
}

void StickerMgr::settle() {
    if (m_selected) letGo();
    // After letGo(), which only starts to slide the can out; this ends the slide at once.
    m_trash->putAway();
    // A copy, because removing an item may change the list that the loop walks through.
    for (const auto& sticker : std::vector(m_engine->stickers())) {
        auto& item = static_cast<PaintItemBase&>(*sticker);
        item.stopRunningAction();
        item.finishArrival();
        if (!m_engine->isItemInScene(&item)) item.removeFromParent();  // it was shrinking away
    }
}

void StickerMgr::fitIntoPage() {
    const Size page = Director::get().winSize(), before = contentSize();
    if (page == before) return;
    setContentSize(page);
    m_engine->setContentSize(page);
    const Affine toPage = fromPageOf(before);
    for (const auto& sticker : m_engine->stickers()) {
        Sprite& sprite = *static_cast<PaintItemBase&>(*sticker).getSprite();
        sprite.setPosition(toPage * sprite.position());
        // The factor a serves both directions, which keeps the proportions, and the sign of a
        // mirrored sticker survives: -0.8 times 1.25 is -1.
        sprite.setScale(sprite.scaleX() * toPage.a, sprite.scaleY() * toPage.a);
    }
    // init() adds the can's pictures anew, so the old ones must go first or there would be two of
    // each.
    m_trash->removeAllChildren();
    m_trash->init();
}

// --- The finger

bool StickerMgr::onTouchBegan(Touch& touch, const TouchEvent&) {
    auto* item = m_selected ? nullptr : static_cast<PaintItemBase*>(m_engine->animationTouched(touch));
    if (!item) return false;
    m_selected = item;
    item->stopRunningAction();
    m_engine->setCurrentAnimation(item);
    m_engine->addSticker(item);
    m_trash->moveIn();
    m_dragStart = selectedSprite().position();
    // A cancelled gesture restores all three, also those that never began.
    pinchGestureStarted();
    rotateGestureStarted();
    panGestureStarted();
    return true;
}

void StickerMgr::onTouchMoved(Touch& touch, const TouchEvent&) {
    // The whole way since the finger came down, so a still sticker pushed against an edge is under
    // the finger again once that returns.
    if (m_selected) moveStickerBy(m_dragStart, touch.location() - touch.startLocation(), &touch);
}

void StickerMgr::onTouchEnded(Touch& touch, const TouchEvent&) {
    if (m_selected) drop(&touch);
}

void StickerMgr::onTouchCancelled(Touch&, const TouchEvent&) {
    if (m_selected) letGo().startIdleTimer();
}

// The can is zoomed with the stickers, and so is its area.
bool StickerMgr::isOverTrash(const Touch* finger) const {
    // The sticker may be held by its rim or stopped at an edge, so the finger's own position
    // counts as well. Gestures pass no finger.
    return m_trash->takes(m_engine->nodeToParent() * selectedSprite().position()) ||
           (finger && m_trash->takes(toNode(*finger)));
}

// The way is one of the window, in which the engine may be zoomed.
void StickerMgr::moveStickerBy(Point start, Point way, const Touch* finger) {
    const Point corner = percentageToLocation({100, 100});
    // At a zoom of 2, a way of 40 in the window moves the sprite by 20 in the engine.
    m_selected->dragTo(m_engine->toNode(m_engine->toWorld(start) + way),
                       m_engine->worldToNode() * Rect{0, 0, corner.x, corner.y});
    const bool isTrash = isOverTrash(finger);
    m_selected->setTint(isTrash ? Color3{40, 40, 40} : Color3{});
    m_trash->setOpen(isTrash);
}

void StickerMgr::drop(const Touch* finger) {
    if (!isOverTrash(finger)) return letGo().startOnTouchAnimation();
    tinsora::playUnmuted("painter/stickerTrash");
    // The selection is emptied without letGo(), so the sticker stays dark while it vanishes, and
    // the can waits 0.3 seconds before it leaves.
    m_engine->removeAnimationItemFromScene(std::exchange(m_selected, {}).get());
    m_trash->moveOut(0.3f);
}

PaintItemBase& StickerMgr::letGo() {
    m_selected->setTint({});
    m_trash->moveOut(0);
    return *std::exchange(m_selected, {}).get();
}

// --- Gestures

void StickerMgr::activateGestures() {
    if (std::exchange(m_gesturesActive, true)) return;
    for (const Gesture gesture : {Gesture::rotate, Gesture::pinch, Gesture::pan})
        GestureRecognizer::Instance().listen(*this, gesture, 2, false);
}

void StickerMgr::deActivateGestures() {
    if (!std::exchange(m_gesturesActive, false)) return;
    qzPrint("Listener totally removed in tinsora");
    GestureRecognizer::Instance().stop(*this);
}

void StickerMgr::pinchGestureStarted() {
    if (m_selected) m_pinchStart = {std::abs(selectedSprite().scaleX()), selectedSprite().scaleY()};
}

// A mirrored sticker stays mirrored.
void StickerMgr::onPinch(float scale, Point) {
    if (!m_selected) return;
    const auto scaled = [&](float start) { return std::clamp(start * scale, m_minScale, m_maxScale); };
    // From a start of 0.8, a scale of 3 would give 2.4 and is cut to 1.5; a sprite with a negative
    // x scale gets -1.5. The start holds no sign, so a flip during the gesture is kept.
    selectedSprite().setScale(std::copysign(scaled(m_pinchStart.x), selectedSprite().scaleX()),
                              scaled(m_pinchStart.y));
}

void StickerMgr::rotateGestureStarted() {
    if (m_selected) m_rotationStart = selectedSprite().rotation();
}

void StickerMgr::onRotation(float radians) {
    if (m_selected) selectedSprite().setRotation(m_rotationStart + radians * 180 / std::numbers::pi_v<float>);
}

void StickerMgr::panGestureStarted() {
    if (m_selected) m_panStart = selectedSprite().position();
}

void StickerMgr::onPan(Point way) {
    if (m_selected) moveStickerBy(m_panStart, {way.x, -way.y}, nullptr);
}

void StickerMgr::gestureEnded(Gesture gesture) {
    GestureListener::gestureEnded(gesture);
    if (m_selected) drop(nullptr);
}

void StickerMgr::gestureCancelled(Gesture gesture) {
    GestureListener::gestureEnded(gesture);
    if (!m_selected) return;
    // A scale of 1 and a turn of 0 bring back the noted starts. The sticker stays selected, so the
    // finger can go on dragging it.
    onPinch(1, {});
    onRotation(0);
    selectedSprite().setPosition(m_panStart);
}
