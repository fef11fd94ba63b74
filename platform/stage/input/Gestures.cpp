/*
 * Turns finger changes into taps, pans, swipes, pinches and rotations and reports them to a sink.
 * `step` goes through the queued changes: moves are only noted, and `followMoves` judges them
 * together before a finger comes or goes and once at the end. Each gesture has a running flag, set
 * by `start` and cleared by `end`, so the end of a gesture is told only after its start. When the
 * number of fingers changes, `regroup` takes new reference values, so that nothing leaps.
 */
#include "Gestures.h"

#include <algorithm>
#include <cmath>

#include "Director.h"
#include "Dispatcher.h"
#include "View.h"

namespace stage {

namespace {
constexpr float slack = 10;           // points that a finger may move before it means something
constexpr double tapSeconds = 0.5;    // from the first finger down to the last one up
constexpr double pauseSeconds = 0.4;  // between the taps of a double tap
constexpr double pathSeconds = 0.1;   // over which the speed of a swipe is taken
constexpr float slowest = 50;         // swipe, in points per second
}  // namespace

template <class... Values, class... Given>
void Gestures::tell(void (GestureSink::*report)(Values...), Given... values) {
    const Ptr<GestureSink> sink = m_sink.get();
    if (sink) (sink.get()->*report)(values...);
}

// What the two numbers mean depends on the gesture: for a pan the fewest and the most fingers, for
// a tap the taps needed and the fingers of each.
void Gestures::enable(Gesture gesture, int first, int second) {
    Kind& kind = m_kinds[gesture];
    kind.enabled = true;
    kind.first = first;
    kind.second = second;
}

void Gestures::disable(Gesture gesture) {
    m_kinds[gesture].enabled = false;
    end(gesture);
}

Rect Gestures::activeRect() const {
    const Size frame = Director::get().view().frameSize();
    return m_active.value_or(Rect{0, 0, frame.width, frame.height});
}

void Gestures::start(Gesture gesture, void (GestureSink::*report)()) {
    m_kinds[gesture].running = true;
    tell(report);
}

void Gestures::end(Gesture gesture, void (GestureSink::*report)(Gesture)) {
    if (std::exchange(m_kinds[gesture].running, false)) tell(report, gesture);
}

// The area is in points of the frame, so the view point goes through the world to get there. An
// empty area takes no finger.
bool Gestures::inside(Point viewPoint) const {
    const View& view = Director::get().view();
    const Point world = view.toWorld(viewPoint);
    const Rect area = activeRect();
    return area.width > 0 && area.height > 0 &&
           area.contains(view.toFrame({world.x, world.y, 0, 0}).origin());
}

void Gestures::step() {
    for (const Change& change : std::exchange(m_changes, {})) {
        const auto finger = std::find_if(m_fingers.begin(), m_fingers.end(),
                                         [&](const Finger& f) { return f.id == change.finger; });
        if (change.phase == TouchEvent::began) {
            followMoves();
            fingerDown(change);
        } else if (finger == m_fingers.end()) {
            continue;  // began elsewhere
        } else if (change.phase == TouchEvent::moved) {
            finger->now = change.point;
            m_moved = true;
        } else {
            followMoves();
            fingerGone(change);
        }
    }
    followMoves();
    for (const Made& made : std::exchange(m_made, {})) make(made);
}

void Gestures::make(const Made& made) {
    const Kind& kind = m_kinds[made.gesture];
    if (!kind.enabled || kind.running || !inside(made.point)) return;
    if (made.gesture == GestureSink::rotate) {
        start(made.gesture, &GestureSink::rotateStarted);
        tell(&GestureSink::rotated, made.amount);
    } else if (made.amount > 0) {
        start(made.gesture, &GestureSink::pinchStarted);
        // In small steps, as fingers do it: whoever follows them doesn't believe in leaps.
        const float steps = std::ceil(std::abs(std::log(made.amount)) / std::log(1.1f));
        // Each value is the scale since the start: an amount of 2 gives ceil(0.693 / 0.095) = 8
        // steps, the last of which reports 2 itself.
        for (float i = 1; i <= steps; ++i)
            tell(&GestureSink::pinched, std::pow(made.amount, i / steps),
                 Director::get().view().toWorld(made.point));
    }
    end(made.gesture);
}

Point Gestures::middle() const {
    Point sum;
    for (const Finger& finger : m_fingers) sum += finger.now;
    return m_fingers.empty() ? sum : sum / static_cast<float>(m_fingers.size());
}

void Gestures::fingerDown(const Change& change) {
    if (!inside(change.point)) return;
    const Point before = middle();
    m_fingers.push_back({change.finger, change.point, change.point});
    if (m_fingers.size() == 1) {
        m_firstDown = Director::get().moment();
        m_mostFingers = 0;
        m_panStart = change.point;
    } else {
        // The middle jumps when a finger joins; the start moves along, so the pan doesn't jump.
        // With one finger at 0 and a second at 100, both move by 50.
        m_panStart += middle() - before;
    }
    m_mostFingers = std::max(m_mostFingers, static_cast<int>(m_fingers.size()));
    regroup();
}

void Gestures::fingerGone(const Change& change) {
    const Kind& pan = m_kinds[GestureSink::pan];
    const bool lifted = change.phase == TouchEvent::ended;
    if (!lifted)
        for (const Gesture gesture : {GestureSink::pinch, GestureSink::pan, GestureSink::rotate})
            end(gesture, &GestureSink::gestureCancelled);
    // Comes before the finger is taken out, while `m_path` still has the samples for a swipe:
    // `regroup` clears them. With a least number of 1, lifting one of two fingers lets the pan go
    // on.
    if (static_cast<int>(m_fingers.size()) <= std::max(pan.first, 1)) endPan(lifted);
    const Point before = middle();
    std::erase_if(m_fingers, [&](const Finger& finger) { return finger.id == change.finger; });
    m_panStart += middle() - before;
    regroup();

    if (!lifted) m_mostFingers = 0;
    const Kind& tap = m_kinds[GestureSink::tap];
    if (!m_fingers.empty() || !tap.enabled) return;
    const double now = Director::get().moment();
    // 0 fingers stands for a touch that moved too far or was cancelled, and never equals the
    // wanted number, which is at least 1.
    if (m_mostFingers != std::max(tap.second, 1) || now - m_firstDown > tapSeconds) {
        m_taps = 0;
        return;
    }
    // The pause runs from the last lift to the new touch: up at 1.0 and down at 1.3 counts on,
    // down at 1.5 starts again with 1.
    m_taps = m_firstDown - m_lastTap > pauseSeconds ? 1 : m_taps + 1;
    m_lastTap = now;
    if (m_taps < tap.first) return;
    m_taps = 0;
    start(GestureSink::tap, &GestureSink::tapped);
    end(GestureSink::tap);
}

// The number of fingers has changed.
void Gestures::regroup() {
    m_path.clear();
    const Kind& pan = m_kinds[GestureSink::pan];
    if (static_cast<int>(m_fingers.size()) > std::max(pan.first, pan.second)) endPan(false);
    end(GestureSink::pinch);
    end(GestureSink::rotate);
    if (m_fingers.size() != 2) return;
    const Point line = m_fingers[1].now - m_fingers[0].now;
    m_distance = line.length();
    m_angle = std::atan2(line.y, line.x);
    m_turned = 0;
}

void Gestures::followMoves() {
    for (const Finger& finger : m_fingers)
        if (finger.now.distance(finger.start) > slack) m_mostFingers = 0;
    if (m_moved) followTwo();
    // Runs without a move too, so that old samples fall out of the path: a finger that rests
    // before it is lifted makes no swipe.
    followPan();
    m_moved = false;
}

void Gestures::followTwo() {
    if (m_fingers.size() != 2) return;
    const Point line = m_fingers[1].now - m_fingers[0].now;
    const float distance = line.length(), angle = std::atan2(line.y, line.x);
    // Takes the short way round: from 3.1 to −3.1 the difference is −6.2, which becomes about
    // 0.08.
    const float turn = std::remainder(angle - m_angle, 2 * static_cast<float>(M_PI));
    m_angle = angle;
    m_turned += turn;
    const Kind &pinch = m_kinds[GestureSink::pinch], &rotate = m_kinds[GestureSink::rotate];
    if (pinch.running && distance > 0 && m_distance > 0) {
        tell(&GestureSink::pinched, distance / m_distance, Director::get().view().toWorld(middle()));
    } else if (pinch.enabled && !pinch.running && std::abs(distance - m_distance) > slack) {
        // The scale counts from here, so the pinch begins near 1 and leaves out the way it took to
        // notice it.
        m_distance = distance;
        start(GestureSink::pinch, &GestureSink::pinchStarted);
    }
    // Before the start, half the distance times the angle is the way a finger went around the
    // middle: at 200 points apart, a turn of 0.05 gives 5 and is ignored, 0.2 gives 20 and starts
    // the rotation.
    if (rotate.running) {
        tell(&GestureSink::rotated, m_turned);
    } else if (rotate.enabled && std::abs(m_turned) * distance / 2 > slack) {
        m_turned = 0;
        start(GestureSink::rotate, &GestureSink::rotateStarted);
    }
}

void Gestures::followPan() {
    const Kind& pan = m_kinds[GestureSink::pan];
    const int fingers = static_cast<int>(m_fingers.size());
    if (!pan.enabled || fingers < std::max(pan.first, 1) || fingers > std::max(pan.first, pan.second)) return;
    const Point now = middle();
    const double time = Director::get().moment();
    std::erase_if(m_path, [&](const Sample& sample) { return time - sample.time > pathSeconds; });
    m_path.push_back({time, now});
    if (pan.running) {
        if (m_moved) tell(&GestureSink::panned, now - m_panStart);
    } else if (now.distance(m_panStart) > slack) {
        // The offset counts from here, so the first `panned` doesn't contain the slack.
        m_panStart = now;
        start(GestureSink::pan, &GestureSink::panStarted);
    }
}

void Gestures::endPan(bool lifted) {
    if (!m_kinds[GestureSink::pan].running) return;
    if (lifted && m_path.size() > 1) {
        // A way of 20 points in 0.1 seconds is 200 per second and makes a swipe; below 50 only the
        // end is told. Samples of the same moment give speed 0 instead of a division by zero.
        const Sample &first = m_path.front(), &last = m_path.back();
        const View& view = Director::get().view();
        const auto time = static_cast<float>(last.time - first.time);
        const Point speed = time > 0 ? (last.middle - first.middle) / time : Point();
        if (speed.length() >= slowest)
            tell(&GestureSink::swiped, speed, view.toWorld(m_panStart), view.toWorld(last.middle));
    }
    end(GestureSink::pan);
}

}  // namespace stage
