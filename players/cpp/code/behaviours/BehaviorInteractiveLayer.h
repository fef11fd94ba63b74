#pragma once

#include <map>

#include "Behavior.h"
#include "CInteractiveLayer.h"

// The engine node of a layer with behaviours. They are asked first about each touch; one that any of them
// takes belongs to these alone until it ends.
class BehaviorInteractiveLayer : public CInteractiveLayer {
public:
    BehaviorInteractiveLayer(QzLayer& layer, IEventObserver* observer, ITouchPointProvider& touch,
                             const std::vector<WUX::Behavior*>& behaviors)
        : CInteractiveLayer(layer, observer, touch), m_behaviors(behaviors.begin(), behaviors.end()) {}

    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) override;

private:
    using Behaviors = std::vector<stage::Weak<WUX::Behavior>>;
    using Phase = void (WUX::Behavior::*)(const WUX::QzTouch&);
    WUX::QzTouch convertTouchToNodeSpaceQzTouch(const stage::Touch& touch) const;
    bool tellOwners(const stage::Touch& touch, Phase phase);  // false when the touch isn't theirs

    const Behaviors m_behaviors;
    std::map<int, Behaviors> m_owners;  // by finger
};
