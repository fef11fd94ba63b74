#pragma once

#include "Composites.h"

namespace stage {

// Plays an action along a curve.
class Ease : public Group {
public:
    // Content knows the curves by these numbers. The first three go by a rate, the elastic ones by a period;
    // those called "back" overshoot.
    static constexpr int in = 0, out = 1, inOut = 2;
    static constexpr int exponentialIn = 3, exponentialOut = 4, exponentialInOut = 5;
    static constexpr int sineIn = 6, sineOut = 7, sineInOut = 8;
    static constexpr int elasticIn = 9, elasticOut = 10, elasticInOut = 11;
    static constexpr int bounceIn = 12, bounceOut = 13, bounceInOut = 14;
    static constexpr int backIn = 15, backOut = 16, backInOut = 17;

    // The rate is 1 and the period 0.3 unless given. Null for an unknown curve.
    static Ease* create(Action* inner, int curve) { return createPooled<Ease>(inner, curve); }
    static Ease* create(Action* inner, int curve, double parameter) {
        return createPooled<Ease>(inner, curve, parameter);
    }
    bool init(Action* inner, int curve) { return init(inner, curve, curve <= inOut ? 1 : 0.3); }
    bool init(Action* inner, int curve, double parameter);

    void update(float progress) override;
    double duration() const override { return m_members.empty() ? 0 : m_members[0].action->duration(); }

    static bool knows(int curve);
    static double at(double progress, int curve, double parameter);  // of a curve that it knows

private:
    int m_curve = 0;
    double m_parameter = 1;
};

}  // namespace stage
