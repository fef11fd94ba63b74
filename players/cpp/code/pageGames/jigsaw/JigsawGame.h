#pragma once

// The jigsaw: one picture after the other falls into pieces, which the child drags from a deck onto a board.
// It is played on a page of its own, "jigsaw_puzzle", unless its object says otherwise.
void registerJigsawGame();
