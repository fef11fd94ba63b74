#pragma once

#include <string>
#include <vector>

#include "Sprite.h"

namespace Mirovel::Platform::Paint {

// A picture that is stamped along a stroke, in the sprite's colour, scale and rotation. It is cheap: make one
// for each segment.
//
//     canvas->begin();
//     const Rect changed = brush->drawLine(from, to, area);
//     canvas->end();
//
// Points are those of the render texture. Every stroke answers the rectangle that it may have changed.
class BrushSprite : public stage::Sprite {
public:
    // Null without a picture.
    static BrushSprite* create(const std::string& path) { return stage::createPooled<BrushSprite>(path); }
    static BrushSprite* create(const stage::Sprite* picture);

    // How the alpha of the stamps adds up. Their colour covers older paint whatever this says, and never gets
    // darker or brighter than the brush.
    void setAlphaBlend(int source, int destination) { m_alphaBlend = {source, destination}; }

    // Stamps a quarter of the brush's size apart, on both ends too, and nothing outside the clip.
    stage::Rect drawLine(stage::Point from, stage::Point to, const stage::Rect& clip);
    stage::Rect eraseLine(stage::Point from, stage::Point to, const stage::Rect& clip);
    // One stamp on each point.
    stage::Rect drawLine(const std::vector<stage::Point>& points);
    stage::Rect eraseLine(const std::vector<stage::Point>& points);

private:
    using Stroke = stage::Rect (BrushSprite::*)(const std::vector<stage::Point>&);
    stage::Rect along(stage::Point from, stage::Point to, const stage::Rect& clip, Stroke stroke);
    stage::Rect reach(const std::vector<stage::Point>& points) const;
    void stamp(const std::vector<stage::Point>& points, stage::Blend blend);

    stage::Blend m_alphaBlend;
};

}  // namespace Mirovel::Platform::Paint
