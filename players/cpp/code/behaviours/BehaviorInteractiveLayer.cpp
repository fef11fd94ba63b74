/*
 * Puts behaviours between the touch and gesture input and the ordinary layer. A touch is offered
 * to every living behaviour when it begins; those that take it are remembered under its id and get
 * its later phases, while an untaken touch goes to the base class throughout. Gesture movements
 * are asked about afresh each time, and reach the base class only when no behaviour says yes.
 */
#include "BehaviorInteractiveLayer.h"

#include "Touch.h"

using namespace stage;
using WUX::Behavior;

// Scripts may close the layer: whoever calls one and then goes on with the layer holds it in `self`.

void BehaviorInteractiveLayer::tell(const std::function<void(Behavior&)>& news) const {
    for (const auto& listed : m_behaviors)
        if (const Ptr<Behavior> behavior = listed.get()) news(*behavior.get());
}

bool BehaviorInteractiveLayer::ask(const std::function<bool(Behavior&)>& question) const {
    bool yes = false;
    tell([&](Behavior& behavior) { yes |= question(behavior); });
    return yes;
}

// --- Touches

WUX::QzTouch BehaviorInteractiveLayer::convertTouchToNodeSpaceQzTouch(const Touch& touch) const {
    // Positions are in the parent's space, so they stay steady while the layer itself is dragged
    // or scaled. Without a parent they remain world positions.
    const auto inParent = [&](Point world) { return parent() ? parent()->toNode(world) : world; };
    return {inParent(touch.location()), inParent(touch.previousLocation()), inParent(touch.startLocation()),
            touch.force(), touch.maxForce()};
}

bool BehaviorInteractiveLayer::onTouchBegan(Touch& touch, const TouchEvent& event) {
    const Ptr<Node> self = this;
    const WUX::QzTouch where = convertTouchToNodeSpaceQzTouch(touch);
    Behaviors owners;
    tell([&](Behavior& behavior) {
        if (behavior.onTouchBegan(where)) owners.emplace_back(&behavior);
    });
    // Nothing is stored for this touch, which is how `tellOwners` later knows to leave it to the
    // base class.
    if (owners.empty()) return CInteractiveLayer::onTouchBegan(touch, event);
    m_owners[touch.id()] = std::move(owners);
    return true;
}

bool BehaviorInteractiveLayer::tellOwners(const Touch& touch, Phase phase) {
    const Ptr<Node> self = this;
    const auto found = m_owners.find(touch.id());
    if (found == m_owners.end()) return false;
    const WUX::QzTouch where = convertTouchToNodeSpaceQzTouch(touch);
    // Runs over a copy, because a handler may lead back here and change `m_owners`.
    for (const auto& owner : Behaviors(found->second))
        if (const Ptr<Behavior> behavior = owner.get()) (behavior.get()->*phase)(where);
    // Ended and cancelled both close the touch. It is erased by id, as `found` may no longer be
    // valid after the handlers have run.
    if (phase != &Behavior::onTouchMoved) m_owners.erase(touch.id());
    // Also true when all owners have died meanwhile: the base class never saw this touch begin, so
    // it must not get the rest of it.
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

// --- Gestures

void BehaviorInteractiveLayer::pinchGestureStarted() {
    const Ptr<Node> self = this;
    // A start is only told, not asked about. The base class hears it too and is ready for any
    // movement that no behaviour takes.
    tell([](Behavior& behavior) { behavior.onGestureStarted("pinch"); });
    CInteractiveLayer::pinchGestureStarted();
}

void BehaviorInteractiveLayer::panGestureStarted() {
    const Ptr<Node> self = this;
    tell([](Behavior& behavior) { behavior.onGestureStarted("pan"); });
    CInteractiveLayer::panGestureStarted();
}

void BehaviorInteractiveLayer::onPinch(float scale, Point focus) {
    const Ptr<Node> self = this;
    if (!ask([&](Behavior& behavior) { return behavior.onPinch(0, scale, focus.x, focus.y); }))
        CInteractiveLayer::onPinch(scale, focus);
}

void BehaviorInteractiveLayer::onPan(Point way) {
    const Ptr<Node> self = this;
    if (!ask([&](Behavior& behavior) { return behavior.onPan(way.x, way.y, 0, 0); }))
        CInteractiveLayer::onPan(way);
}

void BehaviorInteractiveLayer::onSwipe(Point speed, Point from, Point to) {
    const Ptr<Node> self = this;
    if (!ask([&](Behavior& behavior) { return behavior.onSwipe(speed.x, speed.y, from, to); }))
        CInteractiveLayer::onSwipe(speed, from, to);
}

void BehaviorInteractiveLayer::gestureEnded(Gesture gesture) {
    const Ptr<Node> self = this;
    tell([&](Behavior& behavior) { behavior.onGestureEnded(gestureTypeToString(gesture)); });
    CInteractiveLayer::gestureEnded(gesture);
}

void BehaviorInteractiveLayer::gestureCancelled(Gesture gesture) {
    const Ptr<Node> self = this;
    tell([](Behavior& behavior) { behavior.onGestureCancelled(); });
    CInteractiveLayer::gestureEnded(gesture);
}
