#pragma once

#include <map>

#include "IPopups.h"
#include "LocationMgrHandler.h"
#include "MuteAlertWrapper.h"

namespace qzServices {

// Decides whether an advertisement may cover the page now.
class PopupsMgr : public IPopups, public ILocationMgrHandlerDelegate, public stage::Watched {
public:
    enum LocationType { sessionStart, inScene, sceneTransitions };

    PopupsMgr(LocationMgrHandler& handler, const AdGeneratorService& banner);
    ~PopupsMgr() override { m_handler.removeDelegate(*this); }

    bool isReadyToShowPopup() override;
    void showPopup(std::function<void()> closed) override;
    void showPopupOnSessionStart() override;
    void showPopupAt(const std::string& location) override;
    bool isPopUpInView() const override;
    void resetSession() override;
    void startBook() override { m_isStarting = true; }
    void toggleAnnouncements() override { m_debugInterstitialMode = !m_debugInterstitialMode; }
    void showMuteHelp() { m_muteAlert.showMuteHelp(); }

    bool m_sessionStartShown = false;  // in this session, which may have begun with another book

    void onLocationLoaded(const std::string& location) override;
    void onLocationShown(const std::string& location) override;
    void onLocationClosed(const std::string&) override {}

private:
    using Callback = LocationMgrHandler::Callback;
    void showPopup(LocationType type, const Callback& callback, bool report = true);
    void showPopup(const std::string& location, const Callback& callback);
    bool shouldShowPopup(LocationType type) const;
    const char* obstacle(LocationType type, bool beforePageTurn) const;  // null: nothing is in the way
    void reportLocation(const std::string& location) const;

    LocationMgrHandler& m_handler;
    const AdGeneratorService& m_banner;
    std::map<LocationType, std::vector<Callback>> m_pendingShows;  // who waits for the answer
    bool m_isStarting = true;          // the first page doesn't follow another one
    bool m_blockingViewShown = false;  // the page that comes is covered already
    bool m_debugInterstitialMode = false;
    MuteAlertWrapper m_muteAlert;
};

}  // namespace qzServices
