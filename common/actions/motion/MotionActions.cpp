/*
 * Turns the movement data of an action group into engine actions that shift a node, make it jump,
 * lead it along a curve, place it or let it wait. A builder reads its values when it is called and
 * returns an action ready to run; the registration at the end ties the builders to the names used
 * in content. Positions pass through point() and jump heights through yPercentageToPoint() on the
 * way to the engine.
 */
#include "Actions.h"
#include "CActionsFactory.h"
#include "GameHelpers.h"
#include "MotionStructs.h"
#include "PostNotification.h"
#include "Units.h"
#include "qzLog.h"

// Moving, jumping and waiting. Points are percentages of the window as it is when the group starts.

using Qz2Engine::point;

namespace {

// Tells content when it has arrived: each time, when it is repeated.
struct CQZMoveTo : stage::MoveTo {
    std::string notification;
    // Held weakly, so a move that is still running doesn't keep its object alive.
    stage::Weak<QzObject> object;

    void update(float progress) override {
        MoveTo::update(progress);
        // The comparison is exact: the move has to be updated with precisely 1, and a last value
        // of 0.999 would post nothing.
        if (progress == 1 && !notification.empty()) postNotification(notification, object.get());
    }
};

stage::Action* CQZMoveToAction(const QzActionStructDurationFinalPosition& data, const ActionInfo& info) {
    auto* move = new CQZMoveTo;
    move->autorelease();
    move->init(data.actionDuration.getFloat(), point(data.finalPosition));
    move->notification = data.notificationIdentifyer.getString();
    move->object = info.pQzObject;
    return move;
}

// finalPosition is a distance here, not a place. The notification in the data isn't read: of these
// builders only CQZMoveToAction passes it on.
stage::Action* CQZMoveByAction(const QzActionStructDurationFinalPosition& data, const ActionInfo&) {
    return stage::MoveBy::create(data.actionDuration.getFloat(), point(data.finalPosition));
}

stage::Action* CQZMoveToBaseAction(const QzActionStructEaseDuration& data, const ActionInfo& info) {
    if (!info.pQzObject) return nullptr;
    return stage::MoveTo::create(data.actionDuration.getFloat(), point(info.pQzObject->basePosition));
}

// Each way takes the full duration, so a value of 2 seconds gives 4 in all. The way back leads to
// the object's base position, which needn't be where the node set out.
stage::Action* CQZMoveToAndBackAction(const QzActionStructDurationFinalPosition& data,
                                      const ActionInfo& info) {
    return stage::Sequence::create(
        stage::MoveTo::create(data.actionDuration.getFloat(), point(data.finalPosition)),
        CQZMoveToBaseAction(data, info));
}

template <class Jump>
stage::Action* jump(const QzActionStructJump& data, const ActionInfo&) {
    if constexpr (std::is_same_v<Jump, stage::JumpTo>)
        qzPrint("CQZJumpToAction::applyData %f %f", data.finalPosition.getPos().x,
                data.finalPosition.getPos().y);
    // Negative counts are raised to 0 before the cast; -1 would otherwise become a huge unsigned
    // number of jumps.
    return Jump::create(data.actionDuration.getFloat(), point(data.finalPosition),
                        yPercentageToPoint(data.actionHeigth.getFloat()),
                        static_cast<unsigned>(std::max(data.numberOfJumps.getInt(), 0)));
}

template <class Bezier>
stage::Action* bezier(const QzActionStructBezier& data, const ActionInfo&) {
    return Bezier::create(data.actionDuration.getFloat(), point(data.bezierP1), point(data.bezierP2),
                          point(data.finalPosition));
}

stage::Action* CQZPlaceAction(const QzActionStructFinalPosition& data, const ActionInfo&) {
    return stage::Place::create(point(data.finalPosition));
}

stage::Action* CQZDelayByAction(const QzActionStructEaseDuration& data, const ActionInfo&) {
    return stage::Delay::create(data.actionDuration.getFloat());
}

}  // namespace

void registerMotionActions(CActionsFactory& actions) {
    actions.addEased("moveToPoint", CQZMoveToAction);
    actions.addEased("moveToAndBack", CQZMoveToAndBackAction);
    actions.addEased("moveBy", CQZMoveByAction);
    actions.addEased("moveToBase", CQZMoveToBaseAction);
    actions.addEased("jumpTo", jump<stage::JumpTo>);
    actions.addEased("jumpBy", jump<stage::JumpBy>);
    actions.addEased("bezierTo", bezier<stage::BezierTo>);
    actions.addEased("bezierBy", bezier<stage::BezierBy>);
    // These two go in without easing: placing happens at once, and a wait has no movement whose
    // pace could change.
    actions.add("place", CQZPlaceAction);
    actions.add("delay", CQZDelayByAction);
}
