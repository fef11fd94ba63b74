#pragma once

#include "Values.h"

namespace stage {

// How particles come, fly and fade. The names are those of particle files. Each particle draws its own
// values: up to `variance` more or less than `value`.
struct ParticleSettings {
    struct Varying {
        float value = 0, variance = 0;
    };
    struct VaryingColor {
        Color4F value, variance{0, 0, 0, 0};
    };

    int totalCount = 250;    // at the same time
    float duration = -1;     // seconds until no new ones come; −1 = for ever
    float emissionRate = 0;  // per second; 0 = as many as keep `totalCount` alive
    Varying life{1};         // seconds
    Varying speed{};
    Varying angle{};  // of flight, in degrees: 0 = right, 90 = up
    Point gravity{};
    Varying radialAccel{};      // away from the source
    Varying tangentialAccel{};  // around it, counter-clockwise
    Varying startSize{16}, endSize{16};
    Varying startSpin{}, endSpin{};  // how the picture is turned, in degrees, clockwise
    VaryingColor startColor{}, endColor{};
    Point positionVar{}, sourcePosition{};  // about the node's own position
    // What happens to flying particles when the node moves: free ones stay where they are, relative ones go
    // with its parent, grouped ones with the node.
    enum PositionType { free, relative, grouped } positionType = free;
    Blend blend{};
    bool removeWhenFinished = false;

    bool additive() const { return blend.destination == 1; }
    void setAdditive(bool on) { blend = on ? Blend{770, 1} : Blend{}; }

    // Page content counts colours from 0 to 255.
    void setStartColor255(Color4F color) { startColor.value = from255(color); }
    void setStartColorVar255(Color4F color) { startColor.variance = from255(color); }
    void setEndColor255(Color4F color) { endColor.value = from255(color); }
    void setEndColorVar255(Color4F color) { endColor.variance = from255(color); }

private:
    static Color4F from255(Color4F c) { return {c.r / 255, c.g / 255, c.b / 255, c.a / 255}; }
};

}  // namespace stage
