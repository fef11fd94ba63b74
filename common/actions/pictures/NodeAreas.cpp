/*
 * Measures the common box of several nodes and draws a node into a render texture regardless of
 * its place on the page.
 */
#include "NodeAreas.h"

#include "Director.h"
#include "RenderTexture.h"

using namespace stage;

namespace {
// A render texture has no size; its sprite has one.
Rect boxOf(const Node& node) {
    const auto* painted = dynamic_cast<const RenderTexture*>(&node);
    return painted ? node.nodeToParent() * painted->sprite()->boundingBox() : node.boundingBox();
}

template <class Nodes>
Rect boxAround(const Nodes& nodes) {
    // Starts with no box, because an empty one at (0, 0) could stretch the result to the origin.
    std::optional<Rect> box;
    for (const Node* node : nodes) box = box ? box->united(boxOf(*node)) : boxOf(*node);
    return box.value_or(Rect{});
}
}  // namespace

Rect getLayerRect(const Node& node) {
    std::vector<const Node*> visible;
    for (const auto& child : node.children())
        if (child->visible()) visible.push_back(child.get());
    return boxAround(visible);
}

Point calculateGroupOfObjectMiddlePosition(const std::vector<QzObject*>& objects) {
    std::vector<const Node*> nodes;
    for (const QzObject* object : objects)
        if (const Node* node = object->getEngineNode()) nodes.push_back(node);
    // Objects without a node are left out; with none at all the middle is (0, 0).
    const Rect box = boxAround(nodes);
    return {box.midX(), box.midY()};
}

void visitLayerOnTexture(Node* node, bool unscaled, std::optional<Point> corner) {
    if (!node) return;
    const Point scale{node->scaleX(), node->scaleY()};
    if (unscaled) node->setScale(1);
    Director& director = Director::get();
    director.pushMatrix();
    // Not by its position: a layer's boundaries would stay behind.
    if (corner) {
        // Also cancels the node's own position: corner (100, 50) and position (20, 0) give (-120,
        // -50), and visit adds the 20 again.
        const Point way = -*corner - node->position();
        director.loadMatrix(Mat4(director.modelView().flat() * Affine{.tx = way.x, .ty = way.y}));
    }
    node->visit();
    director.popMatrix();
    node->setScale(scale.x, scale.y);
}
