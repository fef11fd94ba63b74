#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace WUX {

class CVarsContainer;
class KeyValueStorage;
class NotificationCenter;
class ScriptExecutionInterface;

class SecondResolutionClock {
public:
    virtual ~SecondResolutionClock() = default;
    virtual int64_t now() const;  // seconds since 1970
};

// Calls back once after a time. A new start replaces the pending one.
class TimerInterface {
public:
    virtual ~TimerInterface() = default;
    virtual void start(double seconds, std::function<void()> callback) = 0;
    virtual void stop() = 0;
};

// The changes still to come, one per variable, kept over a restart.
class VarsModificationScheduleStorage {
public:
    struct Change {
        std::string variable, script;
        std::string stored;   // as it was read
        int64_t due = 0;      // in seconds since 1970
        int64_t planned = 0;  // the same, unless the clock contradicts the plan
        int64_t delay = 0;    // how long after that again
        int repeats = 0;      // how often still
        void pass() { due += delay, planned += delay, --repeats; }
    };

    VarsModificationScheduleStorage(std::string name, KeyValueStorage& storage);
    std::vector<Change> all() const;
    void put(const Change& change);          // removes one that doesn't repeat any more
    bool holds(const Change& change) const;  // still the one that was read
    void remove(const std::string& variable);

private:
    std::string m_prefix;
    KeyValueStorage& m_storage;
};

// Changes variables later, also after the app was closed meanwhile: a gift every day, three times.
class VarsModificationScheduler {
public:
    VarsModificationScheduler(std::unique_ptr<SecondResolutionClock> clock,
                              std::unique_ptr<TimerInterface> timer, NotificationCenter& notifications,
                              CVarsContainer& variables,
                              std::unique_ptr<VarsModificationScheduleStorage> storage,
                              ScriptExecutionInterface& scripts);
    ~VarsModificationScheduler();
    VarsModificationScheduler(const VarsModificationScheduler&) = delete;
    VarsModificationScheduler& operator=(const VarsModificationScheduler&) = delete;

    // Sets the variable to what the script answers then, `repeats` times with the delay (in seconds) before
    // each. Replaces what was scheduled for the variable. The id only names the change in the journal.
    void scheduleSetVar(const std::string& variable, const std::string& script, const std::string& id,
                        double delay, int repeats);
    void unscheduleSetVar(const std::string& variable);

    // Before anything is shown: all that fell due meanwhile changes what was kept, in the order of the dates.
    // A script may need what the first page sets at its start: all waits for that page if one fails. While the
    // book is open, changes with a delay of a minute or more are kept, too.
    void catchUp();
    void pageIsOpen();  // before a child can touch anything

private:
    bool changeWhatWasMissed();             // false: a script failed
    void changeWhatIsDue(int64_t awaited);  // by the timer, whatever the clock shows
    void changeWhatIsKept(const VarsModificationScheduleStorage::Change& change);
    bool setVariable(const VarsModificationScheduleStorage::Change& change);  // false: its script failed
    void waitForNext();

    std::unique_ptr<SecondResolutionClock> m_clock;
    std::unique_ptr<TimerInterface> m_timer;
    NotificationCenter& m_notifications;
    CVarsContainer& m_variables;
    std::unique_ptr<VarsModificationScheduleStorage> m_storage;
    ScriptExecutionInterface& m_scripts;
    bool m_awaitsPage = false;
};

}  // namespace WUX
