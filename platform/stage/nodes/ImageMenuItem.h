#pragma once

#include <string>

#include "SpriteMenuItem.h"

namespace stage {

// A menu item from picture files, "" for none. One that can't load gives an item without that picture.
class ImageMenuItem : public SpriteMenuItem {
public:
    static ImageMenuItem* create(const std::string& normal, const std::string& selected = {},
                                 const std::string& disabled = {}, Callback callback = {});
};

}  // namespace stage
