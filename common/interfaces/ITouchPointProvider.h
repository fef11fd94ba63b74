#pragma once

#include <cstdint>
#include <vector>

#include "Touch.h"

// The touch in progress, in window points. Layers write it as fingers move; actions and objects read it.
class ITouchPointProvider {
public:
    bool getTouchPoint(stage::Point& point) const {  // false, and nothing written, without a touch
        if (m_isTouching) point = m_touchPoint;
        return m_isTouching;
    }
    stage::Point getTouchBeganPoint() const { return m_began; }
    stage::Point getTouchMovedPoint() const { return m_moved; }
    stage::Point getTouchEndedPoint() const { return m_ended; }
    void setTouchPoint(stage::Point point) {
        m_touchPoint = point;
        m_isTouching = true;
    }
    void setTouchBeganPoint(stage::Point point) { m_began = point; }
    void setTouchMovedPoint(stage::Point point) { m_moved = point; }
    void setTouchEndedPoint(stage::Point point) { m_ended = point; }
    void clearTouchPoint() { m_isTouching = false; }

    bool isMoving() const { return m_isMoving; }
    void setMoving(bool moving) { m_isMoving = moving; }

    const std::vector<stage::Point>& movePoints() const { return m_movePoints; }  // since they were cleared
    void setMovePoint(stage::Point point) { m_movePoints.push_back(point); }
    void clearMovePoints() { m_movePoints.clear(); }

    // The finger that was heard last; null before the first touch. It goes on telling where it is, whatever
    // others do meanwhile.
    stage::Touch* getTouch() const { return m_touch.get(); }
    void setTouch(stage::Touch* touch) { m_touch = touch; }

    uint64_t getTouchSessionID() const { return m_session; }  // another one for each touch
    void startNewTouchSession() { ++m_session; }

private:
    stage::Point m_touchPoint, m_began, m_moved, m_ended;
    std::vector<stage::Point> m_movePoints;
    stage::Ptr<stage::Touch> m_touch;
    uint64_t m_session = 0;
    bool m_isTouching = false, m_isMoving = false;
};
