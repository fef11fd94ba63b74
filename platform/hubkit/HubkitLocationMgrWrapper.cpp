/*
 * Plays the part of a location service from switches: "location " and a name says how that
 * location turns out, "shelf" whether there are more apps to show. `isLocationReady` decides for
 * both `reportLocation` and `show`. The delegate hears of the results through posted work, after
 * which a shown panel reports its own closing.
 */
#include "HubkitLocationMgrWrapper.h"

#include "CVarsContainer.h"
#include "Journal.h"
#include "MessageBox.h"
#include "NotificationCenter.h"
#include "Post.h"
#include "Switches.h"

namespace WUX {

using stage::Journal;
using stage::Switches;

HubkitLocationMgrWrapper& HubkitLocationMgrWrapper::instance() {
    static HubkitLocationMgrWrapper manager;
    return manager;
}

HubkitLocationMgrWrapper::HubkitLocationMgrWrapper() {
    Switches::whenSet("shelf", [this](const std::string& value) {
        // Set before the notification, so that its observers find the new value. The report
        // follows for "off" too, and then tells of a failure unless the location has a switch of
        // its own.
        variables().setVar("showMoreAppsButton", value == "on" ? 1 : 0);
        if (value == "on") NotificationCenter::sharedNotificationCenter().post("2951");
        reportLocation("moreApps");
    });
}

void HubkitLocationMgrWrapper::later(std::function<void(IHubkitLocationMgrWrapperDelegate&)> report) {
    stage::post([this, report = std::move(report)] {
        // Looked up when the work runs: a delegate set meanwhile gets the report, and without one
        // it is dropped.
        if (m_delegate) report(*m_delegate);
    });
}

void HubkitLocationMgrWrapper::setDelegate(IHubkitLocationMgrWrapperDelegate* delegate) {
    m_delegate = delegate;
    later([](auto& listener) { listener.onConfigurationLoaded(); });
}

int64_t HubkitLocationMgrWrapper::isLocationReady(const std::string& location) const {
    const std::string outcome = Switches::get("location " + location);
    const bool shelf = location.starts_with("moreApps") && Switches::get("shelf") == "on";
    // The shelf alone is enough for names that begin with "moreApps". A location set to "fails" is
    // ready as well, with 1, and fails only in `show`.
    if (!m_enabled || (outcome.empty() && !shelf)) return 0;
    return outcome == "sound" ? 3 : 1;
}

void HubkitLocationMgrWrapper::reportLocation(const std::string& location) {
    Journal::add("location", "reached", {{"name", location}});
    later([this, location](auto& listener) {
        // Asked when the work runs, so a `setEnable` made after the call still counts.
        if (const int64_t attributes = isLocationReady(location))
            listener.onLocationLoaded(location, attributes);
        else
            listener.onLocationFailed(location, "nothing to show");
    });
}

int64_t HubkitLocationMgrWrapper::show(const std::string& location) {
    // With 0 nothing is posted, so the caller learns only from the returned value that nothing
    // will appear.
    const int64_t attributes = isLocationReady(location);
    Journal::add("location", "show", {{"name", location}, {"attributes", attributes}});
    if (attributes && Switches::get("location " + location) == "fails")
        later([=](auto& listener) { listener.onLocationShowFailed(location, attributes); });
    else if (attributes)
        stage::post([=, this] {  // also while nobody listens
            if (m_delegate) m_delegate->onLocationShown(location, attributes);
            stage::showPanel(location, "Popup", [=, this] {
                // Checked again, as the delegate may have changed while the panel was open.
                if (m_delegate) m_delegate->onLocationClosed(location, attributes);
            });
        });
    return attributes;
}

void HubkitLocationMgrWrapper::setEnable(bool enabled) {
    Journal::add("location", "enable", {{"on", enabled}});
    m_enabled = enabled;
}

void HubkitLocationMgrWrapper::setLevelDoesLimitPopups(bool limits) {
    Journal::add("location", "level limits popups", {{"on", limits}});
}

}  // namespace WUX
