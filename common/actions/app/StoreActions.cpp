/*
 * Opens other applications, tells whether they are installed, and sends events for statistics. The
 * setting "store" picks which bundle id and address of a record count, through bundleIdIn and
 * linkIn. Most handlers read their record first and return a Call that holds copies, so the
 * launcher, the variables or the statistics are reached only when that Call runs. A record that
 * lacks what is needed gives a null action.
 */
#include "Actions.h"
#include "Alerts.h"
#include "Analytics.h"
#include "AppStructs.h"
#include "CActionsFactory.h"
#include "CVarsContainer.h"
#include "ConfigurationService.h"
#include "DeviceServices.h"
#include "qzLog.h"

// Other applications, their store pages, and events for statistics. The values of a record are those of the
// moment in which the group starts.

using Texts = WUX::Analytics::Texts;

namespace {

// --- Other applications. The setting "store" tells from which one this one came: none is Apple's.

struct Link {
    // An empty address means that there is nothing to open.
    std::string bundleId, address, appleId;
};

constexpr const char* amazonPage = "http://www.amazon.com/gp/mas/dl/android?p=";
constexpr const char* googlePage = "https://play.google.com/store/apps/details?id=";
constexpr const char* applePage = "https://apps.apple.com/app/id";

std::string store() { return WUX::ConfigurationService::instance().getValue("store"); }

std::string bundleIdIn(const std::string& store, const QzActionStructLocalApp& data) {
    // A store that is neither of the two names nor empty has no id, so the callers make no action
    // from these fields.
    return store == "amazon"   ? data.amazonBundleID.getString()
           : store == "google" ? data.googleBundleID.getString()
           : store.empty()     ? data.appleBundleID.getString()
                               : "";
}

Link linkIn(const std::string& store, const QzActionStructOpenApp& data) {
    const std::string id = bundleIdIn(store, data), appleId = data.appleAppID.getString();
    const auto link = [&](const CUrl& given, const std::string& page) {
        // A link given in the record wins over the page that is built from the id.
        return given.getString().empty() ? page : given.getString();
    };
    // Without an id for this store even a given link isn't used.
    if (id.empty()) return {};
    if (store == "amazon") return {id, link(data.amazonLink, amazonPage + id), ""};
    if (store == "google") return {id, link(data.googleLink, googlePage + id), ""};
    // Apple's page is built from appleAppID, not from the bundle id. If both that and the link are
    // missing, the address stays empty and CQZOpenLocalApp does nothing.
    return {id, link(data.appleLink, appleId.empty() ? "" : applePage + appleId), appleId};
}

stage::Action* CQZOpenLocalApp(const QzActionStructOpenApp& data, const ActionInfo&) {
    const Texts all = data.dataList.getStringList();
    // Three texts in the list, taken as bundle id, address and Apple id, replace the separate
    // fields whatever the store is. A shorter list is ignored.
    const Link app = all.size() >= 3 ? Link{all[0], all[1], all[2]} : linkIn(store(), data);
    if (app.address.empty()) return nullptr;
    return stage::Call::create([=] { AppLauncher::OpenApp(app.bundleId, app.address, app.appleId); });
}

void CQZOpenStoreApp(const QzActionStructBase&, const ActionInfo&) { AppLauncher::openStoreApp(); }

// Authors are told to use a variable instead.
stage::Action* CQZVisibleIfInstalled(const QzActionStructDataList& data, const ActionInfo&) {
    std::string bundleId = data.dataList.getStringSafely(0);
    if (WUX::ConfigurationService::instance().getValue("debugPlayer") == "yes") {
        WUX::qz_alert_user("XML Error", "Action visibleIfInstalled is deprecated\n");
        // In the debug player the launcher is then asked about an empty id, not the one that was
        // written.
        bundleId.clear();
    }
    // The launcher is asked here, before the action runs; the result is fixed as either Show or
    // Hide.
    if (AppLauncher::isLocalApp(bundleId)) return stage::Show::create();
    return stage::Hide::create();
}

stage::Action* CQZSetVarIfAppIsInstalled(const QzActionStructSetVarIfAppInstalled& data, const ActionInfo&) {
    const std::string variable = data.variable.getString(), bundleId = bundleIdIn(store(), data);
    if (variable.empty() || bundleId.empty()) return nullptr;
    // Here the launcher is asked when the Call runs, so the variable gets the state of that
    // moment.
    return stage::Call::create([=] { WUX::variables().setVar(variable, AppLauncher::isLocalApp(bundleId)); });
}

// --- Statistics

stage::Action* tell(const QzActionStructEndTimedEvent& data, const char* verb,
                    const std::function<void(const std::string&, const Texts&, const Texts&)>& send) {
    // Shared by both kinds of events: it checks the name and copies the lists, while send decides
    // what is done with them. The verb is only for the log.
    const std::string name = data.logEventName.getString();
    if (name.empty()) {
        qzLog(6, "QZ", "Cannot %s analytics event with no name.", verb);
        return nullptr;
    }
    return stage::Call::create([=, names = data.logEventParam.getStringList(),
                                values = data.logEventVal.getStringList()] { send(name, names, values); });
}

stage::Action* CQZLogEvent(const QzActionStructLogEvent& data, const ActionInfo&) {
    qzPrint("CQZLogEvent::applyData");
    return tell(data, "log", [timed = data.logEventTimed.getBool()](auto& name, auto& names, auto& values) {
        qzPrint("CQZLogEvent::update");
        WUX::Analytics::logEvent(timed, name, names, values);
    });
}

stage::Action* CQZEndTimedEvent(const QzActionStructEndTimedEvent& data, const ActionInfo&) {
    qzPrint("CQZEndTimedEvent::applyData");
    return tell(data, "end", [](auto& name, auto& names, auto& values) {
        qzPrint("CQZEndTimedEvent::update");
        WUX::Analytics::endTimedEvent(name, names, values);
    });
}

}  // namespace

void registerStoreActions(CActionsFactory& actions) {
    actions.add("openLocalApp", CQZOpenLocalApp);
    actions.add("openAppInStore", CQZOpenStoreApp);
    actions.add("visibleIfInstalled", CQZVisibleIfInstalled);
    actions.add("setVarIfAppIsInstalled", CQZSetVarIfAppIsInstalled);
    actions.add("logEvent", CQZLogEvent);
    actions.add("endTimedEvent", CQZEndTimedEvent);
}
