/*
 * Stands between the engine, which knows one sink, and a list of listeners with one entry for each
 * gesture they want. Whenever that list changes, enable() switches the gesture in the engine or in
 * the Java activity, and limitArea() works out where gestures may begin. A gesture that starts is
 * marked as running, its reports go through each() to those still listed, and its end clears the
 * mark. While an object follows the finger, start() leaves the mark unset, and all of that pinch,
 * pan or turn goes unheard.
 */
#include "GestureRecognizer.h"

#include <algorithm>

#include "Analytics.h"
#include "Call.h"
#include "CurrentPage.h"
#include "Director.h"
#include "Dispatcher.h"
#include "FindLayers.h"
#include "GestureListener.h"
#include "QzLayer.h"
#include "Triggers.h"
#include "VMService.h"
#include "View.h"
#include "qzLog.h"

using stage::GestureSink;
using stage::Point;

namespace qzServices {

namespace {
// The gesture is the index, so the table has to keep the order of the enumeration: pinch, tap,
// pan, rotate.
int flagOf(GestureSink::Gesture gesture) {
    constexpr int flags[]{valueOf(CGesturesData, "pinch"), valueOf(CGesturesData, "tap"),
                          valueOf(CGesturesData, "pan"), valueOf(CGesturesData, "rotate")};
    return flags[gesture];
}
// All bits are set, so every flag matches it.
constexpr int allGestures = -1;

// Then its activity decides what is recognised, and where.
bool hasJavaSide() { return WUX::VMService::instance().getEnv(); }
}  // namespace

GestureRecognizer& GestureRecognizer::Instance() {
    static GestureRecognizer* const recognizer = new GestureRecognizer;  // listeners may die at the very end
    return *recognizer;
}

// No earlier entry is looked for: a listener that is entered twice for a gesture is told twice.
// The entry has to be in the list before enable() and limitArea() run, since both read their
// settings from it.
void GestureRecognizer::listen(GestureListener& listener, Gesture gesture, int minTouches, bool swipes) {
    m_listeners.insert(m_listeners.begin(), {&listener, gesture, minTouches, swipes});
    stage::Director::get().dispatcher().gestures().setSink(this);
    enable(gesture);
    limitArea();
}

// Gestures that the listener already hears are passed over and keep the settings they were entered
// with, so a repeated call adds nothing.
void GestureRecognizer::listen(GestureListener& listener, const QzLayer& layer, int gestures) {
    for (const Gesture gesture : {pan, tap, rotate, pinch})
        if (gestures & flagOf(gesture) && !hears(listener, flagOf(gesture)))
            listen(listener, gesture, layer.panMinTouch.getInt(), layer.enableScrollPan.getBool());
}

void GestureRecognizer::stop(GestureListener& listener) {
    if (m_fingerOwner == &listener) m_fingerOwner = nullptr;  // it won't hear where the finger lifts
    stop(listener, allGestures);
}

void GestureRecognizer::stop(GestureListener& listener, int gestures) {
    for (const Gesture gesture : {pan, tap, rotate, pinch}) {
        // Gestures that it doesn't hear cost no call to the engine, so a listener that never
        // listened can be stopped as well.
        if (!(gestures & flagOf(gesture)) || !hears(listener, flagOf(gesture))) continue;
        std::erase_if(m_listeners, [&](const Listener& known) {
            return known.listener == &listener && known.gesture == gesture;
        });
        if (m_running[gesture]) GestureListener::m_gestureStarted = false;  // it won't hear of the end
        // The entry is gone by now, so the next newest listener sets the number of fingers, or the
        // gesture is switched off when none is left.
        enable(gesture);
        limitArea();
    }
}

// One of the named gestures is enough. Only addresses are compared; nothing is read from the
// listener itself.
bool GestureRecognizer::hears(const GestureListener& listener, int gestures) const {
    return std::any_of(m_listeners.begin(), m_listeners.end(), [&](const Listener& known) {
        return known.listener == &listener && gestures & flagOf(known.gesture);
    });
}

// As the newest listener wants it.
void GestureRecognizer::enable(Gesture gesture) {
    stage::Gestures& engine = stage::Director::get().dispatcher().gestures();
    // The list is newest first, so the first match is the newest listener. For a pan its number of
    // fingers holds for all: after one that wants 2 comes one that wants 1, and 1 is enough until
    // that one stops.
    const auto newest = std::find_if(m_listeners.begin(), m_listeners.end(),
                                     [&](const Listener& known) { return known.gesture == gesture; });
    constexpr const char* switches[]{"setPinchGestureEnabled", "setTapGestureEnabled", "setPanGestureEnabled",
                                     "setRotationGestureEnabled"};
    const bool on = newest != m_listeners.end();
    // The switch for pans has a signature of its own, with the number of fingers. When pans are
    // switched off, 1 is passed to fill that place.
    if (hasJavaSide() && gesture == pan)
        java::call("EngineActivity", switches[pan], "(ZI)V", on, on ? newest->minTouches : 1);
    else if (hasJavaSide())
        java::call("EngineActivity", switches[gesture], "(Z)V", on);
    else if (!on)
        engine.disable(gesture);
    else if (gesture == pan)
        engine.enable(pan, newest->minTouches, 5);
    else
        engine.enable(gesture);
}

void GestureRecognizer::setActiveRect(const void* owner, const stage::Rect& area) {
    // An owner has one claim at most. Claiming again replaces the old area and also makes it the
    // newest, which puts it before the claims of others.
    restoreActiveRect(owner);
    m_areas.emplace_back(owner, area);
    limitArea();
}

void GestureRecognizer::restoreActiveRect(const void* owner) {
    // The area is worked out again only if something was really given back.
    if (std::erase_if(m_areas, [&](const auto& claim) { return claim.first == owner; })) limitArea();
}

void GestureRecognizer::limitArea() {
    stage::Director& director = stage::Director::get();
    if (!director.hasView()) return;  // pages may outlive the window
    // The whole frame is the fallback. The newest claim goes before it, and without claims the
    // layer of the newest listener, if it has one. That layer's record holds percentages: 10 in a
    // frame 1080 wide becomes 108.
    const stage::Size frame = director.view().frameSize();
    stage::Rect area{0, 0, frame.width, frame.height};
    if (!m_areas.empty())
        area = m_areas.back().second;
    else if (const QzLayer* layer =
                 m_listeners.empty() ? nullptr : m_listeners[0].listener->getGestureLayer())
        area = {layer->gesturesActiveAreaX.getFloat() / 100 * frame.width,
                layer->gesturesActiveAreaY.getFloat() / 100 * frame.height,
                layer->gesturesActiveAreaWidth.getFloat() / 100 * frame.width,
                layer->gesturesActiveAreaHeight.getFloat() / 100 * frame.height};
    qzLog(4, "QZ", "Gestures active area is - x:%.2f, y:%.2f, width:%.2f, height:%.2f", double(area.x),
          double(area.y), double(area.width), double(area.height));
    if (hasJavaSide())
        java::call("EngineActivity", "setActiveRect", "(FFFF)V", area.x, area.y, area.width, area.height);
    else
        director.dispatcher().gestures().setActiveRect(area);
}

// Listeners come and go while they are told.
template <class Call>
void GestureRecognizer::each(Gesture gesture, const Call& call) {
    if (!m_running[gesture]) return;
    // The loop runs over a copy, so the list may change inside a call. Whoever was removed
    // meanwhile is skipped by hears(), and whoever was added waits for the next report.
    const std::vector<Listener> all = m_listeners;
    for (const Listener& one : all)
        if (one.gesture == gesture && hears(*one.listener, flagOf(gesture))) call(one);
}

// The result is kept as well as returned. A gesture that begins while a finger owner is set stays
// unheard to its end, even if the owner is cleared halfway.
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
// Swipes belong to pans: they reach listeners to pans that asked for them, and only while the pan
// still counts as running. One that came after its end would reach nobody.
void GestureRecognizer::swiped(Point speed, Point from, Point to) {
    qzPrint("onSwipe()");
    each(pan, [&](const Listener& one) {
        if (one.swipes) one.listener->onSwipe(speed, from, to);
    });
}
void GestureRecognizer::rotateStarted() {
    // A turn that nobody may hear isn't logged either.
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
    // A tap has no report of its start, so the mark that each() asks for is set here.
    m_running[tap] = true;  // also while an object follows the finger
    each(tap, [](const Listener& one) { one.listener->onTap(); });
}
void GestureRecognizer::gestureEnded(Gesture gesture) {
    // The listeners are told before the mark is cleared, because each() passes nothing on for a
    // gesture that isn't running.
    each(gesture, [&](const Listener& one) { one.listener->gestureEnded(gesture); });
    m_running[gesture] = false;
}
void GestureRecognizer::gestureCancelled(Gesture gesture) {
    each(gesture, [&](const Listener& one) { one.listener->gestureCancelled(gesture); });
    m_running[gesture] = false;
}

}  // namespace qzServices
