#pragma once

#include <functional>
#include <map>

#include "Behavior.h"
#include "CInteractiveLayer.h"

// The engine node of a layer with behaviours. They are asked first about each touch and gesture. A touch that
// some take belongs to these alone until it ends; a movement of a gesture that one takes does nothing else.
class BehaviorInteractiveLayer : public CInteractiveLayer {
public:
    BehaviorInteractiveLayer(QzLayer& layer, IEventObserver* observer, ITouchPointProvider& touch,
                             const std::vector<WUX::Behavior*>& behaviors)
        : CInteractiveLayer(layer, observer, touch), m_behaviors(behaviors.begin(), behaviors.end()) {}

    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) override;

    void pinchGestureStarted() override;
    void onPinch(float scale, stage::Point focus) override;
    void panGestureStarted() override;
    void onPan(stage::Point way) override;
    void onSwipe(stage::Point speed, stage::Point from, stage::Point to) override;
    void gestureEnded(Gesture gesture) override;
    void gestureCancelled(Gesture gesture) override;

private:
    using Behaviors = std::vector<stage::Weak<WUX::Behavior>>;
    using Phase = void (WUX::Behavior::*)(const WUX::QzTouch&);
    WUX::QzTouch convertTouchToNodeSpaceQzTouch(const stage::Touch& touch) const;
    bool tellOwners(const stage::Touch& touch, Phase phase);  // false when the touch isn't theirs
    void tell(const std::function<void(WUX::Behavior&)>& news) const;
    // Asks every behaviour, also after one has said yes; true when any did.
    bool ask(const std::function<bool(WUX::Behavior&)>& question) const;

    const Behaviors m_behaviors;
    std::map<int, Behaviors> m_owners;  // by finger
};
