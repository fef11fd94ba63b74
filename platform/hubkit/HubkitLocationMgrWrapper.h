#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace WUX {

// Hears what becomes of the locations. Attributes: 0 = nothing to show, bit 2 = plays sound.
class IHubkitLocationMgrWrapperDelegate {
public:
    virtual ~IHubkitLocationMgrWrapperDelegate() = default;
    virtual void onConfigurationLoaded() = 0;
    virtual void onLocationLoaded(const std::string& location, int64_t attributes) = 0;
    virtual void onLocationFailed(const std::string& location, const std::string& message) = 0;
    virtual void onLocationShown(const std::string& location, int64_t attributes) = 0;
    virtual void onLocationClosed(const std::string& location, int64_t attributes) = 0;
    virtual void onLocationShowFailed(const std::string& location, int64_t attributes) = 0;
};

// Places of the app where the services may show something over the whole window: a popup at the start of a
// session, the shelf with more apps. On a desktop there is nothing, unless a switch says otherwise:
//
//     location sessionStart ready    a panel until it is tapped; without a window, for one frame
//     location sessionStart sound    the same, with sound
//     location sessionStart fails    ready, but can't be shown
//     shelf on                       the shelf with more apps
//
// Every request is answered once, in a later frame.
class HubkitLocationMgrWrapper {
public:
    static HubkitLocationMgrWrapper& instance();

    void setDelegate(IHubkitLocationMgrWrapperDelegate* delegate);  // not owned
    void reportLocation(const std::string& location);               // the app came there
    int64_t isLocationReady(const std::string& location) const;
    int64_t show(const std::string& location);  // 0: not shown, and nobody hears more of it
    void setEnable(bool enabled);
    void setLevelDoesLimitPopups(bool limits);

private:
    HubkitLocationMgrWrapper();
    void later(std::function<void(IHubkitLocationMgrWrapperDelegate&)> report);

    IHubkitLocationMgrWrapperDelegate* m_delegate = nullptr;
    bool m_enabled = true;
};

}  // namespace WUX
