#include "VarsModificationScheduler.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <sstream>
#include <utility>

#include "Clock.h"
#include "Journal.h"
#include "KeyValueStorage.h"
#include "LentVariables.h"
#include "NotificationCenter.h"
#include "UserDataService.h"

namespace WUX {

namespace {
// Seconds, of times and of delays: whatever a clock or a damaged file says, their sums stay whole numbers.
constexpr int64_t endOfTime = 1'000'000'000'000;

// Before a book opens. With one a minute, these are two months.
constexpr int mostChanges = 100'000;

// What comes sooner belongs to the play of a page, as lives that a round takes away every few seconds.
constexpr int64_t shortestToKeep = 60;

// Until the clock is looked at: less than a minute also where frames come so late that they count half as fast.
constexpr int64_t longestWait = 20;

// Until a script that has failed is tried again, unless the page turns before or a shorter delay ends.
constexpr int64_t longestUntilNextTry = 60;
}  // namespace

// A sum of frames may end a hair before the full second.
int64_t SecondResolutionClock::now() const {
    return static_cast<int64_t>(std::clamp<double>(std::floor(stage::Clock::now() + 1e-3), 0, endOfTime));
}

VarsModificationScheduleStorage::VarsModificationScheduleStorage(std::string name, KeyValueStorage& storage)
    : m_prefix(std::move(name) + "."), m_storage(storage) {}

// One text per variable: due, delay, repeats, then the script. A planned date that differs follows the first
// after a comma.
std::vector<VarsModificationScheduleStorage::Change> VarsModificationScheduleStorage::all() const {
    std::vector<Change> changes;
    for (const auto& [key, text] : m_storage.startingWith(m_prefix)) {
        Change change{key.substr(m_prefix.size()), ""};
        std::istringstream stream(text);
        stream.imbue(std::locale::classic());  // elsewhere a blank may stand within a number
        stream >> change.due;
        change.planned = change.due;
        if (stream.peek() == ',') stream.get(), stream >> change.planned;
        stream >> change.delay >> change.repeats;
        for (int64_t* seconds : {&change.due, &change.planned, &change.delay})
            *seconds = std::clamp<int64_t>(*seconds, 0, endOfTime);
        change.repeats = std::max(change.repeats, 1);
        stream.get();
        change.script = std::string(std::istreambuf_iterator<char>(stream), {});
        changes.push_back(change);
    }
    return changes;
}

void VarsModificationScheduleStorage::put(const Change& change) {
    if (change.repeats <= 0) return remove(change.variable);
    const std::string planned = change.planned != change.due ? "," + std::to_string(change.planned) : "";
    const std::string text = std::to_string(change.due) + planned + " " + std::to_string(change.delay) + " " +
                             std::to_string(change.repeats) + " " + change.script;
    if (m_storage.get(m_prefix + change.variable) != text) m_storage.put(m_prefix + change.variable, text);
}

void VarsModificationScheduleStorage::remove(const std::string& variable) {
    m_storage.remove(m_prefix + variable);
}

VarsModificationScheduler::VarsModificationScheduler(std::unique_ptr<SecondResolutionClock> clock,
                                                     std::unique_ptr<TimerInterface> timer,
                                                     NotificationCenter& notifications,
                                                     CVarsContainer& variables,
                                                     std::unique_ptr<VarsModificationScheduleStorage> storage,
                                                     ScriptExecutionInterface& scripts)
    : m_clock(std::move(clock)),
      m_timer(std::move(timer)),
      m_notifications(notifications),
      m_variables(variables),
      m_storage(std::move(storage)),
      m_scripts(scripts) {
    // Timers stand still in the background.
    m_notifications.addObserver("applicationEnterForground", this,
                                [this](const std::string&, NotificationData*) { waitForNext(); });
}

VarsModificationScheduler::~VarsModificationScheduler() {
    m_notifications.removeObserver(this);
    m_timer->stop();
}

void VarsModificationScheduler::scheduleSetVar(const std::string& variable, const std::string& script,
                                               const std::string& id, double delay, int repeats) {
    if (repeats <= 0) return unscheduleSetVar(variable);
    const auto seconds = static_cast<int64_t>(std::min(std::max(0., delay), 1e10));
    stage::Journal::add("variables", "scheduled", {{"variable", variable}, {"id", id}, {"delay", seconds}});
    const int64_t due = m_clock->now() + seconds;
    m_storage->put({variable, script, due, due, seconds, repeats});
    noteNewPlan(variable);
}

void VarsModificationScheduler::unscheduleSetVar(const std::string& variable) {
    m_storage->remove(variable);
    noteNewPlan(variable);
}

void VarsModificationScheduler::noteNewPlan(const std::string& variable) {
    m_plannedAnew.insert(variable);
    m_nextTries.erase(variable);
    waitForNext();
}

void VarsModificationScheduler::catchUp() {
    m_isCatchingUp = true;
    m_nextTries.clear();
    changeWhatIsDue();
    m_isCatchingUp = !m_nextTries.empty();
    waitForNext();
}

void VarsModificationScheduler::pageIsOpen() {
    for (auto& [variable, next] : m_nextTries) next = 0;
    if (!m_nextTries.empty()) changeWhatIsDue();
    if (std::exchange(m_isCatchingUp, false)) waitForNext();
}

void VarsModificationScheduler::isLoaded(const std::string& variable) {
    if (m_nextTries.erase(variable) && !m_isChanging) changeWhatIsDue();
}

VarsModificationScheduler::Kind VarsModificationScheduler::kindOf(const Change& change) const {
    if (m_nextTries.contains(change.variable) && !UserDataService::instance().isKept(change.variable))
        return Kind::forFirstLoad;
    return !m_isCatchingUp && change.delay < shortestToKeep ? Kind::played : Kind::saved;
}

double VarsModificationScheduler::secondsLeft(const Change& change) const {
    const auto next = m_nextTries.find(change.variable);
    const bool hasFailed = next != m_nextTries.end() && kindOf(change) != Kind::played;
    const double left = hasFailed ? next->second - stage::Clock::monotonic() : 0;
    return left > 0 ? left : double(change.due - m_clock->now());
}

void VarsModificationScheduler::changeWhatIsDue(int64_t ageOfPlans) {
    putDatesRight(ageOfPlans);
    m_isChanging = true;
    m_plannedAnew.clear();
    std::multimap<int64_t, std::pair<Change, Kind>> saved;
    for (Change change : m_storage->all()) {
        if (secondsLeft(change) > 0 || m_plannedAnew.contains(change.variable)) continue;
        const Kind kind = kindOf(change);
        if (kind == Kind::played) {  // one a frame, so that an endless series never blocks it
            change.pass();
            m_storage->put(change);  // before the script runs: it may schedule the same variable anew
            setByScript(m_variables, m_scripts, change.variable, change.script);
        } else {
            saved.emplace(change.due, std::pair(change, kind));
        }
    }
    if (!saved.empty()) changeWhatIsSaved(std::move(saved));
    m_isChanging = false;
    waitForNext();
}

void VarsModificationScheduler::changeWhatIsSaved(std::multimap<int64_t, std::pair<Change, Kind>> changes) {
    LentVariables variables(m_variables, m_scripts, !m_isCatchingUp);
    const int64_t now = m_clock->now();
    for (int i = 0; i < mostChanges && !changes.empty(); ++i) {
        auto next = changes.extract(changes.begin());
        auto& [change, kind] = next.mapped();
        if (m_plannedAnew.contains(change.variable)) continue;  // or called off, by an earlier script
        const bool worked = variables.change(change.variable, change.script, kind == Kind::forFirstLoad);
        if (worked) {
            m_nextTries.erase(change.variable);
            change.pass();
        } else {
            m_nextTries[change.variable] =
                stage::Clock::monotonic() + double(std::min(change.delay, longestUntilNextTry));
        }
        if (!m_plannedAnew.contains(change.variable)) m_storage->put(change);
        next.key() = change.due;
        if (worked && change.repeats > 0 && change.due <= now) changes.insert(std::move(next));
    }
}

// None waits longer than its delay: the plan may come from a clock that was ahead. If the clock is behind instead, the
// plan holds again once the clock is right.
void VarsModificationScheduler::putDatesRight(int64_t age) {
    for (Change change : m_storage->all()) {
        const int64_t latest = m_clock->now() - age + change.delay;
        change.due = change.planned <= latest ? change.planned : std::min(change.due, latest);
        m_storage->put(change);
    }
}

void VarsModificationScheduler::waitForNext() {
    putDatesRight();
    const auto changes = m_storage->all();
    int64_t wait = longestWait;
    for (const Change& change : changes)
        wait = static_cast<int64_t>(std::clamp(std::ceil(secondsLeft(change)), 0., double(wait)));
    if (changes.empty() || m_isCatchingUp) return m_timer->stop();
    m_timer->start(static_cast<double>(wait), [this, wait] { changeWhatIsDue(wait); });
}

}  // namespace WUX
