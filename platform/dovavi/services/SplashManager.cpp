/*
 * Holds one callback back until no splash covers the app. Both setting it and the end of the
 * splash lead to finish(), which looks at the state only in the posted call.
 */
#include "SplashManager.h"

#include <utility>

#include "Post.h"

namespace WUX {

SplashManager& SplashManager::instance() {
    static SplashManager manager;
    return manager;
}

void SplashManager::setFinishedCallback(std::function<void()> callback) {
    m_finished = std::move(callback);
    finish();
}

void SplashManager::onSplashWillShow() {
    m_active = true;
    m_grabber.onStart();
}

void SplashManager::onSplashDidFinish() {
    m_active = false;
    m_grabber.onStop();
    finish();
}

void SplashManager::finish() {
    stage::post([this] {
        // Emptied before the call, so two posted calls run the callback only once.
        if (const auto callback = m_active ? nullptr : std::exchange(m_finished, nullptr)) callback();
    });
}

}  // namespace WUX
