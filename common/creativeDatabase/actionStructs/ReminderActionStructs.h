#pragma once

#include "QzActionStructBase.h"
#include "ReminderMembers.h"

// Reminders that content sets while it plays.

inline constexpr MemberClass CNotifyAfterTime{"time interval (in minutes) for local notification", 0, 144000};
inline constexpr MemberClass CNotifyOnDeviceTime{"device time for local notification"};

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
