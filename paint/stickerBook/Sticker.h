#pragma once

#include <string>

#include "Sprite.h"

// A picture in a sticker book.
class Sticker : public stage::Sprite {
public:
    std::string image;          // "" for a photo, which has no file that would last
    std::string sound;          // when it is tapped
    bool isThrownAway = false;  // it is still seen while it shrinks

    void setGlowing(bool glowing);
    void markAsTrash(bool isTrash);  // dark, and without its glow
    void faceRight(bool right);      // its picture faces left
    bool savePicture(const std::string& path) const;

private:
    stage::Weak<stage::Sprite> m_glow;
};
