/*
 * Keeps pixels in ordinary memory until id() hands them to the graphics chip, for instance when
 * the renderer runs a command with this texture. They wait there premultiplied, so init and update
 * convert those that aren't. Changes flush the renderer first, since queued commands refer to the
 * texture itself and would show its new look.
 */
#include "Texture.h"

#include "Director.h"
#include "Renderer.h"

namespace stage {

namespace {
PixelFormat wishedFormat = PixelFormat::rgba8888;

// What was drawn before a change keeps its look.
void drawWhatWaits() {
    if (Director::get().hasRenderer()) Director::get().renderer().renderNow();
}
}  // namespace

Texture* Texture::create(Image image) { return createPooled<Texture>(std::move(image)); }

Texture* Texture::create(int width, int height, const uint8_t* rgba, bool premultiplied) {
    return createPooled<Texture>(Image(width, height, {rgba, rgba + size_t(4) * width * height}),
                                 premultiplied);
}

bool Texture::init(Image image, bool premultiplied) {
    if (image.empty()) return false;
    m_width = image.width();
    m_height = image.height();
    m_waiting = std::move(image.bytes());
    if (!premultiplied) premultiply(m_waiting.data(), m_waiting.size() / 4);
    return true;
}

void Texture::setSmooth(bool smooth) {
    if (smooth == m_smooth) return;
    drawWhatWaits();
    m_smooth = smooth;
    if (m_memory.id()) gl::setSmooth(m_memory.id(), smooth);
}

void Texture::update(const uint8_t* rgba, bool premultiplied) {
    drawWhatWaits();
    // The size stays as it is, so the source has to hold 4 * width * height bytes.
    m_waiting.assign(rgba, rgba + size_t(4) * m_width * m_height);
    if (!premultiplied) premultiply(m_waiting.data(), m_waiting.size() / 4);
}

void Texture::setDefaultFormat(PixelFormat format) { wishedFormat = format; }
PixelFormat Texture::defaultFormat() { return wishedFormat; }

unsigned Texture::id() {
    // A failed read leaves no waiting pixels, and nothing is uploaded.
    if (lost() && !m_file.empty()) init(Image::fromFile(m_file));
    if (!m_waiting.empty()) {
        // A texture that is on the chip already keeps its id and only gets new pixels.
        if (m_memory.id())
            gl::fillTexture(m_memory.id(), m_width, m_height, m_waiting.data());
        else
            m_memory = gl::makeTexture(m_width, m_height, m_waiting.data(), m_smooth);
        m_waiting = std::vector<uint8_t>();  // plain {} would keep its room
    }
    return m_memory.id();
}

bool Texture::makeRoom() {
    // An id means that there is room already, perhaps with pixels that were sent just now.
    if (id()) return false;
    m_memory = gl::makeTexture(m_width, m_height, nullptr, m_smooth);
    return true;
}

}  // namespace stage
