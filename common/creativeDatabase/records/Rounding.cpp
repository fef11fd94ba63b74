#include "Rounding.h"

#include "Proportions.h"
#include "QzLayer.h"

using stage::Node;

namespace {
bool isAround(const Node& outer, const Node& node) {
    const Node* parent = node.parent();
    return parent && (parent == &outer || isAround(outer, *parent));
}

// The innermost of these objects that the node is part of and that keeps its proportions.
const QzObject* roundAround(const OwnedRecords<QzObject>& objects, const Node& node) {
    for (const auto& object : objects) {
        const Node* outer = object->getEngineNode();
        if (!outer || !isAround(*outer, node)) continue;
        const QzObject* inner = roundAround(object->m_children, node);
        return inner || !object->preserveAspectRatio.getBool() ? inner : object.get();
    }
    return nullptr;
}
}  // namespace

float roundingOfHeight(const QzObject& object) {
    const float rounding = OstrelMacros::roundingOfHeight();
    const Node* node = object.getEngineNode();
    if (rounding == 1) return 1;
    const QzObject* whole =
        node && object.m_pLayer ? roundAround(object.m_pLayer->m_childObjects, *node) : nullptr;
    if (!whole) return object.preserveAspectRatio.getBool() ? rounding : 1;
    // It sees to its parts, unless it is a slider without a scale of its own: that rounds each item.
    const bool roundsItems = !whole->appearance().scaled && node->parent() == whole->getEngineNode();
    return roundsItems ? rounding : 1;
}
