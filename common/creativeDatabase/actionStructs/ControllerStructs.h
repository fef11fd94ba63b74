/*
 * Creates the controllers of a page, sends them messages, and fills the dress-up controller with
 * categories and presets. QzInitController holds the name, the type and free parameters; the
 * records for particular controllers inherit these and add settings of their own.
 * AddResourcesToList gathers the files that a controller needs: the overrides run the inherited
 * version first and then add the names that need a closer look, such as those inside a list entry
 * or without an extension.
 */
#pragma once

#include "QzActionStructBase.h"

// Controllers are activities that a page hosts. The action that makes one also holds its settings.

inline constexpr MemberClass CMoodsList{"A list of moods for MoodController"};
inline constexpr MemberClass CMusicLoop{"A config that represents a music loop for MusicLoopsController"};
inline constexpr MemberClass CMusicLoopsTarget{
    "A config that represents a music loop target for MusicLoopsController"};
inline constexpr MemberClass CMusicLoopsLength{"The length of the music files in the scene (in seconds)", 0,
                                               90};
inline constexpr MemberClass CMusicLoopPinchForVolume{
    "A config that represents if allow pinch to sound for MusicLoopsController"};
inline constexpr MemberClass CShowSound{"The dressup show item sounds list"};
inline constexpr MemberClass CUseSetItemAnimation{
    "Determine if the dress up items should be animated when changing"};
inline constexpr MemberClass CEnableHideCategory{"Determine if the dress up category can be hidden"};
inline constexpr MemberClass CPresetList{"List of presets for one dress up preset item"};

// Without a message the controller gets the touch that started the action.
struct QzSendMessageToController : ActionStruct<QzSendMessageToController> {
    // The same key as in QzInitController, so a message names its controller just as the action
    // that makes it does.
    CBaseString controllerName{*this, "qzControllerName", CName};
    CBaseString message{*this, "qzMessage", CData};
    CBaseStringList messageParams{*this, "qzMessageParams", CDataList};
};

struct QzInitController : ActionStruct<QzInitController> {
    CBaseString controllerName{*this, "qzControllerName", CName};
    CBaseString controllerType{*this, "qzControllerType", CName};
    CBaseStringList params{*this, "qzParams", CDataList};

    // Other controllers take numbers and names.
    void AddResourcesToList(FileList& files) const override {
        // The general collecting comes first, here and in the overrides below. Without this call,
        // files that it finds through the declared members would be missing from the list.
        Declared::AddResourcesToList(files);
        // The type is compared as plain text, case included: with "tossing" the parameters would
        // not be listed as files.
        if (controllerType.getString() == "Tossing") params.AddResourcesToList(files);
    }
};

struct QzInitMoodController : ActionStruct<QzInitMoodController, QzInitController> {
    CBaseStringList mood{*this, "qzMood", CMoodsList};
};

struct QzInitMusicLoopsController : ActionStruct<QzInitMusicLoopsController, QzInitController> {
    CBaseStringList musicLoop{*this, "qzMusicLoop", CMusicLoop};
    CBaseStringList musicLoopsTarget{*this, "qzMusicLoopsTarget", CMusicLoopsTarget};
    // In seconds, within the 0 to 90 that CMusicLoopsLength allows. It should match the music
    // files of the scene, so content with loops of another length than 30 has to set it.
    CBaseInt musicLoopsLength{*this, "qzMusicLoopsLength", CMusicLoopsLength, 30};
    CBaseFloat gesturesActiveAreaX{*this, "qzGesturesActiveAreaX", CGesturesActiveAreaX};
    // By default the area starts at 20 and is 70 high, so it ends at 90. Whoever moves the start
    // has to adapt the height too: from 40, the same 70 would reach 110.
    CBaseFloat gesturesActiveAreaY{*this, "qzGesturesActiveAreaY", CGesturesActiveAreaY, 20};
    CBaseFloat gesturesActiveAreaWidth{*this, "qzGesturesActiveAreaWidth", CGesturesActiveAreaWidth, 100};
    CBaseFloat gesturesActiveAreaHeight{*this, "qzGesturesActiveAreaHeight", CGesturesActiveAreaHeight, 70};
    CBaseBool musicLoopPinchForVolume{*this, "qzMusicLoopPinchForVolume", CMusicLoopPinchForVolume};

    void AddResourcesToList(FileList& files) const override {
        Declared::AddResourcesToList(files);
        // An entry holds attributes, and the one called "file" is what gets listed, so the list
        // can't be collected whole as params is for "Tossing". Two loops add two names, an empty
        // list adds none.
        for (size_t i = 0; i < musicLoop.getStringListSize(); ++i)
            files.add(musicLoop.getAttribute(i, "file"));
    }
};

struct QzInitJigsawPuzzleController : ActionStruct<QzInitJigsawPuzzleController, QzInitController> {
    CBaseString sourceImagePath{*this, "qzSourceImagePath", CFile, "", File};
    CBaseString puzzleMasksPrefix{*this, "qzPuzzleMasksPrefix", CName};
    CBaseString piecesObjectsIdsPrefix{*this, "qzPiecesObjectsIdsPrefix", CId};
    CBaseString targetObjectId{*this, "qzTargetObjectId", CId};
    // Written without its extension, which AddResourcesToList appends. That is why this path isn't
    // marked File as the others are.
    CBaseString puzzleMasksAtlasFilePath{*this, "qzPuzzleMasksAtlasFilePath", CFile};
    CBaseString piecesPositionsFilePath{*this, "qzPiecesPositionsFilePath", CFile, "", File};
    CBaseBool shouldGrayScaleTargetImage{*this, "qzShouldGrayScaleTargetImage", CBoolValue};
    CBaseBool shouldStampTargetImage{*this, "qzShouldStampTargetImage", CBoolValue, true};
    CBaseBool shouldShufflePieces{*this, "qzShouldShufflePieces", CBoolValue, true};
    CBaseBool shouldSnapOnTouchEnded{*this, "qzShouldSnapOnTouchEnded", CBoolValue, true};
    CBaseString targetOverlayImagePath{*this, "qzTargetOverlayImagePath", CFile, "", File};
    CBaseFloat proximityRadius{*this, "qzProximityRadius", CFloatValue, 0.01f};
    CBaseInt piecesCount{*this, "qzPiecesCount", CIntValue};

    void AddResourcesToList(FileList& files) const override {
        Declared::AddResourcesToList(files);
        // The name "puzzle/masks" is listed as "puzzle/masks.plist". The test keeps an atlas that
        // content never set from adding a name made up of little more than the extension.
        if (!puzzleMasksAtlasFilePath.atDefault()) files.add(puzzleMasksAtlasFilePath.getString() + ".plist");
    }
};

struct QzInitDressUpController : ActionStruct<QzInitDressUpController, QzInitController> {
    CBaseStringList showSound{*this, "qzShowSound", CShowSound, File};
    CBaseString hideSound{*this, "qzHideSound", CPuzzleHideSound, "", File};
    CBaseBool useSetItemAnimation{*this, "qzUseSetItemAnimation", CUseSetItemAnimation};
    CBaseString tailParticle{*this, "qzTailParticle", CParticlesPlist, "", File};
    CBaseString behaviorId{*this, "qzBehaviorId", CId, "-1"};
};

// --- What the dress-up controller offers

// "image", "layer", "color" or "preset". Images and colours show in an image group, layers are named.
struct QzActionStructAddDressUpCategory : ActionStruct<QzActionStructAddDressUpCategory> {
    // QzActionStructAddDressUpPresetItem refers to a category by this name, so the text has to be
    // the same in both.
    CBaseString categoryName{*this, "qzCategoryName", CName};
    CBaseString categoryType{*this, "qzCategoryType", CType};
    CBaseBool enableHideCategory{*this, "qzEnableHideCategory", CEnableHideCategory, true};
    CBaseString particles{*this, "qzParticles", CParticlesPlist, "", File};
    CBaseStringList dependencyCategory{*this, "qzDependencyCategory", CDataList};
    // -1 is no valid index, so a category without an image group can be told from one that uses
    // group 0.
    CBaseInt imageGroupIndex{*this, "qzImageGroupIndex", CImageGroupIndex, -1, Check};
    CBaseString sceneName{*this, "qzSceneName", CSceneName};
    CBaseStringList layerName{*this, "qzLayerName", CLayerNamesList};
};

// One record stands for one item and all the presets in its list. A category with three items
// takes three of these actions.
struct QzActionStructAddDressUpPresetItem : ActionStruct<QzActionStructAddDressUpPresetItem> {
    CBaseString categoryName{*this, "qzCategoryName", CName};
    CBaseStringList presetList{*this, "qzPresetList", CPresetList};
};
