#pragma once

#include <functional>

#include "FocusGrabber.h"

namespace WUX {

// The picture that covers the app while it starts. No page starts and no touch is heard under it. A desktop
// shows none; the Java side may.
class SplashManager {
public:
    static SplashManager& instance();

    bool getSplashIsActive() const { return m_active; }
    // Runs once, in a later frame, when no splash is shown (any more).
    void setFinishedCallback(std::function<void()> callback);
    void onSplashWillShow();
    void onSplashDidFinish();
    void stopSplashFocusGrab() { m_grabber.onStop(); }

    bool wasHubkitReadyReceived() const { return m_hubkitReady; }
    void setHubkitReadyReceived(bool received) { m_hubkitReady = received; }

private:
    void finish();

    bool m_active = false, m_hubkitReady = false;
    std::function<void()> m_finished;
    FocusGrabber m_grabber{{{PauseService::touches, true}}, "splash"};
};

}  // namespace WUX

using WUX::SplashManager;
