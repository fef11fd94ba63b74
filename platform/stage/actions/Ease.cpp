/*
 * Bends the progress of a group and hands the result to its one member. A curve number holds two
 * choices: divided by 3 it picks a family in `curves`, and the remainder picks in, out or in-out,
 * so `curves` must keep the order of the constants in the header.
 */
#include "Ease.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "Journal.h"

namespace stage {

namespace {

// Four parabolas of one steepness, measured in steps of 1/2.75. For t = 0.5 the second applies:
// `way` is 0.5 − 1.5/2.75 = −0.045, and the result about 0.766.
double bounceOut(double t) {
    constexpr struct {
        double until, centre, height;
    } bounces[] = {{1, 0, 0}, {2, 1.5, 0.75}, {2.5, 2.25, 0.9375}, {2.75, 2.625, 0.984375}};
    const auto* bounce = bounces;
    while (bounce != std::end(bounces) - 1 && t >= bounce->until / 2.75) ++bounce;
    const double way = t - bounce->centre / 2.75;
    return 7.5625 * way * way + bounce->height;
}

// The halves "in"; the others follow from them.
using Half = double (*)(double t, double parameter);
constexpr Half curves[] = {
    [](double t, double rate) { return std::pow(t, rate); },
    [](double t, double) { return t > 0 ? std::exp2(10 * (t - 1)) : 0; },
    [](double t, double) { return 1 - std::cos(t * M_PI / 2); },
    [](double t, double p) { return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - p / 4) * 2 * M_PI / p); },
    [](double t, double) { return 1 - bounceOut(1 - t); },
    [](double t, double) { return t * t * (2.70158 * t - 1.70158); },
};

}  // namespace

// The sign is tested apart because −1 / 3 is 0 and would pass as the first family.
bool Ease::knows(int curve) { return curve >= 0 && curve / 3 < std::ssize(curves); }

bool Ease::init(Action* inner, int curve, double parameter) {
    if (!knows(curve)) {
        log(6, "stage", "there is no ease %d", curve);
        return false;
    }
    Group::init({inner});
    m_curve = curve;
    // The elastic curves divide by their period, so zero or less becomes 0.3 there.
    m_parameter = parameter > 0 ? parameter : curve <= inOut ? 0 : 0.3;
    return true;
}

double Ease::at(double progress, int curve, double parameter) {
    const double t = std::clamp(progress, 0.0, 1.0);  // an outer ease may overshoot
    const Half half = curves[curve / 3];
    // The rate curve goes out by the inverse rate and isn't mirrored: with rate 2, 0.25 gives 0.5,
    // where the mirror would give 0.4375.
    if (curve == out) return half(t, 1 / parameter);
    switch (curve % 3) {
        case 0:
            return half(t, parameter);
        case 1:
            return 1 - half(1 - t, parameter);
        default:
            return t < 0.5 ? half(2 * t, parameter) / 2 : 1 - half(2 - 2 * t, parameter) / 2;
    }
}

void Ease::update(float progress) {
    if (!m_members.empty()) bring(m_members[0], at(progress, m_curve, m_parameter), progress == 1);
}

}  // namespace stage
