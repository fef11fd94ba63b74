#pragma once

#include "Values.h"

namespace WUX {

// A finger as behaviours see it, in points of the space that their node stands in.
struct QzTouch {
    stage::Point location, previous, start;
    float force = 0, maxForce = 0;
};

}  // namespace WUX
