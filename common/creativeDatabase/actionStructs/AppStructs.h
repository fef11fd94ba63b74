#pragma once

#include "DataStructs.h"

// Other applications, their store pages, and events for statistics.

inline constexpr MemberClass CLogEventName{"The name of the analytics event that will be logged"};
inline constexpr MemberClass CLogEventParam{"A list of parameter names for the analytics event"};
inline constexpr MemberClass CLogEventVal{"A list of values of the parameter for the analytics event"};
inline constexpr MemberClass CLogEventTimed{"Defines whether to log a timed event or a non-timed event"};

// One identifier for each store.
struct QzActionStructLocalApp : ActionStruct<QzActionStructLocalApp, QzActionStructDataList> {
    CBaseString appleBundleID{*this, "qzAppleBundleID", CBundleID};
    CBaseString amazonBundleID{*this, "qzAmazonBundleID", CBundleID};
    CBaseString googleBundleID{*this, "qzGoogleBundleID", CBundleID};
};

// With three entries in the data list, identifier, link and Apple id, these count in every store.
struct QzActionStructOpenApp : ActionStruct<QzActionStructOpenApp, QzActionStructLocalApp> {
    CUrl appleLink{*this, "qzAppleLink", CLink};
    CUrl amazonLink{*this, "qzAmazonLink", CLink};
    CUrl googleLink{*this, "qzGoogleLink", CLink};
    CBaseString appleAppID{*this, "qzAppleAppID", CAppleAppID};
};

struct QzActionStructSetVarIfAppInstalled
    : ActionStruct<QzActionStructSetVarIfAppInstalled, QzActionStructLocalApp> {
    CBaseString variable{*this, "qzVariable", CVariable};
};

struct QzActionStructEndTimedEvent : ActionStruct<QzActionStructEndTimedEvent> {
    CBaseString logEventName{*this, "qzLogEventName", CLogEventName};
    CBaseStringList logEventParam{*this, "qzLogEventParam", CLogEventParam};
    CBaseStringList logEventVal{*this, "qzLogEventVal", CLogEventVal};  // one for each name
};

struct QzActionStructLogEvent : ActionStruct<QzActionStructLogEvent, QzActionStructEndTimedEvent> {
    CBaseBool logEventTimed{*this, "qzLogEventTimed", CLogEventTimed};
};
