#pragma once

#include "GestureListener.h"
#include "PaintItems.h"
#include "StickerTrash.h"

// The stickers over the paint game's canvas. One finger picks one up and drags it; with a second one it is
// pinched, turned and panned. It is let go when the first finger lifts or a gesture ends.
//
// It doesn't listen to touches itself: the game passes on those of the finger that holds a sticker.
class StickerMgr : public stage::Layer, public qzServices::GestureListener {
public:
    bool init() override;
    StickerEngine& getStickerEngine() const { return *m_engine; }

    // A name that ends in "zvbi" is an animated sticker, one in "png" a still one, which has no sound.
    void addSticker(const std::string& path, const std::string& sound = {});
    void resetPainting();  // stickers and canvas
    // For leaving the page, which stops all actions: what was under way is finished, and nothing is held.
    void settle();
    void fitIntoPage();  // as the canvas does

    int getIdleAnimationTime() const { return m_idleSeconds; }
    void setIdleAnimationTime(int seconds) { m_idleSeconds = seconds; }
    void setTrashShowPercentageLocationAndArea(stage::Point location, stage::Size area) {
        m_trash->setLocationAndArea(location, area);
    }

    // --- The finger. Only the first call does something while no sticker is selected.
    bool isStickerSelected() const { return static_cast<bool>(m_selected); }
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& = {}) override;  // true: it holds one
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& = {}) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& = {}) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& = {}) override;

    // --- Gestures, on the selected sticker
    void activateGestures();
    void deActivateGestures();
    void pinchGestureStarted() override;
    void onPinch(float scale, stage::Point focus) override;
    void rotateGestureStarted() override;
    void onRotation(float radians) override;
    void panGestureStarted() override;
    void onPan(stage::Point way) override;
    void gestureEnded(Gesture gesture) override;
    void gestureCancelled(Gesture gesture) override;

private:
    stage::Sprite& selectedSprite() const { return *m_selected->getSprite(); }
    bool isOverTrash(const stage::Touch* finger) const;
    void moveStickerBy(stage::Point start, stage::Point way, const stage::Touch* finger);
    void drop(const stage::Touch* finger);
    PaintItemBase& letGo();

    stage::Ptr<StickerEngine> m_engine;
    stage::Ptr<StickerTrash> m_trash;
    int m_idleSeconds = 10;
    bool m_gesturesActive = false;

    stage::Weak<PaintItemBase> m_selected;
    // Of the selected sprite, when the drag and each gesture began.
    stage::Point m_dragStart, m_panStart, m_pinchStart;
    float m_rotationStart = 0;
};
