#pragma once

#include "GestureRecognizer.h"
#include "Node.h"

class QzLayer;
class QzObject;

namespace qzServices {

// What fingers do to a node together: a pinch scales it, a pan drags it, a swipe flings it, and objects turn.
// A node that shows no object is a whole page or layer: it isn't turned, never shrinks below its own size,
// and goes on covering the window.
//
// It hears of what it listens to at the recogniser, until it dies.
class GestureListener {
public:
    using Gesture = GestureRecognizer::Gesture;
    static inline bool m_ignoreGestures = false;  // a drag of another kind is under way
    // A gesture that moves something is under way.
    static inline bool m_gestureStarted = false;

    GestureListener() = default;
    GestureListener(const GestureListener&) = delete;
    GestureListener& operator=(const GestureListener&) = delete;
    virtual ~GestureListener() { GestureRecognizer::Instance().stop(*this); }

    virtual stage::Node* getGestureNode() { return nullptr; }           // what moves
    virtual QzObject* getGestureObject() { return nullptr; }            // what it shows
    virtual const QzLayer* getGestureLayer() const { return nullptr; }  // tells how far a page may be moved

    virtual void pinchGestureStarted();
    virtual void onPinch(float scale, stage::Point focus);
    virtual void panGestureStarted();
    virtual void onPan(stage::Point way);  // y down, as in the engine
    virtual void onSwipe(stage::Point speed, stage::Point from, stage::Point to);
    virtual void rotateGestureStarted();
    virtual void onRotation(float radians);
    virtual void onTap() {}
    virtual void gestureEnded(Gesture) { m_gestureStarted = false; }
    virtual void gestureCancelled(Gesture gesture) { gestureEnded(gesture); }

    static constexpr const char* gestureTypeToString(Gesture gesture) {
        constexpr const char* names[]{"pinch", "tap", "pan", "rotate"};
        return names[gesture];
    }

protected:
    float m_maxScale = 5, m_minScale = 0.1f;  // both are never reached

private:
    stage::Node* start();
    stage::Point limited(const stage::Node& node, stage::Point position);

    stage::Point m_startScale{1, 1}, m_startPosition, m_lastWay;
    float m_startRotation = 0;
};

}  // namespace qzServices
