#pragma once

#include <memory>

#include "PuzzlePieces.h"
#include "PuzzleStructs.h"

namespace stage {
class Action;
}

// A vocabulary puzzle presents each piece that is put in place: it grows in the middle of the window, on a
// card, and its word is shown and said, in "vocabularyLetters" letter by letter first.
namespace Vocabulary {

// For the deck. The button is null for a puzzle without words; it waits outside the window.
std::unique_ptr<QzObject> createCloseButton(const QzObjectStructPlacementPuzzle& puzzle);
void addTouchBlocker(QzLayer& deck);

// Starts all else, and answers what the piece has to play. `index` is that of its word.
stage::Action* getVocabularyAction(const QzObjectStructVocabulary& puzzle, QzObjectStructPuzzle& piece,
                                   size_t index, const QzObject* closeButton);
void close();  // cuts it short

}  // namespace Vocabulary
