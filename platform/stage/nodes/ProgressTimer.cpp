/*
 * Draws part of a sprite's picture as triangles. Either bar or clock describes the visible part as
 * a fan in fractions of the size, and draw maps its points both to the scene and to the texture.
 * The sprite itself is never visited; it lends its texture, texture part and blending.
 */
#include "ProgressTimer.h"

#include <algorithm>
#include <cmath>

#include "Renderer.h"

namespace stage {

bool ProgressTimer::init(Sprite* sprite) {
    m_sprite = sprite;
    if (sprite) {
        setContentSize(sprite->contentSize());
        setColor(sprite->color());
        setOpacity(sprite->opacity());
    }
    return init();
}

void ProgressTimer::setPercentage(float percentage) {
    // A NaN fails the comparison and becomes 0.
    m_percentage = percentage > 0 ? std::min(percentage, 100.f) : 0;
}

ProgressTimer::Shape ProgressTimer::bar() const {
    const float part = m_percentage / 100;
    // With rate (1, 0) at 25 % the bar is 0.25 wide and 1 high; a midpoint of 0.5 puts it between
    // 0.375 and 0.625.
    const Point length{1 - m_rate.x * (1 - part), 1 - m_rate.y * (1 - part)};
    const Point low{m_midpoint.x * (1 - length.x), m_midpoint.y * (1 - length.y)};
    const Point high = low + length;
    return {{low, {high.x, low.y}, high, {low.x, high.y}}, 4};
}

ProgressTimer::Shape ProgressTimer::clock() const {
    constexpr float circle = 2 * static_cast<float>(M_PI);
    const float side = m_reverse ? -1 : 1, sweep = m_percentage / 100 * circle;
    const Size size = contentSize();
    const Point middle{std::clamp(m_midpoint.x, 0.f, 1.f), std::clamp(m_midpoint.y, 0.f, 1.f)};

    // Where the hand meets the edge.
    const auto edge = [&](float angle) -> Point {
        const Point hand{side * std::sin(angle) / size.width, std::cos(angle) / size.height};
        const auto reach = [](float from, float way) {
            return way > 0 ? (1 - from) / way : way < 0 ? -from / way : INFINITY;
        };
        // The nearer border stops the hand. A direction without movement has infinite reach, so
        // the other one decides.
        return middle + hand * std::min(reach(middle.x, hand.x), reach(middle.y, hand.y));
    };
    Shape shape{{middle, edge(0)}, 2};
    const Point right{side > 0 ? 1.f : 0.f, 0}, left{1 - right.x, 0}, up{0, 1};
    // At most seven points result: the middle, the start, four corners and the end of the hand.
    for (const Point corner : {right + up, right, left, left + up}) {  // as the hand passes them
        const Point way = corner - middle;
        const float angle = std::atan2(side * way.x * size.width, way.y * size.height);
        // atan2 is negative on the left half, so a full circle is added: in a square, the last
        // corner goes from -45 to 315 degrees.
        if ((angle < 0 ? angle + circle : angle) < sweep) shape.points[shape.count++] = corner;
    }
    shape.points[shape.count++] = edge(sweep);
    return shape;
}

void ProgressTimer::draw(Renderer& renderer, const Affine& transform, unsigned) {
    const Size size = contentSize();
    if (!m_sprite || !m_sprite->texture() || m_percentage <= 0 || size.width <= 0 || size.height <= 0) return;
    const Shape shape = m_type == Type::bar ? bar() : clock();
    const Rect part = m_sprite->texturePart();
    const Color4 tint = premultiplied(color(), shownOpacity());
    const auto corner = [&](Point at) -> Vertex {
        const Point place = transform * Point{at.x * size.width, at.y * size.height};
        // Heights count upwards but texture rows downwards, hence 1 - at.y.
        return {place.x, place.y, 0, part.x + part.width * at.x, part.y + part.height * (1 - at.y), tint};
    };
    Vertex triangles[3 * (std::size(shape.points) - 2)];
    size_t count = 0;
    for (int i = 2; i < shape.count; ++i)
        for (const int point : {0, i - 1, i}) triangles[count++] = corner(shape.points[point]);
    renderer.triangles(m_sprite->texture(), m_sprite->blend(), triangles, count, globalZ());
}

}  // namespace stage
