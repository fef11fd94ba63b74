/*
 * Gathers the action types of the whole player into the one CActionsFactory. Each register
 * function lives in the file that implements its actions and adds them by name, which also tells
 * the reader's factory what record each type is read into. So this has to run before content is
 * read. A new group of actions needs both a declaration and a call here.
 */
#include "RuntimeActions.h"

#include "CActionsFactory.h"

// Declared here by hand, without headers, so the compiler can't compare them with their
// definitions. A changed name or parameter shows up only when the program is linked.
void registerAdActions(CActionsFactory& actions);
void registerAppActions(CActionsFactory& actions);
void registerColorActions(CActionsFactory& actions);
void registerControllerActions(CActionsFactory& actions);
void registerCopyLayerAction(CActionsFactory& actions);
void registerDeviceActions(CActionsFactory& actions);
void registerDialogActions(CActionsFactory& actions);
void registerFollowActions(CActionsFactory& actions);
void registerGalleryActions(CActionsFactory& actions);
void registerGestureActions(CActionsFactory& actions);
void registerImagePickerActions(CActionsFactory& actions);
void registerLayerActions(CActionsFactory& actions);
void registerMaskActions(CActionsFactory& actions);
void registerMotionActions(CActionsFactory& actions);
// Its types are the page turns: moveToScene, nextScene, previoseScene and goToRecentScene.
void registerNavigationActions(CActionsFactory& actions);
void registerObjectActions(CActionsFactory& actions);
void registerOutlineActions(CActionsFactory& actions);
void registerPaintingActions(CActionsFactory& actions);
void registerParticleActions(CActionsFactory& actions);
void registerPhotoFunActions(CActionsFactory& actions);
void registerPictureActions(CActionsFactory& actions);
void registerReadAlongActions(CActionsFactory& actions);
void registerRecordingActions(CActionsFactory& actions);
void registerReminderActions(CActionsFactory& actions);
void registerSavingActions(CActionsFactory& actions);
void registerScaleActions(CActionsFactory& actions);
void registerScriptActions(CActionsFactory& actions);
void registerScrollActions(CActionsFactory& actions);
void registerSoundActions(CActionsFactory& actions);
void registerStoreActions(CActionsFactory& actions);
void registerSwitchActions(CActionsFactory& actions);
void registerTextActions(CActionsFactory& actions);
void registerVariableActions(CActionsFactory& actions);
void registerVisibilityActions(CActionsFactory& actions);
void registerZoomActions(CActionsFactory& actions);

// The calls name each function outright, so the linker takes in the files that define them;
// nothing depends on the order in which static objects are built.
void registerRuntimeActions() {
    // The same factory is passed to all of them, and it is the one that CActionsSequenceGenerator
    // later asks for actions.
    CActionsFactory& actions = CActionsFactory::instance();
    registerAdActions(actions);
    registerAppActions(actions);
    registerColorActions(actions);
    registerControllerActions(actions);
    registerCopyLayerAction(actions);
    registerDeviceActions(actions);
    registerDialogActions(actions);
    registerFollowActions(actions);
    // Defined beside SavedLayerLoader, not in a file of its own: it adds loadSavedLayer and
    // pictureGallery.
    registerGalleryActions(actions);
    registerGestureActions(actions);
    registerImagePickerActions(actions);
    registerLayerActions(actions);
    registerMaskActions(actions);
    registerMotionActions(actions);
    registerNavigationActions(actions);
    registerObjectActions(actions);
    registerOutlineActions(actions);
    registerPaintingActions(actions);
    registerParticleActions(actions);
    registerPhotoFunActions(actions);
    registerPictureActions(actions);
    registerReadAlongActions(actions);
    registerRecordingActions(actions);
    registerReminderActions(actions);
    registerSavingActions(actions);
    registerScaleActions(actions);
    registerScriptActions(actions);
    registerScrollActions(actions);
    registerSoundActions(actions);
    registerStoreActions(actions);
    registerSwitchActions(actions);
    registerTextActions(actions);
    registerVariableActions(actions);
    registerVisibilityActions(actions);
    registerZoomActions(actions);
}
