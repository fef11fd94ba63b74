#pragma once

#include "CCompundsFactory.h"
#include "CPuzzleHelper.h"
#include "GameActionStructs.h"
#include "JigsawGrid.h"
#include "SelectionDialog.h"

// Writes the jigsaw: the board with its buttons once, and the pieces with their deck for each picture.
class CJigsawPuzzleHelper : private CPuzzleHelper {
public:
    // A picture is a background on no layer; its only part is made of objects of the page.
    using Collection = std::vector<std::unique_ptr<QzObject>>;

    // --- Variables
    static constexpr const char* isAfterSuccess = "PuzzleIsAfterSuccess";  // until the next picture comes
    static constexpr const char* buttonsAnswer = "EnableJigsawButtons";
    // --- Notifications
    static constexpr const char *boardComes = "2915", *dialogComesSoon = "2770";
    static constexpr const char *dimNext = "2913", *dimPrevious = "2914", *boardGoes = "2911";

    static inline const SelectionDialog::LayerNames dialogLayers{"jigsawPuzzleSelectionDialogLayer",
                                                                 "jigsawPuzzleSelectionDialogThumbnailsLayer",
                                                                 "jigsawPuzzleSelectionDialogCoseLayer"};

    CJigsawPuzzleHelper(QzObjectStructJigsawPuzzle& jigsaw, QzScene& scene)
        : CPuzzleHelper(jigsaw, scene), m_jigsaw(jigsaw) {}

    // --- In JigsawBoard.cpp
    static void CQZCompoundJigsawPuzzle(QzObjectStructJigsawPuzzle& jigsaw, const CompoundPlace& place);
    // The layer is yet to be loaded. `begin` is called once it and its page have started.
    void buildPuzzleBoard(BorrowedLayers& layers, std::function<void()> begin) const;
    void buildSelectionDialog(const Collection& pictures) const;

    // --- In JigsawPieces.cpp
    Collection createPuzzleCollection() const;
    void buildPuzzleObjects(BorrowedLayers& layers, QzObject& picture, JigsawGrid grid);  // and loads them

private:
    stage::Rect boardRect() const;  // where the picture lies
    void buildCloseButton(QzLayer& layer) const;
    void buildLowerMenu(QzLayer& layer) const;
    static QzObject& addPuzzleCloseAnimation(QzObject& object);

    void createPuzzleMask(QzLayer& layer, JigsawGrid grid) const;
    void createPuzzlePieces(QzLayer& layer, QzObject& picture, JigsawGrid grid);
    void createOriginalObjects(QzLayer& layer, QzObject& picture) const;
    void addPuzzleSuccessObjectActions(QzObject& figure) const;

    void createItems() override;
    float calculateScaleForMenu(stage::Size size, float) const override;
    float calculateGapOnDeck(const std::vector<QzObjectStructPuzzle*>& pieces) const override;
    void markOriginalObject(QzObject& source, const std::string& placedNotification) override;
    float secondsToOpen() const override { return 0; }
    bool fillsFromTop() const override { return true; }

    QzObjectStructJigsawPuzzle& m_jigsaw;
    Sources m_pieces;  // on the board, in the order of the deck
};
