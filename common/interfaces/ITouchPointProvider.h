#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "Touch.h"

// The finger that matters now, in window points: the one that a layer hears, or the one that started what
// plays. Layers write it; actions and objects read it.
class ITouchPointProvider {
public:
    // Null before the first one. It goes on telling where it is, whatever others do meanwhile.
    stage::Touch* getTouch() const { return m_touch.get(); }
    void setTouch(stage::Touch* touch) { m_touch = touch; }

    bool getTouchPoint(stage::Point& point) const {  // false, and nothing written, without a touch
        if (m_isTouching) point = place();
        return m_isTouching;
    }
    void setTouchPoint(stage::Touch& touch) {  // it has begun or moved
        m_touch = &touch;
        m_isTouching = true;
    }
    void clearTouchPoint() {  // it has lifted
        m_isTouching = false;
        if (m_touch) m_fingers.erase(m_touch->id());
    }
    stage::Point getTouchBeganPoint() const { return m_touch ? m_touch->startLocation() : stage::Point{}; }
    stage::Point getTouchMovedPoint() const { return place(); }
    stage::Point getTouchEndedPoint() const { return place(); }

    const std::vector<stage::Point>& movePoints() { return finger().moves; }  // since they were cleared
    void setMovePoint(stage::Point point) { finger().moves.push_back(point); }
    void clearMovePoints() { finger().moves.clear(); }

    uint64_t getTouchSessionID() { return finger().session; }  // another one for each touch
    void startNewTouchSession() { finger().session = ++m_session; }

private:
    struct Finger {
        std::vector<stage::Point> moves;
        uint64_t session = 0;
    };
    Finger& finger() { return m_fingers[m_touch ? m_touch->id() : 0]; }
    stage::Point place() const { return m_touch ? m_touch->location() : stage::Point{}; }

    stage::Ptr<stage::Touch> m_touch;
    std::map<int, Finger> m_fingers;
    uint64_t m_session = 0;
    bool m_isTouching = false;
};
