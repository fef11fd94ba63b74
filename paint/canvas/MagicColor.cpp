/*
 * Makes a changing colour from three channels kept from 0 to 1: leap draws them anew, and drift
 * moves them on by remembered steps.
 */
#include "MagicColor.h"

#include <algorithm>
#include <cmath>

#include "Random.h"

using namespace stage;

Color4 MagicColor::leap() {
    for (float& channel : m_color) channel = float(Random::below(256)) / 255;
    return bytes();
}

Color4 MagicColor::drift() {
    // About one call in five draws new steps, each from -0.05 to 0.05.
    if (Random::below(5) == 0)
        for (float& step : m_step) step = float(Random::below(101) - 50) / 1000;
    float sum = 0;
    for (size_t i = 0; i < 3; ++i) sum += m_color[i] = std::clamp(m_color[i] + m_step[i], 0.f, 1.f);
    // A sum of 0.4 makes every step positive, and 2.6 makes every step negative.
    if (sum < 0.5f || sum > 2.5f)
        for (float& step : m_step) step = std::copysign(step, 1.5f - sum);
    return bytes();
}

Color4 MagicColor::bytes() const {
    return {uint8_t(m_color[0] * 255), uint8_t(m_color[1] * 255), uint8_t(m_color[2] * 255), 255};
}
