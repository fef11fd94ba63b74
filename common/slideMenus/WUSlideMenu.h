#pragma once

#include "WUPrioritizedMenu.h"

class WUSlideMenu;

// Hears what happens to a slide menu, which holds it weakly.
class WUSlideMenuProtocol : public virtual stage::Counted {
public:
    virtual void informTouch(WUSlideMenu*) {}  // a touch began on an item, moved or ended
    // Called for each child of the item that became the active one, or stopped being it.
    virtual void informItemActivated(stage::Node* /*child*/, WUSlideMenu*) {}
    virtual void informItemDeactivated(stage::Node* /*child*/, WUSlideMenu*) {}
};

// A strip of items, or several lanes of them, that a finger drags along one axis. It glides on after the
// finger has lifted, and either springs back from beyond its ends or is looped, if it has enough items.
//
//     auto* menu = WUSlideMenu::menuWithItemsIndent({100, 100}, {300, 100}, false, false, items);
//     menu->setTouchArea({x, y, 300, 100});  // clips it, too
//     menu->setPosition(x, y);
//     menu->setTouchEnabled(true);
//
// The items are its children, one per cell in child order. Lengths are points of the menu's own space; speeds
// and friction are points per frame. A growing shift moves the items to the left, or up.
class WUSlideMenu : public WUPrioritizedMenu {
public:
    using Items = std::vector<stage::MenuItem*>;
    static inline bool m_disableAllSliders = false;  // no slide menu takes a touch

    static WUSlideMenu* menuWithItemsIndent(stage::Size itemSize, stage::Size menuSize, bool looped,
                                            bool vertical, const Items& items = {}) {
        return stage::createPooled<WUSlideMenu>(itemSize, menuSize, looped, vertical, items);
    }
    using WUPrioritizedMenu::init;
    bool init(stage::Size itemSize, stage::Size menuSize, bool looped, bool vertical, const Items& items);

    // --- Layout
    virtual void arrangeItems();  // after children were added or removed, or the size has changed
    float step() const { return m_vertical ? m_itemSize.height : m_itemSize.width; }  // of a cell
    bool isVertical() const { return m_vertical; }

    // --- Items. An index beyond the end is reported and changes nothing. With animation, a new item becomes
    // a child only when the others have made room.
    virtual void addItemAt(size_t index, stage::MenuItem* item);
    virtual void removeItemAt(size_t index);
    void enableAnimation() { m_animated = true; }
    void disableAnimation() { m_animated = false; }
    void setAnimationDuration(float seconds) { m_animationDuration = seconds; }
    void finishAnimation();  // at once; the next change does so, too

    // --- Motion
    float getShift() const { return m_shift; }
    void setShift(float shift) { m_shift = shift; }  // the items follow at the next arrangement
    float maxShift() const;
    void setSpeed(float speed);  // ignored while `scrollBy` is under way
    void setMaxSpeed(float speed) { m_maxSpeed = speed; }
    void setMovementFriction(float friction) { m_friction = friction; }
    void scrollBy(float distance, float seconds);  // touches are refused until it has arrived
    void nextState();                              // one frame; it calls this itself while on the stage

    // --- Touches. The area lies in the parent's space. A menu that has one takes no touch outside it and is
    // clipped: to the area's size, or with its visibility off to the menu's own.
    void setTouchArea(const stage::Rect& area) { m_touchArea = area; }
    void setTouchAreaVisibility(bool visible) { m_touchAreaVisibility = visible; }
    void setMenuTakesTouchOnSurface(bool takes) { m_takesTouchOnSurface = takes; }  // between the items
    void setTouchedItemColor(stage::Color3 color) { m_touchedItemColor = color; }
    void setTouchDelegate(WUSlideMenuProtocol* delegate) { m_delegate = delegate; }
    WUSlideMenuProtocol* getTouchDelegate() const { return m_delegate.get(); }

    // --- The active item is the one that was tapped last.
    virtual void setSelectedItem(stage::MenuItem* item);  // the delegate hears only of the old one
    void notifyUnselectOfActiveItem();
    virtual void unselectItem();  // the one under the finger won't be activated

    // --- The sound plays whenever a glide passes the middle of a cell. The notifications are posted for each
    // frame and each move with a negative or a positive speed; "" posts none.
    void setScrollSound(const std::string& file) { m_scrollSound = file; }
    virtual void playScrollSound();
    void setOnMovingUpOrLeftNotification(const std::string& name) { m_onMovingUpOrLeft = name; }
    void setOnMovingDownOrRightNotification(const std::string& name) { m_onMovingDownOrRight = name; }

    void setTouchEnabled(bool on) override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event = {}) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event = {}) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& event = {}) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event = {}) override;
    void onEnterStage() override;
    void onLeaveStage() override;
    void update(float) override { nextState(); }
    using Node::visit;
    void visit(stage::Renderer& renderer, const stage::Affine& parentTransform, unsigned flags) override;

protected:
    virtual void handleSpeedTick();
    virtual void arrangeItemsInternally();
    virtual bool isLongEnoughToLoop() const;
    int lanes() const;  // items side by side across the axis
    int columns() const;

    static constexpr float rounding = 0.01f;  // that lengths may be off by
    float m_shift = 0, m_speed = 0;
    bool m_looped = false, m_autoScrolling = false;

private:
    float wrapped(float shift) const;
    void addToShift(float way);
    void springMenuBackIfNedded();
    void changeActiveItemToSelectedItem();
    void informDelegate();
    void letGoOfFinger();
    void slideItems(size_t first, float cells);

    stage::Size m_itemSize;
    bool m_vertical = false, m_mayLoop = false;
    float m_maxSpeed = 48, m_friction = 0.5f;
    float m_autoScrollTarget = 0, m_autoScrollLeft = 0;

    stage::Rect m_touchArea;
    bool m_touchAreaVisibility = true, m_takesTouchOnSurface = true;
    stage::Color3 m_touchedItemColor{150, 150, 200};
    stage::Weak<stage::Touch> m_finger;  // that holds the menu still
    stage::Weak<stage::MenuItem> m_activeItem;
    stage::Weak<WUSlideMenuProtocol> m_delegate;

    bool m_animated = false;
    float m_animationDuration = 0.25f;
    stage::Ptr<stage::MenuItem> m_newItem;  // waits for its room
    size_t m_newIndex = 0;

    std::string m_scrollSound, m_onMovingUpOrLeft, m_onMovingDownOrRight;
};
