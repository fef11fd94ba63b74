#pragma once

// "convertBeltsTap": things ride across the page on one or two belts, and the child taps them, but not the
// bombs. The layer's configuration file names every picture and sound, and the parameter "level" the level.
// The page hears "convertBeltTapGame-fail-timeout", "convertBeltTapGame-fail-bomb" or
// "convertBeltTapGame-success", which may go on with "-numOfStars-" and 1, 2 or 3.
void registerBeltTappingGame();
