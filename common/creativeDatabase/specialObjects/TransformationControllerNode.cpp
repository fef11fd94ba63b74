/*
 * Draws a ring of lines in a square node centred on a picture. The flags that hold and letGo set
 * decide in draw between dashes, arrows and nothing. After letGo a timer takes the mark away, and
 * a new hold cancels that timer. The drawing helpers work around (0, 0), so draw first moves the
 * origin to the middle of the square.
 */
#include "TransformationControllerNode.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Director.h"
#include "Primitives.h"
#include "Renderer.h"
#include "Scheduler.h"

using namespace stage;

namespace {
constexpr const char* markTimer = "mark";
constexpr int jiggleSteps = 30;  // of half a degree each

// Angles are in degrees, and the circle lies around (0, 0).
Point onCircle(float radius, float angle) {
    return Point{radius, 0}.turned({}, angle * std::numbers::pi_v<float> / 180);
}

// Builds the arc from chords of 4 degrees and adds the end on its own, since the steps may miss
// it: a dash of 14 degrees gets points at 0, 4, 8, 12 and 14.
void qzDrawArc(float radius, float from, float to) {
    constexpr float piece = 4;
    std::vector<Point> points;
    for (float angle = from; angle < to; angle += piece) points.push_back(onCircle(radius, angle));
    points.push_back(onCircle(radius, to));
    primitives::polygon(points, false);
}

// It opens in the direction of the angle.
void qzDrawArrowhead(Point tip, float length, float width, float angle) {
    const Point base = tip + onCircle(length, angle), side = onCircle(width / 2, angle + 90);
    primitives::polygon({base + side, tip, base - side}, false);
}

void drawDashedCircle(float radius) {
    // Dashes of 14 degrees and gaps of 10 make 24, which goes into the full circle 15 times, so
    // the last gap is as wide as the others.
    for (float from = -90; from < 270; from += 24) qzDrawArc(radius, from, from + 14);
}

void drawArrows(float radius, float turn) {
    for (const float start : {-90.f, 30.f, 150.f}) {
        const float from = start + turn, to = from + 110;
        qzDrawArc(radius, from, to);
        // Each head opens back along its arc, at right angles to the radius, so the two tips point
        // away from each other.
        qzDrawArrowhead(onCircle(radius, from), 0.18f * radius, 0.34f * radius, from + 90);
        qzDrawArrowhead(onCircle(radius, to), 0.18f * radius, 0.34f * radius, to - 90);
    }
}
}  // namespace

void TransformationControllerNode::init(Size picture, float lineWidth, Color4F color, float selectionTime) {
    // A picture of 300 by 400 gives a side of 500, and so a radius of 250, the distance from its
    // centre to a corner.
    const float diagonal = std::hypot(picture.width, picture.height);
    setContentSize({diagonal, diagonal});
    setAnchor({0.5f, 0.5f});
    setPosition(picture.width / 2, picture.height / 2);
    // Clamped first, because converting a float outside the range of the byte is undefined. The
    // fraction is dropped: 0.5 becomes 127.
    const auto byte = [](float part) { return static_cast<uint8_t>(std::clamp(part, 0.f, 1.f) * 255); };
    m_lineColor = {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
    m_lineWidth = lineWidth;
    m_selectionTime = selectionTime;
}

void TransformationControllerNode::hold(bool dragging) {
    m_isSelected = true;
    m_isDragging = dragging;
    // A timer left from an earlier letGo would clear the mark in the middle of this hold.
    Director::get().scheduler().unschedule(this, markTimer);
}

void TransformationControllerNode::letGo() {
    m_isDragging = false;
    if (m_selectionTime > 0)
        Director::get().scheduler().schedule(this, markTimer, [this](float) { clearSelectedFlag(); },
                                             {.interval = m_selectionTime, .repeat = 0});
}

void TransformationControllerNode::draw(Renderer& renderer, const Affine& transform, unsigned) {
    if (!m_isSelected) return;
    const float radius = contentSize().width / 2;
    // Swings up and back: frame 0 gives 0 degrees, frame 30 gives 15, frame 59 gives 0.5, and then
    // it starts over.
    const float turn = 0.5f * float(jiggleSteps - std::abs(m_jiggleFrame - jiggleSteps));
    // Counts drawn frames, not seconds, and stands still during a drag, so the arrows go on from
    // where they were.
    if (!m_isDragging) m_jiggleFrame = (m_jiggleFrame + 1) % (2 * jiggleSteps);
    // The callback takes copies of the values, not the node, so later changes to the node don't
    // alter what was queued.
    renderer.custom(globalZ(), [=, matrix = Mat4(transform * Affine{.tx = radius, .ty = radius}),
                                color = m_lineColor, width = m_lineWidth, dragging = m_isDragging] {
        Director& director = Director::get();
        director.pushMatrix();
        director.loadMatrix(matrix);
        primitives::drawColor(color);
        primitives::lineWidth(width);
        if (dragging)
            drawDashedCircle(radius);
        else
            drawArrows(radius, turn);
        primitives::drawColor({});
        director.popMatrix();
    });
}
