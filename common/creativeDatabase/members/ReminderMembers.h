#pragma once

#include "RecordClass.h"

// What reminders consist of, whether the book declares them or an action sets them.
inline constexpr MemberClass CMessageBody{"message body for local notification"};
inline constexpr MemberClass CLandingScene{"landing scening for local notification"};
inline constexpr MemberClass CReceiveSound{"sound filename when receiving local notification"};
