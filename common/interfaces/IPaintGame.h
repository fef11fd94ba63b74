#pragma once

#include "Components.h"

namespace WUX {
class Behavior;
}

// The paint game, as the layer that hosts it hands it to scripts.
class IPaintGame : public WUX::IPaintLayerComponent {
public:
    virtual void setBehaviorDelegate(WUX::Behavior* behavior) = 0;  // hears what is painted; may be null

    // The game shows its own menu bar only on pages that no script drives.
    virtual void behaviorsStarted() = 0;  // those of the layer
    virtual void scriptTookOver() = 0;    // it has asked for the component
};
