#pragma once

// "tossingGame": the child flicks a number of items at targets. The layer's configuration file holds the
// levels; the parameter "initLevel" counts them from 0, the tutorial. "numberOfItems" replaces the level's
// number, and "extraNumberOfItems" adds to it. The page hears "tossingGame-failure-",
// "tossingGame-success-notLastLevel" or "tossingGame-success-lastLevel"; with the star system a success goes
// on with "-numberOfStars-" and 1, 2 or 3.
void registerTossingGame();
