/*
 * Gives a node the window's size and passes touches and accelerometer samples on to its virtual
 * methods. The touch listener exists only while touch is on, so it also serves as the on/off
 * state, and switching on again builds a new one.
 */
#include "Layer.h"

#include "Director.h"

namespace stage {

Layer::Layer() {
    setIgnoreAnchor(true);
    setAnchor({0.5f, 0.5f});
}

bool Layer::init() {
    setContentSize(Director::get().winSize());
    return Node::init();
}

void Layer::setTouchEnabled(bool on) {
    Dispatcher& dispatcher = Director::get().dispatcher();
    if (m_listener) dispatcher.remove(m_listener.get());
    m_listener = nullptr;
    if (!on) return;
    m_listener = make<TouchListener>();
    m_listener->swallow = true;
    m_listener->began = [this](Touch& touch, const TouchEvent& event) {
        // Climbs through all enclosing layers; a single one that clips the point is enough to
        // refuse the touch.
        for (const auto* below = ancestor<Layer>(); below; below = below->ancestor<Layer>())
            if (below->isPointClipped(touch.location())) return false;
        return onTouchBegan(touch, event);
    };
    m_listener->moved = [this](Touch& touch, const TouchEvent& event) { onTouchMoved(touch, event); };
    m_listener->ended = [this](Touch& touch, const TouchEvent& event) { onTouchEnded(touch, event); };
    m_listener->cancelled = [this](Touch& touch, const TouchEvent& event) { onTouchCancelled(touch, event); };
    dispatcher.add(m_listener.get(), this);
    dispatcher.setPriority(m_listener.get(), m_touchPriority);
}

void Layer::setAccelerometerEnabled(bool on) {
    Accelerometer& accelerometer = Director::get().dispatcher().accelerometer();
    accelerometer.remove(this);
    // Off ends only this layer's listening; the accelerometer itself keeps running, as other
    // layers may use it.
    if (!on) return;
    accelerometer.listen(this, [this](const Acceleration& sample) { onAcceleration(sample); });
    accelerometer.setEnabled(true);
}

void Layer::setTouchPriority(int priority) {
    // Kept even without a listener, so that the next setTouchEnabled can apply it.
    m_touchPriority = priority;
    if (m_listener) Director::get().dispatcher().setPriority(m_listener.get(), priority);
}

}  // namespace stage
