#pragma once

// Guests ask for products, and the child serves them against the clock. The player brings the timers, the
// happy meter and the clock; content shows guests and products, and plays the game's steps by "serveIt".
void registerServeItGame();
