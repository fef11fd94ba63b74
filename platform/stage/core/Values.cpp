/*
 * Computes with points, rectangles and transforms as plain values: the methods here return new
 * ones and leave their operands alone. Rectangles reach from their origin towards larger x and y,
 * and `disjoint` cuts overlapping ones apart with the help of `addOutside`. In products of
 * transforms, flat or 4 x 4, the right-hand one is applied first.
 */
#include "Values.h"

#include <algorithm>
#include <cmath>

namespace stage {

float Point::length() const { return std::hypot(x, y); }

Point Point::turned(Point pivot, float radians) const {
    const Point way = *this - pivot;
    const float c = std::cos(radians), s = std::sin(radians);
    return pivot + Point{way.x * c - way.y * s, way.x * s + way.y * c};
}

// Cross product over dot product, so the lengths cancel out: from (1, 0) to (0, 1) it is atan2(1,
// 0), a quarter turn counter-clockwise.
float Point::angleTo(Point o) const { return std::atan2(x * o.y - y * o.x, x * o.x + y * o.y); }

bool Rect::intersects(const Rect& o) const {
    // Rectangles that only share an edge count as intersecting, though their common part has no
    // area.
    return x <= o.maxX() && o.x <= maxX() && y <= o.maxY() && o.y <= maxY();
}

// A rectangle without size still counts: its position can stretch the result.
Rect Rect::united(const Rect& o) const {
    const float left = std::min(x, o.x), bottom = std::min(y, o.y);
    return {left, bottom, std::max(maxX(), o.maxX()) - left, std::max(maxY(), o.maxY()) - bottom};
}

Rect Rect::intersected(const Rect& o) const {
    const float left = std::max(x, o.x), bottom = std::max(y, o.y);
    // Without the lower limit of 0, rectangles that lie apart would get a negative size.
    return {left, bottom, std::max(0.f, std::min(maxX(), o.maxX()) - left),
            std::max(0.f, std::min(maxY(), o.maxY()) - bottom)};
}

// Adds what of a rectangle lies outside another: below, above, left and right of it.
static void addOutside(const Rect& rect, const Rect& other, std::vector<Rect>& result) {
    const Rect common = rect.intersected(other);
    if (common.width <= 0 || common.height <= 0) return result.push_back(rect);
    const float right = rect.maxX() - common.maxX(), above = rect.maxY() - common.maxY();
    // The parts below and above take the full width, those at the sides only the common height, so
    // none overlap. {0, 0, 10, 10} without {2, 3, 4, 5} leaves {0, 0, 10, 3}, {0, 8, 10, 2}, {0,
    // 3, 2, 5} and {6, 3, 4, 5}.
    for (const Rect& part :
         {Rect{rect.x, rect.y, rect.width, common.y - rect.y}, Rect{rect.x, common.maxY(), rect.width, above},
          Rect{rect.x, common.y, common.x - rect.x, common.height},
          Rect{common.maxX(), common.y, right, common.height}})
        if (part.width > 0 && part.height > 0) result.push_back(part);
}

// Earlier rectangles stay whole and later ones lose what is already taken: {0, 0, 4, 4} and {2, 0,
// 4, 4} become {0, 0, 4, 4} and {4, 0, 2, 4}.
std::vector<Rect> disjoint(const std::vector<Rect>& rects) {
    std::vector<Rect> result;
    for (const Rect& rect : rects) {
        std::vector<Rect> pieces{rect};
        for (const Rect& taken : result) {
            std::vector<Rect> left;
            for (const Rect& piece : pieces) addOutside(piece, taken, left);
            pieces.swap(left);
        }
        result.insert(result.end(), pieces.begin(), pieces.end());
    }
    return result;
}

Rect Affine::operator*(const Rect& r) const {
    // All four corners are needed, as a turn or a mirroring can make any of them the outermost.
    const Point p[] = {*this * Point{r.x, r.y}, *this * Point{r.maxX(), r.y}, *this * Point{r.x, r.maxY()},
                       *this * Point{r.maxX(), r.maxY()}};
    const auto [left, right] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
    const auto [bottom, top] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
    return {left, bottom, right - left, top - bottom};
}

// The order matters: a shift by 10 times a scale of 2 maps x to 2x + 10, the reverse product maps
// it to 2x + 20.
Affine Affine::operator*(const Affine& first) const {
    return {a * first.a + c * first.b, b * first.a + d * first.b,        a * first.c + c * first.d,
            b * first.c + d * first.d, a * first.tx + c * first.ty + tx, b * first.tx + d * first.ty + ty};
}

bool Affine::invertible() const {
    const float determinant = a * d - b * c;
    // `isnormal` turns away zero, subnormal numbers, infinities and NaN.
    return std::isnormal(determinant) && std::isfinite(1 / determinant);
}

Affine Affine::inverted() const {
    // With all factors 0, every point lands on the same spot, (-1e9, -1e9).
    if (!invertible()) return {0, 0, 0, 0, -1e9f, -1e9f};
    const float f = 1 / (a * d - b * c);
    return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

// The elements not named here keep their identity values, so z passes through unchanged.
Mat4::Mat4(const Affine& t) { m[0] = t.a, m[1] = t.b, m[4] = t.c, m[5] = t.d, m[12] = t.tx, m[13] = t.ty; }

Mat4 Mat4::operator*(const Mat4& first) const {
    Mat4 result;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            // Row r of column c lies at c * 4 + r, in both operands and in the result.
            for (int k = 0; k < 4; ++k) sum += m[k * 4 + row] * first.m[column * 4 + k];
            result.m[column * 4 + row] = sum;
        }
    return result;
}

// Maps each range to -1 to 1, so no range may be empty. With left 0 and right 800, x = 400 gives
// 400 * 0.0025 - 1 = 0. The viewer looks along negative z: z = -near becomes -1.
Mat4 Mat4::orthographic(float left, float right, float bottom, float top, float near, float far) {
    Mat4 r;
    r.m[0] = 2 / (right - left), r.m[5] = 2 / (top - bottom), r.m[10] = -2 / (far - near);
    r.m[12] = -(right + left) / (right - left), r.m[13] = -(top + bottom) / (top - bottom);
    r.m[14] = -(far + near) / (far - near);
    return r;
}

Mat4 Mat4::perspective(float fieldOfViewDegrees, float aspect, float near, float far) {
    // Dividing by 360 instead of 180 gives half the angle in radians; 90 degrees make f = 1. The
    // angle is the vertical one, as only x is divided by the aspect.
    const float f = 1 / std::tan(fieldOfViewDegrees * 3.14159265f / 360);
    Mat4 r;
    r.m[0] = f / aspect, r.m[5] = f, r.m[10] = (far + near) / (near - far), r.m[11] = -1;
    // The identity's last 1 must go, so that w is exactly -z and the later division by w makes
    // distant things small.
    r.m[14] = 2 * far * near / (near - far), r.m[15] = 0;
    return r;
}

Mat4 Mat4::translation(float x, float y, float z) {
    Mat4 r;
    r.m[12] = x, r.m[13] = y, r.m[14] = z;
    return r;
}

bool Blend::valid() const {
    const auto known = [](int f) { return f == 0 || f == 1 || (f >= 768 && f <= 776); };
    return known(source) && known(destination) && destination != 776;
}

}  // namespace stage
