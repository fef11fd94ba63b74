#pragma once

#include "Node.h"

// For authors: a node that is nothing but the outline of an area.
class CPolygonSprite : public stage::Node {
public:
    static CPolygonSprite* spriteWithPolygon(const std::vector<stage::Point>& corners) {
        return stage::createPooled<CPolygonSprite>(corners);
    }
    using Node::init;
    bool init(const std::vector<stage::Point>& corners) {
        m_corners = corners;
        return init();
    }
    void draw(stage::Renderer& renderer, const stage::Affine& transform, unsigned flags) override;

private:
    std::vector<stage::Point> m_corners;
};
