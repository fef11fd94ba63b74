#include "VarsModificationScheduler.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <utility>

#include "CVarsContainer.h"
#include "Clock.h"
#include "Journal.h"
#include "KeyValueStorage.h"
#include "LoadedVariables.h"
#include "NotificationCenter.h"
#include "ScriptExecutionInterface.h"
#include "UserDataService.h"

namespace WUX {

namespace {
// Seconds, of times and of delays: whatever a clock or a damaged file says, their sums stay whole numbers.
constexpr int64_t endOfTime = 1'000'000'000'000;
}  // namespace

// A sum of frames may end a hair before the full second.
int64_t SecondResolutionClock::now() const {
    return static_cast<int64_t>(std::clamp<double>(std::floor(stage::Clock::now() + 1e-3), 0, endOfTime));
}

VarsModificationScheduleStorage::VarsModificationScheduleStorage(std::string name, KeyValueStorage& storage)
    : m_prefix(std::move(name) + "."), m_storage(storage) {}

// One text per variable: due, delay, repeats, then the script. A date that the clock contradicts follows the
// first after a comma.
std::vector<VarsModificationScheduleStorage::Change> VarsModificationScheduleStorage::all() const {
    std::vector<Change> changes;
    for (const auto& [key, text] : m_storage.startingWith(m_prefix)) {
        Change change{key.substr(m_prefix.size()), "", text};
        std::istringstream stream(text);
        stream.imbue(std::locale::classic());  // elsewhere a blank may stand within a number
        stream >> change.due;
        if (stream.peek() == ',') stream.get(), stream >> change.dueBefore;
        stream >> change.delay >> change.repeats;
        for (int64_t* seconds : {&change.due, &change.dueBefore, &change.delay})
            *seconds = std::clamp<int64_t>(*seconds, 0, endOfTime);
        change.repeats = std::max(change.repeats, 1);
        stream.get();
        change.script = std::string(std::istreambuf_iterator<char>(stream), {});
        changes.push_back(change);
    }
    return changes;
}

void VarsModificationScheduleStorage::put(const Change& change) {
    const std::string before = change.dueBefore ? "," + std::to_string(change.dueBefore) : "";
    m_storage.put(m_prefix + change.variable, std::to_string(change.due) + before + " " +
                                                  std::to_string(change.delay) + " " +
                                                  std::to_string(change.repeats) + " " + change.script);
}

bool VarsModificationScheduleStorage::holds(const Change& change) const {
    return m_storage.get(m_prefix + change.variable) == change.stored;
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
    waitForNext();
    for (const auto& change : m_storage->all())
        if (change.due <= m_clock->now()) m_missed.insert(change.variable);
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
    m_missed.erase(variable);
    m_storage->put({variable, script, "", m_clock->now() + seconds, 0, seconds, repeats});
    waitForNext();
}

void VarsModificationScheduler::unscheduleSetVar(const std::string& variable) {
    m_storage->remove(variable);
    waitForNext();
}

// Changes that were missed follow one per call, so that an endless series never blocks a frame.
void VarsModificationScheduler::changeWhatIsDue(int64_t awaited) {
    UserDataService& userData = UserDataService::instance();
    for (VarsModificationScheduleStorage::Change change : m_storage->all()) {
        // The script of an earlier one may have called it off.
        if (change.due > std::max(m_clock->now(), awaited) || !m_storage->holds(change)) continue;
        // What was missed changes what the page will load.
        const bool wasMissed = m_missed.contains(change.variable);
        std::string kept = wasMissed ? userData.get(change.variable) : "";
        if (wasMissed && kept.empty()) kept = userData.get(change.variable, loadedVariables);
        if (!kept.empty()) m_variables.setVar(change.variable, kept, true);
        change.due += change.delay;
        if (change.dueBefore) change.dueBefore += change.delay;
        if (change.due > m_clock->now()) m_missed.erase(change.variable);
        // Before the script runs: it may schedule the same variable anew.
        if (--change.repeats > 0)
            m_storage->put(change);
        else
            m_storage->remove(change.variable);
        std::string value;
        if (m_scripts.evaluate(change.script, value) != 0) continue;
        m_variables.setVar(change.variable, value, true);
        if (!kept.empty()) userData.put(change.variable, value), userData.saveWithFrame();
    }
    waitForNext();
}

void VarsModificationScheduler::waitForNext() {
    const int64_t now = m_clock->now();
    auto changes = m_storage->all();
    // None waits longer than its delay: its date may come from a clock that was ahead. If the clock is behind
    // instead, that date holds again once the clock is right.
    for (auto& change : changes) {
        const int64_t latest = now + change.delay;
        if (change.dueBefore && change.dueBefore <= latest)
            change.due = std::exchange(change.dueBefore, 0);
        else if (change.due > latest)
            change.dueBefore = std::max(change.dueBefore, std::exchange(change.due, latest));
        else
            continue;
        m_storage->put(change);
    }
    const auto next = std::ranges::min_element(changes, {}, &VarsModificationScheduleStorage::Change::due);
    if (next == changes.end()) return m_timer->stop();
    m_timer->start(static_cast<double>(std::max<int64_t>(0, next->due - now)),
                   [this, due = next->due] { changeWhatIsDue(due); });
}

}  // namespace WUX
