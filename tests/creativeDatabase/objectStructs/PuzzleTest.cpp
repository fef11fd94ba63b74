/*
 * Checks puzzle records and the life of the pictures in their pieces. The record tests put in tags
 * one at a time and then look up object ids by category or list the files, including those that a
 * deck or the player adds. The last test needs a running stage, because it watches when a picture
 * is released.
 */
#include "PuzzlePieces.h"
#include "PuzzleStructs.h"
#include "Run.h"

namespace {

using Texts = std::vector<std::string>;

// Puts in one tag with its attributes and fails the test if the record refuses it. Calling it
// again with the same key adds a further item to a list.
void read(CStrMemberContainer& record, const char* key, const char* text, const Attributes& attributes = {}) {
    std::string error;
    EXPECT_TRUE(record.putVal(key, text, "qzObject", error, attributes)) << error;
}

Texts listedFiles(const CStrMemberContainer& record) {
    FileList files;
    record.AddResourcesToList(files);
    return files.names();
}

TEST(PuzzleRecord, findsPiecesByTheCategoryOfTheirItem) {
    QzObjectStructPlacementPuzzle puzzle;
    read(puzzle, "qzObjectsIdList", "90");
    read(puzzle, "qzObjectsIdList", "1-3,7", {{"category", "1"}});
    read(puzzle, "qzObjectsIdList", "8", {{"category", "1"}});
    read(puzzle, "qzObjectsIdList", "hat", {{"touchSound", "hat.mp3"}});
    read(puzzle, "qzGroupOfObjectsIdList", "20", {{"category", "1"}});
    read(puzzle, "qzGroupOfObjectsIdList", "21-22", {{"category", "2"}});
    // The first item of a category answers alone: 8 is not joined to 1-3,7, and neither is 20 from
    // the groups. Category 2 is found only among the groups.
    EXPECT_EQ(puzzle.getObjectIdsByCategoryIndex(1), (Texts{"1", "2", "3", "7"}));
    EXPECT_EQ(puzzle.getObjectIdsByCategoryIndex(2), (Texts{"21", "22"}));
    // An item with attributes but no category counts as category 0. 90 has no attributes at all
    // and is passed over.
    EXPECT_EQ(puzzle.getObjectIdsByCategoryIndex(0), (Texts{"hat"}));
    EXPECT_EQ(puzzle.getObjectIdsByCategoryIndex(3), Texts());
}

TEST(PuzzleRecord, listsAlsoWhatItsDeckAndThePlayerBringAlong) {
    QzObjectStructVocabulary words;
    read(words, "qzBackgroundImage", "paper.png");
    words.m_pCategoriesDeck = std::make_shared<QzCategoriesDeck>();
    read(*words.m_pCategoriesDeck, "qzNormalImage", "toys.png");
    // Without a close button in the content, the platform's own picture is listed last. Naming one
    // replaces it, as the next check shows.
    EXPECT_EQ(listedFiles(words), (Texts{"paper.png", "toys.png", "platform/games/puzzle/puzzleClose.png"}));
    read(words, "qzCloseButton", "close.png");
    EXPECT_EQ(listedFiles(words), (Texts{"paper.png", "close.png", "toys.png"}));

    QzObjectStructJigsawPuzzle jigsaw;
    read(jigsaw, "qzGameMaskImageList", "heart.png");
    const Texts masks = listedFiles(jigsaw);
    // The player's masks fill the indexes 0 to 38, and the one named by the content comes after
    // them at 39.
    ASSERT_EQ(masks.size(), 40u);
    EXPECT_EQ(masks[0], "platform/games/jigsaw/masks/Puzzle_2_2/full.png");
    EXPECT_EQ(masks[7], "platform/games/jigsaw/masks/Puzzle_4_3/full_TN.png");
    EXPECT_EQ(masks[38], "platform/games/jigsaw/masks/Puzzle_4_3/12.png");
    EXPECT_EQ(masks[39], "heart.png");
}

struct PuzzlePieces : Run {};

TEST_F(PuzzlePieces, holdTheirPictureUntilTheyLeaveThePage) {
    QzObjectStructPuzzleMasked piece;
    piece.sourceSprite = stage::Sprite::create();
    // The weak pointer watches the picture without keeping it alive, so it turns false as soon as
    // the last owner lets go.
    const stage::Weak<stage::Sprite> picture = piece.sourceSprite.get();
    const std::unique_ptr<QzObject> copy = piece.clone();
    piece.reset();
    // A frame passes so that a picture merely waiting for the end of the frame would be gone by
    // now; what is left is held by the copy.
    frame();
    EXPECT_TRUE(picture) << "the copy shows it still";
    copy->reset();
    EXPECT_FALSE(picture);
}

}  // namespace
