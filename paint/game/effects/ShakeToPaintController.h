#pragma once

#include <optional>

#include "Accelerometer.h"
#include "MuteController.h"
#include "Node.h"

// The fireworks tool: shakes and touches launch rockets, and each fills the area in which it bursts. Rockets
// that are in the air when it dies fill nothing.
class ShakeToPaintController : public virtual stage::Counted {
public:
    // Both must outlive it. The rockets fly in the view's parent.
    ShakeToPaintController(stage::Node& view, MuteController& sounds) : m_view(view), m_sounds(sounds) {}

    bool onAcceleration(const stage::Acceleration& sample);  // true when it counts as a shake
    void touchDetected(stage::Point target);

    // The hint: two hands shake a phone, and a voice tells what to do. It goes by itself.
    void showShakeToPaintPopup();
    void removeShakeToPaintPopup();

private:
    void fireVolley(int most, std::optional<stage::Point> target);
    void fireRocket(std::optional<stage::Point> target);
    void fillOnBlast(stage::Point where, stage::Color4 color);

    stage::Node& m_view;
    MuteController& m_sounds;
    WUX::GameScope m_launches;
    int m_rocketsInFlight = 0;  // with those that wait for their launch
    bool m_isShaking = false;
    int64_t m_lastShake = 0;  // in tenths of a second
    stage::Weak<stage::Node> m_hint;
    int m_hintSound = 0;
};
