#pragma once

#include <string>

#include "Node.h"
#include "Texture.h"

namespace stage {

class Frame;

// Shows a picture, or a part of one. Setting its content size stretches it.
class Sprite : public Node {
public:
    // Null when the picture can't be loaded. An empty sprite draws nothing and has size 0.
    static Sprite* create() { return createPooled<Sprite>(); }
    static Sprite* create(const std::string& path) { return createPooled<Sprite>(path); }
    static Sprite* create(Texture* texture) { return createPooled<Sprite>(texture); }
    static Sprite* create(Texture* texture, const Rect& rect) { return createPooled<Sprite>(texture, rect); }
    static Sprite* create(Frame* frame) { return createPooled<Sprite>(frame); }
    static Sprite* createWithFrame(const std::string& name);
    Sprite() { setAnchor({0.5f, 0.5f}); }
    using Node::init;
    virtual bool init(const std::string& path);
    virtual bool init(Texture* texture);
    virtual bool init(Texture* texture, const Rect& rect);
    virtual bool init(Frame* frame);

    // Two ways to change the picture. The first keeps the content size and shows the whole new picture in it,
    // the second takes the new picture's size. An empty sprite takes the size in both; what is missing
    // changes nothing and answers false.
    bool setTexture(Texture* texture);
    bool setPicture(Texture* texture);
    bool setPicture(const std::string& path);
    bool setFrame(Frame* frame);  // takes the frame's size
    bool setFrame(const std::string& name);

    Texture* texture() const { return m_texture.get(); }
    // Points for a pixel of its picture, 1 unless set: counts wherever it takes the size of one.
    void setPixelSize(float points);
    // Corners of this many pixels keep their shape when the sprite is stretched, as those of a panel do.
    void setCorner(float pixels) { m_corner = pixels; }
    // The part that is shown, in the picture's pixels from its first row. Setting it takes its size.
    const Rect& textureRect() const { return m_rect; }
    void setTextureRect(const Rect& rect);
    bool flipX() const { return m_flipX; }
    void setFlipX(bool flip) { m_flipX = flip; }
    bool flipY() const { return m_flipY; }
    void setFlipY(bool flip) { m_flipY = flip; }
    // The same part as the renderer takes it: from (0, 0) to (1, 1), with a negative size where flipped.
    Rect texturePart() const;
    Blend blend() const { return m_blend; }
    void setBlend(Blend blend);  // factors that don't exist are refused

    void draw(Renderer& renderer, const Affine& transform, unsigned flags) override;

private:
    void takeSize(Size pixels);

    Ptr<Texture> m_texture;
    float m_pixelSize = 1, m_corner = 0;
    Rect m_rect;
    Blend m_blend;
    bool m_flipX = false, m_flipY = false;
};

}  // namespace stage
