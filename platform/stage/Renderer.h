#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "Values.h"

namespace stage {

class Texture;

struct Vertex {
    float x, y;
    float u, v;
    Color4 color;  // premultiplied
};

// Collects what a frame draws and sends it to the screen in few draw calls. Commands are sorted by global z,
// equal ones in order of drawing; neighbours with the same texture and blending become one call. Inside a
// render texture everything is drawn at once and in call order.
//
// The backend lives in gl/; nothing outside that folder knows OpenGL.
class Renderer {
public:
    static std::unique_ptr<Renderer> create();  // needs a current context; null, with a log line, when it fails
    virtual ~Renderer() = default;

    // A quad: lower left, lower right, upper left, upper right, in window points. No texture: plain colour.
    virtual void quad(Texture* texture, Blend blend, const Vertex (&corners)[4], float globalZ = 0) = 0;
    virtual void triangles(Texture* texture, Blend blend, const Vertex* vertices, size_t count,
                           float globalZ = 0) = 0;
    // Runs `draw` between the commands around it. It owns copies of what it uses.
    virtual void custom(float globalZ, std::function<void()> draw) = 0;
    virtual void renderNow() = 0;  // flushes; harmless when nothing waits

    struct Statistics {
        uint64_t drawCalls = 0, quads = 0;
        uint64_t allocations = 0;  // times a buffer of the renderer grew
    };
    virtual Statistics lastFrame() const = 0;
};

}  // namespace stage
