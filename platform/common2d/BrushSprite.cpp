/*
 * Stamps a picture along a stroke into the render target that is bound, and answers the rectangle
 * that may have changed. The strokes between two points go through `along`, which spaces the
 * stamps and sets the scissor, then calls the version for a list of points. That one draws with
 * `stamp` and measures with `reach`. Stamping moves the sprite itself and sets its blend, so both
 * stay as the last stamp left them.
 */
#include "BrushSprite.h"

#include <algorithm>
#include <cmath>

#include "Director.h"
#include "Drawing.h"
#include "Renderer.h"

namespace Mirovel::Platform::Paint {

using namespace stage;

BrushSprite* BrushSprite::create(const Sprite* picture) {
    return picture ? createPooled<BrushSprite>(picture->texture(), picture->textureRect()) : nullptr;
}

Rect BrushSprite::drawLine(Point from, Point to, const Rect& clip) {
    return along(from, to, clip, &BrushSprite::drawLine);
}

Rect BrushSprite::eraseLine(Point from, Point to, const Rect& clip) {
    return along(from, to, clip, &BrushSprite::eraseLine);
}

Rect BrushSprite::along(Point from, Point to, const Rect& clip, Stroke stroke) {
    if (!Director::get().hasRenderer()) return {};
    constexpr float mostGaps = 4096;  // a point that no transform could place is far away
    const Size size = boundingBox().size();
    const float spacing = std::max(1.f, std::min(size.width, size.height) / 4);
    const float gaps = std::min(mostGaps, std::ceil(from.distance(to) / spacing));
    std::vector<Point> points{from};
    for (float i = 1; i <= gaps; ++i) points.push_back(from + (to - from) * (i / gaps));
    gl::scissor(clip);
    const Rect changed = (this->*stroke)(points);
    gl::noScissor();
    return changed.intersected(clip);
}

Rect BrushSprite::drawLine(const std::vector<Point>& points) {
    if (points.empty() || !Director::get().hasRenderer()) return {};
    const Rect area = reach(points);
    if (m_alphaBlend == Blend{}) {
        stamp(points, {});
        return area;
    }

    // Colours are premultiplied: alpha that grew by itself would darken them. So what is transparent gets the
    // brush's colour first, and gives it back as far as it is still transparent after the stamps.
    const auto tintTransparent = [&](gl::Equation equation) {
        gl::colorMask(true, true, true, false);
        gl::blendEquation(equation);
        // Where alpha is 0.25 this adds 0.75 of the brush's colour. If the stamps raise alpha to
        // 0.75, the same call with `reverseSubtract` takes 0.25 away again.
        Director::get().renderer().rectangle(nullptr, {773, 1},  // GL_ONE_MINUS_DST_ALPHA, GL_ONE
                                             {}, area, {}, premultiplied(color(), 255));
        gl::blendEquation(gl::Equation::add);
    };
    tintTransparent(gl::Equation::add);
    stamp(points, {});
    // Alpha gets its own pass, after the colour and before the subtraction, which has to read the
    // new alpha.
    gl::colorMask(false, false, false, true);
    stamp(points, m_alphaBlend);
    tintTransparent(gl::Equation::reverseSubtract);
    // The mask is state of the graphics context: left as it was, later drawing would write no
    // colour.
    gl::colorMask(true, true, true, true);
    return area;
}

Rect BrushSprite::eraseLine(const std::vector<Point>& points) {
    if (points.empty() || !Director::get().hasRenderer()) return {};
    // Keeps one minus the stamp's alpha of what is there: 0.5 halves both colour and alpha, 1
    // clears them.
    stamp(points, {0, 771});  // GL_ZERO, GL_ONE_MINUS_SRC_ALPHA
    return reach(points);
}

Rect BrushSprite::reach(const std::vector<Point>& points) const {
    Point low = points[0], high = low;
    for (const Point point : points) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    const Rect box = boundingBox();
    // The box's offset from the sprite's position counts, not where the sprite stands now. Points
    // (10, 10) and (30, 10) with a box of 8 by 8 centred on the position give the corner (5, 5)
    // and a size of 30 by 10, with one unit to spare on each side.
    const Point corner = low + box.origin() - position();
    return {corner.x - 1, corner.y - 1, high.x - low.x + box.width + 2, high.y - low.y + box.height + 2};
}

void BrushSprite::stamp(const std::vector<Point>& points, Blend blend) {
    setBlend(blend);
    for (const Point point : points) {
        setPosition(point);
        draw(Director::get().renderer(), nodeToParent(), 0);
    }
}

}  // namespace Mirovel::Platform::Paint
