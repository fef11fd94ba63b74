/*
 * Loads pictures ahead of time in turns between two threads. The engine thread lists what an
 * object still lacks, a background task reads those files, and each picture is posted back to
 * become a texture. The map of kept textures is shared and guarded by the lock; an object's entry
 * there also tells that it is still wanted.
 */
#include "TextureCacheManager.h"

#include "Director.h"
#include "Image.h"
#include "Post.h"
#include "TextureCache.h"

namespace WUX {

// Entries are keyed by address, so this one must go before another object can get the same
// address.
ICacheable::~ICacheable() { TextureCacheManager::getInstance().removeObject(this); }

TextureCacheManager& TextureCacheManager::getInstance() {
    static auto* manager = new TextureCacheManager;  // scenes may die after every static object
    return *manager;
}

void TextureCacheManager::cacheObject(ICacheable* object, std::shared_ptr<ITextureCacheCallback> callback) {
    {
        std::lock_guard lock(m_lock);
        // Makes an empty entry at once. Without an entry, missing() lists nothing and keep()
        // stores nothing.
        m_kept[object];
    }
    stage::post([=, this] {
        stage::inBackground([=, this, files = missing(object)]() mutable {
            for (const std::string& file : files) {
                const auto picture = std::make_shared<stage::Image>(stage::Image::fromFile(file));
                stage::post([=, this] {
                    keep(object, stage::Director::get().textures().add(file, std::move(*picture)));
                });
            }
            // Moved, since the callback may only die on the engine thread.
            if (callback) stage::post([callback = std::move(callback)] { callback->onCompleted(); });
        });
    });
}

std::set<std::string> TextureCacheManager::missing(ICacheable* object) {
    std::set<std::string> files;
    {
        std::lock_guard lock(m_lock);
        if (!m_kept.contains(object)) return files;  // it may be dead
    }
    // The lock is free again here, because keep() below takes it too and a std::mutex can't be
    // locked twice by one thread.
    object->getTextures(files);
    std::erase_if(files, [&](const std::string& file) {
        stage::Texture* loaded = stage::Director::get().textures().get(file);
        // A null texture passes through keep() without effect, and its file stays in the list.
        keep(object, loaded);
        return loaded;
    });
    return files;
}

void TextureCacheManager::keep(const ICacheable* object, stage::Texture* texture) {
    if (texture && stage::Director::get().hasRenderer()) texture->id();  // goes to the graphics chip
    std::lock_guard lock(m_lock);
    const auto kept = m_kept.find(object);
    if (texture && kept != m_kept.end()) kept->second.emplace_back(texture);
}

void TextureCacheManager::removeObject(const ICacheable* object) {
    std::lock_guard lock(m_lock);
    m_kept.erase(object);
}

}  // namespace WUX
