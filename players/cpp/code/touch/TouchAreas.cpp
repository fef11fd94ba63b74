#include "TouchAreas.h"

#include "FindObjects.h"
#include "GameHelpers.h"
#include "Units.h"

using namespace CCreativeStructHelper;
using stage::Point;

std::vector<Point> touchCorners(const QzObject& o) {
    std::vector<Point> corners{{o.bottomLeftX.getFloat(), o.bottomLeftY.getFloat()},
                               {o.bottomRightX.getFloat(), o.bottomRightY.getFloat()},
                               {o.topRightX.getFloat(), o.topRightY.getFloat()},
                               {o.topLeftX.getFloat(), o.topLeftY.getFloat()}};
    for (Point& corner : corners) corner = percentageToLocation(corner);
    return corners;
}

bool hasTouchArea(const QzObject& object) {
    return isRoundTouchAreaDefined(object) || isTouchAreaDefined(object);
}

bool isInTouchArea(const QzObject& object, Point point) {
    if (!isRoundTouchAreaDefined(object)) return pointInPolygon(point, touchCorners(object));
    const auto [x, y] = object.centerTouchPoint.getPos();
    return point.distance(percentageToLocation({x, y})) <= xPercentageToPoint(object.touchRadius.getFloat());
}
