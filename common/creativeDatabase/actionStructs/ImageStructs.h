#pragma once

#include "QzActionStructBase.h"

// What an object shows: images, frames, particles, text.

inline constexpr MemberClass CImageIndex{"The active image index of the object", -3};
inline constexpr MemberClass CColorIndex{"The active color index of the object", -3};
inline constexpr MemberClass CFrameBegin{"The index of the first frame", 0, 99};
inline constexpr MemberClass CFrameEnd{"The index of the last frame", 0, 99};
inline constexpr MemberClass CAnimationRestoreOriginalFrame{
    "Present the original frame at the end of the animation"};
inline constexpr MemberClass CFrameFileName{"The frame file name"};
inline constexpr MemberClass CAnimationDelay{"The delay between frames", 0};
inline constexpr MemberClass CResetBaseValues{"Determine if we want to reset base value on zvb animations"};
inline constexpr MemberClass CInteractive{"Determine if we want to allow interruptions of other animations"};
inline constexpr MemberClass CPercent{"A percent value", 0, 100};

struct QzActionStructFile : ActionStruct<QzActionStructFile> {
    CBaseString file{*this, "qzFile", CFile, "", File};
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
    CBaseEnum fadeType{*this, "qzFadeType", CReplaceSpriteFadeTypeEnum};
};

// Group −1 stands for all groups; an index of −3 stays as it is.
struct QzActionStructSetImageGroup : ActionStruct<QzActionStructSetImageGroup> {
    CBaseInt imageGroupIndex{*this, "qzImageGroupIndex", CImageGroupIndex, -1, Check};
    CBaseInt imageIndex{*this, "qzImageIndex", CImageIndex, -3, Check};
    CBaseInt colorIndex{*this, "qzColorIndex", CColorIndex, -3, Check};
};

// Shows numbered files one after another, "bird_03.png" to "bird_05.png". Without a file name they are called
// as the object's image without its last six characters.
struct QzActionStructAnimation : ActionStruct<QzActionStructAnimation> {
    CBaseInt frameBegin{*this, "qzFrameBegin", CFrameBegin, 0, Check};
    CBaseInt frameEnd{*this, "qzFrameEnd", CFrameEnd, 0, Check};  // may be the lower one
    CBaseBool animationRestoreOriginalFrame{*this, "qzAnimationRestoreOriginalFrame",
                                            CAnimationRestoreOriginalFrame};
    CBaseString frameFileName{*this, "qzFrameFileName", CFrameFileName};
    CBaseFloat animationDelay{*this, "qzAnimationDelay", CAnimationDelay, 0.1f, Check};
    CBaseInt actionRepeat{*this, "qzActionRepeat", CActionRepeat, 1, Check};

    static constexpr const char* rowOrder =
        "qzFrameBegin qzFrameEnd qzAnimationRestoreOriginalFrame qzActionRepeat";

    std::string fileOf(int frame, const std::string& image) const;
    void addFiles(const QzObject& object, FileList& files) const override;
};

// Plays a timeline of an object that was drawn in a scene file.
struct QzActionStructStartAnimation : ActionStruct<QzActionStructStartAnimation> {
    CBaseString name{*this, "qzName", CName};
    CBaseString onCloseNotification{*this, "qzOnCloseNotification", COnCloseNotification};
    CBaseBool resetBaseValues{*this, "qzResetBaseValues", CResetBaseValues};
    CBaseBool interactive{*this, "qzInteractive", CInteractive};
    CBaseInt actionRepeat{*this, "qzActionRepeat", CIntValue, 1, Check};  // −1: for ever
};

struct QzActionStructParticleWithFile : ActionStruct<QzActionStructParticleWithFile> {
    CBaseString particlesPlist{*this, "qzParticlesPlist", CParticlesPlist, "", File};
    CBaseInt zOrder{*this, "qzZOrder", CZOrder, -1, Check};
    CBaseXYPos basePosition{*this, "qzBasePosition", CBasePosition, {}, Check};
};

struct QzActionStructPercentageWithDuration : ActionStruct<QzActionStructPercentageWithDuration> {
    CBaseFloat percent{*this, "qzPercent", CPercent};
    CBaseFloat duration{*this, "qzDuration", CActionDuration, 0, Check};
};

// The first text counts; the number does when there is none.
struct QzActionStructTextAndInt : ActionStruct<QzActionStructTextAndInt> {
    CBaseStringList text{*this, "qzText", CText};
    CBaseInt integer{*this, "qzInteger", CIntValue, 0, Check};
};
