/*
 * Runs the scheduler's callback on a `stage::Timer`: `start` puts a new one in the former's place,
 * `stop` cancels it.
 */
#pragma once

#include "Scheduler.h"
#include "VarsModificationScheduler.h"

namespace WUX {

class EngineSchedulerAdapter : public TimerInterface {
public:
    void start(double seconds, std::function<void()> callback) override {
        m_timer = stage::Timer(seconds, std::move(callback));
    }
    void stop() override { m_timer.cancel(); }

private:
    stage::Timer m_timer;
};

}  // namespace WUX
