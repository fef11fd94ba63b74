#pragma once

// "beltTapping": items come along belts at set times; the child taps each until it is wrapped. That gives
// points or time, clears the belts, or changes their speed or direction. The parameters are
// "gameConfiguration" and "level". The page hears "wrappingGame-failure", "wrappingGame-success-notLastLevel"
// or "wrappingGame-success-lastLevel"; with the star system a success adds "-NumOfStars-" and 1, 2 or 3.
void registerWrappingGame();
