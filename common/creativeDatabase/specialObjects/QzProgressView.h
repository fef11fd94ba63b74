#pragma once

#include "ImageStructs.h"
#include "QzObject.h"

inline constexpr MemberClass CProgressViewTypeEnum{"The style of the progress view.",
                                                   CProgressViewTypeEnumData};

// Shows a part of its first image, as a ring or a bar. The actions "progressTo" and "progressBy" change it.
class QzProgressView : public Declared<QzProgressView, QzObject> {
public:
    CBaseEnum progressStyle{*this, "qzProgressStyle", CProgressViewTypeEnum,
                            valueOf(CProgressViewTypeEnumData, "LeftToRight")};
    CBaseFloat startingPercentage{*this, "qzStartingPercentage", CPercent};

    Appearance appearance() const override { return {.takesOpacity = false, .takesFlips = false}; }
    stage::Node* createEngineNode(QzLayer*) override;
};
