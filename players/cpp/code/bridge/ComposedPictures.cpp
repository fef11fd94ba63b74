/*
 * Composes pictures in offscreen textures: masked pieces, thumbnails, objects flattened together
 * with their parts, and snapshots of nodes. The usual path is that picturesOf() builds a temporary
 * tree of sprites, draw() puts it on a canvas with a blend that suits the step, and shown() wraps
 * the canvas texture in an upright sprite. composed() and buildRenderTexture() also attach a
 * Redrawing component, which paints again after the graphics memory was lost. A canvas begins at
 * the origin, so pictures are shifted there, and drawing must happen between begin() and end().
 */
#include "ComposedPictures.h"

#include "CQzSprite.h"
#include "Director.h"
#include "GameHelpers.h"
#include "ObjectNode.h"
#include "RenderTexture.h"
#include "Units.h"
#include "WhenGraphicsLost.h"

using namespace stage;

namespace {
constexpr Blend replace{1, 0};       // GL_ONE, GL_ZERO
constexpr Blend whereDrawn{772, 0};  // GL_DST_ALPHA, GL_ZERO
constexpr Blend erase{0, 771};       // GL_ZERO, GL_ONE_MINUS_SRC_ALPHA
constexpr Blend behind{773, 1};      // GL_ONE_MINUS_DST_ALPHA, GL_ONE

RenderTexture* canvasOf(Size size) {
    // Sides are cut to whole pixels: 10.7 becomes 10.
    return RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
}

Sprite* shown(Texture* canvas) {
    Sprite* sprite = Sprite::create(canvas);
    // A render texture's rows run from the bottom up, so its picture would stand on its head
    // without the flip.
    sprite->setFlipY(true);
    return sprite;
}

// Place and blend are lent for one visit and then put back, so the same sprite can be drawn
// several times, as smallPicture() does.
void draw(Sprite& sprite, Point place, Blend blend) {
    const Point position = sprite.position();
    const Blend before = sprite.blend();
    sprite.setPosition(place);
    sprite.setBlend(blend);
    sprite.visit();
    sprite.setPosition(position);
    sprite.setBlend(before);
}

// What was drawn into a texture goes with the graphics memory. The node that shows it hears of that.
class Redrawing : public Component {
public:
    explicit Redrawing(std::function<void()> draw) : m_lost(std::move(draw)) {}

private:
    WhenGraphicsLost m_lost;
};

// A picture of the object, composed now and whenever it was lost.
Sprite* composed(const QzObject& object, const std::function<Sprite*()>& compose) {
    Sprite* sprite = compose();
    if (!sprite) return nullptr;
    // The raw pointer is good because the sprite owns the component that holds it. The object may
    // go earlier and is held weakly; compose refers to it too, so it may run only after that
    // check.
    const auto redrawing = make<Redrawing>([sprite, compose, shown = Weak<const QzObject>(&object)] {
        // shown() sets this flip. Where it is gone, the sprite has since been given another
        // picture, which must stay.
        const bool showsFile = !sprite->flipY();  // by now
        Sprite* again = shown && !showsFile ? compose() : nullptr;
        if (!again) return;
        // The node stays and only takes over texture and rectangle, so whoever holds it notices
        // nothing.
        sprite->setTexture(again->texture());
        sprite->setTextureRect(again->textureRect());
    });
    sprite->addComponent(redrawing.get());
    return sprite;
}

// Where a node must stand for its box to begin at the origin.
Point intoCorner(const Node& node) { return node.position() - node.boundingBox().origin(); }

Sprite* drawn(Sprite& sprite) {
    RenderTexture* canvas = canvasOf(sprite.boundingBox().size());
    if (!canvas) return nullptr;
    canvas->begin();
    // A box that begins at (30, 20) with its node at (50, 50) gives the place (20, 30), which
    // moves the box to the origin.
    draw(sprite, intoCorner(sprite), replace);
    canvas->end();
    return shown(canvas->texture());
}

// The object's picture, as large as it is and not turned, since its node is; and those of its parts upon it.
Sprite* picturesOf(const QzObject& object, size_t image = 0) {
    const std::string name = object.image.getStringSafely(image);
    Sprite* sprite = name.empty()
                         ? nullptr
                         : CQzSprite::create(name, object.image.getAttribute(image, "spriteSheet"), object);
    // Without a picture of its own an object gives nothing, and its parts are left out with it.
    if (!sprite) return nullptr;
    sprite->setAnchor({object.anchorPositionX.getFloat(), object.anchorPositionY.getFloat()});
    sprite->setFlipX(object.flipX.getBool());
    sprite->setFlipY(object.flipY.getBool());
    for (const auto& part : object.m_children)
        if (Sprite* child = picturesOf(*part)) {
            child->setPosition(Qz2Engine::pointOfPart(part->basePosition.getPos()));
            child->setRotation(part->rotate.getFloat());
            child->setScale(part->scale.getFloat());
            if (part->isGenerated()) {  // a game has given it the look that an object has on its page
                scaleNode(*part, *child, true);
                tintNode(*part, *child);
                child->setOpacity(uint8_t(part->opacity.getInt()));
            }
            sprite->addChild(child, 1);
        }
    return sprite;
}

Sprite* flatPicture(const QzObject& object) {
    Sprite* picture = picturesOf(object);
    return picture ? drawn(*picture) : nullptr;
}

// What isn't transparent, and one pixel around it: drawn alone, that looks as it does in the whole.
Rect filledPart(const Image& image) {
    // Both ranges start inside out, so the first filled pixel sets them. right and bottom lie one
    // past the last filled pixel: columns 3 to 5 and rows 2 to 4 of a 10 x 10 image give 3, 6, 2
    // and 5, and so a rectangle of 5 x 5 at (2, 1).
    int left = image.width(), right = 0, top = image.height(), bottom = 0;
    for (int y = 0; y < image.height(); ++y) {
        int first = 0, end = image.width();
        while (first < end && !image.pixel(first, y).a) ++first;
        // Past this line the row has a filled pixel, so the search from the right needs no bound.
        if (first == end) continue;
        while (!image.pixel(end - 1, y).a) --end;
        left = std::min(left, first), right = std::max(right, end);
        top = std::min(top, y), bottom = y + 1;
    }
    return Rect{float(left - 1), float(top - 1), float(right - left + 2), float(bottom - top + 2)}
        .intersected({0, 0, float(image.width()), float(image.height())});
}

// The mask covers the whole picture. Most of it is empty, and stays away from the graphics chip.
Texture* cut(Sprite& picture, const Image& mask, const Rect& part) {
    const Rect filled = filledPart(mask);
    Sprite* shape = Sprite::create(
        Texture::create(mask.crop(int(filled.x), int(filled.y), int(filled.width), int(filled.height))));
    RenderTexture* canvas = canvasOf(part.size());
    if (!shape || !canvas) return nullptr;
    const Size whole = picture.boundingBox().size();
    const Point scale{whole.width / float(mask.width()), whole.height / float(mask.height())};
    // Image rows count down from the top while the canvas counts up, so the lower edge of the
    // filled part, maxY, gives y. The corner is measured from the middle of the picture: for a
    // picture of 200 x 100, a scale of 2 and a filled part of 20 x 10 at (10, 5), it is (20 - 100,
    // 50 - 30) = (-80, 20).
    const Point corner{filled.x * scale.x - whole.width / 2, whole.height / 2 - filled.maxY() * scale.y};
    shape->setAnchor({0, 0});
    shape->setScale(scale.x, scale.y);
    canvas->begin();
    // The mask goes first, since the picture is multiplied by the alpha that it leaves.
    draw(*shape, part.origin() + corner, replace);
    draw(picture, part.origin(), whereDrawn);
    canvas->end();
    return canvas->texture();
}

Sprite* maskedPicture(const QzObject& object, MaskedPicture& piece) {
    const std::string file = piece.maskImage.getStringSafely(0);
    Sprite* picture = piece.sourceSprite ? piece.sourceSprite.get() : flatPicture(object);
    if (file.empty() || !picture) return nullptr;
    if (piece.useMaskRect && piece.maskRect.size() != Size{}) {
        // The cut texture is kept in the piece and made again only when it is missing or was lost.
        if (!piece.cutPicture || piece.cutPicture->lost())
            piece.cutPicture = cut(*picture, Image::fromFile(file), piece.maskRect);
        return piece.cutPicture ? shown(piece.cutPicture.get()) : nullptr;
    }
    Sprite* mask = CQzSprite::create(file, "", object);
    if (!mask) return nullptr;
    if (piece.maskRect.size() == Size{}) {  // no game has cut it: the mask lies on the middle of the picture
        const Size size = picture->boundingBox().size();
        return maskedSprite(*picture, *mask, {size.width / 2, size.height / 2}, false);
    }
    Sprite* masked = maskedSprite(*picture, *mask, piece.maskPosition, false);
    // The canvas is as large as the whole picture; the sprite shows just the piece's rectangle of
    // it.
    if (masked) masked->setTextureRect(piece.maskRect);
    return masked;
}

Sprite* smallPicture(const QzThumbnailObject& thumbnail) {
    Sprite* picture = picturesOf(thumbnail);
    const int thickness = thumbnail.thumbnailThickFactor.getInt();
    if (picture && thickness >= 2) {  // thin lines would vanish: they are drawn side by side
        RenderTexture* canvas = canvasOf(picture->boundingBox().size());
        if (!canvas) return nullptr;
        const Point corner = intoCorner(*picture);
        canvas->begin();
        // A thickness of 3 draws nine copies, shifted by 0 to 2 pixels each way. Later ones go
        // behind the earlier ones, so the unshifted picture stays on top.
        for (int x = 0; x < thickness; ++x)
            for (int y = 0; y < thickness; ++y) draw(*picture, corner + Point{float(x), float(y)}, behind);
        canvas->end();
        picture = shown(canvas->texture());
    }
    if (!picture) return nullptr;
    picture->setScale(thumbnail.thumbnailScale.getFloat());
    // Drawn once more at its new scale, so that the texture itself has the thumbnail's size.
    return drawn(*picture);
}
}  // namespace

Sprite* maskedSprite(Sprite& picture, Sprite& mask, Point place, bool cutOut) {
    const Size size = picture.boundingBox().size();
    RenderTexture* canvas = canvasOf(size);
    if (!canvas) return nullptr;
    const Point scale{mask.scaleX(), mask.scaleY()};
    // The mask loses two pixels in each direction: one of 100 x 50 is scaled by 0.98 and 0.96. Its
    // old scale is put back at the end, since the mask belongs to the caller.
    if (mask.boundingBox().size() == size)
        mask.setScale(scale.x * (size.width - 2) / size.width, scale.y * (size.height - 2) / size.height);
    canvas->begin();
    // To cut out, the picture comes first and the mask wipes its shape from it. Otherwise the mask
    // comes first and lets the picture through where it has alpha.
    if (cutOut) {
        draw(picture, intoCorner(picture), replace);
        draw(mask, place, erase);
    } else {
        draw(mask, place, replace);
        draw(picture, intoCorner(picture), whereDrawn);
    }
    canvas->end();
    mask.setScale(scale.x, scale.y);
    return shown(canvas->texture());
}

Sprite* buildMasked(const QzObject& object, MaskedPicture& piece) {
    return composed(object, [&] { return maskedPicture(object, piece); });
}

Sprite* buildThumbnail(const QzThumbnailObject& thumbnail) {
    return composed(thumbnail, [&] { return smallPicture(thumbnail); });
}

Sprite* flattened(const QzObject& object) {
    return composed(object, [&] { return flatPicture(object); });
}

Node* buildRenderTexture(const QzObject& object, size_t image) {
    const Point topLeft = percentageToLocation({object.topLeftX.getFloat(), object.topLeftY.getFloat()});
    const Point bottomRight =
        percentageToLocation({object.topRightX.getFloat(), object.bottomLeftY.getFloat()});
    // y grows upward, so the top has the larger one: corners at (200, 500) and (600, 100) make a
    // canvas of 400 x 400 whose middle stands at (400, 300).
    RenderTexture* canvas = canvasOf({bottomRight.x - topLeft.x, topLeft.y - bottomRight.y});
    if (!canvas) return nullptr;
    canvas->setPosition((topLeft + bottomRight) / 2);
    const auto paint = [=, shown = Weak<const QzObject>(&object)] {
        Sprite* picture = shown ? picturesOf(*shown.get(), image) : nullptr;
        if (!picture) return;
        picture->setPosition(percentageToLocation({50, 50}));
        picture->setRotation(shown->rotate.getFloat());
        scaleNode(*shown.get(), *picture, false);
        canvas->begin();
        // Turns a place in the window into one on the canvas, whose lower left corner is the
        // origin. With the corners above, (500, 300) becomes (300, 200).
        draw(*picture, picture->position() - Point{topLeft.x, bottomRight.y}, replace);
        canvas->end();
    };
    // Unlike in composed(), a loss paints into the same canvas again, so no texture has to be
    // exchanged.
    paint();
    canvas->addComponent(make<Redrawing>(paint).get());
    return canvas;
}

Node* pictureOfNode(Node& node, Size size) {
    // One side of 0 is enough to take the window's size. The node is drawn where it stands,
    // without a shift to the corner.
    RenderTexture* canvas = canvasOf(size.width > 0 && size.height > 0 ? size : Director::get().winSize());
    if (!canvas) return nullptr;
    canvas->begin();
    node.visit();
    canvas->end();
    return canvas;
}
