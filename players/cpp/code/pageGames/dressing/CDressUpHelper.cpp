/*
 * Builds the menus of the dress-up game: a main deck with the clothes of one category and, if the
 * page has it, a deck beside it to choose the category. Both exist in two forms. The plain form
 * consists of puzzle objects in layers that arrows scroll; the slider form consists of slide menus
 * hung into the nodes of the same layers, so it can be made only after these nodes.
 * createDressUp() starts either form with category 1, and replaceCategory() later exchanges the
 * clothes. The position of the menu decides whether the decks run upright or across.
 */
#include "CDressUpHelper.h"

#include "Actions.h"
#include "CQZActionsInterfaces.h"
#include "DressUpGame.h"
#include "GameHelpers.h"
#include "IImageReplacer.h"
#include "PictureItem.h"
#include "PostNotification.h"
#include "PuzzleActionStructs.h"
#include "qzLog.h"

using namespace CGamesHelper;
using stage::Point;
using stage::Rect;

namespace {
// Constants, because they also serve as case labels below.
constexpr int onTheLeft = valueOf(CPositionEnumData, "left"),
              onTheRight = valueOf(CPositionEnumData, "right");

// Null for a layer that isn't there as well as for one without a node yet.
stage::Node* nodeOfLayer(const char* name) {
    const QzLayer* layer = MiscCallBacks::layer(name);
    return layer ? layer->getEngineNode() : nullptr;
}

// Between its normal and its selected image
void toggleCategoryItem(const QzLayer& layer, int category) {
    // Each call swaps the two images, so it must run once for an item that gains or loses the
    // selection. The search ends at the first item of the category.
    for (const auto& object : layer.m_childObjects)
        if (auto* item = dynamic_cast<QzObjectStructPuzzle*>(object.get());
            item && item->categoryIndex == category)
            return CQZActionsInterfaces::ms_pImageReplacer->replaceSpriteImage(item, IImageReplacer::none);
}
}  // namespace

void CDressUpHelper::createDressUp() {
    // Must agree with createCategoriesObjects(), which shows the first category as the selected
    // one.
    m_scene.m_currentCategory = 1;
    // Drops the slide of an earlier game before anything is built; addSlides() sets the new one.
    DressUpGame::instance().slide = nullptr;
    buildPuzzleObjects();
    if (isSlider()) addSlides();
}

void CDressUpHelper::createItems() {
    QzLayer &items = borrowLayer(itemsLayer), &arrows = borrowLayer(arrowsLayer),
            &categories = borrowLayer(categoriesLayer), &background = borrowLayer("dressUpCategoriesBgLayer"),
            &ofCategories = borrowLayer(categoriesArrowsLayer);
    // Items are drawn only within the place of the open deck, so those scrolled beyond it
    // disappear at its edge.
    items.m_drawingBoundaries = {inPoints(getMainDeckRect(whileOpen()))};
    if (m_puzzle.m_pCategoriesDeck) {
        categories.m_drawingBoundaries = {inPoints(getCategoriesDeckRect(whileOpen()))};
        // A slider's main deck slides away behind the categories, and takes its layer along.
        createMenuBackground(isSlider() ? background : *m_deck,
                             m_puzzle.m_pCategoriesDeck->menuBackgroundImage.getString(),
                             getCategoriesDeckRect(DeckRect::closedWithBorder));
    }
    if (isSlider()) return;  // slide menus need the nodes of the layers

    if (m_puzzle.m_pCategoriesDeck) {
        createCategoriesObjects(categories);
        addMenuArrows(ofCategories, categoryArrows());
        scrollByArrows(categories, categoryArrows());
    }
    createDressUpObjects(items, 1);
    addMenuArrows(arrows, mainArrows());
    scrollByArrows(items, mainArrows());
}

// --- Categories

bool CDressUpHelper::isUpright() const {
    // Decks on the left and right run from top to bottom, those above and below from side to side.
    return m_puzzle.menuPosition.getEnum() == onTheLeft || m_puzzle.menuPosition.getEnum() == onTheRight;
}

// In percent of the window. Take a menu on the right with a width of 20 and a category deck with a
// width of 10: open it begins at 100 - 10 = 90, closed at 90 + 30 = 120, outside the window. On
// the left, with a start of 0, the same deck moves from 0 to -30. Above and below, the place is
// the same open or closed. Without a category deck, or for another position, the rectangle is
// empty.
Rect CDressUpHelper::getCategoriesDeckRect(DeckRect which) const {
    if (!m_puzzle.m_pCategoriesDeck) return {};
    const QzCategoriesDeck& deck = *m_puzzle.m_pCategoriesDeck.get();
    // closedWithBorder covers the whole deck; the other two leave the border out at both ends.
    // From 10 to 90 with a border of 5, they begin at 15 and have a length of 70.
    const float border = which == DeckRect::closedWithBorder ? 0 : m_puzzle.menuBordersSize.getFloat();
    const float width = deck.menuWidth.getFloat(), left = deck.menuWidthStart.getFloat();
    const float bottom = deck.menuHeightStart.getFloat(), height = deck.menuHeightEnd.getFloat() - bottom;
    const float outside = which == DeckRect::open ? 0 : width + m_puzzle.menuWidth.getFloat();
    switch (m_puzzle.menuPosition.getEnum()) {
        case onTheLeft:
            return {-left - outside, bottom + border, width, height - 2 * border};
        case onTheRight:
            return {100 - width + outside, bottom + border, width, height - 2 * border};
        case valueOf(CPositionEnumData, "up"):
            return {left + border, 100 - height, width - 2 * border, height};
        case valueOf(CPositionEnumData, "down"):
            return {left + border, bottom, width - 2 * border, height};
    }
    return {};
}

// Needs a category deck, which the callers check first or take for granted.
CPuzzleHelper::Arrows CDressUpHelper::categoryArrows() const {
    const QzCategoriesDeck& deck = *m_puzzle.m_pCategoriesDeck.get();
    // The distance between the middles of two decks that touch: widths of 20 and 10 give 15. On
    // the right, a main deck around 80 has its categories around 95. Decks that run across share
    // one middle.
    const float apart = (m_puzzle.menuWidth.getFloat() + deck.menuWidth.getFloat()) / 2;
    const float outwards = !isUpright() ? 0 : m_puzzle.menuPosition.getEnum() == onTheLeft ? -1 : 1;
    return {deck.menuUpArrow.getStringSafely(0),
            deck.menuDownArrow.getStringSafely(0),
            deck.menuHeightStart.getFloat(),
            deck.menuHeightEnd.getFloat(),
            getDeckMiddlePoint() + outwards * apart,
            deck.menuWidth.getFloat(),
            {"2506", "2507", "2504", "2505"},
            "2055",
            "2056"};
}

// Pairs of normal and selected image. Lists of different length give no pairs at all, so no
// category gets a wrong partner and the deck stays empty.
std::vector<std::pair<std::string, std::string>> CDressUpHelper::categoryImages() const {
    const auto normal = m_puzzle.m_pCategoriesDeck->normalImage.getStringList(),
               selected = m_puzzle.m_pCategoriesDeck->selectedImage.getStringList();
    std::vector<std::pair<std::string, std::string>> images;
    if (normal.size() != selected.size())
        qzLog(6, "QZ",
              "CPuzzleHelper::createCategoriesObjects - the size of qzNormalImage != qzSelectedImage");
    else
        for (size_t i = 0; i < normal.size(); ++i) images.emplace_back(normal[i], selected[i]);
    return images;
}

void CDressUpHelper::createCategoriesObjects(QzLayer& layer) const {
    const Arrows deck = categoryArrows();
    // An item may take 80 percent of the deck's width and 18 percent of the window's height.
    const Point room = percentageToLocation({0.8f * deck.width, 18});
    // A touch passes false, so touching the current category changes nothing; the notification
    // passes true and builds the clothes again in any case.
    const auto choose = [&](bool forced) {
        return action<QzActionStructDressupTouchEnded>("dressUpCategoriesTouchEnded", [&](auto& made) {
            made.gameConfig = &m_puzzle;
            made.forceReplace = forced;
        });
    };
    std::vector<QzObjectStructPuzzle*> items;
    // The pair is a copy, so swapping it here leaves the list as it was.
    for (auto [shown, other] : categoryImages()) {
        if (items.empty()) std::swap(shown, other);  // the first begins as the selected one
        QzObject plain;
        QzObjectStructPuzzle& item = *items.emplace_back(&createPuzzleObject(layer, plain, shown, {}));
        // The sprite is made from one image of the pair and the item keeps the other one.
        item.image.setStringList(other);
        // Read after the item was added, so categories count from 1, as m_currentCategory does.
        item.categoryIndex = int(items.size());
        // Small pictures grow by no more than 1.3, even if the room would allow more.
        item.scale.setFloat(
            std::min(scaleToFitInto({room.x, room.y}, {item.pieceWidth, item.pieceHeight}), 1.3f));
        item.basePosition.setPos({deck.x, 0});
        group(item, "onTouchesEnded").whenIs("isMoving", 0).then(choose(false));
        letScroll(item, deck);
        notificationGroup(item, "replaceCategories")
            .whenIs("dressupCategoryIndex", item.categoryIndex)
            .then(choose(true));
    }
    const float border = m_puzzle.menuBordersSize.getFloat();
    // With a deck from 10 to 90 and a border of 5 the items are placed between 15 and 85.
    positionObjectsOnDeck(2, items, deck.start + border, deck.end - border);
}

// Tells whether the clothes were built anew; false means that nothing has changed.
bool CDressUpHelper::replaceCategory(int category, bool forced) {
    if (!forced && category == m_scene.m_currentCategory) return false;
    QzLayer* items = MiscCallBacks::layer(itemsLayer);
    const QzLayer* categories = MiscCallBacks::layer(categoriesLayer);
    // Checked before the category is stored, so a failed call leaves the old state. A node of the
    // layer also proves that `items` isn't null.
    if (!categories || !nodeOfLayer(itemsLayer)) return false;
    const int before = std::exchange(m_scene.m_currentCategory, category);
    if (isSlider()) {
        createDressUpObjects(*items, category);
        return true;
    }
    toggleCategoryItem(*categories, category);
    // If the same category was forced, the two calls cancel out and its item stays selected.
    toggleCategoryItem(*categories, before);
    // Counted before the old clothes are removed. The new ones begin at this index, which
    // raiseNewItems() relies on to make nodes for them alone.
    const size_t kept =
        m_game.layers.keptIn(*items) + 2;  // with the two objects that open and close the deck
    removeSprites(*items, kept);
    createDressUpObjects(*items, category);
    raiseNewItems(*items, kept);
    for (const Arrows& arrows : {categoryArrows(), mainArrows()})
        for (const size_t bright : {0, 1}) postNotification(arrows.notifications[bright]);
    return true;
}

void CDressUpHelper::raiseNewItems(QzLayer& layer, size_t kept) const {
    createSprites(layer, kept);
    // A deck that is coming or going would stop halfway.
    if (WUX::variables().getFloatVar(PuzzleGame::isOpen) == 2) return;
    stage::Node& node = *layer.getEngineNode();
    // Stopped actions never reach their end, so the running flags of the two objects that open and
    // close the deck are cleared by hand below; otherwise their groups would still count as
    // running.
    node.stopAllActions();
    for (size_t i = m_game.layers.keptIn(layer); i < std::min(kept, layer.m_childObjects.size()); ++i)
        layer.m_childObjects[i]->clearActionGroupsRunningFlag();
    const float height = yPercentageToPoint(100);
    // Set one window height below and moved up by the same height, the layer ends at 0, wherever
    // it had been scrolled to.
    node.setPositionY(-height);
    node.run(stage::Ease::create(stage::MoveBy::create(1, {0, height}), stage::Ease::elasticOut, 5));
}

// --- Slide menus

void CDressUpHelper::addSlides() {
    auto* slide = addSlide<CDressUpSlideMenu>(itemsLayer, 543, getMainDeckRect(DeckRect::closed),
                                              m_puzzle.visibleItemsInSlider.getFloat());
    if (!slide) return;
    // Registered before the clothes of category 1 are made, so that the slide can be found while
    // they are built.
    DressUpGame::instance().slide = slide;
    createDressUpObjects(*MiscCallBacks::layer(itemsLayer), 1);
    addSlideArrows(*slide, arrowsLayer, getMainDeckRect(DeckRect::closedWithBorder), mainArrows());

    if (!m_puzzle.m_pCategoriesDeck) return;
    const auto images = categoryImages();
    // Without pairs of images there is no slide for the categories, and the clothes still work.
    auto* categories = images.empty() ? nullptr
                                      : addSlide<CCategoriesSlideMenu>(
                                            categoriesLayer, 545, getCategoriesDeckRect(DeckRect::closed),
                                            m_puzzle.m_pCategoriesDeck->visibleItemsInSlider.getFloat());
    if (!categories) return;
    categories->targetObject = &m_puzzle;
    for (size_t i = 0; i < images.size(); ++i) {
        // The raw pointer will do here, as the item is a child of the slide it points to.
        auto* item =
            pictureItem("category" + std::to_string(i + 1), images[i].first, images[i].second,
                        [categories](stage::MenuItem* chosen) { categories->categorySelected(*chosen); });
        // Disabled, the item looks the same as in its normal state.
        item->setDisabledImage(pictureSprite(images[i].first));
        // The tags count from 0, while the names and the categories count from 1.
        categories->addChild(item, 0, int(i));
    }
    // Needs all items in place, so it follows the loop.
    categories->arrangeItems();
    addSlideArrows(*categories, categoriesArrowsLayer, getCategoriesDeckRect(DeckRect::closedWithBorder),
                   categoryArrows());
}

// It stands where the closed deck is: the layer brings it into the window.
template <class Slide>
Slide* CDressUpHelper::addSlide(const char* layer, int tag, Rect area, float visibleItems) const {
    stage::Node* parent = nodeOfLayer(layer);
    if (!parent) return nullptr;
    const Rect place = inPoints(area);
    // The area is divided along the direction of the menu: an upright deck 600 points high with 4
    // visible items has cells of 150. With 0 or less, one item takes the whole length.
    stage::Size cell = place.size();
    (isUpright() ? cell.height : cell.width) /= visibleItems > 0 ? visibleItems : 1;
    Slide* slide = Slide::menuWithItemsIndent(cell, place.size(), false, isUpright());
    if (!slide) return nullptr;
    slide->puzzleStruct = &m_puzzle;
    slide->setPosition(place.origin());
    slide->setTouchArea(place);
    slide->setPriority(parent->zOrder());
    slide->setTouchEnabled(true);
    parent->addChild(slide, 200, tag);
    return slide;
}

void CDressUpHelper::addSlideArrows(CArrowsSlideMenu& slide, const char* layer, Rect area,
                                    const Arrows& arrows) const {
    // A deck gets both arrows or none.
    stage::Node* parent = nodeOfLayer(layer);
    if (!parent || arrows.upImage.empty() || arrows.downImage.empty()) return;
    // The arrows hang in the layer and not in the slide, so they can't rely on it being there and
    // ask the weak pointer at each touch.
    const auto push = [weak = stage::Weak(&slide)](void (CArrowsSlideMenu::*way)()) {
        return [=](stage::MenuItem*) {
            if (weak) (weak.get()->*way)();
        };
    };
    const std::string name = layer;
    auto *up = pictureItem(name + ".up", arrows.upImage, "", push(&CArrowsSlideMenu::upOrLeftSelected)),
         *down =
             pictureItem(name + ".down", arrows.downImage, "", push(&CArrowsSlideMenu::downOrRightSelected));
    const Rect deck = inPoints(area);
    const stage::Size size = down->contentSize();
    const Point middle{deck.midX(), deck.midY()};
    // The way from the middle to the beginning of the deck. With a length of 400 and an arrow of
    // 40 it is 180, upwards or to the left; the other arrow goes the same way in the opposite
    // direction. Both use the size of the second picture, so the two should be equally large.
    const Point toStart =
        isUpright() ? Point{0, (deck.height - size.height) / 2} : Point{(size.width - deck.width) / 2, 0};
    up->setPosition(middle + toStart);
    down->setPosition(middle - toStart);

    WUPrioritizedMenu* menu = WUPrioritizedMenu::createWithArray({up, down});
    menu->setPosition(0, 0);
    menu->setPriority(parent->zOrder());
    menu->setTouchEnabled(true);
    // One above the slide, which was added at 200, so the arrows are drawn over the items.
    parent->addChild(menu, 201);
    slide.arrowsMenu = menu;
}
