#pragma once

#include <string>

#include "LocationMgrHandler.h"
#include "Scheduler.h"

namespace qzServices {

// The shelf with the maker's other apps, which the services draw over the page. From the request until it has
// closed there are no gestures and no parental gate.
//
// Content hears "showAppShelf" and "closeAppShelf", or "popAppShelf" and "unPopAppShelf" for a shelf that
// comes by itself. Whether there is one it learns from "showMoreApps", "hideMoreApps" and "closeMoreApps";
// the same goes for the location "moreAppsInThisSeries".
class HubkitMoreAppsManager : public ILocationMgrHandlerDelegate, public stage::Watched {
public:
    static constexpr const char* moreApps = "moreApps";

    explicit HubkitMoreAppsManager(LocationMgrHandler& handler);
    ~HubkitMoreAppsManager() override;
    static HubkitMoreAppsManager* get() { return s_current; }  // null while no book is open

    static bool isInView() { return s_current && s_current->m_inView; }
    static bool isMoreAppsAvailable(const std::string& location = moreApps);

    void show(bool popup, const std::string& location = moreApps);  // a popup comes after some seconds
    void close(bool quick);

    void onLocationLoaded(const std::string& location) override;
    void onLocationFailed(const std::string& location) override;
    void onLocationShown(const std::string& location) override;
    void onLocationClosed(const std::string& location) override;

private:
    void openMoreApps(const std::string& location);
    void buildBookShelf();
    void closeMoreApps();

    static inline HubkitMoreAppsManager* s_current = nullptr;
    LocationMgrHandler& m_handler;
    bool m_popup = false, m_inView = false;
    bool m_running = false;  // from the request until it has closed
    stage::Timer m_opening, m_closing;
};

}  // namespace qzServices
