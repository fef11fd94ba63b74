/*
 * Works out how much the player's own pictures grow with the page, and applies it. What counts is
 * the file that a name leads to, not the name.
 */
#include "OwnPictures.h"

#include <algorithm>
#include <cmath>

#include "CMService.h"
#include "Director.h"
#include "GameHelpers.h"

using stage::Affine;
using stage::Point;
using stage::Size;
using stage::Sprite;

float ownPictureScale(Size page) {
    // Long sides are compared with long ones and short with short, so turning the page changes
    // nothing. 2048 x 1152 gives 1.5, the smaller of 2 and 1.5.
    return std::min(std::max(page.width, page.height) / 1024, std::min(page.width, page.height) / 768);
}

float ownPictureScale() { return ownPictureScale(stage::Director::get().winSize()); }

Affine fromPageOf(Size before) {
    const Size page = stage::Director::get().winSize();
    return aroundMiddle(before, page, ownPictureScale(page) / ownPictureScale(before));
}

Affine aroundMiddle(Size own, Size other, float scale) {
    const auto corner = [=](float side, float otherSide) {
        // From 1024 to 2048 at scale 1.5, the corner lies at 1024 − 512 × 1.5 = 256.
        return std::floor(otherSide / 2) - std::floor(side / 2) * scale;
    };
    return {scale, 0, 0, scale, corner(own.width, other.width), corner(own.height, other.height)};
}

bool isOwnPicture(const std::string& name) {
    return WUX::CMService::isOwnFile(WUX::CMService::lookForFile(name));
}

float pointsPerPixel(const std::string& name) { return isOwnPicture(name) ? ownPictureScale() : 1; }

float narrowing(const std::string& panel) {
    return isOwnPicture(panel) ? std::min(1.f, xPercentageToPoint(100) / (1024 * ownPictureScale())) : 1;
}

Size panelSizeBy(Point closeButton, Point beyond) {
    const Point corner = closeButton + locationToPercentage(beyond * ownPictureScale());
    // The distance from the middle, 50, counts twice: a corner at 90 makes the panel 80 percent
    // wide.
    return {2 * (corner.x - 50), 2 * (corner.y - 50)};
}

Sprite* createOwnPicture(const std::string& name) {
    const std::string file = WUX::CMService::lookForFile(name);
    Sprite* sprite = Sprite::create(file);
    if (sprite) growOwnPicture(*sprite, file);
    return sprite;
}

void growOwnPicture(Sprite& sprite, const std::string& name) { sprite.setPixelSize(pointsPerPixel(name)); }

void coverPage(Sprite& backdrop, const std::string& name) {
    growOwnPicture(backdrop, name);
    // Measured after the growing, so the scale adds just the rest: 1536 x 1152 on a page of 2048 x
    // 1152 needs 4/3. Sizes of 0 are left out below, as they would be divided by.
    const Size page = stage::Director::get().winSize(), own = backdrop.contentSize();
    if (isOwnPicture(name) && own.width > 0 && own.height > 0)
        backdrop.setScale(std::max({1.f, page.width / own.width, page.height / own.height}));
}
