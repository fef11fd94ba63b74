#pragma once

#include <string>

#include "BreadCrumbs.h"
#include "Journal.h"
#include "Switches.h"

namespace WUX {

// What the services hear of the app's state.
class HubkitServiceManagerWrapper {
public:
    static void appIsReady(bool ready) { stage::Journal::add("services", "ready", {{"on", ready}}); }
    static void resendAppIsReady() { stage::Journal::add("services", "ready again"); }
    static void setLanguage(const std::string& code) {
        stage::Journal::add("services", "language", {{"code", code}});
    }
};

// What the services want of the app; switches "rateUs on", "experimentGroup NAME" (none = the default group).
class HubkitConfigurationMgrWrapper {
public:
    static bool isRateUsActive() { return stage::Switches::get("rateUs") == "on"; }
    static std::string getExperimentGroup() { return stage::Switches::get("experimentGroup"); }
};

// Steps that scripts record.
class HubkitCrashAnalyticsToolWrapper {
public:
    static void addBreadCrumbLua(const std::string& text) { BreadCrumbLog("Lua", text, "", 0); }
    static void clearAllBreadCrumbs() { CrashAnalyticsToolHandler::instance().clear(); }
};

}  // namespace WUX

using WUX::HubkitServiceManagerWrapper;
