#include "TextureCache.h"

#include <malloc.h>

#include "Director.h"
#include "FrameCache.h"
#include "Post.h"

namespace stage {

static std::string fullPath(const std::string& name) {
    const std::string path = resolveFile(name);
    return path.empty() ? name : path;  // a file that is gone can still be removed
}

Texture* TextureCache::add(const std::string& name) {
    Texture* texture = get(name);
    return texture ? texture : add(name, Image::fromFile(name));
}

Texture* TextureCache::add(const std::string& name, Image decoded) {
    if (Texture* texture = get(name)) return texture;
    Texture* texture = Texture::create(std::move(decoded));
    if (!texture) return nullptr;
    texture->setFile(fullPath(name));
    m_textures[fullPath(name)] = texture;
    return texture;
}

Texture* TextureCache::get(const std::string& name) const {
    const auto found = m_textures.find(fullPath(name));
    return found == m_textures.end() ? nullptr : found->second.get();
}

void TextureCache::remove(const std::string& name) { m_textures.erase(fullPath(name)); }

void TextureCache::removeUnused() {
    Director::get().frames().removeUnused();
    std::erase_if(m_textures, [](const auto& entry) { return entry.second->references() == 1; });
    // A driver that draws with the processor keeps pictures in ordinary memory, where they leave holes.
    static unsigned times = 0;
    if (++times % 10 == 0) malloc_trim(0);
}

}  // namespace stage
