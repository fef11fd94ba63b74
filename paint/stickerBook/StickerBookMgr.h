#pragma once

#include <set>

#include "DraggableItemSlideMenu.h"
#include "PaintMgr.h"
#include "QzStickerBook.h"

// What a sticker book shows. In drawing mode it is a canvas. In sticker mode a finger picks up a sticker,
// which then follows it, is pinched and turned with a second one, and is thrown away in the deletion area.
//
// A sticker is selected until its finger has lifted and the gestures that began on it have ended. Meanwhile
// gestures move nothing else.
class StickerBookMgr : public PaintMgr, public DraggableItemSlideMenuDelegate {
public:
    using PaintMgr::init;
    bool init(QzStickerBook& book);
    void onEntryFinished() override;
    void onLeaveStage() override;

    // --- For content
    void setStickerMode(bool on);
    void setBackgroundImage(const std::string& name);
    void setFrameImage(const std::string& name);  // the one that is shown goes
    // It flies from a point of the window to where the book wants new stickers.
    void addSticker(const std::string& image, const std::string& sound, stage::Point from, float height = 1);
    void setDelegate();  // of the sticker sliders that are shown
    void resetPainting() override;

    // --- For the record
    void add(Sticker& sticker);
    void restore(const StickerBookFile& file) override;
    bool savePictures(const std::string& folder, StickerBookFile& file) const override;

    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) override;

    // --- From its sliders, in either mode
    void itemSelected(stage::MenuItem& item) override;
    void itemDragBegan(stage::MenuItem& item, stage::Touch& touch) override;
    void itemDragMoved(stage::MenuItem&, stage::Touch& touch) override { drag(touch); }
    void itemDragEnded(stage::MenuItem& item, stage::Touch& touch) override;
    void handleTouchCancelled(stage::Touch&, const stage::TouchEvent&) override { letGo(); }

    void pinchGestureStarted() override;
    void onPinch(float scale, stage::Point focus) override;
    void panGestureStarted() override;
    void onPan(stage::Point way) override;
    void rotateGestureStarted() override;
    void onRotation(float radians) override;
    void gestureEnded(Gesture gesture) override;
    void gestureCancelled(Gesture gesture) override;

private:
    struct Selection {
        stage::Ptr<Sticker> sticker;
        stage::Weak<stage::Touch> finger;  // null once it has lifted
        stage::Point grip;                 // from the finger to the sticker, in the sticker engine
        bool isTap = true;                 // the finger hasn't really moved
        std::set<Gesture> gestures;
        // As it was when each gesture began.
        stage::Point startScale, startPosition;
        float startRotation = 0;
    };

    std::vector<Sticker*> stickers() const;  // without those that were thrown away
    Sticker* createSticker(const std::string& image, const std::string& sound);
    StickerBookSupplies::Offer offerOf(const stage::MenuItem& item) const;
    void countStickers() const;
    void play(const CBaseString QzStickerBook::*sound);
    void notify(const CBaseString QzStickerBook::*notification) const;

    void pick(Sticker& sticker, stage::Touch& touch);
    void drag(const stage::Touch& touch);
    void moveStickerTo(stage::Point target, bool turns);
    bool isInDeletionArea(const stage::Touch& touch) const;
    void drop(const stage::Touch& touch);
    void letGo();
    void clearSelection();
    bool startOnSticker(Gesture gesture);
    bool isOnSticker(Gesture gesture) const { return m_selection.gestures.contains(gesture); }
    bool isOnCanvas(Gesture gesture) const {
        return !m_selection.sticker && m_canvasGestures.contains(gesture);
    }
    bool isHeldBy(const stage::Touch& touch) const { return m_selection.finger == &touch; }

    stage::Weak<QzStickerBook> m_book;
    std::string m_counterName;
    bool m_isStickerMode = false;
    Selection m_selection;
    std::set<Gesture> m_canvasGestures;
};
