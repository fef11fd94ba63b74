#pragma once

#include <functional>
#include <string>
#include <vector>

#include "FocusGrabber.h"
#include "HubkitLocationMgrWrapper.h"
#include "Weak.h"

namespace qzServices {

class AdGeneratorService;

// Hears what becomes of the locations.
class ILocationMgrHandlerDelegate {
public:
    virtual ~ILocationMgrHandlerDelegate() = default;
    virtual void onLocationLoaded(const std::string&) {}
    virtual void onLocationFailed(const std::string&) {}
    virtual void onLocationShown(const std::string&) {}
    virtual void onLocationClosed(const std::string& location) = 0;  // or it couldn't be shown
};

// Shows what the services have for a location over the whole window, one at a time. The banner goes before,
// and comes back after; the page stands still meanwhile.
class LocationMgrHandler : public WUX::IHubkitLocationMgrWrapperDelegate, public stage::Watched {
public:
    using Callback = std::function<void(bool shown)>;

    explicit LocationMgrHandler(AdGeneratorService& banner);
    ~LocationMgrHandler() override;

    void addDelegate(ILocationMgrHandlerDelegate& delegate) { m_delegates.push_back(&delegate); }
    void removeDelegate(ILocationMgrHandlerDelegate& delegate) { std::erase(m_delegates, &delegate); }

    void setEnable(bool enabled) const;  // off: no location is ready
    void setDoesLevelLimitPopups(bool limits) const;
    void reportLocation(const std::string& location) const;  // the app came there
    bool isLocationReady(const std::string& location) const;
    bool isLocationInView() const { return m_locationInView; }  // or soon will be
    // Calls back once: when it is closed, or at once when there is nothing to show.
    void show(const std::string& location, const Callback& callback);
    void reportAndShow(const std::string& location, const Callback& callback) {
        reportLocation(location);
        show(location, callback);
    }

    void onConfigurationLoaded() override;
    void onLocationLoaded(const std::string& location, int64_t attributes) override;
    void onLocationFailed(const std::string& location, const std::string& message) override;
    void onLocationShown(const std::string& location, int64_t attributes) override;
    void onLocationClosed(const std::string& location, int64_t attributes) override;
    void onLocationShowFailed(const std::string& location, int64_t attributes) override;

private:
    void grabAndShow(const std::string& location);
    void finalizeShow(bool shown);

    AdGeneratorService& m_banner;
    std::vector<ILocationMgrHandlerDelegate*> m_delegates;
    bool m_locationInView = false;
    Callback m_pendingCallback;
    WUX::FocusGrabber m_grabber{{{WUX::PauseService::scene, true}, {WUX::PauseService::effects, true}},
                                "LocationMgrHandler"};
};

}  // namespace qzServices
