#pragma once

#include "Director.h"
#include "FindLayers.h"

// The tools write into objects of the book's debug menu, which may lack any of them.
inline stage::Node* nodeOf(const QzLayer* layer, const char* id) {
    const QzObject* object = layer ? CCreativeStructHelper::getObjectByQzId(layer, id) : nullptr;
    return object ? object->getEngineNode() : nullptr;
}

// Whether a tool is whole in the window, and no longer after this way.
inline bool wouldLeave(const stage::Node& node, stage::Point way) {
    const stage::Size window = stage::Director::get().winSize();
    const stage::Rect box = node.parentToWorld() * node.boundingBox();
    const auto isWhole = [&](stage::Point by) {
        const stage::Point corner = box.origin() + by;
        return corner.x >= 0 && corner.y >= 0 && corner.x + box.width <= window.width &&
               corner.y + box.height <= window.height;
    };
    return isWhole({}) && !isWhole(way);
}

inline void moveInWindow(stage::Node* node, stage::Point way) {
    if (node && !wouldLeave(*node, way)) node->setPosition(node->position() + way);
}
