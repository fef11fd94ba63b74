#pragma once

#include "GridMesh.h"
#include "RenderTexture.h"

namespace stage {

// A scene as a sheet of paper: its picture on a grid that bends, turns and slides.
//
//     if (sheet.begin()) {
//         scene->visit(renderer, {}, 0);
//         sheet.end();
//     }
//     sheet.draw(renderer);
class BentPage : public virtual Counted {
public:
    void flatten(int columns = 1, int rows = 1);  // of the window's size, in its place, opaque

    GridMesh mesh;
    uint8_t opacity = 255;

    bool begin();  // false when there is nothing to draw on: a hidden window
    void end() { m_picture->end(); }
    void draw(Renderer& renderer) const;

private:
    Ptr<RenderTexture> m_picture;
};

}  // namespace stage
