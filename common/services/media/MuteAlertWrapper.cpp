/*
 * Warns once that the device is muted and opens the help page about it; the test and the alert
 * itself belong to the Java side. initMuteTest only passes the answer to its listener, and
 * isDeviceMuted changes when muteTestResponse is called with it. displayMuteAlert uses up the
 * permission that initMuteTest also checks, so no test follows an alert.
 */
#include "MuteAlertWrapper.h"

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Call.h"
#include "DialogStructs.h"
#include "IContentController.h"
#include "QzScenes.h"
#include "TraceScope.h"
#include "UserDataService.h"
#include "WebViewHelper.h"

namespace {
constexpr const char* javaPart = "AudioManagerService";

const IContentController* book() { return CQZActionsInterfaces::ms_pContentController; }

void showAlert() {
    const TraceScope trace("QzMuteAlertInterface displayMuteAlert");
    // The book is looked up when the timer fires, not when the alert was ordered. If there is none
    // by then, no alert appears.
    const QzScenes* texts = book() ? book()->getScenes() : nullptr;
    if (texts)
        java::call(
            javaPart, "displayMuteAlert",
            "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V",
            texts->muteAlertTitle.getString(), texts->muteAlertMessage.getString(),
            texts->muteAlertOK.getString(), texts->muteAlertHelp.getString(),
            texts->muteAlertDontShowAgain.getString());
}
}  // namespace

namespace qzServices {

void MuteAlertWrapper::initMuteTest(WUX::IRemoteConfigurationFilesDelegate* listener) {
    if (!m_alertAllowed || WUX::UserDataService::instance().get("show_mute_alert") == "0") {
        m_deviceMuted = false;
        return;
    }
    const TraceScope trace("QzMuteAlertInterface initMuteTest");
    const java::Value muted = java::callMethod(javaPart, "initMuteTest", "()Z", {});
    // An answer that isn't a bool is dropped, and the last known state stays.
    if (const bool* answer = std::get_if<bool>(&muted); answer && listener)
        listener->muteTestResponse(*answer);
}

void MuteAlertWrapper::displayMuteAlert() {
    // The exchange lets just the first call start the timer.
    if (std::exchange(m_alertAllowed, false)) m_timer = stage::Timer(2, showAlert);
}

void MuteAlertWrapper::showMuteHelp() {
    QzScene* page = book() ? book()->getCurrentScene() : nullptr;
    // A page exists only if book() does, so the book needs no second test here.
    const QzActionStructWebView* help = page ? book()->getScenes()->m_pMuteHelpPage.get() : nullptr;
    if (!help) return;
    const std::string address = help->webViewURL.getString();
    const bool isFile = !WUX::CMService::lookForFile(address).empty();  // whatever the record says
    WebViewHelper::createAndShow(*page, address, WebViewHelper::paramsOf(*help), isFile);
}

}  // namespace qzServices
