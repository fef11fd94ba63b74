#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "Values.h"

namespace stage {
struct Vertex;
}

namespace stage::gl {

// --- For custom drawing: the functions that `Renderer::custom` runs, and what happens between the begin and
// end of a render texture. A change doesn't touch what was drawn before it.

// Nothing is drawn outside, until the `noScissor` that belongs to it. Rectangles are in points of the window,
// or of the render texture, and nest by intersection.
void scissor(const Rect& rect);
void noScissor();

void colorMask(bool red, bool green, bool blue, bool alpha);
enum class Equation { add, subtract, reverseSubtract };
void blendEquation(Equation equation);
void depthTest(bool on);    // begins with an empty depth
void perspective(bool on);  // seen from above the middle; what lies flat looks the same

// What was drawn so far: straight colours, bottom row first. In pixels of the target, which must hold all.
std::vector<uint8_t> readPixels(int x, int y, int width, int height);
void finish();  // waits until all of it is drawn

// --- For the renderer

// Prepares a drawing context that has just been made. False, with a log line, when it can't be used.
bool start();

struct Target {
    unsigned framebuffer = 0;  // 0 = the screen
    Size points;               // what is seen of the world, from (0, 0)
    Rect pixels;               // where it lies in the target
};
// The screen is the lowest target. Each has a state of its own; `endTarget` brings back the one before.
void setScreen(const Target& screen);
void beginTarget(const Target& target);
void endTarget();

void clear(Color4F premultiplied);   // colour and depth, within the scissor
constexpr size_t mostQuads = 16384;  // per call
void drawQuads(unsigned texture, Blend blend, const Vertex* corners, size_t quads);
void drawTriangles(unsigned texture, Blend blend, const Vertex* corners, size_t count);

}  // namespace stage::gl
