/*
 * Runs a colouring game on one scene: it shows a page, lets the child paint and put stickers on
 * it, and turns, picks or erases pages. Starting a game copies its settings and resets the shared
 * Brush and the game variables, and then the builder makes the objects. The page picture sits in
 * the decorations layer while the painting is held by PaintedCanvas, so steps that change the page
 * handle both. Page turns, erasing and panel changes are timed action sequences, and variables
 * that stay 1 until the last step keep them from starting twice.
 */
#include "CPaintGameActionMgr.h"

#include "Actions.h"
#include "BuildObjects.h"
#include "CGamesHelper.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "DialogStructs.h"
#include "FindLayers.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "Painting.h"
#include "PostNotification.h"
#include "QzTransformableObject.h"
#include "ShownLayers.h"

using namespace paintBoard;

namespace {
// Each is 1 while that goes on, and the same is refused meanwhile.
constexpr const char *turningPage = "colorPageChange", *erasingPage = "colorPageErase",
                     *changingMode = "paintModeChange";
constexpr int parkedCanvas = 121213;  // its tag in the decorations

IContentController& openBook() { return *CQZActionsInterfaces::ms_pContentController; }

// Claims the variable and returns true, or returns false if it is already 1. A caller must test it
// after its other conditions, because a return after the claim would leave the variable at 1 with
// no sequence to clear it.
bool begin(const char* variable) {
    if (WUX::variables().getFloatVar(variable) == 1) return false;
    WUX::variables().setVar(variable, 1);
    return true;
}

// Belongs at the end of the sequence that begin() allowed. The lambda keeps only the pointer,
// which is fine for the constants above since they last as long as the program.
stage::Action* finish(const char* variable) {
    return stage::Call::create([variable] { WUX::variables().setVar(variable, 0); });
}

// With backIn the movement first swings a little the wrong way, and with backOut it overshoots its
// end and settles.
stage::Action* back(stage::Action* action, bool atStart) {
    return stage::Ease::create(action, atStart ? stage::Ease::backIn : stage::Ease::backOut);
}

// Compares member by member through the record's own table, so a member listed there counts
// without a change here.
bool isSame(const QzObjectStructPaintGame& one, const QzObjectStructPaintGame& other) {
    return std::ranges::all_of(one.recordClass().members(), [&](const MemberRow& member) {
        return member.value->equal(member.in(one), member.in(other));
    });
}

// What a board has taken of its page.
struct ShownBoard : WUX::FeatureState {
    static WUX::GameScope& switches() { return WUX::pageState<ShownBoard>().scope; }
};

void playIfThere(const std::string& file) {
    ShownBoard::switches().playEffect(WUX::CMService::lookForFile(file));
}

// The three actions run side by side: shrinking takes the given seconds, turning lasts from 0.2 to
// 1.0 s and moving from 0.5 to 1.0 s. The 720 degrees are two full turns, so the node ends at the
// angle it started with.
void whirlAway(stage::Node& node, float scale, float seconds, stage::Point to) {
    using namespace stage;
    node.run(back(ScaleTo::create(seconds, scale), true));
    node.run(Sequence::create(Delay::create(0.2), RotateBy::create(0.8, 720)));
    node.run(Sequence::create(Delay::create(0.5), MoveTo::create(0.5, to)));
}
}  // namespace

QzLayer* CPaintGameActionMgr::layer(const char* name) const {
    return CCreativeStructHelper::getLayer(m_scene.get(), name);
}

// Null when the board is closed, the layer is missing or it has no node yet. Callers use this as
// their test for whether there is a board to work on.
stage::Node* CPaintGameActionMgr::nodeOf(const char* layerName) const {
    const QzLayer* shown = isOpen() ? layer(layerName) : nullptr;
    return shown ? shown->getEngineNode() : nullptr;
}

// --- Opening and closing

QzScene& CPaintGameActionMgr::clean(QzScenes& book) {
    QzScene* scene = CCreativeStructHelper::getScene(&book, sceneName);
    if (!scene) {
        scene = &book.add(std::make_unique<QzScene>());
        scene->setGenerated(true);
        scene->name.setString(sceneName);
    }
    for (const char* name :
         {"paintGameInOpenCloseState", "isMoving", changingMode, "paintBrushChange", "paint_mode"})
        WUX::variables().setVar(name, 0);
    WUX::variables().setVar("active_brush", fillBrush);
    return *scene;
}

void CPaintGameActionMgr::start(QzScenes& book, const QzScene& from, const QzObjectStructPaintGame& game) {
    QzScene* scene = CCreativeStructHelper::getScene(&book, sceneName);
    if (!scene) scene = &clean(book);
    // The back key leads where the back button does, unless the book says otherwise.
    if (!scene->m_pBackBehaviour || m_ownsBackKey) {
        // Remembers that the back key was set here, so that a later start from another scene may
        // redirect it, while a behaviour set by the book is left alone.
        m_ownsBackKey = true;
        CGamesHelper::leadBackKey(*scene, from);
    }
    // Must come before takeUpTools, which overwrites m_game with the new settings. The same game
    // started again keeps what was built.
    if (m_game && !isSame(*m_game, game)) CPaintGameHelper::removePaintGame(*scene);
    takeUpTools(*scene, game, "");
    m_currentPage = 0;
    builder().buildPaintGame();
    removeDecorations(1);
    builder().createColorPageObject(game.coloringPageImage.getStringSafely(0), true);
}

void CPaintGameActionMgr::takeUpTools(QzScene& scene, const QzObjectStructPaintGame& game,
                                      const std::string& mask) {
    m_scene = &scene;
    // A copy of its own, since the settings are read long after this call and compared at the next
    // start.
    m_game = copyOf(game);
    m_mask = mask;
    m_mode = colorMode;
    // Keeps the index inside the palette: with 12 colours, 40 becomes 11 and -3 becomes 0.
    const int pencil = std::clamp<int>(game.initialColorIndex.getInt(), 0, palette.size() - 1);
    for (const char* name :
         {turningPage, erasingPage, changingMode, "paintBrushChange", "paint_mode", "isMoving"})
        WUX::variables().setVar(name, 0);
    WUX::variables().setVar("active_brush", float(builder().firstBrush()));
    WUX::variables().setVar("paintActiveColor", float(pencil));

    Brush& brush = Brush::get();
    const stage::Color3 color = palette[pencil];
    // The brush takes its colour in percent, so a channel of 255 becomes 100 and one of 51 becomes
    // 20.
    brush.color = {color.r * 100.f / 255, color.g * 100.f / 255, color.b * 100.f / 255};
    brush.scale = 1;
    brush.erases = brush.rests = false;
    brush.fillsGaps = game.brushImage.getAttribute(0, "Continuous") == "1";
}

void CPaintGameActionMgr::boardIsShown() {
    if (!isOpen()) return;
    ShownBoard::switches().setMultiTouch(false);
    Brush::get().touchParticle = m_game->touchParticle.getString();
    Brush::get().touchMoveParticle = m_game->touchMoveParticle.getString();
    // The brush is shared, so its particles and its resting state are undone together with the
    // board's scope.
    ShownBoard::switches().atEnd([this] {
        m_mode = colorMode;
        Brush& brush = Brush::get();
        brush.rests = false;
        brush.touchParticle = brush.touchMoveParticle = "";
    });
}

void CPaintGameActionMgr::boardIsGone() { ShownBoard::switches().end(); }

// Hides the pencils by scaling them to 0 instead of removing them, so the same objects can be
// shown again.
void CPaintGameActionMgr::fixStructure(bool pencilsShow) const {
    if (const QzLayer* pencils = layer(paletteLayer))
        for (const auto& pencil : pencils->m_childObjects) pencil->scale.setFloat(pencilsShow ? 1 : 0);
}

// --- Colouring pages

void CPaintGameActionMgr::removeDecorations(size_t kept) const {
    if (QzLayer* decorations = layer(decorationsLayer)) CGamesHelper::removeSprites(*decorations, kept);
}

// The painting goes away together with its page.
void CPaintGameActionMgr::parkCanvas() const {
    // The strong pointer keeps the canvas alive while PaintedCanvas lets go of it. As a child of
    // the decorations node it then slides out with the sheet.
    const stage::Ptr<stage::Node> canvas = PaintedCanvas::get().canvas.get();
    PaintedCanvas::get().remove();
    if (stage::Node* decorations = canvas ? nodeOf(decorationsLayer) : nullptr)
        decorations->addChild(canvas.get(), 0, parkedCanvas);
}

void CPaintGameActionMgr::removePage() const {
    removeDecorations(1);
    // The parked canvas was added straight to the node and not as an object of the layer, so it is
    // taken away by its tag.
    if (stage::Node* decorations = nodeOf(decorationsLayer)) decorations->removeChildByTag(parkedCanvas);
}

void CPaintGameActionMgr::createColorPageObject() const {
    // Also called from delayed steps, by which time the board may have been closed.
    if (!isOpen()) return;
    removePage();
    builder().createColorPageObject(m_game->coloringPageImage.getStringSafely(m_currentPage), false);
    postNotification(pageShown);
}

void CPaintGameActionMgr::createTexture() const {
    PaintedCanvas::get().remove();
    PaintedCanvas::get().createTexture(layer(boardLayer));
}

void CPaintGameActionMgr::turnColoringPage(int direction) {
    using namespace stage;
    Node* sheet = nodeOf(decorationsLayer);
    if (!sheet || WUX::variables().getFloatVar(erasingPage) == 1 || !begin(turningPage)) return;
    const int pages = std::max<int>(m_game->coloringPageImage.getStringListSize(), 1);
    // Adding the page count keeps the sum from going negative: with 5 pages, going back from 0
    // gives (0 + 5 - 1) % 5 = 4, and going on from 4 gives 0. The minimum of 1 above avoids a
    // division by zero.
    m_currentPage = (m_currentPage + pages + direction) % pages;
    playIfThere(m_game->buttonTapSound.getString());
    parkCanvas();
    // For direction 1 the sheet leaves to the left by a full screen width, jumps to the right side
    // and comes in from there; -1 mirrors this.
    const Point home = sheet->position(), way{xPercentageToPoint(100) * float(direction), 0};
    // The page is swapped while the sheet is out of view. The canvas texture is made only once the
    // sheet is back home, and the turn counts as finished after that.
    sheet->run(Sequence::create(back(MoveTo::create(0.3, home - way), true), Place::create(home + way),
                                Call::create([this] { createColorPageObject(); }),
                                back(MoveTo::create(0.3, home), false),
                                Call::create([this] { createTexture(); }), finish(turningPage)));
}

void CPaintGameActionMgr::setColoringPage(int index) {
    using namespace stage;
    Node* board = nodeOf(boardLayer);
    // The cast turns a negative index into a huge number, so this one comparison rejects both ends
    // of the range.
    if (!board || size_t(index) >= m_game->coloringPageImage.getStringListSize()) return;
    m_currentPage = index;
    PaintedCanvas::get().remove();
    removePage();
    postNotification(Notification::closeSelection);
    board->run(Sequence::create(Delay::create(0.5), Call::create([this] { createColorPageObject(); }),
                                Call::create([this] { createTexture(); })));
}

void CPaintGameActionMgr::erase(const stage::Node* trash) {
    using namespace stage;
    Node *board = nodeOf(boardLayer), *sheet = nodeOf(decorationsLayer);
    // Turning and erasing shut each other out, as both move the same sheet. The claim comes last
    // so that a refusal leaves no variable set.
    if (!board || !sheet || !trash || WUX::variables().getFloatVar(turningPage) == 1 || !begin(erasingPage))
        return;
    if (PaintedCanvas::get().canvas)
        whirlAway(*PaintedCanvas::get().canvas.get(), 0.05f, 0.8f, trash->position());
    whirlAway(*sheet, 0.1f, 1, {350, -300});
    // The position is read now, before the sheet has moved, so Place brings it home at 1.2 s,
    // after the whirl has ended at 1.0 s. The scale needs resetting too, but the angle does not.
    sheet->run(Sequence::create(Delay::create(1.2), Place::create(sheet->position()), ScaleTo::create(0, 1)));
    // Times add up from the start: the sound comes at 0.2 s, the painting and its file go at 1.1 s
    // when the whirl is over, and erasing is allowed again at 1.6 s.
    board->run(Sequence::create(
        Delay::create(0.2),
        Call::create([sound = m_game->trashAnimationSound.getString()] { playIfThere(sound); }),
        Delay::create(0.9), Call::create([this] {
            PaintedCanvas::get().remove();
            // The file name carries the page index counted from 0, so the first page is
            // 0_color_page.png.
            WUX::CMService::deleteFile(WUX::CMService::getDocumentsDir() + "/" +
                                       std::to_string(m_currentPage) + "_color_page.png");
            createColorPageObject();
        }),
        Delay::create(0.5), finish(erasingPage)));
}

void CPaintGameActionMgr::openSelectionDialog() {
    const std::string frame = m_game->thumbnailFrame.getStringSafely(0);  // without it no page would be seen
    if (!nodeOf(boardLayer) || m_game->coloringPageImage.getStringListSize() == 0 ||
        WUX::CMService::lookForFile(frame).empty())
        return;
    SelectionDialog::show(builder().createSelectionDialog());
}

// --- Tools

void CPaintGameActionMgr::setMode(Mode mode) {
    using namespace stage;
    Node* board = nodeOf(boardLayer);
    if (!board || mode == m_mode || !begin(changingMode)) return;
    // Stores the new mode and yields the panel of the old one, which is still needed for fading
    // and unloading.
    const char* old = panelOf[std::exchange(m_mode, mode)];
    Brush::get().rests = mode == stickersMode;
    WUX::variables().setVar("paint_mode", float(mode));
    WUX::variables().setVar("paintBrushChange", 0);  // the pencil that would do it goes with its column
    fadeInOutLayerByName(m_scene.get(), old, false, 0.2f);
    // The first delay equals the fade time, so the old panel is unloaded only after it has faded.
    // The sound name is captured by value because the step runs after this method has returned.
    board->run(Sequence::create(
        Delay::create(0.2), Call::create([old, mode, sound = m_game->paletteStickerReplaceSound.getString()] {
            playIfThere(sound);
            openBook().unloadLayer(old);
            openBook().loadLayer(panelOf[mode]);
            if (mode == colorMode) postNotification(showDesigner);
            postNotification(panelOpens);
        }),
        Delay::create(0.2), finish(changingMode)));
    // The eraser is not carried back into colouring; brush 0 takes its place, in the variable as
    // well as on the board.
    if (mode == colorMode && Brush::get().erases) {
        WUX::variables().setVar("active_brush", 0);
        replaceBrush(0);
    }
    postNotification(modeChanged);
}

void CPaintGameActionMgr::replaceBrush(int brush) const {
    if (!isOpen()) return;
    Brush::get().erases = brush == eraser;
    // The fill brush leaves the setting as it was. The eraser turns it on regardless of the book,
    // and other brushes follow their own attribute.
    if (brush != fillBrush)
        Brush::get().fillsGaps =
            brush == eraser || m_game->brushImage.getAttribute(brush, "Continuous") == "1";
    builder().createPaintObject(brush, m_mask);
}

void CPaintGameActionMgr::addSticker(QzObject& sticker) const {
    if (QzLayer* stickers = layer(stickersLayer)) CPaintGameHelper::createStickerObject(*stickers, sticker);
}

void CPaintGameActionMgr::createTransformableObject(QzObject& copy) const {
    QzLayer *stickers = layer(stickersLayer), *decorations = layer(decorationsLayer);
    const stage::Node* dragged = copy.getEngineNode();
    if (!dragged || !nodeOf(stickersLayer) || !nodeOf(decorationsLayer)) return;
    // Ownership passes to the decorations layer below, and the reference stays valid because the
    // object itself does not move.
    auto made = std::make_unique<QzTransformableObject>();
    QzTransformableObject& sticker = *made;
    sticker.image.setStringList(copy.image.getStringSafely(0));
    sticker.zOrder.setInt(200);
    decorations->add(std::move(made));
    sticker.initTranformationMode(*m_scene.get());
    CQZActionsInterfaces::ms_pGraphicInteface->newSprite(decorations, &sticker, 200, false);
    if (stage::Node* node = sticker.getEngineNode()) {
        // The dragged position is relative to the stickers layer, so that layer's height is added:
        // y 40 in a layer standing at 100 becomes 140.
        node->setPosition(dragged->position() + stage::Point{0, nodeOf(stickersLayer)->position().y});
        pumpUpTransformableZOrder(sticker);
        // May destroy the sticker, so it must not be used after this call.
        removeObjectIfNeeded(sticker);  // it would be out of sight and out of reach
    }
    // Comes last because the position was read from the copy's node. The early return above leaves
    // the copy where it is.
    stickers->remove(copy);
}

void CPaintGameActionMgr::removeObjectIfNeeded(QzObject& object) const {
    QzLayer* decorations = layer(decorationsLayer);
    const stage::Node* node = object.getEngineNode();
    // The drawing area is given in percent, so the position is converted before the test. An
    // object without a node is kept.
    if (decorations && node && !drawingArea.contains(locationToPercentage(node->position())))
        decorations->remove(object);
}
