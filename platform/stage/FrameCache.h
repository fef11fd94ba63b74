#pragma once

#include <string>
#include <unordered_map>

#include "Counted.h"
#include "Texture.h"

namespace stage {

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

// The frames of all sheets that were added, by the names used in content.
//
// A sheet is a property list with "frames" (name → "x,y,width,height" from the picture's top left) and
// "textureFileName", a picture beside the sheet; without that key it has the sheet's name with ".png".
class FrameCache {
public:
    // The picture may be given instead. Frames of the same names are replaced. False, with a log line, when
    // sheet or picture can't be read.
    bool addSheet(const std::string& name, const std::string& picture = {});
    Frame* frame(const std::string& name) const;  // null, with a log line, when no sheet has it
    void removeUnused();                          // those that nobody else holds

private:
    std::unordered_map<std::string, Ptr<Frame>> m_frames;
};

}  // namespace stage
