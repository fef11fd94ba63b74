#include <algorithm>

#include "Actions.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Clock.h"
#include "Director.h"
#include "FindLayers.h"
#include "ITouchPointProvider.h"
#include "InteractiveLayerInterface.h"
#include "MotionStructs.h"
#include "NodeAreas.h"
#include "OperatorCalculatorInterface.h"
#include "PageResets.h"
#include "PostNotification.h"
#include "qzLog.h"

// Layers that scroll: a finger or an arrow moves them, they glide on when thrown, and settle at their ends.

using stage::Node;
using stage::Point;
using Interfaces = CQZActionsInterfaces;
using Info = QzActionStructLayerInfo;

namespace {

// Where a layer may rest along an axis, and what it posts on its way.
struct Course {
    float low, high;
    float homing;  // a throw towards `low` that ends this close to it goes all the way
    std::string down, up, lowEnd, highEnd;
};

// Begins at 0, and goes left until its right end shows.
struct Across {
    static constexpr float Point::*axis = &Point::x, Point::*other = &Point::y;
    static constexpr bool isUpright = false;

    static Course course(const Info& data, const Node& layer) {
        const float room = stage::Director::get().winSize().width - 2 * data.edgeOffsetX;
        const auto& [left, right, leftEnd, rightEnd] = data.notificationsX;
        return {std::min(room - getLayerRect(layer).width, 0.f), 0, 0, left, right, rightEnd, leftEnd};
    }
};

// Begins at 0, and goes up until its lower end shows.
struct Upright {
    static constexpr float Point::*axis = &Point::y, Point::*other = &Point::x;
    static constexpr bool isUpright = true;

    static Course course(const Info& data, const Node& layer) {
        const float margin = data.edgeOffsetY, end = margin - getLayerRect(layer).minY();
        const auto& [up, down, topEnd, bottomEnd] = data.notificationsY;
        return {0, std::max(end, 0.f), margin, down, up, topEnd, bottomEnd};
    }
};

// --- Under a finger, or by an arrow

constexpr int stepTag = 83666;

// What an arrow starts. Pressed again meanwhile, it counts from where this leads.
struct Step : stage::MoveTo {
    void init(double seconds, Point place) {
        MoveTo::init(seconds, place);
        to = place;
    }
    Point to;
};

// A finger may pull a layer beyond its ends, half as far as it goes; an arrow stops there.
template <class Axis>
void scroll(Node& layer, const Info& data, float way, bool isStep) {
    qzPrint("CQZMoveToTouch%cAction->>Delta is %f", Axis::isUpright ? 'Y' : 'X', way);
    const Course course = Axis::course(data, layer);
    const auto* running = isStep ? dynamic_cast<const Step*>(layer.actionByTag(stepTag)) : nullptr;
    Point place = running ? running->to : layer.position();
    float& at = place.*Axis::axis;
    const float from = at, to = from + way, end = way > 0 ? course.high : course.low;
    const bool wasAtEnd = way > 0 ? from >= end : from <= end;
    const bool passesEnd = way > 0 ? to > end : to < end;
    if (isStep) {
        at = passesEnd ? end : to;
        layer.stopByTag(stepTag);
        layer.run(stage::createPooled<Step>(data.touchMoveDuration, place), stepTag);
    } else {
        at = (Axis::isUpright ? wasAtEnd : passesEnd) ? from + way / 2 : to;
        layer.setPosition(place);
    }

    const std::string& moves = way > 0 ? course.up : course.down;
    if (!Axis::isUpright) {
        postNotification(moves);
    } else if (!wasAtEnd && !moves.empty()) {
        WUX::variables().setVar("jigsawPuzzleMovement", isStep ? at - from : 0);  // its pieces move along
        postNotification(moves);
        postNotification(Notification::deckMoved);
    }
    if ((isStep && passesEnd) || (Axis::isUpright && wasAtEnd))
        postNotification(way > 0 ? course.highEnd : course.lowEnd);
}

// A finger that goes aside, up or to the right, takes something out of the layer instead of scrolling it.
template <class Axis>
void watchAside(const Info& data, Point way, QzObject* object) {
    if (data.scrollNotification.empty()) return;
    const float along = std::abs(std::trunc(way.*Axis::axis));
    const float most = std::trunc(data.scrollThreshold);
    if (way.*Axis::other <= std::min(std::trunc(data.scrollThreshold * 0.25f + along * 0.1f), most)) return;
    postNotification(data.scrollNotification, object);
    WUX::variables().setVar("isScrolling", 0);
    WUX::variables().setVar("isMoving", 0);
}

template <class Axis>
stage::Action* followAlong(const stage::Ptr<stage::Touch>& touch) {
    return stage::Call::create([touch](Node* node) {
        const stage::Affine toWorld = node->parentToWorld();
        Point place = node->position();
        place.*Axis::axis = (toWorld.inverted() * touch->location()).*Axis::axis;
        if (toWorld.invertible()) node->setPosition(place);
    });
}

constexpr float lead = 1.5f;  // a layer runs ahead of the finger

// What the finger did is known now: its next movement brings an action of its own.
template <class Axis>
stage::Action* drag(const Info& data, const ActionInfo& info, const stage::Touch& touch) {
    const Point began = touch.startLocation(), before = touch.previousLocation(), now = touch.location();
    constexpr float jitter = 5;  // a finger that moves no further only taps
    const auto isAway = [&](Point point) { return std::abs((point - began).*Axis::axis) > jitter; };
    const bool drags = isAway(before) || isAway(now);
    return stage::Call::create([=, &data](Node* layer) {
        if (!info.pQzActionStruct) return;
        if (drags && Interfaces::ms_pOperatorCalculator && !data.variable.getString().empty())
            Interfaces::ms_pOperatorCalculator->setVariable(data.variable.getString(),
                                                            data.variableOperator.get());
        const stage::Affine toParent = layer->parentToWorld().inverted();
        const float way = (toParent * now - toParent * before).*Axis::axis;
        if (way != 0 && (drags || !Axis::isUpright)) scroll<Axis>(*layer, data, way * lead, false);
        watchAside<Axis>(data, now - began, info.pQzObject.get());
    });
}

template <class Axis>
stage::Action* moveToTouch(const Info& data, const ActionInfo& info) {
    qzPrint("CQZMoveToTouch%cAction::applyData-->Applied", Axis::isUpright ? 'Y' : 'X');
    if (const float step = data.touchStep * (Axis::isUpright ? 1 : lead); step != 0)
        return stage::Call::create([=, &data](Node* layer) {
            if (info.pQzActionStruct) scroll<Axis>(*layer, data, step, true);
        });
    const ITouchPointProvider* touches = Interfaces::ms_pTouchPointProvider;
    stage::Touch* touch = touches ? touches->getTouch() : nullptr;
    if (!touch) return nullptr;
    return info.onObject() ? followAlong<Axis>(touch) : drag<Axis>(data, info, *touch);
}

// --- On after a throw

// Half a second's way at the average speed of the touch, if the finger didn't rest before it was lifted. A
// layer beyond its ends comes back in any case.
template <class Axis>
stage::Action* smoothScroll(const Info& data, const ActionInfo& info) {
    qzPrint("CQZSmoothScroll::applyData");
    Node* layer = info.onLayer() && info.pQzLayer ? info.pQzLayer->getEngineNode() : nullptr;
    const auto* touched = dynamic_cast<InteractiveLayerInterface*>(layer);
    if (!touched) return nullptr;
    const TouchCourse& touch = touched->lastTouch();
    const float way = (touch.getEndTouchPoint() - touch.getStartTouchPoint()).*Axis::axis;
    const double lasted = touch.getTouchEndTime() - touch.getTouchStartTime();
    const double rested =
        touch.getTouchEndTime() - (Axis::isUpright ? touch.getLastMoveTimeY() : touch.getLastMoveTimeX());
    const bool isThrown = lasted > 0 && stage::reached(0.06, rested);
    const float speed = isThrown ? way / static_cast<float>(lasted) : 0;  // per second
    qzPrint("CQZSmoothScroll::applyData velocity - %f", speed);

    const Course course = Axis::course(data, *layer);
    const float low = course.low + (way < 0 ? course.homing : 0);
    Point place = layer->position();
    float& at = place.*Axis::axis;
    const float from = at, aim = from + speed / 2;
    const bool isOutside = from < low || from > course.high;
    if (speed == 0 && !isOutside) return nullptr;

    const bool endsLow = aim < low, ends = endsLow || aim > course.high;
    at = endsLow ? course.low : std::min(aim, course.high);
    if (ends) postNotification(endsLow ? course.lowEnd : course.highEnd);
    if (!ends || Axis::isUpright) postNotification(endsLow || (!ends && speed < 0) ? course.down : course.up);

    qzPrint("CQZSmoothScroll%c::applyData - scroll by (%f, %f)", Axis::isUpright ? 'Y' : 'X',
            place.x - layer->position().x, place.y - layer->position().y);
    constexpr float longest = 2;
    const bool settles = ends && (endsLow ? from < low : from > course.high);
    const float seconds = settles ? 0.5f
                          : ends  ? std::min(4 * std::abs((at - from) / speed), longest)
                                  : longest;
    return stage::Ease::create(stage::MoveTo::create(seconds, place),
                               ends && !settles ? stage::Ease::backOut : stage::Ease::exponentialOut);
}

// At once: what else the touch starts on the layer goes on.
stage::Action* CQZStopSmoothScroll(const QzActionStructBase&, const ActionInfo& info) {
    Node* layer = info.pQzLayer ? info.pQzLayer->getEngineNode() : nullptr;
    if (!layer) return nullptr;
    qzPrint("CQZStopSmoothScroll::applyData - removeAllActionsFromTarget");
    layer->stopAllActions();
    CCreativeStructHelper::clearActionGroupsRunningFlag(*info.pQzLayer.get());
    return nullptr;
}

}  // namespace

void registerScrollActions(CActionsFactory& actions) {
    actions.add("moveToTouchX", moveToTouch<Across>);
    actions.add("moveToTouchY", moveToTouch<Upright>);
    actions.add("smoothScrollX", smoothScroll<Across>);
    actions.add("smoothScrollY", smoothScroll<Upright>);
    actions.add("smoothScrollStop", CQZStopSmoothScroll);
}
