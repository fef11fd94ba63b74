/*
 * Leads numbers of a node from where they are to where they should be. `start` reads the node and
 * settles both ends; `update` compares the node with what it last held, shifts the ends by any
 * difference and writes the point between them. Derived classes supply `read` and `write`, and
 * some bend the path in `between` or move its beginning in `start`, after the base has filled
 * `m_from`.
 */
#include "Motions.h"

#include <algorithm>
#include <cmath>

#include "Node.h"
#include "ProgressTimer.h"

namespace stage {

// --- Change

void Change::set(double seconds, Way way, Numbers numbers) {
    init(seconds);
    m_way = way;
    m_set = numbers;
    m_to = relative() ? Numbers{} : numbers;
}

void Change::start(Node* node) {
    IntervalAction::start(node);
    m_from = m_last = m_to = read(*node);
    for (size_t i = 0; i < m_to.size(); ++i) {
        if (m_way == Way::to) m_to[i] = m_set[i];
        if (m_way == Way::by) m_to[i] += m_set[i];
        if (m_way == Way::times) m_to[i] *= m_set[i];
    }
}

Change::Numbers Change::between(double progress) const {
    Numbers result;
    for (size_t i = 0; i < result.size(); ++i) result[i] = m_from[i] + (m_to[i] - m_from[i]) * progress;
    return result;
}

void Change::update(float progress) {
    Node* node = target();
    if (!node || m_way == Way::none) return;
    const Numbers now = read(*node);
    for (size_t i = 0; i < now.size(); ++i) {
        // Say a move from 0 to 10 stood at 5 and someone added 2: `m_from` becomes 2, so at 0.6 a
        // `to` move writes 6.8, and a `by` move, whose end is now 12, writes 8.
        m_from[i] += now[i] - m_last[i];
        if (relative()) m_to[i] += now[i] - m_last[i];
    }
    write(*node, progress == 1 ? m_to : between(progress));
    // Read back because `write` may round, as opacity does to whole bytes; otherwise the rounding
    // would count as someone else's change.
    m_last = read(*node);
}

// --- Places

Change::Numbers MoveTo::read(const Node& node) const { return {node.position().x, node.position().y}; }
void MoveTo::write(Node& node, const Numbers& numbers) const { node.setPosition(point(numbers)); }

Change::Numbers JumpBy::between(double progress) const {
    Numbers result = Change::between(progress);
    // Two jumps of height 40 at progress 0.25 give hop 0.5, the peak, which adds 40; at 0.5 the
    // next hop begins at 0.
    const double hop = std::fmod(progress * m_jumps, 1.0);
    result[1] += 4 * m_height * hop * (1 - hop);
    return result;
}

Change::Numbers BezierTo::between(double t) const {
    const Numbers control1{m_control1.x, m_control1.y}, control2{m_control2.x, m_control2.y};
    const double u = 1 - t;
    Numbers result;
    for (size_t i = 0; i < result.size(); ++i) {
        // Both ends are absolute by now; only the control points of a relative curve still count
        // from the start.
        const double origin = relative() ? m_from[i] : 0;
        result[i] = u * u * u * m_from[i] + 3 * u * u * t * (origin + control1[i]) +
                    3 * u * t * t * (origin + control2[i]) + t * t * t * m_to[i];
    }
    return result;
}

// --- Scale and rotation

Change::Numbers ScaleTo::read(const Node& node) const { return {node.scaleX(), node.scaleY()}; }
void ScaleTo::write(Node& node, const Numbers& n) const {
    node.setScale(static_cast<float>(n[0]), static_cast<float>(n[1]));
}

ScaleBy* ScaleBy::reverse() const {
    return createPooled<ScaleBy>(duration(), 1 / m_factor[0], 1 / m_factor[1]);
}

void RotateTo::start(Node* node) {
    Change::start(node);
    // Shifts the start by whole turns, so the end stays exact: from 350 to 10 the remainder of
    // −340 is 20, and the turn runs from −10 to 10.
    if (!relative()) m_from[0] = m_to[0] - std::remainder(m_to[0] - m_from[0], 360);
}

Change::Numbers RotateTo::read(const Node& node) const { return {node.rotation()}; }
void RotateTo::write(Node& node, const Numbers& n) const { node.setRotation(static_cast<float>(n[0])); }

// --- Looks

static uint8_t byte(double number) {
    // Clamped before the cast, since an ease may overshoot: 259 would become 3 otherwise.
    return static_cast<uint8_t>(std::lround(std::clamp(number, 0.0, 255.0)));
}

void FadeTo::start(Node* node) {
    Change::start(node);
    // `m_last` keeps the node's real opacity, so `update` doesn't take this jump for someone
    // else's change.
    if (m_start) m_from[0] = *m_start;
}

Change::Numbers FadeTo::read(const Node& node) const { return {double(node.opacity())}; }
void FadeTo::write(Node& node, const Numbers& n) const { node.setOpacity(byte(n[0])); }

Change::Numbers TintTo::read(const Node& node) const {
    const Color3 color = node.color();
    return {double(color.r), double(color.g), double(color.b)};
}
void TintTo::write(Node& node, const Numbers& n) const { node.setColor(color(n)); }
Color3 TintTo::color(const Numbers& n) { return {byte(n[0]), byte(n[1]), byte(n[2])}; }

Change::Numbers ProgressTo::read(const Node& node) const {
    const auto* timer = dynamic_cast<const ProgressTimer*>(&node);
    return {timer ? timer->percentage() : 0};
}
void ProgressTo::write(Node& node, const Numbers& n) const {
    if (auto* timer = dynamic_cast<ProgressTimer*>(&node)) timer->setPercentage(static_cast<float>(n[0]));
}

void ProgressFromTo::start(Node* node) {
    ProgressTo::start(node);
    m_from[0] = m_start;
}

}  // namespace stage
