#pragma once

// The counting game: level N shows N copies of one item, and each tap on one says the next number.
void registerCountingGame();
