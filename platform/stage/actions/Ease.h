#pragma once

#include "Composites.h"

namespace stage {

// Plays an action along a curve, by content's numbers:
//
//     in  out  in-out
//      0    1       2   by a rate
//      3    4       5   exponential
//      6    7       8   sine
//      9   10      11   elastic, by a period
//     12   13      14   bounce
//     15   16      17   back: overshoots
class Ease : public Group {
public:
    // The rate is 1 and the period 0.3 unless given. Null for an unknown curve.
    static Ease* create(Action* inner, int curve) { return createPooled<Ease>(inner, curve); }
    static Ease* create(Action* inner, int curve, double parameter) {
        return createPooled<Ease>(inner, curve, parameter);
    }
    bool init(Action* inner, int curve) { return init(inner, curve, curve < 3 ? 1 : 0.3); }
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
