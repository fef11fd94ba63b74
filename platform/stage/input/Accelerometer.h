#pragma once

#include <functional>
#include <vector>

#include "Counted.h"
#include "Values.h"

namespace stage {

// What pulls at the device, in g: (0, −1, 0) when it stands upright. Time in seconds since 1970.
struct Acceleration {
    double x = 0, y = -1, z = 0, time = 0;
};

// Tells how the device is held, as long as it is switched on and somebody listens. On a desktop, keys and
// scripted input tilt it.
class Accelerometer {
public:
    using Handler = std::function<void(const Acceleration&)>;

    void setEnabled(bool on) { m_enabled = on; }
    bool enabled() const { return m_enabled; }
    void setInterval(double seconds) { m_interval = seconds; }  // between samples; 0 = every frame

    // One handler per owner; it ends with its owner.
    void listen(Counted* owner, Handler handler);
    void remove(const Counted* owner);

    void tilt(Vec3 g) { m_tilt = g; }  // until the next call
    void shake() { m_shakes = 30; }    // for half a second

    void step();  // once per frame, after all other input

private:
    struct Listener {
        Weak<Counted> owner;
        Handler handler;
    };
    std::vector<Listener> m_listeners;
    Vec3 m_tilt{0, -1, 0};
    double m_interval = 0, m_next = 0;
    int m_shakes = 0;  // frames that are left of it
    bool m_enabled = false;
};

}  // namespace stage
