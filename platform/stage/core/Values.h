#pragma once

#include <cstdint>
#include <vector>

namespace stage {

struct Point {
    float x = 0, y = 0;

    Point operator+(Point o) const { return {x + o.x, y + o.y}; }
    Point operator-(Point o) const { return {x - o.x, y - o.y}; }
    Point operator-() const { return {-x, -y}; }
    Point operator*(float factor) const { return {x * factor, y * factor}; }
    Point operator/(float divisor) const { return {x / divisor, y / divisor}; }
    Point& operator+=(Point o) { return *this = *this + o; }
    Point& operator-=(Point o) { return *this = *this - o; }
    bool operator==(const Point&) const = default;

    float length() const;
    float distance(Point o) const { return (*this - o).length(); }
    Point turned(Point pivot, float radians) const;  // counter-clockwise
    float angleTo(Point o) const;                    // signed, in radians, from this direction to the other
};

struct Size {
    float width = 0, height = 0;
    bool operator==(const Size&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;

    float minX() const { return x; }
    float midX() const { return x + width / 2; }
    float maxX() const { return x + width; }
    float minY() const { return y; }
    float midY() const { return y + height / 2; }
    float maxY() const { return y + height; }
    Point origin() const { return {x, y}; }
    Size size() const { return {width, height}; }
    bool contains(Point p) const { return p.x >= x && p.x <= maxX() && p.y >= y && p.y <= maxY(); }
    bool intersects(const Rect& o) const;
    Rect united(const Rect& o) const;
    Rect intersected(const Rect& o) const;  // size 0 when apart
};

// The same area in rectangles that don't overlap: what is drawn once for each covers every point once.
std::vector<Rect> disjoint(const std::vector<Rect>& rects);

// x' = a·x + c·y + tx, y' = b·x + d·y + ty
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    bool operator==(const Affine&) const = default;

    Point operator*(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Rect operator*(const Rect& r) const;          // the enclosing rectangle
    Affine operator*(const Affine& first) const;  // `first` is applied first
    bool invertible() const;
    Affine inverted() const;  // what can't be inverted sends every point far away: nothing is hit
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    bool operator==(const Vec3&) const = default;
};

// Column by column, as OpenGL takes it.
struct Mat4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    Mat4() = default;
    explicit Mat4(const Affine& t);
    Affine flat() const { return {m[0], m[1], m[4], m[5], m[12], m[13]}; }  // without depth
    Mat4 operator*(const Mat4& first) const;
    static Mat4 orthographic(float left, float right, float bottom, float top, float near, float far);
    static Mat4 perspective(float fieldOfViewDegrees, float aspect, float near, float far);
    static Mat4 translation(float x, float y, float z);
};

struct Color3 {
    uint8_t r = 255, g = 255, b = 255;
    bool operator==(const Color3&) const = default;
};

struct Color4 {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    bool operator==(const Color4&) const = default;
};

struct Color4F {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color4F&) const = default;
};

// Blend factors by OpenGL's numbers, which content uses too. Colours are premultiplied.
struct Blend {
    int source = 1, destination = 771;
    bool operator==(const Blend&) const = default;
    // 0, 1 and 768 to 776, but 776 (saturate) only as a source.
    bool valid() const;
};

// Numbers shared with content, so that nothing needs mapping.
enum class HorizontalAlign { left = 0, right = 1, centre = 2 };
enum class VerticalAlign { top = 0, bottom = 1, centre = 2 };
enum class PixelFormat { rgba8888, rgb565, rgba4444 };

}  // namespace stage
