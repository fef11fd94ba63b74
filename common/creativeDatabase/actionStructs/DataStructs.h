#pragma once

#include "QzActionStructBase.h"

// Plain values. What they mean, each action type says itself.

struct QzActionStructData : ActionStruct<QzActionStructData> {
    CBaseString data{*this, "qzData", CData};
};

struct QzActionStructIntData : ActionStruct<QzActionStructIntData, QzActionStructData> {
    CBaseInt intValue{*this, "qzIntValue", CIntValue, 0, Check};
};

struct QzActionStructDataList : ActionStruct<QzActionStructDataList> {
    CBaseStringList dataList{*this, "qzDataList", CDataList};
};

struct QzActionStructValue : ActionStruct<QzActionStructValue> {
    CBaseInt intValue{*this, "qzIntValue", CIntValue, 0, Check};
    CBaseFloat floatValue{*this, "qzFloatValue", CFloatValue, 0, Check};
    CBaseFloat oldFloatValue{*this, "qzOldFloatValue", CFloatValue};
};

// The image is the whole number once it is given, else the other number, else the next one.
struct QzActionStructReplaceSprite : ActionStruct<QzActionStructReplaceSprite, QzActionStructValue> {
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
    CBaseEnum fadeType{*this, "qzFadeType", CReplaceSpriteFadeTypeEnum};
};
