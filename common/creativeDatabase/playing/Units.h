#pragma once

#include <array>

#include "Values.h"

class CBaseXYPos;
class QzLayer;

namespace stage {
class Node;
}

// What the numbers of content are on the engine. For percentages of the window see GameHelpers.h.

// Scales of objects are meant for the window in which the book was started; another one scales them along.
namespace Qz2Engine {
void setBaseResolution(stage::Size window);  // empty: whatever the window is
float scaleX(float scale);
float scaleY(float scale);
// Parts of an object lie in its space, which is scaled along: percentages of the window as it was then.
stage::Point pointOfPart(stage::Point percentages);
stage::Point point(const CBaseXYPos& position);  // percentages of the window
stage::Color3 color3B(const std::array<float, 3>& percentages);
}  // namespace Qz2Engine

namespace CDevices {
bool isLowResDevice();
}

bool pointInPolygon(stage::Point point, const std::vector<stage::Point>& corners);

// Where a zoomed layer may stand, as close to `position` as it can, so that it still covers the window. `cut`
// gets what was taken away.
stage::Point calculatePos(const QzLayer& layer, const stage::Node& node, stage::Point position, float& cut);
