#pragma once

#include "BoardGame.h"
#include "BoardStructs.h"
#include "CCompundsFactory.h"
#include "Figures.h"

// Writes the board of the counting game.
namespace CCountingGameHelper {

inline constexpr BoardGame::Board board{"countingGameStartButton", "countingGameGameBoard",     4,
                                        "countingOpenClose",       Notification::startCounting, "2515"};
enum Label : size_t { instructionsLabel = 2, numberLabel };  // their places among the fixed objects
inline constexpr size_t levels = 10;

inline constexpr const char *itemsCome = "2516", *itemsGo = "2517";
// Tells which label repeats its sound when it is touched: 0 the instructions, 1 the number, 2 none.
inline constexpr const char* labelVariable = "countingNumbers";

void CQZCompoundCountingGame(QzObjectStructCountingGame& game, const CompoundPlace& place);

// Both with their engine nodes. The items wait for `itemsCome`.
void buildCountingGameObjects(QzLayer& layer, const QzObjectStructCountingGame& game,
                              const CGamesHelper::Figure& item, size_t level);
void buildCountingNumberObject(QzLayer& layer, const QzObjectStructCountingGame& game, const QzObject& item,
                               size_t number, size_t level);

}  // namespace CCountingGameHelper
