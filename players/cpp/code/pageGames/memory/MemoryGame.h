#pragma once

// The memory game: pairs of cards are dealt face down, more at each level, and the child turns two at a time.
void registerMemoryGame();
