/*
 * Sends tilt samples to the listeners whose owners are alive, at most one per step, and only when
 * enabled and the interval has passed.
 */
#include "Accelerometer.h"

#include "Clock.h"

namespace stage {

void Accelerometer::listen(Counted* owner, Handler handler) {
    remove(owner);
    m_listeners.push_back({owner, std::move(handler)});
}

void Accelerometer::remove(const Counted* owner) {
    std::erase_if(m_listeners, [=](const Listener& each) { return !each.owner || each.owner == owner; });
}

void Accelerometer::step() {
    constexpr double strength = 3;
    constexpr int swing = 4;  // frames in one direction
    double push = 0;
    // Flips every 4 frames: 30 becomes 29, 29 / 4 = 7 is odd, so +3; from 27 on it is 6, so −3.
    // Runs down even while switched off.
    if (m_shakes > 0) push = --m_shakes / swing % 2 ? strength : -strength;
    const double now = Clock::monotonic();
    if (!m_enabled || !reached(now, m_next)) return;
    m_next = now + m_interval;
    const Acceleration sample{m_tilt.x + push, m_tilt.y, m_tilt.z + push, Clock::now()};
    for (const Listener& each : std::vector(m_listeners)) {  // they may come and go meanwhile
        const Ptr<Counted> alive = each.owner.get();
        if (alive) each.handler(sample);
    }
}

}  // namespace stage
