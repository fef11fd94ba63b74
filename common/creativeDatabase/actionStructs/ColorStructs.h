/*
 * Holds the colour and opacity settings of actions that tint, paint or fade. Two parallel families
 * share their keys: one holds numbers, the other the names of variables, and each has a variant
 * that adds a duration.
 */
#pragma once

#include "EaseDuration.h"

// Colours are percentages of each part; a tint by a difference may be negative.

struct QzActionStructRgb : ActionStruct<QzActionStructRgb> {
    // A colour of which content writes nothing is 0, 0, 0 and 100, which is opaque black.
    CBaseInt redPercentage{*this, "qzRedPercentage", CRedPercentage, 0, Check};
    CBaseInt greenPercentage{*this, "qzGreenPercentage", CGreenPercentage, 0, Check};
    CBaseInt bluePercentage{*this, "qzBluePercentage", CBluePercentage, 0, Check};
    CBaseInt alphaPercentage{*this, "qzAlphaPercentage", CAlphaPercentage, 100, Check};
};

struct QzActionStructDurationRgb : ActionStruct<QzActionStructDurationRgb, QzActionStructRgb> {
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
};

// A colour in four variables.
struct QzActionStructRgbVars : ActionStruct<QzActionStructRgbVars> {
    // The key is the one under which QzActionStructRgb expects a number, but here the value is a
    // variable's name and therefore text.
    CBaseString redPercentage{*this, "qzRedPercentage", CVariable};
    CBaseString greenPercentage{*this, "qzGreenPercentage", CVariable};
    CBaseString bluePercentage{*this, "qzBluePercentage", CVariable};
    CBaseString alphaPercentage{*this, "qzAlphaPercentage", CVariable};
};

struct QzActionStructDurationRgbVars : ActionStruct<QzActionStructDurationRgbVars, QzActionStructRgbVars> {
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
};

struct QzActionStructPaint : ActionStruct<QzActionStructPaint, QzActionStructRgb> {
    CBaseFloat scale{*this, "qzScale", CScale, 0, Check};           // outdated; authors are told
    CBaseBool resetLocation{*this, "qzResetLocation", CBoolValue};  // forget where painting stopped
};

struct QzActionStructOpacity : ActionStruct<QzActionStructOpacity> {
    CBaseInt opacity{*this, "qzOpacity", COpacity, 0, Check};
};

// The base is taken by the duration and easing, so opacity is declared again as in
// QzActionStructOpacity; a change to one belongs in both.
struct QzActionStructFadeTo : ActionStruct<QzActionStructFadeTo, QzActionStructEaseDuration> {
    CBaseInt opacity{*this, "qzOpacity", COpacity, 0, Check};
};
