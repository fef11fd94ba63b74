/*
 * Turns each line into a quad in window points and queues it with the renderer; polygons and
 * circles are made of such lines. The matrix loaded at the moment of the call places the points,
 * so changing it later doesn't move them. Colour and width are shared by all shapes and have to be
 * set before drawing.
 */
#include "Primitives.h"

#include <algorithm>
#include <cmath>

#include "Director.h"
#include "Image.h"
#include "Renderer.h"

namespace stage::primitives {

namespace {
Color4 premultipliedColor;
float width = 1;
}  // namespace

void drawColor(Color4 color) { premultipliedColor = premultiplied({color.r, color.g, color.b}, color.a); }

void lineWidth(float points) { width = points; }

// A quad: the width of the chip's own lines isn't dependable.
void line(Point from, Point to) {
    const Affine matrix = Director::get().modelView().flat();
    const Point a = matrix * from, way = matrix * to - a;
    const float length = way.length();
    if (!Director::get().hasRenderer() || length <= 0) return;
    // Half the width, at a right angle to the line. From (0, 0) to (10, 0) with width 2 it is (0,
    // 1), so the quad reaches from y = -1 to 1. The matrix doesn't scale the width.
    const Point side = Point{-way.y, way.x} * (std::max(1.f, width) / 2 / length);
    const Point corners[] = {a - side, a + way - side, a + side, a + way + side};
    Vertex quad[4];
    for (int i = 0; i < 4; ++i) quad[i] = {corners[i].x, corners[i].y, 0, 0, 0, premultipliedColor};
    Director::get().renderer().quad(nullptr, {}, quad);
}

void polygon(const std::vector<Point>& points, bool closed) {
    for (size_t i = 1; i < points.size(); ++i) line(points[i - 1], points[i]);
    // Two points would give the same line twice.
    if (closed && points.size() > 2) line(points.back(), points.front());
}

void circle(Point centre, float radius, float angle, int segments, bool lineToCentre) {
    std::vector<Point> points;
    for (int i = 0; i < segments; ++i) {
        const float turn =
            angle + 2 * static_cast<float>(M_PI) * static_cast<float>(i) / static_cast<float>(segments);
        points.push_back(centre + Point{std::cos(turn), std::sin(turn)} * radius);
    }
    polygon(points, true);
    if (lineToCentre && !points.empty()) line(points.front(), centre);
}

}  // namespace stage::primitives
