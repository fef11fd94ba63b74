/*
 * Tells a drag out of the menu from scrolling in it. A touch above the top edge that holds an item
 * goes to the delegate, and other moves scroll as usual.
 */
#include "DraggableItemSlideMenu.h"

using namespace stage;

void DraggableItemSlideMenu::itemSelected(MenuItem& item) {
    if (dragDelegate) dragDelegate->itemSelected(item);
}

void DraggableItemSlideMenu::onTouchMoved(Touch& touch, const TouchEvent& event) {
    const bool isAbove = toNode(touch).y > contentSize().height;
    if (!isAbove || !dragDelegate || (!m_selectedItem && !m_draggedItem))
        return WUSlideMenu::onTouchMoved(touch, event);
    if (!m_selectedItem) return dragDelegate->itemDragMoved(*m_draggedItem, touch);
    // Kept before unselectItem() clears the selection. Without a selected item the end of the
    // touch is no tap.
    m_draggedItem = m_selectedItem.get();
    unselectItem();
    dragDelegate->itemDragBegan(*m_draggedItem, touch);
}

void DraggableItemSlideMenu::onTouchEnded(Touch& touch, const TouchEvent& event) {
    const Ptr<Node> alive = this;
    WUSlideMenu::onTouchEnded(touch, event);
    // Emptied before the call, so a drag ends just once.
    if (const auto item = std::exchange(m_draggedItem, {}); item && dragDelegate)
        dragDelegate->itemDragEnded(*item, touch);
}

void DraggableItemSlideMenu::onTouchCancelled(Touch& touch, const TouchEvent& event) {
    const Ptr<Node> alive = this;
    if (std::exchange(m_draggedItem, {}) && dragDelegate) dragDelegate->handleTouchCancelled(touch, event);
    WUSlideMenu::onTouchCancelled(touch, event);
}
