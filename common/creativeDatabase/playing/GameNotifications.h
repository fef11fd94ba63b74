#pragma once

#include <string>

#include "ObjectTypes.h"

class QzObjectStructPlacementPuzzle;

// The games of a page and how they talk with it: each type of game object has notifications of its own.
struct NotificationStruct {
    const char* open = "";  // asks it to open
    const char* isOpen = "";
    const char* internalOpen = "";  // its own objects get ready
    const char* isClose = "";
    const char *hide = "", *show = "", *enable = "";  // its launch button
};

namespace CCreativeStructHelper {

const NotificationStruct& getNotificationId(int gameType);  // texts are "" where it has none

const char* getPuzzleName(int gameType);  // for authors; "" for other games
constexpr bool isDressUp(int type) { return type == valueOf(CObjectsTypeEnumData, "dressUpPuzzle"); }
constexpr bool isDecorationDressUp(int type) {
    return type == valueOf(CObjectsTypeEnumData, "decorationDressUp");
}
constexpr bool isObjectCreationDressUp(int type) {
    return type == valueOf(CObjectsTypeEnumData, "objectCreation");
}
constexpr bool isDressUpType(int type) {
    return isDressUp(type) || isDecorationDressUp(type) || isObjectCreationDressUp(type);
}
constexpr bool isPuzzleGameType(int type) {
    return type == valueOf(CObjectsTypeEnumData, "placementPuzzle") ||
           type == valueOf(CObjectsTypeEnumData, "vocabularyPuzzle") ||
           type == valueOf(CObjectsTypeEnumData, "memorizeAndPlace");
}

// How far the launch button and the decks move to the right as the game's menu comes in, in percent of the
// window; they move back as it closes. A button on the other half of the page stays.
float getPuzzleButtonMovePositions(const QzObjectStructPlacementPuzzle& puzzle);
float getPuzzleDecksMovePositions(const QzObjectStructPlacementPuzzle& puzzle);

}  // namespace CCreativeStructHelper
