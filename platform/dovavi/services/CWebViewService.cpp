/*
 * Shows an address in a panel and posts "WebViewClosed" when it ends. Openings are numbered, and
 * the panel's callback closes a view just while its number is still the open one, so a late
 * callback from an earlier panel can't close its successor.
 */
#include "CWebViewService.h"

#include "Journal.h"
#include "MessageBox.h"
#include "MessagePanel.h"
#include "NotificationCenter.h"

namespace qzServices {

static const char* const webPanelTitle = "Web page";

CWebViewService& CWebViewService::instance() {
    static CWebViewService service;
    return service;
}

void CWebViewService::openWebView(const std::string& address, const WebViewParams&) {
    stage::Journal::add("web", "open", {{"address", address}});
    m_open = ++m_opened;
    stage::showPanel(address, webPanelTitle, [this, view = m_open] {
        if (view == m_open) closeWebView();
    });
}

void CWebViewService::closeWebView() {
    // Cleared before the panel is removed, so that a callback during the removal, or a second
    // close, finds 0 and posts nothing more.
    if (!std::exchange(m_open, 0)) return;
    stage::removeMessagePanels(webPanelTitle);
    WUX::NotificationCenter::sharedNotificationCenter().post(
        "WebViewClosed", WUX::NotificationData::create()->set("flag", 1.0));
}

void CWebViewService::openWebViewWithLocalFile(const std::string& path, const WebViewParams& params) {
    openWebView(path, params);
}

}  // namespace qzServices
