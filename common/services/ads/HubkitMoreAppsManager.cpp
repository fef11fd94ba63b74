/*
 * Opens and closes the shelf with more apps and makes the page give way to it. show() sets a timer
 * that leads to openMoreApps(), which prepares the page with buildBookShelf() and then asks the
 * handler for the shelf. close() sets another timer, which ends in closeMoreApps(), where the
 * preparations are undone. m_running lasts from show() to closeMoreApps(), m_inView from the
 * report that the shelf is shown to the report that it is closed. What the handler reports is
 * passed on to content as variables and notifications.
 */
#include "HubkitMoreAppsManager.h"

#include "BreadCrumbs.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "DeviceServices.h"
#include "GestureRecognizer.h"
#include "IContentController.h"
#include "IParentalGateManager.h"
#include "NotificationCenter.h"
#include "TraceScope.h"
#include "qzLog.h"

namespace qzServices {

namespace {
enum BackKey : int { forTheShelf, forTheBook };

bool isMoreAppsLocation(const std::string& location) {
    return location == HubkitMoreAppsManager::moreApps || location == "moreAppsInThisSeries";
}

void shelfCrumb(const std::string& text) { BreadCrumbLog("HubkitMoreAppsManager", text, __FILE__, __LINE__); }

// The words stand before the location's name: "show" and "moreApps" are "showMoreApps".
void announce(const std::string& location, const char* variable, float value, const char* notification) {
    // Replaces the first letter by a capital: "close" and "moreAppsInThisSeries" become
    // "closeMoreAppsInThisSeries". Callers check the location first, so it is never empty and
    // begins with "m".
    const std::string name = 'M' + location.substr(1);
    // Goes before the notification, so observers find the new value.
    WUX::variables().setVar(variable + name, value);
    WUX::NotificationCenter::sharedNotificationCenter().post(notification + name);
}
}  // namespace

HubkitMoreAppsManager::HubkitMoreAppsManager(LocationMgrHandler& handler) : m_handler(handler) {
    s_current = this;
    m_handler.addDelegate(*this);
    WUX::NotificationCenter::sharedNotificationCenter().addObserver("applicationEnterForground", this,
                                                                    [this](auto&, auto*) {
                                                                        if (m_inView) close(true);
                                                                    });
}

HubkitMoreAppsManager::~HubkitMoreAppsManager() {
    // Called directly, since a timer set by close() would need this object later.
    if (m_running) closeMoreApps();
    WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
    m_handler.removeDelegate(*this);
    s_current = nullptr;
}

bool HubkitMoreAppsManager::isMoreAppsAvailable(const std::string& location) {
    return s_current && s_current->m_handler.isLocationReady(location);
}

void HubkitMoreAppsManager::show(bool popup, const std::string& location) {
    shelfCrumb("show");
    if (location.empty() || !isMoreAppsAvailable(location)) return qzPrint("Appshelf not ready ! ! !");
    // Marks the shelf as running and tells whether it already was; a second call opens nothing.
    if (std::exchange(m_running, true)) return WUX::CMService::setState(forTheBook);
    m_popup = popup;
    // A closing that is still pending would take down the shelf about to open.
    m_closing.cancel();
    m_opening = stage::Timer(popup ? 3.5 : 0, [this, location] { openMoreApps(location); });
}

void HubkitMoreAppsManager::openMoreApps(const std::string& location) {
    const TraceScope trace("showAppshelfHandler::show");
    const IContentController* book = CQZActionsInterfaces::ms_pContentController;
    // Without a book or during a page turn the attempt is given up. Clearing m_running lets a
    // later show() try again.
    if (!book || book->getInTransition()) {
        m_running = false;
        return WUX::CMService::setState(forTheBook);
    }
    buildBookShelf();
    // The answer may come after this object is gone, hence the weak reference. If a closing is
    // already pending, it is left to finish, and no second one is announced.
    m_handler.reportAndShow(location, [alive = stage::Weak<HubkitMoreAppsManager>(this)](bool shown) {
        // The services say nothing of a shelf that they turn out not to have.
        if (!shown && alive && alive->m_running && !alive->m_closing.pending()) alive->close(true);
    });
}

// The shelf itself is no layer of the page; the page only makes way for it.
void HubkitMoreAppsManager::buildBookShelf() {
    // Set in this object's name; closeMoreApps() restores it with the same pointer.
    GestureRecognizer::Instance().setActiveRect(this, {});
    ProgressDialogService::show();
    postNotification(m_popup ? "popAppShelf" : "showAppShelf");
    if (!m_popup) postNotification("appShelfSlider.popMenuItem");
    WUX::CMService::setState(forTheShelf);
    if (IParentalGateManager* gate = CQZActionsInterfaces::ms_pParentalGateManager) gate->disable();
}

void HubkitMoreAppsManager::close(bool quick) {
    shelfCrumb("close");
    // A popup still within its 3.5 seconds then doesn't open at all.
    m_opening.cancel();
    // The notification below goes out at once, while the page gets its touches and its back key
    // again only when this timer fires.
    m_closing = stage::Timer(quick ? 0.01 : 1, [this] { closeMoreApps(); });
    postNotification(m_popup ? "unPopAppShelf" : "closeAppShelf");
}

void HubkitMoreAppsManager::closeMoreApps() {
    if (IParentalGateManager* gate = CQZActionsInterfaces::ms_pParentalGateManager) gate->enable();
    ProgressDialogService::hide();
    GestureRecognizer::Instance().restoreActiveRect(this);
    // m_running is cleared in any case, as it stands on the left. The state goes back to the book
    // only if the shelf still holds it, so a state set by others meanwhile is kept.
    if (std::exchange(m_running, false) && WUX::CMService::getState() == forTheShelf)
        WUX::CMService::setState(forTheBook);
}

// --- What the services report

void HubkitMoreAppsManager::onLocationLoaded(const std::string& location) {
    if (!isMoreAppsLocation(location)) return;
    qzPrint("onLocationLoaded %s", location.c_str());
    announce(location, "show", 1, "show");
}

void HubkitMoreAppsManager::onLocationFailed(const std::string& location) {
    shelfCrumb("onLocationFailed" + location);
    qzPrint("HubkitMoreAppsManager: onLocationFailed %s", location.c_str());
    // Failures of other locations are logged above but not announced to content.
    if (isMoreAppsLocation(location)) announce(location, "show", 0, "hide");
}

void HubkitMoreAppsManager::onLocationShown(const std::string& location) {
    if (!isMoreAppsLocation(location)) return;
    // Ends the progress display that buildBookShelf() began. From here on, a return to the
    // foreground closes the shelf.
    ProgressDialogService::hide();
    m_inView = true;
}

void HubkitMoreAppsManager::onLocationClosed(const std::string& location) {
    if (!isMoreAppsLocation(location)) return;
    // Also serves a shelf that the user closed: the page still has to be restored, which the short
    // timer does after the notifications below.
    close(true);
    announce(location, "close", 1, "close");
    m_inView = false;
}

}  // namespace qzServices
