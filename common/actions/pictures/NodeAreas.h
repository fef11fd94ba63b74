#pragma once

#include <optional>
#include <vector>

#include "QzObject.h"

namespace stage {
class Node;
}

// Around the visible children, in the node's own space.
stage::Rect getLayerRect(const stage::Node& node);
// Of all these objects together, in their layer.
stage::Point calculateGroupOfObjectMiddlePosition(const std::vector<QzObject*>& objects);
// Draws a node into the render texture that is being filled: as it stands, or with this point of it in the
// lower left corner.
void visitLayerOnTexture(stage::Node* node, bool unscaled, std::optional<stage::Point> corner = {});
