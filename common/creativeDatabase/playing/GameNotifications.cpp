/*
 * Looks up the fixed texts of each kind of game in one table and works out how far a puzzle's
 * button and decks slide with its menu. Both lookups go through game(), which falls back to an
 * empty entry, and both distances take their sign from direction(). The table is constant, so the
 * references and pointers given out stay valid for the whole run.
 */
#include "GameNotifications.h"

#include "Notifications.h"
#include "PuzzleStructs.h"
#include "qzLog.h"

namespace {
struct Game {
    int type;
    const char* name;
    NotificationStruct notifications;
};

// The vocabulary puzzle tells with one notification that it opens and that it is open.
constexpr Game games[]{
    {valueOf(CObjectsTypeEnumData, "placementPuzzle"),
     "Placement Puzzle",
     {"2060", "2070", "2065", "2071", "2090", "2100", "2110"}},
    {valueOf(CObjectsTypeEnumData, "vocabularyPuzzle"),
     "Vocabulary Puzzle",
     {"2061", "2066", "2066", "2073", "2091", "2101", "2111"}},
    {valueOf(CObjectsTypeEnumData, "dressUpPuzzle"),
     "Dress Up",
     {"2062", "2074", "2067", "2075", "2092", "2102", "2112"}},
    {valueOf(CObjectsTypeEnumData, "memorizeAndPlace"),
     "Memorize And Place",
     {"2063", "2076", "2068", "2077", "2093", "2103", "2113"}},
    {valueOf(CObjectsTypeEnumData, "decorationDressUp"),
     "Decoration Dress Up",
     {"2064", "2078", "2069", "2079", "2094", "2104", "2114"}},
    {valueOf(CObjectsTypeEnumData, "objectCreation"),
     "Object Creation Dress Up",
     {"2115", "2116", "2118", "2117", "2119", "2120", "2121"}},
    {valueOf(CObjectsTypeEnumData, "jigsawPuzzle"),
     "",
     {"2060", "2070", "2065", "2071", "2090", "2100", "2110"}},
    {valueOf(CObjectsTypeEnumData, "findItemInScene"), "", {Notification::findOrStop}},
    {valueOf(CObjectsTypeEnumData, "memoryGame"), "", {Notification::startMemory}},
};

// The first entry of the type wins. An unknown type gets an entry with empty texts, which is
// static so that it outlives the call that returns it.
const Game& game(int type) {
    static constexpr Game none{-1, "", {}};
    for (const Game& known : games)
        if (known.type == type) return known;
    return none;
}

float menuWidth(const QzObjectStructPlacementPuzzle& puzzle) {
    return puzzle.menuWidth.getFloat() +
           (puzzle.m_pCategoriesDeck ? puzzle.m_pCategoriesDeck->menuWidth.getFloat() : 0);
}

// 1 when the menu comes in from the left, −1 from the right. Menus above and below move nothing.
int direction(const QzObjectStructPlacementPuzzle& puzzle, const char* caller) {
    switch (puzzle.menuPosition.getEnum()) {
        case valueOf(CPositionEnumData, "left"):
            return 1;
        case valueOf(CPositionEnumData, "right"):
            return -1;
    }
    // Either distance becomes 0 after this, since both are multiplied by the result.
    qzLog(3, "QZ", "CCreativeStructHelper::%s - qzMenuPosition not support this position", caller);
    return 0;
}
}  // namespace

namespace CCreativeStructHelper {

const NotificationStruct& getNotificationId(int gameType) { return game(gameType).notifications; }

const char* getPuzzleName(int gameType) { return game(gameType).name; }

float getPuzzleButtonMovePositions(const QzObjectStructPlacementPuzzle& puzzle) {
    if (!puzzle.menuHovering.getBool()) return 0;
    const int way = direction(puzzle, "getPuzzleButtonMovePositions");
    const float fromMiddle = puzzle.basePosition.getPos().x - 50;
    // With a left menu a button at 30 gives 1 × −20, so it moves by the menu's width; one at 70
    // gives 20 and stays. A button exactly in the middle moves with either menu.
    return way * fromMiddle <= 0 ? way * menuWidth(puzzle) : 0;
}

// Unlike the button, the decks move whether or not the menu hovers: a start of 5 and a width of 35
// give 40, or −40 from the right.
float getPuzzleDecksMovePositions(const QzObjectStructPlacementPuzzle& puzzle) {
    return direction(puzzle, "getPuzzleDecksMovePositions") *
           (puzzle.menuWidthStart.getFloat() + menuWidth(puzzle));
}

}  // namespace CCreativeStructHelper
