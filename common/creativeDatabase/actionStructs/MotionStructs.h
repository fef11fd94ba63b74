#pragma once

#include "EaseDuration.h"
#include "QzOperator.h"
#include "Values.h"

namespace stage {
class Touch;
}

// Moving, jumping, turning, and following a finger. Points are percentages of the window.

inline constexpr MemberClass CFinalPosition{"The final position of the object at the end of the action"};
inline constexpr MemberClass CFinalPositionX{
    "The X final position of the object at the end of the action - deprecate, please use qzFinalPosition"};
inline constexpr MemberClass CFinalPositionY{
    "The Y final position of the object at the end of the action - deprecate, please use qzFinalPosition"};
inline constexpr MemberClass CActionJumpHeigth{"The height of the jump (in percentage)"};
inline constexpr MemberClass CNumberOfJumps{"The number of jumps", 0};
inline constexpr MemberClass CBezierP1{"The position of P1 on the bezier curve"};
inline constexpr MemberClass CBezierP1X{
    "The X position of P1 on the bezier curve - deprecate, please use qzBezierP1"};
inline constexpr MemberClass CBezierP1Y{
    "The Y position of P1 on the bezier curve - deprecate, please use qzBezierP1"};
inline constexpr MemberClass CBezierP2{"The position of P2 on the bezier curve"};
inline constexpr MemberClass CBezierP2X{
    "The X position of P2 on the bezier curve - deprecate, please use qzBezierP2"};
inline constexpr MemberClass CBezierP2Y{
    "The Y position of P2 on the bezier curve - deprecate, please use qzBezierP2"};
inline constexpr MemberClass CActionRotateAngle{"The angle (in degrees) that the object will be rotate"};
inline constexpr MemberClass CDragFromTap{"define whether drapping from tap point or from object origin"};
inline constexpr MemberClass CInPlaceModeTypeEnum{"The In-Place mode", CInPlaceModeEnumData};

// To a point, there and back, or by an offset.
struct QzActionStructDurationFinalPosition
    : ActionStruct<QzActionStructDurationFinalPosition, QzActionStructEaseDuration> {
    CBaseXYPos finalPosition{*this, "qzFinalPosition", CFinalPosition, {}, Check};
    CBaseFloat finalPositionX{*this, "qzFinalPositionX", CFinalPositionX, 0, Check};
    CBaseFloat finalPositionY{*this, "qzFinalPositionY", CFinalPositionY, 0, Check};
    CBaseString notificationIdentifyer{*this, "qzNotificationIdentifyer",
                                       CNotificationIdentifyer};  // at the end

    static constexpr const char* writeOrder = "qzFinalPositionX qzFinalPositionY qzNotificationIdentifyer";
};

struct QzActionStructJump : ActionStruct<QzActionStructJump, QzActionStructDurationFinalPosition> {
    CBaseFloat actionHeigth{*this, "qzActionHeigth", CActionJumpHeigth, 0, Check};
    CBaseInt numberOfJumps{*this, "qzNumberOfJumps", CNumberOfJumps, 1, Check};
};

struct QzActionStructBezier : ActionStruct<QzActionStructBezier, QzActionStructDurationFinalPosition> {
    CBaseXYPos bezierP1{*this, "qzBezierP1", CBezierP1, {}, Check};
    CBaseFloat bezierP1X{*this, "qzBezierP1X", CBezierP1X, 0, Check};
    CBaseFloat bezierP1Y{*this, "qzBezierP1Y", CBezierP1Y, 0, Check};
    CBaseXYPos bezierP2{*this, "qzBezierP2", CBezierP2, {}, Check};
    CBaseFloat bezierP2X{*this, "qzBezierP2X", CBezierP2X, 0, Check};
    CBaseFloat bezierP2Y{*this, "qzBezierP2Y", CBezierP2Y, 0, Check};

    static constexpr const char* writeOrder = "qzBezierP2";
};

// At once.
struct QzActionStructFinalPosition : ActionStruct<QzActionStructFinalPosition> {
    CBaseXYPos finalPosition{*this, "qzFinalPosition", CFinalPosition, {}, Check};
    CBaseFloat finalPositionX{*this, "qzFinalPositionX", CFinalPositionX, 0, Check};
    CBaseFloat finalPositionY{*this, "qzFinalPositionY", CFinalPositionY, 0, Check};

    static constexpr const char* writeOrder = "qzFinalPositionX qzFinalPositionY";
};

struct QzActionStructRotate : ActionStruct<QzActionStructRotate, QzActionStructEaseDuration> {
    CBaseFloat actionRotateAngle{*this, "qzActionRotateAngle", CActionRotateAngle, 0, Check};
};

// The further the two objects are apart, the further it turns.
struct QzActionStructRotateToDistance : ActionStruct<QzActionStructRotateToDistance, QzActionStructRotate> {
    CBaseString toObjectId{*this, "qzToObjectId", CId, "0"};
    CBaseString baseObjectId{*this, "qzBaseObjectId", CId, "0"};
};

// Follows the finger. Once a radius is given, even 0, the object stays on a circle around its base position,
// closer while the finger is within the effective radius. Radii are percentages of the window's width.
struct QzActionStructMoveToPlace : ActionStruct<QzActionStructMoveToPlace> {
    CBaseFloat radius{*this, "qzRadius", CRadius, 0, Check};
    CBaseFloat effectiveRadius{*this, "qzEffectiveRadius", CRadius, 30, Check};
    CBaseBool dragFromTap{*this, "qzDragFromTap", CDragFromTap};

    // The drag in progress: whose it is, and where the object stood when it began.
    mutable stage::Weak<const stage::Touch> dragTouch;
    mutable stage::Point dragStartPosition;
};

// Follows the finger along one axis, or scrolls on after it. The variable is set from the operator; without
// one it keeps its value.
struct QzActionStructLayerInfo : ActionStruct<QzActionStructLayerInfo, QzActionStructEaseDuration> {
    CBaseString variable{*this, "qzVariable", CVariable};

    // Set by code that builds menus, never by content.
    float touchStep = 0;          // of each update; 0 follows the finger
    float touchMoveDuration = 0;  // of the moves that follow it
    float edgeOffsetX = 0, edgeOffsetY = 0;
    std::array<std::string, 4> notificationsX, notificationsY;  // that it may post
    float scrollThreshold = 0;                                  // of a vertical movement, which posts
    std::string scrollNotification;                             // this one
    OwnedRecord<QzOperator> variableOperator;
};

// Posts whether an object is in place. Without a mode it is "tolerance" when one is given, else "pointRect".
struct QzActionStructIsInPlace : ActionStruct<QzActionStructIsInPlace> {
    CBaseString movedObjectId{*this, "qzMovedObjectId", CId, "0"};
    CBaseString placedObjectId{*this, "qzPlacedObjectId", CId, "0"};
    CBaseEnum inPlaceMode{*this, "qzInPlaceMode", CInPlaceModeTypeEnum};
    CBaseInt inPlaceTolerance{*this, "qzInPlaceTolerance", CPositionTolerance, 0, Check};
    CBaseString inPlaceNotification{*this, "qzInPlaceNotification", CNotificationIdentifyer};
    CBaseString notInPlaceNotification{*this, "qzNotInPlaceNotification", CNotificationIdentifyer};
    CBaseFloat movedObjectScale{*this, "qzMovedObjectScale", CFloatValue, 1};
};
