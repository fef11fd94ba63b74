/*
 * Keeps two tables in step: handlers by name, in the order they came, and names by key, through
 * which a key alone can be removed. Posting walks a copy of a name's list, and a flag in the
 * shared observers tells it who has left meanwhile. Engine events take the same way through post.
 */
#include "NotificationCenter.h"

#include <algorithm>

#include "Director.h"
#include "Dispatcher.h"
#include "Journal.h"

namespace WUX {

NotificationCenter& NotificationCenter::sharedNotificationCenter() {
    static auto* center = new NotificationCenter;  // static objects remove themselves from it as they go
    return *center;
}

bool NotificationCenter::addObserver(const std::string& name, const void* key, Handler handler) {
    std::vector<std::string>& names = m_names[key];
    if (std::ranges::find(names, name) != names.end()) return false;
    names.push_back(name);
    m_observers[name].push_back(std::make_shared<Observer>(key, std::move(handler)));
    return true;
}

void NotificationCenter::removeObserver(const void* key) {
    const auto found = m_names.find(key);
    if (found == m_names.end()) return;
    // Walks a copy, since each call erases from the stored list and drops it with its last name.
    for (const std::string& name : std::vector<std::string>(found->second)) removeObserver(name, key);
}

void NotificationCenter::removeObserver(const std::string& name, const void* key) {
    const auto names = m_names.find(key);
    if (names == m_names.end() || std::erase(names->second, name) == 0) return;
    if (names->second.empty()) m_names.erase(names);

    Observers& observers = m_observers[name];
    // Always found: the name stood under this key, and both tables change together.
    const auto found = std::ranges::find(observers, key, &Observer::key);
    // Freed last: what the handler holds may remove observers as it dies.
    const std::shared_ptr<Observer> observer = *found;
    // Posts under way hold copies of the list, so erasing alone would not keep them from calling
    // this one.
    observer->removed = true;
    observers.erase(found);
    if (observers.empty()) m_observers.erase(name);
}

void NotificationCenter::post(const std::string& name, NotificationData* data) {
    stage::Journal::add("notification", "post", {{"name", name}});
    const auto found = m_observers.find(name);
    if (found == m_observers.end()) return;
    const stage::Ptr<NotificationData> kept = data;
    const std::string posted = name;  // the caller's text may die with an observer
    // Handlers may change or erase the stored list, which would break a loop over it.
    const Observers observers = found->second;
    for (const auto& observer : observers)
        if (!observer->removed) observer->handler(posted, data);
}

void NotificationCenter::followEngine() {
    if (!m_following.expired()) return;
    // Only its lifetime counts, not its value: once the engine drops the handlers that hold it,
    // the weak pointer expires and a new call registers again.
    const auto following = std::make_shared<bool>();
    m_following = following;
    const std::pair<const char*, const char*> names[] = {{"key back", "androidBackButtonPressed"},
                                                         {"background", "applicationEnterBackground"},
                                                         {"foreground", "applicationEnterForground"}};
    for (const auto& [event, name] : names)
        stage::Director::get().dispatcher().on(
            event, [this, following, posted = std::string(name)] { post(posted); });
}

}  // namespace WUX
