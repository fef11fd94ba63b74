#include "ImageUtils.h"

#include <algorithm>
#include <cmath>

#include "Drawing.h"
#include "RenderTexture.h"

using namespace stage;

namespace {
// Transparent at first; null when there is no such size.
RenderTexture* canvasFor(Size size, const Sprite& otherwise) {
    const Size own = otherwise.contentSize();
    const auto side = [](float wanted, float given) {
        return static_cast<int>(std::lround(wanted > 0 ? wanted : given));
    };
    return RenderTexture::create(side(size.width, own.width), side(size.height, own.height));
}

void drawInMiddle(Sprite& sprite, const RenderTexture& canvas, Blend blend) {
    const Size size = canvas.texture()->size();
    sprite.setPosition(size.width / 2, size.height / 2);
    sprite.setBlend(blend);
    sprite.visit();
}
}  // namespace

Image ImageUtils::cropImage(const Image& image) {
    int left = image.width(), right = 0, top = image.height(), bottom = 0;
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x) {
            if (image.pixel(x, y).a == 0) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    return image.crop(left, top, right - left, bottom - top);
}

Image ImageUtils::scaleImageToTargetSize(const Image& image, Size size, bool fit, int margin) {
    Sprite* sprite = Sprite::create(Texture::create(image));
    auto* canvas = RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!sprite || !canvas) return {};
    if (const Size own = sprite->contentSize(); own != size) {
        const float x = (size.width - 2 * margin) / own.width, y = (size.height - 2 * margin) / own.height;
        sprite->setScale(fit ? std::min(x, y) : std::max(x, y));
    }
    canvas->begin();
    drawInMiddle(*sprite, *canvas, {});
    canvas->end();
    return canvas->newImage();
}

bool ImageUtils::createMaskFromImage(const std::string& image, const std::string& file, Size size,
                                     Color4F color) {
    Sprite* sprite = image.empty() || file.empty() ? nullptr : Sprite::create(image);
    RenderTexture* canvas = sprite ? canvasFor(size, *sprite) : nullptr;
    if (!canvas) return false;
    canvas->begin(color.r, color.g, color.b, color.a);
    gl::blendEquation(gl::Equation::reverseSubtract);
    drawInMiddle(*sprite, *canvas, {772, 771});  // GL_DST_ALPHA, GL_ONE_MINUS_SRC_ALPHA
    canvas->end();
    return canvas->save(file);
}

bool ImageUtils::createMaskedImageFromScene(Node& scene, const std::string& mask, const std::string& file,
                                            Point middle, Size size, Point scale) {
    Sprite* sprite = mask.empty() || file.empty() ? nullptr : Sprite::create(mask);
    RenderTexture* canvas = sprite ? canvasFor(size, *sprite) : nullptr;
    if (!canvas) return false;
    const Size drawn = canvas->texture()->size();
    const Point position = scene.position(), before{scene.scaleX(), scene.scaleY()};
    scene.setScale(scale.x, scale.y);
    scene.setPosition({});
    scene.setPosition(Point{drawn.width / 2, drawn.height / 2} - scene.nodeToParent() * middle);
    canvas->begin();
    scene.visit();
    drawInMiddle(*sprite, *canvas, {0, 771});  // GL_ZERO, GL_ONE_MINUS_SRC_ALPHA
    canvas->end();
    scene.setScale(before.x, before.y);
    scene.setPosition(position);
    return canvas->save(file);
}
