#pragma once

#include <string>
#include <unordered_map>

#include "Counted.h"
#include "Texture.h"

namespace stage {

// The pictures that were loaded from files, each once. Names are full paths or those of resources. A file
// that is written anew is forgotten, so that the next `add` reads it.
class TextureCache {
public:
    Texture* add(const std::string& name);  // loads at the first time; null, with a log line, when it can't
    Texture* add(const std::string& name, Image decoded);  // the same for who has read the file
    Texture* get(const std::string& name) const;           // null when it isn't loaded
    void remove(const std::string& name);                  // who holds the texture keeps it
    void removeUnused();  // those that no node or record holds, frames included
    void removeAll() { m_textures.clear(); }

private:
    std::unordered_map<std::string, Ptr<Texture>> m_textures;  // by full path
};

}  // namespace stage
