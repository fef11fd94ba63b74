#pragma once

#include <string>
#include <vector>

namespace stage {
class Sprite;
}

// An object that keeps stickers. What it is given before its page is built appears with it.
class IStickerBook {
public:
    virtual ~IStickerBook() = default;
    virtual void setPendingSticker(stage::Sprite* sticker, const std::string& sound,
                                   const std::string& imagePath) = 0;
    virtual void setActiveBackGroundLayer(const std::vector<std::string>& layers) = 0;
};
