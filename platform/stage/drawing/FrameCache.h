#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "Counted.h"
#include "Texture.h"

namespace stage {

class Dictionary;

// A named part of a sheet.
class Frame : public virtual Counted {
public:
    Frame(Texture* texture, const Rect& rect) : m_texture(texture), m_rect(rect) {}
    Texture* texture() const { return m_texture.get(); }
    const Rect& rect() const { return m_rect; }  // in the picture's pixels, from its first row

private:
    Ptr<Texture> m_texture;
    Rect m_rect;
};

// Stays in the cache while somebody holds it, or one of its frames.
struct Sheet : virtual Counted {
    std::string path, picture;
    Ptr<Texture> texture;
    std::unordered_map<std::string, Ptr<Frame>> frames;
};

// The frames of all sheets that were added, by the names used in content.
//
// A sheet is a property list with "frames" (name → "x,y,width,height" from the picture's top left) and
// "textureFileName", a picture beside the sheet; without that key it has the sheet's name with ".png".
class FrameCache {
public:
    // Of a sheet, or of particles and letters, which name theirs alike; "" for other lists.
    static std::string pictureOf(const std::string& file, const Dictionary& list);

    // Reads it at the first time, and once its picture has changed. The picture may be given instead. Its
    // frames go before those of the same names in other sheets. Null, with a log line, when sheet or picture
    // can't be read.
    Sheet* addSheet(const std::string& name, const std::string& picture = {});
    Frame* find(const std::string& name) const;   // null when no sheet has it
    Frame* frame(const std::string& name) const;  // the same, with a log line
    // For an image that may name its sheet, which is then added. Null without such a frame.
    Frame* find(const std::string& name, const std::string& sheet);
    void removeUnused();
    void fileChanged(const std::string& path);  // a sheet that was written is read anew when next added

private:
    std::vector<Ptr<Sheet>> m_sheets;  // the last one that was added at the end
};

}  // namespace stage
