/*
 * Gathers vertices and commands in two queues and passes them to the backend in batches. Drawing
 * goes into the frame's queue, or into the one for drawing at once while m_atOnce is above 0.
 * Neighbours that match are joined as they are added; a flush puts the commands in order of global
 * z and runs them, custom functions included. Each beginTarget needs its endTarget, or the wrong
 * queue stays chosen.
 */
#include "Renderer.h"

#include <algorithm>
#include <numeric>

#include "Drawing.h"
#include "Texture.h"

namespace stage {

struct Renderer::Command {
    float globalZ;
    Blend blend;
    bool quads;
    // An index rather than a pointer, since the vertices move when their vector grows.
    size_t first, count;  // vertices
    // Keeps the texture alive until the command has run.
    Ptr<Texture> texture;
    std::function<void()> custom;
};

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

std::unique_ptr<Renderer> Renderer::create() {
    if (!gl::start()) return nullptr;
    Image::setLargestSide(gl::largestTexture());
    return std::unique_ptr<Renderer>(new Renderer);
}

void Renderer::quad(Texture* texture, Blend blend, const Vertex (&corners)[4], float globalZ) {
    queue().add(texture, blend, corners, 4, true, m_atOnce ? 0 : globalZ);
}

void Renderer::rectangle(Texture* texture, Blend blend, const Affine& transform, const Rect& place,
                         const Rect& part, Color4 tint, float globalZ) {
    const Point corner = transform * place.origin();
    const Point right{transform.a * place.width, transform.b * place.width};
    const Point up{transform.c * place.height, transform.d * place.height};
    const Point end = corner + right, top = corner + up, opposite = end + up;
    // Lower corners take the larger v, because v counts from the texture's first row, which is
    // shown at the top.
    quad(texture, blend,
         {{corner.x, corner.y, 0, part.x, part.maxY(), tint},
          {end.x, end.y, 0, part.maxX(), part.maxY(), tint},
          {top.x, top.y, 0, part.x, part.y, tint},
          {opposite.x, opposite.y, 0, part.maxX(), part.y, tint}},
         globalZ);
}

void Renderer::triangles(Texture* texture, Blend blend, const Vertex* corners, size_t count, float globalZ) {
    queue().add(texture, blend, corners, count, false, m_atOnce ? 0 : globalZ);
}

void Renderer::Queue::add(Texture* texture, Blend blend, const Vertex* corners, size_t count, bool quads,
                          float globalZ) {
    const Command* last = commands.empty() ? nullptr : &commands.back();
    // Only the last command can be extended, as its vertices end the list. Two matching quads in a
    // row give one command with 8 vertices.
    if (!last || last->custom || last->texture != texture || last->blend != blend || last->quads != quads ||
        last->globalZ != globalZ)
        commands.push_back({globalZ, blend, quads, vertices.size(), 0, texture, {}});
    commands.back().count += count;
    vertices.insert(vertices.end(), corners, corners + count);
}

void Renderer::custom(float globalZ, std::function<void()> draw) {
    // The function runs right away, so m_now never holds a custom command and flushing it can't
    // start another one. What waits has to be drawn first to stay below.
    if (m_atOnce) {
        renderNow();
        draw();
    } else {
        m_frame.commands.push_back({globalZ, {}, false, 0, 0, nullptr, std::move(draw)});
    }
}

void Renderer::renderNow() { flush(queue()); }

void Renderer::flush(Queue& queue) {
    if (queue.commands.empty()) return;
    ++m_atOnce;  // custom functions draw into the other queue
    const auto below = [](const Command& a, const Command& b) { return a.globalZ < b.globalZ; };
    if (std::is_sorted(queue.commands.begin(), queue.commands.end(), below)) {
        for (const Command& command : queue.commands) run(command, queue);
    } else {
        queue.order.resize(queue.commands.size());
        std::iota(queue.order.begin(), queue.order.end(), 0);
        // std::sort may swap equals, so the index decides between them: z values of 1, 0, 1 give
        // the order 1, 0, 2.
        std::sort(queue.order.begin(), queue.order.end(), [&](uint32_t a, uint32_t b) {
            const float za = queue.commands[a].globalZ, zb = queue.commands[b].globalZ;
            return za < zb || (za == zb && a < b);
        });
        for (const uint32_t i : queue.order) run(queue.commands[i], queue);
    }
    --m_atOnce;
    queue.commands.clear();
    queue.vertices.clear();
}

void Renderer::run(const Command& command, const Queue& queue) {
    if (command.custom) {
        command.custom();
        return renderNow();
    }
    const unsigned texture = command.texture ? command.texture->id() : 0;
    // An id of 0 would be drawn as plain colour.
    if (command.texture && !texture) return;
    const Vertex* corners = &queue.vertices[command.first];
    if (!command.quads) {
        gl::drawTriangles(texture, command.blend, corners, command.count);
        ++m_statistics.drawCalls;
        return;
    }
    m_statistics.quads += command.count / 4;
    for (size_t left = command.count / 4; left > 0;) {
        const size_t quads = std::min(left, gl::mostQuads);
        gl::drawQuads(texture, command.blend, corners, quads);
        ++m_statistics.drawCalls;
        corners += 4 * quads;
        left -= quads;
    }
}

void Renderer::beginFrame(Size points, const Rect& pixels) {
    m_statistics = {};
    // Comes before the clearing, which clips and masks left from the last frame would limit.
    gl::setScreen({0, points, pixels});
    gl::clear({0, 0, 0, 1});
}

void Renderer::endFrame() {
    renderNow();
    const size_t capacity = m_frame.capacity() + m_now.capacity();
    // 1 when the sum of the capacities differs from that of the last frame, otherwise 0.
    m_statistics.allocations = capacity != m_capacity;
    m_capacity = capacity;
}

size_t Renderer::Queue::capacity() const {
    return vertices.capacity() + commands.capacity() + order.capacity();
}

void Renderer::beginTarget(unsigned framebuffer, Size points, Size pixels) {
    // Drawing for the outer target must reach it before the switch. The frame's own queue may
    // wait, as it goes to the screen later.
    if (m_atOnce) renderNow();
    ++m_atOnce;
    gl::beginTarget({framebuffer, points, {0, 0, pixels.width, pixels.height}});
}

void Renderer::endTarget() {
    // Flushes while the target is still bound and m_atOnce still selects its queue.
    renderNow();
    gl::endTarget();
    --m_atOnce;
}

}  // namespace stage
