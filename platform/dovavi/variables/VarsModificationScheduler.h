#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "CVarsContainer.h"

namespace WUX {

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
        int64_t due = 0;      // in seconds since 1970
        int64_t planned = 0;  // the same, unless the clock contradicts the plan
        int64_t delay = 0;    // how long after that again
        int repeats = 0;      // how often still
        void pass() { due += delay, planned += delay, --repeats; }
    };

    VarsModificationScheduleStorage(std::string name, KeyValueStorage& storage);
    std::vector<Change> all() const;
    void put(const Change& change);  // removes one that doesn't repeat any more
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

    // Before anything is shown: all that fell due meanwhile changes what was kept, in the order of the dates. While
    // the book is open, changes with a delay of a minute or more are kept, too. One whose script fails, as it needs
    // what another page sets, waits for that page: it is tried again with each, and once a minute. Until a page has
    // loaded or saved the variable, that changes only what the first page to load it will find.
    void catchUp();
    void pageIsOpen();                           // before a child can touch anything
    void isLoaded(const std::string& variable);  // by a page, for the first time

private:
    using Change = VarsModificationScheduleStorage::Change;
    void noteNewPlan(const std::string& variable);
    bool isLate(const Change& change) const;     // for the round that a page may have begun meanwhile
    bool isPlay(const Change& change) const;     // of the open page
    bool isWaiting(const Change& change) const;  // as its script has failed
    void putDatesRight(int64_t waited = 0);      // since when no plan was made, in seconds
    void changeWhatIsDue(int64_t waited = 0);
    void changeWhatIsKept(std::multimap<int64_t, Change> changes, int64_t now);  // by date
    bool keepForFirstPage(const Change& change, const CVarsContainer::Before& earlier, bool worked);
    bool setVariable(const Change& change);  // false: its script failed
    void waitForNext();

    std::unique_ptr<SecondResolutionClock> m_clock;
    std::unique_ptr<TimerInterface> m_timer;
    NotificationCenter& m_notifications;
    CVarsContainer& m_variables;
    std::unique_ptr<VarsModificationScheduleStorage> m_storage;
    ScriptExecutionInterface& m_scripts;
    std::map<std::string, double> m_nextTries;  // by variable, in the time of `Clock::monotonic`
    std::set<std::string> m_plannedAnew;        // or called off, since changes began
    bool m_isChanging = false;
    bool m_isPlayed = true;  // a page may hold what isn't kept yet
};

}  // namespace WUX
