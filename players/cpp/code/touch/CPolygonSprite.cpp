/*
 * Hands the renderer a callback that runs later, so the corners and the matrix are copied into it
 * instead of being read from the node.
 */
#include "CPolygonSprite.h"

#include "Director.h"
#include "Primitives.h"
#include "Renderer.h"

using namespace stage;

void CPolygonSprite::draw(Renderer& renderer, const Affine& transform, unsigned) {
    renderer.custom(globalZ(), [corners = m_corners, matrix = Mat4(transform)] {
        Director& director = Director::get();
        director.pushMatrix();
        director.loadMatrix(matrix);
        primitives::polygon(corners, true);
        director.popMatrix();
    });
}
