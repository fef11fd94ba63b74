/*
 * Makes a sprite for each path that isn't empty, passes null for the others, and hands them with
 * the callback to the pooled item.
 */
#include "ImageMenuItem.h"

#include "Sprite.h"

namespace stage {

ImageMenuItem* ImageMenuItem::create(const std::string& normal, const std::string& selected,
                                     const std::string& disabled, Callback callback) {
    const auto sprite = [](const std::string& path) { return path.empty() ? nullptr : Sprite::create(path); };
    return createPooled<ImageMenuItem>(sprite(normal), sprite(selected), sprite(disabled),
                                       std::move(callback));
}

}  // namespace stage
