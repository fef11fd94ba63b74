#pragma once

#include "Node.h"

namespace OstrelMacros {

// A page may be stretched differently in both directions. Gives the node the stretch of its width in its
// height, too, so that circles stay round.
void _makeNodeProportionalByX(stage::Node* node);

}  // namespace OstrelMacros
