#pragma once

#include <cstdint>
#include <utility>

namespace stage::gl {

// One object in graphics memory, freed with this one. When the drawing context is lost, what belonged to it
// is gone and `id` answers 0.
class Memory {
public:
    enum Kind { texture, framebuffer, renderbuffer };

    Memory() = default;
    explicit Memory(Kind kind);
    Memory(Memory&& other) noexcept
        : m_kind(other.m_kind), m_id(std::exchange(other.m_id, 0)), m_context(other.m_context) {}
    ~Memory();
    Memory& operator=(Memory&& other) noexcept {
        std::swap(m_kind, other.m_kind), std::swap(m_id, other.m_id), std::swap(m_context, other.m_context);
        return *this;
    }
    unsigned id() const;
    bool lost() const;

private:
    Kind m_kind = texture;
    unsigned m_id = 0, m_context = 0;
};

// All that was made so far belongs to a context that is gone.
void forgetContext();

int largestTexture();  // its side in pixels
// Pixels are premultiplied; null leaves them undefined.
Memory makeTexture(int width, int height, const uint8_t* rgba, bool smooth);
void fillTexture(unsigned texture, int width, int height, const uint8_t* rgba);
void setSmooth(unsigned texture, bool smooth);

// To draw into a texture.
struct Framebuffer {
    Memory buffer, depth;
};
Framebuffer makeFramebuffer(unsigned texture, int width, int height, bool withDepth);

}  // namespace stage::gl
