#pragma once

#include "QzObject.h"

inline constexpr MemberClass CCleanPercentage{"The cleaning percentage required", 0, 100};
inline constexpr MemberClass CEffectType{"The type of the clean effect", CEffectTypeEnumData};
inline constexpr MemberClass CActiveAreaType{"Active area type", CActiveAreaTypeEnumData};
inline constexpr MemberClass CCrossCount{"the number of crosses befor an object is clean", 0};
inline constexpr MemberClass CDragInsideDuration{"The time we need to clean an oject before it is clean", 0};

// A spot to clean away: by staying on it with the tool, or by crossing it often enough.
class QzObjectStructDirt : public Declared<QzObjectStructDirt, QzObject> {
public:
    CBaseEnum effectType{*this, "qzEffectType", CEffectType};
    CBaseEnum activeAreaType{*this, "qzActiveAreaType", CActiveAreaType};
    CBaseInt crossCount{*this, "qzCrossCount", CCrossCount, 0, Check};
    CBaseFloat dragInsideDuration{*this, "qzDragInsideDuration", CDragInsideDuration, 0, Check};
    CBaseFloat cleanPercentage{*this, "qzCleanPercentage", CCleanPercentage, 100, Check};

    unsigned getCurrentImageId(bool& isVisible) override {  // each visit finds it as dirty as the first
        const unsigned index = QzObject::getCurrentImageId(isVisible);
        if (effectType.getEnum() != valueOf(CEffectTypeEnumData, "replaceSprite")) return index;
        activeImageIndex.forget();
        return 0;
    }

    // --- Never in content
    std::string replaceSpriteNotification, replaceToLastSpriteNotification;
    // In this round of the game:
    int crossesCounted = 0;
    float dragTime = 0;        // seconds
    int bestProgressStep = 0;  // percent, in tens
    bool toolInside = false, isClean = false;
};

inline constexpr MemberClass CCleanAnchorPoint{"the anchore point of the cleaning point", 0, 1};
inline constexpr MemberClass CCleaningSound{"the sound played when we clean with the tool"};

// What the child drags over the dirt, and which dirt it cleans.
class QzObjectStructCleanObject : public Declared<QzObjectStructCleanObject, QzObject> {
public:
    CBaseStringList groupOfObjectsIdList{*this, "qzGroupOfObjectsIdList", CGroupObjectsIdList};
    CBaseString touchMoveParticle{*this, "qzTouchMoveParticle", CParticlesPlist, "", File};
    CBaseString cleaningSound{*this, "qzCleaningSound", CCleaningSound, "", File};
    CBaseXYPos cleanAnchorPoint{*this, "qzCleanAnchorPoint", CCleanAnchorPoint, {0.5, 0.5}};

    static constexpr const char* rowOrder = "qzGroupOfObjectsIdList qzTouchMoveParticle qzCleanAnchorPoint";

    std::vector<std::vector<stage::Weak<QzObjectStructDirt>>> dirtGroups;  // found while the book is loaded
};
