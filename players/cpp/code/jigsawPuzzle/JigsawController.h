#pragma once

// The controller "JigsawPuzzleController". It cuts the picture of a target object along masks, gives each
// part to a piece object and posts "puzzleReady". The page drags the pieces and passes their touches on.
// After "activate", a piece that comes near its place snaps there and hears "pieceSnappedToPlace"; the last
// one brings "puzzleSolved".
void registerJigsawPuzzleControllers();
