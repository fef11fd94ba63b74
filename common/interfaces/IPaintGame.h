#pragma once

#include "Components.h"

namespace WUX {
class Behavior;
}

// The paint game, as the layer that hosts it hands it to scripts.
class IPaintGame : public WUX::IPaintLayerComponent {
public:
    virtual void setBehaviorDelegate(WUX::Behavior* behavior) = 0;  // hears what is painted; may be null
};
