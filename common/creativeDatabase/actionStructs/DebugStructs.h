/*
 * Actions for debugging: one carries the filter for the debug layer, the other three have no
 * settings, so their type alone says what to do.
 */
#pragma once

#include "QzActionStructBase.h"

inline constexpr MemberClass CLogFilter{"filter for debug layer"};

struct QzActionStructSetDebugLogFilter : ActionStruct<QzActionStructSetDebugLogFilter> {
    CBaseString logFilter{*this, "qzLogFilter", CLogFilter};
};

struct QzActionStructRefreshMemoryUsageView : ActionStruct<QzActionStructRefreshMemoryUsageView> {};
struct QzActionStructReleaseUnusedTextures : ActionStruct<QzActionStructReleaseUnusedTextures> {};
struct QzActionStructResetMaxMemoryUsage : ActionStruct<QzActionStructResetMaxMemoryUsage> {};
