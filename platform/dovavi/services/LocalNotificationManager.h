#pragma once

#include <map>
#include <string>

#include "Scheduler.h"
#include "StoredTexts.h"

namespace WUX {

// Hears of a reminder that was tapped. The player's handler lives as long as the program.
class ILocalNotificationHandler {
public:
    enum ApplicationState { notStarted = 1, inBackground = 2, active = 3 };

    virtual ~ILocalNotificationHandler() = default;
    virtual void handle(const std::string& id, const std::string& text, const std::string& scene,
                        ApplicationState state) = 0;
    virtual std::string getAndClearNotificationSceneName() = 0;
};

// Reminders to come back. A desktop shows none: one that is due is journaled, and can be "tapped" by the
// switch "tap" with its id. They are kept over restarts.
class LocalNotificationManager {
public:
    static LocalNotificationManager& sharedManager();
    LocalNotificationManager();
    ~LocalNotificationManager();
    void restart();  // with the reminders of the book that is played now

    using Info = std::map<std::string, std::string>;  // "scene": the page to open
    // Time in seconds since 1970. Replaces one of the same id.
    void scheduleNotification(const std::string& id, double time, const std::string& text,
                              const std::string& sound, const Info& info);
    void removeNotification(const std::string& id);
    void removeAllNotification(const std::string& beginningOfId = "");
    void setDebugMode(bool on);

    void registerNotificationHandler(ILocalNotificationHandler* handler) { m_handler = handler; }
    ILocalNotificationHandler* getNotificationHandler() const { return m_handler; }  // may be null
    void tap(const std::string& id);

private:
    void arm(const std::string& id);
    void armAll();

    StoredTexts m_reminders{"reminders.plist"};  // by id
    std::map<std::string, StoredTexts::Category> m_shown;
    std::map<std::string, stage::Timer> m_timers;  // of both
    ILocalNotificationHandler* m_handler = nullptr;
};

}  // namespace WUX

using WUX::ILocalNotificationHandler;
using WUX::LocalNotificationManager;
