#pragma once

// The object "paintGame", and the actions of the colouring game and the designer.
void registerPaintGame();
