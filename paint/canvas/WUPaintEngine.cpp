/*
 * Paints strokes, stamps and bucket fills into a render texture as large as the window, with the
 * page's outlines, a texture and a background picture as sprites around it. Strokes and stamps are
 * drawn straight into the render texture. The bucket works on a copy of its pixels, m_textureMap,
 * which is written back whole; strokes, stamps and resets empty that copy, so that the next fill
 * reads it anew. A reset and a delayed fill may still be pending when something else happens, so
 * both leave a record by which they can be finished early or dropped.
 */
#include "WUPaintEngine.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "Actions.h"
#include "Drawing.h"
#include "GameHelpers.h"
#include "OwnPictures.h"
#include "Texture2DMutable.h"

using namespace stage;

namespace {
enum CanvasZ { canvasPictureZ = 1, paintingZ, textureZ, pageZ };
constexpr Color4 erased{255, 255, 255, 0};
constexpr int bucketTolerance = 4;  // summed over the four channels

// Pixels are four bytes: red, green, blue, alpha.
bool isGrey(const uint8_t* pixel) { return pixel[0] == pixel[1] && pixel[1] == pixel[2] && pixel[0] != 255; }
// Transparent pixels may have grey colour bytes, such as 0, 0, 0, so alpha is asked first. Reading
// on from &pixel.r needs the channels to lie in memory as red, green, blue, alpha.
bool isGreyPaint(Color4 pixel) { return pixel.a != 0 && isGrey(&pixel.r); }

// Transparent pixels match whatever their colour bytes are. Otherwise a grey pixel matches
// nothing, not even the same grey, which is what stops the bucket. With a target of 200, 100, 50,
// 255, the pixel 202, 101, 50, 254 still matches (2 + 1 + 0 + 1 = 4), but 203, 101, 50, 254
// doesn't.
bool matches(const uint8_t* pixel, const uint8_t* target) {
    if (pixel[3] == 0 && target[3] == 0) return true;
    return !isGrey(pixel) && std::abs(pixel[0] - target[0]) + std::abs(pixel[1] - target[1]) +
                                     std::abs(pixel[2] - target[2]) + std::abs(pixel[3] - target[3]) <=
                                 bucketTolerance;
}

template <class Visit>
void forEachPixel(Image& image, const Visit& visit) {
    // The loop ends when the pointer equals the end, so the byte count must be a multiple of four.
    // An empty image has no visits.
    uint8_t* const end = image.bytes().data() + image.bytes().size();
    for (uint8_t* pixel = image.bytes().data(); pixel != end; pixel += 4) visit(pixel);
}

Sprite* pictureNamed(const std::string& name) {
    Sprite* picture = Sprite::create(name);
    if (picture) growOwnPicture(*picture, name);
    return picture;
}

Sprite* spriteOfPixels(Image image) { return Sprite::create(Texture2DMutable::create(std::move(image))); }
}  // namespace

bool WUPaintEngine::init() { return Layer::init() && spanPage(); }

// Swaps in an empty render texture of the window's present size. If none can be made, it fails
// before anything has changed, and the old one stays in use. The paint area is set last, because
// it is clipped to the new texture.
bool WUPaintEngine::spanPage() {
    const Size size = Director::get().winSizeInPixels();
    RenderTexture* canvas =
        RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!canvas) return false;
    if (m_canvasTexture) m_canvasTexture->removeFromParent();
    m_canvasTexture = canvas;
    m_canvasTexture->setPosition(middle());
    addChild(m_canvasTexture.get(), paintingZ);
    setCanvasPaintArea({0, 0, size.width, size.height});
    return true;
}

void WUPaintEngine::fitIntoPage() {
    const Size page = Director::get().winSizeInPixels(), before = m_canvasTexture->texture()->size();
    if (page == before) return;
    // Fills to come hold points of the old page, so they are painted now. The pixels are then
    // copied, since spanPage drops the texture they are in.
    finishFills();
    const Image painted = painting().pixels();
    if (!spanPage()) return;
    setContentSize(page);
    const Affine toPage = fromPageOf(before);
    for (Page* outlines : {&m_page, &m_previousPage}) {
        outlines->position = toPage * outlines->position;
        // The player's own grow by themselves.
        if (!isOwnPicture(outlines->name)) outlines->scale = outlines->scale * toPage.a;
    }
    // setImageNamed would be wrong here: it also resets the painting and overwrites the previous
    // page.
    showPage();
    if (m_maskSprite) {
        m_maskSprite->setPosition(middle());
        m_maskSprite->setScale(m_maskSprite->scale() * toPage.a);
    }
    refreshTextureImage();
    // Going by way of the map keeps there what the mask cuts from the canvas. The cut pixels are
    // read back afterwards, so that the cut doesn't count as a change.
    m_textureMap = m_wholePainting.on(page, painted);
    stampCanvasFromMap();
    m_wholePainting.isShownAs(painting().pixels());
}

Point WUPaintEngine::middle() const {
    const Size size = m_canvasTexture->texture()->size();
    return {size.width / 2, size.height / 2};
}

void WUPaintEngine::show(Ptr<Sprite>& shown, Sprite* sprite, int z) {
    if (shown) shown->removeFromParent();
    shown = sprite;
    if (!sprite) return;
    sprite->setPosition(middle());
    addChild(sprite, z);
}

// What shows of a picture, where it stands, on a canvas of its own.
RenderTexture* WUPaintEngine::onCanvas(Sprite& picture) const {
    // The picture needn't be a child of this node: it is drawn with the position, scale and colour
    // it has at the moment.
    const Texture& size = *m_canvasTexture->texture();
    RenderTexture* canvas = RenderTexture::create(size.width(), size.height());
    canvas->begin();
    picture.visit();
    canvas->end();
    return canvas;
}

// --- Strokes

void WUPaintEngine::setCanvasPaintArea(const Rect& area) {
    // The width is cut to what is left of the window's 0 to 100 percent. If these lie at 100 and
    // 900, an area that begins at 300 and is 1000 wide becomes 600 wide.
    const float left = std::max(area.x, xPercToAbsoluteScreenPoint(0));
    const Size size = m_canvasTexture->texture()->size();
    m_paintArea =
        Rect{left, area.y, std::min(area.width, xPercToAbsoluteScreenPoint(100) - left), area.height}
            .intersected({0, 0, size.width, size.height});
}

Color4 WUPaintEngine::determineActualUsedColor(Color4 wanted) const {
    const bool isCanvasColor = Color3{wanted.r, wanted.g, wanted.b} == color() && m_backgroundImage.empty();
    if (wanted.a != 255 || isCanvasColor) return erased;
    // Grey is a wall: an area that was filled with it could never be filled again.
    if (isGrey(&wanted.r)) {
        // One step off is enough for isGrey: 128, 128, 128 becomes 128, 129, 127. Black becomes 0,
        // 1, 0, as blue can't go below 0; green can't overflow, because white doesn't count as
        // grey.
        ++wanted.g;
        if (wanted.b > 0) --wanted.b;
    }
    return wanted;
}

void WUPaintEngine::drawLineWithBrush(BrushSprite& brush, Point from, Point to) {
    const Color3 tint = brush.color();
    // Only the question of erasing is settled here. The brush isn't given the altered grey, so a
    // grey stroke stays a wall for the bucket. The opacity has to be read before the next line
    // makes it full.
    const bool erases = determineActualUsedColor({tint.r, tint.g, tint.b, brush.opacity()}) == erased;
    brush.setOpacity(255);
    brush.texture()->setSmooth(false);
    m_textureMap = {};
    painting().paint([&] {
        return drawMask(erases ? brush.eraseLine(from, to, m_paintArea)
                               : brush.drawLine(from, to, m_paintArea));
    });
}

// The sprite is moved for the drawing only and gets its position back. The mask isn't applied to
// the stamp; clearing m_isMasked makes the next stroke or fill cut the whole painting.
void WUPaintEngine::stampSpriteOnCanvas(Sprite& sprite) {
    const Point position = sprite.position();
    sprite.setPosition(middle());
    painting().paint([&] {
        sprite.visit();
        return painting().all();
    });
    sprite.setPosition(position);
    m_textureMap = {};
    m_isMasked = false;
}

void WUPaintEngine::resetPainting(bool animated) {
    m_fillsToCome.clear();
    if (!animated) return clearPainting();
    // The sprite may outlive the canvas by a frame.
    auto* clear = Call::create([canvas = Weak<WUPaintEngine>(this)] {
        if (canvas) canvas->clearPainting();
    });
    m_canvasTexture->sprite()->run(Sequence::create(FadeOut::create(0.3f), clear, FadeIn::create(0.3f)));
    // Stays set until the faded canvas has been cleared, so that finishReset can tell whether the
    // clearing is still to be done.
    m_resetIsDue = true;
}

void WUPaintEngine::clearPainting() {
    painting().clear();
    // Without this, what a larger page had kept would come back at the next change of size.
    m_wholePainting = {};
    m_textureMap = {};
    m_resetIsDue = false;
}

// Stopping the actions also drops the pending clearing, so it is made up for here. During the
// fade-in it has been done already, and only the opacity is left to set.
void WUPaintEngine::finishReset() {
    m_canvasTexture->sprite()->stopAllActions();
    m_canvasTexture->sprite()->setOpacity(255);
    if (m_resetIsDue) clearPainting();
}

void WUPaintEngine::callOffReset() {
    // With the flag gone, finishReset just ends the fade. It can't bring back a painting that was
    // already cleared.
    m_resetIsDue = false;
    finishReset();
}

// --- The bucket

PixelArea WUPaintEngine::paintPixels() const {
    return {static_cast<int>(m_paintArea.x), static_cast<int>(m_paintArea.y),
            static_cast<int>(m_paintArea.maxX()), static_cast<int>(m_paintArea.maxY())};
}

void WUPaintEngine::updateTextureMap() {
    // A map that is there must be kept: it may hold paint that the mask has cut from the canvas,
    // and pixels that setColor has made transparent.
    if (m_textureMap.empty()) m_textureMap = painting().pixels();
}

void WUPaintEngine::stampCanvasFromMap() {
    painting().setPixels(m_textureMap);
    m_isMasked = false;
    // The empty rectangle is enough, because drawMask widens it to the whole painting while
    // m_isMasked is false.
    if (m_maskSprite) painting().paint([&] { return drawMask({}); });
}

// A finger on a grey stroke means the area beside it.
bool WUPaintEngine::findGoodPixelToPaint(int& x, int& y) const {
    const PixelArea area = paintPixels();
    // The squares grow from the pixel itself to 9 by 9, so a hit lies on the nearest ring that has
    // one. x and y change only on success.
    for (int radius = 0; radius <= 4; ++radius)
        for (int column = x - radius; column <= x + radius; ++column)
            for (int row = y - radius; row <= y + radius; ++row)
                if (area.contains(column, row) && !isGreyPaint(m_textureMap.pixel(column, row))) {
                    x = column, y = row;
                    return true;
                }
    return false;
}

void WUPaintEngine::fillColorFrom(Point point, Color4 wanted) {
    if (!m_paintArea.contains(point)) return;
    int x = static_cast<int>(point.x), y = static_cast<int>(point.y);
    updateTextureMap();
    // Fractions are cut off in paintPixels, so a point at the very edge of the area may still fall
    // on a pixel outside it.
    if (!paintPixels().contains(x, y) || !findGoodPixelToPaint(x, y)) return;
    // The target is a copy, because the flood overwrites the pixel it was read from.
    const Color4 fill = determineActualUsedColor(wanted), target = m_textureMap.pixel(x, y);
    // A fill that matched its target would leave pixels that match again. Past this check, a
    // filled pixel no longer does, so it isn't filled twice.
    if (matches(&target.r, &fill.r)) return;

    uint8_t* const map = m_textureMap.bytes().data();
    const uint8_t* const isOutline = m_isOutline.empty() ? nullptr : m_isOutline.data();
    const size_t width = m_textureMap.width();
    // The first pixel of an outline gets the colour too, so that no gap shows under its soft edge.
    floodFill(paintPixels(), x, y, Neighbours::sides, [=](int column, int row) {
        // In a map 1000 pixels wide, column 20 of row 3 has the index 3020 and begins at byte
        // 12080.
        const size_t index = row * width + column;
        if (!matches(map + 4 * index, &target.r)) return false;
        std::memcpy(map + 4 * index, &fill, 4);
        return !isOutline || !isOutline[index];
    });
    stampCanvasFromMap();
}

void WUPaintEngine::fillAfter(double seconds, Point point, Color4 color) {
    // The action holds only the number. If a reset or finishFills has emptied the map by then, it
    // finds nothing under that number and does nothing.
    m_fillsToCome[++m_lastFill] = {point, color};
    run(Sequence::create(Delay::create(seconds), Call::create([this, number = m_lastFill] {
                             if (const auto fill = m_fillsToCome.extract(number))
                                 fillColorFrom(fill.mapped().point, fill.mapped().color);
                         })));
}

void WUPaintEngine::finishFills() {
    // The reset comes first, or it would wipe out the fills that were asked for after it. These
    // follow in the order of their numbers, whatever their delays.
    finishReset();
    for (const auto& [number, fill] : std::exchange(m_fillsToCome, {})) fillColorFrom(fill.point, fill.color);
}

// --- The colouring page

void WUPaintEngine::setImageNamed(const std::string& name) { setImageNamed(name, {1, 1}, middle()); }

void WUPaintEngine::setImageNamed(const std::string& name, Point scale, Point position, bool goesOn) {
    m_previousPage = std::exchange(m_page, {name, scale, position, goesOn});
    showPage();
    resetPainting();
}

void WUPaintEngine::showPage() {
    show(m_pageSprite, pictureNamed(m_page.name), pageZ);
    if (m_pageSprite) {
        m_pageSprite->setColor({0, 0, 0});
        m_pageSprite->setScale(m_page.scale.x, m_page.scale.y);
        m_pageSprite->setPosition(m_page.position);
        // The part to show may reach beyond the picture: one that is 400 wide is shown from -400
        // to 800, with itself in the middle third.
        const Rect all = m_pageSprite->textureRect();
        if (m_page.goesOn && m_pageSprite->boundingBox().width < 2 * middle().x)
            m_pageSprite->setTextureRect({-all.width, 0, 3 * all.width, all.height});
    }
    // Has to come last, since the outlines are read from the sprite as it is now placed and
    // scaled.
    findOutlines();
}

void WUPaintEngine::setImageNamedScaled(const std::string& name, Point scale, Point position,
                                        bool keepAspect) {
    Point stretch{1, 1};
    // This sprite only tells the size. For a canvas of 1000 by 800, a picture of 500 by 200 is
    // stretched by 2 and 4, or by 2 both ways if it keeps its aspect. If there is none, the scale
    // is used as given.
    if (const Sprite* page = pictureNamed(name)) {
        const Size canvas = boundingBox().size(), own = page->contentSize();
        stretch = {canvas.width / own.width, canvas.height / own.height};
        if (keepAspect) stretch.x = stretch.y = std::min(stretch.x, stretch.y);
    }
    setImageNamed(name, {stretch.x * scale.x, stretch.y * scale.y}, percentageToLocation(position));
}

void WUPaintEngine::restorePreviousPaintImage() {
    // setImageNamed makes the present page the previous one, so a second call goes back again:
    // after A and B, it shows A, then B.
    const Page page = m_previousPage;
    setImageNamed(page.name, page.scale, page.position, page.goesOn);
    setMaskImageName(std::string(m_previousMaskName));
}

void WUPaintEngine::findOutlines() {
    m_isOutline.clear();
    if (!m_pageSprite || !Director::get().hasRenderer()) return;
    const std::vector<uint8_t> pixels = onCanvas(*m_pageSprite)->readPixels(painting().all());
    m_isOutline.resize(pixels.size() / 4);
    constexpr uint8_t faintestOutline = 101;
    // Pixel 10 has its alpha in byte 43; 100 is no outline yet, 101 is one. The order is that of
    // m_textureMap, so the same index serves both.
    for (size_t i = 0; i < m_isOutline.size(); ++i) m_isOutline[i] = pixels[4 * i + 3] >= faintestOutline;
}

// --- The mask

void WUPaintEngine::setMaskImageName(const std::string& name) {
    m_maskSprite = nullptr;
    m_isMasked = false;
    if (!name.empty()) {
        Image mask = Image::fromFile(name);
        if (mask.empty()) return;
        // Each cut multiplies the paint by the mask's alpha. Left at 200, it would take full paint
        // to 200, then to about 156, and so on with further strokes.
        forEachPixel(mask, [](uint8_t* pixel) {
            if (pixel[3] > 128) pixel[3] = 255;
        });
        m_maskSprite = spriteOfPixels(std::move(mask));
        growOwnPicture(*m_maskSprite, name);
        m_maskSprite->setPosition(middle());
        // The mask adds no colour of its own: what is painted below it is kept where its alpha is
        // 255 and cleared where it is 0.
        m_maskSprite->setBlend({0, 770});  // GL_ZERO, GL_SRC_ALPHA
    }
    m_previousMaskName = std::exchange(m_maskName, name);
}

// While the painting is drawn into: cuts the part that changed, or all when that is due. Answers which.
Rect WUPaintEngine::drawMask(Rect changed) {
    if (!m_maskSprite) return changed;
    // After one full cut, only the changed part can have paint outside the mask. The scissor holds
    // the drawing to that part and must be lifted again, or it would clip what is drawn later.
    if (!std::exchange(m_isMasked, true)) changed = painting().all();
    gl::scissor(changed);
    m_maskSprite->visit();
    gl::noScissor();
    return changed;
}

// --- Around the painting

void WUPaintEngine::setColor(Color3 rgb) {
    ColorLayer::setColor(rgb);
    if (m_textureSprite) m_textureSprite->setColor(rgb);
    updateTextureMap();
    // Stamped before the loop, so the canvas still shows the paint that the loop takes out of the
    // map. A fill that uses this map clears it there, too.
    stampCanvasFromMap();
    // Paint of this colour can't be told from the canvas any more: the bucket doesn't stop there.
    forEachPixel(m_textureMap, [rgb](uint8_t* pixel) {
        if (pixel[0] == rgb.r && pixel[1] == rgb.g && pixel[2] == rgb.b) std::memcpy(pixel, &erased, 4);
    });
}

void WUPaintEngine::setTextureWithFileName(const std::string& name) {
    m_textureName = name;
    refreshTextureImage();
}

void WUPaintEngine::setBackgroundImage(Image image) {
    m_backgroundImage = std::move(image);
    refreshTextureImage();
}

void WUPaintEngine::refreshTextureImage() {
    Sprite* texture = pictureNamed(m_textureName);
    Sprite* background =
        texture && !m_backgroundImage.empty() ? Sprite::create(Texture::create(m_backgroundImage)) : nullptr;
    if (background) {
        const Size canvas = m_canvasTexture->texture()->size(), own = background->contentSize();
        // The larger factor covers the canvas: 500 by 500 on 1000 by 800 gives 2 and 1.6, so 2,
        // and the rest hangs over.
        background->setScale(std::max(canvas.width / own.width, canvas.height / own.height));
        for (Sprite* picture : {background, texture}) picture->setPosition(middle());
        Image below = onCanvas(*background)->newImage(), above = onCanvas(*texture)->newImage();
        const uint8_t* color = below.bytes().data();
        // The texture keeps its alpha and takes its colours from the background. Both images have
        // the canvas's size, so one pointer can keep step with the other.
        forEachPixel(above, [&](uint8_t* pixel) {
            std::memcpy(pixel, color, 3);
            color += 4;
        });
        background = spriteOfPixels(std::move(below));
        texture = spriteOfPixels(std::move(above));
    } else if (texture) {
        texture->setColor(color());
    }
    show(m_backgroundSprite, background, canvasPictureZ);
    show(m_textureSprite, texture, textureZ);
}

// --- Files

bool WUPaintEngine::saveCanvasToFile(const std::string& path) const {
    // The painting has its bottom row first, so it is turned over for the file.
    return upsideDown(getPaintedImage()).save(path);
}

void WUPaintEngine::restoreCanvasFromFile(const std::string& path) {
    if (Sprite* saved = Sprite::create(Texture::create(Image::fromFile(path)))) stampSpriteOnCanvas(*saved);
}

bool WUPaintEngine::saveWholePainting(const std::string& path) const {
    return upsideDown(m_wholePainting.with(getPaintedImage())).save(path);
}

void WUPaintEngine::openPainting(const std::string& path) {
    Image saved = Image::fromFile(path);
    const Size page = m_canvasTexture->texture()->size();
    // A painting that is too large either way is kept whole in m_wholePainting, and only the part
    // for this page is stamped. It is turned over for that and back again.
    if (saved.width() > page.width || saved.height() > page.height)
        saved = upsideDown(m_wholePainting.opened(page, upsideDown(std::move(saved))));
    if (Sprite* sprite = Sprite::create(Texture::create(saved))) stampSpriteOnCanvas(*sprite);
    m_wholePainting.isShownAs(getPaintedImage());
}
