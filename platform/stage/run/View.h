#pragma once

#include <string>

#include "Values.h"

namespace stage {

// The window: a frame in pixels that shows a page of fixed size in points.
//
// View points are points of the page counted from the top; world points count from the bottom.
class View {
public:
    // How a page fits a frame of another shape; content uses the numbers too.
    enum class Policy {
        exactFit,     // stretched, each side by itself
        noBorder,     // fills the frame; what juts out is cut off
        showAll,      // wholly visible, with borders
        fixedHeight,  // fills the frame as it is now; the page's width follows the frame's shape
        fixedWidth    // likewise, with its height
    };

    explicit View(std::string title = "Mirovel app") : m_title(std::move(title)) {}

    const std::string& title() const { return m_title; }
    Size frameSize() const { return m_frame; }  // a side of 0 is a hidden window
    void setFrameSize(Size pixels);
    void setDesignResolution(float width, float height, Policy policy);  // until then: the frame's size
    Size designSize() const { return m_design; }
    Policy policy() const { return m_policy; }

    Point toWorld(Point viewPoint) const { return {viewPoint.x, m_design.height - viewPoint.y}; }
    Point toView(Point worldPoint) const { return {worldPoint.x, m_design.height - worldPoint.y}; }
    // Frame pixels: rectangles from the bottom, as drawing takes them; fingers from the top.
    Rect toFrame(const Rect& world) const;
    Point fromFrame(Point pixel) const;
    // The nearest point of the page that can be seen: where a finger stays that drags something out of it.
    Point nearestSeen(Point pixel) const;

private:
    void fit();

    std::string m_title;
    Size m_frame, m_wanted, m_design;
    Policy m_policy = Policy::exactFit;
    Point m_scale{1, 1};  // pixels per point
    Rect m_viewport;      // where the page lies in the frame
};

}  // namespace stage
