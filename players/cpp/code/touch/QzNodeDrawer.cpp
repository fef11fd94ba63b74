/*
 * Draws aids for authors over an object's node: its rectangle, its touch area with the collision
 * circle, and a grid of the window with banner margins, each behind its own switch. The rectangle
 * goes straight to the renderer, while the other two share one custom callback. That callback
 * draws the touch area under the node's matrix and then resets the matrix, because the grid is
 * laid out in window coordinates.
 */
#include "QzNodeDrawer.h"

#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "IBannerAds.h"
#include "Primitives.h"
#include "Renderer.h"
#include "TouchAreas.h"
#include "Units.h"
#include "View.h"

using namespace stage;
using namespace CCreativeStructHelper;

namespace {
// Where a banner may lie, in red, and how far from there content should end.
void drawBannerMargins(Size window) {
    constexpr float distance = 22;
    const IBannerAds* banner = CQZActionsInterfaces::ms_pBannerAds;
    const bool isLandscape = WUX::ConfigurationService::instance().isLandscape();
    // Converts the ad's height from frame to window units: 50 in a frame 640 high becomes 60 in a
    // window 768 high. Outside landscape or without banners it is 0.
    const float height = isLandscape && banner ? banner->getAdHeight() * window.height /
                                                     Director::get().view().frameSize().height
                                               : 0;
    const auto line = [&](float y, Color4 color) {
        primitives::drawColor(color);
        primitives::line({0, y}, {window.width, y});
        primitives::line({0, window.height - y}, {window.width, window.height - y});
    };
    primitives::lineWidth(4);
    if (isLandscape) line(height, {255, 0, 0, 255});
    line(height + distance, {127, 255, 0, 255});
}

void drawGrid() {
    constexpr int parts = 20;
    const Size window = Director::get().winSize();
    primitives::drawColor({255, 0, 255, 255});
    for (int i = 0; i < parts; ++i) {
        // Even lines are thick, so tenths of the window stand out from twentieths.
        primitives::lineWidth(i % 2 ? 1 : 4);
        const float x = float(i) * window.width / parts, y = float(i) * window.height / parts;
        primitives::line({x, 0}, {x, window.height});
        primitives::line({0, y}, {window.width, y});
    }
    drawBannerMargins(window);
}

void drawTouchArea(const QzObject& object, const Node& node) {
    const Size size = node.contentSize();
    primitives::lineWidth(3);
    if (isTouchAreaDefined(object)) {
        std::vector<Point> corners = touchCorners(object);
        // The node's matrix is in force while drawing, so the corners have to be brought into the
        // node's own coordinates.
        for (Point& corner : corners) corner = node.toNode(corner);
        primitives::polygon(corners, true);
    } else {
        primitives::polygon({{0, 0}, {size.width, 0}, {size.width, size.height}, {0, size.height}}, true);
        primitives::drawColor({255, 0, 0, 255});
        // Runs from the middle to the anchor, and has no length if the anchor is the middle.
        primitives::line({size.width / 2, size.height / 2},
                         {size.width * node.anchor().x, size.height * node.anchor().y});
    }
    if (!object.m_pCollision) return;
    const QzCollision& collision = *object.m_pCollision;
    const auto [x, y] = collision.collisionAnchorPoint.getPos();
    // The matrix scales the circle again, so the scale is divided out first: a radius of 30 on a
    // node scaled by 3 is given as 10. An unset radius, or a scale of 0 that cannot be divided by,
    // falls back to 10.
    const float radius = collision.collisionRadius.atDefault() || node.scaleX() == 0
                             ? 10
                             : xPercentageToPoint(collision.collisionRadius.getFloat()) / node.scaleX();
    primitives::drawColor(object.m_bColliding ? Color4{} : Color4{0, 255, 0, 255});
    primitives::circle({x * size.width, y * size.height}, radius, 0, 100, true);
}
}  // namespace

Color3 QzNodeDrawer::outlineColor(const QzObject& object) const {
    return Qz2Engine::color3B(getColor(object));
}

void QzNodeDrawer::drawOver(const Node& node, Renderer& renderer, const Affine& transform) const {
    const QzObject* object = m_object.get();
    if (!object || !(m_showTouchArea || m_showGrid || m_showRect)) return;
    const Color3 color = outlineColor(*object);
    const Color4 opaque{color.r, color.g, color.b, 255};
    const Size size = node.contentSize();
    if (m_showRect)
        renderer.rectangle(nullptr, {}, transform, {0, 0, size.width, size.height}, {}, opaque,
                           node.globalZ());
    if (!m_showTouchArea && !m_showGrid) return;
    // Only the matrix, colour and size are copied. The node, the object and this drawer are
    // referred to, so they must live until the renderer runs the callback.
    renderer.custom(node.globalZ(), [=, this, &node, matrix = Mat4(transform)] {
        Director& director = Director::get();
        director.pushMatrix();
        director.loadMatrix(matrix);
        primitives::drawColor(opaque);
        if (m_showTouchArea) drawTouchArea(*object, node);
        director.loadMatrix({});
        if (m_showGrid) drawGrid();
        primitives::drawColor({});  // others draw in white unless they say so
        director.popMatrix();
    });
}
