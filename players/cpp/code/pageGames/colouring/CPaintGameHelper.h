#pragma once

#include "CannedGroups.h"
#include "GameActionStructs.h"
#include "PaintBoard.h"
#include "QzObjectStructPaintGame.h"
#include "SelectionDialog.h"

GroupBuilder::Action paintGame(PaintGameCommand command, int argument = 0,
                               QzObjectStructPaintGame* game = nullptr);

// Writes the board of the colouring game, or that of the designer, into a scene: mode buttons on the left,
// then a column of pencils, stickers or brushes, then the drawing area. A builder serves one call.
class CPaintGameHelper {
public:
    CPaintGameHelper(const QzObjectStructPaintGame& game, QzScene& scene);

    // Once for a scene; a later call only brings back the first brush, and exchanges the designer's pictures.
    void buildPaintGame();
    void buildDesigner(const std::string& item, const std::string& mask);
    static void removePaintGame(QzScene& scene);  // so that another game builds its own

    // The last object of the board takes the touches on the drawing area, or on the designer's mask, and
    // paints with its own picture. This puts another one in its place.
    void createPaintObject(int brush, const std::string& mask);
    void createColorPageObject(const std::string& image, bool silent);  // silent: before its layer is shown
    static void createStickerObject(QzLayer& layer, QzObject& source);  // a copy that follows the finger
    SelectionDialog::LayerNames createSelectionDialog();                // of colouring pages; once

    int firstBrush() const { return m_game.fillBrush.getStringListSize() ? paintBoard::fillBrush : 0; }

private:
    // --- Both boards
    QzLayer& addColumn(const char* name, float width = 100);
    void createColorPaletteLayer();
    void createStickerLayer();
    void createBrushesLayer();
    void createBrushObject(QzLayer& layer, const stage::Rect& row, int brush, const std::string& image);
    void createDecorationsLayer();
    void createArrowsLayer();
    void createModeButtons(QzLayer& board);
    void createSmoothObjectActions(QzObject& object) const;
    CCreativeStructHelper::Strip strip() const;
    stage::Rect shownDrawingArea() const;
    GroupBuilder addClickEffect(QzObject& button, GroupBuilder::Action action) const;
    QzObject& addDesignerOpenCloseAnimation(QzObject& object) const;

    // --- The game's
    void tellWhatIsMissing() const;
    void createDrawingBoardLayer();
    QzObject* createSettingsButton(QzLayer& board, const CMultipleItem& images, float x, const char* missing);
    void createBoardButtons(QzLayer& board);
    void createBackButtonObject(QzLayer& board);
    void buildSaveToGalleryObject(QzLayer& layer);

    // --- The designer's
    void buildDesignerBoardLayer();
    void createDesignerSettingsLayer();

    const QzObjectStructPaintGame& m_game;
    QzScene& m_scene;
    const bool m_designer;
    const float m_top, m_bottom;  // of the columns
};
