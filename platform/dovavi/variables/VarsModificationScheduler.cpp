#include "VarsModificationScheduler.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <sstream>
#include <utility>

#include "CVarsContainer.h"
#include "Clock.h"
#include "HasWord.h"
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

// Until the clock is looked at: less than a minute also where frames come so late that they count half as fast.
constexpr int64_t longestWait = 20;

// Until a script that has failed is tried again, unless the page turns before or a shorter delay ends.
constexpr int64_t longestUntilNextTry = 60;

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
    m_isPlayed = false;
    m_nextTries.clear();
    changeWhatIsDue();
    m_isPlayed = m_nextTries.empty();
    waitForNext();
}

void VarsModificationScheduler::pageIsOpen() {
    for (auto& [variable, next] : m_nextTries) next = 0;
    if (!m_nextTries.empty()) changeWhatIsDue();
    if (!std::exchange(m_isPlayed, true)) waitForNext();
}

void VarsModificationScheduler::isLoaded(const std::string& variable) {
    if (m_nextTries.erase(variable) && !m_isChanging) changeWhatIsDue();
}

bool VarsModificationScheduler::isLate(const Change& change) const {
    return m_nextTries.contains(change.variable) && !UserDataService::instance().isKept(change.variable);
}

bool VarsModificationScheduler::isPlay(const Change& change) const {
    return m_isPlayed && change.delay < shortestToKeep && !isLate(change);
}

bool VarsModificationScheduler::isWaiting(const Change& change) const {
    const auto next = m_nextTries.find(change.variable);
    return next != m_nextTries.end() && !isPlay(change) && stage::Clock::monotonic() < next->second;
}

void VarsModificationScheduler::changeWhatIsDue(int64_t waited) {
    putDatesRight(waited);
    const int64_t now = m_clock->now();
    m_isChanging = true;
    m_plannedAnew.clear();
    std::multimap<int64_t, Change> kept;  // by date
    for (Change change : m_storage->all()) {
        if (change.due > now || isWaiting(change) || m_plannedAnew.contains(change.variable)) continue;
        if (isPlay(change)) {  // one a frame, so that an endless series never blocks it
            change.pass();
            m_storage->put(change);  // before the script runs: it may schedule the same variable anew
            setVariable(change);
        } else {
            kept.emplace(change.due, change);
        }
    }
    if (!kept.empty()) changeWhatIsKept(std::move(kept), now);
    m_isChanging = false;
    waitForNext();
}

// What is kept is lent to the variables while the scripts run, as pages will load it. What the scripts set is kept and
// stays; the rest is taken back.
void VarsModificationScheduler::changeWhatIsKept(std::multimap<int64_t, Change> changes, int64_t now) {
    UserDataService& userData = UserDataService::instance();
    auto kept = allThatIsKept();
    auto lent = m_variables.setBy([&] {
        std::erase_if(kept, [&](const auto& entry) {
            const auto& [name, value] = entry;
            const auto* variable = m_variables.find(name);
            if (variable && m_isPlayed && variable->text != value) return true;  // the page may keep it later
            m_variables.setVar(name, value, true);
            return false;
        });
    });

    std::set<std::string> changed;
    for (int i = 0; i < mostChanges && !changes.empty(); ++i) {
        auto next = changes.extract(changes.begin());
        Change& change = next.mapped();
        if (m_plannedAnew.contains(change.variable)) continue;  // or called off, by an earlier script
        bool worked = false;
        const auto earlier = m_variables.setBy([&] { worked = !isLate(change) && setVariable(change); });
        if (!kept.contains(change.variable))
            worked = keepForFirstPage(change, earlier, worked);
        else if (worked)  // where the next script may look for it
            userData.put(change.variable, m_variables.getStringVar(change.variable));
        if (worked) {
            change.pass();
            changed.insert(change.variable);
        } else {
            m_nextTries[change.variable] =
                stage::Clock::monotonic() + double(std::min(change.delay, longestUntilNextTry));
        }
        next.key() = change.due;
        if (worked && change.repeats > 0 && change.due <= now) {
            changes.insert(std::move(next));
            continue;
        }
        if (worked) m_nextTries.erase(change.variable);
        if (!m_plannedAnew.contains(change.variable)) m_storage->put(change);
    }
    for (const auto& [date, change] : changes) {
        if (changed.contains(change.variable))
            m_nextTries.erase(change.variable);  // endless: of a page's play
        m_storage->put(change);
    }

    for (const auto& [name, value] : kept)
        if (const std::string set = m_variables.getStringVar(name); set != value || changed.contains(name)) {
            userData.put(name, set);
            lent.erase(name);
        }
    m_variables.takeBack(lent);
    if (!changed.empty()) userData.save();
}

// Until a page has loaded the variable, each start begins without it. What the first such page will find goes on from
// start to start: a script that counts on the variable runs once more for it, and leaves no other trace. So does one
// that has failed, as there is no variable yet; what else it sets counts then, unless it is late. False: it has failed
// for that page, too.
bool VarsModificationScheduler::keepForFirstPage(const Change& change, const CVarsContainer::Before& earlier,
                                                 bool worked) {
    UserDataService& userData = UserDataService::instance();
    const std::string& name = change.variable;
    if (userData.isKept(name)) return worked;
    const auto orZero = [](const std::string& text) { return text.empty() ? "0" : text; };
    const std::string given = orZero(userData.get(name, UserDataService::firstGifts));
    std::string gift = m_variables.getStringVar(name);
    const auto set = earlier.find(name);
    const std::string was = set == earlier.end() ? gift : set->second.value_or("");
    if (!worked || (given != orZero(was) && hasWord(change.script, name))) {
        const bool counts = !worked && !isLate(change);
        if (counts) m_variables.takeBack(earlier);
        auto trial = m_variables.setBy([&] {
            m_variables.setVar(name, given, true);
            worked |= setVariable(change);
            gift = m_variables.getStringVar(name);
        });
        if (counts) std::erase_if(trial, [&](const auto& entry) { return entry.first != name; });
        m_variables.takeBack(trial);
    }
    if (worked && !gift.empty()) userData.put(name, gift, UserDataService::firstGifts);
    return worked;
}

// A script that answers nothing clears a text, and leaves all else as it is.
bool VarsModificationScheduler::setVariable(const Change& change) {
    std::string value;
    if (m_scripts.evaluate(change.script, value) != 0) return false;
    const auto* variable = m_variables.find(change.variable);
    if (!value.empty() || (variable && !variable->isNumber)) m_variables.setVar(change.variable, value, true);
    return true;
}

// None waits longer than its delay: the plan may come from a clock that was ahead. If the clock is behind instead, the
// plan holds again once the clock is right.
void VarsModificationScheduler::putDatesRight(int64_t waited) {
    for (Change change : m_storage->all()) {
        const int64_t latest = m_clock->now() - waited + change.delay;
        change.due = change.planned <= latest ? change.planned : std::min(change.due, latest);
        m_storage->put(change);
    }
}

void VarsModificationScheduler::waitForNext() {
    putDatesRight();
    const auto changes = m_storage->all();
    int64_t wait = longestWait;
    for (const Change& change : changes) {
        const double left = isWaiting(change) ? m_nextTries.at(change.variable) - stage::Clock::monotonic()
                                              : double(change.due - m_clock->now());
        wait = static_cast<int64_t>(std::clamp(std::ceil(left), 0., double(wait)));
    }
    if (changes.empty() || !m_isPlayed) return m_timer->stop();
    m_timer->start(static_cast<double>(wait), [this, wait] { changeWhatIsDue(wait); });
}

}  // namespace WUX
