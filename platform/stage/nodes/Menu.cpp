/*
 * Turns one finger's touch into selecting and activating menu items. A touch is claimed only if it
 * begins on an item; from then on the menu tracks it, and the selection follows the finger,
 * dropping to none between items. Lifting activates what is selected, while cancelling, disabling
 * or leaving the stage lets go without activating.
 */
#include "Menu.h"

#include <ranges>

namespace stage {

Menu* Menu::create(const std::vector<MenuItem*>& items) {
    Menu* menu = createPooled<Menu>();
    for (MenuItem* item : items) menu->addChild(item);
    return menu;
}

bool Menu::init() {
    if (!Layer::init()) return false;
    setTouchEnabled(true);
    return true;
}

bool Menu::initWithItems(const std::vector<MenuItem*>& items) {
    if (!init()) return false;
    for (MenuItem* item : items) addChild(item);
    return true;
}

void Menu::setEnabled(bool enabled) {
    m_enabled = enabled;
    if (!enabled) letGo();
}

// From here on the finger that is down reports no more.
void Menu::setTouchEnabled(bool on) {
    letGo();
    Layer::setTouchEnabled(on);
}

void Menu::onLeaveStage() {
    letGo();
    Layer::onLeaveStage();
}

bool Menu::onTouchBegan(Touch& touch, const TouchEvent&) {
    if (m_state == State::tracking || !m_enabled || !shown()) return false;
    MenuItem* item = itemUnder(touch);
    if (!item) return false;
    m_state = State::tracking;
    select(item);
    return true;
}

void Menu::onTouchMoved(Touch& touch, const TouchEvent&) {
    if (m_state == State::tracking) select(itemUnder(touch));
}

void Menu::onTouchEnded(Touch&, const TouchEvent&) {
    if (m_state != State::tracking) return;
    const Ptr<Menu> alive = this;  // the callback may unload the menu or rebuild it
    // Null when the finger lifts beside the items or the item is gone by now.
    if (const Ptr<MenuItem> item = m_selectedItem.get()) {
        select(nullptr);
        item->activate();
    }
    // Set only after the callback, so a touch begun by hand within it is refused while the menu
    // still tracks.
    m_state = State::waiting;
}

void Menu::onTouchCancelled(Touch&, const TouchEvent&) { letGo(); }

MenuItem* Menu::itemUnder(const Touch& touch) const {
    // Backwards, so that of two overlapping items the one added later wins.
    for (const auto& child : children() | std::views::reverse) {
        auto* item = dynamic_cast<MenuItem*>(child.get());
        if (item && item->visible() && item->enabled() && item->contains(touch.location())) return item;
    }
    return nullptr;
}

void Menu::select(MenuItem* item) {
    // Held strongly, and replaced before either item is told, so both already find the new
    // selection in place.
    const Ptr<MenuItem> before = m_selectedItem.get();
    if (before == item) return;
    m_selectedItem = item;
    if (before) before->unselected();
    if (item) item->selected();
}

void Menu::letGo() {
    select(nullptr);
    m_state = State::waiting;
}

}  // namespace stage
