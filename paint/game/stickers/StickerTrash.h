#pragma once

#include "Sprite.h"

// The can that slides in while a sticker is held. Locations and sizes are percentages of the window.
class StickerTrash : public stage::Node {
public:
    bool init() override;
    void setLocationAndArea(stage::Point location, stage::Size area);  // the area lies around the location

    void moveIn();
    void moveOut(float delay);
    void putAway();  // at once
    void setOpen(bool open);
    bool takes(stage::Point point) const;  // a point of its parent

private:
    stage::Point m_location{90, 20};
    stage::Rect m_area{75, 15, 40, 20};
    stage::Ptr<stage::Sprite> m_cover;
    bool m_isOpen = false;
};
