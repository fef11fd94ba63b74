#pragma once

#include "FindLayers.h"

// The tools write into objects of the book's debug menu, which may lack any of them.
inline stage::Node* nodeOf(const QzLayer* layer, const char* id) {
    const QzObject* object = layer ? CCreativeStructHelper::getObjectByQzId(layer, id) : nullptr;
    return object ? object->getEngineNode() : nullptr;
}
