#include "StructFactories.h"

#include "QzObject.h"

CCreativeStructActionsFactory& CCreativeStructActionsFactory::instance() {
    static CCreativeStructActionsFactory factory;
    return factory;
}

CCreativeStructObjectsFactory& CCreativeStructObjectsFactory::instance() {
    static CCreativeStructObjectsFactory factory;
    return factory;
}

CDynamicSturctFactory& CDynamicSturctFactory::instance() {
    static CDynamicSturctFactory factory;
    return factory;
}

// The type counts as set, so that it is written back, except for the one that objects have anyway.

std::unique_ptr<QzActionStructBase> CCreativeStructActionsFactory::create(int type) const {
    auto action = get(type);
    if (action) action->type.setEnum(type);
    return action;
}

std::unique_ptr<QzObject> CCreativeStructObjectsFactory::create(int type) const {
    auto object = get(type);
    if (object && type != valueOf(CObjectsTypeEnumData, "regularSprite")) object->type.setEnum(type);
    return object;
}

std::unique_ptr<QzActionStructBase> CDynamicSturctFactory::create(const std::string& function) const {
    auto action = get(function);
    if (action) action->type.setEnum(CActionTypeEnumData.resolve(function));
    return action;
}

void registerRecords() {
    CCreativeStructActionsFactory::instance().add<QzActionStructBase>(
        "nextScene previoseScene flipXYes flipXNo flipYYes flipYNo disableObject enableObject "
        "toggleDisableEnable toggleVisibility showTips showTouchArea showSingleTouchArea "
        "hideSingleTouchArea showGrid showRect stoprecord userecorededsound usereadersound stopParticles "
        "startParticles debugLog openKeyboard closeKeyboard toggleEditingMode downloadS3Options "
        "exitApplication showSceneDebugMemory showContentDebugMemory generateResourcesReports "
        "removeUnusedResources smoothScrollStop printAllMembersReport puzzleclearParams "
        "puzzleCloseVocabulary loadIfExistOnDisk rateUs clearCache pauseBackgroundMusic "
        "resumeBackgroundMusic openCamera openGallery enableTouch createTexture saveObjectPosition "
        "openSelectionDialog goToRecentScene fill setObjectToDuplicate deleteObject startAds stopAds "
        "savePendingVariables printConfig openAppInStore disableTouch bringToFront setDebugInterstitialMode "
        "sendDebugLog toggleFPSDisplay setIPAddress disconnectFromServer showVersionInfo "
        "simulateBackButtonPressed showVideoAd moveBackToDebugPlayer showPopUpAd");
    CCreativeStructObjectsFactory::instance().add<QzObject>(
        "regularSprite particles compoundTheEnd layerDrawingArea renderTexture compoundHealth compoundEmail");
}
