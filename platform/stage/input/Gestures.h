#pragma once

#include <optional>
#include <vector>

#include "Touch.h"

namespace stage {

// Hears what two fingers, or one that moves, do together. Every gesture ends with `gestureEnded`, or with
// `gestureCancelled` when the system took its fingers away.
class GestureSink : public virtual Counted {
public:
    enum Gesture { pinch, tap, pan, rotate };  // content's numbers

    virtual void pinchStarted() {}
    virtual void pinched(float /*scale since the start*/, Point /*centre, in window points*/) {}
    virtual void panStarted() {}
    virtual void panned(Point /*way since the start, y down*/) {}
    // A finger that lifts while it moves; between the last pan and its end. The speed is in points per
    // second, y down, the places are window points.
    virtual void swiped(Point /*speed*/, Point /*from*/, Point /*to*/) {}
    virtual void rotateStarted() {}
    virtual void rotated(float /*radians since the start, clockwise*/) {}
    virtual void tapped() {}
    virtual void gestureEnded(Gesture) {}
    virtual void gestureCancelled(Gesture gesture) { gestureEnded(gesture); }
};

// Recognises gestures from the fingers that also make touches, side by side with them: a finger's own touch
// is always heard before what it means for a gesture.
class Gestures {
public:
    using Gesture = GestureSink::Gesture;

    // A pan takes the fewest and the most fingers; a tap how many taps, and with how many fingers.
    void enable(Gesture gesture, int first = 1, int second = 1);
    void disable(Gesture gesture);
    bool enabled(Gesture gesture) const { return m_kinds[gesture].enabled; }
    // Where gestures must start, in frame pixels from the lower left; size 0 = nowhere. At first everywhere.
    void setActiveRect(const Rect& pixels) { m_active = pixels; }
    Rect activeRect() const;
    void setSink(GestureSink* sink) { m_sink = sink; }  // isn't kept alive

    // A whole gesture at once, for the mouse wheel and scripted input.
    void makePinch(Point viewPoint, float scale) { m_made.push_back({GestureSink::pinch, viewPoint, scale}); }
    void makeRotation(Point viewPoint, float radians) {
        m_made.push_back({GestureSink::rotate, viewPoint, radians});
    }

    // --- For the dispatcher: what happened to fingers, then once per frame, after all touches
    void finger(int id, int phase, Point viewPoint) { m_changes.push_back({id, phase, viewPoint}); }
    void step();

private:
    struct Kind {
        bool enabled = false, running = false;
        int first = 1, second = 1;
    };
    struct Change {
        int finger, phase;
        Point point;
    };
    struct Made {
        Gesture gesture;
        Point point;
        float amount;
    };
    struct Finger {
        int id;
        Point start, now;
    };
    struct Sample {
        double time;
        Point middle;
    };

    template <class... Values, class... Given>
    void tell(void (GestureSink::*report)(Values...), Given... values);
    void start(Gesture gesture, void (GestureSink::*report)());
    void end(Gesture gesture, void (GestureSink::*report)(Gesture) = &GestureSink::gestureEnded);
    bool inside(Point viewPoint) const;
    void make(const Made& made);
    void fingerDown(const Change& change);
    void fingerGone(const Change& change);
    void followMoves();
    void followTwo();
    void followPan();
    void regroup();
    void endPan(bool lifted);
    Point middle() const;

    Kind m_kinds[4];
    std::optional<Rect> m_active;
    Weak<GestureSink> m_sink;
    std::vector<Change> m_changes;
    std::vector<Made> m_made;
    std::vector<Finger> m_fingers;
    bool m_moved = false;  // since they were followed

    float m_distance = 0;             // of two fingers when the pinch began
    float m_angle = 0, m_turned = 0;  // of the line between them, and how far since
    Point m_panStart;                 // moves along when fingers come and go
    std::vector<Sample> m_path;       // of the last moment
    double m_firstDown = 0, m_lastTap = 0;
    int m_mostFingers = 0, m_taps = 0;  // 0 fingers: it was no tap
};

}  // namespace stage
