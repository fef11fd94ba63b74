#pragma once

#include "Garments.h"
#include "Sprite.h"
#include "SpriteMenuItem.h"

// An empty sprite, and a log line, for a picture that is missing.
inline stage::Sprite* pictureSprite(const std::string& image) {
    stage::Sprite* sprite = stage::Sprite::create(Garments::pathOf(image));
    return sprite ? sprite : stage::Sprite::create();
}

// `selected` may be "". Scripted input finds the item by its name.
inline stage::SpriteMenuItem* pictureItem(const std::string& name, const std::string& normal,
                                          const std::string& selected, stage::MenuItem::Callback callback) {
    auto* item = stage::SpriteMenuItem::create(pictureSprite(normal),
                                               selected.empty() ? nullptr : pictureSprite(selected), nullptr,
                                               std::move(callback));
    item->setName(name);
    return item;
}
