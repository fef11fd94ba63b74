/*
 * Registers the controller types of the doctor game with the shared ControllersFactory. The tray
 * is added directly, the others through one function for each group, so that their classes can
 * stay private to their source files, as MoodController does.
 */
#include "DoctorControllers.h"

#include "Tray.h"

namespace DoctorGame {
// Declared here and not in a header, so the compiler can't compare them with their definitions: a
// differing name or namespace shows up only when linking. A new group needs a declaration here and
// a call below.
void registerBasicTools(ControllersFactory& controllers);
void registerBruises(ControllersFactory& controllers);
void registerExtraction(ControllersFactory& controllers);
void registerFractures(ControllersFactory& controllers);
void registerLamp(ControllersFactory& controllers);
void registerMixingMiniGame(ControllersFactory& controllers);
void registerMoods(ControllersFactory& controllers);
void registerMultiStateTool(ControllersFactory& controllers);
void registerPinch(ControllersFactory& controllers);
void registerPopupTools(ControllersFactory& controllers);
void registerRemoveToTray(ControllersFactory& controllers);
void registerRubbingDirect(ControllersFactory& controllers);
void registerSkinRash(ControllersFactory& controllers);
void registerWounds(ControllersFactory& controllers);
void registerWoundsDirect(ControllersFactory& controllers);
}  // namespace DoctorGame

void registerDoctorControllers() {
    using namespace DoctorGame;
    ControllersFactory& controllers = ControllersFactory::instance();
    controllers.add<TrayController>("Tray");
    registerBasicTools(controllers);
    registerBruises(controllers);
    registerExtraction(controllers);
    registerFractures(controllers);
    registerLamp(controllers);
    registerMixingMiniGame(controllers);
    registerMoods(controllers);
    registerMultiStateTool(controllers);
    registerPinch(controllers);
    registerPopupTools(controllers);
    registerRemoveToTray(controllers);
    registerRubbingDirect(controllers);
    registerSkinRash(controllers);
    registerWounds(controllers);
    registerWoundsDirect(controllers);
}
