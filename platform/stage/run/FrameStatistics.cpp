/*
 * Counts the pictures and, at least half a second after the last figures, writes new averages into
 * a label on a dark panel, which is drawn over the page in each call. Panel and label are made in
 * the first call, which also starts the first measuring period.
 */
#include "FrameStatistics.h"

#include <cstdio>

#include "Clock.h"
#include "Director.h"
#include "Label.h"
#include "Renderer.h"

namespace stage {

void FrameStatistics::draw(Renderer& renderer) {
    constexpr double each = 0.5;  // new figures in each picture couldn't be read
    const double now = Clock::monotonic();
    renderer.renderNow();  // the page is counted, and lies below
    if (!m_panel) {
        m_panel = ColorLayer::create({0, 0, 0, 150}, 0, 0);
        m_figures =
            Label::create("", "Arial", Director::get().winSize().height / 45, {}, HorizontalAlign::left);
        m_figures->setAnchor({0, 0});
        m_panel->addChild(m_figures);
        m_since = now;
    }
    // 30 pictures in 0.5 s give 60.0 a second and 16.7 ms each. The count can't be 0 here: the
    // call that starts a period also adds its own picture below.
    if (const double passed = now - m_since; passed >= each) {
        const Renderer::Statistics& page = renderer.lastFrame();
        char text[100];
        std::snprintf(text, sizeof text, "%.1f pictures a second\n%.1f ms each\n%d draw calls\n%d quads",
                      m_pictures / passed, passed * 1000 / m_pictures, int(page.drawCalls), int(page.quads));
        m_figures->setText(text);
        // The panel has no size until the first figures are there; then it follows the text.
        m_panel->setContentSize(m_figures->contentSize());
        m_since = now;
        m_pictures = 0;
    }
    ++m_pictures;
    m_panel->visit(renderer, {}, 0);
}

}  // namespace stage
