/*
 * Puts together the deck of a puzzle from layers borrowed from PuzzleGame. buildPuzzleObjects runs
 * the steps in order: the earlier deck is taken down, the deck layer is borrowed, createItems
 * fills in the pieces, and only then are the layers loaded. Movement and sound are attached as
 * groups of actions to hidden labels and pictures, which react to the notifications of the
 * puzzle's type. The rest works out places in percentages of the window, mostly for the closed
 * deck, since opening moves whole layers or the scene.
 */
#include "CPuzzleHelper.h"

#include "DataStructs.h"
#include "FindLayers.h"
#include "GameHelpers.h"
#include "PostNotification.h"
#include "PuzzleActionStructs.h"
#include "StarsDialog.h"
#include "qzLog.h"

using namespace CGamesHelper;
using stage::Point;
using stage::Rect;

namespace {
// Constant expressions, because getMainDeckRect uses them as case labels.
constexpr int atLeft = valueOf(CPositionEnumData, "left"), atRight = valueOf(CPositionEnumData, "right");

// The action's value says whether to disable, so it is the opposite of the argument: false stores
// 1.
auto switchLayerTouch(bool on) {
    return action<QzActionStructValue>("disableEnableTouch", [=](auto& made) { made.intValue.setInt(!on); });
}

// Keeps a pointer to the puzzle, which must live as long as the deck.
auto puzzleAction(ActionType type, QzObjectStructPlacementPuzzle& puzzle) {
    return action<QzActionStructPuzzleBase>(type, [&](auto& made) { made.gameConfig = &puzzle; });
}
}  // namespace

CPuzzleHelper::CPuzzleHelper(QzObjectStructPlacementPuzzle& puzzle, QzScene& scene)
    : m_puzzle(puzzle),
      m_scene(scene),
      m_game(PuzzleGame::instance()),
      m_notifications(CCreativeStructHelper::getNotificationId(puzzle.puzzleGameType)) {}

void CPuzzleHelper::buildPuzzleObjects() {
    if (CCreativeStructHelper::isPuzzleGameType(m_puzzle.puzzleGameType)) CStarsDialogActionMgr::startTimer();
    // Comes before anything is borrowed, or it would take down the new deck as well.
    m_game.takeDown();
    m_game.m_numberOfPuzzles = 0;
    // m_deck is still null while this call runs, and that is how addOpenCloseMenuAnimation
    // recognises the first layer. Don't borrow another layer before it.
    m_deck = &borrowLayer(deckLayer);

    QzObject& opener = addHiddenLabel(*m_deck, "openPuzzleObject");
    notificationGroup(opener, m_notifications.isOpen).then(puzzleAction("puzzleOpen", m_puzzle));
    notificationGroup(opener, m_notifications.isClose).then(puzzleAction("puzzleClose", m_puzzle));
    createMenuBackground(*m_deck, m_puzzle.menuBackgroundImage.getString(),
                         getMainDeckRect(DeckRect::closedWithBorder));
    createItems();
    // Has to follow createItems, which may borrow further layers.
    m_game.layers.load();
    // Posted only if the puzzle already has its engine node, and after loading, so that the new
    // objects are there to react.
    if (m_puzzle.getEngineNode()) postNotification(m_notifications.internalOpen);
}

void CPuzzleHelper::createItems() {
    Sources sources;
    // One unknown id in either list leaves the deck without any pieces; its background stays.
    if (getObjectsByRange(sources) && getGroupedObjectsByRange(sources))
        createPuzzleObjects(*m_deck, sources);
}

// --- Layers

QzLayer& CPuzzleHelper::borrowLayer(const std::string& name) {
    QzLayer& layer =
        m_game.layers.borrow(m_scene, name, CCreativeStructHelper::getLayerOfObject(&m_scene, &m_puzzle));
    layer.m_drawingBoundaries.clear();
    addOpenCloseMenuAnimation(layer);
    return layer;
}

// A hovering deck slides over the page, layer by layer. Otherwise the first layer narrows the whole scene and
// moves it aside, which brings all of them into the window.
void CPuzzleHelper::addOpenCloseMenuAnimation(QzLayer& layer) const {
    const auto* memorize = dynamic_cast<const QzObjectMemorizeAndPlace*>(&m_puzzle);
    const float way = CCreativeStructHelper::getPuzzleDecksMovePositions(m_puzzle);
    // Touch is off from here until the last step of this group. A game of memorizing first waits
    // out its time to look, with touch still on.
    GroupBuilder open =
        group(addHiddenLabel(layer, "openPuzzleDummy-" + layer.name.getString()), "automatic")
            .then(delay(memorize ? memorize->memorizeDuration.getFloat() : 0), switchLayerTouch(false));
    QzObject& closer = addHiddenLabel(layer, "closePuzzleMenuDummyObject");
    GroupBuilder close = notificationGroup(closer, m_notifications.isClose);
    if (way == 0) notificationGroup(closer, m_notifications.isClose).onLayer().then(hide());  // up or down
    if (m_puzzle.menuHovering.getBool()) {
        open.onLayer().then(moveTo({way, 0}, secondsToOpen()));
        close.onLayer().then(moveTo({0, 0}, 1));
    } else if (!m_deck) {
        // The scene shrinks just enough to make room for the deck, then moves by half of that
        // room. With a way of 25 the scale is 100 / 125 = 0.8 and the shift 25 * 0.8 / 2 = 10, so
        // what reached from -25 to 100 now fills 0 to 100. A negative way shifts it to the other
        // side.
        const float scale = 100 / (std::abs(std::trunc(way)) + 100);
        open.onScene().then(scaleXy(scale, 1, 1), moveTo({way * scale / 2, 0}, secondsToOpen()));
        close.onScene().then(scaleXy(1, 1, 1), moveTo({0, 0}, 1));
    } else {
        // The scene already carries the later layers along. Moving it again for each would add up,
        // so they only wait with their touch off.
        open.then(delay(1));
    }
    open.then(switchLayerTouch(true));
}

// --- Places

Rect CPuzzleHelper::getMainDeckRect(DeckRect which) const {
    // closedWithBorder covers the border too, so nothing is taken off. Otherwise an upright deck
    // from 10 to 90 with a border of 5 reaches from 15 to 85; its width is not reduced.
    const float border = which == DeckRect::closedWithBorder ? 0 : m_puzzle.menuBordersSize.getFloat();
    const float width = m_puzzle.menuWidth.getFloat(), left = m_puzzle.menuWidthStart.getFloat();
    const float bottom = m_puzzle.menuHeightStart.getFloat(),
                height = m_puzzle.menuHeightEnd.getFloat() - bottom;
    // Empty unless a derived game has a deck of categories; its zeros then drop out of the sums
    // below.
    const Rect categories = getCategoriesDeckRect(which);
    const auto upright = [&](float x, float wide) {
        return Rect{x, bottom + border, wide, height - 2 * border};
    };
    const auto across = [&](float y) { return Rect{left + border, y, width - 2 * border, height}; };
    switch (m_puzzle.menuPosition.getEnum()) {
        case atLeft:
            // Closed, the deck ends exactly at the left edge of the window, or begins where a deck
            // of categories ends.
            if (which != DeckRect::open)
                return upright(categories.x != 0 ? categories.maxX() : -width, width);
            return upright(categories.x + (categories.width == 0 ? left : 0), width + categories.width);
        case atRight:
            if (which != DeckRect::open) return upright(100, width);
            // Open, it ends at the right edge: a width of 20 starts at 80, and with categories 10
            // wide the two together start at 70.
            return upright(100 - width - categories.width, width + categories.width);
        case valueOf(CPositionEnumData, "up"):
            return across(categories.y - height);
        default:
            return across(bottom + categories.maxY());
    }
}

float CPuzzleHelper::getDeckMiddlePoint() const {
    // A deck 20 wide has its middle at -10 on the left and at 110 on the right. Other positions
    // are logged and give 0.
    const float half = m_puzzle.menuWidth.getFloat() / 2;
    if (m_puzzle.menuPosition.getEnum() == atLeft) return -half;
    if (m_puzzle.menuPosition.getEnum() == atRight) return 100 + half;
    qzLog(6, "QZ", "ERROR - qzMenuPosition not support this position");
    return 0;
}

// --- Background and arrows

void CPuzzleHelper::createMenuBackground(QzLayer& layer, const std::string& image, Rect area) {
    qzPrint("CPuzzleHelper::createMenuBackground creating deck background %s", image.c_str());
    QzObject& background = addPicture(layer, image, {area.midX(), area.midY()});
    // One picture serves both sides; it is mirrored for the right one.
    background.flipX.setBool(m_puzzle.menuPosition.getEnum() == atRight);
    const Point size = percentOf(boxOf(background).size());
    // Each direction is scaled separately to fill the area, so the picture may be stretched.
    background.scaleX.setFloat(scaleToReach(area.width, size.x));
    background.scaleY.setFloat(scaleToReach(area.height, size.y));
    // A group without actions is enough to take the touch. With the new slider the background
    // leaves touches alone.
    if (!m_puzzle.usingNewSlider.getBool()) group(background, "onTouchesBegan");
    notificationGroup(background, PuzzleGame::dragBegan).then(playSound(m_puzzle.stretchSound.getString()));
    notificationGroup(background, PuzzleGame::dragEnded).then(stopSound());
}

// The values follow the order of the fields in Arrows. The place is that of the closed deck, as
// the arrows come in with their layer.
CPuzzleHelper::Arrows CPuzzleHelper::mainArrows() const {
    return {m_puzzle.menuUpArrow.getStringSafely(0),
            m_puzzle.menuDownArrow.getStringSafely(0),
            m_puzzle.menuHeightStart.getFloat(),
            m_puzzle.menuHeightEnd.getFloat(),
            getDeckMiddlePoint(),
            m_puzzle.menuWidth.getFloat(),
            {"2502", "2503", "2500", "2501"},
            scrollUp,
            scrollDown};
}

void CPuzzleHelper::addMenuArrows(QzLayer& layer, const Arrows& arrows) const {
    if (arrows.upImage.empty() || arrows.downImage.empty() || m_puzzle.usingNewSlider.getBool()) return;
    // What has scrolled out of the deck can't be touched.
    const float border = m_puzzle.menuBordersSize.getFloat();
    // Two blockers, one beyond each inner edge of the deck: the sign says which way is outwards.
    for (const auto& [edge, outwards] :
         {std::pair(arrows.end - border, 1.f), {arrows.start + border, -1.f}}) {
        QzObject& blocker = addPicture(layer, arrows.upImage, {});
        const Point size = percentOf(boxOf(blocker).size());
        blocker.visible.setBool(false);
        // The height is stretched ten times, so a middle five heights beyond the edge puts the
        // near side exactly on it. A picture 4 high makes a blocker of 40 with its middle 20 away.
        blocker.basePosition.setPos({arrows.x, edge + outwards * 5 * size.y});
        blocker.scaleX.setFloat(scaleToReach(arrows.width, size.x));
        blocker.scaleY.setFloat(10);
        group(blocker, "onTouchesBegan");
    }

    QzObject &lower = addPicture(layer, arrows.downImage, {}), &upper = addPicture(layer, arrows.upImage, {});
    // The lower picture is measured for both arrows, so the two should have the same size. Half
    // the scaled height keeps each arrow inside its end of the deck.
    const Point size = percentOf(boxOf(lower).size());
    const float scale = scaleToReach(arrows.width, size.x), half = scale * size.y / 2;
    lower.basePosition.setPos({arrows.x, arrows.start + half});
    upper.basePosition.setPos({arrows.x, arrows.end - half});
    for (QzObject* arrow : {&lower, &upper}) arrow->scale.setFloat(scale);
    // The order is fixed by Arrows: upper before lower, brightening before dimming. Swapping two
    // would light the wrong arrow.
    const auto& [brightenUpper, brightenLower, dimUpper, dimLower] = arrows.notifications;
    CCreativeStructHelper::addMenuArrowsActions(lower, brightenLower, dimLower, arrows.down);
    CCreativeStructHelper::addMenuArrowsActions(upper, brightenUpper, dimUpper, arrows.up);
}

void CPuzzleHelper::scrollByArrows(QzLayer& layer, const Arrows& arrows) const {
    if (m_puzzle.usingNewSlider.getBool()) return;
    const float margin = yPercentageToPoint(arrows.start + m_puzzle.menuBordersSize.getFloat());
    // The groups hang on the object at the index that keptIn gives, so the layer must already hold
    // one there; borrowLayer adds its hidden labels first. The margin is in points, unlike the
    // percentages in Arrows.
    CCreativeStructHelper::addArrowUpAndDownNotification(*layer.m_childObjects[m_game.layers.keptIn(layer)],
                                                         {margin, arrows.notifications}, arrows.up,
                                                         arrows.down);
}
