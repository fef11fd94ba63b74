#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "NotificationData.h"

namespace WUX {

// Brings named notifications to whoever observes them. Engine thread only.
class NotificationCenter {
public:
    using Handler = std::function<void(const std::string& name, NotificationData* data)>;

    static NotificationCenter& sharedNotificationCenter();

    // The key stands for the observer; any pointer will do, but removing takes the very same one (a base of
    // an object may have another address). False for a name and key that are registered already: the first
    // handler stays, since objects that are shown twice register twice and must not run twice.
    bool addObserver(const std::string& name, const void* key, Handler handler);
    void removeObserver(const void* key);
    void removeObserver(const std::string& name, const void* key);

    // Calls the observers in the order of their registration before it returns. Handlers may post, register,
    // remove and delete; who is removed meanwhile is not called, who is added hears the next one.
    void post(const std::string& name, NotificationData* data = nullptr);

    // From now on posts "androidBackButtonPressed", "applicationEnterBackground" and
    // "applicationEnterForground" when the engine reports them, until it is reset. Called by the player.
    void followEngine();

private:
    struct Observer {
        const void* key;
        Handler handler;
        bool removed = false;
    };
    using Observers = std::vector<std::shared_ptr<Observer>>;  // shared with the posts that are under way
    std::unordered_map<std::string, Observers> m_observers;
    std::unordered_map<const void*, std::vector<std::string>> m_names;  // what each key observes
    std::weak_ptr<bool> m_following;                                    // held by the engine's handlers
};

}  // namespace WUX
