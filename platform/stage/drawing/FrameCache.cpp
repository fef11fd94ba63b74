/*
 * Loads sheets, turns their entries into frames that share one texture, and finds frames by name
 * across all sheets. The order of the sheets is the priority: `addSheet` puts a new or known sheet
 * at the end, and `find` searches from there backwards. A sheet whose file or picture has changed
 * is not reused but loaded again beside the old one, whose frames stay valid for those who hold
 * them.
 */
#include "FrameCache.h"

#include <algorithm>
#include <filesystem>

#include "Director.h"
#include "Journal.h"
#include "Numbers.h"
#include "Post.h"
#include "PropertyList.h"
#include "TextureCache.h"

namespace stage {

std::string FrameCache::pictureOf(const std::string& file, const Dictionary& list) {
    const std::filesystem::path path = file;
    // Only a list with "frames" falls back to its own name: "a/b.plist" gives "a/b.png". Other
    // lists without the key end with an empty name.
    const std::string usual = list.dictionaryForKey("frames") ? path.stem().string() + ".png" : "";
    const std::string name = list.stringForKey("textureFileName", usual);
    return name.empty() ? "" : path.parent_path() / name;
}

Sheet* FrameCache::addSheet(const std::string& name, const std::string& picture) {
    TextureCache& textures = Director::get().textures();
    const std::string file = resolveFile(name);
    const auto known = std::find_if(m_sheets.begin(), m_sheets.end(), [&](const auto& sheet) {
        // The last test asks the texture cache again: if the picture now has another texture, the
        // sheet doesn't count as known.
        return sheet->path == file && (picture.empty() || sheet->picture == picture) &&
               textures.get(sheet->picture) == sheet->texture;
    });
    if (known != m_sheets.end()) {
        // Moves the known sheet to the end and keeps the order of the rest: A, B, C becomes B, C,
        // A.
        std::rotate(known, known + 1, m_sheets.end());
        return m_sheets.back().get();
    }
    const Dictionary* list = Dictionary::createWithContentsOfFile(name);
    const Dictionary* frames = list ? list->dictionaryForKey("frames") : nullptr;
    if (!frames) {
        if (list) log(6, "QZ", "The sheet %s has no frames", name.c_str());
        return nullptr;
    }
    const auto sheet = make<Sheet>();
    sheet->path = file;
    sheet->picture = picture.empty() ? pictureOf(file, *list) : picture;
    sheet->texture = textures.add(sheet->picture);
    // Returning before the sheet joins the list means that a failed load leaves the cache as it
    // was.
    if (!sheet->texture) return nullptr;
    for (const auto& [key, value] : *frames) {
        float rect[4];
        const auto* text = dynamic_cast<const PropertyText*>(value.get());
        // A faulty entry costs only its own frame; the others are still added.
        if (text && readNumbers(text->text(), rect))
            sheet->frames[key] = make<Frame>(sheet->texture.get(), Rect{rect[0], rect[1], rect[2], rect[3]});
        else
            log(6, "QZ", "%s: the frame %s needs four numbers", name.c_str(), key.c_str());
    }
    m_sheets.push_back(sheet);
    return sheet.get();
}

Frame* FrameCache::find(const std::string& name) const {
    // Backwards, so that the sheet added last wins when several have the name.
    for (auto sheet = m_sheets.rbegin(); sheet != m_sheets.rend(); ++sheet)
        if (const auto found = (*sheet)->frames.find(name); found != (*sheet)->frames.end())
            return found->second.get();
    return nullptr;
}

Frame* FrameCache::frame(const std::string& name) const {
    Frame* found = find(name);
    if (!found) log(6, "QZ", "No sheet has a frame %s", name.c_str());
    return found;
}

Frame* FrameCache::find(const std::string& name, const std::string& sheet) {
    // If the named sheet can't be added the result is null, even when another sheet has the frame.
    // Once added it is searched first, but a name that it lacks may still come from an older
    // sheet.
    return sheet.empty() || addSheet(sheet) ? find(name) : nullptr;
}

void FrameCache::removeUnused() {
    std::erase_if(m_sheets, [](const auto& sheet) {
        // One reference is the cache's own: the list holds the sheet, and the sheet's table holds
        // each frame. A single frame in use elsewhere keeps the whole sheet.
        return sheet->references() == 1 &&
               std::all_of(sheet->frames.begin(), sheet->frames.end(),
                           [](const auto& entry) { return entry.second->references() == 1; });
    });
}

void FrameCache::fileChanged(const std::string& path) {
    for (const auto& sheet : m_sheets)
        if (sheet->path == path) sheet->path.clear();
}

}  // namespace stage
