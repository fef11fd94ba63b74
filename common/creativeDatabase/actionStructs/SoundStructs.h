#pragma once

#include "QzActionStructBase.h"

inline constexpr MemberClass CStopDuringTransition{"dhefine wether we should sound when switching scenes."};

// The child's own recording plays in place of the files as long as there is one.
struct QzActionStructPlaySound : ActionStruct<QzActionStructPlaySound> {
    CBaseFloat volume{*this, "qzVolume", CVolume, 1, Check};
    CBaseStringList file{*this, "qzFile", CDataList, File};
    CBaseInt actionRepeat{*this, "qzActionRepeat", CActionRepeat, 1, Check};
    CBaseFloat pitch{*this, "qzPitch", CPitch, 1, Check};
    CBaseBool stopDuringTransition{*this, "qzStopDuringTransition", CStopDuringTransition, true};

    static constexpr const char* rowOrder = "qzVolume qzActionRepeat";

    std::vector<std::string> getSounds() const {
        return recording.empty() ? file.getStringList() : std::vector{recording};
    }
    std::string recording;  // its path; never in content
};

// The data say whether the sounds of all objects are meant, not only those of the target.
struct QzActionStructSoundInfo : ActionStruct<QzActionStructSoundInfo> {
    CBaseString data{*this, "qzData", CData};
};

struct QzActionStructSetSoundsVolume : ActionStruct<QzActionStructSetSoundsVolume> {
    CBaseFloat volume{*this, "qzVolume", CVolume, 1, Check};
};

// A recording ends after this time.
struct QzActionStructDuration : ActionStruct<QzActionStructDuration> {
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
};
