/*
 * Draws the renderer's vertices through OpenGL ES 2 with a single shader program, under a stack of
 * states of which the last is in force. Functions that alter a state flush the renderer first,
 * then change the state and send it to GL. start() has to succeed before anything is drawn, as it
 * makes the program and the white texture. setScreen then begins a frame with one state, and
 * beginTarget and endTarget add and remove others in pairs.
 */
#include "Drawing.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>

#include "Director.h"
#include "Image.h"
#include "Journal.h"
#include "Memory.h"
#include "Renderer.h"

namespace stage::gl {

namespace {

struct Pixels {
    int left, bottom, right, top;
};

// What a target is drawn with. apply() sends the whole of it, so that ending a target restores all
// that the outer one had.
struct State {
    Target target;
    Mat4 projection;
    std::array<bool, 4> mask{true, true, true, true};
    Equation equation = Equation::add;
    bool depth = false;
    // Where this state's own clips begin in the common list; those before it belong to outer
    // targets and don't apply here.
    size_t firstClip;
};

// Starts with one state, so that back() works before the first setScreen.
std::vector<State> states{State{}};  // the last one is in force
std::vector<Pixels> clips;           // of all states; each lies within the one before

GLint projectionUniform = 0;
Memory white;  // stands in for a missing texture

constexpr char vertexShader[] = R"(
    uniform mat4 projection;
    attribute vec3 position;
    attribute vec2 place;
    attribute lowp vec4 color;
    varying vec2 placeInTexture;
    varying lowp vec4 tint;
    void main() {
        gl_Position = projection * vec4(position, 1.0);
        placeInTexture = place;
        tint = color;
    })";

constexpr char fragmentShader[] = R"(
    #ifdef GL_FRAGMENT_PRECISION_HIGH
    precision highp float;
    #else
    precision mediump float;
    #endif
    uniform sampler2D picture;
    varying vec2 placeInTexture;
    varying lowp vec4 tint;
    void main() { gl_FragColor = tint * texture2D(picture, placeInTexture); })";

enum Attribute { position, place, color };

// Doesn't check the result: a shader that fails to compile makes the linking fail, which start()
// does check.
void compile(GLuint program, GLenum kind, const char* source) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);
}

// The corners 0, 1, 2 and 2, 1, 3 of each quad.
const GLushort* quadIndices() {
    static const std::vector<GLushort> indices = [] {
        std::vector<GLushort> result;
        result.reserve(mostQuads * 6);
        // The first quad gets 0, 1, 2, 2, 1, 3, the second 4, 5, 6, 6, 5, 7. Indices are 16 bits
        // wide, so mostQuads must not exceed 16384, where the last corner is 65535.
        for (size_t corner = 0; corner < mostQuads * 4; corner += 4)
            for (const size_t i : {0, 1, 2, 2, 1, 3}) result.push_back(static_cast<GLushort>(corner + i));
        return result;
    }();
    return indices.data();
}

void applyClip() {
    const State& state = states.back();
    if (clips.size() == state.firstClip) return glDisable(GL_SCISSOR_TEST);
    const Pixels& clip = clips.back();
    glEnable(GL_SCISSOR_TEST);
    glScissor(clip.left, clip.bottom, clip.right - clip.left, clip.top - clip.bottom);
}

void applyMask() {
    const auto& mask = states.back().mask;
    glColorMask(mask[0], mask[1], mask[2], mask[3]);
}

void apply() {
    const State& state = states.back();
    const Rect& pixels = state.target.pixels;
    // Indexed by the value of an Equation, so both must keep the same order.
    constexpr GLenum equations[] = {GL_FUNC_ADD, GL_FUNC_SUBTRACT, GL_FUNC_REVERSE_SUBTRACT};
    glBindFramebuffer(GL_FRAMEBUFFER, state.target.framebuffer);
    glViewport(static_cast<GLint>(std::lround(pixels.x)), static_cast<GLint>(std::lround(pixels.y)),
               static_cast<GLsizei>(std::lround(pixels.width)),
               static_cast<GLsizei>(std::lround(pixels.height)));
    glUniformMatrix4fv(projectionUniform, 1, GL_FALSE, state.projection.m);
    glBlendEquation(equations[static_cast<int>(state.equation)]);
    (state.depth ? glEnable : glDisable)(GL_DEPTH_TEST);
    applyMask();
    applyClip();
}

// What was drawn before a change must not see it.
State& change() {
    if (Director::get().hasRenderer()) Director::get().renderer().renderNow();
    // Fetched after the flush, because custom functions that run in it may begin targets and so
    // move the states.
    return states.back();
}

Mat4 lookFlat(Size points) { return Mat4::orthographic(0, points.width, 0, points.height, -1024, 1024); }

// Puts the eye where 60 degrees take in exactly the height of the target, so that things at z = 0
// lie where lookFlat shows them. For 600 points that is 300 / tan(30 degrees), about 520 away, and
// distances from 52 to 1039 are visible.
Mat4 lookFromAbove(Size points) {
    constexpr float angle = 60;
    const float height = points.height / 2 / std::tan(angle / 2 * static_cast<float>(M_PI / 180));
    return Mat4::perspective(angle, points.width / points.height, height / 10, height * 2) *
           Mat4::translation(-points.width / 2, -points.height / 2, -height);
}

State stateOf(const Target& target) {
    State state;
    state.target = target;
    state.projection = lookFlat(target.points);
    state.firstClip = clips.size();
    return state;
}

void prepare(unsigned texture, Blend blend, const Vertex* corners) {
    glBindTexture(GL_TEXTURE_2D, texture ? texture : white.id());
    // Colours already carry their alpha: multiplied again, every soft edge would darken.
    glBlendFunc(blend.source == GL_SRC_ALPHA ? GL_ONE : static_cast<GLenum>(blend.source),
                static_cast<GLenum>(blend.destination));
    // No buffer is bound, so GL reads straight from this memory during the draw call; it must stay
    // until then.
    const auto* memory = reinterpret_cast<const char*>(corners);
    glVertexAttribPointer(position, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), memory + offsetof(Vertex, x));
    glVertexAttribPointer(place, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), memory + offsetof(Vertex, u));
    glVertexAttribPointer(color, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          memory + offsetof(Vertex, color));
}

}  // namespace

// --- Custom drawing

void scissor(const Rect& rect) {
    const State& state = change();
    const Rect& area = state.target.pixels;
    const auto pixel = [](float start, float length, float points, float at) {
        // Points to pixels: in an area that starts at 100 and is 800 wide for 400 points, 50
        // becomes 100 + 50 * 800 / 400 = 200.
        const float place = points > 0 ? start + at * length / points : 0;
        // Limited before the conversion, since a huge value wouldn't fit an int.
        return static_cast<int>(std::lround(std::clamp(place, -1e6f, 1e6f)));
    };
    const float width = state.target.points.width, height = state.target.points.height;
    Pixels clip{pixel(area.x, area.width, width, rect.x), pixel(area.y, area.height, height, rect.y),
                pixel(area.x, area.width, width, rect.maxX()),
                pixel(area.y, area.height, height, rect.maxY())};
    if (clips.size() > state.firstClip) {
        const Pixels& outer = clips.back();
        clip = {std::max(clip.left, outer.left), std::max(clip.bottom, outer.bottom),
                std::min(clip.right, outer.right), std::min(clip.top, outer.top)};
    }
    // Boxes that don't overlap leave the right edge to the left of the left one. GL refuses a
    // negative width, so this becomes an empty box, which hides everything.
    clip.right = std::max(clip.right, clip.left);
    clip.top = std::max(clip.top, clip.bottom);
    clips.push_back(clip);
    applyClip();
}

void noScissor() {
    if (clips.size() == change().firstClip) return log(6, "stage", "noScissor without a scissor before it");
    // What waited has been drawn by now, still inside this clip; the one around it, if there is
    // one, takes over again.
    clips.pop_back();
    applyClip();
}

void colorMask(bool red, bool green, bool blue, bool alpha) {
    change().mask = {red, green, blue, alpha};
    applyMask();
}

void blendEquation(Equation equation) {
    change().equation = equation;
    apply();
}

void depthTest(bool on) {
    change().depth = on;
    apply();
    // Depths from earlier drawing would hide what comes now.
    if (on) glClear(GL_DEPTH_BUFFER_BIT);
}

void perspective(bool on) {
    State& state = change();
    state.projection = on ? lookFromAbove(state.target.points) : lookFlat(state.target.points);
    apply();
}

std::vector<uint8_t> readPixels(int x, int y, int width, int height) {
    change();
    std::vector<uint8_t> rgba(size_t(4) * width * height);
    glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
    // The framebuffer has premultiplied colours; callers get plain ones, with the bottom row
    // first.
    unpremultiply(rgba.data(), rgba.size() / 4);
    return rgba;
}

void finish() { glFinish(); }

// --- For the renderer

bool start() {
    forgetContext();
    const GLuint program = glCreateProgram();
    compile(program, GL_VERTEX_SHADER, vertexShader);
    compile(program, GL_FRAGMENT_SHADER, fragmentShader);
    // Locations take effect only at linking, so they have to be bound before it.
    glBindAttribLocation(program, position, "position");
    glBindAttribLocation(program, place, "place");
    glBindAttribLocation(program, color, "color");
    glLinkProgram(program);
    GLint linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (!linked) {
        log(6, "stage", "there is no usable drawing context");
        return false;
    }
    glUseProgram(program);
    glDeleteProgram(program);  // when another one is used
    projectionUniform = glGetUniformLocation(program, "projection");
    for (const GLuint attribute : {position, place, color}) glEnableVertexAttribArray(attribute);
    glEnable(GL_BLEND);
    // Equal depths pass, so that flat things at the same z still cover each other in the order of
    // drawing.
    glDepthFunc(GL_LEQUAL);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const uint8_t pixel[] = {255, 255, 255, 255};
    white = makeTexture(1, 1, pixel, true);
    return true;
}

void setScreen(const Target& screen) {
    // Has to come before stateOf, which takes the number of clips as the start of the new state's
    // own.
    clips.clear();
    states.assign(1, stateOf(screen));
    apply();
}

void beginTarget(const Target& target) {
    // A target starts without clip or depth test and with a full mask, whatever the outer one has.
    // Nothing is flushed here; that is up to the renderer.
    states.push_back(stateOf(target));
    apply();
}

void endTarget() {
    // Drops scissors that were left open in the target. This reads the state, so the state is
    // removed after it.
    clips.resize(states.back().firstClip);
    states.pop_back();
    apply();
}

void clear(Color4F color) {
    change();
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void drawQuads(unsigned texture, Blend blend, const Vertex* corners, size_t quads) {
    prepare(texture, blend, corners);
    // The index list covers mostQuads quads, so no more may be asked for at once.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(quads * 6), GL_UNSIGNED_SHORT, quadIndices());
}

void drawTriangles(unsigned texture, Blend blend, const Vertex* corners, size_t count) {
    prepare(texture, blend, corners);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(count));
}

}  // namespace stage::gl
