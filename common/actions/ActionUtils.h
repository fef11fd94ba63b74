#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "FindLayers.h"

namespace stage {
class Node;
}

// What several actions and games do to objects and layers on show. What isn't on show is skipped.

// Around the visible children, in the node's own space.
stage::Rect getLayerRect(const stage::Node& node);
// Of all these objects together, in their layer.
stage::Point calculateGroupOfObjectMiddlePosition(const std::vector<QzObject*>& objects);
// Draws a node into the render texture that is being filled: as it stands, or with this point of it in the
// lower left corner.
void visitLayerOnTexture(stage::Node* node, bool unscaled, std::optional<stage::Point> corner = {});

// Of the first layer on show whose name contains this; null when there is none.
stage::Node* getIteractiveLayer(const InLayers& layers, const std::string& name);
// Right behind another one, or right in front of it.
void loadLayerBeforeAfterLayer(const InLayers& layers, const std::string& name, const std::string& other,
                               bool before);

// Between nothing and the opacity that content gives each object. A layer that fades out can't be touched.
void fadeInOutLayerByName(const InLayers& layers, const std::string& name, bool fadeIn, float seconds);
void fadeToObject(const QzObject& object, uint8_t opacity, float seconds);  // with its parts

void setLayerZOrder(stage::Node& layer, int z);  // touches follow what is seen

// Where to write a file of this name in the documents folder, which gets the folders around it; "" for "" and
// for names that lead elsewhere.
std::string newDocumentsFile(const std::string& name);

// Starts what listens to it; see INotificationExecutor for whom it reaches.
void postNotification(const std::string& name, QzObject* sender = nullptr);

void stopReadAlongSound(const InLayers& layers);
// Plays a file once; the object, which may be null, knows the sound as its own.
void playSoundOf(QzObject* object, const std::string& file, float volume = 1);
// In front of all others of its type.
void pumpUpTransformableZOrder(QzObject& object);

// Behind a black curtain: what changes the size of the page isn't seen.
void changeResolutionAndStartBook(const std::function<void()>& changeResolution,
                                  const std::function<void()>& startBook);

// Tells that a dialog opens, then loads its layers in this order, once the node plays its actions.
void openSelectionDialogUtil(stage::Node* node, const std::string& notification,
                             const std::vector<std::string>& layers);

// To be posted after a layer has been loaded from a file.
inline std::string gPersistentNotification;
