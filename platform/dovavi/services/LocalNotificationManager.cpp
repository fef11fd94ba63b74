/*
 * Keeps reminders in stored texts and gives each a timer. When a timer runs out, the reminder
 * moves from the stored ones to the shown ones, where a tap can still find it until it is removed.
 * A tap takes the reminder away and passes it to the registered handler with the state of the app.
 * Starting, restarting and returning to the foreground arm the stored reminders anew.
 */
#include "LocalNotificationManager.h"

#include <algorithm>

#include "Clock.h"
#include "Director.h"
#include "Journal.h"
#include "Logger.h"
#include "NotificationCenter.h"
#include "Numbers.h"
#include "Switches.h"
#include "TimeTracking.h"

namespace WUX {

LocalNotificationManager& LocalNotificationManager::sharedManager() {
    // Made once and not deleted, because the switch's function keeps the pointer.
    static auto* manager = [] {
        auto* made = new LocalNotificationManager;
        stage::Switches::whenSet("tap", [made](const std::string& id) { made->tap(id); });
        return made;
    }();
    return *manager;
}

LocalNotificationManager::LocalNotificationManager() {
    armAll();
    // Timers stand still in the background.
    NotificationCenter::sharedNotificationCenter().addObserver(
        "applicationEnterForground", this, [this](const std::string&, NotificationData*) { armAll(); });
}

LocalNotificationManager::~LocalNotificationManager() {
    NotificationCenter::sharedNotificationCenter().removeObserver(this);
}

void LocalNotificationManager::restart() {
    m_reminders.forget();
    // What the earlier book had shown can't be tapped any more, and its timers must not fire into
    // the new book's reminders.
    m_shown.clear();
    m_timers.clear();
    armAll();
}

void LocalNotificationManager::armAll() {
    for (const auto& [id, reminder] : m_reminders.all()) arm(id);
}

void LocalNotificationManager::scheduleNotification(const std::string& id, double time,
                                                    const std::string& text, const std::string& sound,
                                                    const Info& info) {
    // Removed first, or keys of the old reminder that the new one lacks would stay. The reminder's
    // own time, text and sound are put after the info and so win over equal keys in it.
    m_reminders.removeCategory(id);
    for (const auto& [key, value] : info) m_reminders.put(id, key, value);
    m_reminders.put(id, "time", stage::text(time));
    m_reminders.put(id, "text", text);
    m_reminders.put(id, "sound", sound);
    m_reminders.save();
    stage::Journal::add("reminder", "schedule", {{"id", id}, {"time", time}, {"text", text}});
    Logger::instance().logEvent(logLocalNotifications, "schedule " + id + ": " + text, levelInfo);
    arm(id);
}

void LocalNotificationManager::arm(const std::string& id) {
    double time = 0;
    stage::leadingNumber(m_reminders.get(id, "time"), time);
    // A reminder for 1000 waits 60 seconds at 940 and none at 1100, so one that fell due while the
    // program was off comes at once. Assigning replaces an earlier timer of this id.
    m_timers[id] = stage::Timer(std::max(0., time - stage::Clock::now()), [this, id] {
        // Copied before the stored one is removed. The finished timer keeps its place in the map,
        // by which removeAllNotification() finds shown reminders too.
        m_shown[id] = m_reminders.category(id);
        m_reminders.removeCategory(id);
        m_reminders.save();
        stage::Journal::add("reminder", "due", {{"id", id}, {"text", m_shown[id]["text"]}});
        Logger::instance().logEvent(logLocalNotifications, "due " + id, levelInfo);
    });
}

void LocalNotificationManager::removeNotification(const std::string& id) {
    stage::Journal::add("reminder", "remove", {{"id", id}});
    Logger::instance().logEvent(logLocalNotifications, "remove " + id, levelInfo);
    m_timers.erase(id);
    m_shown.erase(id);
    m_reminders.removeCategory(id);
    m_reminders.save();
}

void LocalNotificationManager::removeAllNotification(const std::string& beginningOfId) {
    // Ids are sorted, so those with the same beginning stand together; "" matches them all. The
    // iterator moves on before its entry is erased, and the id is copied because the key goes with
    // the entry.
    for (auto next = m_timers.lower_bound(beginningOfId);
         next != m_timers.end() && next->first.starts_with(beginningOfId);)
        removeNotification(std::string(next++->first));
}

void LocalNotificationManager::setDebugMode(bool on) {
    stage::Journal::add("reminder", "debug mode", {{"on", on}});
}

void LocalNotificationManager::tap(const std::string& id) {
    // A copy, as the removal below erases the source. Without a handler or a reminder nothing is
    // removed.
    auto reminder = m_shown.contains(id) ? m_shown[id] : m_reminders.category(id);
    if (!m_handler || reminder.empty()) return stage::log(5, "reminder", "nothing to tap: %s", id.c_str());
    // Before the handler, which may then schedule the same id again without losing it.
    removeNotification(id);
    using Handler = ILocalNotificationHandler;
    m_handler->handle(id, reminder["text"], reminder["scene"],
                      !stage::Director::get().runningScene() ? Handler::notStarted
                      : TimeTracking::inBackground()         ? Handler::inBackground
                                                             : Handler::active);
}

}  // namespace WUX
