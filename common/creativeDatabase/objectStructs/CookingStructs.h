/*
 * Describes five kitchen activities, from mixing and baking to biting, blending and drinking, as
 * settings that refer to other objects only by id. The records do not look those objects up or run
 * anything; their fields hold the ids, sounds, particles, positions and durations for it. The
 * mixing record alone has a method: its pictures carry sound names as attributes, which it adds to
 * the list of files itself.
 */
#pragma once

#include "LabelStructs.h"

// Steps of a recipe. A load-time pass turns each into action groups of the objects that it names by their
// ids; "0" stands for none. Durations are in seconds.

inline constexpr MemberClass CTouchSound{"The sound effect when user touch the puzzle object"};

// Ingredients are dragged onto a plate; shaking or rolling then mixes and colours them.
class QzObjectStructIngredientMixing : public Declared<QzObjectStructIngredientMixing, QzObjectStructLabel> {
public:
    CBaseStringList ingredienObjectsIdList{*this, "qzIngredienObjectsIdList", CObjectsIdList};
    // An id that content leaves out is "0" and not "", so a test for a missing object has to
    // compare with "0".
    CBaseString mixingObjectId{*this, "qzMixingObjectId", CId, "0"};
    CBaseString mixingPlateObjectId{*this, "qzMixingPlateObjectId", CId, "0"};
    CBaseString touchSound{*this, "qzTouchSound", CTouchSound, "", File};
    CBaseString stretchSound{*this, "qzStretchSound", CPuzzleStretchSound, "", File};
    CBaseString snapBackSound{*this, "qzSnapBackSound", CPuzzleSnapBackSound, "", File};
    CBaseInt inPlaceTolerance{*this, "qzInPlaceTolerance", CPositionTolerance};
    CBaseFloat mixingDuration{*this, "qzMixingDuration", CActionDuration, 1};
    CBaseFloat coloringDuration{*this, "qzColoringDuration", CActionDuration, 2};
    // The states of the mixture. Its attributes "sound", "upSound" and "downSound" name files.
    CMultipleItem mixingImage{*this, "qzMixingImage", CImages};
    CBaseString shakerObjectId{*this, "qzShakerObjectId", CId, "0"};
    CBaseString shakerType{*this, "qzShakerType", CType, "dragTo"};  // or "rollingPin"
    CBaseString nextSceneObjectId{*this, "qzNextSceneObjectId", CId, "0"};
    // Sounds of the record as a whole; each state of the mixture can name its own through
    // attributes of mixingImage.
    CBaseString upSound{*this, "qzUpSound", CSoundFile, "", File};
    CBaseString downSound{*this, "qzDownSound", CSoundFile, "", File};
    CBaseString touchIndicator{*this, "qzTouchIndicator", CId, "0"};
    CBaseString flavorId{*this, "qzFlavorId", CId, "0"};
    CBaseBool queueIngredients{*this, "qzQueueIngredients", CEnabled};  // only in the order of the list

    // The mixing pictures and the two durations are not named here. Each literal but the last ends
    // in a blank, since the compiler joins them without one.
    static constexpr const char* writeOrder =
        "qzIngredienObjectsIdList qzQueueIngredients qzTouchSound qzStretchSound qzSnapBackSound "
        "qzShakerType qzUpSound qzDownSound qzMixingObjectId qzFlavorId qzTouchIndicator "
        "qzNextSceneObjectId qzShakerObjectId qzInPlaceTolerance qzMixingPlateObjectId";

    void AddResourcesToList(FileList& files) const override {
        // Covers the fields marked File, such as touchSound; mixingImage has no such mark, so the
        // loop has to add its files.
        Declared::AddResourcesToList(files);
        // Four names go in for each state: the picture and three sounds. Two states make eight
        // calls of add, also where an attribute is not set.
        for (size_t i = 0; i < mixingImage.getStringListSize(); ++i) {
            files.add(mixingImage.getStringSafely(i));
            for (const char* sound : {"sound", "upSound", "downSound"})
                files.add(mixingImage.getAttribute(i, sound));
        }
    }
};

inline constexpr MemberClass CSuccessRange{"Define the success range in xx.yy-zz.ww format"};

// While the food is in the oven an indicator moves along a scale. In the success range, in percent of its
// way, the food is ready; past it the food burns.
class QzObjectStructBakingIndicator : public Declared<QzObjectStructBakingIndicator, QzObjectStructLabel> {
public:
    CBaseBool hideIndicatorOnStart{*this, "qzHideIndicatorOnStart", CEnabled};
    CMultipleItem indicatorImages{*this, "qzIndicatorImages", CImages, File};
    CBaseString touchIndicator{*this, "qzTouchIndicator", CId, "0"};
    CBaseString bakingParticle{*this, "qzBakingParticle", CParticlesPlist, "", File};
    CBaseString readyParticle{*this, "qzReadyParticle", CParticlesPlist, "", File};
    CBaseString burnedParticle{*this, "qzBurnedParticle", CParticlesPlist, "", File};
    // With "40.00-60.00" the food is unfinished before 40 percent of the way, ready from 40 to 60,
    // and burnt after that.
    CBaseString successRange{*this, "qzSuccessRange", CSuccessRange};
    CBaseString readySound{*this, "qzReadySound", CSoundFile, "", File};
    CBaseString bakingInProgressSound{*this, "qzBakingInProgressSound", CSoundFile, "", File};
    CBaseString burnedSound{*this, "qzBurnedSound", CSoundFile, "", File};
    CBaseXYPos particleOffset{*this, "qzParticleOffset", CPosition};
    // This and endPosition are the ends of the scale along which the indicator moves, and so what
    // the percentages of successRange refer to.
    CBaseXYPos startPosition{*this, "qzStartPosition", CPosition};
    CBaseXYPos endPosition{*this, "qzEndPosition", CPosition};
    CBaseString bakedObjectId{*this, "qzBakedObjectId", CId, "0"};
    CBaseString secondBakedObjectId{*this, "qzSecondBakedObjectId", CId, "0"};  // counts once it is set
    // Ten is the default for baking only; the mixing record declares the same element without one.
    CBaseInt inPlaceTolerance{*this, "qzInPlaceTolerance", CPositionTolerance, 10};
    CBaseString ovenDoorId{*this, "qzOvenDoorId", CId, "0"};
    CBaseString nextSceneObjectId{*this, "qzNextSceneObjectId", CId, "0"};
    CBaseString onOffObjectId{*this, "qzOnOffObjectId", CId, "0"};
    // Also decides how hard the game is: at an even pace, ten seconds with a range of 40 to 60
    // leave two seconds in which the food is ready, and twenty seconds leave four.
    CBaseFloat bakingDuration{*this, "qzBakingDuration", CActionDuration};

    // Seventeen of the twenty elements; qzHideIndicatorOnStart, qzParticleOffset and
    // qzSecondBakedObjectId are left out.
    static constexpr const char* rowOrder =
        "qzStartPosition qzEndPosition qzSuccessRange qzIndicatorImages qzBakingDuration qzBakedObjectId "
        "qzOnOffObjectId qzReadySound qzBakingInProgressSound qzBurnedSound qzOvenDoorId qzTouchIndicator "
        "qzInPlaceTolerance qzReadyParticle qzBurnedParticle qzBakingParticle qzNextSceneObjectId";
};

// Bites take pieces out of the picture on the named layer until so much of it is gone; 0 never ends.
class QzObjectStructBiting : public Declared<QzObjectStructBiting, QzObjectStructLabel> {
public:
    CBaseStringList successSoundList{*this, "qzSuccessSoundList", CGameSuccessSoundList, File};
    CBaseString successParticle{*this, "qzSuccessParticle", CParticlesPlist, "", File};
    // The name of a layer, not an object id, hence no "0" as default.
    CBaseString name{*this, "qzName", CLayerName};
    CMultipleItem maskImage{*this, "qzMaskImage", CImages, File};
    CBaseString resetSound{*this, "qzResetSound", CSoundFile, "", File};
    // At 95 the last crumbs need not be hit. A 0 does not mean finished at once but switches the
    // end off, so code must test for it before comparing.
    CBaseFloat percentageCompleted{*this, "qzPercentageCompleted", CPercentageCompleted, 95};

    static constexpr const char* writeOrder =
        "qzSuccessSoundList qzSuccessParticle qzResetSound qzPercentageCompleted";
};

// A drink is poured into the blender and mixed.
class QzObjectStructMilkShake : public Declared<QzObjectStructMilkShake, QzObjectStructLabel> {
public:
    CBaseString liquidId{*this, "qzLiquidId", CId, "0"};
    CBaseString liquidMaskId{*this, "qzLiquidMaskId", CId, "0"};
    CBaseString pouringParticle{*this, "qzPouringParticle", CParticlesPlist, "", File};
    CBaseString pouringInPlaceId{*this, "qzPouringInPlaceId", CId, "0"};
    CBaseFloat spillingDuration{*this, "qzSpillingDuration", CActionDuration};
    CBaseFloat mixingDuration{*this, "qzMixingDuration", CActionDuration};
    CBaseXYPos pouringParticleOffset{*this, "qzPouringParticleOffset", CBasePosition};
    CBaseString touchIndicator{*this, "qzTouchIndicator", CId, "0"};
    CBaseString mixedInPlaceId{*this, "qzMixedInPlaceId", CId, "0"};
    CBaseString onOffObjectId{*this, "qzOnOffObjectId", CId, "0"};
    // Together with mixedLayerFinalPosition this tells where the mixed layer ends up: this one in
    // the drawing order, the other on the page.
    CBaseInt mixedLayerFinalZOrder{*this, "qzMixedLayerFinalZOrder", CZOrder};
    // This and blendingStartStop hold sound files, though their names do not say so, and therefore
    // carry File.
    CBaseString blending{*this, "qzBlending", CSoundFile, "", File};
    CBaseString blendingStartStop{*this, "qzBlendingStartStop", CSoundFile, "", File};
    CBaseString pouringObjectId{*this, "qzPouringObjectId", CId, "0"};
    CBaseXYPos mixedLayerFinalPosition{*this, "qzMixedLayerFinalPosition", CBasePosition};

    static constexpr const char* writeOrder =
        "qzPouringParticle qzBlending qzBlendingStartStop qzPouringParticleOffset "
        "qzMixedLayerFinalPosition qzPouringObjectId qzMixedInPlaceId qzTouchIndicator";
};

// A drink is poured into a glass and drunk through a straw.
class QzObjectStructDrinking : public Declared<QzObjectStructDrinking, QzObjectStructLabel> {
public:
    // Several fields repeat those of QzObjectStructMilkShake under the same element names. The two
    // records declare them separately, so a change to one leaves the other as it was.
    CBaseString liquidId{*this, "qzLiquidId", CId, "0"};
    CBaseString pouringObjectId{*this, "qzPouringObjectId", CId, "0"};
    CBaseString pouringInPlaceId{*this, "qzPouringInPlaceId", CId, "0"};
    CBaseString strawId{*this, "qzStrawId", CId, "0"};
    CBaseString liquidMaskId{*this, "qzLiquidMaskId", CId, "0"};
    // One second by default, whereas the durations of the milk shake have none written out.
    CBaseFloat drinkingDuration{*this, "qzDrinkingDuration", CActionDuration, 1};
    CBaseXYPos pouringParticleOffset{*this, "qzPouringParticleOffset", CBasePosition};
    CBaseString drinkingSound{*this, "qzDrinkingSound", CSoundFile, "", File};
    CBaseString drinkingEmptySound{*this, "qzDrinkingEmptySound", CSoundFile, "", File};
    CBaseString finishDrinkingSound{*this, "qzFinishDrinkingSound", CSoundFile, "", File};
    CBaseString pouringSound{*this, "qzPouringSound", CSoundFile, "", File};
    CBaseString pouringParticle{*this, "qzPouringParticle", CParticlesPlist, "", File};

    // Leaves out qzPouringObjectId, qzPouringSound and qzDrinkingEmptySound.
    static constexpr const char* rowOrder =
        "qzLiquidId qzLiquidMaskId qzDrinkingDuration qzStrawId qzDrinkingSound qzFinishDrinkingSound "
        "qzPouringInPlaceId qzPouringParticle qzPouringParticleOffset";
};
