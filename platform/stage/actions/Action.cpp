/*
 * Holds the time-keeping that actions share. A step moves the time on, turns it into a progress
 * for update and answers the seconds left over. Stopping also takes an action out of the manager,
 * if it runs there itself and not as a part.
 */
#include "Action.h"

#include <algorithm>
#include <cmath>

#include "ActionManager.h"
#include "Clock.h"
#include "Director.h"

namespace stage {

// m_stopped is left alone: ActionManager::run and Group::ready clear it, so a part stopped while
// it waits stays stopped.
void Action::start(Node* node) {
    m_target = node;
    m_done = false;
}

void Action::stop() {
    m_stopped = true;
    if (m_entry >= 0) Director::get().actions().remove(this);
}

float Action::underway(double progress) {
    // A double just below 1 can round to 1 as a float, which would announce the end too early.
    const auto result = static_cast<float>(progress);
    return result == 1 ? std::nextafter(1.f, 0.f) : result;
}

double InstantAction::step(double seconds) {
    if (!stopped()) update(1);
    return seconds;
}

void IntervalAction::start(Node* node) {
    Action::start(node);
    m_elapsed = 0;
}

double IntervalAction::pass(double seconds) {
    m_elapsed += seconds;
    const double length = duration();
    // At 2.25 of 2 seconds, 0.25 are left. A negative rest would read as goesOn, hence the max.
    return reached(m_elapsed, length) ? std::max(m_elapsed - length, 0.0) : goesOn;
}

double IntervalAction::step(double seconds) {
    const double left = pass(seconds);
    if (!stopped()) update(left >= 0 ? 1 : underway(m_elapsed / duration()));
    return left;
}

}  // namespace stage
