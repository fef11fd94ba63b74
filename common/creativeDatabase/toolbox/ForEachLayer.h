#pragma once

#include "FindLayers.h"

// Calls `use` with each layer, and after it with those on top of it.
template <class Use>
void forEachLayer(const InLayers& layers, const Use& use) {
    findLayer(layers, [&](QzLayer& layer) {
        use(layer);
        return false;
    });
}
