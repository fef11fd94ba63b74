#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "Texture.h"

namespace WUX {

// A page or layer that can list the pictures it will show.
class ICacheable {
public:
    virtual ~ICacheable();  // the manager forgets it
    virtual void getTextures(std::set<std::string>& names) = 0;
};

class ITextureCacheCallback {
public:
    virtual ~ITextureCacheCallback() = default;
    virtual void onCompleted() = 0;
};

// Loads the pictures of a page before it is shown, and keeps them until the page takes over.
class TextureCacheManager {
public:
    static TextureCacheManager& getInstance();

    // Any thread. The callback, if any, hears of the end exactly once, on the engine thread in a later frame,
    // whatever became of the pictures and of the object, and is kept until then.
    void cacheObject(ICacheable* object, std::shared_ptr<ITextureCacheCallback> callback);
    // Forgets an object that shows its pictures now. Any pointer will do.
    void removeObject(const ICacheable* object);

private:
    std::set<std::string> missing(ICacheable* object);  // what it needs and isn't loaded; keeps the rest
    void keep(const ICacheable* object, stage::Texture* texture);

    std::mutex m_lock;
    std::map<const ICacheable*, std::vector<stage::Ptr<stage::Texture>>> m_kept;
};

}  // namespace WUX
