/*
 * Leads from a grid of categories to a grid of their pages, and from a page back to the drawing
 * with the model changed. Both grids sit side by side and slide together by one window width.
 * `m_pagesMenu` is the state that tells them apart: it is set while pages exist, and the back
 * button then returns to the categories instead of closing. `m_isAnimating` blocks taps during a
 * slide. Changes go into the model first, and the delegate is told afterwards.
 */
#include "DrawingSelectionModalViewController.h"

#include "Actions.h"
#include "Director.h"
#include "GameHelpers.h"
#include "PaintResources.h"
#include "qzLog.h"

using namespace stage;

namespace {

bool isOfColors(const DrawingCategoryDescriptor& category) { return category.name == "bg_colors"; }

// The position in the result is the page number that `paintingSelected` receives. Item 2 of a
// category "cars" is the frame "cars_reduced2.png" in "colorings/cars/cars_reduced.plist", while a
// background colour "red" is "red_reduced.png".
std::vector<Node*> thumbnailsOf(const DrawingCategoryDescriptor& category) {
    const std::string& name = category.name;
    const auto& colors = paintModel().getBgColorsArray();
    std::vector<Node*> thumbnails;
    for (int i = 0; i < category.numOfItems; ++i) {
        // Surplus items are dropped, so that each page of this category has a colour that can be
        // looked up when it is tapped.
        if (isOfColors(category) && size_t(i) >= colors.size()) {
            qzLog(6, "QZ", "paint game: \"bg_colors\" has more items than there are \"bgColors\"");
            break;
        }
        const std::string frame = isOfColors(category) ? colors[size_t(i)].name + "_reduced.png"
                                                       : name + "_reduced" + std::to_string(i) + ".png";
        qzPrint("creating menuItem for %s", frame.c_str());
        thumbnails.push_back(
            tinsora::spriteOfFrame("colorings/" + name + "/" + name + "_reduced.plist", frame));
    }
    return thumbnails;
}

}  // namespace

void DrawingSelectionModalViewController::loadDrawing(ModalMenuDelegate& delegate, int category, int page) {
    // If the model cannot load the page, the delegate hears nothing. The category type is passed
    // on before the image change is reported.
    if (!paintModel().loadDrawing(category, page)) return;
    delegate.setCategoryType(paintModel().getDrawing()->category->categoryType);
    delegate.modalReportsImageChange();
}

void DrawingSelectionModalViewController::build() {
    const PaintModel& model = paintModel();
    addBackground();
    std::vector<Node*> icons;
    // Icons are in the order of the model's categories, whose index comes back in
    // `categorySelected`.
    for (const auto& category : model.getDrawingCategoriesArray())
        icons.push_back(tinsora::sprite("drawing_selection_screen/menu_icons/" + category.name + ".png"));
    m_categoriesMenu = addThreeColumns("category", icons, [this](int index) { categorySelected(index); });

    m_buttonsMenu = addButtonsMenu();
    const auto back = [this] { backButtonPressed(); };
    // Both buttons share one handler, as it decides by `m_pagesMenu` and not by the button what
    // going back means.
    addButton(*m_buttonsMenu, "painter/close_button", true, model.getBackButtonPosition(), back);
    if (model.drawingModalHasDifferentCloseButtons())
        addButton(*m_buttonsMenu, "painter/backToCategories", true, model.getBackToCategoriesButtonPosition(),
                  back);
}

WUSlideMenu* DrawingSelectionModalViewController::addThreeColumns(const std::string& name,
                                                                  const std::vector<Node*>& pictures,
                                                                  const Choice& chosen) {
    // The height of 89 percent holds 3.3 rows, so a cell is about 27 percent of the window high.
    return addGrid(name, pictures, {contentSize().width / 3, yPercentageToPoint(89) / 3.3f}, 89, 4, 2,
                   chosen);
}

void DrawingSelectionModalViewController::categorySelected(int index) {
    // Without the test of `m_pagesMenu`, a late tap on a category would build a second grid over
    // the first.
    if (m_isAnimating || m_pagesMenu) return;
    const DrawingCategoryDescriptor& category = paintModel().getDrawingCategoriesArray()[size_t(index)];
    if (category.name == "clear") {
        tinsora::playUnmuted("painter/select_draw");
        paintModel().removeDrawing();
        delegate().modalReportsImageChange();
        return moveBackToDrawing();
    }
    tinsora::logEvent("Drawings_Screen", "Category_Clicks", category.name);
    tinsora::playUnmuted(paintModel().shouldSayPackageName() ? "drawing_selection_screen/" + category.name
                                                             : "painter/pick_category");
    // The category's index is captured here because the page grid itself reports only the page.
    m_pagesMenu = addThreeColumns("page", thumbnailsOf(category),
                                  [this, index](int page) { paintingSelected(index, page); });
    // The pages start one width to the right, and the slide by minus one width brings them to 0 as
    // the categories leave on the left.
    m_pagesMenu->setPositionX(contentSize().width);
    slideMenus(-contentSize().width, [] {});
}

void DrawingSelectionModalViewController::paintingSelected(int index, int page) {
    // The flag stays set from here on, since the screen closes and further taps must not pick
    // another page.
    if (std::exchange(m_isAnimating, true)) return;
    tinsora::logEvent("Drawing_Screen", "ColoringPage_Clicks", std::to_string(page));
    tinsora::playUnmuted("painter/select_draw");
    PaintModel& model = paintModel();
    if (const auto& category = model.getDrawingCategoriesArray()[size_t(index)]; isOfColors(category)) {
        delegate().setCategoryType(category.categoryType);
        model.removeDrawing();
        // For colours the page number is the index into the model's colours. The drawing is
        // removed as well, so that the colour stands alone.
        model.setBackgroundColor(model.getBgColorsArray()[size_t(page)].getColor3B());
        delegate().modalReportsImageChange();
    } else {
        loadDrawing(delegate(), index, page);
    }
    // The screen closes even if the page could not be loaded.
    moveBackToDrawing();
}

void DrawingSelectionModalViewController::backButtonPressed() {
    if (std::exchange(m_isAnimating, true)) return;
    tinsora::logEvent("Drawings_Screen", "Clicks", "Back");
    tinsora::playUnmuted(m_pagesMenu ? "painter/back_button" : "painter/paint_down");
    // Without pages the flag stays set while the whole screen slides away. With pages,
    // `slideMenus` clears it at the end.
    if (!m_pagesMenu) return moveBackToDrawing();
    // The member is emptied as the grid is removed, which lets `categorySelected` accept a tap
    // again.
    slideMenus(contentSize().width, [this] { std::exchange(m_pagesMenu, {})->removeFromParent(); });
}

// Two different buttons slide along, so that one is seen with the categories and the other with the pages.
void DrawingSelectionModalViewController::slideMenus(float way, std::function<void()> then) {
    // Each node gets an action of its own from this lambda. The move is relative, so the same
    // `way` suits menus at different positions.
    const auto slide = [=] { return MoveBy::create(0.5, {way, 0}); };
    m_isAnimating = true;
    m_pagesMenu->run(slide());
    if (paintModel().drawingModalHasDifferentCloseButtons()) m_buttonsMenu->run(slide());
    // The end of the slide is hung on the categories, which move in both directions. The flag is
    // cleared before `then` runs.
    m_categoriesMenu->run(Sequence::create(slide(), Call::create([this, then] {
                                               m_isAnimating = false;
                                               then();
                                           })));
}
