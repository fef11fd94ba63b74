#pragma once

#include "Node.h"

namespace OstrelMacros {

// A page may be stretched differently in both directions. Where heights are multiplied by this, circles are
// round.
float roundingOfHeight();
void _makeNodeProportionalByX(stage::Node* node);
void markAsRounded(stage::Node& node);  // the same is done to what it lies in
// By what this has multiplied the height in which a node is seen: its own, or that of what it lies in.
float roundingOfHeight(const stage::Node* node);

}  // namespace OstrelMacros
