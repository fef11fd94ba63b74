#pragma once

#include "RenderTexture.h"
#include "WhenGraphicsLost.h"

// A copy in memory of what a child painted on a render texture, from which the painting comes back when the
// graphics memory was lost. It lives as long as the render texture.
//
//     KeptPixels::of(*canvas).paint([&] { return brush->drawLine(from, to, area); });
class KeptPixels : public stage::Component {
public:
    static KeptPixels& of(stage::RenderTexture& canvas);  // the first call reads all that is there
    explicit KeptPixels(stage::RenderTexture& canvas);

    // Runs `draw` between the canvas's begin and end. It answers what it changed, and only that is read back.
    void paint(const std::function<stage::Rect()>& draw);

    // Straight colours, bottom row first.
    const stage::Image& pixels() const { return m_pixels; }
    void setPixels(const stage::Image& pixels);  // of the same size; replaces the painting
    void change(const std::function<void(stage::Image&)>& inPlace) {  // which keeps their size
        inPlace(m_pixels);
        upload();
    }
    void clear();
    stage::Rect all() const;

private:
    void upload();

    stage::RenderTexture& m_canvas;
    stage::Image m_pixels;
    stage::WhenGraphicsLost m_lost{[this] { upload(); }};
};
