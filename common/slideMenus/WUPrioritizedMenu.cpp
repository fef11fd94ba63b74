/*
 * Puts a menu at the touch priority of a layer and keeps it from taking touches while its scene
 * isn't the running one.
 */
#include "WUPrioritizedMenu.h"

#include "Director.h"
#include "Scene.h"
#include "SpecialLayers.h"

WUPrioritizedMenu* WUPrioritizedMenu::createWithArray(const std::vector<stage::MenuItem*>& items) {
    auto* menu = stage::createPooled<WUPrioritizedMenu>();
    for (stage::MenuItem* item : items) menu->addChild(item);
    return menu;
}

bool WUPrioritizedMenu::init() {
    if (!Layer::init()) return false;
    // Names the base class so that the priority isn't applied yet.
    Menu::setTouchEnabled(true);
    return true;
}

void WUPrioritizedMenu::setTouchEnabled(bool on) {
    // Set first, so that the base class already finds the new priority when it enables touches.
    setTouchPriority(CCreativeStructHelper::getLayerPriority(m_priority));
    Menu::setTouchEnabled(on);
}

bool WUPrioritizedMenu::onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) {
    return isOnRunningScene() && Menu::onTouchBegan(touch, event);
}

bool WUPrioritizedMenu::isOnRunningScene() const {
    return onStage() && ancestor<stage::Scene>() == stage::Director::get().runningScene();
}
