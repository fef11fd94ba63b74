/*
 * Fills the layer's content size with one colour; the alpha is kept as the node's opacity and
 * multiplied in only at drawing.
 */
#include "ColorLayer.h"

#include "Image.h"
#include "Renderer.h"

namespace stage {

bool ColorLayer::init(Color4 color) {
    setColor({color.r, color.g, color.b});
    setOpacity(color.a);
    return init();
}

void ColorLayer::draw(Renderer& renderer, const Affine& transform, unsigned) {
    const Size size = contentSize();
    renderer.rectangle(nullptr, {}, transform, {0, 0, size.width, size.height}, {},
                       premultiplied(color(), shownOpacity()), globalZ());
}

}  // namespace stage
