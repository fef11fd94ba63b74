#pragma once

#include "Values.h"

using CQZPoint = stage::Point;
using CQZSize = stage::Size;
using CQZRect = stage::Rect;

struct C3DPoint {
    float x = 0, y = 0, z = 0;
    C3DPoint() = default;
    C3DPoint(float x_, float y_, float z_) : x(x_), y(y_), z(z_) {}
    C3DPoint(stage::Point point) : x(point.x), y(point.y) {}
};

namespace Qz2dCommon {

// Keeps a value within `halfRange` of an offset, or on it when the range is 0 or less. `cut` gets what was
// taken away: how far a page was dragged beyond its edge.
float calculatePos(float value, float halfRange, float offset, float& cut);

}  // namespace Qz2dCommon
