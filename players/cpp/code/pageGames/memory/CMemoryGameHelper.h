#pragma once

#include "BoardGame.h"
#include "BoardStructs.h"
#include "CCompundsFactory.h"
#include "Figures.h"

// Writes the board of the memory game. Cards are known by their values: 2k and 2k + 1 show picture k.
namespace CMemoryGameHelper {

inline constexpr BoardGame::Board board{"memoryGameStartButton", "memoryGameGameBoard",     2,
                                        "memoryGameOpenClose",   Notification::startMemory, "2520"};

inline constexpr const char *cardsCome = "2521", *cardsGo = "2522";
inline std::string turnUp(int card) { return std::to_string(2523 + card); }
inline std::string turnDown(int card) { return std::to_string(2555 + card); }
inline std::string glow(int card) { return std::to_string(2587 + card); }
int valueOfCard(const QzObject& card);

size_t pairsOf(int level);

void CQZCompoundMemoryGame(QzObjectStructMemoryGame& game, const CompoundPlace& place);

// Two cards for each of the first pictures, shuffled, with their engine nodes. They wait for `cardsCome`.
void buildMemoryGameObjects(QzLayer& layer, const QzObjectStructMemoryGame& game,
                            const std::vector<CGamesHelper::Figure>& pictures, size_t pairs);

}  // namespace CMemoryGameHelper
