/*
 * Makes and deletes OpenGL textures, framebuffers and renderbuffers, and ties each object to the
 * drawing context it was made in. A running number stands for the context. When `forgetContext`
 * raises it, each older `Memory` answers 0 for its id, so a stale id can't free an object of the
 * new context that got the same number. The texture functions leave their texture bound, while
 * `makeFramebuffer` restores the framebuffer binding it found.
 */
#include "Memory.h"

#include <GLES2/gl2.h>
#include <SDL_video.h>

#include <algorithm>

#include "Journal.h"

namespace stage::gl {

namespace {
unsigned context = 0;  // counts the contexts

// By kind.
constexpr decltype(&glGenTextures) makers[] = {glGenTextures, glGenFramebuffers, glGenRenderbuffers};
constexpr decltype(&glDeleteTextures) destroyers[] = {glDeleteTextures, glDeleteFramebuffers,
                                                      glDeleteRenderbuffers};
// The largest id of each kind since the last `forgetContext`, which can thus delete from there
// down to 1 without a list of the objects.
unsigned highestIds[3] = {};
}  // namespace

Memory::Memory(Kind kind) : m_kind(kind), m_context(context) {
    makers[kind](1, &m_id);
    highestIds[kind] = std::max(highestIds[kind], m_id);
}

Memory::~Memory() {
    // 0 for an empty, moved-from or lost object, which leaves nothing to delete. OpenGL calls also
    // need a current context.
    const unsigned object = id();
    if (object && SDL_GL_GetCurrentContext()) destroyers[m_kind](1, &object);
}

unsigned Memory::id() const { return m_context == context ? m_id : 0; }

bool Memory::lost() const { return m_id && m_context != context; }

// Where the loss is only played, the context still holds the objects. A new one ignores their ids.
void forgetContext() {
    for (const auto kind : {Memory::texture, Memory::framebuffer, Memory::renderbuffer})
        for (unsigned& id = highestIds[kind]; id > 0; --id) destroyers[kind](1, &id);
    ++context;
}

int largestTexture() {
    GLint largest = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    return largest;
}

Memory makeTexture(int width, int height, const uint8_t* rgba, bool smooth) {
    Memory texture(Memory::texture);
    // Also binds the texture, which the calls below rely on.
    setSmooth(texture.id(), smooth);
    // Core OpenGL ES 2 samples a texture whose sides aren't powers of two only with clamped edges.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
    return texture;
}

void fillTexture(unsigned texture, int width, int height, const uint8_t* rgba) {
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
}

void setSmooth(unsigned texture, bool smooth) {
    const GLint filter = smooth ? GL_LINEAR : GL_NEAREST;
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
}

Framebuffer makeFramebuffer(unsigned texture, int width, int height, bool withDepth) {
    GLint current = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &current);
    Framebuffer result{Memory(Memory::framebuffer), {}};
    glBindFramebuffer(GL_FRAMEBUFFER, result.buffer.id());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (withDepth) {
        result.depth = Memory(Memory::renderbuffer);
        glBindRenderbuffer(GL_RENDERBUFFER, result.depth.id());
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT16, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, result.depth.id());
    }
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(current));
    return result;
}

}  // namespace stage::gl
