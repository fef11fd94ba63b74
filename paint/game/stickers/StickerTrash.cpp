/*
 * Slides a trash can in from beyond the right edge and out again, and lifts its cover while it is
 * open. Moving in or out first stops the slide under way, so the latest call wins, and init() ends
 * in putAway(), which leaves the can hidden until moveIn().
 */
#include "StickerTrash.h"

#include "Actions.h"
#include "GameHelpers.h"
#include "OwnPictures.h"
#include "PaintResources.h"

using namespace stage;

namespace {
constexpr Point trashAway{110, 20};
constexpr float trashSeconds = 0.3f;

Point closedCover() { return Point{2, 48} * ownPictureScale(); }
}  // namespace

bool StickerTrash::init() {
    Sprite* can = tinsora::sprite("painter/stickers/trash-can.png");
    can->setPosition(Point{2, 6} * ownPictureScale());
    addChild(can);
    m_cover = tinsora::sprite("painter/stickers/trash-cover.png");
    addChild(m_cover.get());
    putAway();
    return true;
}

void StickerTrash::setLocationAndArea(Point location, Size area) {
    m_location = location;
    // A size of 40 by 20 around (90, 20) gives an area from (70, 10) to (110, 30).
    m_area = {location.x - area.width / 2, location.y - area.height / 2, area.width, area.height};
}

bool StickerTrash::takes(Point point) const { return m_area.contains(locationToPercentage(point)); }

void StickerTrash::moveIn() {
    stopAllActions();
    setVisible(true);
    run(Ease::create(MoveTo::create(trashSeconds, percentageToLocation(m_location)), Ease::in, 0.2));
}

void StickerTrash::moveOut(float delay) {
    setOpen(false);
    stopAllActions();
    run(Sequence::create(Delay::create(delay), MoveTo::create(trashSeconds, percentageToLocation(trashAway)),
                         Hide::create()));
}

void StickerTrash::putAway() {
    cleanup();
    setVisible(false);
    setPosition(percentageToLocation(trashAway));
    m_cover->setPosition(closedCover());
    m_isOpen = false;
}

void StickerTrash::setOpen(bool open) {
    // This is called with every move of the finger; without the check the cover's short move would
    // start afresh each time and hardly get on.
    if (std::exchange(m_isOpen, open) == open) return;
    m_cover->stopAllActions();
    m_cover->run(MoveTo::create(0.2, closedCover() + Point{0, open ? yPercentageToPoint(3) : 0}));
}
