#include "PageGames.h"

void registerPageGames() {}
