/*
 * Turns what the fingers report into scale, position and rotation of one node. Each started method
 * goes through start(), which catches a fling, and then notes the state that later reports are
 * measured from. Pinches, turns and drags of objects are worked out from that first state, while
 * pages are dragged step by step. What moves a page passes through limited(), which keeps it over
 * the window.
 */
#include "GestureListener.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Actions.h"
#include "CurrentPage.h"
#include "Director.h"
#include "QZValues.h"
#include "QzScene.h"
#include "Rounding.h"
#include "Units.h"

using namespace stage;

namespace qzServices {

namespace {
constexpr int flingTag = 86665;

QZRect panArea(const QzLayer* layer) { return layer ? layer->panBoundingBox.getRect() : QZRect{}; }
}  // namespace

// What still flies is caught.
Node* GestureListener::start() {
    Node* node = getGestureNode();
    // True only when there is a node to move. The flag is shared by all listeners and is cleared
    // by gestureEnded(), or by the recogniser when a listener stops midway.
    m_gestureStarted = node;
    if (node) node->stopByTag(flingTag);
    return node;
}

// Objects stay in the rectangle that they stand in, pages cover the window.
Point GestureListener::limited(const Node& node, Point position) {
    if (getGestureObject()) {
        const Size room = node.parent() ? node.parent()->contentSize() : Size{};
        return {std::clamp(position.x, 0.f, room.width), std::clamp(position.y, 0.f, room.height)};
    }
    float cut;
    if (const QzLayer* layer = getGestureLayer()) return calculatePos(*layer, node, position, cut);
    // Half of what the page has beyond the window is handed on for each direction: 1500 wide in a
    // window of 1000 gives 250.
    const Size window = Director::get().winSize(), size = node.boundingBox().size();
    return {Qz2dCommon::calculatePos(position.x, (size.width - window.width) / 2, 0, cut),
            Qz2dCommon::calculatePos(position.y, (size.height - window.height) / 2, 0, cut)};
}

void GestureListener::pinchGestureStarted() {
    if (const Node* node = start()) m_startScale = {node->scaleX(), node->scaleY()};
}

void GestureListener::onPinch(float scale, Point focus) {
    Node* node = m_ignoreGestures ? nullptr : getGestureNode();
    if (!node || scale < 0) return;
    // The scale counts from the start of the pinch, not from the last report: 1.2 on a node that
    // began at 1.5 asks for 1.8, whatever came between.
    Point wanted = m_startScale * scale;
    // Fingers that are mixed up make it jump.
    const auto isStep = [](float ratio) { return ratio > 0.7f && ratio < 1.3f; };
    // The step is measured from the present scale: at 1.8 only what lies between 1.26 and 2.34 is
    // taken. A refused report changes nothing, and the next one is again judged by itself.
    if (!isStep(wanted.x / node->scaleX()) || !isStep(wanted.y / node->scaleY())) return;

    const Size window = Director::get().winSize();
    const bool isPage = !getGestureObject();
    // With a pan area the page may shrink only while that area, scaled, is larger than the window
    // both ways: 1250 in a window of 1000 needs more than 0.8. Such a report is dropped, whereas a
    // page without an area is held at 1.
    if (const QZRect area = panArea(getGestureLayer()); isPage && area != QZRect{}) {
        const float both = (wanted.x + wanted.y) / 2;
        if (both * area.width <= window.width || both * area.height <= window.height) return;
    } else if (isPage) {
        wanted = {std::max(wanted.x, 1.f), std::max(wanted.y, 1.f)};
    }
    if (std::max(wanted.x, wanted.y) >= m_maxScale || std::min(wanted.x, wanted.y) <= m_minScale) return;

    // Taken before setScale(), because toNode() converts with the scale that the node has now. It
    // is the distance of the fingers from the middle of a window-sized node.
    const Point held = node->toNode(focus) - Point{window.width, window.height} / 2;
    const Point before{node->scaleX(), node->scaleY()};
    const float rounding = isPage ? 1 : roundingOfHeight(*getGestureObject());
    // Height may be scaled by another factor than width. It is divided out for the mean and put
    // back afterwards: 2 and 2.2 with a factor of 1.1 give 2, and are set as 2 and 2.2 again.
    const float both = (wanted.x + wanted.y / rounding) / 2;
    node->setScale(both, both * rounding);
    if (!isPage) return;
    // What is between the fingers stays there.
    const Point slipped{held.x * (both - before.x), held.y * (both - before.y)};
    // A point 100 from the middle slips by 20 when the scale goes from 1 to 1.2, so the page is
    // moved back by 20, as far as its limits allow.
    node->setPosition(limited(*node, node->position() - slipped));
}

void GestureListener::panGestureStarted() {
    m_lastWay = {};
    if (const Node* node = start()) m_startPosition = node->position();
}

void GestureListener::onPan(Point way) {
    Node* node = m_ignoreGestures ? nullptr : getGestureNode();
    if (!node || way == Point{}) return;
    if (getGestureObject()) {
        const Node* parent = node->parent();
        if (!parent || parent->scaleX() == 0 || parent->scaleY() == 0) return;
        // Positions are in the parent's units and y points up there: 30 to the right under a
        // parent scaled by 1.5 moves the object by 20. A place outside the parent isn't taken, so
        // the object waits where it last stood.
        const Point place = m_startPosition + Point{way.x / parent->scaleX(), -way.y / parent->scaleY()};
        const Size size = parent->contentSize();
        if (Rect{0, 0, size.width, size.height}.contains(place)) node->setPosition(place);
        return;
    }
    // Only the new part of the way is added to where the page really is. A page that was held at
    // its edge therefore follows at once when the finger turns back.
    const Point step = way - m_lastWay;
    m_lastWay = way;
    node->setPosition(limited(*node, node->position() + Point{step.x, -step.y}));
}

// As far as the square of its speed carries it.
void GestureListener::onSwipe(Point speed, Point from, Point to) {
    Node* node = m_ignoreGestures ? nullptr : getGestureNode();
    if (!node) return;
    const QzScene* scene = CCreativeStructHelper::getCurrentScene();
    const float factor = scene ? scene->swipeVelocityFactor.getFloat() : 1;
    const float seconds = scene ? scene->swipeDuration.getFloat() : 0.25f;
    const Point way = to - from;
    const float fastest = factor * std::max(std::abs(speed.x), std::abs(speed.y)) / 1000;
    // A speed of 2000 with a factor of 1 gives 2, squared 4, and so a flight of nearly 200. The
    // added 1 keeps a swipe without length from dividing by zero.
    const Point aim = limited(*node, node->position() + way * (50 * fastest * fastest / (way.length() + 1)));
    if (aim == node->position()) return;
    node->run(Ease::create(MoveTo::create(seconds, aim), Ease::exponentialOut), flingTag);
}

void GestureListener::rotateGestureStarted() {
    if (const Node* node = start()) m_startRotation = node->rotation();
}

void GestureListener::onRotation(float radians) {
    Node* node = m_ignoreGestures || !getGestureObject() ? nullptr : getGestureNode();
    // The angle counts from the start of the turn and the node wants degrees: half of pi adds 90
    // to the rotation it began with.
    if (node) node->setRotation(m_startRotation + radians * 180 / std::numbers::pi_v<float>);
}

}  // namespace qzServices
