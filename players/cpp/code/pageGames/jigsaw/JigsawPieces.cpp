/*
 * Makes the pictures of a jigsaw and, for the one being played, its pieces on the board and on the
 * deck. createPuzzleCollection pairs backgrounds with figures once per game. For each picture
 * buildPuzzleObjects then lays outline, pieces and the hidden finished picture on one layer, loads
 * it and hands over to CPuzzleHelper. createPuzzlePieces fills m_pieces, which the overrides for
 * the deck read, so it has to run before that. Notifications drive the rest: frameComes shows the
 * frame, internalOpen leads to the darkening, and PuzzleGame::solved swaps the pieces for the
 * finished picture.
 */
#include "CJigsawPuzzleHelper.h"
#include "CMService.h"
#include "DataStructs.h"
#include "Figures.h"
#include "GameHelpers.h"
#include "IGraphicInteface.h"
#include "Image.h"
#include "LayerStructs.h"
#include "qzLog.h"

// The pictures, and the pieces of one of them: on the board, where they darken, and on the deck.

using namespace CGamesHelper;
using stage::Rect;

namespace {
constexpr const char* frameComes = "2912";
constexpr int firstPieceId = 20000;

Percentages middleOf(const Rect& area) { return {area.midX(), area.midY()}; }
auto fitTo(const Rect& area, float seconds) { return scaleToFit(area.width, area.height, seconds); }

void addPuzzleSuccessAnimation(QzObject& object, int opacity, float seconds) {
    notificationGroup(object, PuzzleGame::solved).then(fadeTo(opacity, seconds));
}

// The file's, as far as the board's proportions fill it.
stage::Size sizeOfMasks(JigsawGrid grid, stage::Size board) {
    // The result keeps the board's proportions inside the file's size. A file of 1000 by 1000 and
    // a board of 500 by 400 give the scale 2, hence 1000 by 800.
    const stage::Size file = stage::Image::size(WUX::CMService::lookForFile(grid.mask("full")));
    const float scale = scaleToFitInto(file, board);
    return {board.width * scale, board.height * scale};
}

auto switchDeckTouch(bool on) {
    return action<QzActionStructIntData>("enableDisableLayerTouch", [=](auto& made) {
        made.data.setString(CPuzzleHelper::deckLayer);
        made.intValue.setInt(on);
    });
}
}  // namespace

// Groups come before single objects.
CJigsawPuzzleHelper::Collection CJigsawPuzzleHelper::createPuzzleCollection() const {
    const CBaseStringList& backgrounds = m_jigsaw.gameBackgroundImageList;
    const size_t count = backgrounds.getStringListSize();
    std::vector<std::string> entries = m_jigsaw.groupOfObjectsIdList.getStringList();
    std::ranges::move(m_jigsaw.objectsIdList.getStringList(), std::back_inserter(entries));
    if (count != entries.size())
        qzLog(6, "QZ",
              "Jigsaw Puzzle Error: Number of backgrounds must match number of objects + number of groups of "
              "objects");

    Collection pictures;
    // Lists of different length are cut to the shorter one, so surplus entries are dropped after
    // the message.
    for (size_t i = 0; i < std::min(count, entries.size()); ++i) {
        auto picture = std::make_unique<QzObject>();
        addImage(*picture, backgrounds.getStringSafely(i), backgrounds.getParamAttribute(i));
        const stage::Size size = boxOf(*picture).size();
        auto figure = figureOf(entries[i], m_scene, *MiscCallBacks::book().getScenes());
        // A missing figure or a background without size skips the pair. Later pictures then move
        // up, and their grid follows the new index.
        if (!figure || size == stage::Size{}) continue;
        // The figure fills 95 percent of what fits. On a background of 400 by 300 a figure of 200
        // by 200 gets 0.95 * 1.5 = 1.425 and so measures 285 by 285, if its stretch is 1 both
        // ways.
        const stage::Point scale = figure->stretch * (0.95f * scaleToFitInto(size, figure->size));
        figure->object->scaleX.setFloat(scale.x);
        figure->object->scaleY.setFloat(scale.y);
        // The figure becomes the first child of its picture; createOriginalObjects relies on
        // finding it there.
        addPart(*picture, std::move(figure->object), percentOf(size) / 2, 1);
        pictures.push_back(std::move(picture));
    }
    return pictures;
}

// --- On the board

void CJigsawPuzzleHelper::buildPuzzleObjects(BorrowedLayers& layers, QzObject& picture, JigsawGrid grid) {
    QzLayer& layer = layers.borrow(m_scene, "jigsawPuzzlePiecesLayer");
    createPuzzleMask(layer, grid);
    createPuzzlePieces(layer, picture, grid);
    createOriginalObjects(layer, picture);
    layers.load();
    CPuzzleHelper::buildPuzzleObjects();
}

// The outline keeps the time: after four seconds the pieces begin to darken, and then the child may play.
void CJigsawPuzzleHelper::createPuzzleMask(QzLayer& layer, JigsawGrid grid) const {
    QzObject& outline = addPuzzleCloseAnimation(addPicture(layer, grid.mask("full"), middleOf(boardRect())));
    outline.scale.setFloat(0);
    addPuzzleSuccessAnimation(outline, 0, 1);
    group(outline, "automatic")
        .then(notify(boardComes))
        .then(delay(4))
        .then(fitTo(boardRect(), 0), fadeTo(128, 0))
        .then(notify(m_notifications.internalOpen));
    // Until the count ends, isOpen is 2. With a memorizeDuration of 3, internalOpen comes after 4
    // seconds, the darkening starts at 7, and at 8.5 isOpen becomes 1, so the pieces are dark
    // before play begins. Whoever changes the four seconds above must change the 5.5 too.
    notificationGroup(outline, m_notifications.isOpen)
        .then(setVariable(PuzzleGame::isOpen, "2"))
        .then(delay(m_jigsaw.memorizeDuration.getFloat() + 5.5f))
        .then(setVariable(PuzzleGame::isOpen, "1"));
}

// The picture is drawn once, as large as the masks, and all pieces are cut from that. So they have the
// board's proportions also on the deck.
void CJigsawPuzzleHelper::createPuzzlePieces(QzLayer& layer, QzObject& picture, JigsawGrid grid) {
    // The size is in points of the mask file, not in percent, because maskRect is reckoned in the
    // same measure.
    const stage::Size size = sizeOfMasks(grid, inPoints(boardRect()).size());
    auto* whole =
        dynamic_cast<stage::Sprite*>(m_game.book().getGraphicsInterface()->getAllSpritesFromObject(&picture));
    if (whole)
        whole->setScale(scaleToReach(size.width, whole->contentSize().width),
                        scaleToReach(size.height, whole->contentSize().height));

    for (int number = 0; number < grid.pieces(); ++number) {
        auto& piece = static_cast<QzObjectStructMaskedItem&>(
            *CCreativeStructHelper::createAndAddNewObject(layer, valueOf(CObjectsTypeEnumData, "masked")));
        piece.image = picture.image;
        piece.maskImage.setStringList(grid.mask(number));
        // For a whole of 900 by 600 cut 3 by 2, piece 0 measures 600 by 600 and starts at (-150,
        // 150). The middle of the whole, (450, 300), therefore lies at (600, 150) within it.
        piece.maskRect = grid.calcJigsawPuzzlePartRectRelToRect(size, number);
        piece.sourceSprite = whole;
        setRecurringId(piece, std::to_string(firstPieceId + number));

        // The rectangle is twice the cell but shares its middle, so neighbours overlap by their
        // margins and the cells meet without a gap.
        const Rect place = grid.calcJigsawPuzzlePartRect(boardRect(), number);
        piece.basePosition.setPos(middleOf(place));
        piece.scale.setFloat(0);
        // The pieces stay unseen for a second, grow for a second and rest for another. Each of
        // them then posts frameComes, which does no harm, since the frame just goes to full
        // opacity again.
        group(piece, "automatic")
            .then(delay(1))
            .then(fitTo(place, 1))
            .then(delay(1))
            .then(notify(frameComes));
        addPuzzleSuccessAnimation(addPuzzleCloseAnimation(piece), 0, 1);
        m_pieces.emplace_back().objects = {&piece};
    }
    stage::Random::reseed();
    // Shuffling changes the order on the deck and not the board, where the positions are already
    // set.
    MiscCallBacks::shuffle(m_pieces);
}

// What takes the place of the pieces when all are there: the background, and on the frame its figure.
void CJigsawPuzzleHelper::createOriginalObjects(QzLayer& layer, QzObject& picture) const {
    const Rect board = boardRect();
    const auto showOnSuccess = [](QzObject& object) {
        // The present opacity is read as the goal of the fade before the next line sets it to 0.
        // In the other order the object would stay invisible after success.
        addPuzzleSuccessAnimation(addPuzzleCloseAnimation(object), object.opacity.getInt(), 0);
        object.opacity.setInt(0);
    };
    const stage::Point size = percentOf(boxOf(picture).size());
    // The scale given is the object's own within the picture; it is multiplied by what stretches
    // the picture to the board. With a picture 40 percent wide, 62.5 / 40 = 1.5625, and a figure
    // scaled by 1.425 ends at about 2.23.
    const auto layOnBoard = [&](QzObject& object, stage::Point scale) {
        object.basePosition.setPos(middleOf(board));
        object.scaleX.setFloat(scale.x * scaleToReach(board.width, size.x));
        object.scaleY.setFloat(scale.y * scaleToReach(board.height, size.y));
        showOnSuccess(object);
    };
    QzObject& background = addPicture(layer, picture.image, {});
    background.image = picture.image;  // with its sheet
    layOnBoard(background, {1, 1});

    QzObject& frame = addPuzzleCloseAnimation(
        addPicture(layer, m_jigsaw.puzzleFrameImage.getStringSafely(0), middleOf(board)));
    frame.opacity.setInt(0);
    group(frame, "automatic").then(fitTo(board, 0));
    notificationGroup(frame, frameComes).then(fadeTo(255, 0));

    QzObject& figure = *layer.add(picture.m_children[0]->clone());
    // The count of the layer's objects, this one included, puts the figure above the background
    // and the frame.
    figure.zOrder.setInt(int(layer.m_childObjects.size()));
    layOnBoard(figure, {figure.scaleX.getFloat(), figure.scaleY.getFloat()});
    int z = 0;
    // The parts are hidden and shown one by one, so that each returns to the opacity it had. Their
    // new z orders keep the order of the list.
    for (const auto& part : figure.m_children) {
        part->zOrder.setInt(++z);
        showOnSuccess(*part);
    }
    addPuzzleSuccessObjectActions(figure);
}

// It plays the first group of the game's object, if that has any.
void CJigsawPuzzleHelper::addPuzzleSuccessObjectActions(QzObject& figure) const {
    auto restoreWords = action<QzActionStructScaleLayerByName>(
        "scaleLayerByName", [](auto& made) { made.data.setString("readAlongLayer"); });
    if (m_jigsaw.m_actionGroups.empty()) {
        group(figure, "onTouchesBegan").then(std::move(restoreWords));
        return;
    }
    // The copied group runs on success and not on its former trigger. The deck ignores touches
    // until its steps are through.
    copyOfGroup(figure, *m_jigsaw.m_actionGroups[0])
        .onNotification(PuzzleGame::solved)
        .whenIs(PuzzleGame::isOpen, 1)
        .first(switchDeckTouch(false))
        .then(std::move(restoreWords))
        .then(switchDeckTouch(true));
}

// --- On the deck

// Its pieces scroll, and can be dragged out to either side, but don't show above and below it.
void CJigsawPuzzleHelper::createItems() {
    QzLayer& layer = borrowLayer("jigsawPuzzleDeckLayer");
    const Rect deck = inPoints(getMainDeckRect(whileOpen())), window = inPoints({0, 0, 100, 100});
    // Three areas may be drawn on: the deck itself, and everything to the right and to the left of
    // it over the full height. The deck's own column stays clipped above and below.
    layer.m_drawingBoundaries = {deck,
                                 {deck.maxX(), 0, window.width, window.height},
                                 {deck.x - window.width, 0, window.width, window.height}};
    createPuzzleObjects(layer, m_pieces);

    const Arrows arrows = mainArrows();
    addMenuArrows(borrowLayer(arrowsLayer), arrows);
    scrollByArrows(layer, arrows);
}

// Half of a piece's width is empty but for its knobs.
float CJigsawPuzzleHelper::calculateScaleForMenu(stage::Size size, float) const {
    // The share may exceed 1 because the margins can reach beyond the deck. With a menuWidth of 20
    // and a piece 50 percent wide, four pieces give 1.2825 * 20 / 50 = 0.513.
    const float share = m_pieces.size() == 4 ? 1.2825f : m_pieces.size() == 9 ? 1.045f : 0.95f;
    return scaleToReach(share * m_jigsaw.menuWidth.getFloat(), percentOf(size).x);
}

float CJigsawPuzzleHelper::calculateGapOnDeck(const std::vector<QzObjectStructPuzzle*>& pieces) const {
    if (!m_jigsaw.openInNewScene.getBool()) return 2;
    // A negative gap pushes neighbours into each other's empty margins; 9 and 12 pieces get 0.
    return pieces.size() == 4 ? -1 : pieces.size() == 6 ? -2 : 0;
}

void CJigsawPuzzleHelper::markOriginalObject(QzObject& source, const std::string& placedNotification) {
    // internalOpen starts the time to memorize, after which the piece on the board darkens. Its
    // look comes back at once when its counterpart is placed.
    addMark(source, m_notifications.internalOpen)
        .then(delay(m_jigsaw.memorizeDuration.getFloat()))
        .then(darken(1));
    addMark(source, placedNotification).then(giveBackLook(0));
}
