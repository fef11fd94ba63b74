/*
 * Gives the time of day and a running time, both from the computer or, after `startAt`, from a
 * virtual clock that moves on only through `advance`. The functions share this state under one
 * mutex, and `followComputer` returns to the computer's time.
 */
#include "Clock.h"

#include <chrono>
#include <cmath>
#include <mutex>
#include <optional>

namespace stage {

namespace {
struct Virtual {
    double start, passed;
};
std::mutex clockMutex;  // workers read the time for their log lines
std::optional<Virtual> virtualTime;
double ahead = 0;  // of the computer's clock

template <class C>
double seconds() {
    return std::chrono::duration<double>(C::now().time_since_epoch()).count();
}
const double runStart = seconds<std::chrono::steady_clock>();
}  // namespace

double Clock::now() {
    std::lock_guard lock(clockMutex);
    return virtualTime ? virtualTime->start + virtualTime->passed
                       : seconds<std::chrono::system_clock>() + ahead;
}

double Clock::monotonic() {
    std::lock_guard lock(clockMutex);
    return virtualTime ? virtualTime->passed : seconds<std::chrono::steady_clock>() - runStart;
}

std::tm Clock::localTime() {
    // Rounds down before 1970 too: −0.5 becomes −1, where a plain cast gives 0. `now` takes the
    // lock itself, so it must not be held here.
    const auto time = static_cast<std::time_t>(std::floor(now()));
    std::tm result{};
    localtime_r(&time, &result);
    return result;
}

void Clock::startAt(double secondsSince1970) {
    std::lock_guard lock(clockMutex);
    // The passed time begins at 0, so `monotonic` restarts as well.
    virtualTime = Virtual{secondsSince1970, 0};
}

void Clock::advance(double step) {
    std::lock_guard lock(clockMutex);
    if (virtualTime) virtualTime->passed += step;
}

bool Clock::standsStill() {
    std::lock_guard lock(clockMutex);
    return virtualTime.has_value();
}

void Clock::followComputer(std::optional<double> secondsSince1970) {
    std::lock_guard lock(clockMutex);
    virtualTime.reset();
    // If 1000 is set at computer time 400, `ahead` is 600, and ten seconds later `now` gives 1010.
    ahead = secondsSince1970 ? *secondsSince1970 - seconds<std::chrono::system_clock>() : 0;
}

}  // namespace stage
