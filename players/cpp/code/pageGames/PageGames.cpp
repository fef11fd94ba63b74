/*
 * Calls the register function of each page game, so that the program sets them all up with one
 * call. A game whose function is called neither here nor elsewhere stays unknown to the pages.
 */
#include "PageGames.h"

#include "CQZCompoundHealth.h"
#include "CleanGame.h"
#include "CountingGame.h"
#include "DressUpGame.h"
#include "FindItemGame.h"
#include "JigsawGame.h"
#include "Kitchen.h"
#include "MemoryGame.h"
#include "Menus.h"
#include "PaintGame.h"
#include "PuzzleActions.h"
#include "Recordable.h"
#include "ServeItGame.h"
#include "StarsDialog.h"

void registerPageGames() {
    registerStarsDialog();
    registerCountingGame();
    registerMemoryGame();
    registerFindItemGame();
    registerPuzzles();
    registerDressUpGame();
    registerMixing();
    registerBaking();
    registerBiting();
    registerDrinks();
    registerHealth();
    registerServeItGame();
    registerCleanGame();
    registerPaintGame();
    registerJigsawGame();
    registerMenus();
    registerRecordable();
}
