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
        int64_t planned = 0;  // the same, but later while the clock is behind the plan
        int64_t delay = 0;    // in seconds, before each run
        int repeats = 0;      // runs still to come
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
// This class decides when a script runs; `LentVariables` decides which values it finds, and where its answer goes. A
// change that is due is of the first kind that applies:
//   forFirstLoad   Its script has failed before, and no page has ever saved or loaded the variable. Only the first page
//                  that loads it gets the answer: the open one may use the name for something else.
//   played         The delay is less than a minute, and a page is open. Changes the page's variable, one date a frame.
//                  A script that fails has had its turn.
//   saved          All others, also a daily gift that comes while a page is open. Runs for each date that has passed,
//                  in the order of the dates; its answers are kept.
// Unless it is played, a change whose script fails stays due: it is tried again when a page opens, and once a minute.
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
    void isLoaded(const std::string& variable);  // by a page, for the first time ever

private:
    using Change = VarsModificationScheduleStorage::Change;
    enum class Kind { forFirstLoad, played, saved };

    Kind kindOf(const Change& change) const;
    double secondsLeft(const Change& change) const;  // until it is due, or tried again
    void noteNewPlan(const std::string& variable);
    void putDatesRight(int64_t age = 0);  // of the newest plan, in seconds, at the least
    void changeWhatIsDue(int64_t ageOfPlans = 0);
    void changeWhatIsSaved(std::multimap<int64_t, std::pair<Change, Kind>> changes);  // by date
    void waitForNext();

    std::unique_ptr<SecondResolutionClock> m_clock;
    std::unique_ptr<TimerInterface> m_timer;
    NotificationCenter& m_notifications;
    CVarsContainer& m_variables;
    std::unique_ptr<VarsModificationScheduleStorage> m_storage;
    ScriptExecutionInterface& m_scripts;
    std::map<std::string, double> m_nextTries;  // of what has failed, in the time of `Clock::monotonic`
    std::set<std::string> m_plannedAnew;        // or called off, since changes began
    bool m_isChanging = false;
    bool m_isCatchingUp = false;  // until a page is open, or as soon as no script has failed
};

}  // namespace WUX
