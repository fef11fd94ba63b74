/*
 * Passes calls from scripts on to the services of the player. Analytics, reminders, user data and
 * alerts go to their own services, with a script's map turned into what each one takes; social
 * posts end in the journal. Level data is fetched from Java in two steps, first the holder, then
 * the text.
 */
#include "LuaDelegates.h"

#include "Alerts.h"
#include "Analytics.h"
#include "Call.h"
#include "Journal.h"
#include "LocalNotificationManager.h"
#include "UserDataService.h"

namespace WUX {

namespace {
// Copies the entries in the order of the map, so the event doesn't depend on the script's values
// afterwards.
Analytics::Pairs pairs(const MapWrapper& values) { return {values.getMap().begin(), values.getMap().end()}; }
}  // namespace

void LuaAnalyticsDelegat::logEvent(const std::string& name, const MapWrapper& values, bool timed) {
    Analytics::logEvent(timed, name, pairs(values));
}
void LuaAnalyticsDelegat::endTimedEvent(const std::string& name, const MapWrapper& values) {
    Analytics::endTimedEvent(name, pairs(values));
}

void LuaServicesDelegate::debugMessageBox(const std::string& title, const std::string& text) {
    qz_alert_user(title, text);
}

void Persistency::put(const std::string& key, const std::string& value) {
    // Saving is left to the script, which calls save() after its changes.
    UserDataService::instance().put(key, value);
}
std::string Persistency::get(const std::string& key) { return UserDataService::instance().get(key); }
bool Persistency::save() { return UserDataService::instance().save(); }

void LuaLocalNotificationsDelegate::schedule(const std::string& id, double time, const std::string& text,
                                             const std::string& sound, const MapWrapper& values) {
    // The values become the reminder's info; "scene" among them is what the handler receives on a
    // tap.
    LocalNotificationManager::sharedManager().scheduleNotification(id, time, text, sound, values.getMap());
}
void LuaLocalNotificationsDelegate::remove(const std::string& id) {
    LocalNotificationManager::sharedManager().removeNotification(id);
}

void LuaSocialServiceDelegate::post(const std::string& text) {
    stage::Journal::add("social", "post", {{"text", text}});
}

GameDataConfigDelegate* GameDataConfigDelegate::getSharedInstance() {
    static GameDataConfigDelegate delegate;
    return &delegate;
}

void GameDataConfigDelegate::setVM2Hubkit(JavaVM* machine) { java::VMService::instance().setVM(machine); }

std::string GameDataConfigDelegate::getData(const std::string& file, const std::string& key) {
    // The signature has to match the Java method exactly, package included. A null holder gives
    // "".
    const auto levels =
        java::call<java::Object>("ServiceManager", "getGameLevelData", "()Lmirovel/platform/GameLevelData;");
    if (!levels) return "";
    // Two strings in, one out: the file comes before the key.
    return java::call<std::string>(levels, "getData",
                                   "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;", file, key);
}

}  // namespace WUX
