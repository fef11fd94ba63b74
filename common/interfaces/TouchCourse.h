#pragma once

#include <cmath>

#include "Director.h"
#include "Values.h"

// How a touch went, for what goes on by itself after it, like a list that was thrown. Window points, and
// seconds of the run.
class TouchCourse {
public:
    void begin(stage::Point point) {
        *this = {};
        m_start = m_now = m_rest = point;
        m_began = m_restsSince = stage::Director::get().moment();
    }
    void moveTo(stage::Point point) {
        const stage::Point step = point - m_now, way = point - m_start;
        m_now = point;
        ++m_moves;
        const double now = stage::Director::get().moment();
        if (keepsItsSpeed(step.x, way.x)) m_lastMoveX = now;
        if (keepsItsSpeed(step.y, way.y)) m_lastMoveY = now;
        const float tremble = stage::Director::get().winSize().height / 150;
        if (point.distance(m_rest) > tremble) m_rest = point, m_restsSince = now;
    }
    void end(stage::Point point) {
        m_now = point;
        m_ended = stage::Director::get().moment();
    }

    stage::Point getStartTouchPoint() const { return m_start; }
    stage::Point getEndTouchPoint() const { return m_now; }
    double getTouchStartTime() const { return m_began; }
    double getTouchEndTime() const { return m_ended; }
    // When the finger last moved along an axis without slowing down there; 0 = it never moved.
    double getLastMoveTimeX() const { return m_lastMoveX; }
    double getLastMoveTimeY() const { return m_lastMoveY; }
    double restsSince() const { return m_restsSince; }  // it may tremble meanwhile

private:
    // At least two fifths of the average step.
    bool keepsItsSpeed(float step, float way) const {
        return std::abs(step) * static_cast<float>(m_moves) >= 0.4f * std::abs(way);
    }

    stage::Point m_start, m_now, m_rest;
    double m_began = 0, m_ended = 0, m_lastMoveX = 0, m_lastMoveY = 0, m_restsSince = 0;
    int m_moves = 0;
};
