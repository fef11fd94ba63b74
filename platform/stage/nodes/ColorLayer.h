#pragma once

#include "Layer.h"

namespace stage {

// A filled rectangle, of the window's size unless told otherwise.
class ColorLayer : public Layer {
public:
    static ColorLayer* create(Color4 color) { return createPooled<ColorLayer>(color); }
    static ColorLayer* create(Color4 color, float width, float height) {
        ColorLayer* layer = create(color);
        if (layer) layer->setContentSize({width, height});
        return layer;
    }
    using Layer::init;
    virtual bool init(Color4 color);
    void draw(Renderer& renderer, const Affine& transform, unsigned flags) override;
};

}  // namespace stage
