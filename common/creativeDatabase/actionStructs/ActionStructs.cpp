#include "ActionStructs.h"

#include "AppStructs.h"
#include "CaptureStructs.h"
#include "ColorStructs.h"
#include "ControllerStructs.h"
#include "DebugStructs.h"
#include "DialogStructs.h"
#include "GameActionStructs.h"
#include "ImageStructs.h"
#include "LayerStructs.h"
#include "LogicStructs.h"
#include "MaskStructs.h"
#include "MotionStructs.h"
#include "PuzzleActionStructs.h"
#include "ReminderActionStructs.h"
#include "ScaleStructs.h"
#include "SceneStructs.h"
#include "SoundStructs.h"
#include "StructFactories.h"

void registerActionStructs() {
    auto& actions = CCreativeStructActionsFactory::instance();

    // Motion
    actions.add<QzActionStructEaseDuration>("delay rotateToBase fadeIn fadeOut moveToBase");
    actions.add<QzActionStructDurationFinalPosition>("moveToPoint moveToAndBack moveBy");
    actions.add<QzActionStructFinalPosition>("place");
    actions.add<QzActionStructJump>("jumpTo jumpBy");
    actions.add<QzActionStructBezier>("bezierTo bezierBy");
    actions.add<QzActionStructRotate>("rotate rotateTo");
    actions.add<QzActionStructRotateToDistance>("rotateAccordingToDistance");
    actions.add<QzActionStructMoveToPlace>("moveToTouch");
    actions.add<QzActionStructLayerInfo>("moveToTouchX moveToTouchY smoothScrollY smoothScrollX");
    actions.add<QzActionStructIsInPlace>("isObjectInPlace");
    actions.add<QzActionStructScale>("scale setBrushThickness");
    actions.add<QzActionStructScaleBy>("scaleBy");
    actions.add<QzActionStructScaleXy>("scaleXy");
    actions.add<QzActionStructScaleToFit>("scaleToFit");
    actions.add<QzActionStructWidthHeigth>("adjustImage");
    actions.add<QzActionStructBreathe>("breathe");

    // Colours, images, text, sound
    actions.add<QzActionStructOpacity>("opacity");
    actions.add<QzActionStructFadeTo>("fadeTo");
    actions.add<QzActionStructDurationRgb>("color tintBy tintTo setBrushColor");
    actions.add<QzActionStructDurationRgbVars>("colorVars");
    actions.add<QzActionStructPaint>("paint");
    actions.add<QzActionStructFile>("changeTexture");
    actions.add<QzActionStructReplaceSprite>("replaceSpriteWithNextImage");
    actions.add<QzActionStructSetImageGroup>("setImageGroupIndex");
    actions.add<QzActionStructAnimation>("animation");
    actions.add<QzActionStructStartAnimation>("startAnimation startAnimationDebugPlayer");
    actions.add<QzActionStructParticleWithFile>("startParticleWithFile");
    actions.add<QzActionStructPercentageWithDuration>("progressBy progressTo");
    actions.add<QzActionStructTextAndInt>("setLabelText");
    actions.add<QzActionStructPlaySound>("playSound");
    actions.add<QzActionStructSoundInfo>("stopSound pauseSound resumeSound");
    actions.add<QzActionStructSetSoundsVolume>("setSoundsVolume");
    actions.add<QzActionStructDuration>("startrecord");

    // Scenes, layers, objects
    actions.add<QzActionStructMoveToScene>("moveToScene");
    actions.add<QzActionStructMoveToSceneAsync>("moveToSceneAsync");
    actions.add<QzActionStructStartBook>("startBook");
    actions.add<QzActionStructStartBookShelf>("startBookshelf");
    actions.add<QzActionStructScaleScene>("scaleScene");
    actions.add<QzActionStructLoadLayer>("loadLayer");
    actions.add<QzActionStructLoadLayerAsync>("loadLayerAsync");
    actions.add<QzActionStructLoadPlatformDialog>("loadPlatformDialog unLoadPlatformDialog");
    actions.add<QzActionStructScaleLayerByName>("scaleLayerByName");
    actions.add<QzActionStructFadeLayers>("fadeLayers");
    actions.add<QzActionStructZoomLayerToObject>("zoomLayerToObject");
    actions.add<QzActionStructLoadAtInit>("setLoadAtInitVal");
    actions.add<QzActionCopyLayer>("copyLayer");
    actions.add<QzActionSaveLayer>("saveLayer");
    actions.add<QzActionSaveLayerToPng>("saveLayerToPng");
    actions.add<QzActionSetPersistentNotification>("setPersistentNotification");
    actions.add<QzActionStructTransparentCheck>("checkTransparent");
    actions.add<QzActionStructMoveObjectToLayer>("moveObjectToLayer");
    actions.add<QzActionStructMoveObjectToLayer2>("moveObjectToLayer2");
    actions.add<QzActionStructObjectDuplicate>("duplicateObject");
    actions.add<QzActionStructEmitter>("emitObject");

    // Values, notifications, scripts, functions
    actions.add<QzActionStructData>(
        "toggleVisibleLayerByName toggleVisibleLayer unLoadLayer notificationCenter downloadBook playBook "
        "deleteBook clearDynamicContent setTextField setTextFieldSelected loadAtlasMap debugMenuLog "
        "loadParentalGate shutSV");
    actions.add<QzActionStructIntData>("enableDisableLayerTouch dressUpReset");
    actions.add<QzActionStructDataList>("visibleIfInstalled loadLayerBeforeLayer");
    actions.add<QzActionStructValue>(
        "makeVisible makeInvisible setLayerZIndex startAutomaticActions setEraseMode setBackState "
        "setMultiTouch setPaintingEnable setPaintingAlgoEnable disableEnableTouch healthAction "
        "enableDisableOnTouchMoveTrigger");
    actions.add<QzActionStructNotification>("sendNotification stopRunningActions refreshCounter");
    actions.add<QzActionStructVariable>("setVariable loadVariable readAuto readItToMe readMyself");
    actions.add<QzActionStructGesture>("registerGesture unregisterGesture");
    actions.add<QzActionRunScriptStruct>("runScript");
    actions.add<QzActionStructRunBehaviorMethod>("runBehaviorMethod");
    actions.add<QzActionStructSetBehaviorProperties>("setBehaviorProperties");
    actions.add<QzActionRunFunction>("runqzFunction");
    actions.add<QzActionStructFunctionCall>(153);

    // What happens later
    actions.add<QzActionStructScheduleLocalNotification>("scheduleLocalNotification");
    actions.add<QzActionStructRemoveLocalNotification>("removeLocalNotification");
    actions.add<QzActionStructTestLocalNotifications>("testLocalNotification");
    actions.add<QzActionStructScheduleSetVar>("scheduleSetVar");
    actions.add<QzActionStructUnscheduleSetVar>("unscheduleSetVar");

    // Dialogs, other applications, controllers
    actions.add<QzActionStructWebView>("webView");
    actions.add<QzActionStructShowPopup>("showPopup");
    actions.add<QzActionStructShowMessageBox>("showMessageBox");
    actions.add<QzActionStructErrorMessage>("showErrorMessage");
    actions.add<QzActionStructOpenAchievementsDialog>("showAchievementsDialog");
    actions.add<QzActionLoadSavedLayer>("loadSavedLayer");
    actions.add<QzActionPictureGallery>("pictureGallery");
    actions.add<QzActionStructOpenApp>("openLocalApp");
    actions.add<QzActionStructSetVarIfAppInstalled>("setVarIfAppIsInstalled");
    actions.add<QzActionStructLogEvent>("logEvent");
    actions.add<QzActionStructRefreshMemoryUsageView>("refreshMemoryUsageView");
    actions.add<QzActionStructReleaseUnusedTextures>("releaseUnusedTextures");
    actions.add<QzActionStructResetMaxMemoryUsage>("resetMaxMemoryUsage");
    actions.add<QzActionStructSetDebugLogFilter>("setDebugLogFilter");
    actions.add<QzActionStructEndTimedEvent>("endTimedEvent");
    actions.add<QzSendMessageToController>("sendMessageToController");
    actions.add<QzInitController>("initController");
    actions.add<QzInitMoodController>("initMoodController");
    actions.add<QzInitMusicLoopsController>("initMusicLoopsController");
    actions.add<QzInitJigsawPuzzleController>("initJigsawPuzzleController");
    actions.add<QzInitDressUpController>("initDressUpController");
    actions.add<QzActionStructAddDressUpCategory>("addDressUpCategory");
    actions.add<QzActionStructAddDressUpPresetItem>("addDressUpPresetItem");

    // Pictures that are made while the book runs
    actions.add<QzActionStructMask>("mask");
    actions.add<QzActionCreateMaskFromSprite>("createMaskFromSprite");
    actions.add<QzActionApplyMaskOnScene>("applyMaskOnScene");
    actions.add<QzActionCreateMaskedSpritePng>("createMaskedSpritePng");
    actions.add<QzActionStructCreatePatternFile>("createPatternFile");
    actions.add<QzActionStructOpenDesigner>("openDesigner prepareDesigner");
    actions.add<QzActionStructSaveDesign>("saveDesign resetDesign");
    actions.add<QzActionStructRect>("saveToGallery");
    actions.add<QzActionStructScreenshot>("screenshot");
    actions.add<QzActionSendMail>("sendMail");
    actions.add<QzActionStructPickImage>("pickImage");
    actions.add<QzActionStructPhotoFun>("startPhotoFun");

    // Built-in games
    actions.add<QzActionStructGamesMenu>("gamesMenu");
    actions.add<QzActionStructActionsMenu>("actionsMenu");
    actions.add<QzActionStructLanguagesMenu>("languagesMenu");
    actions.add<QzActionStructFindTheItem>("findItemInScene");
    actions.add<QzActionStructCountingGame>("countingGame");
    actions.add<QzActionStructMemoryGame>("memoryGame");
    actions.add<QzActionStructJigsawPuzzle>("jigsawPuzzle");
    actions.add<QzActionStructPaintGame>("paintGame");
    actions.add<QzActionStructRecordableObject>("recordable");
    actions.add<QzActionStructStarsDialog>("starsDialog");
    actions.add<QzActionStructServeItGame>("serveIt");
    actions.add<QzActionStructMixingAnimation>("mixingAnimation");
    actions.add<QzActionStructRollingAnimation>("rollingAnimation");
    actions.add<QzActionStructBiting>("bitingAction");
    actions.add<QzActionStructMilkshakeEntrance>("milkShakeEntranceAnimation");
    actions.add<QzActionStructBakingIndicator>("runBakingIndicator");
    actions.add<QzActionStructPuzzleBase>("puzzleOpen puzzleClose puzzleBuildStruct");
    actions.add<QzActionStructPuzzleTouchBegan>("puzzleTouchBegan");
    actions.add<QzActionStructPuzzleMoved>("puzzleMoved");
    actions.add<QzActionStructPuzzleTouchEnded>("puzzleTouchEnded");
    actions.add<QzActionStructDressupTouchEnded>("dressUpTouchEnded dressUpCategoriesTouchEnded");

    // What the painting canvas and the sticker book offer
    auto& functions = CDynamicSturctFactory::instance();
    functions.add<QzActionStructBase>(".paint .reset .setDelegate .setRandomColor .startPaint");
    functions.add<QzActionStructData>(
        ".setBackgroundImage .setBrushImage .setColoringImage .setFrameImage .setMask .setPaintingObject "
        ".setTextureImage .stampImageOnCanvas");
    functions.add<QzActionStructDataList>(".addSticker .setActiveBackGroundLayer");
    functions.add<QzActionStructRgb>(".setBackgroundColor .setBrushColor");
    functions.add<QzActionStructValue>(".setDrawActionType .setDrawMode .setStickerBookMode");
}
