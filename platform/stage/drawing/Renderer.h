#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "Counted.h"
#include "Values.h"

namespace stage {

class Texture;

struct Vertex {
    float x, y, z;  // window points
    float u, v;     // 0 to 1 from the texture's first row and column
    Color4 color;   // premultiplied
};

// Collects what a frame draws and sends it to the screen in few draw calls. Commands are sorted by global z,
// equal ones in order of drawing; neighbours with the same texture and blending become one call. Inside a
// render texture, and while a custom function runs, everything is drawn at once and in call order.
//
// The backend lives in gl/; nothing outside that folder knows OpenGL.
class Renderer {
public:
    // Needs a current context; null, with a log line, when that can't be used.
    static std::unique_ptr<Renderer> create();
    ~Renderer();

    // A quad: lower left, lower right, upper left, upper right. No texture: plain colour.
    void quad(Texture* texture, Blend blend, const Vertex (&corners)[4], float globalZ = 0);
    // A rectangle of a node's space with a part of the texture, from (0, 0) at its first row to (1, 1); a
    // negative width or height mirrors it.
    void rectangle(Texture* texture, Blend blend, const Affine& transform, const Rect& place,
                   const Rect& part, Color4 tint, float globalZ = 0);
    // Three corners each.
    void triangles(Texture* texture, Blend blend, const Vertex* corners, size_t count, float globalZ = 0);
    // Runs `draw` between the commands around it. It owns copies of what it uses.
    void custom(float globalZ, std::function<void()> draw);
    void renderNow();  // flushes; harmless when nothing waits

    struct Statistics {
        uint64_t drawCalls = 0, quads = 0;
        uint64_t allocations = 0;  // buffers of the renderer that grew
    };
    const Statistics& lastFrame() const { return m_statistics; }

    // --- For the engine and render textures
    void beginFrame(Size points, const Rect& pixels);  // what is seen of the world, and where in the window
    void endFrame();
    // Between these everything goes into a render texture, by its framebuffer. They nest.
    void beginTarget(unsigned framebuffer, Size points, Size pixels);
    void endTarget();

private:
    struct Command;
    struct Queue {
        std::vector<Vertex> vertices;
        std::vector<Command> commands;
        std::vector<uint32_t> order;  // by global z, filled only when that isn't the order of the commands
        void add(Texture* texture, Blend blend, const Vertex* corners, size_t count, bool quads,
                 float globalZ);
        size_t capacity() const;
    };

    Renderer();
    Queue& queue() { return m_atOnce ? m_now : m_frame; }
    void flush(Queue& queue);
    void run(const Command& command, const Queue& queue);

    Queue m_frame, m_now;
    int m_atOnce = 0;  // render textures and custom functions we are in
    size_t m_capacity = 0;
    Statistics m_statistics;
};

}  // namespace stage
