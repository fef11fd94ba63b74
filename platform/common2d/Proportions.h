#pragma once

#include "Node.h"

namespace OstrelMacros {

// A page may be stretched differently in both directions. Where heights are multiplied by this, circles are
// round.
float roundingOfHeight();
void _makeNodeProportionalByX(stage::Node* node);

}  // namespace OstrelMacros
