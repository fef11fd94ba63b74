#pragma once

#include "Node.h"

namespace OstrelMacros {

// A page may be stretched differently in both directions. Where heights are multiplied by this, circles are
// round.
float roundingOfHeight();
void _makeNodeProportionalByX(stage::Node* node);  // makes it round
// For a node that is round because its parent was made so. It counts as round also once it is taken out of there.
void markAsRounded(stage::Node& node);
// `roundingOfHeight()` for a node that was made round or marked, or that lies in one; 1 for any other.
float roundingOfHeight(const stage::Node* node);

}  // namespace OstrelMacros
