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
//
// This class decides when a script runs; `LentVariables` tells what it finds, and what becomes of what it sets. A
// change that is due is, by the first that applies:
//   late     Its script has failed, and no page has saved or loaded the variable yet. Tried again like a failed one,
//            but only for the first page that will load it: the open one may have begun a round of its own.
//   played   A page is open, and the delay is less than a minute: runs for this page, once a frame.
//   failed   Its script needs what another page sets: tried again with the next page, and once a minute.
//   missed   All others, as what came while the app was closed: run at once and in the order of their dates, for each
//            date that has passed. What they set is kept.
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

    void catchUp();                              // before anything is shown
    void pageIsOpen();                           // before a child can touch anything
    void isLoaded(const std::string& variable);  // by a page, for the first time

private:
    using Change = VarsModificationScheduleStorage::Change;
    enum class State { late, played, failed, missed };
    using Missed = std::multimap<int64_t, std::pair<Change, State>>;  // by date

    State stateOf(const Change& change) const;
    double secondsLeft(const Change& change) const;  // until it is due, or tried again
    void noteNewPlan(const std::string& variable);
    void putDatesRight(int64_t waited = 0);  // since when no plan was made, in seconds
    void changeWhatIsDue(int64_t waited = 0);
    void changeWhatWasMissed(Missed changes);
    void waitForNext();

    std::unique_ptr<SecondResolutionClock> m_clock;
    std::unique_ptr<TimerInterface> m_timer;
    NotificationCenter& m_notifications;
    CVarsContainer& m_variables;
    std::unique_ptr<VarsModificationScheduleStorage> m_storage;
    ScriptExecutionInterface& m_scripts;
    std::map<std::string, double>
        m_nextTries;                      // of scripts that have failed; `Clock::monotonic`, by variable
    std::set<std::string> m_plannedAnew;  // or called off, since changes began
    bool m_isChanging = false;
    bool m_isCatchingUp = false;  // until no script fails, or else until a page is open
};

}  // namespace WUX
