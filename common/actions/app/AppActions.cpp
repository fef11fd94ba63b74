/*
 * Lets content reach the application around the book. Most functions pass a value from the record
 * to a manager, and do nothing if that manager isn't there. Starting the book has two ways,
 * depending on whether the resolution must be set first. Leaving the application may log the
 * choice before it ends.
 */
#include "Analytics.h"
#include "AuthorMessage.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Enumerations.h"
#include "HubkitMoreAppsManager.h"
#include "IContentController.h"
#include "IPlatformDialogManager.h"
#include "LayerStructs.h"
#include "PostNotification.h"
#include "ResolutionChange.h"
#include "SceneStructs.h"

// The application around the book: its dialogs, its shelf, its start and its end.

using Interfaces = CQZActionsInterfaces;

namespace {

// Whether a rating may be asked for is not for content to decide.
void CQZLoadPlatformDialog(const QzActionStructLoadPlatformDialog& data, const ActionInfo&) {
    // "rateUs" is stopped here with a message to the author; other types go on to the manager.
    // Unloading makes no such difference.
    const int type = data.dialogType.getEnum();
    if (type == valueOf(CPlatformDialogTypeEnumData, "rateUs"))
        authorMessage("Can't load rate us dialog directly. Use rateUsService:showRateUsDialog instead",
                      "CQZLoadPlatformDialog error");
    else if (Interfaces::ms_pPlatformDialogManager)
        Interfaces::ms_pPlatformDialogManager->loadDialog(type);
}

void CQZUnloadPlatformDialog(const QzActionStructLoadPlatformDialog& data, const ActionInfo&) {
    if (Interfaces::ms_pPlatformDialogManager)
        Interfaces::ms_pPlatformDialogManager->unloadDialog(data.dialogType.getEnum());
}

void CQZStartBook(const QzActionStructStartBook& data, const ActionInfo&) {
    IContentController* book = Interfaces::ms_pContentController;
    if (!book) return;
    // Without a resolution to set, the book starts at once with the record's transition. The other
    // way always starts with "fade" and leaves the record's transition unread.
    if (!book->isConfigureResolution()) return book->startBook(data.transitionType.getEnum());
    // Looks the controller up again when the step runs, as it may be gone by then; the pointer
    // from above is not kept.
    const auto later = [](auto act) {
        return [act] {
            if (Interfaces::ms_pContentController) act(*Interfaces::ms_pContentController);
        };
    };
    // The resolution is set in the first step and the book started in the second, so that it
    // starts at its new size.
    changeResolutionAndStartBook(
        later([](IContentController& it) { it.configureDesignResolution(); }),
        later([](IContentController& it) { it.startBook(valueOf(CPageTransitionEnumData, "fade")); }));
}

void CQZStartBookshelf(const QzActionStructStartBookShelf& data, const ActionInfo&) {
    // 1 closes the shelf, 2 shows it as a popup and 3 leaves it alone. Any other value, such as 0,
    // shows it without the popup.
    enum { closes = 1, popsUp, rests };
    auto* shelf = qzServices::HubkitMoreAppsManager::get();
    if (!shelf || data.shelfMode == rests) return;
    data.shelfMode == closes ? shelf->close(false)
                             : shelf->show(data.shelfMode == popsUp, data.location.getString());
}

void CQZExitApplicationAction(const QzActionStructBase&, const ActionInfo&) {
    // Only an exit that came through the dialog is logged as its "Yes", and that has to happen
    // before exitApp.
    if (WUX::variables().getFloatVar("exitDialogUsed") == 1)
        WUX::Analytics::logEvent(false, "QZ_Close dialog", {{"QZ_Button Name", "QZ_Yes"}});
    WUX::CMService::exitApp();
}

// Only posts the notification; what follows is up to whoever listens to it.
void CQZSimulateBackButton(const QzActionStructBase&, const ActionInfo&) {
    postNotification("androidBackButtonPressed");
}

void CQZSetBackState(const QzActionStructValue& data, const ActionInfo&) {
    WUX::CMService::setState(data.intValue.getInt());
}

}  // namespace

// Content's names differ in their capitals: "loadPlatformDialog" but "unLoadPlatformDialog".
void registerAppActions(CActionsFactory& actions) {
    actions.add("loadPlatformDialog", CQZLoadPlatformDialog);
    actions.add("unLoadPlatformDialog", CQZUnloadPlatformDialog);
    actions.add("startBook", CQZStartBook);
    actions.add("startBookshelf", CQZStartBookshelf);
    actions.add("exitApplication", CQZExitApplicationAction);
    actions.add("simulateBackButtonPressed", CQZSimulateBackButton);
    actions.add("setBackState", CQZSetBackState);
}
