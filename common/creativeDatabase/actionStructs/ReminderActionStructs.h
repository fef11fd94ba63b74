#pragma once

#include "QzActionStructBase.h"
#include "ReminderMembers.h"

// Reminders, and changes of variables, that content sets for later.

inline constexpr MemberClass CNotifyAfterTime{"time interval (in minutes) for local notification", 0, 144000};
inline constexpr MemberClass CNotifyOnDeviceTime{"device time for local notification"};
inline constexpr MemberClass CRepeatCount{"How many times the operation will be repeated", 0, 2147483647};
inline constexpr MemberClass CAddLocalNotification{
    "define whether a local notification will be scheduled in addition to the regular action"};

// It comes after some minutes or, without them, when the device's clock next shows a time ("18:30").
struct QzActionStructScheduleLocalNotification : ActionStruct<QzActionStructScheduleLocalNotification> {
    CBaseString notificationId{*this, "qzNotifcationId", CNotificationIdentifyer};
    CBaseStringList messageBody{*this, "qzMessageBody", CMessageBody};  // one of them is shown
    CBaseString landingScene{*this, "qzLandingScene", CLandingScene};
    CBaseFloat notifyAfterTime{*this, "qzNotifyAfterTime", CNotifyAfterTime, 0, Check};
    CBaseString notifyOnDeviceTime{*this, "qzNotifyOnDeviceTime", CNotifyOnDeviceTime};
    CBaseString receiveSound{*this, "qzReceiveSound", CReceiveSound, "", File};
};

struct QzActionStructRemoveLocalNotification : ActionStruct<QzActionStructRemoveLocalNotification> {
    CBaseString notificationId{*this, "qzNotifcationId", CNotificationIdentifyer};
};

struct QzActionStructTestLocalNotifications : ActionStruct<QzActionStructTestLocalNotifications> {};

// After the minutes the variable becomes what the script answers then, and again each time they have passed.
struct QzActionStructScheduleSetVar
    : ActionStruct<QzActionStructScheduleSetVar, QzActionStructScheduleLocalNotification> {
    CBaseString variable{*this, "qzVariable", CVariable};
    CBaseString script{*this, "qzScript", CScript, "return 0"};
    CBaseInt repeatCount{*this, "qzRepeatCount", CRepeatCount, 1};
    CBaseBool addLocalNotification{*this, "qzAddLocalNotification", CAddLocalNotification};
};

struct QzActionStructUnscheduleSetVar
    : ActionStruct<QzActionStructUnscheduleSetVar, QzActionStructRemoveLocalNotification> {
    CBaseString variable{*this, "qzVariable", CVariable};
};
