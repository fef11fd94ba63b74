/*
 * Finds layers by name and changes their order, touch and opacity through the engine nodes behind
 * their records. Records without a node are passed over, as there is nothing to move or fade. A
 * search for a layer on show accepts part of a name, while fading by name wants all of it.
 */
#include "ShownLayers.h"

#include <algorithm>

#include "Actions.h"
#include "CQZActionsInterfaces.h"
#include "ForEachLayer.h"
#include "IContentController.h"
#include "Layer.h"

using namespace stage;
using Interfaces = CQZActionsInterfaces;

namespace {
void fade(const QzObject& object, bool fadeIn, float seconds) {
    for (const auto& part : object.m_children) fade(*part, fadeIn, seconds);
    // Fading in ends at the object's own opacity, so a half transparent one stays so.
    const int opacity = fadeIn ? object.opacity.getInt() : 0;
    if (Node* node = object.getEngineNode())
        node->run(FadeTo::create(seconds, static_cast<uint8_t>(opacity)));
}
}  // namespace

Node* getIteractiveLayer(const InLayers& layers, const std::string& name) {
    const QzLayer* found = findLayer(layers, [&](const QzLayer& layer) {
        // An empty name would be found in any other, so it is ruled out first.
        return !name.empty() && layer.getEngineNode() &&
               layer.name.getString().find(name) != std::string::npos;
    });
    return found ? found->getEngineNode() : nullptr;
}

void loadLayerBeforeAfterLayer(const InLayers& layers, const std::string& name, const std::string& other,
                               bool before) {
    if (!Interfaces::ms_pContentController) return;
    Interfaces::ms_pContentController->loadLayer(name);
    const QzLayer* layer = CCreativeStructHelper::getLayer(layers, name);
    Node *node = layer ? layer->getEngineNode() : nullptr, *neighbour = getIteractiveLayer(layers, other);
    // Beside a neighbour at 4, the layer gets 3 to be behind it or 5 to be in front.
    if (node && neighbour) setLayerZOrder(*node, neighbour->zOrder() + (before ? -1 : 1));
}

void fadeInOutLayerByName(const InLayers& layers, const std::string& name, bool fadeIn, float seconds) {
    forEachLayer(layers, [&](const QzLayer& layer) {
        if (layer.name.getString() != name) return;
        // Touch changes at once, not when the fade is over.
        if (auto* node = dynamic_cast<Layer*>(layer.getEngineNode())) node->setTouchEnabled(fadeIn);
        for (const auto& object : layer.m_childObjects) fade(*object, fadeIn, seconds);
    });
}

void fadeToObject(const QzObject& object, uint8_t opacity, float seconds) {
    if (Node* node = object.getEngineNode()) node->run(FadeTo::create(seconds, opacity));
    for (const auto& part : object.m_children)
        if (Node* node = part->getEngineNode()) node->run(FadeTo::create(seconds, opacity));
}

void setLayerZOrder(Node& layer, int z) {
    layer.setZOrder(z);
    // Touch is set again after the move only where it was on, so a layer that is off stays off.
    auto* touched = dynamic_cast<Layer*>(&layer);
    if (touched && touched->touchEnabled()) touched->setTouchEnabled(true);
}
