#pragma once

#include "Dispatcher.h"
#include "Node.h"

namespace stage {

// A surface of the window's size. Its position is its lower-left corner; the anchor is only the pivot of
// scale and rotation.
class Layer : public Node {
public:
    static Layer* create() { return createPooled<Layer>(); }
    Layer();
    bool init() override;

    // Fingers go to the layer where it is drawn, or at a fixed priority, and no further once it claims them.
    virtual void setTouchEnabled(bool on);  // on again: as if newly added
    bool touchEnabled() const { return static_cast<bool>(m_listener); }
    void setTouchPriority(int priority);  // 0 = where it is drawn
    // What lies on the layer can't be seen there, so no layer on it gets the touch.
    virtual bool isPointClipped(Point) const { return false; }

    // How the device is held, from the accelerometer. Switching it on for one layer does so for all.
    virtual void setAccelerometerEnabled(bool on);
    virtual void onAcceleration(const Acceleration&) {}

    virtual bool onTouchBegan(Touch&, const TouchEvent& = {}) { return false; }
    virtual void onTouchMoved(Touch&, const TouchEvent& = {}) {}
    virtual void onTouchEnded(Touch&, const TouchEvent& = {}) {}
    virtual void onTouchCancelled(Touch&, const TouchEvent& = {}) {}

private:
    Ptr<TouchListener> m_listener;
    int m_touchPriority = 0;
};

}  // namespace stage
