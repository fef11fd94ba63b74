#include "BehaviorInteractiveLayer.h"

#include "Touch.h"

using namespace stage;
using WUX::Behavior;

WUX::QzTouch BehaviorInteractiveLayer::convertTouchToNodeSpaceQzTouch(const Touch& touch) const {
    const auto inParent = [&](Point world) { return parent() ? parent()->toNode(world) : world; };
    return {inParent(touch.location()), inParent(touch.previousLocation()), inParent(touch.startLocation())};
}

bool BehaviorInteractiveLayer::onTouchBegan(Touch& touch, const TouchEvent& event) {
    const Ptr<Node> self = this;  // scripts may close the layer
    const WUX::QzTouch where = convertTouchToNodeSpaceQzTouch(touch);
    Behaviors owners;
    for (const auto& listed : m_behaviors)
        if (const Ptr<Behavior> behavior = listed.get(); behavior && behavior->onTouchBegan(where))
            owners.push_back(listed);
    if (owners.empty()) return CInteractiveLayer::onTouchBegan(touch, event);
    m_owners[touch.id()] = std::move(owners);
    return true;
}

bool BehaviorInteractiveLayer::tellOwners(const Touch& touch, Phase phase) {
    const Ptr<Node> self = this;
    const auto found = m_owners.find(touch.id());
    if (found == m_owners.end()) return false;
    const WUX::QzTouch where = convertTouchToNodeSpaceQzTouch(touch);
    for (const auto& owner : Behaviors(found->second))
        if (const Ptr<Behavior> behavior = owner.get()) (behavior.get()->*phase)(where);
    if (phase != &Behavior::onTouchMoved) m_owners.erase(touch.id());
    return true;
}

void BehaviorInteractiveLayer::onTouchMoved(Touch& touch, const TouchEvent& event) {
    if (!tellOwners(touch, &Behavior::onTouchMoved)) CInteractiveLayer::onTouchMoved(touch, event);
}

void BehaviorInteractiveLayer::onTouchEnded(Touch& touch, const TouchEvent& event) {
    if (!tellOwners(touch, &Behavior::onTouchEnded)) CInteractiveLayer::onTouchEnded(touch, event);
}

void BehaviorInteractiveLayer::onTouchCancelled(Touch& touch, const TouchEvent& event) {
    if (!tellOwners(touch, &Behavior::onTouchCancelled)) CInteractiveLayer::onTouchCancelled(touch, event);
}
