#pragma once

#include "AuthorMessage.h"
#include "DataStructs.h"
#include "EaseDuration.h"

// Loading, moving, copying and saving layers, and objects that come and go.

inline constexpr MemberClass CClearActivityIndicators{"Clears Activity Indicator objects on loading layer"};
inline constexpr MemberClass CLoadAtInitVal{"define value to set for the qzLoadAtInit"};
inline constexpr MemberClass CTargetSceneIndex{"The target scene for the action to be performed", 0, 1000};
inline constexpr MemberClass CCreateSpriteFromLayer{"merge all sprites from the layer to one."};
inline constexpr MemberClass CScaleToOne{"define whether we should scale the layer to one before saving it."};
inline constexpr MemberClass CPersistLayerStateList{"Hold a list of layers to persist state"};
inline constexpr MemberClass CSaveToGallery{"define whether we should save image to gallery"};
inline constexpr MemberClass CMaxDistance{
    "max distance from touch point to position the new object.", 0, {0, 100}};
inline constexpr MemberClass CMaxRotationAngle{"Max rotation for new object.", 0, {0, 360}};
inline constexpr MemberClass CScaleMargin{
    "Scale margin for the new object (i.e. setting to 0.5 will result in object scaled between 0.5 and 1.5).",
    0,
    {0, 10}};
inline constexpr MemberClass CCreationRate{"determain the interval for object creation.", 0, {0, 10}};
inline constexpr MemberClass CMaxInstances{"Max concurrent instances", 1, 100};

// --- Layers; the data are the layer's name

// Once a z-index is given, even 0, the layer gets it; otherwise it keeps its own.
struct QzActionStructLoadLayer : ActionStruct<QzActionStructLoadLayer, QzActionStructData> {
    CBaseInt zIndex{*this, "qzZIndex", CIntValue, 0, Check};
    CBaseBool clearActivityIndicators{*this, "qzClearActivityIndicators", CClearActivityIndicators};
    CBaseXYPos basePosition{*this, "qzBasePosition", CBasePosition, {}, Check};
};

// Once the pictures are ready the notification is posted; without one the layer is shown.
struct QzActionStructLoadLayerAsync : ActionStruct<QzActionStructLoadLayerAsync, QzActionStructData> {
    CBaseString onCompletedNotification{*this, "qzOnCompletedNotification", CNotificationIdentifyer};
};

struct QzActionStructLoadPlatformDialog : ActionStruct<QzActionStructLoadPlatformDialog, QzActionStructData> {
    CBaseEnum dialogType{*this, "qzDialogType", CPlatformDialogTypeEnum};
};

struct QzActionStructScaleLayerByName : ActionStruct<QzActionStructScaleLayerByName, QzActionStructData> {
    CBaseFloat scaleTo{*this, "qzScaleTo", CScaleTo, 1, Check};
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
};

// To full opacity, or to none.
struct QzActionStructFadeLayers : ActionStruct<QzActionStructFadeLayers> {
    CBaseStringList layerNamesList{*this, "qzLayerNamesList", CLayerNamesList};
    CBaseBool boolValue{*this, "qzBoolValue", CBoolValue};
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
};

// Without a name, the layer of the action.
struct QzActionStructZoomLayerToObject
    : ActionStruct<QzActionStructZoomLayerToObject, QzActionStructEaseDuration> {
    CBaseFloat scale{*this, "qzScale", CScaleTo, 1, Check};
    CBaseString applyLayer{*this, "qzApplyLayer", CName};
};

struct QzActionStructLoadAtInit : ActionStruct<QzActionStructLoadAtInit> {
    CBaseString targetLayer{*this, "qzTargetLayer", CTargetLayer};
    CBaseInt targetScene{*this, "qzTargetScene", CTargetSceneIndex, 0, Check};
    CBaseBool loadAtInitVal{*this, "qzLoadAtInitVal", CLoadAtInitVal};
};

// --- Copies and saved layers

struct QzActionCopyLayer : ActionStruct<QzActionCopyLayer> {
    CBaseString sceneName{*this, "qzSceneName", CSceneName};
    CBaseString name{*this, "qzName", CLayerName};
    CBaseInt zOrder{*this, "qzZOrder", CZOrder, 0, Check};
    CBaseBool createSpriteFromLayer{*this, "qzCreateSpriteFromLayer", CCreateSpriteFromLayer};
    CBaseString parentLayer{*this, "qzParentLayer", CLayerName};  // in the other scene
};

struct QzActionSaveLayer : ActionStruct<QzActionSaveLayer> {
    CBaseString layerName{*this, "qzLayerName", CLayerName};
    CBaseInt loadIntoSceneId{*this, "qzLoadIntoSceneId", CSceneId, -1, Check};
    CBaseStringList layerThumbnail{*this, "qzLayerThumbnail", CLayerNamesList};  // none: the whole screen
    CBaseBool scaleToOne{*this, "qzScaleToOne", CScaleToOne};
    CBaseStringList persistLayerState{*this, "qzPersistLayerState", CPersistLayerStateList};
};

struct QzActionSaveLayerToPng : ActionStruct<QzActionSaveLayerToPng> {
    CBaseStringList layerName{*this, "qzLayerName", CLayerNamesList};
    CBaseString fileName{*this, "qzFileName", CFile};
    CBaseBool scaleToOne{*this, "qzScaleToOne", CScaleToOne};
    CBaseBool saveToGallery{*this, "qzSaveToGallery", CSaveToGallery};
    CBaseFloat originX{*this, "qzOriginX", CScreenshotDimensions};
    CBaseFloat originY{*this, "qzOriginY", CScreenshotDimensions};
    CBaseFloat width{*this, "qzWidth", CScreenshotDimensions};
    CBaseFloat height{*this, "qzHeight", CScreenshotDimensions};
};

// Posted each time a saved layer has been loaded.
struct QzActionSetPersistentNotification : ActionStruct<QzActionSetPersistentNotification> {
    CBaseString notificationId{*this, "qzNotificationId", CNotificationIdentifyer};
};

// Posts when more of a layer than this percentage is transparent. Without a name the target is looked at.
struct QzActionStructTransparentCheck : ActionStruct<QzActionStructTransparentCheck, QzActionStructData> {
    CBaseFloat percentageCompleted{*this, "qzPercentageCompleted", CPercentageCompleted, 0, Check};
};

// --- Objects

struct QzActionStructMoveObjectToLayer2 : ActionStruct<QzActionStructMoveObjectToLayer2> {
    CBaseString layerName{*this, "qzLayerName", CLayerName};
};

struct QzActionStructMoveObjectToLayer
    : ActionStruct<QzActionStructMoveObjectToLayer, QzActionStructMoveObjectToLayer2>,
      ShowOnce {
    QzActionStructMoveObjectToLayer()
        : ShowOnce("moveObjectToLayer action is deprecated!!! Please use other alternatives!!!") {}
};

// Copies an object near a moving finger: at most one in the time given as the rate, in seconds.
struct QzActionStructObjectDuplicate : ActionStruct<QzActionStructObjectDuplicate> {
    CBaseFloat maxDistance{*this, "qzMaxDistance", CMaxDistance, 0, Check};
    CBaseFloat maxRotationAngle{*this, "qzMaxRotationAngle", CMaxRotationAngle, 0, Check};
    CBaseFloat scaleMargin{*this, "qzScaleMargin", CScaleMargin, 0, Check};
    CBaseFloat creationRate{*this, "qzCreationRate", CCreationRate, 1, Check};
    CBaseString showSound{*this, "qzShowSound", CSoundFile, "", File};
};

// Copies an object; each copy lives for this time, in seconds.
struct QzActionStructEmitter : ActionStruct<QzActionStructEmitter> {
    CBaseFloat duration{*this, "qzDuration", CDuration, 1, Check};
    CBaseInt maxInstances{*this, "qzMaxInstances", CMaxInstances, 1, Check};
};
