/*
 * Shows a grid of brushes and stores the one that is tapped. Each subclass fills a `Look` from the
 * model and hands it to `buildWith`, which keeps it with a copy of the brushes, as the grid is
 * built a second time after a choice. A tap reaches `selectedBrush`: the subclass's `choose`
 * writes the index into the model, the grid is rebuilt with the mark moved, and the screen slides
 * away shortly after.
 */
#include "BrushScreens.h"

#include "Actions.h"
#include "CMService.h"
#include "PaintResources.h"

using namespace stage;

void BrushScreen::buildWith(Look look, const std::vector<TextureDescriptor>& brushes, int current) {
    m_look = std::move(look);
    m_brushes = brushes;
    addBackground(m_look.background);
    updateSlideMenu(current);
    addButton(*addButtonsMenu(), "painter/close_button", true, m_look.closeButton, [this] {
        // After a choice the delayed closing is already under way, so the button must not start
        // another.
        if (m_selectionMade) return;
        tinsora::playUnmuted("painter/paint_down");
        prepareToMoveBackToDrawing();
    });
}

// The name and the look's ending give the frame: "chalk" becomes "chalk_brush.png" on the textures
// screen. A missing frame yields an empty sprite, so the marks can be added without a check.
Node* BrushScreen::pictureOf(const std::string& name, bool isCurrent) const {
    const auto frame = [this](const std::string& ofSheet) {
        return tinsora::spriteOfFrame(m_look.sheet, ofSheet);
    };
    Sprite* brush = frame(name + m_look.frameEnding);
    const auto add = [&](Sprite* mark, Point indent, int z) {
        // Indents are percentages of the brush picture, not of the window. On a picture 200 points
        // wide, an indent of 50 puts the mark at 100.
        mark->setPosition(indent.x / 100 * brush->contentSize().width,
                          indent.y / 100 * brush->contentSize().height);
        brush->addChild(mark, z);
    };
    // The border is a frame of the sheet, but is wanted only by books that also have a file of its name.
    if (const char* border = "brush_selected_border.png";
        isCurrent && !WUX::CMService::lookForFile(border).empty())
        add(frame(border), m_look.borderIndent, m_look.borderZ);
    add(isCurrent                       ? frame("brush_selected.png")
        : m_look.unselectedFile.empty() ? frame("empty_selection.png")
                                        : tinsora::sprite(m_look.unselectedFile),
        m_look.stateIndent, 0);
    return brush;
}

// The grid stays scrolled as it is.
void BrushScreen::updateSlideMenu(int current) {
    // The shift has to be read before the old grid is dropped. On the first call there is no grid
    // and the new one starts at 0.
    const float shift = m_slideMenu ? m_slideMenu->getShift() : 0;
    if (m_slideMenu) m_slideMenu->removeFromParent();
    std::vector<Node*> pictures;
    for (const auto& brush : m_brushes)
        pictures.push_back(pictureOf(brush.name, int(pictures.size()) == current));
    // At least one column is assumed, so that a count of 0 in the model does not divide by zero.
    const Size cell{contentSize().width / float(std::max(m_look.columns, 1)), m_look.cellHeight};
    m_slideMenu = addGrid("brush", pictures, cell, 80, 12, 3, [this](int index) { selectedBrush(index); });
    m_slideMenu->setShift(shift);
    m_slideMenu->arrangeItems();
}

void BrushScreen::selectedBrush(int index) {
    // Only the first tap counts. The flag is not cleared again, so one screen object serves for
    // one choice.
    if (std::exchange(m_selectionMade, true)) return;
    choose(index, m_brushes[size_t(index)].name);
    // The mark follows the index passed here; the grid does not ask the model for it.
    updateSlideMenu(index);
    run(Sequence::create(Delay::create(0.4), Call::create([this] { prepareToMoveBackToDrawing(); })));
}

// A grid that is scrolled would reach into the drawing.
void BrushScreen::prepareToMoveBackToDrawing() {
    moveBackToDrawing();
    m_slideMenu->setShift(0);
    m_slideMenu->arrangeItems();
}

void MoreBrushesModalMenuController::build() {
    const PaintModel& model = paintModel();
    // A border at z -1 lies behind the brush picture. The cell height is a share of the width:
    // 18.75 percent of 1024 is 192 points, 14.0625 percent of 768 is 108.
    buildWith({.background = model.moreBrushesModalBackground(),
               .sheet = "more_brushes_modal/brushes_select.plist",
               .frameEnding = "_brush.png",
               .unselectedFile = "",
               .columns = model.getNumberOfBrushesTexturesColumns(),
               .borderZ = -1,
               .cellHeight = tinsora::partOfWidth(18.75f, 14.0625f),
               .borderIndent = model.getBrushHighlightIndent(),
               .stateIndent = model.getBrushSelectionStateImageIndent(),
               .closeButton = model.getBackButtonPosition()},
              model.getTexturesArray(), model.getCurrentBrushTextureIndex());
}

void MoreBrushesModalMenuController::choose(int index, const std::string& name) {
    // For a texture "chalk" this plays "more_brushes_modal/chalk_texture" if the model wants names
    // spoken, and otherwise one common sound.
    tinsora::playUnmuted("more_brushes_modal/" +
                         (paintModel().sayTexturesNames() ? name + "_texture" : "select_brush"));
    paintModel().setCurrentBrushTextureIndex(index);
    tinsora::logEvent("Textures_Screen", "Clicks", name);
}

void BrushesTypeModalMenuController::build() {
    const PaintModel& model = paintModel();
    // Unlike with the textures, unselected brushes are marked by a picture file of their own
    // instead of a frame of the sheet, and the border is not put behind the brush.
    buildWith({.background = "",
               .sheet = "brushes_type_modal/brushes_type_select.plist",
               .frameEnding = "_brush_type.png",
               .unselectedFile = "brushes_type_modal/emptySelection.png",
               .columns = model.getNumberOfBrushesTypesColumns(),
               .borderZ = 0,
               .cellHeight = tinsora::partOfWidth(28.90625f, 21.6796875f),
               .borderIndent = model.getBrushTypeHighlightIndent(),
               .stateIndent = model.getBrushTypeSelectionStateImageIndent(),
               .closeButton = {93, 95}},
              model.getBrushesTypeArray(), model.getCurrentBrushTypeIndex());
}

void BrushesTypeModalMenuController::choose(int index, const std::string& name) {
    tinsora::playUnmuted("brushes_type_modal/select_brush");
    // The model gets the new index before the delegate is told, so that the delegate can already
    // read it there.
    paintModel().setCurrentBrushTypeIndex(index);
    tinsora::logEvent("selected brush type", "brush_type_name", name);
    delegate().modalReportsBrushTypeChange();
}
