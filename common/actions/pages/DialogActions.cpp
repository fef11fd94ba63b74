#include "CActionsFactory.h"
#include "CMessageBoxLayer.h"
#include "CQZActionsInterfaces.h"
#include "DataStructs.h"
#include "DialogStructs.h"
#include "IBannerAds.h"
#include "IContentController.h"
#include "IParentalGateManager.h"
#include "Journal.h"
#include "PostNotification.h"
#include "QzScene.h"
#include "WebViewHelper.h"

// What opens over the page.

using Interfaces = CQZActionsInterfaces;

namespace {

void CQZShowMessageBox(const QzActionStructShowMessageBox& data, const ActionInfo& info) {
    if (!info.pQzScene) return;
    CMessageBoxLayer::show(
        *info.pQzScene.get(), data.title.getString(), data.text.getStringSafely(0),
        data.buttonText.getStringList(),
        [names = data.notificationIdentifyerList.getStringList(), sender = info.pQzObject](size_t button) {
            if (button < names.size()) postNotification(names[button], sender.get());
        });
}

// The reader puts it in place of actions that it doesn't know.
void CQZShowErrorMessage(const QzActionStructErrorMessage& data, const ActionInfo&) {
    stage::messageBox(data.messageText.getString(), data.messageHeader.getString());
}

// The page has it ready, under this name.
void CQZShowAchievmentsDialog(const QzActionStructOpenAchievementsDialog&, const ActionInfo&) {
    if (Interfaces::ms_pContentController)
        Interfaces::ms_pContentController->loadLayer("achievementsDialogLayer");
}

void CQZWebViewAction(const QzActionStructWebView& data, const ActionInfo& info) {
    if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->hideBannerAdsAndScale();
    if (info.pQzScene)
        WebViewHelper::createAndShow(*info.pQzScene.get(), data.webViewURL.getString(),
                                     WebViewHelper::paramsOf(data), data.webViewIsLocalFile.getBool());
}

void CQZLoadParentalGate(const QzActionStructData&, const ActionInfo&) {
    if (Interfaces::ms_pParentalGateManager) Interfaces::ms_pParentalGateManager->createReadAndTapGate();
}

}  // namespace

void registerDialogActions(CActionsFactory& actions) {
    actions.add("showMessageBox", CQZShowMessageBox);
    actions.add("showErrorMessage", CQZShowErrorMessage);
    actions.add("showAchievementsDialog", CQZShowAchievmentsDialog);
    actions.add("webView", CQZWebViewAction);
    actions.add("loadParentalGate", CQZLoadParentalGate);
}
