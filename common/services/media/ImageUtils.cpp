/*
 * Makes pictures in two ways: by drawing sprites into a render texture, where the blend decides
 * what a mask does, and by working through the pixels of an Image. Drawing goes between begin and
 * end of a canvas, and the result is read or saved after end. createGrayScaleImage and
 * createMaskedImageFromSprite combine both ways: ownPicture draws the sprite, then its pixels are
 * changed. The functions that write files test their paths before they load or draw.
 */
#include "ImageUtils.h"

#include <algorithm>
#include <cmath>

#include "CMService.h"
#include "Drawing.h"
#include "RenderTexture.h"

using namespace stage;

namespace {
// Transparent at first; null when there is no such size.
RenderTexture* canvasFor(Size size, const Sprite& otherwise) {
    const Size own = otherwise.contentSize();
    // Each side falls back by itself: 0 x 200 wanted for a sprite of 64 x 64 gives 64 x 200.
    const auto side = [](float wanted, float given) {
        return static_cast<int>(std::lround(wanted > 0 ? wanted : given));
    };
    return RenderTexture::create(side(size.width, own.width), side(size.height, own.height));
}

// Call it between begin and end of the canvas. It changes the sprite's position and blend for
// good, so the callers pass sprites they have just created.
void drawInMiddle(Sprite& sprite, const RenderTexture& canvas, Blend blend) {
    const Size size = canvas.texture()->size();
    sprite.setPosition(size.width / 2, size.height / 2);
    sprite.setBlend(blend);
    sprite.visit();
}

Image ownPicture(const Sprite& sprite) {
    // A fresh sprite of the same part of the texture is drawn, so the given one keeps its position
    // and blend.
    Sprite* plain = Sprite::create(sprite.texture(), sprite.textureRect());
    RenderTexture* canvas = plain ? canvasFor({}, *plain) : nullptr;
    if (!canvas) return {};
    canvas->begin();
    drawInMiddle(*plain, *canvas, {});
    canvas->end();
    return canvas->newImage();
}
}  // namespace

Image ImageUtils::cropImage(const Image& image) {
    // The bounds start inside out, so the first visible pixel sets all four. Right and bottom lie
    // one past the last pixel: visible pixels at (2, 3) and (5, 4) give 2 to 6 and 3 to 5, a
    // picture of 4 x 2.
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
    // An image of 200 x 100 for 100 x 120 with margin 5 has the ratios 90 / 200 = 0.45 and 110 /
    // 100 = 1.1. Fitting takes 0.45 and draws 90 x 45; otherwise 1.1 draws 220 x 110. An image
    // that already has the size skips this, margin included.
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
    // With the blend below, each channel becomes canvas * (1 - image alpha) - image * canvas
    // alpha, and less than 0 is stored as 0. Where the image is transparent the colour stays,
    // where it is opaque nothing is left. Half opacity already clears an opaque canvas: 0.5 - 0.5
    // = 0.
    gl::blendEquation(gl::Equation::reverseSubtract);
    drawInMiddle(*sprite, *canvas, {772, 771});  // GL_DST_ALPHA, GL_ONE_MINUS_SRC_ALPHA
    canvas->end();
    return canvas->save(file);
}

bool ImageUtils::createOverlayFromImage(const std::string& image, const std::string& overlay,
                                        const std::string& back) {
    // With an empty path nothing is read: both images stay empty, the loops don't run and the
    // result is false.
    Image dark = image.empty() || overlay.empty() || back.empty() ? Image() : Image::fromFile(image),
          light = dark;
    for (int y = 0; y < dark.height(); ++y)
        for (int x = 0; x < dark.width(); ++x) {
            const Color4 pixel = dark.pixel(x, y);
            if (pixel.a == 0) continue;
            // An opaque 204, 136, 68 has darkness 255 - 204 = 51, which becomes black with alpha
            // 51. The rest is 204 and the gain 255 / 204 = 1.25, so the light picture gets an
            // opaque 255, 170, 85. Darkness never exceeds the pixel's alpha, which keeps the rest
            // from going below 0.
            const int darkness = std::min<int>(255 - std::max({pixel.r, pixel.g, pixel.b}), pixel.a);
            dark.setPixel(x, y, {0, 0, 0, uint8_t(darkness)});
            // Opaque black is all darkness. Going on would divide by 255 - 255, so the light
            // picture keeps the pixel as it was.
            if (darkness == 255) continue;
            const float rest = float(pixel.a - darkness), gain = rest > 0 ? pixel.a / rest : 1;
            const auto byte = [](float value) { return uint8_t(std::min(std::lround(value), 255L)); };
            light.setPixel(x, y,
                           {byte(pixel.r * gain), byte(pixel.g * gain), byte(pixel.b * gain),
                            byte(255 * rest / float(255 - darkness))});
        }
    return !dark.empty() && dark.save(overlay) && light.save(back);
}

bool ImageUtils::createMaskedImageFromScene(Node& scene, const std::string& mask, const std::string& file,
                                            Point middle, Size size, Point scale, bool asThumbnail) {
    Sprite* sprite = mask.empty() || file.empty() ? nullptr : Sprite::create(mask);
    RenderTexture* canvas = sprite ? canvasFor(size, *sprite) : nullptr;
    if (!canvas) return false;
    const Size drawn = canvas->texture()->size();
    canvas->begin();
    drawScene(scene, middle, {drawn.width / 2, drawn.height / 2}, scale);
    // Drawn after the scene, the mask adds no colour of its own and multiplies what is there by 1
    // - its alpha. A mask alpha of 0.25 leaves three quarters.
    drawInMiddle(*sprite, *canvas, {0, 771});  // GL_ZERO, GL_ONE_MINUS_SRC_ALPHA
    canvas->end();
    // Cropping comes first, so that the erased surroundings don't make the thumbnail smaller. The
    // margin of 5 leaves 90 x 110 for it.
    return asThumbnail ? scaleImageToTargetSize(cropImage(canvas->newImage()), {100, 120}, true, 5).save(file)
                       : canvas->save(file);
}

Image ImageUtils::createGrayScaleImage(const Sprite& sprite) {
    Image image = ownPicture(sprite);
    // A reference, so the loop changes the image in place. The three colours become their average,
    // 30, 60, 90 giving 60, and alpha stays.
    std::vector<uint8_t>& bytes = image.bytes();
    for (size_t i = 0; i < bytes.size(); i += 4)
        bytes[i] = bytes[i + 1] = bytes[i + 2] = uint8_t((bytes[i] + bytes[i + 1] + bytes[i + 2]) / 3);
    return image;
}

Image ImageUtils::createMaskedImageFromSprite(const Image& source, const Sprite& mask, Point offset) {
    Image image = ownPicture(mask);
    // Converting a float too large for an int is undefined, so far offsets leave here with the
    // mask's own colours.
    if (std::abs(offset.x) > 1e6f || std::abs(offset.y) > 1e6f) return image;
    // Turns the offset, measured upwards, into a row counted from the top. For a source 100 high,
    // a mask 20 high and an offset of 30, top is 50, and mask rows 0 to 19 read source rows 50 to
    // 69. The loop limits keep to the overlap of both pictures.
    const int left = int(offset.x), top = source.height() - int(offset.y) - image.height();
    for (int y = std::max(0, -top); y < std::min(image.height(), source.height() - top); ++y)
        for (int x = std::max(0, -left); x < std::min(image.width(), source.width() - left); ++x) {
            Color4 color = source.pixel(left + x, top + y);
            color.a = image.pixel(x, y).a;
            if (color.a > 0) image.setPixel(x, y, color);
        }
    return image;
}

void ImageUtils::drawScene(Node& scene, Point point, Point place, Point scale) {
    const Point position = scene.position(), before{scene.scaleX(), scene.scaleY()};
    scene.setScale(scale.x, scale.y);
    // With the position at zero, nodeToParent shows where the scale alone puts the point, so the
    // new scale must be set before. For a scene scaled by 2 from its origin, (10, 20) lands on
    // (20, 40); to bring it to (50, 60), the position becomes (30, 20).
    scene.setPosition({});
    scene.setPosition(place - scene.nodeToParent() * point);
    // The flag is shared, so its earlier value is put back after the visit, not simply false.
    const bool ignored = std::exchange(WUX::CMService::m_ignoreLayerVisit, true);
    scene.visit();
    WUX::CMService::m_ignoreLayerVisit = ignored;
    scene.setScale(before.x, before.y);
    scene.setPosition(position);
}

Point ImageUtils::unscaling(const Node& node) {
    // Measures how far the node's diagonal reaches in the world. A node shown at half size gives
    // 512 on each axis, hence a scale of 2; an axis that comes out as 0 can't be divided by and
    // gives 1 for both.
    const Point unit = node.toWorld({1024, 1024}) - node.toWorld({});
    return unit.x != 0 && unit.y != 0 ? Point{1024 / unit.x, 1024 / unit.y} : Point{1, 1};
}
