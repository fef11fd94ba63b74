#pragma once

#include <string>
#include <vector>

#include "FindLayers.h"

namespace stage {
class Node;
}

// What actions and games do to the layers and objects on show. What isn't on show is skipped.

// Of the first layer on show whose name contains this; null when there is none.
stage::Node* getIteractiveLayer(const InLayers& layers, const std::string& name);
// Right behind another one, or right in front of it.
void loadLayerBeforeAfterLayer(const InLayers& layers, const std::string& name, const std::string& other,
                               bool before);

// Between nothing and the opacity that content gives each object. A layer that fades out can't be touched.
void fadeInOutLayerByName(const InLayers& layers, const std::string& name, bool fadeIn, float seconds);
void fadeToObject(const QzObject& object, uint8_t opacity, float seconds);  // with its parts

void setLayerZOrder(stage::Node& layer, int z);

// What "setPersistentNotification" named last. It is posted when a saved layer has come back.
inline std::string gPersistentNotification;
