#include "PageGames.h"

#include "CountingGame.h"
#include "FindItemGame.h"
#include "MemoryGame.h"
#include "PuzzleActions.h"
#include "StarsDialog.h"

void registerPageGames() {
    registerStarsDialog();
    registerCountingGame();
    registerMemoryGame();
    registerFindItemGame();
    registerPuzzles();
}
