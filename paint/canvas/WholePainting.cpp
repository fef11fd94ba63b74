/*
 * Keeps one large image of a painting and derives from it what a page shows. Changes made on a
 * page are found by comparing it with m_shown and are merged into m_all before the next page is
 * cut from it. So isShownAs has to follow each change of page, or the comparison would use old
 * pixels.
 */
#include "WholePainting.h"

#include <algorithm>
#include <cmath>

#include "OwnPictures.h"
#include "RenderTexture.h"

using namespace stage;

namespace {
Size sizeOf(const Image& image) { return {float(image.width()), float(image.height())}; }

// Both have the bottom row first.
Image scaled(const Image& picture, float scale, Size size) {
    if (scale == 1 && size == sizeOf(picture)) return picture;
    RenderTexture* canvas = RenderTexture::create(int(size.width), int(size.height));
    Sprite* sprite = Sprite::create(Texture::create(picture));
    const Affine place = aroundMiddle(sizeOf(picture), size, scale);
    sprite->setAnchor({});
    sprite->setPosition(place.tx, place.ty);
    sprite->setScale(scale);
    sprite->setFlipY(true);
    canvas->begin();
    sprite->visit();
    canvas->end();
    return {int(size.width), int(size.height), canvas->readPixels({0, 0, size.width, size.height})};
}
}  // namespace

Image WholePainting::on(Size page, const Image& painted) {
    if (m_all.empty())
        m_all = painted, m_scale = ownPictureScale(sizeOf(painted));
    else if (painted.bytes() != m_shown.bytes())
        addChanges(painted);
    const float scale = ownPictureScale(page);
    // When the page shows everything at full fineness, nothing needs to be remembered, and m_all
    // becomes empty again.
    return scale == m_scale && page == sizeOf(m_all) ? std::exchange(m_all, {})
                                                     : scaled(m_all, scale / m_scale, page);
}

Image WholePainting::opened(Size page, const Image& saved) {
    m_all = saved, m_scale = ownPictureScale(page);
    return scaled(m_all, 1, page);
}

Image WholePainting::with(const Image& painted) const {
    if (m_all.empty()) return painted;
    WholePainting all = *this;
    if (painted.bytes() != m_shown.bytes()) all.addChanges(painted);
    return all.m_all;
}

void WholePainting::addChanges(const Image& painted) {
    const Size page = sizeOf(painted);
    const float pageScale = ownPictureScale(page), finest = std::max(pageScale, m_scale);
    // With 1000 by 800 kept at scale 1 and a page of 1600 by 1200 at scale 2, the kept image is
    // doubled to 2000 by 1600, which holds both.
    const float finer = finest / m_scale, larger = finest / pageScale;
    const Size all{std::ceil(std::max(m_all.width() * finer, page.width * larger)),
                   std::ceil(std::max(m_all.height() * finer, page.height * larger))};
    if (Image::canHave(all.width, all.height)) m_all = scaled(m_all, finer, all), m_scale = finest;

    const float scale = pageScale / m_scale;
    const Image changed = scaled(painted, 1 / scale, sizeOf(m_all));
    const Affine toShown = aroundMiddle(sizeOf(m_all), page, scale);
    for (int y = 0; y < m_all.height(); ++y)
        for (int x = 0; x < m_all.width(); ++x) {
            const Point shown = toShown * Point{float(x) + 0.5f, float(y) + 0.5f};
            const int column = int(std::floor(shown.x)), row = int(std::floor(shown.y));
            // Only pixels that differ on the page are replaced, so untouched parts keep their
            // finer detail.
            if (painted.pixel(column, row) != m_shown.pixel(column, row))
                m_all.setPixel(x, y, changed.pixel(x, y));
        }
}
