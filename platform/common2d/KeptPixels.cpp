/*
 * Keeps a copy of a render texture's pixels in step with the painting. `of` makes it on first use
 * and attaches it to the canvas as a component. `paint` draws and reads the changed part back into
 * memory, while `setPixels` and `change` alter the memory and upload it. What is drawn without
 * `paint` doesn't reach the copy by itself.
 */
#include "KeptPixels.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr const char* keptPixelsName = "keptPixels";
}

KeptPixels& KeptPixels::of(stage::RenderTexture& canvas) {
    if (!canvas.component(keptPixelsName)) canvas.addComponent(stage::make<KeptPixels>(canvas).get());
    return static_cast<KeptPixels&>(*canvas.component(keptPixelsName));
}

KeptPixels::KeptPixels(stage::RenderTexture& canvas)
    : Component(keptPixelsName),
      m_canvas(canvas),
      m_pixels(canvas.texture()->width(), canvas.texture()->height(), canvas.readPixels(all())) {}

stage::Rect KeptPixels::all() const {
    const stage::Size size = m_canvas.texture()->size();
    return {0, 0, size.width, size.height};
}

void KeptPixels::paint(const std::function<stage::Rect()>& draw) {
    if (!stage::Director::get().hasRenderer()) return;
    m_canvas.begin();
    const stage::Rect changed = draw().intersected(all());
    m_canvas.end();
    if (!(changed.width > 0 && changed.height > 0)) return;

    // Widened to whole pixels: a change from x = 2.3 with a width of 4 reads columns 2 to 6, which
    // makes rows of 20 bytes.
    const float left = std::floor(changed.x), bottom = std::floor(changed.y);
    const float right = std::min(std::ceil(changed.maxX()), all().width);
    const float top = std::min(std::ceil(changed.maxY()), all().height);
    const std::vector<uint8_t> read = m_canvas.readPixels({left, bottom, right - left, top - bottom});
    const size_t row = 4 * static_cast<size_t>(right - left);
    size_t to = 4 * (static_cast<size_t>(bottom) * m_pixels.width() + static_cast<size_t>(left));
    // The rows that were read lie close together, those of the copy are a whole canvas apart, so
    // the two offsets advance differently.
    for (size_t from = 0; from < read.size(); from += row, to += 4 * m_pixels.width())
        std::copy_n(&read[from], row, &m_pixels.bytes()[to]);
}

void KeptPixels::setPixels(const stage::Image& pixels) {
    // `upload` passes bare bytes without a size, so the copy must always match the texture.
    if (pixels.width() != m_pixels.width() || pixels.height() != m_pixels.height()) return;
    m_pixels = pixels;
    upload();
}

void KeptPixels::clear() {
    std::ranges::fill(m_pixels.bytes(), 0);
    if (stage::Director::get().hasRenderer()) m_canvas.clear(0, 0, 0, 0);
}

void KeptPixels::upload() {
    m_canvas.texture()->update(m_pixels.bytes().data());
    // Now: pixels that waited for the next frame would cover the strokes drawn until then.
    if (stage::Director::get().hasRenderer()) m_canvas.texture()->id();
}
