#pragma once

#include "FindLayers.h"

// Calls `use` with each layer, and after it with those on top of it. It may add layers, and replace them.
template <class Use>
void forEachLayer(const InLayers& in, const Use& use) {
    const Layers& layers = in;
    for (size_t i = 0; i < layers.size(); ++i) {
        const std::shared_ptr<QzLayer> layer = layers[i];
        use(*layer);
        forEachLayer(layer->m_subLayers, use);
    }
}
