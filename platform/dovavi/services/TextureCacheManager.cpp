#include "TextureCacheManager.h"

#include "Director.h"
#include "Post.h"
#include "TextureCache.h"

namespace WUX {

ICacheable::~ICacheable() { TextureCacheManager::getInstance().removeObject(this); }

TextureCacheManager& TextureCacheManager::getInstance() {
    static auto* manager = new TextureCacheManager;  // scenes may die after every static object
    return *manager;
}

void TextureCacheManager::cacheObject(ICacheable* object, ITextureCacheCallback* callback) {
    {
        std::lock_guard lock(m_lock);
        m_kept[object];
    }
    stage::post([=, this] {
        load(object);
        stage::post([callback] { callback->onCompleted(); });
    });
}

void TextureCacheManager::load(ICacheable* object) {
    {
        std::lock_guard lock(m_lock);
        if (!m_kept.contains(object)) return;  // it may be dead
    }
    std::set<std::string> names;
    object->getTextures(names);
    std::vector<stage::Ptr<stage::Texture>> textures;
    for (const std::string& name : names)
        if (stage::Texture* texture = stage::Director::get().textures().add(name))
            textures.emplace_back(texture);
    std::lock_guard lock(m_lock);
    m_kept[object] = std::move(textures);
}

void TextureCacheManager::removeObject(const ICacheable* object) {
    std::lock_guard lock(m_lock);
    m_kept.erase(object);
}

}  // namespace WUX
