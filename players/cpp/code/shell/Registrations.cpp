#include "Registrations.h"

#include "ActionStructs.h"
#include "ActionUtilsWrapperJni.h"
#include "BoardStructs.h"
#include "Compounds.h"
#include "DebugActions.h"
#include "DoctorControllers.h"
#include "EngineRenderer.h"
#include "GestureWrapperJni.h"
#include "ObjectStructs.h"
#include "PageGames.h"
#include "PlatformCallbacks.h"
#include "QzEngineRestartScene.h"
#include "RuntimeActions.h"
#include "Sliders.h"
#include "StickerBookTypes.h"
#include "SpecialObjects.h"
#include "StructFactories.h"

void registerEverything() {
    registerRecords();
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
    registerPageGames();
    registerRestartActions();
    registerEngineRenderer();
    registerActionUtilsWrapperJni();
    registerGestureWrapperJni();
    registerPlatformCallbacks();
}
