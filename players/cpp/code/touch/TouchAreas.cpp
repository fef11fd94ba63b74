/*
 * Finds out which object, or which of its parts, a point of the window touches. touchedObject()
 * first looks for a touch area of the object's own, which replaces the picture and the parts
 * altogether. Otherwise it tries the object's picture and then its parts, each by area or by
 * picture. The picture helpers take the window's point and convert it themselves, whereas
 * isInTouchArea() expects a point already converted to page or layer coordinates.
 */
#include "TouchAreas.h"

#include <algorithm>
#include <cmath>

#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "IGraphicInteface.h"
#include "QzObjectStructAnimation.h"
#include "Units.h"

using namespace CCreativeStructHelper;
using namespace stage;

namespace {
// In the node's own rectangle, which the object may stretch about its middle.
bool isInside(const Node& node, Point point, float stretchX, float stretchY) {
    const Size size = node.contentSize();
    const Point middle{size.width / 2, size.height / 2}, off = node.toNode(point) - middle;
    // A picture 100 wide with a stretch of 1.5 is hit up to 75 on either side of its middle, in
    // the node's own units.
    return std::abs(off.x) <= middle.x * stretchX && std::abs(off.y) <= middle.y * stretchY;
}

// Small things are easy to miss: a twentieth of the window's height around their middle counts.
bool isNearby(const Node& node, const Node& layer, Point point) {
    const Size size = node.contentSize();
    // Measured in the layer's coordinates, so the reach does not shrink with the node's scale:
    // 38.4 each way in a window 768 high.
    const Point off = layer.toNode(point) - layer.toNode(node.toWorld({size.width / 2, size.height / 2}));
    const float reach = Director::get().winSize().height / 20;
    return std::abs(off.x) <= reach && std::abs(off.y) <= reach;
}

bool isOnAnyPart(const Node& node, Point world) {
    // Goes down the whole tree but leaves out the rectangle of the node it starts from.
    return std::any_of(node.children().begin(), node.children().end(), [&](const auto& part) {
        return part->contains(world) || isOnAnyPart(*part.get(), world);
    });
}

// In its box about the corner of its node and, unless that is a block, on something that is drawn.
bool isOnAnimation(const QzObjectStructAnimation& object, const Node& node, const Node& layer, Point point) {
    const QZRect& box = object.boundingBox.getRect();
    const Point place = percentageToLocation({box.x, box.y}),
                size = percentageToLocation({box.width, box.height});
    const Point off = layer.toNode(point) - node.boundingBox().origin() - place;
    // The box's place is its middle, hence half its size each way.
    if (std::abs(off.x) > size.x / 2 || std::abs(off.y) > size.y / 2) return false;
    return object.boundingBoxType.getString() == "block" || isOnAnyPart(node, point);
}

bool isScaledToNothing(const Node& node) { return node.scaleX() == 0 || node.scaleY() == 0; }

bool isOnPicture(const QzObject& object, const Node& layer, Point point, bool nearby) {
    const Node* node = object.getEngineNode();
    if (isScaledToNothing(*node)) return false;
    if (const auto* animated = dynamic_cast<const QzObjectStructAnimation*>(&object))
        return isOnAnimation(*animated, *node, layer, point);
    return isInside(*node, point, object.m_touchScaleX, object.m_touchScaleY) ||
           (nearby && !object.requiresPreciseTouch() && isNearby(*node, layer, point));
}
}  // namespace

std::vector<Point> touchCorners(const QzObject& o) {
    // The corners go round the area in order; swapping two would make the outline cross itself.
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
    // A circle wins over corners if both are defined. Without either, the corners are used as they
    // are, so ask hasTouchArea() first.
    if (!isRoundTouchAreaDefined(object)) return pointInPolygon(point, touchCorners(object));
    return point.distance(percentageToLocation(object.centerTouchPoint.getPos())) <=
           xPercentageToPoint(object.touchRadius.getFloat());
}

QzObject* touchedObject(QzObject& object, const Node& layer, Point point, bool nearby) {
    if (hasTouchArea(object)) {
        // Written in places of the page, which may be moved and scaled; those of parts move with their layer.
        const IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
        const Node* page = engine ? engine->getMainLayer() : nullptr;
        // An area has exact limits, so nothing counts as near it.
        return !nearby && isInTouchArea(object, (page ? *page : layer).toNode(point)) ? &object : nullptr;
    }
    const Node* node = object.getEngineNode();
    // Scaled to nothing, the object hides its parts as well, so they are not tried.
    if (!node || isScaledToNothing(*node)) return nullptr;
    if (isOnPicture(object, layer, point, nearby)) return &object;
    QzObject* touched = nullptr;
    // A hit by area lets the search go on, a hit by picture ends it: with hits on area A, area B,
    // picture C and picture D in this order, C is touched.
    for (const auto& part : object.m_children) {
        if (!part->getEngineNode()) continue;
        const bool hasArea = hasTouchArea(*part);
        if (hasArea ? !isInTouchArea(*part, layer.toNode(point)) : !isOnPicture(*part, layer, point, nearby))
            continue;
        touched = part->forwardTouchesToParent() ? &object : part.get();
        if (!hasArea) break;  // areas may overlap: the last one counts
    }
    return touched;
}
