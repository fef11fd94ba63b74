#pragma once

#include "QzActionStructBase.h"

// Base of all actions that take time and may speed up or slow down meanwhile.
struct QzActionStructEaseDuration : ActionStruct<QzActionStructEaseDuration> {
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
    CBaseFloat actionEaseRate{*this, "qzActionEaseRate", CActionEaseRate, 1,
                              Check};  // of the first three modes
    CBaseEnum actionEaseMode{*this, "qzActionEaseMode", CEaseModeEnum};
    CBaseInt actionRepeat{*this, "qzActionRepeat", CActionRepeat, 1, Check};
};
