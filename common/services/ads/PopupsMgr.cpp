/*
 * Checks whether a popup may appear now and, if so, asks the handler to show it. Requests for the
 * same type gather in m_pendingShows and share one answer. Between pages isReadyToShowPopup has to
 * come first, because it sets m_blockingViewShown, without which a sceneTransitions popup is
 * refused. The session start popup is tried on request, at a page turn and when its location
 * loads, until m_sessionStartShown says that it was seen.
 */
#include "PopupsMgr.h"

#include "AdGeneratorService.h"
#include "CQZActionsInterfaces.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "Logger.h"
#include "MessageBox.h"
#include "Post.h"
#include "QzScene.h"
#include "SplashManager.h"
#include "qzLog.h"

using Interfaces = CQZActionsInterfaces;

namespace qzServices {

namespace {
// For requests whose outcome doesn't matter. An empty Callback wouldn't do, since calling one
// throws.
void nobodyWaits(bool) {}

// These names go to the handler and are compared with the names it reports back, so both
// directions depend on their spelling.
std::string locationTypeToString(PopupsMgr::LocationType type) {
    return type == PopupsMgr::inScene            ? "inScene"
           : type == PopupsMgr::sceneTransitions ? "sceneTransitions"
                                                 : "sessionStart";
}
}  // namespace

PopupsMgr::PopupsMgr(LocationMgrHandler& handler, const AdGeneratorService& banner)
    : m_handler(handler), m_banner(banner) {
    m_handler.addDelegate(*this);
}

bool PopupsMgr::isPopUpInView() const {
    const IContentController* book = Interfaces::ms_pContentController;
    return m_handler.isLocationInView() || (book && book->checkIfLayerIsLoaded("appShelfLayer"));
}

// Returns the first reason found, as text for the log. With beforePageTurn the checks on the
// transition, the main layer and the blocking view are left out: isReadyToShowPopup asks ahead of
// the turn and has just cleared m_blockingViewShown, so the last of them would always refuse.
const char* PopupsMgr::obstacle(LocationType type, bool beforePageTurn) const {
    const IContentController* book = Interfaces::ms_pContentController;
    const IGraphicInteface* engine = Interfaces::ms_pGraphicInteface;
    if (SplashManager::instance().getSplashIsActive()) return " Splash is not done";
    if (isPopUpInView()) return " Another popup is already in view";
    if (!beforePageTurn) {
        if (book && book->getInSceneTransition()) return " Don't show popup while in scene transition";
        if (!engine || !engine->getMainLayer()) return "Main layer is not loaded yet";
        if (type == sceneTransitions && !m_blockingViewShown)
            return " Can not show scene transition popup if blocking view was not shown!";
    }
    if (!m_banner.shouldShowAds()) return " Ads are disabled for scene";
    const QzScene* scene = book ? book->getCurrentScene() : nullptr;
    // The scene's setting holds back sessionStart and sceneTransitions, but not a popup asked for
    // inScene.
    if (type != inScene && scene && scene->blockPopupAdsOnSceneStart.getBool())
        return " Block popup ads on scene start is set to true";
    return nullptr;
}

bool PopupsMgr::shouldShowPopup(LocationType type) const {
    const char* reason = obstacle(type, false);
    qzPrint("PopupsMgr::shouldShowPopup returned %s%s", reason ? "FALSE:" : "TRUE", reason ? reason : "");
    return !reason;
}

void PopupsMgr::reportLocation(const std::string& location) const {
    qzPrint("PopupsMgr::reportLocation location = %s", location.c_str());
    m_handler.reportLocation(location);
}

// --- Between two pages

bool PopupsMgr::isReadyToShowPopup() {
    // Cleared first, so that every way out with "no" also keeps showPopup from showing a
    // sceneTransitions popup.
    m_blockingViewShown = false;
    if (m_isStarting) {
        qzPrint(
            "PopupsMgr::isReadyToShowPopupFor returned FALSE: restart/start should not be considered a scene "
            "transition for popup purposes.(Also - do not report location)");
        return false;
    }
    const std::string location = locationTypeToString(sceneTransitions);
    // Reported even if an obstacle is found afterwards. The later showPopup therefore doesn't
    // report sceneTransitions again.
    reportLocation(location);
    const char* reason = obstacle(sceneTransitions, true);
    if (!reason && !m_handler.isLocationReady(location)) reason = " Location is not ready";
    if (reason) qzPrint("PopupsMgr::isReadyToShowPopupFor returned FALSE:%s", reason);
    m_blockingViewShown = !reason;
    return m_blockingViewShown;
}

void PopupsMgr::showPopup(std::function<void()> closed) {
    // The next page turns count as transitions, until startBook sets this again.
    m_isStarting = false;
    const auto betweenPages = [=, this] { showPopup(sceneTransitions, [=](bool) { closed(); }); };
    // At most one popup comes up for a turn. If the session start is still due it is tried first;
    // when that answers false, sceneTransitions gets its chance, and closed runs after whichever
    // was last.
    if (m_sessionStartShown)
        betweenPages();
    else
        showPopup(sessionStart, [=](bool shown) { shown ? closed() : betweenPages(); });
}

// --- At a location

// Whoever asks while the location is about to be shown gets the same answer. If that is "no", there may be
// something by now: it is asked for once more.
void PopupsMgr::showPopup(LocationType type, const Callback& callback, bool report) {
    const std::string location = locationTypeToString(type);
    // Someone who joins a pending request causes no new report and no new check.
    if (const auto pending = m_pendingShows.find(type); pending != m_pendingShows.end()) {
        qzPrint("PopupsMgr: already pending show request for location:  %s", location.c_str());
        return pending->second.push_back(callback);
    }
    if (report && type != sceneTransitions) reportLocation(location);
    // The entry has to be there before anything is tried: a refusal calls answer at once, and
    // answer takes the entry out.
    m_pendingShows[type] = {callback};
    const auto answer = [=, this](bool shown) {
        // Taken out before anybody is answered, so a callback that asks for the same type again
        // starts a new request.
        const auto waiting = m_pendingShows.extract(type).mapped();
        const auto answerAll = [waiting](bool result) {
            for (const Callback& each : waiting) each(result);
        };
        // Say A asks, B joins and the answer is false. The second try then holds both as the
        // single callback answerAll, so if nobody else joins, its size is 1 and another false is
        // final.
        if (!shown && waiting.size() > 1)
            showPopup(type, answerAll, false);
        else
            answerAll(shown);
    };
    shouldShowPopup(type) ? showPopup(location, answer) : answer(false);
    qzPrint("PopupsMgr::showPopup <--");
}

void PopupsMgr::showPopup(const std::string& location, const Callback& callback) {
    const std::string text = "PopupsMgr::showPopup location = " + location;
    qzPrint("%s", text.c_str());
    WUX::Logger::instance().logEvent(WUX::logActions, text, WUX::levelInfo);
    // The test message comes in addition to the popup, not in its place.
    if (m_debugInterstitialMode)
        stage::messageBox("Popup ad was popped from location " + location, "Test popup ads");
    m_handler.show(location, callback);
}

void PopupsMgr::showPopupAt(const std::string& location) {
    // The name "inScene" takes the way with the shared answer. Other names are judged by the
    // inScene rules too, but each request stands alone.
    if (location == locationTypeToString(inScene)) return showPopup(inScene, nobodyWaits);
    reportLocation(location);
    if (shouldShowPopup(inScene)) showPopup(location, nobodyWaits);
}

// --- Once in a session

void PopupsMgr::resetSession() {
    m_sessionStartShown = false;
    m_muteAlert.resetSession();
}

void PopupsMgr::showPopupOnSessionStart() {
    qzPrint("PopupsMgr::schedule showPopupOnSessionStart");
    stage::post([alive = stage::Weak<PopupsMgr>(this)] {
        if (!alive) return;
        // Looked at when the posted work runs, since the popup may have been shown between the
        // request and now.
        if (alive->m_sessionStartShown)
            return qzPrint("PopupsMgr::showPopupOnSessionStart do not call showPopup (was already shown)");
        qzPrint("PopupsMgr::showPopupOnSessionStart call showPopup");
        alive->showPopup(sessionStart, nobodyWaits);
    });
}

// It wasn't there when the session began.
void PopupsMgr::onLocationLoaded(const std::string& location) {
    if (location != locationTypeToString(sessionStart) || m_sessionStartShown) return;
    qzPrint("PopupsMgr::location sessionStart loaded and not shown yet, try showing!");
    // The false keeps the loading from being reported as an arrival at the location.
    showPopup(sessionStart, nobodyWaits, false);
}

void PopupsMgr::onLocationShown(const std::string& location) {
    // Set when the popup is really seen, not when it is asked for, so a failed try leaves the
    // later ones open.
    if (location == locationTypeToString(sessionStart)) m_sessionStartShown = true;
}

}  // namespace qzServices
