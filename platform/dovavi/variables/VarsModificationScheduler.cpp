#include "VarsModificationScheduler.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <sstream>
#include <utility>

#include "CVarsContainer.h"
#include "Clock.h"
#include "Journal.h"
#include "KeyValueStorage.h"
#include "NotificationCenter.h"
#include "ScriptExecutionInterface.h"
#include "UserDataService.h"

namespace WUX {

namespace {
// Seconds, of times and of delays: whatever a clock or a damaged file says, their sums stay whole numbers.
constexpr int64_t endOfTime = 1'000'000'000'000;

// Before a book opens. With one a minute, these are two months.
constexpr int mostChanges = 100'000;

// What comes sooner belongs to the play of a page, as lives that a round takes away every few seconds.
constexpr int64_t shortestToKeep = 60;

// As pages will load it.
std::map<std::string, std::string> allThatIsKept() {
    UserDataService& userData = UserDataService::instance();
    auto kept = userData.category(UserDataService::loadedVariables);
    for (const auto& [name, value] : userData.category(""))
        if (!value.empty()) kept[name] = value;
    return kept;
}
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
        Change change{key.substr(m_prefix.size()), "", text};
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
    m_storage.put(m_prefix + change.variable, std::to_string(change.due) + planned + " " +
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
    m_storage->put({variable, script, "", due, due, seconds, repeats});
    waitForNext();
}

void VarsModificationScheduler::unscheduleSetVar(const std::string& variable) {
    m_storage->remove(variable);
    waitForNext();
}

void VarsModificationScheduler::catchUp() {
    m_awaitsPage = !changeWhatWasMissed();
    waitForNext();
}

void VarsModificationScheduler::pageIsOpen() {
    if (!std::exchange(m_awaitsPage, false)) return;
    changeWhatWasMissed();
    waitForNext();
}

// All that is kept is lent to the variables while the scripts run, as pages will load it. What the scripts set is
// kept and stays; the rest is taken back.
bool VarsModificationScheduler::changeWhatWasMissed() {
    waitForNext();  // the clock may have been put right
    const int64_t now = m_clock->now();
    std::multimap<int64_t, VarsModificationScheduleStorage::Change> missed;  // by date
    for (const auto& change : m_storage->all())
        if (change.due <= now) missed.emplace(change.due, change);
    if (missed.empty()) return true;

    UserDataService& userData = UserDataService::instance();
    const auto kept = allThatIsKept();
    std::map<std::string, std::string> before;
    for (const auto& [name, value] : kept) {
        if (const auto* variable = m_variables.find(name)) before[name] = variable->text;
        m_variables.setVar(name, value, true);
    }

    bool allWorked = true;
    std::set<std::string> changed;
    for (int i = 0; i < mostChanges && !missed.empty(); ++i) {
        auto next = missed.extract(missed.begin());
        auto& change = next.mapped();
        const bool worked = setVariable(change);
        if (worked) {
            change.pass();
            changed.insert(change.variable);
            if (kept.contains(change.variable))  // where the next script may look for it
                userData.put(change.variable, m_variables.getStringVar(change.variable));
        }
        allWorked = allWorked && worked;
        next.key() = change.due;
        if (worked && change.repeats > 0 && change.due <= now)
            missed.insert(std::move(next));
        else
            m_storage->put(change);
    }
    for (const auto& [due, change] : missed) m_storage->put(change);

    for (const auto& [name, value] : kept)
        if (const std::string set = m_variables.getStringVar(name); set != value || changed.contains(name))
            userData.put(name, set);
        else if (before.contains(name))
            m_variables.setVar(name, before[name], true);
        else
            m_variables.unsetVar(name);
    userData.save();
    return allWorked;
}

// One change of each variable per call, so that an endless series never blocks a frame.
void VarsModificationScheduler::changeWhatIsDue(int64_t awaited) {
    for (VarsModificationScheduleStorage::Change change : m_storage->all()) {
        // The script of an earlier one may have called it off.
        if (change.due > std::max(m_clock->now(), awaited) || !m_storage->holds(change)) continue;
        change.pass();
        m_storage->put(change);  // before the script runs: it may schedule the same variable anew
        if (change.delay < shortestToKeep)
            setVariable(change);
        else
            changeWhatIsKept(change);
    }
    waitForNext();
}

// Scripts also find what no page has loaded yet. What they set is kept, too, unless the variable held something
// else than was kept: then the page may keep it later.
void VarsModificationScheduler::changeWhatIsKept(const VarsModificationScheduleStorage::Change& change) {
    std::map<std::string, std::string> kept;
    std::set<std::string> lent;
    for (const auto& [name, value] : allThatIsKept()) {
        if (!m_variables.containsVar(name)) {
            m_variables.setVar(name, value, true);
            lent.insert(name);
        }
        if (m_variables.getStringVar(name) == value) kept[name] = value;
    }
    if (setVariable(change)) lent.erase(change.variable);
    for (const auto& [name, value] : kept)
        if (const std::string set = m_variables.getStringVar(name); set != value) {
            UserDataService::instance().put(name, set);
            UserDataService::instance().saveWithFrame();
        } else if (lent.contains(name)) {
            m_variables.unsetVar(name);
        }
}

// A script that answers nothing clears a text, and leaves all else as it is.
bool VarsModificationScheduler::setVariable(const VarsModificationScheduleStorage::Change& change) {
    std::string value;
    if (m_scripts.evaluate(change.script, value) != 0) return false;
    const auto* variable = m_variables.find(change.variable);
    if (!value.empty() || (variable && !variable->isNumber)) m_variables.setVar(change.variable, value, true);
    return true;
}

void VarsModificationScheduler::waitForNext() {
    const int64_t now = m_clock->now();
    auto changes = m_storage->all();
    // None waits longer than its delay: the plan may come from a clock that was ahead. If the clock is behind
    // instead, the plan holds again once the clock is right.
    for (auto& change : changes) {
        const int64_t latest = now + change.delay;
        const int64_t due = change.planned <= latest ? change.planned : std::min(change.due, latest);
        if (std::exchange(change.due, due) != due) m_storage->put(change);
    }
    const auto next = std::ranges::min_element(changes, {}, &VarsModificationScheduleStorage::Change::due);
    if (next == changes.end() || m_awaitsPage) return m_timer->stop();
    m_timer->start(static_cast<double>(std::max<int64_t>(0, next->due - now)),
                   [this, due = next->due] { changeWhatIsDue(due); });
}

}  // namespace WUX
