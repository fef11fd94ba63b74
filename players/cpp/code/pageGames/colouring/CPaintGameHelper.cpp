/*
 * Builds the two painting boards, the colouring game's and the designer's, as layers of objects
 * whose groups tie touches and notifications to actions. A board is put together once, when the
 * scene has no board layer yet, and each further build call just puts a new painting surface on
 * it. Objects rarely call one another: they meet through notifications such as panelOpens,
 * pencilChosen, brushChosen and modeChanged, and through script variables such as active_brush,
 * paintActiveColor and startPaint. What needs the running game goes out as a paintGame command.
 * Places and sizes are percentages of the page, turned into points for scrolling strips and
 * drawing boundaries.
 */
#include "CPaintGameHelper.h"

#include "AuthorMessage.h"
#include "BuildObjects.h"
#include "CGamesHelper.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "CaptureStructs.h"
#include "ColorStructs.h"
#include "ConfigurationService.h"
#include "DataStructs.h"
#include "FindLayers.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "ImageStructs.h"
#include "InteractiveLayerInterface.h"
#include "PictureChoice.h"
#include "qzLog.h"

using namespace CCreativeStructHelper;
using namespace paintBoard;
using CGamesHelper::inPoints;
using Command = PaintGameCommand;

namespace {
// The middle of stickers, tools and arrows. Pencils don't use it, because they are placed by their
// left edge.
constexpr float columnX = 21.9f;
constexpr Percentages drawingCentre{64.4575f, 58.0445f};
// Conditions in script. The first tells a tap from a scroll. The second holds once the designer's
// mask is in place, since the mask's own group sets startPaint.
constexpr const char *tapped = "return (isMoving == 0)", *designerIsReady = "return (startPaint == 1)",
                     *saveEnabled = "paintSaveToGalleryButtonEnabled";
// Notification names, not amounts. The scrolling helpers get the same strings as the objects that
// answer them, so both sides must change together.
constexpr const char *stickerPulledOut = "855", *scrollUp = "2755", *scrollDown = "2756";
// They brighten the up and the down arrow, then dim them.
const std::array<std::string, 4> scrollEnds{"2753", "2754", "2751", "2752"};
const SelectionDialog::LayerNames pageDialog{
    "paintSelectionDialogLayer", "paintSelectionDialogThumbnailsLayer", "paintSelectionDialogCloseLayer"};

// Where the picture would lie with its middle at that place.
stage::Rect boxOf(const std::string& image, Percentages place = {}) {
    // The picture is put into a throwaway layer just to be measured, and goes with it on return.
    // The measured box is in points, so corner and size are both turned back into percentages.
    QzLayer layer;
    const stage::Rect box = CGamesHelper::boxOf(addPicture(layer, image, place));
    const stage::Point corner = locationToPercentage(box.origin()),
                       size = locationToPercentage({box.width, box.height});
    return {corner.x, corner.y, size.x, size.y};
}

// In the middle of an object of that size.
QzObject& addPart(QzObject& whole, const std::string& image, const stage::Rect& box) {
    // The whole owns the part; the reference returned is good for as long as the whole keeps that
    // child. The part's place counts from the corner of the whole, so half the size is its middle.
    QzObject& part = *whole.m_children.emplace_back(std::make_unique<QzObject>());
    part.image.setStringList(image);
    part.basePosition.setPos({box.width / 2, box.height / 2});
    return part;
}

// setCorners wants both x values before both y values: an area of x 10, y 20, width 30, height 40
// is passed as 10, 40, 20, 60.
void setTouchArea(QzObject& object, const stage::Rect& area) {
    setCorners(object, area.x, area.x + area.width, area.y, area.y + area.height);
}

template <class Record>
void setColor(Record& record, stage::Color3 color) {
    // Multiplying comes first because in whole numbers 128 / 255 would already be 0. This way 128
    // gives 12800 / 255, stored as 50, and 255 gives 100.
    record.redPercentage.setInt(color.r * 100 / 255);
    record.greenPercentage.setInt(color.g * 100 / 255);
    record.bluePercentage.setInt(color.b * 100 / 255);
}

// For actions that work on a piece of the screen. The struct needs the four fields set here;
// mailing and saving share it, so both take the same rectangle.
template <class Struct>
GroupBuilder::Action ofDrawingArea(ActionType type) {
    return action<Struct>(type, [](Struct& made) {
        made.originX.setFloat(drawingArea.x);
        made.originY.setFloat(drawingArea.y);
        made.width.setFloat(drawingArea.width);
        made.height.setFloat(drawingArea.height);
    });
}

auto sound(const CBaseString& file) { return playSound(file.getString()); }

template <class T>
auto gently(std::unique_ptr<T> action) {
    return eased(std::move(action), "easeInOut");
}

// Idle and pressed, as far as the list has them.
QzObject& addButton(QzLayer& layer, const CMultipleItem& images, size_t first, Percentages place) {
    // Lists may hold several pairs: with four pictures and first = 2, the button idles on the
    // third and shows the fourth when pressed. With a single picture it has no pressed look.
    QzObject& button = addPicture(layer, images.getStringSafely(first), place);
    if (first + 1 < images.getStringListSize()) button.image.setStringList(images.getStringSafely(first + 1));
    return button;
}

// A layer without an engine node has nothing on screen to add to, so there the object stays in the
// layer's data alone.
void show(QzLayer& layer, QzObject& object, int z) {
    if (layer.getEngineNode())
        CQZActionsInterfaces::ms_pGraphicInteface->newSprite(&layer, &object, z, false);
}
}  // namespace

// The game pointer is handed on as it is, without a copy. The buttons built below leave it null
// and pass at most a number.
GroupBuilder::Action paintGame(PaintGameCommand command, int argument, QzObjectStructPaintGame* game) {
    return action<QzActionStructPaintGame>("paintGame", [&](QzActionStructPaintGame& made) {
        made.command = command;
        made.argument = argument;
        made.gameStruct = game;
    });
}

// Game and scene are held by reference, so both must outlive the builder. m_top and m_bottom read
// m_designer, which works because it is declared before them. The columns thus span 24 to 91.3 in
// the game and 26 to 86.3 in the designer.
CPaintGameHelper::CPaintGameHelper(const QzObjectStructPaintGame& game, QzScene& scene)
    : m_game(game),
      m_scene(scene),
      m_designer(game.type.getEnum() == valueOf(CObjectsTypeEnumData, "paintDesigner")),
      m_top(m_designer ? 86.3f : 91.3f),
      m_bottom(m_designer ? 26 : 24) {}

// --- What changes while a child paints

void CPaintGameHelper::createPaintObject(int brush, const std::string& mask) {
    QzLayer* board = getLayer(&m_scene, boardLayer);
    if (!board) return;
    // The place -50, -50 is what marks an object as the painting surface: its picture is out of
    // sight and its touch area is set apart from it. On a fresh board the last object is a button
    // or the background, so nothing is removed. The board must hold at least one object, or back()
    // has nothing to give.
    if (QzObject* old = board->m_childObjects.back().get();
        old->basePosition.getPos() == Percentages{-50, -50})
        board->remove(*old);
    // Fill brush and eraser have numbers of their own; any other number is an index into the brush
    // pictures. The max below keeps a negative number from being used as an index, so it picks the
    // first picture.
    const CMultipleItem& images = brush == fillBrush ? m_game.fillBrush
                                  : brush == eraser  ? m_game.eraserBrush
                                                     : m_game.brushImage;
    QzObject& surface = addPicture(*board, images.getStringSafely(std::max(brush, 0)), {-50, -50});
    // The mask matters just for the designer, where painting is limited to the box of that picture
    // at the designer's centre. The game can therefore pass an empty string.
    setTouchArea(surface, m_designer ? boxOf(mask, designerCentre) : drawingArea);

    // Filling happens once per touch, when it begins. The other brushes also paint while the
    // finger moves. In the designer both wait until the mask is in place.
    GroupBuilder painting = group(surface, "onTouchesBegan");
    if (m_designer) painting.when(designerIsReady);
    if (brush == fillBrush)
        painting.then(action("fill"));
    else
        painting.orOn("onTouchesMoved").then(action<QzActionStructPaint>("paint"));
    group(surface, "onTouchesEnded").then(paintGame(Command::stopTouchParticles));
    group(surface, "automatic").then(action("createTexture")).then(paintGame(Command::fixStructure));
    // The count already includes the new surface, so its depth is one above the index of the last
    // object: as the tenth object it gets 10.
    show(*board, surface, int(board->m_childObjects.size()));
}

// Does nothing without a decorations layer or a picture. The page is shrunk or enlarged to fit a
// box of 63.285 by 75.111 around the middle of the drawing area.
void CPaintGameHelper::createColorPageObject(const std::string& image, bool silent) {
    QzLayer* layer = getLayer(&m_scene, decorationsLayer);
    if (!layer || image.empty()) return;
    QzObject& page = addPicture(*layer, image, drawingCentre);
    page.scale.setFloat(CGamesHelper::scaleToFitInto({63.285f, 75.111f}, boxOf(image).size()));
    page.zOrder.setInt(1);
    // A silent page stays opaque and is left for the layer to show when it loads. Otherwise it
    // starts transparent and waits for pageShown, so the caller has to send that notification
    // after this call.
    if (silent) return;
    page.opacity.setInt(0);
    notificationGroup(page, pageShown).then(fadeTo(255, 0.5f));
    show(*layer, page, 1);
}

// The copy starts exactly on its source and takes over a finger that is already down. Its enlarged
// touch area keeps a quick finger from slipping off before the copy has moved. Lifting the finger,
// or losing the touch, asks for the transformable object.
void CPaintGameHelper::createStickerObject(QzLayer& layer, QzObject& source) {
    QzObject& copy = addPicture(layer, source.image.getStringSafely(0), source.basePosition.getPos());
    copy.m_bAcceptsEnteringTouch = true;
    copy.m_touchScaleX = copy.m_touchScaleY = 4;
    group(copy, "onTouchesMoved").then(moveToTouch());
    group(copy, "onTouchesEnded")
        .orOn("onTouchesCanceled")
        .then(paintGame(Command::createTransformableObject));
    show(layer, copy, 200);
    // Without this the source would go on getting the moves of the same finger, and the column
    // would react while the copy is dragged.
    if (auto* touched = dynamic_cast<InteractiveLayerInterface*>(layer.getEngineNode()))
        touched->removeFromActiveKeys(&source);
}

SelectionDialog::LayerNames CPaintGameHelper::createSelectionDialog() {
    if (getLayer(&m_scene, pageDialog.dialog)) return pageDialog;
    // The index of the tapped thumbnail is used directly as page number. That holds because the
    // items below are made in the order of the page pictures, one for each.
    struct PageChoice : CSelectionDialogTouchInterface {
        std::unique_ptr<QzSequenceGroup> addOnTouchEndActionsToItem(unsigned index) override {
            auto sequence = std::make_unique<QzSequenceGroup>();
            sequence->actions.push_back(paintGame(Command::setColoringPage, int(index)));
            return sequence;
        }
    };
    const std::string frameImage = m_game.thumbnailFrame.getStringSafely(0);
    const stage::Rect frame = boxOf(frameImage), page = boxOf(m_game.coloringPageImage.getStringSafely(0));
    // This local layer owns the framed thumbnails, and items merely points into it. The pointers
    // are good until the function returns.
    QzLayer framed;
    std::vector<QzObject*> items;
    // Only the first page is measured, so the pages are expected to share one size. The factor 0.9
    // leaves a rim of the frame visible: a page that would just fit at 0.3 is drawn at 0.27.
    for (const std::string& image : m_game.coloringPageImage.getStringList())
        addPart(*items.emplace_back(&addPicture(framed, frameImage, {})), image, frame)
            .scale.setFloat(0.9f * CGamesHelper::scaleToFitInto(frame.size(), page.size()));

    SelectionDialogParams look = pictureChoiceOf(m_game);
    look.thumbnailThickFactor = 2;
    SelectionDialog::create(m_scene, pageDialog, items, std::make_shared<PageChoice>(), look);
    return pageDialog;
}

// --- The columns

Strip CPaintGameHelper::strip() const { return {yPercentageToPoint(m_bottom), scrollEnds}; }

// In points, as drawing boundaries need it. The designer's area is narrower than the one the game
// paints on.
stage::Rect CPaintGameHelper::shownDrawingArea() const {
    return inPoints(m_designer ? stage::Rect{41.94f, 19.66f, 43.45f, 71.36f} : drawingArea);
}

// Columns stay unloaded at first unless the caller says otherwise. The boundary runs from m_bottom
// to m_top, in the game from y 24 with a height of 67.3, so that scrolled objects don't cover the
// arrows above and below.
QzLayer& CPaintGameHelper::addColumn(const char* name, float width) {
    QzLayer& layer = addLayer(m_scene, name);
    layer.loadAtInit.setBool(false);
    layer.m_drawingBoundaries.push_back(inPoints({0, m_bottom, width, m_top - m_bottom}));
    return layer;
}

// It grows when its column opens, and a finger on it scrolls the column.
void CPaintGameHelper::createSmoothObjectActions(QzObject& object) const {
    object.scale.setFloat(0);
    notificationGroup(object, panelOpens).then(gently(scaleTo(1, 0.7f)));
    // Puts every pencil back to its normal width, so the one chosen before loses its extra tenth
    // when another is picked.
    notificationGroup(object, pencilChosen).then(scaleXy(1, 1, 0));
    createSmoothToYObjectActions(object, strip(), 50, stickerPulledOut);
    group(object, "onTouchesMoved").onLayer().then(paintGame(Command::removeObjectIfNeeded));
}

void CPaintGameHelper::createColorPaletteLayer() {
    QzLayer& layer = addColumn(paletteLayer);
    // In the game the palette is the column that is open from the start; in the designer it waits
    // to be loaded.
    layer.loadAtInit.setBool(!m_designer);
    const stage::Rect box = boxOf(m_game.pencilImage.getStringSafely(0));
    // Pencils are stacked downwards without gaps. With m_top 91.3 and a height of 10, the first
    // has its middle at 86.3 and the second at 76.3.
    for (int i = 0; i < std::ssize(palette); ++i) {
        // The first picture is tinted. Only the first pencil has it in front.
        QzObject& pencil = addPicture(
            layer, m_game.pencilImage.getStringSafely(i == 0 ? 0 : 1),
            {(m_designer ? 21.5f : 21.3f) - box.width / 2, m_top - box.height * (float(i) + 0.5f)});
        QzObject& part = addPart(pencil, m_game.pencilImage.getStringSafely(i == 0 ? 1 : 0), box);
        setColor(i == 0 ? pencil : part, palette[i]);
        // Anchored at the left edge, a pencil that is widened reaches further to the right and
        // doesn't move at its left end. That is why half the width was taken off its x above.
        pencil.anchorPositionX.setFloat(0);
        addDesignerOpenCloseAnimation(pencil);
        // The part needs its own fade, as the pencil's opacity is set for the pencil alone.
        addDesignerOpenCloseAnimation(part);
        if (i == 0) addArrowUpAndDownNotification(pencil, strip(), scrollUp, scrollDown);
        createSmoothObjectActions(pencil);
        // Must follow createSmoothObjectActions, which has just set the scale to 0. The game's
        // palette is visible at once, so its pencils can't wait for panelOpens to grow.
        pencil.scale.setFloat(m_designer ? 0 : 1);

        // The delay of 0.7 seconds is the time the column takes to grow. Widening the active
        // pencil earlier would clash with that animation.
        notificationGroup(pencil, panelOpens)
            .whenIs("paintActiveColor", i)
            .then(delay(0.7f))
            .then(scaleXy(1.1f, 1, 0.1f));
        // paintBrushChange works as a lock: it is 1 from the tap until the pencil has sprung out,
        // and taps on other pencils are ignored meanwhile. It is nil before the first tap, hence
        // the second test. The notification goes out before the widening, since it resets all
        // pencils, this one included.
        group(pencil, "onTouchesEnded")
            .when("return ((isMoving == 0) and ((paintBrushChange == 0) or (paintBrushChange == nil)))")
            .then(setVariable("paintBrushChange", "1"), setVariable("paintActiveColor", std::to_string(i)))
            .then(notify(pencilChosen), sound(m_game.pencilTapSound))
            .then(action<QzActionStructDurationRgb>("setBrushColor",
                                                    [&](auto& made) { setColor(made, palette[i]); }))
            .then(eased(scaleXy(1.1f, 1, 0.3f), "easeElasticOut"))
            .then(setVariable("paintBrushChange", "0"));
    }
}

void CPaintGameHelper::createStickerLayer() {
    QzLayer& layer = addColumn(stickersLayer, m_designer ? 85.39f : 98.1f);
    // A second area besides the column, so that a sticker dragged out of it is still drawn over
    // the picture.
    layer.m_drawingBoundaries.push_back(shownDrawingArea());
    // The upper edge of the next sticker. With 91.3, a height of 10 and a margin of 2, the first
    // sticker's middle is at 86.3; the next starts at 79.3 and has its middle at 74.3.
    float top = m_top;
    for (int i = 0; i < int(m_game.stickerImage.getStringListSize()); ++i) {
        const std::string image = m_game.stickerImage.getStringSafely(i);
        const float height = boxOf(image).height;
        QzObject& sticker = addPicture(layer, image, {columnX, top - height / 2});
        top -= height + m_game.stickerMargin.getFloat();
        sticker.m_touchScaleY = 1.2f;
        createSmoothObjectActions(sticker);
        // The sticker darkens under the finger and gets its colours back as soon as the finger
        // moves or lifts, so a scroll doesn't leave it dark.
        group(sticker, "onTouchesBegan").then(tint(70, 70, 70, 0));
        group(sticker, "onTouchesMoved").orOn("onTouchesEnded").then(tint(100, 100, 100, 0));
        group(sticker, "onTouchesEnded").when(tapped).then(sound(m_game.stickerTapSound));
        notificationGroup(sticker, stickerPulledOut).then(paintGame(Command::addSticker, i));
        if (i == 0)
            addArrowUpAndDownNotification(sticker, {yPercentageToPoint(24), scrollEnds}, scrollUp,
                                          scrollDown);
    }
}

void CPaintGameHelper::createBrushesLayer() {
    // Without highlight pictures there is neither a row height nor a way to show the choice, so
    // the layer isn't made at all. Code that looks for it must expect null.
    if (m_game.brushImageClicked.getStringListSize() == 0) return;
    QzLayer& layer = addColumn(brushesLayer);
    const stage::Rect highlight = boxOf(m_game.brushImageClicked.getStringSafely(0));
    // Rows are 7 lower than the highlight, so neighbouring highlights overlap. A highlight 20 high
    // gives rows of 13, the first from 73.3 to 86.3.
    const float row = highlight.height - 7;
    float top = 86.3f;
    // top is moved down before it is used, so it is the lower edge of the row being added, and
    // after the last row the lower end of the column.
    const auto addRow = [&](int brush, const std::string& image) {
        top -= row;
        createBrushObject(layer, {0, top, highlight.width, row}, brush, image);
    };
    if (firstBrush() == fillBrush) addRow(fillBrush, m_game.fillBrush.getStringSafely(0));
    for (int i = 0; i < int(m_game.brushImage.getStringListSize()); ++i)
        addRow(i, m_game.brushImage.getStringSafely(i));
    // The eraser has two pictures: eraserImage is the tool seen in the column, while eraserBrush
    // is what createPaintObject paints with.
    addRow(eraser, m_game.eraserImage.getStringSafely(0));
    // An empty label at the lower end stands for the whole column when the arrows are told how far
    // it can scroll.
    QzObject& end = addHiddenLabel(layer, "");
    end.visible.setBool(true);  // the column reaches as far as what is seen of it
    end.basePosition.setPos({columnX, top});
    addArrowUpAndDownNotification(end, strip(), scrollUp, scrollDown);
}

void CPaintGameHelper::createBrushObject(QzLayer& layer, const stage::Rect& row, int brush,
                                         const std::string& image) {
    const std::string number = std::to_string(brush);
    // However large or small it is, it answers on all of its row and on no other.
    const auto add = [&](const std::string& picture) -> QzObject& {
        // The touch area is scaled from the picture's size to the row's. A picture of 15 by 26 in
        // a row of 30 by 13 gets 2 and 0.5. A picture without a size can't be divided by, so fixed
        // factors step in.
        const stage::Rect own = boxOf(picture);
        QzObject& object = addPicture(layer, picture, {columnX, row.y + row.height / 2});
        object.m_touchScaleX = own.width > 0 ? row.width / own.width : 3;
        object.m_touchScaleY = own.height > 0 ? row.height / own.height : 2;
        return object;
    };
    // Added before the tool, so it lies behind it. Two groups with opposite conditions switch it,
    // both when a brush is chosen and when the layer appears, so a column opened later still marks
    // the right brush.
    QzObject& highlight = add(m_game.brushImageClicked.getStringSafely(0));
    highlight.visible.setBool(false);
    notificationGroup(highlight, brushChosen)
        .orOn("automatic")
        .when("return (active_brush == " + number + " )")
        .then(::show());
    notificationGroup(highlight, brushChosen)
        .orOn("automatic")
        .when("return (active_brush ~= " + number + " )")
        .then(hide());
    createSmoothObjectActions(highlight);

    QzObject& tool = add(image);
    // The variable is set before the notification because the highlights compare it with their own
    // number when they hear brushChosen.
    group(tool, "onTouchesEnded")
        .when(tapped)
        .then(setVariable("active_brush", number))
        .then(notify(brushChosen));
    group(tool, "onTouchesEnded")
        .when(tapped)
        .then(sound(m_game.buttonTapSound), paintGame(Command::replaceBrush, brush));
    createSmoothObjectActions(tool);
}

// --- Around them

void CPaintGameHelper::createDecorationsLayer() {
    QzLayer& layer = addLayer(m_scene, decorationsLayer);
    layer.loadAtInit.setBool(!m_designer);
    // Pages and stickers that reach beyond the drawing area are cut off at its edge.
    layer.m_drawingBoundaries.push_back(shownDrawingArea());
    if (!m_designer) buildSaveToGalleryObject(layer);
}

void CPaintGameHelper::createArrowsLayer() {
    QzLayer& layer = addLayer(m_scene, arrowsLayer);
    layer.loadAtInit.setBool(!m_designer);
    // Each arrow is two pictures in one place: the first stays as it is, the second lies over it
    // and is brightened or dimmed. Index end brightens and end + 2 dims, so the up arrow answers
    // 2753 and 2751, the down arrow 2754 and 2752.
    const auto addArrow = [&](const CMultipleItem& images, float y, int end, const char* tap) {
        addPicture(layer, images.getStringSafely(0), {columnX, y});
        QzObject& arrow =
            addDesignerOpenCloseAnimation(addPicture(layer, images.getStringSafely(1), {columnX, y}));
        addMenuArrowsActions(arrow, scrollEnds[end], scrollEnds[end + 2], tap);
    };
    addArrow(m_game.scrollUpArrowImage, m_designer ? 93.3f : 93.8f, 0, scrollUp);
    // A group without actions takes the touches below the column, where pencils or stickers may
    // have been scrolled out of sight. The down arrow lies in the same area, so it has to be added
    // afterwards to stay in front.
    group(addTouchArea(layer, "down blocker", 14.9f, 28.9f, 0, m_bottom), "onTouchesBegan");
    addArrow(m_game.scrollDownArrowImage, m_designer ? 19 : 21.5f, 1, scrollDown);
    if (m_designer) return;
    group(addPicture(layer, m_game.imagesSelectionRightArrowImage.getStringSafely(0), {93.8f, 24.3f}),
          "onTouchesBegan")
        .then(paintGame(Command::nextColoringPage));
    group(addPicture(layer, m_game.imagesSelectionLeftArrowImage.getStringSafely(0), {34.5f, 24.3f}),
          "onTouchesBegan")
        .then(paintGame(Command::prevColoringPage));
}

void CPaintGameHelper::createModeButtons(QzLayer& board) {
    const struct {
        Mode mode;
        Command command;
        const CMultipleItem& images;
        float y, designerY;
    } buttons[]{{colorMode, Command::setColorMode, m_game.coloringModeButtonImage, 50, 63.66f},
                {stickersMode, Command::setStickersMode, m_game.stickerModeButtonImage, 25, 46.33f},
                {brushMode, Command::setBrushMode, m_game.brushButtonImage, 75, 81}};
    // Of each pair of pictures the first is the plain one and the second the selected one. The
    // comparison serves as index, so the colour button starts selected, matching the mode a board
    // opens in.
    for (const auto& [mode, command, images, y, designerY] : buttons) {
        QzObject& button = addDesignerOpenCloseAnimation(
            addPicture(board, images.getStringSafely(mode == colorMode),
                       m_designer ? Percentages{7.5f, designerY} : Percentages{7.6f, y}));
        group(button, "onTouchesBegan").then(paintGame(command), sound(m_game.buttonTapSound));
        // Makes two groups per button, one for each outcome of the test. A button thus follows
        // paint_mode whoever changed it, and paint_mode must be set before modeChanged is sent.
        for (const bool selected : {true, false})
            notificationGroup(button, modeChanged)
                .when(std::string("return (paint_mode ") + (selected ? "== " : "~= ") + std::to_string(mode) +
                      ")")
                .then(changeTexture(images.getStringSafely(selected)));
        if (m_designer) group(button, "automatic").then(fadeTo(255, 0.5f));
    }
}

// Shows the pressed picture, runs the action, and after 0.3 seconds steps on again, which with two
// pictures is back to idle. The builder is returned so that callers can add conditions or further
// steps to the same group.
GroupBuilder CPaintGameHelper::addClickEffect(QzObject& button, GroupBuilder::Action action) const {
    return group(button, "onTouchesBegan")
        .then(nextImage(), sound(m_game.buttonTapSound))
        .then(std::move(action))
        .then(delay(0.3f))
        .then(nextImage());
}

// Makes the object transparent until showDesigner, so anything set to another opacity must be set
// after this call. In the game it changes nothing and just passes the object through.
QzObject& CPaintGameHelper::addDesignerOpenCloseAnimation(QzObject& object) const {
    if (!m_designer) return object;
    object.opacity.setInt(0);
    notificationGroup(object, showDesigner).then(fadeTo(255, 0.5f));
    notificationGroup(object, "hideDesigner").then(fadeTo(0, 1));
    return object;
}

// --- The colouring game

void CPaintGameHelper::tellWhatIsMissing() const {
    // This reports and doesn't stop anything: the board is built even if pictures are missing.
    // Which brush picture is asked for depends on the one the game would start with.
    std::string missing;
    for (const auto& [images, name] : {std::pair(&m_game.gameBackgroundImage, "qzGameBackgroundImage"),
                                       {&m_game.backImage, "qzBackImage"},
                                       {&m_game.coloringPageImage, "qzColoringPageImage"},
                                       {&m_game.pencilImage, "qzPencilImage"},
                                       {firstBrush() == fillBrush ? &m_game.fillBrush : &m_game.brushImage,
                                        "qzFillBrush or qzBrushImage"}})
        if (images->getStringListSize() == 0) missing += (missing.empty() ? "" : ", ") + std::string(name);
    if (!missing.empty())
        authorMessage("The colouring game can't do without these pictures: " + missing,
                      "Missing property in XML");
}

void CPaintGameHelper::buildPaintGame() {
    // An existing board layer means the scene was set up before, so its layers, music and active
    // area are left alone.
    if (!getLayer(&m_scene, boardLayer)) {
        tellWhatIsMissing();
        m_scene.transactionPrev.setEnum("fade");
        m_scene.transformablesActiveAreaX.setFloat(drawingArea.x);
        m_scene.transformablesActiveAreaY.setFloat(drawingArea.y);
        m_scene.transformablesActiveAreaWidth.setFloat(drawingArea.width);
        m_scene.transformablesActiveAreaHeight.setFloat(drawingArea.height);
        m_scene.backgroundMusicVolume.setFloat(m_game.backgroundMusicVolume.getFloat());
        if (!m_game.backgroundMusicFile.atDefault())
            m_scene.backgroundMusicFile.setString(m_game.backgroundMusicFile.getString());
        else if (m_scene.isGenerated())
            m_scene.backgroundMusicFile = m_game.backgroundMusicFile;  // none, instead of another game's
        createDrawingBoardLayer();
        createColorPaletteLayer();
        createStickerLayer();
        createBrushesLayer();
        createDecorationsLayer();
        createArrowsLayer();
    }
    // Outside the condition, so that a reopened board starts with the first brush again. It has to
    // follow the board's buttons, because the surface is recognised by being the last object.
    createPaintObject(firstBrush(), "");
}

void CPaintGameHelper::removePaintGame(QzScene& scene) {
    for (const std::string& name : std::initializer_list<std::string>{
             boardLayer, paletteLayer, stickersLayer, brushesLayer, decorationsLayer, arrowsLayer,
             pageDialog.dialog, pageDialog.thumbnails, pageDialog.close})
        if (QzLayer* built = getLayer(&scene, name); built && built->isGenerated()) {
            CQZActionsInterfaces::ms_pContentController->unloadLayer(built);
            takeLayer(scene.m_layers, *built);
        }
}

void CPaintGameHelper::createDrawingBoardLayer() {
    QzLayer& board = addLayer(m_scene, boardLayer);
    const std::string image = m_game.gameBackgroundImage.getStringSafely(0);
    QzObject& background = addPicture(board, image, {50, 50});
    // Width and height are scaled separately, so the background fills the page even if its
    // proportions change: a picture 50 wide and 80 high gets 2 and 1.25.
    background.scaleX.setFloat(CGamesHelper::scaleToReach(100, boxOf(image).width));
    background.scaleY.setFloat(CGamesHelper::scaleToReach(100, boxOf(image).height));
    // The background carries what must happen when the board appears. Its panelOpens is what makes
    // the objects of a loaded column grow.
    group(background, "automatic")
        .then(action("enableTouch"), sound(m_game.gameOpenSound),
              action<QzActionStructValue>("setMultiTouch"), notify(panelOpens));
    createBackButtonObject(board);
    createModeButtons(board);
    createBoardButtons(board);
}

void CPaintGameHelper::createBackButtonObject(QzLayer& board) {
    if (m_game.backImage.getStringListSize() == 0) return;
    QzObject& button = addButton(board, m_game.backImage, 0, {7.6f, 95});
    addClickEffect(button, nullptr).then(action("goToRecentScene"));
    // The back button also opens the page selection when the board appears. A game without a back
    // picture therefore doesn't get the dialog by itself, and has no button that sends the end
    // command.
    group(button, "automatic").then(paintGame(Command::openSelectionDialog));
    // A group of its own, so the game is ended at the touch, while the scene is left after the
    // click effect has run its 0.3 seconds.
    group(button, "onTouchesBegan").then(paintGame(Command::end));
}

QzObject* CPaintGameHelper::createSettingsButton(QzLayer& board, const CMultipleItem& images, float x,
                                                 const char* missing) {
    // Exactly four pictures are needed, of which the last two are used. Any other count gives a
    // log line and null, so callers test the result.
    if (images.getStringListSize() == 4) return &addButton(board, images, 2, {x, 7});
    qzPrint("CPaintGameHelper::%s images - can't create button.", missing);
    return nullptr;
}

void CPaintGameHelper::createBoardButtons(QzLayer& board) {
    // Decides the layout too: with mail, the share button stands at 64.5 and the trash moves to
    // 80; without it, the trash takes the place at 64.5.
    const bool mayMail = WUX::ConfigurationService::instance().getSendMailEnabled() == "yes";
    if (QzObject* trash = createSettingsButton(board, m_game.trashButtonImage, mayMail ? 80 : 64.5f,
                                               "createTrashButton missing qzTrashButtonImage"))
        addClickEffect(*trash, paintGame(Command::erase));
    if (QzObject* pages =
            createSettingsButton(board, m_game.imagesSelectionButtonImage, 33.5f,
                                 "createOpenSelectionDialogButton missing qzImagesSelectionButtonImage"))
        addClickEffect(*pages, paintGame(Command::openSelectionDialog));
    if (!mayMail)
        qzPrint("CPaintGameHelper::createShareButton send mail disabeld - won't create button.");
    else if (QzObject* share = createSettingsButton(board, m_game.shareImage, 64.5f,
                                                    "createShareButton missing qzShareImage"))
        addClickEffect(*share, ofDrawingArea<QzActionSendMail>("sendMail"));
    if (QzObject* save =
            createSettingsButton(board, m_game.saveToGalleryButtonImage, 49,
                                 "createSaveToGalleryButton missing qzSaveToGalleryButtonImage")) {
        group(*save, "automatic").then(setVariable(saveEnabled, "1"));
        // The variable lets one save run at a time. It is cleared as the very first step, ahead of
        // the click effect, so a second tap finds it 0. Failure sets it again at once, success
        // after a second.
        addClickEffect(*save, ofDrawingArea<QzActionStructRect>("saveToGallery"))
            .whenIs(saveEnabled, 1)
            .first(setVariable(saveEnabled, "0"));
        notificationGroup(*save, "photoCannotBeSavedToGallery").then(setVariable(saveEnabled, "1"));
        notificationGroup(*save, "photoSavedToGallery").then(delay(1)).then(setVariable(saveEnabled, "1"));
    }
}

// For a second after saving, it takes all touches.
void CPaintGameHelper::buildSaveToGalleryObject(QzLayer& layer) {
    QzObject& shield = addPicture(layer, m_game.saveToGalleryImage.getStringSafely(0), drawingCentre);
    shield.opacity.setInt(0);
    // Disabled until a picture has been saved, or it would block the board from the start. The
    // high z order puts it in front of pages and stickers.
    shield.enabled.setBool(false);
    shield.zOrder.setInt(2000);
    setTouchArea(shield, {0, 0, 100, 100});
    group(shield, "onTouchesBegan");
    notificationGroup(shield, "photoSavedToGallery").then(enable()).then(delay(1)).then(disable());
}

// --- The designer

void CPaintGameHelper::buildDesigner(const std::string& item, const std::string& mask) {
    if (!getLayer(&m_scene, boardLayer)) {
        buildDesignerBoardLayer();
        createColorPaletteLayer();
        createStickerLayer();
        createBrushesLayer();
        createDecorationsLayer();
        createDesignerSettingsLayer();
        createArrowsLayer();
    }
    // Finds objects by their index, so the order in which the layers are filled matters: the mask
    // must stay first in the settings layer and the item second on the board, after the
    // background. The old picture is cleared first, or it would remain in the list.
    const auto exchanged = [&](const char* layerName, size_t index, const std::string& image) -> QzObject* {
        const QzLayer* layer = getLayer(&m_scene, layerName);
        if (!layer || index >= layer->m_childObjects.size()) return nullptr;
        QzObject* object = layer->m_childObjects[index].get();
        object->image.clearStringList();
        object->image.setStringList(image);
        return object;
    };
    exchanged(settingsLayer, 0, mask);
    if (QzObject* shown = exchanged(boardLayer, 1, item)) {  // it begins where it stood on the page
        // A variable that is 0 counts as not set, so a stored position or scale of exactly 0 gives
        // way to the default as well.
        const auto variable = [](const char* name, float otherwise) {
            const float value = WUX::variables().getFloatVar(name);
            return value != 0 ? value : otherwise;
        };
        shown->basePosition.setPos({variable("designerOrigObjectXPos", designerCentre.x),
                                    variable("designerOrigObjectYPos", designerCentre.y)});
        shown->scale.setFloat(variable("designerOrigObjectScale", 1));
    }
    createPaintObject(firstBrush(), mask);
}

void CPaintGameHelper::buildDesignerBoardLayer() {
    QzLayer& board = addLayer(m_scene, boardLayer);
    board.loadAtInit.setBool(false);
    QzObject& background = addDesignerOpenCloseAnimation(
        addPicture(board, m_game.gameBackgroundImage.getStringSafely(0), {50, 50}));
    // Starts at nothing and grows over the page within a quarter of a second.
    background.scale.setFloat(0);
    setTouchArea(background, {0, 0, 100, 100});
    group(background, "automatic")
        .then(gently(scaleToFit(100, 100, 0.25f)), sound(m_game.gameOpenSound), notify(panelOpens));
    // Has no actions, but takes touches on the whole page, so they don't reach what lies under the
    // designer.
    group(background, "onTouchesBegan");

    // Has no picture yet; buildDesigner fills it in, along with the place and scale it starts
    // from.
    QzObject& item = addDesignerOpenCloseAnimation(addPicture(board, "", designerCentre));
    auto growing = scaleTo(1, 0.7f);
    // The final scale comes from this variable and replaces the 1 passed above.
    growing->scaleTo.setFloat("designerItemScale");
    notificationGroup(item, showDesigner)
        .then(delay(0.5f))
        .then(eased(moveTo(designerCentre, 0.7f), "easeBackInOut"), std::move(growing));

    createModeButtons(board);
    QzObject& trash = addDesignerOpenCloseAnimation(addButton(board, m_game.trashButtonImage, 0, {7.5f, 31}));
    addClickEffect(trash, paintGame(Command::eraseDesign));
    // The trash begins transparent, so it fades in by itself when the board loads, as the mode
    // buttons do.
    group(trash, "automatic").then(fadeTo(255, 0.5f));
}

// In front of the paint: the mask, which hides what goes beyond the item, and the two ways out.
void CPaintGameHelper::createDesignerSettingsLayer() {
    QzLayer& layer = addLayer(m_scene, settingsLayer);
    layer.loadAtInit.setBool(false);
    QzObject& mask = addPicture(layer, "", designerCentre);
    mask.opacity.setInt(0);
    // The item starts after 0.5 seconds and travels for 0.7, so it is in place at 1.2. The mask
    // appears at 1.5, when it fits over the item, and startPaint then allows painting and saving.
    notificationGroup(mask, showDesigner)
        .then(setVariable("startPaint", "0"))
        .then(delay(1.5f))
        .then(fadeTo(255, 0), setVariable("startPaint", "1"));

    const auto addExit = [&](const CMultipleItem& images, const CBaseXYPos& place, Command command) {
        return addClickEffect(addDesignerOpenCloseAnimation(addButton(layer, images, 0, place.getPos())),
                              paintGame(command));
    };
    // Saving needs both an idle and a pressed picture and waits for startPaint, so a design can't
    // be saved while the item is still moving.
    if (m_game.saveDesignButtonImage.getStringListSize() == 2)
        addExit(m_game.saveDesignButtonImage, m_game.saveDesignButtonPosition, Command::saveDesign)
            .when(designerIsReady);
    else
        qzPrint(
            "CPaintGameHelper::createSaveDesignObject missing qzSaveDesignButtonImage images - can't create "
            "button.");
    // One picture is enough here, and there is no condition, so the designer can be closed while
    // it is still opening.
    if (m_game.gameCloseButtonImage.getStringListSize() > 0)
        addExit(m_game.gameCloseButtonImage, m_game.gameCloseButtonPosition, Command::unloadDesigner);
}
