/*
 * Keeps one dialog for each type and opens or closes it on request. Loading first passes a check
 * that can turn down the rating dialog, then a lookup; each refusal is logged and answered with
 * false. Since scripts may replace a dialog while it opens or closes, the methods hold a shared
 * pointer of their own during the call.
 */
#include "PlatformDialogManager.h"

#include "DeviceServices.h"
#include "HubkitWrappers.h"
#include "QzPlatformDialog.h"
#include "UserDataService.h"
#include "qzLog.h"

namespace {
constexpr int rateUs = valueOf(CPlatformDialogTypeEnumData, "rateUs");

// A rating is asked for once per version of the app.
bool shouldLoadDialog(int type) {
    if (type != rateUs) return true;
    if (!WUX::HubkitConfigurationMgrWrapper::isRateUsActive()) {
        qzPrint("loadDialog: failed on rateUs dialog  - rate us service is not active");
        return false;
    }
    const std::string last = WUX::UserDataService::instance().get("rateUsWasUsedVersion");
    // With "1.2" stored, version 1.2 is refused and 1.3 may ask again. An empty value means that
    // no use was stored yet.
    if (last.empty() || last != WUX::AppLauncher::getAppVersion()) return true;
    qzPrint("loadDialog: failed  - was used on current version");
    return false;
}
}  // namespace

std::shared_ptr<QzPlatformDialog> PlatformDialogManager::find(int type) const {
    const auto found = m_dialogs.find(type);
    return found == m_dialogs.end() ? nullptr : found->second;
}

void PlatformDialogManager::addDialog(std::shared_ptr<QzPlatformDialog> dialog) {
    auto& known = m_dialogs[dialog->type.getEnum()];
    // The new dialog takes its place before the old one is unloaded, so a script that asks
    // meanwhile finds the new one. Adding the same dialog again leaves it open.
    const auto old = std::exchange(known, dialog);
    if (old && old != dialog) old->unloadDialog();
}

bool PlatformDialogManager::loadDialog(int type) {
    if (!shouldLoadDialog(type)) {
        qzPrint("loadDialog: should not load dialog");
        return false;
    }
    const auto dialog = find(type);
    if (!dialog)
        qzPrint("loadDialog: failed  - Dialog of loaded type was not found in XML");
    else if (dialog->loadDialog())
        return true;
    else
        qzPrint("loadDialog: failed  - load layer falied");
    return false;
}

void PlatformDialogManager::unloadDialog(int type) {
    if (const auto dialog = find(type)) dialog->unloadDialog();
}

bool PlatformDialogManager::isDialogLoaded(int type) const {
    const auto dialog = find(type);
    return dialog && dialog->getEngineNode();
}

void PlatformDialogManager::unloadAllDialogs() {
    for (const auto& [type, dialog] : std::map(m_dialogs)) dialog->unloadDialog();
}
