/*
 * Loads picture sheets into one table of named frames and finds them there. Adding a sheet reads
 * its property list, loads a single picture and stores a frame for each readable entry, so these
 * frames share one texture. Lookups only search the table.
 */
#include "FrameCache.h"

#include <filesystem>

#include "Director.h"
#include "Journal.h"
#include "Numbers.h"
#include "Post.h"
#include "PropertyList.h"
#include "TextureCache.h"

namespace stage {

bool FrameCache::addSheet(const std::string& name, const std::string& picture) {
    const Dictionary* sheet = Dictionary::createWithContentsOfFile(name);
    const Dictionary* frames = sheet ? sheet->dictionaryForKey("frames") : nullptr;
    if (!frames) {
        if (sheet) log(6, "QZ", "The sheet %s has no frames", name.c_str());
        return false;
    }
    std::string path = picture;
    if (path.empty()) {
        // The picture is sought beside the resolved sheet: "ui/menu.plist" leads to "menu.png" in
        // that folder unless the sheet names another.
        const std::filesystem::path file = resolveFile(name);
        path = file.parent_path() / sheet->stringForKey("textureFileName", file.stem().string() + ".png");
    }
    Texture* texture = Director::get().textures().add(path);
    if (!texture) return false;
    // A bad entry is logged and skipped: an older frame of that name stays, and the answer is
    // still true.
    for (const auto& [key, value] : *frames) {
        float rect[4];
        const auto* text = dynamic_cast<const PropertyText*>(value.get());
        if (text && readNumbers(text->text(), rect))
            m_frames[key] = make<Frame>(texture, Rect{rect[0], rect[1], rect[2], rect[3]});
        else
            log(6, "QZ", "%s: the frame %s needs four numbers", name.c_str(), key.c_str());
    }
    return true;
}

Frame* FrameCache::frame(const std::string& name) const {
    const auto found = m_frames.find(name);
    if (found != m_frames.end()) return found->second.get();
    log(6, "QZ", "No sheet has a frame %s", name.c_str());
    return nullptr;
}

void FrameCache::removeUnused() {
    // One reference is the table's own Ptr.
    std::erase_if(m_frames, [](const auto& entry) { return entry.second->references() == 1; });
}

}  // namespace stage
