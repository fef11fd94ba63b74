#pragma once

#include "ColorLayer.h"

namespace stage {

class Label;

// How fast pictures come, and what one takes to draw: small figures in the lower left corner, above the page.
class FrameStatistics {
public:
    void draw(Renderer& renderer);

private:
    Ptr<ColorLayer> m_panel;
    Label* m_figures = nullptr;  // on it
    double m_since = 0;
    int m_pictures = 0;
};

}  // namespace stage
