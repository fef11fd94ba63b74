#pragma once

#include <string>

#include "Sprite.h"

class CGameHelper {
public:
    // A new sprite that shows the same in the same place, or null.
    static stage::Sprite* copySprite(const stage::Sprite* sprite);
    // Another picture, in its own size, at the sprite's place, scale and turn.
    static stage::Sprite* copySprite(const std::string& image, const stage::Sprite* sprite);
};
