#pragma once

class QzObject;
namespace stage {
class Action;
}

// Placement, vocabulary and memorize-and-place puzzles: their buttons, and what pieces do under a finger.
void registerPuzzles();

// A piece that has done its part waits unseen, far outside the window.
stage::Action* getReturnToMenuAction(const QzObject& piece);
