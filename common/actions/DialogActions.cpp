#include "Actions.h"
#include "CActionsFactory.h"
#include "CMessageBoxLayer.h"
#include "CQZActionsInterfaces.h"
#include "DialogStructs.h"
#include "Director.h"
#include "IContentController.h"
#include "INotificationExecutor.h"
#include "Journal.h"
#include "Scene.h"

// What opens over the page.

using Interfaces = CQZActionsInterfaces;

namespace {

void CQZShowMessageBox(const QzActionStructShowMessageBox& data, const ActionInfo& info) {
    CMessageBoxLayer::show(
        data.title.getString(), data.text.getStringSafely(0), data.buttonText.getStringList(),
        [names = data.notificationIdentifyerList.getStringList(), sender = info.pQzObject](size_t button) {
            if (button < names.size() && Interfaces::ms_pExecutor)
                Interfaces::ms_pExecutor->executeNotification(names[button], sender.get());
        });
}

// The reader puts it in place of actions that it doesn't know.
void CQZShowErrorMessage(const QzActionStructErrorMessage& data, const ActionInfo&) {
    stage::messageBox(data.messageText.getString(), data.messageHeader.getString());
}

// The layer is asked for once the page is stepped: whoever builds it may need the rest of this frame.
void CQZShowAchievmentsDialog(const QzActionStructOpenAchievementsDialog&, const ActionInfo&) {
    stage::Scene* page = stage::Director::get().runningScene();
    if (!page) return;
    page->run(stage::Call::create([] {
        if (Interfaces::ms_pContentController)
            Interfaces::ms_pContentController->loadLayer("achievementsDialogLayer");
    }));
}

}  // namespace

void registerDialogActions(CActionsFactory& actions) {
    actions.add("showMessageBox", CQZShowMessageBox);
    actions.add("showErrorMessage", CQZShowErrorMessage);
    actions.add("showAchievementsDialog", CQZShowAchievmentsDialog);
}
