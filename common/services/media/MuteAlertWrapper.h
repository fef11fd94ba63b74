#pragma once

#include "IConfigurationService.h"
#include "Scheduler.h"

namespace qzServices {

// Tells whoever holds the device that it is muted: once while the app runs, in the words of the book.
class MuteAlertWrapper {
public:
    bool isDeviceMuted() const { return m_deviceMuted; }
    void muteTestResponse(bool muted) { m_deviceMuted = muted; }
    // The listener, which may be null, hears the outcome. Without an alert to come there is no test, nor once
    // the user data "show_mute_alert" is "0".
    void initMuteTest(WUX::IRemoteConfigurationFilesDelegate* listener);
    void displayMuteAlert();  // after 2 seconds
    void showMuteHelp();      // a page of the book: "qzMuteHelpPage"
    void resetSession() { m_alertAllowed = false; }

private:
    bool m_alertAllowed = true, m_deviceMuted = false;
    stage::Timer m_timer;
};

}  // namespace qzServices
