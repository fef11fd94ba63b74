/*
 * Converts the scales, points and colours of content into those of the engine, and limits how far
 * a zoomed layer can be moved. The scale functions and pointOfPart share the base window, so
 * setBaseResolution has to come first if they are to follow a change of the window.
 */
#include "Units.h"

#include <algorithm>

#include "Director.h"
#include "GameHelpers.h"
#include "Node.h"
#include "QZValues.h"
#include "QzLayer.h"

using namespace stage;

namespace {
Size base;  // empty until the first book has started

// Without a base, scales stay as they are. With a base width of 1000 and a window of 1500, a scale
// of 2 becomes 3.
float grown(float window, float inBase) { return inBase > 0 ? window / inBase : 1; }
}  // namespace

void Qz2Engine::setBaseResolution(Size window) { base = window; }
float Qz2Engine::scaleX(float scale) { return scale * grown(Director::get().winSize().width, base.width); }
float Qz2Engine::scaleY(float scale) { return scale * grown(Director::get().winSize().height, base.height); }

Point Qz2Engine::pointOfPart(Point percentages) {
    const Size window = base.width > 0 ? base : Director::get().winSize();
    return {window.width * percentages.x / 100, window.height * percentages.y / 100};
}

Point Qz2Engine::point(const CBaseXYPos& position) { return percentageToLocation(position.getPos()); }

Color3 Qz2Engine::color3B(const std::array<float, 3>& percentages) {
    const auto part = [](float percentage) {
        // Fractions are cut off twice: 49.9 counts as 49 and becomes 124. Clamping first keeps the
        // result within a byte.
        return static_cast<uint8_t>(std::clamp(static_cast<int>(percentage), 0, 100) * 255 / 100);
    };
    return {part(percentages[0]), part(percentages[1]), part(percentages[2])};
}

bool CDevices::isLowResDevice() { return Director::get().winSizeInPixels().width < 900; }

bool pointInPolygon(Point point, const std::vector<Point>& corners) {
    bool inside = false;
    for (size_t i = 0; i < corners.size(); ++i) {
        const Point a = corners[i], b = corners[i ? i - 1 : corners.size() - 1];
        // Counts the edges crossed to the left of the point; an odd number means inside. Level
        // edges fail the first test, so the division never has a zero below it. The first corner
        // is joined to the last, and an empty list gives false.
        if ((a.y < point.y) != (b.y < point.y) && a.x + (point.y - a.y) / (b.y - a.y) * (b.x - a.x) < point.x)
            inside = !inside;
    }
    return inside;
}

Point calculatePos(const QzLayer& layer, const Node& node, Point position, float& cut) {
    const Size window = Director::get().winSize();
    const QZRect& area = layer.panBoundingBox.getRect();
    Size size = node.boundingBox().size();
    Point offset;
    if (area != QZRect{}) {
        size = {area.width * node.scaleX(), area.height * node.scaleY()};
        const Point middle = node.nodeToParent() * percentageToLocation({area.x, area.y});
        // The position at which the middle of the pan area would stand in the centre of the
        // window.
        offset = node.position() + Point{window.width, window.height} / 2 - middle;
    }
    // Half of what sticks out is the room on each side: a width of 1500 in a window of 1000 leaves
    // 250.
    const float x = Qz2dCommon::calculatePos(position.x, (size.width - window.width) / 2, offset.x, cut);
    return {x, Qz2dCommon::calculatePos(position.y, (size.height - window.height) / 2, offset.y, cut)};
}
