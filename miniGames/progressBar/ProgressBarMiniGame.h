#pragma once

// "progressBarMiniGameLayer": a needle slides to and fro, and the child taps while it is in a zone. The page
// names the settings by the parameter "progressBarMiniGameConfigPath". The game never ends by itself: it
// reports every hit, and its close button as a failure.
void registerProgressBarMiniGame();
