/*
 * Counts a level's seconds down and tells observers when the whole second changes, when an event
 * is due and when time is up. The duration must be set on the model before the clock is made, as
 * `init` takes it over once. `start` puts the clock on the scheduler, whose steps drive `update`.
 */
#include "GameClock.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "Director.h"
#include "Numbers.h"
#include "Scheduler.h"

namespace Qz2dCommon {

namespace {
constexpr double clockSlack = 1e-3;  // more than the frames of a level add in rounding

// 3.0005 seconds left count as 3, not 4. The upper bound keeps the conversion within the range of
// an int.
int wholeSeconds(double left) { return int(std::min(std::ceil(left - clockSlack), 1e9)); }
}  // namespace

void GameClockModel::init(const stage::Dictionary* level) {
    const stage::Dictionary* events = level ? level->dictionaryForKey("gameEvents") : nullptr;
    if (!events) return;
    for (const auto& [name, value] : *events) {
        const auto* event = dynamic_cast<const stage::Dictionary*>(value.get());
        std::istringstream times(event ? event->stringForKey("secondsLeft") : "");
        for (std::string time; std::getline(times, time, ',');)
            if (double seconds = 0; stage::leadingNumber(time, seconds)) m_events.push_back({seconds, name});
    }
    // Most seconds left first, so `m_nextEvent` only ever moves forward. Events of the same time
    // keep the dictionary's order.
    std::ranges::stable_sort(m_events, std::greater(), &Event::secondsLeft);
}

bool GameClock::init(GameClockModel* model) {
    if (!model) return false;
    m_model = model;
    addTime(model->m_duration);
    m_told = wholeSeconds(m_left);
    return true;
}

void GameClock::start() {
    if (!std::exchange(m_runs, true)) stage::Director::get().scheduler().scheduleUpdate(this);
}

void GameClock::stop() {
    if (std::exchange(m_runs, false)) stage::Director::get().scheduler().unscheduleUpdate(this);
}

void GameClock::addTime(double seconds) { m_left = std::max(m_left + seconds, 0.); }

void GameClock::setSpeed(double factor, double seconds) {
    m_speed = factor;
    m_speedLasts = std::max(seconds, 0.);
}

void GameClock::tell(const auto& what) {
    // Goes through a copy, since an observer may unregister itself or others. Those that are gone
    // by their turn are skipped, and so is everyone once the clock is stopped.
    for (GameClockObserver* observer : std::vector(m_observers))
        if (m_runs && std::ranges::count(m_observers, observer)) what(*observer);
}

void GameClock::update(float seconds) {
    // An observer may drop the last reference to the clock in the middle of this step.
    const stage::Ptr<GameClock> alive = this;
    const double hurried = std::min<double>(seconds, m_speedLasts);
    m_speedLasts -= hurried;
    // With a step of 0.1, speed 3 and 0.04 seconds of it remaining, 0.1 + 0.04 * 2 = 0.18 seconds
    // go by.
    addTime(-(seconds + hurried * (m_speed - 1)));

    if (const int left = wholeSeconds(m_left); std::exchange(m_told, left) != left)
        tell([&](GameClockObserver& observer) { observer.notifyTimeIsChanged(left); });
    const auto& events = m_model->m_events;
    // One long step can pass several events. The index moves on before the observers are told, so
    // time added later doesn't repeat an event.
    while (m_runs && m_nextEvent < events.size() && m_left - clockSlack <= events[m_nextEvent].secondsLeft) {
        const std::string& name = events[m_nextEvent++].name;
        tell([&](GameClockObserver& observer) { observer.notifyEvent(name); });
    }
    if (m_left > clockSlack) return;
    tell([](GameClockObserver& observer) { observer.notiftyTimeIsOver(); });
    stop();
}

}  // namespace Qz2dCommon
