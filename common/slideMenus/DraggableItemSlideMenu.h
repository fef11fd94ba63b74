#pragma once

#include "GestureListener.h"
#include "WUSlideMenu.h"

// Gets the items that are pulled out of a menu, which holds it weakly. The item itself stays in the menu.
class DraggableItemSlideMenuDelegate : public virtual stage::Counted {
public:
    virtual void itemDragBegan(stage::MenuItem& item, stage::Touch& touch) = 0;
    virtual void itemDragMoved(stage::MenuItem& item, stage::Touch& touch) = 0;  // while above the menu
    virtual void itemDragEnded(stage::MenuItem& item, stage::Touch& touch) = 0;
    virtual void handleTouchCancelled(stage::Touch&, const stage::TouchEvent&) {}  // instead of the end
    virtual void itemSelected(stage::MenuItem&) {}                                 // a tap
};

// A slide menu whose items can be dragged out over its top edge.
class DraggableItemSlideMenu : public WUSlideMenu, public qzServices::GestureListener {
public:
    static DraggableItemSlideMenu* menuWithItemsIndent(stage::Size itemSize, stage::Size menuSize,
                                                       bool looped, bool vertical) {
        return stage::createPooled<DraggableItemSlideMenu>(itemSize, menuSize, looped, vertical, Items{});
    }

    stage::Weak<DraggableItemSlideMenuDelegate> dragDelegate;  // no drag begins without one
    void itemSelected(stage::MenuItem& item);

    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event = {}) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& event = {}) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event = {}) override;

private:
    stage::Ptr<stage::MenuItem> m_draggedItem;
};
