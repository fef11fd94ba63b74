#pragma once

#include <functional>

#include "QzActionStructBase.h"
#include "QzOperator.h"
#include "Triggers.h"

// Notifications, variables, gestures, scripts and functions.

struct ActionInfo;

inline constexpr MemberClass CGestureFlags{"The gesture to listen to", CGesturesData};
inline constexpr MemberClass CFunctionParam{"the function params (two attributes) name&value"};

struct QzActionStructNotification : ActionStruct<QzActionStructNotification> {
    CBaseString notificationIdentifyer{*this, "qzNotificationIdentifyer", CNotificationIdentifyer};
    CBaseString notificationTargetId{*this, "qzNotificationTargetId", CId};
};

// The variable gets what the operator works out to. It is kept for the next start when "qzSave" is 1, or with
// the next thing that is saved when "qzSaveLater" says so.
struct QzActionStructVariable : ActionStruct<QzActionStructVariable> {
    CBaseString variable{*this, "qzVariable", CVariable};
    CBaseInt save{*this, "qzSave", CIntValue, 0, Check};
    CBaseBool saveLater{*this, "qzSaveLater", CYesNo};

    std::string getChildren() const override;

    OwnedRecord<QzOperator> variableOperator{*this, "qzOperator"};
};

struct QzActionStructGesture : ActionStruct<QzActionStructGesture> {
    CBaseFlags gestureType{*this, "qzGestureType", CGestureFlags, -1};  // all of them
};

struct QzActionRunScriptStruct : ActionStruct<QzActionRunScriptStruct> {
    CBaseString script{*this, "qzScript", CScript};
};

// --- Behaviours; without a target the one of the action's object
struct QzActionStructBaseBehaviorAction : ActionStruct<QzActionStructBaseBehaviorAction> {
    CBaseString targetId{*this, "qzTargetId", CId};
    CBaseString behaviorName{*this, "qzBehaviorName", CName};
};

// The parameters are one text or a list, never both.
struct QzActionStructRunBehaviorMethod
    : ActionStruct<QzActionStructRunBehaviorMethod, QzActionStructBaseBehaviorAction> {
    CBaseString method{*this, "qzMethod", CName};
    CDataParameters parameters{*this, "qzParameters", CData};
    CBaseStringList parameter{*this, "qzParameter", CInitParam};
};

struct QzActionStructSetBehaviorProperties
    : ActionStruct<QzActionStructSetBehaviorProperties, QzActionStructBaseBehaviorAction> {
    CProperties properties{*this, "qzProperties", CBehaviorProperties};
};

// --- Functions

// One that is written in XML.
struct QzActionRunFunction : ActionStruct<QzActionRunFunction> {
    CBaseString name{*this, "qzName", CName};
    CBaseStringList functionParams{*this, "qzFunctionParams", CFunctionParam};
};

// One that an object offers by name. Only code makes these.
struct QzActionStructFunctionCall : ActionStruct<QzActionStructFunctionCall> {
    std::function<void(ActionInfo&)> handler;
};
