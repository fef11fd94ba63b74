/*
 * Works out how a page measured in points lies in a frame measured in pixels. Both setters end in
 * fit, which derives the page's size, the scale and the viewport together; the conversions only
 * read these.
 */
#include "View.h"

#include <algorithm>
#include <cmath>

namespace stage {

void View::setFrameSize(Size pixels) {
    if (pixels == m_frame) return;
    m_frame = pixels;
    fit();
}

void View::setDesignResolution(float width, float height, Policy policy) {
    m_wanted = {width, height};
    m_policy = policy;
    // Without a size from an earlier page, fit takes the new one instead of keeping the old.
    m_design = {};
    fit();
}

// What is open keeps its measure when the frame gets another shape, or is hidden: it is shown whole, until the next
// page asks for a resolution.
void View::fit() {
    const bool follows = m_policy == Policy::fixedHeight || m_policy == Policy::fixedWidth;
    const bool keeps = follows && m_design.width > 0;
    if (!keeps) m_design = m_wanted.width > 0 && m_wanted.height > 0 ? m_wanted : m_frame;
    m_scale = {1, 1};
    if (m_frame.width > 0 && m_frame.height > 0) {
        m_scale = {m_frame.width / m_design.width, m_frame.height / m_design.height};
        switch (keeps ? Policy::showAll : m_policy) {
            case Policy::exactFit:
                break;
            case Policy::noBorder:
                m_scale.x = m_scale.y = std::max(m_scale.x, m_scale.y);
                break;
            case Policy::showAll:
                m_scale.x = m_scale.y = std::min(m_scale.x, m_scale.y);
                break;
            case Policy::fixedHeight:
                m_scale.x = m_scale.y;
                // A wanted 1024 x 768 in a frame of 1920 x 1080 gives a scale of 1.40625 and a
                // width of ceil(1365.33) = 1366. Rounding up lets the page jut out by less than a
                // point rather than leave a gap.
                m_design.width = std::ceil(m_frame.width / m_scale.x);
                break;
            case Policy::fixedWidth:
                m_scale.y = m_scale.x;
                m_design.height = std::ceil(m_frame.height / m_scale.y);
                break;
        }
    }
    const Size page{m_design.width * m_scale.x, m_design.height * m_scale.y};
    // The page is centred, so the margins above and below are equal. That is why toFrame, counting
    // from the bottom, and fromFrame, counting from the top, can share this rectangle.
    m_viewport = {(m_frame.width - page.width) / 2, (m_frame.height - page.height) / 2, page.width,
                  page.height};
}

Rect View::toFrame(const Rect& world) const {
    return {m_viewport.x + world.x * m_scale.x, m_viewport.y + world.y * m_scale.y, world.width * m_scale.x,
            world.height * m_scale.y};
}

Point View::fromFrame(Point pixel) const {
    return {(pixel.x - m_viewport.x) / m_scale.x, (pixel.y - m_viewport.y) / m_scale.y};
}

Point View::nearestSeen(Point pixel) const {
    // With noBorder the page is larger than the frame, so only the part they share counts. In a
    // frame 800 wide that the page fills, a pixel at 900 becomes 799, the last one inside.
    const Rect seen = m_viewport.intersected({0, 0, m_frame.width, m_frame.height});
    return fromFrame({std::max(seen.minX(), std::min(pixel.x, seen.maxX() - 1)),
                      std::max(seen.minY(), std::min(pixel.y, seen.maxY() - 1))});
}

}  // namespace stage
