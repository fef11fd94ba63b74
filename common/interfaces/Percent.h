#pragma once

#include "Director.h"

// Content gives places in percent of the window, the engine in points.

inline stage::Point toPoints(float x, float y) {
    const stage::Size window = stage::Director::get().winSize();
    return {x / 100 * window.width, y / 100 * window.height};
}

inline stage::Point toPercent(stage::Point point) {
    const stage::Size window = stage::Director::get().winSize();
    return {point.x * 100 / window.width, point.y * 100 / window.height};
}
