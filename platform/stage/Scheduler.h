#pragma once

#include <functional>
#include <limits>
#include <string>

#include "Counted.h"

namespace stage {

// Calls objects back after a time. Targets are never retained: a call ends with its target. Timers ignore
// the stage; only pausing or clean-up stops them.
class Scheduler {
public:
    static constexpr unsigned forever = std::numeric_limits<unsigned>::max();
    struct When {
        float interval = 0;         // 0 = every frame
        unsigned repeat = forever;  // calls after the first
        float delay = 0;            // before the first call; 0 = one interval
        bool paused = false;
    };

    // The callback gets the time since its last call. Scheduling what is already pending keeps the pending
    // call and its delay; only the interval is replaced.
    template <class T>
    void schedule(T* target, void (T::*method)(float), When when);
    void schedule(Counted* target, const std::string& key, std::function<void(float)> callback, When when);

    template <class T>
    void unschedule(T* target, void (T::*method)(float));
    void unschedule(Counted* target, const std::string& key);
    template <class T>
    bool isScheduled(T* target, void (T::*method)(float)) const;
    bool isScheduled(Counted* target, const std::string& key) const;

    // The virtual `Node::update` each frame, lower priority first.
    void scheduleUpdate(class Node* target, int priority = 0, bool paused = false);
    void unscheduleUpdate(class Node* target);

    void unscheduleAll(Counted* target);
    void pause(Counted* target);
    void resume(Counted* target);

    void step(float seconds);  // called by the engine
};

// Fires once after n seconds, unless it is destroyed before.
class Timer {
public:
    Timer() = default;
    Timer(float seconds, std::function<void()> callback);
    Timer(Timer&&) noexcept;
    Timer& operator=(Timer&&) noexcept;
    ~Timer();
    bool pending() const;
    void cancel();

private:
    Ptr<Counted> m_target;
};

}  // namespace stage
