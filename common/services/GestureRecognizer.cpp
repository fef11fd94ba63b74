/*
 * Passes the engine's pinch, pan, rotate and tap reports on to the registered listeners, the
 * newest first. listen() and stop() keep the list and have enable() set the engine to match it. A
 * started report lets start() decide whether the gesture runs; each() delivers only while it runs,
 * and the ended or cancelled report clears the flag. So a change that comes without an accepted
 * start is dropped.
 */
#include "GestureRecognizer.h"

#include <algorithm>

#include "Analytics.h"
#include "CurrentPage.h"
#include "Director.h"
#include "Dispatcher.h"
#include "FindLayers.h"
#include "GestureListener.h"

using stage::Point;

namespace qzServices {

GestureRecognizer& GestureRecognizer::Instance() {
    static GestureRecognizer* const recognizer = new GestureRecognizer;  // listeners may die at the very end
    return *recognizer;
}

void GestureRecognizer::listen(GestureListener& listener, Gesture gesture, int minTouches, bool swipes) {
    // Goes in at the front, because enable() takes the first entry it finds for a gesture as the
    // newest.
    m_listeners.insert(m_listeners.begin(), {&listener, gesture, minTouches, swipes});
    stage::Director::get().dispatcher().gestures().setSink(this);
    enable(gesture);
}

void GestureRecognizer::stop(GestureListener& listener) {
    if (m_fingerOwner == &listener) m_fingerOwner = nullptr;  // it won't hear where the finger lifts
    // Nothing erased means the listener was unknown, and the engine and the flag stay as they are.
    if (!std::erase_if(m_listeners, [&](const Listener& known) { return known.listener == &listener; }))
        return;
    // An older listener's wish applies again: if the newest pan listener wanted 2 touches and the
    // one before it 1, pan now starts with 1. A gesture without listeners is switched off.
    for (const Gesture gesture : {pinch, tap, pan, rotate}) enable(gesture);
    GestureListener::m_gestureStarted = false;  // nobody else would hear of the end
}

// As the newest listener wants it.
void GestureRecognizer::enable(Gesture gesture) {
    stage::Gestures& engine = stage::Director::get().dispatcher().gestures();
    const auto newest = std::find_if(m_listeners.begin(), m_listeners.end(),
                                     [&](const Listener& known) { return known.gesture == gesture; });
    if (newest == m_listeners.end())
        engine.disable(gesture);
    else if (gesture == pan)
        engine.enable(pan, newest->minTouches, 5);
    else
        engine.enable(gesture);
}

// Listeners come and go while they are told.
template <class Call>
void GestureRecognizer::each(Gesture gesture, const Call& call) {
    if (!m_running[gesture]) return;
    // The loop runs over a copy, so a call may change the list. The search in the live list skips
    // a listener that has stopped meanwhile; it compares pointers and doesn't follow them, as that
    // listener may be gone. One that is added meanwhile hears the next report.
    const std::vector<Listener> all = m_listeners;
    for (const Listener& one : all)
        if (one.gesture == gesture &&
            std::any_of(m_listeners.begin(), m_listeners.end(), [&](const Listener& known) {
                return known.listener == one.listener && known.gesture == gesture;
            }))
            call(one);
}

// Stores the answer as well as returning it: a gesture refused here stays silent until its next
// start, even if the finger's owner lets go midway.
bool GestureRecognizer::start(Gesture gesture) { return m_running[gesture] = !m_fingerOwner; }

void GestureRecognizer::pinchStarted() {
    if (start(pinch)) each(pinch, [](const Listener& one) { one.listener->pinchGestureStarted(); });
}
void GestureRecognizer::pinched(float scale, Point centre) {
    each(pinch, [&](const Listener& one) { one.listener->onPinch(scale, centre); });
}
void GestureRecognizer::panStarted() {
    if (start(pan)) each(pan, [](const Listener& one) { one.listener->panGestureStarted(); });
}
void GestureRecognizer::panned(Point way) {
    each(pan, [&](const Listener& one) { one.listener->onPan(way); });
}
void GestureRecognizer::swiped(Point speed, Point from, Point to) {
    // A swipe counts as part of a pan, so it is delivered only before the pan's flag is cleared.
    each(pan, [&](const Listener& one) {
        if (one.swipes) one.listener->onSwipe(speed, from, to);
    });
}
void GestureRecognizer::rotateStarted() {
    if (!start(rotate)) return;
    WUX::Analytics::logEvent(false, "QZ_Gesture detected",
                             {{"QZ_Type", "QZ_Pinch"},
                              {"QZ_Scene Name", CCreativeStructHelper::getFlurrySceneName(
                                                    CCreativeStructHelper::getCurrentScene())}});
    each(rotate, [](const Listener& one) { one.listener->rotateGestureStarted(); });
}
void GestureRecognizer::rotated(float radians) {
    each(rotate, [&](const Listener& one) { one.listener->onRotation(radians); });
}
void GestureRecognizer::tapped() {
    m_running[tap] = true;  // also while an object follows the finger
    each(tap, [](const Listener& one) { one.listener->onTap(); });
}
void GestureRecognizer::gestureEnded(Gesture gesture) {
    // The listeners come first, since each() does nothing once the flag is cleared.
    each(gesture, [&](const Listener& one) { one.listener->gestureEnded(gesture); });
    m_running[gesture] = false;
}
void GestureRecognizer::gestureCancelled(Gesture gesture) {
    each(gesture, [&](const Listener& one) { one.listener->gestureCancelled(gesture); });
    m_running[gesture] = false;
}

}  // namespace qzServices
