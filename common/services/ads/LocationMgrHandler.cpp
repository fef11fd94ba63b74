/*
 * Shows one location at a time over the window and passes the wrapper's reports on to the
 * delegates. A request runs from show through the hiding of the banner to grabAndShow, and its
 * outcome comes back through onLocationClosed or onLocationShowFailed. Refusals after the banner
 * has gone, failures and closings all end in finalizeShow, which restores an active banner before
 * it answers the caller. m_locationInView and m_pendingCallback hold the request between these
 * callbacks.
 */
#include "LocationMgrHandler.h"

#include "AdGeneratorService.h"
#include "BreadCrumbs.h"
#include "CVarsContainer.h"
#include "HubkitWrappers.h"
#include "Logger.h"
#include "Post.h"
#include "qzLog.h"

using WUX::HubkitLocationMgrWrapper;

namespace qzServices {

namespace {
// A bit in the attributes, not a value to compare with: 3 and 6 contain it, 4 doesn't.
constexpr int64_t playsSound = 2;

void crumb(const std::string& text) { BreadCrumbLog("LocationManager", text, "common/services", 0); }
}  // namespace

LocationMgrHandler::LocationMgrHandler(AdGeneratorService& banner) : m_banner(banner) {
    HubkitLocationMgrWrapper::instance().setDelegate(this);
}

LocationMgrHandler::~LocationMgrHandler() { HubkitLocationMgrWrapper::instance().setDelegate(nullptr); }

void LocationMgrHandler::setEnable(bool enabled) const {
    HubkitLocationMgrWrapper::instance().setEnable(enabled);
}

void LocationMgrHandler::setDoesLevelLimitPopups(bool limits) const {
    HubkitLocationMgrWrapper::instance().setLevelDoesLimitPopups(limits);
}

void LocationMgrHandler::reportLocation(const std::string& location) const {
    HubkitLocationMgrWrapper::instance().reportLocation(location);
}

bool LocationMgrHandler::isLocationReady(const std::string& location) const {
    return HubkitLocationMgrWrapper::instance().isLocationReady(location) != 0;
}

void LocationMgrHandler::show(const std::string& location, const Callback& callback) {
    qzPrint("LocationMgrHandler: show. location = %s", location.c_str());
    if (m_locationInView || !isLocationReady(location)) {
        qzPrint("LocationMgrHandler: trying to show (reached) location %s, but location is not ready",
                location.c_str());
        return callback(false);
    }
    // Set before the banner starts to leave, so a second request in the meantime is refused and
    // can't overwrite m_pendingCallback.
    m_locationInView = true;
    m_pendingCallback = callback;
    m_banner.hideBannerAdsAndScale([alive = stage::Weak<LocationMgrHandler>(this), location](bool) {
        qzPrint("LocationMgrHandler:(AdGeneratorService callback returned) show");
        if (alive) alive->grabAndShow(location);
    });
}

void LocationMgrHandler::grabAndShow(const std::string& location) {
    crumb("grabAndShow");
    // The location was ready in show, but may have been lost while the banner went. Zero means
    // that nothing came up, so the request has to be ended here.
    if (HubkitLocationMgrWrapper::instance().show(location) == 0) {
        qzPrint(
            "LocationMgrHandler: location %s, became not ready/unavailable upon call between scaling time",
            location.c_str());
        return finalizeShow(false);
    }
    const std::string text = "PopupsMgr::showPopup location = " + location;
    crumb(text);
    WUX::Logger::instance().logEvent(WUX::logActions, text, WUX::levelInfo);
}

void LocationMgrHandler::finalizeShow(bool shown) {
    m_grabber.onStop();
    m_locationInView = false;
    // The callback is taken out now, not when the posted work runs: the flag is already down, so a
    // new show may store its own callback before then.
    stage::post([alive = stage::Weak<LocationMgrHandler>(this), shown,
                 callback = std::exchange(m_pendingCallback, nullptr)] {
        if (!alive) return;
        // The callback is empty if the location came up without a call to show.
        const auto answer = [=](bool) {
            if (callback) callback(shown);
        };
        // With an active banner the caller hears only after it has been told to come back and has
        // answered; otherwise at once.
        alive->m_banner.isActive() ? alive->m_banner.showBannerAdsAndScale(answer) : answer(false);
    });
}

// --- What the services report

void LocationMgrHandler::onConfigurationLoaded() {
    std::string group = WUX::HubkitConfigurationMgrWrapper::getExperimentGroup();
    // Four spellings of "no experiment" become one: "" and "MAIN" both give "Default", while a
    // group "B" stays "B".
    if (group.empty() || group == "NA" || group == "Main" || group == "MAIN") group = "Default";
    WUX::variables().setVar("ExperimentGroup", group, false);
    qzPrint("LocationMgrHandler: onConfigurationLoaded");
}

void LocationMgrHandler::onLocationLoaded(const std::string& location, int64_t) {
    // The loop runs over a copy, so a delegate may add or remove itself while it is being told.
    // The change counts from the next report on.
    for (ILocationMgrHandlerDelegate* delegate : std::vector(m_delegates))
        delegate->onLocationLoaded(location);
}

void LocationMgrHandler::onLocationFailed(const std::string& location, const std::string&) {
    for (ILocationMgrHandlerDelegate* delegate : std::vector(m_delegates))
        delegate->onLocationFailed(location);
}

void LocationMgrHandler::onLocationShown(const std::string& location, int64_t attributes) {
    for (ILocationMgrHandlerDelegate* delegate : std::vector(m_delegates))
        delegate->onLocationShown(location);
    // Set before onStart, so the grabber starts with this location's need for music and not with
    // that of the one before.
    m_grabber.setRequiresService(WUX::PauseService::music, attributes & playsSound);
    m_grabber.onStart();
    // Already true after show. For a location that came up without it, this is what makes show
    // refuse others until it closes.
    m_locationInView = true;
}

void LocationMgrHandler::onLocationClosed(const std::string& location, int64_t) {
    for (ILocationMgrHandlerDelegate* delegate : std::vector(m_delegates))
        delegate->onLocationClosed(location);
    finalizeShow(true);
}

void LocationMgrHandler::onLocationShowFailed(const std::string& location, int64_t) {
    qzPrint("LocationMgrHandler: location %s show failed", location.c_str());
    // Delegates have no separate call for a failure and hear a closing. Only the caller of show
    // can tell the two apart, by the false from finalizeShow.
    for (ILocationMgrHandlerDelegate* delegate : std::vector(m_delegates))
        delegate->onLocationClosed(location);
    finalizeShow(false);
}

}  // namespace qzServices
