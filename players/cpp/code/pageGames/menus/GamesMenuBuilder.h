#pragma once

#include "GameActionStructs.h"
#include "MenuStructs.h"

struct CompoundPlace;

// A fan of up to six games that swings down from the top of the window. Its layer is made when the book is
// loaded, with the button that opens it; the fan is added when it first opens.
namespace GamesMenu {

constexpr const char* layerName = "gamesMenuLayer";
constexpr const char *isOpen = "gamesMenuIsOpen", *isMoving = "gamesMenuOpenCloseMovement";
constexpr const char *stateChanged = "2724", *swingIn = "2727", *swingOut = "2728", *gameChosen = "2730";

inline std::string file(const std::string& name) { return "platform/games/gamesmenu/" + name; }

// What starts a game: one notification, or those of a type of puzzle.
struct Game {
    const char *id, *start;
    bool hidesRecordButtons = false;
};
const Game* findGame(const std::string& id);  // null for an unknown one

}  // namespace GamesMenu

void CQZCompoundGamesMenu(QzObjectStructGamesMenu& menu, const CompoundPlace& place);

namespace CGamesMenuHelper {
void buildGamesMenuObjects(QzObjectStructGamesMenu& menu);  // once; its layer must be on screen
}
