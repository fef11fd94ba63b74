/*
 * Keeps a list of calls, each with the time it is due on a clock that `beginFrame` moves on.
 * `step` then goes through the list by priority and calls what is due. Ending a call only marks
 * it; `step` removes marked calls after its loop, so callbacks can change the schedule while the
 * list is being walked.
 */
#include "Scheduler.h"

#include <algorithm>

#include "Clock.h"
#include "Director.h"

namespace stage {

void Scheduler::add(Counted* target, const std::string& key, int64_t priority,
                    std::function<void(float)> callback, When when) {
    const double interval = std::max(0.0, when.interval);
    if (Call* pending = find(target, key)) {
        // The due time stays; the new interval counts from the next call on. The new callback,
        // priority and repeat count are ignored.
        pending->interval = interval;
        return;
    }
    // With delay 2 and interval 0.5 the first call is due after 2 s, later ones every 0.5 s. The
    // first callback gets the whole delay as its time.
    const double due = m_now + (when.delay > 0 ? when.delay : interval);
    m_calls.push_back(std::make_unique<Call>(Call{target, Life(target), key, priority, std::move(callback),
                                                  interval, due, m_now, when.repeat, when.paused, m_frame}));
    m_sorted = false;
}

Scheduler::Call* Scheduler::find(Counted* target, const std::string& key) const {
    // The address alone isn't enough: a new object may lie where a dead target was, so the call's
    // `life` must be alive too.
    for (const auto& call : m_calls)
        if (call->target == target && !call->ended && call->life.alive() && call->key == key)
            return call.get();
    return nullptr;
}

void Scheduler::unschedule(Counted* target, const std::string& key) {
    if (Call* call = find(target, key)) call->ended = true;
}

void Scheduler::unscheduleAll(Counted* target) {
    for (const auto& call : m_calls)
        if (call->target == target) call->ended = true;
}

void Scheduler::setPaused(Counted* target, bool paused) {
    for (const auto& call : m_calls)
        if (call->target == target) call->paused = paused;
}

void Scheduler::beginFrame(double seconds) {
    m_seconds = seconds;
    m_now += seconds;
    ++m_frame;
}

void Scheduler::step() {
    // Stable, so that calls of equal priority keep the order in which they were scheduled.
    if (!m_sorted)
        std::stable_sort(m_calls.begin(), m_calls.end(),
                         [](const auto& a, const auto& b) { return a->priority < b->priority; });
    // Set before the callbacks run, since an `add` in one of them must be able to clear it again.
    m_sorted = true;

    // Calls added by callbacks lie beyond this count and wait. They may move the vector's storage,
    // but not the `Call` objects, which are allocated one by one.
    const size_t count = m_calls.size();
    for (size_t i = 0; i < count; ++i) {
        Call& call = *m_calls[i];
        if (call.ended || !call.life.alive() || call.frame == m_frame) continue;
        if (call.paused) {
            // Both times move along with the clock, so a pause neither uses up the waiting time
            // nor shows in the time passed.
            call.due += m_seconds;
            call.last += m_seconds;
            continue;
        }
        if (!reached(m_now, call.due)) continue;
        const double passed = m_now - call.last;
        call.last = m_now;
        // Counted from the due time to keep the rhythm: interval 0.1, due at 1.0 and called at
        // 1.05, next at 1.1. Called as late as 1.3, it is due at 1.3, so missed calls aren't made
        // up in a burst.
        call.due = std::max(call.due + call.interval, m_now);
        // Settled before the callback, which can then schedule the same key afresh. A repeat of 2
        // gives three calls: 2, 1, 0 left.
        if (call.left == 0)
            call.ended = true;
        else if (call.left != forever)
            --call.left;
        // Holds the target until its callback has returned, even if the callback releases it.
        const Ptr<Counted> alive = call.target;
        call.callback(static_cast<float>(passed));
    }
    std::erase_if(m_calls, [](const auto& call) { return call->ended || !call->life.alive(); });
}

size_t Scheduler::pending() const {
    return std::ranges::count_if(m_calls,
                                 [](const auto& call) { return !call->ended && call->life.alive(); });
}

// The target is an empty object that only the timer owns: the call moves along with the `Timer`
// and ends when it is destroyed or cancelled.
Timer::Timer(double seconds, std::function<void()> callback) : m_target(make<Counted>()) {
    Director::get().scheduler().schedule(m_target.get(), "timer",
                                         [callback = std::move(callback)](float) { callback(); },
                                         {.repeat = 0, .delay = seconds});
}

bool Timer::pending() const {
    return m_target && Director::get().scheduler().isScheduled(m_target.get(), "timer");
}

}  // namespace stage
