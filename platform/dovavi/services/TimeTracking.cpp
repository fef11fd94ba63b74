/*
 * Journals the start, the sessions and the moves to and from the background, and logs how long
 * page turns take. The state is static and unguarded.
 */
#include "TimeTracking.h"

#include <optional>

#include "Clock.h"
#include "Journal.h"

namespace WUX {

namespace {
double background = 0;
bool away = false;
std::optional<double> transition;

void note(const char* moment) { stage::Journal::add("app", moment); }
}  // namespace

void TimeTracking::recordApplicationStart() {
    note("start");
    away = false;  // the book before may have been closed in the background
}
void TimeTracking::recordSessionStart() { note("session"); }

void TimeTracking::recordBackground() {
    note("background");
    background = stage::Clock::now();
    away = true;
}

void TimeTracking::recordForeground() {
    // The time of leaving is kept, so getBackgroundTime() still answers after the return.
    note("foreground");
    away = false;
}

std::string TimeTracking::getBackgroundTime() { return stage::text(background); }
bool TimeTracking::inBackground() { return away; }

// A second start without a stop measures anew from here.
void CSceneTransitionTimer::start() { transition = stage::Clock::monotonic(); }

void CSceneTransitionTimer::stop() {
    if (transition) stage::log(4, "QZ", "page turn: %.3f s", stage::Clock::monotonic() - *transition);
    // Cleared, so that another stop() logs nothing.
    transition.reset();
}

}  // namespace WUX
