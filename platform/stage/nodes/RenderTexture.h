#pragma once

#include <string>
#include <vector>

#include "Sprite.h"

namespace stage {

// A picture that nodes are drawn into, transparent at first. As a node it shows it centred on its position,
// whatever its anchor.
//
//     canvas->begin();
//     brush->visit();
//     canvas->end();
class RenderTexture : public Node {
public:
    static RenderTexture* create(int width, int height,
                                 bool withDepth = false) {  // null for a side of 0 or less
        return createPooled<RenderTexture>(width, height, withDepth);
    }
    using Node::init;
    virtual bool init(int width, int height, bool withDepth = false);

    // Between begin and end nodes are drawn here at once, in call order. (0, 0) is the lower left corner.
    // What was set up for drawing before comes back with `end`; pairs may nest.
    void begin();  // keeps the content
    void begin(float red, float green, float blue, float alpha);
    void end();
    void clear(float red, float green, float blue, float alpha);
    // How much of the world is stretched over the picture. Until then, as many points as it has pixels.
    void setView(Size points) { m_view = points; }

    // The sprite that shows the picture. It may go elsewhere, and keeps it when this is gone.
    Sprite* sprite() const { return m_sprite.get(); }
    Texture* texture() const { return m_texture.get(); }  // its first row is at the bottom

    // Straight colours, bottom row first; transparent beyond the edge.
    std::vector<uint8_t> readPixels(const Rect& rect);
    Image newImage();  // upright
    bool save(const std::string& path, bool keepAlpha = true) { return newImage().save(path, keepAlpha); }

private:
    Ptr<Texture> m_texture;
    Ptr<Sprite> m_sprite;
    gl::Framebuffer m_framebuffer;
    Size m_view;
    bool m_withDepth = false;
};

}  // namespace stage
