/*
 * Reads the tossed items and the targets from their scene files and finds the part of a target
 * that an item has struck. While a target is read, a loader fills the custom properties of its
 * active sprites. The read function then gathers those sprites from the node tree, and
 * getActiveSprite asks them in that order. A hit is judged by the pixels of the picture and not by
 * its box.
 */
#include "ItemsAndTargets.h"

#include <algorithm>

#include "GameHelpers.h"

namespace TossingGame {

using namespace arcade;
using namespace stage;

namespace {
class TossingGameActiveSpriteLoader : public ClassLoader<TossingGameActiveSprite> {
    void onString(Node& node, Node*, const std::string& property, const std::string& value,
                  WUX::ZvbSimpleReader&) override {
        auto& sprite = static_cast<TossingGameActiveSprite&>(node);
        if (property == "animationToRun") sprite.animationToRun = value;
        if (property == "pixelData") sprite.generatePixelMapFromFile(value);
    }
    void onFloat(Node& node, Node*, const std::string& property, float value,
                 WUX::ZvbSimpleReader&) override {
        if (property == "pointsPercentage")
            static_cast<TossingGameActiveSprite&>(node).pointsPercentage = value;
    }
};
}  // namespace

Ptr<WUX::NodeLoaderLibrary> TossingGameItemView::classes() {
    const auto library = make<WUX::NodeLoaderLibrary>();
    library->registerLoader("TossingGameTossableSprite", make<ClassLoader<TossableSprite>>().get());
    return library;
}

TossingGameItemView* TossingGameItemView::read(const std::string& file) {
    auto* item = readScene<TossingGameItemView>(file, "TossingGameItemView", nullptr, classes().get());
    if (item) item->timelines().setRootNode(item->rootNode);
    return item;
}

bool TossingGameActiveSprite::isTargetHit(const Rect& inWorld) const {
    if (!visible() || opacity() == 0) return false;
    // The box is brought from the world into the space of this sprite's parent, then five points
    // of it are tested. A box from (0, 0) to (10, 20) is tested at (5, 10) and at its four
    // corners, so an opaque spot lying between those points is not noticed.
    const Rect r = parentToWorld().inverted() * inWorld;
    const Point points[] = {{r.midX(), r.midY()},
                            {r.minX(), r.minY()},
                            {r.minX(), r.maxY()},
                            {r.maxX(), r.minY()},
                            {r.maxX(), r.maxY()}};
    return std::ranges::any_of(points,
                               [this](Point point) { return isNonTransparentPixel(point.x, point.y); });
}

TossingGameTargetView* TossingGameTargetView::read(const LevelTargetData& data) {
    const auto library = make<WUX::NodeLoaderLibrary>();
    library->registerLoader("TossingGameActiveSprite", make<TossingGameActiveSpriteLoader>().get());
    auto* target = readPart<TossingGameTargetView>(data.zvbiFile, "TossingGameTargetView", library.get());
    if (!target) return nullptr;
    target->timelines().setRootNode(target->rootNode);
    target->data = data;
    std::vector<Ptr<Node>> nodes = getAllChildrenOfNode(*target->rootNode);
    // The root goes in front, so that a root which is itself an active sprite is gathered too and
    // is asked before its children.
    nodes.emplace(nodes.begin(), target->rootNode);
    for (const Ptr<Node>& node : nodes)
        if (auto* area = dynamic_cast<TossingGameActiveSprite*>(node.get()))
            target->m_activeAreas.emplace_back(area);
    return target;
}

TossingGameActiveSprite* TossingGameTargetView::getActiveSprite(const Rect& inWorld) const {
    // Where active areas overlap, the one that comes first in the tree wins, and its points and
    // animation are used.
    for (const auto& area : m_activeAreas)
        if (area->isTargetHit(inWorld)) return area.get();
    return nullptr;
}

}  // namespace TossingGame
