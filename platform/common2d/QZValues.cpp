/*
 * Clamps a value around an offset: 130 with half range 100 and offset 10 gives 110, cut 20.
 */
#include "QZValues.h"

#include <algorithm>

float Qz2dCommon::calculatePos(float value, float halfRange, float offset, float& cut) {
    const float range = std::max(0.f, halfRange);
    const float result = std::clamp(value, offset - range, offset + range);
    cut = value - result;
    return result;
}
