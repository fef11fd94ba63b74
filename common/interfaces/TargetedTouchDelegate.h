#pragma once

namespace stage {
class Touch;
struct TouchEvent;
}  // namespace stage

// An object that follows fingers by itself: a canvas, a slider, a tool.
class TargetedTouchDelegate {
public:
    virtual ~TargetedTouchDelegate() = default;
    virtual bool handleTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) = 0;  // true = claimed
    virtual void handleTouchMoved(stage::Touch& touch, const stage::TouchEvent& event) = 0;
    virtual void handleTouchEnded(stage::Touch& touch, const stage::TouchEvent& event) = 0;
    virtual void handleTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) = 0;
};
