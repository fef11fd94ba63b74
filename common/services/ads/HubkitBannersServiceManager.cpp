/*
 * Forwards questions and orders about the banner to the Java side and hands its reports to the
 * registered listeners; only the last report is kept here, so show() by itself doesn't change what
 * bannerAdsShown() returns.
 */
#include "HubkitBannersServiceManager.h"

#include "Call.h"

namespace qzServices {

namespace {
// R has to fit the end of the JNI signature: Z for bool, F for float, V for void. The compiler
// can't check this, as the signature is plain text.
template <class R = void>
R ask(const char* method, const char* signature) {
    return java::call<R>("HubkitBannersServiceWrapper", method, signature);
}
}  // namespace

HubkitBannersServiceManager& HubkitBannersServiceManager::instance() {
    static HubkitBannersServiceManager manager;
    return manager;
}

bool HubkitBannersServiceManager::show() const { return ask<bool>("show", "()Z"); }
void HubkitBannersServiceManager::hide() const { ask("hide", "()V"); }
bool HubkitBannersServiceManager::isActive() const { return ask<bool>("isActive", "()Z"); }
bool HubkitBannersServiceManager::shouldScaleScene() const { return ask<bool>("shouldScaleScene", "()Z"); }
bool HubkitBannersServiceManager::isAlignedToTop() const { return ask<bool>("isAlignedToTop", "()Z"); }
bool HubkitBannersServiceManager::isBlockingViewNeeded() const {
    return ask<bool>("isBlockingViewNeeded", "()Z");
}
float HubkitBannersServiceManager::getAdHeight() const { return ask<float>("getAdHeight", "()F"); }
float HubkitBannersServiceManager::getDensity() const { return ask<float>("getDensity", "()F"); }

void HubkitBannersServiceManager::notifyListener(bool shown) {
    // Set before the calls, so listeners already see the new state.
    m_shown = shown;
    const auto listeners = shown ? m_showListeners : m_hideListeners;  // they may add others
    for (const auto& listener : listeners) listener();
}

}  // namespace qzServices
