/*
 * Catches a scene in a picture and draws that on the mesh; end() needs the picture, so it may
 * follow only a begin() that returned true.
 */
#include "BentPage.h"

#include <cmath>

#include "Director.h"
#include "Drawing.h"
#include "View.h"

namespace stage {

void BentPage::flatten(int columns, int rows) {
    mesh.init(columns, rows, Director::get().winSize());
    opacity = 255;
}

bool BentPage::begin() {
    const Size size = mesh.size();
    // Made once and kept; after a failure the next call tries again.
    if (!m_picture) {
        const Rect frame =
            Director::get().view().toFrame({0, 0, size.width, size.height});  // as sharp as ever
        m_picture = RenderTexture::create(static_cast<int>(std::ceil(frame.width)),
                                          static_cast<int>(std::ceil(frame.height)));
    }
    if (!m_picture) return false;
    m_picture->setView(size);
    m_picture->begin(0, 0, 0, 1);
    return true;
}

void BentPage::draw(Renderer& renderer) const {
    if (!m_picture || !opacity) return;
    // Both are on for the mesh alone and must be off again for whatever is drawn next.
    gl::perspective(true);
    gl::depthTest(true);
    mesh.draw(renderer, m_picture->texture(), opacity);
    gl::depthTest(false);
    gl::perspective(false);
}

}  // namespace stage
