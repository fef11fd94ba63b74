#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "Counted.h"

namespace stage {

// Calls objects back after a time, never inside `schedule` nor in the same frame. Targets are not retained: a
// call ends with its target. Timers ignore the stage; only pausing or clean-up stops them.
//
// A callback may unschedule itself or others, schedule itself again and release its target.
class Scheduler {
public:
    static constexpr unsigned forever = std::numeric_limits<unsigned>::max();
    struct When {
        double interval = 0;        // 0 = every frame
        unsigned repeat = forever;  // calls after the first
        double delay = 0;           // before the first call; 0 = one interval
        bool paused = false;
    };

    // The callback gets the time since its last call. Scheduling what is already pending keeps the pending
    // call and its delay; only the interval is replaced.
    template <class T, class C>
    void schedule(T* target, void (C::*method)(float), When when) {
        C* self = target;
        add(
            target, key(self, method), timers, [=](float seconds) { (self->*method)(seconds); }, when);
    }
    void schedule(Counted* target, const std::string& key, std::function<void(float)> callback, When when) {
        add(target, key, timers, std::move(callback), when);
    }

    template <class T, class C>
    void unschedule(T* target, void (C::*method)(float)) {
        unschedule(target, key<C>(target, method));
    }
    void unschedule(Counted* target, const std::string& key);
    template <class T, class C>
    bool isScheduled(T* target, void (C::*method)(float)) const {
        return isScheduled(target, key<C>(target, method));
    }
    bool isScheduled(Counted* target, const std::string& key) const { return find(target, key); }

    // `update(float)` of the target each frame, before all timers; lower priority first.
    template <class T>
    void scheduleUpdate(T* target, int priority = 0, bool paused = false) {
        add(target, updateKey, priority, [=](float seconds) { target->update(seconds); }, {.paused = paused});
    }
    void unscheduleUpdate(Counted* target) { unschedule(target, updateKey); }

    void unscheduleAll(Counted* target);
    void unscheduleAll() { m_calls.clear(); }  // not from inside a callback
    size_t pending() const;                    // calls of all targets
    void pause(Counted* target) { setPaused(target, true); }
    void resume(Counted* target) { setPaused(target, false); }

    // --- Called by the engine: the time moves on at the start of a frame, the calls come in their turn.
    void beginFrame(double seconds);
    void step();

private:
    static constexpr const char* updateKey = "update of each frame";
    static constexpr int64_t timers = std::numeric_limits<int64_t>::max();  // after every update
    struct Call {
        Counted* target;
        Life life;
        std::string key;
        int64_t priority;
        std::function<void(float)> callback;
        double interval, due, last;
        unsigned left;
        bool paused;
        uint64_t frame;  // in which it was scheduled
        bool ended = false;
    };

    // The same method of the same object gives the same key, whichever of its classes names it.
    template <class C>
    static std::string key(C* self, void (C::*method)(float)) {
        return std::string(reinterpret_cast<const char*>(&self), sizeof self) +
               std::string(reinterpret_cast<const char*>(&method), sizeof method);
    }
    void add(Counted* target, const std::string& key, int64_t priority, std::function<void(float)> callback,
             When when);
    Call* find(Counted* target, const std::string& key) const;
    void setPaused(Counted* target, bool paused);

    std::vector<std::unique_ptr<Call>> m_calls;
    bool m_sorted = true;  // by priority, then in order of scheduling
    double m_now = 0, m_seconds = 0;
    uint64_t m_frame = 0;
};

// Fires once after n seconds, unless it is destroyed before.
class Timer {
public:
    Timer() = default;
    Timer(double seconds, std::function<void()> callback);
    Timer(Timer&&) noexcept = default;
    Timer& operator=(Timer&&) noexcept = default;
    bool pending() const;
    void cancel() { m_target = nullptr; }

private:
    Ptr<Counted> m_target;
};

}  // namespace stage
