/*
 * Registers the native methods through which the app's Java side reaches the book. Calls are
 * passed to the services that CQZActionsInterfaces points to, or are posted as notifications that
 * content can answer. Those pointers may be null while the player is starting or after it has
 * gone, so the functions test them before use. During a page transition the exit dialog and the
 * shelf are not opened; only the state is set.
 */
#include "ActionUtilsWrapperJni.h"

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "EntryPoints.h"
#include "Enumerations.h"
#include "HubkitMoreAppsManager.h"
#include "IBannerAds.h"
#include "IContentController.h"
#include "IParentalGateManager.h"
#include "IPlatformDialogManager.h"
#include "QZSimpleAudioEngine.h"
#include "QzScene.h"
#include "qzLog.h"

using Interfaces = CQZActionsInterfaces;
using Shelf = qzServices::HubkitMoreAppsManager;
using WUX::CMService;

namespace {
IContentController* book() { return Interfaces::ms_pContentController; }

void setVar(const std::string& name, float value) {
    // A value that comes too early is logged and dropped; it is not kept for the book that comes
    // later.
    if (!book()) return qzLog(6, "QZ", "setVar: Trying to set var too soon!-->");
    qzPrint("setVar: Book/Controller is okay. send SetVar -->");
    WUX::variables().setVar(name, value);
}

float getVar(const std::string& name) { return book() ? WUX::variables().getFloatVar(name) : 0; }
int getSceneIndex() { return book() ? book()->getSceneIndex() : 0; }

void showExitDialog() {
    if (!book()) return;
    // The state is set before the transition is looked at, so it also changes when no dialog
    // follows.
    CMService::setState(1);
    if (book()->getInTransition()) return qzPrint("showExitDialog in transition aborting !!!");
    if (Interfaces::ms_pPlatformDialogManager)
        Interfaces::ms_pPlatformDialogManager->loadDialog(valueOf(CPlatformDialogTypeEnumData, "exitApp"));
}

// The shelf with more apps, or, where there is none, the question whether to leave.
void startBookshelf() {
    if (!book()) return;
    // A shelf in view cannot be opened again, so the request then counts as a wish to leave, just
    // as where there is no shelf. showExitDialog looks at the transition itself; the shelf needs
    // the test below.
    if (Shelf::isInView() || !Shelf::isMoreAppsAvailable())
        showExitDialog();
    else if (book()->getInTransition())
        CMService::setState(1);
    else
        Shelf::get()->show(false);
}

void hideExitDialog() {
    // Outside a transition a notification does the work. During one, the state is set in its place
    // and nothing is posted.
    if (!book() || !book()->getInTransition()) return postNotification("2944");
    CMService::setState(1);
    qzPrint("hideExitDialog in transition aborting !!!");
}

void backButtonPressed() { postNotification("androidBackButtonPressed"); }
void notifyCameraTookPicture() { postNotification("CameraTookPicture"); }

void finishedPlayingSound(const std::string& file, const std::string& owner) {
    audio().finishedPlayingSound(file, owner);
}

// Where the page wants advertisements, it makes room for them.
void scaleScene() {
    const QzScene* scene = book() ? book()->getBookCurrentScene() : nullptr;
    // The banner would change the scale of a page that the shelf covers, so the shelf must be out
    // of view. The page's own switch has to be on as well.
    if (scene && scene->showAdsInScene.getBool() && !Shelf::isInView() && Interfaces::ms_pBannerAds)
        Interfaces::ms_pBannerAds->showBannerAdsAndScale();
}

void scaleSceneToFullScreen() {
    if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->scaleSceneToFullScreen();
}

// Empty but registered, since Java throws an UnsatisfiedLinkError when it calls a native method
// that has no implementation.
void onAppshelfStartAnimationEnded() {}

// True: Java goes on with the rating itself.
bool displayGateBeforeRateUs(const std::string& link) {
    IParentalGateManager* gate = Interfaces::ms_pParentalGateManager;
    // Java goes on if there is no gate or if the gate reports that it was not displayed. False
    // means that the gate is up and Java has to leave the link to it.
    return !gate || !gate->displayGateBeforeRateUs(link, "", true);
}
}  // namespace

void registerActionUtilsWrapperJni() {
    using java::native;
    // The strings must match the native methods declared in the Java class. Renaming one on a
    // single side breaks the binding at run time, which the C++ compiler cannot notice.
    java::registerNatives(
        "ActionUtilsWrapperJni",
        {native<&setVar>("setVar"), native<&getVar>("getVar"), native<&getSceneIndex>("getSceneIndex"),
         native<&showExitDialog>("showExitDialog"), native<&hideExitDialog>("hideExitDialog"),
         native<&backButtonPressed>("backButtonPressed"), native<&startBookshelf>("startBookshelf"),
         native<&finishedPlayingSound>("finishedPlayingSound"),
         native<&notifyCameraTookPicture>("notifyCameraTookPicture"),
         native<&scaleSceneToFullScreen>("scaleSceneToFullScreen"), native<&scaleScene>("scaleScene"),
         native<&onAppshelfStartAnimationEnded>("onAppshelfStartAnimationEnded"),
         native<&displayGateBeforeRateUs>("displayGateBeforeRateUs")});
}
