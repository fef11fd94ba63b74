#pragma once

#include "BorrowedLayers.h"
#include "MiscCallBacks.h"
#include "PuzzleStructs.h"

// The game of a page whose pieces wait on a deck: a puzzle, jigsaw or doll to dress. One is open at a time.
class PuzzleGame : public MiscCallBacks {
public:
    static PuzzleGame& instance() { return WUX::pageState<PuzzleGame>(); }

    // 0 closed, 1 the child may play, 2 something is on its way.
    static constexpr const char* isOpen = "PuzzleIsOpen";
    static constexpr const char* isSolved = "PlacementPuzzleSuccess";
    static constexpr const char *solved = "2043", *dragBegan = "2044", *dragEnded = "2045";

    // One finger plays, and only on the game's own layers. The instructions are a sound of `speaker`.
    void open(const QzObjectStructPlacementPuzzle& puzzle, QzObject& speaker);
    void close(const QzObjectStructPlacementPuzzle& puzzle);
    void takeDown();  // the deck, and all that was done to the page for it
    void onEnd() override;

    bool isComplete() const { return m_numberOfPlacedPuzzles == m_numberOfPuzzles; }

    BorrowedLayers layers;
    AddedGroups marks;  // on the objects that the pieces stand for
    int m_numberOfPuzzles = 0, m_numberOfPlacedPuzzles = 0;
    bool isPieceMoving = false;
    stage::Weak<stage::Node> m_pTailParticle;

private:
    void setIsTouched(bool touched);

    bool m_pageIsBlocked = false;
};
