#pragma once

#include "EaseDuration.h"

inline constexpr MemberClass CScaleFrom{"The scaling from factor", 0};
inline constexpr MemberClass CResumeFromStoppedState{
    "define whether the action should resume from the previous state or not"};
inline constexpr MemberClass CScaleBy{"The scaling factor", 0};
inline constexpr MemberClass CScaleXBy{"The scaling factor on X axis", 0};
inline constexpr MemberClass CScaleYBy{"The scaling factor on Y axis", 0};

struct QzActionStructScale : ActionStruct<QzActionStructScale, QzActionStructEaseDuration> {
    CBaseFloat scaleTo{*this, "qzScaleTo", CScaleTo, 1, Check};
    CBaseFloat scaleFrom{*this, "qzScaleFrom", CScaleFrom, 0, Check};
    CBaseBool resumeFromStoppedState{*this, "qzResumeFromStoppedState", CResumeFromStoppedState};
};

// "qzScaleBy" counts for both axes once it is given, even as 0; the other two count otherwise.
struct QzActionStructScaleBy : ActionStruct<QzActionStructScaleBy, QzActionStructEaseDuration> {
    CBaseFloat scaleBy{*this, "qzScaleBy", CScaleBy, 0, Check};
    CBaseFloat scaleXBy{*this, "qzScaleXBy", CScaleXBy, 0, Check};
    CBaseFloat scaleYBy{*this, "qzScaleYBy", CScaleYBy, 0, Check};

    static constexpr const char* rowOrder = "qzScaleBy qzScaleYBy";
};

struct QzActionStructScaleXy : ActionStruct<QzActionStructScaleXy, QzActionStructEaseDuration> {
    CBaseFloat scaleX{*this, "qzScaleX", CScaleX, 1, Check};
    CBaseFloat scaleY{*this, "qzScaleY", CScaleY, 1, Check};
};

// Sizes are percentages of the window.
struct QzActionStructScaleToFit : ActionStruct<QzActionStructScaleToFit, QzActionStructEaseDuration> {
    CBaseFloat actionWidth{*this, "qzActionWidth", CActionWidth, 0, Check};
    CBaseFloat actionHeigth{*this, "qzActionHeigth", CActionHeigth, 0, Check};
};

// The same, at once.
struct QzActionStructWidthHeigth : ActionStruct<QzActionStructWidthHeigth> {
    CBaseFloat actionWidth{*this, "qzActionWidth", CActionWidth, 0, Check};
    CBaseFloat actionHeigth{*this, "qzActionHeigth", CActionHeigth, 0, Check};
};

// One breath: to this scale and back again. The group that holds it repeats.
struct QzActionStructBreathe : ActionStruct<QzActionStructBreathe> {
    CBaseFloat scaleX{*this, "qzScaleX", CScaleX, -1, Check};
    CBaseFloat scaleY{*this, "qzScaleY", CScaleY, -1, Check};
    CBaseFloat actionEaseRate{*this, "qzActionEaseRate", CActionEaseRate, 0, Check};
    CBaseEnum actionEaseMode{*this, "qzActionEaseMode", CEaseModeEnum};  // no part in it
};
