#pragma once

#include "BoardStructs.h"
#include "GameActionStructs.h"
#include "QzScenes.h"

// Writes the layers of the find-item game.
namespace CFindItemInSceneHelper {

inline constexpr const char *buttonLayer = "findItemInSceneLayer",
                            *failureLayer = "findItemInSceneFailureLayer";
inline constexpr const char* instructionsLayer = "findItemInSceneReadalong";
std::string instructionLayerName(size_t index);

// --- Variables
inline constexpr const char* isActive = "findItemInSceneActive";
inline constexpr const char* isMoving = "findItemInSceneInOpenClose";  // the button doesn't answer
inline constexpr const char* activeItem = "findItemActiveItem";        // the index of its entry, or −1
inline constexpr const char* foundItem = "stopItemOnTouchEnded";       // under the finger that found it

// --- Notifications
inline constexpr const char *nextItem = "2509", *hideButton = "2512", *allFound = "2526";

std::unique_ptr<QzActionStructFindTheItem> findItem(FindItemCommand command,
                                                    QzObjectStructFindItemInScene* game = nullptr);

// Gives a page with such a game its button, and a layer below all others that takes the touches that miss.
void FindtemInSceneWorker(QzScenes& book, QzScene& scene);

// Once it is loaded, it asks for the item of this entry.
QzLayer& createFindItemInstructionLayer(const QzScenes& book, QzScene& scene,
                                        const QzObjectStructFindItemInScene& game, size_t index);

}  // namespace CFindItemInSceneHelper
