/*
 * Turns a press of the back button into one action. onBackButtonPressed drops the press while the
 * button is disabled, without a book or during a page transition; otherwise it asks the scripts,
 * and goes on to activatePlatformBackButton when they decline. That one closes the front dialog
 * or, with none open, follows the back behaviour of the current page. Each helper returns true
 * when it used the press, and that result alone decides whether the next step is tried. The book,
 * the scripts' behaviors and the platform dialogs are reached through CQZActionsInterfaces, where
 * a null pointer means the part can't be asked.
 */
#include "BackButtonManager.h"

#include <algorithm>

#include "Behavior.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "FindLayers.h"
#include "IBehaviorManager.h"
#include "IContentController.h"
#include "IPlatformDialogManager.h"
#include "QzDialogLayer.h"
#include "TraceScope.h"
#include "qzLog.h"

using Interfaces = CQZActionsInterfaces;

namespace {
bool offerToScripts(const WUX::IBehaviorTarget& target) {
    if (!Interfaces::ms_pBehaviorManager) return false;
    std::vector<stage::Ptr<WUX::Behavior>> behaviors;  // any of them may end another one
    for (WUX::Behavior* behavior : Interfaces::ms_pBehaviorManager->getBehaviorsList(target))
        behaviors.emplace_back(behavior);
    // The first behavior that returns true ends the search, so the ones after it don't get the
    // press. An empty list gives false.
    return std::any_of(behaviors.begin(), behaviors.end(),
                       [](const auto& behavior) { return behavior->onBackButton(); });
}

// An open dialog shields the page: when its scripts decline, the result is false and the scripts
// of the page below are not asked.
bool runScripts() {
    if (const QzDialogLayer* dialog = QzDialogLayer::topDialogLayer()) return offerToScripts(*dialog);
    const QzScene* scene = CCreativeStructHelper::getCurrentScene();
    if (!scene || !offerToScripts(*scene)) return false;
    qzPrint("BackButtonManager::backButtonPressed - Starting with scene name %s due to back button tapped",
            scene->name.getString().c_str());
    return true;
}

// A dialog with a notification of its own is closed by the content.
bool closeTopDialog() {
    QzDialogLayer* dialog = QzDialogLayer::popTopDialogLayer();
    if (!dialog) return false;
    qzPrint("BackButtonManager::backButtonPreviousLayer - unload dialog layer %s due to back button tapped",
            dialog->name.getString().c_str());
    const std::string close = dialog->onCloseNotification.getString();
    if (!close.empty()) {
        qzPrint("BackButtonManager::backButtonPreviousLayer - sending notification - %s", close.c_str());
        WUX::CMService::sendToNotificationCenter(close);
    } else {
        qzPrint("BackButtonManager::backButtonPreviousLayer - unloading layer dialogLayerName [%s]",
                dialog->name.getString().c_str());
        Interfaces::ms_pContentController->unloadLayer(dialog);
    }
    return true;
}

// Only the active scenes are searched, unlike in GameApplication::goToSceneNamed. With a name that
// isn't among them the press has no effect, as nothing else is tried after this.
bool moveToScene(IContentController& book, const std::string& name) {
    const int scene = CCreativeStructHelper::findSceneByName(book.getActiveScenes(), name);
    if (scene < 0) {
        qzPrint("BackButtonManager::backButtonPreviousScene - scene %s not found!", name.c_str());
        return false;
    }
    qzPrint(
        "BackButtonManager::backButtonPreviousScene - Starting with scene index %d due to back button tapped",
        scene);
    book.goTo(scene, valueOf(CPageTransitionEnumData, "fade"), 1, false);
    return true;
}
}  // namespace

void BackButtonManager::onBackButtonPressed() {
    const IContentController* book = Interfaces::ms_pContentController;
    if (!m_bBackButtonEnabled)
        return qzPrint("BackButtonManager::backButtonPressed back button is disabled!");
    // A press during a transition is dropped, not kept for later; goTo would otherwise be asked
    // for a second page while the first is still changing.
    if (!book || book->getInTransition())
        return qzPrint("BackButtonManager::backButtonPressed cannot perform back while in scene transition");
    const TraceScope trace("BackButtonManager::backButtonPressed");
    if (runScripts())
        qzPrint("BackButtonManager::Used lua back button behavior");
    else if (activatePlatformBackButton())
        qzPrint("BackButtonManager::Used platform back button behavior");
}

// It is public and checks neither the enabled flag nor a running transition; those checks belong
// to onBackButtonPressed. A caller that comes here directly also passes over the scripts.
bool BackButtonManager::activatePlatformBackButton() {
    IContentController* book = Interfaces::ms_pContentController;
    if (!book) return false;
    if (closeTopDialog()) return true;
    const QzScene* scene = book->getCurrentScene();
    // A copy is taken, and a page that says nothing gets a default one, so the tests below need no
    // null check.
    const QzBackBehaviour wanted =
        scene && scene->m_pBackBehaviour ? *scene->m_pBackBehaviour : QzBackBehaviour();
    const std::string behavior = wanted.behavior.getString();
    if (behavior == "moveToScene") return moveToScene(*book, wanted.sceneName.getString());
    if (behavior == "moreApps") {
        WUX::CMService::backButtonOldBehavior();
        qzPrint("BackButtonManager::activateAndroidOSBackButton - used the android OS back button behavior");
        return true;
    }
    IPlatformDialogManager* dialogs = Interfaces::ms_pPlatformDialogManager;
    // The order matters: the dialog is loaded only for "exitApp" and only if there is a manager.
    // An unknown behavior therefore ends here with false, and so does a dialog that didn't load.
    const bool asks = behavior == "exitApp" && dialogs &&
                      dialogs->loadDialog(valueOf(CPlatformDialogTypeEnumData, "exitApp"));
    if (asks) qzPrint("BackButtonManager::backButtonExitApp - Loaded exit app dialog");
    return asks;
}
