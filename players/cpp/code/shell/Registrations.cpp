/*
 * Runs the registration function of each module, one after the other. Being called explicitly,
 * they don't depend on the initialisation order of static objects, which C++ leaves open between
 * source files. A new module with a registration function has to be added to this list, or content
 * that names its classes won't find them.
 */
#include "Registrations.h"

#include "ActionStructs.h"
#include "ActionUtilsWrapperJni.h"
#include "BalloonsHelper.h"
#include "BeltTappingGame.h"
#include "BoardStructs.h"
#include "CatchingGames.h"
#include "Compounds.h"
#include "DebugActions.h"
#include "DoctorControllers.h"
#include "DressUpModel.h"
#include "EatingContests.h"
#include "EngineRenderer.h"
#include "GestureWrapperJni.h"
#include "JigsawController.h"
#include "MusicLoopsControllers.h"
#include "ObjectStructs.h"
#include "PageGames.h"
#include "PlatformCallbacks.h"
#include "ProgressBarMiniGame.h"
#include "QzEngineRestartScene.h"
#include "RuntimeActions.h"
#include "ServingGame.h"
#include "Sliders.h"
#include "SpecialObjects.h"
#include "StickerBookTypes.h"
#include "Tinsora.h"
#include "TossingController.h"
#include "TossingGame.h"
#include "WrappingGame.h"

void registerEverything() {
    static bool done = false;  // passes that were added twice would run twice
    if (done) return;
    // Set before the calls below, so a registration that came back here would return at once and
    // not start the list again.
    done = true;

    registerActionStructs();
    registerObjectStructs();
    registerBoardStructs();
    registerCompounds();
    registerSliders();
    registerSpecialObjects();
    registerStickerBook();
    registerRuntimeActions();
    registerDebugActions();
    registerDoctorControllers();
    registerMusicLoopsControllers();
    registerTossingControllers();
    registerJigsawPuzzleControllers();
    registerDressUpControllers();
    registerPageGames();
    registerTinsora();
    // Besides its action this sets the function from which the language menu gets its restart
    // scene.
    registerRestartActions();
    registerProgressBarMiniGame();
    registerBalloonsHelper();
    registerServingGame();
    registerCatchingGame();
    registerCatchingGameV2();
    registerEatingContest();
    registerEatingContestV2();
    registerBeltTappingGame();
    registerTossingGame();
    registerWrappingGame();
    registerEngineRenderer();
    registerActionUtilsWrapperJni();
    registerGestureWrapperJni();
    // Fills no factory but binds native methods to Java classes, so Java can reach those methods
    // only after this line.
    registerPlatformCallbacks();
}
