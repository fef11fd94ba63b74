#include "Rounding.h"

#include "Proportions.h"
#include "QzObject.h"

float roundingOfHeight(const QzObject& object) {
    using OstrelMacros::roundingOfHeight;
    const stage::Node* node = object.getEngineNode();
    if (!node) return object.preserveAspectRatio.getBool() ? roundingOfHeight() : 1;
    return roundingOfHeight(node) / roundingOfHeight(node->parent());  // what it lies in sees to its parts
}
