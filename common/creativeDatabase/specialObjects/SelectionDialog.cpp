/*
 * Builds a dialog for choosing one of several items, as three generated layers of a page: the
 * panel, the close button and the thumbnails. Creating adds the layers to the page, and showing
 * loads them by the same names, so creation must come first. The parts are joined by the
 * closeSelection notification: the close button or a chosen item posts it, each part vanishes on
 * hearing it, and a hidden label then unloads the layers. The variables isWobble and isMoving keep
 * taps and scrolling from interfering with each other.
 */
#include "SelectionDialog.h"

#include <algorithm>

#include "BuildObjects.h"
#include "CQZActionsInterfaces.h"
#include "CallMethod.h"
#include "CannedGroups.h"
#include "Director.h"
#include "FrameCache.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "Image.h"
#include "NewActions.h"
#include "PictureStructs.h"
#include "ThumbnailsMenu.h"
#include "Units.h"

using namespace CCreativeStructHelper;
using namespace stage;

namespace {

using Handler = std::shared_ptr<CSelectionDialogTouchInterface>;

// Must be the type for which createAndAddNewObject makes a QzThumbnailObject, because addThumbnail
// casts its result without a check.
constexpr int thumbnailType = 39;

auto vanish() { return eased(scaleTo(0, 0.5f), "easeBackIn"); }

// It hears no touches before: a double tap may have opened the dialog, in the same place.
void appear(QzObject& object) {
    object.opacity.setInt(0);
    object.enabled.setBool(false);
    // Touches count again after 0.3 seconds, when the fade of half a second has only begun.
    group(object, "automatic").then(disable()).then(delay(0.3f)).then(enable(), fadeTo(255, 0.5f));
}

// In percent of the window.
Rect panelOf(const SelectionDialogParams& params) {
    // The position is the panel's centre: at (50, 50) with 80 by 60 percent, the rectangle begins
    // at (10, 20).
    const auto [x, y] = params.position;
    const auto width = float(params.widthPercent), height = float(params.heightPercent);
    return {x - width / 2, y - height / 2, width, height};
}

// The scales at which a picture of this size has that one, in percent of the window.
Point scalesFor(Size size, Size percent) {
    // A picture without a known size keeps its scale, which also avoids a division by zero.
    if (size.width <= 0 || size.height <= 0) return {1, 1};
    // A picture 200 points wide that is to fill 400 points needs a scale of 2. The engine's own
    // factor is divided out because the record's scale is kept without it.
    return {xPercentageToPoint(percent.width) / size.width / Qz2Engine::scaleX(1),
            yPercentageToPoint(percent.height) / size.height / Qz2Engine::scaleY(1)};
}

// In the place of that of an earlier dialog.
QzLayer& newDialogLayer(QzScene& page, const std::string& name) {
    const auto layer = std::make_shared<QzLayer>();
    layer->name.setString(name);
    layer->loadAtInit.setBool(false);
    layer->setGenerated(true);
    page.reinsertLayer(layer);
    return *layer;
}

void addPanel(QzLayer& layer, const SelectionDialogParams& params) {
    group(addTouchArea(layer, "blocks", 0, 100, 0, 100), "onTouchesBegan");  // the page below isn't touched
    QzObject& panel = addPicture(layer, params.backgroundImage, params.position);
    const Point scales = scalesFor(Image::size(params.backgroundImage), panelOf(params).size());
    // Starts at nothing, so that the group below can spring it up to full size. That group also
    // resets both variables, which an earlier dialog may have left set.
    panel.scale.setFloat(0);
    group(panel, "automatic")
        .then(springy(scaleXy(scales.x, scales.y, 0.3f)), setVariable("isWobble", "0"),
              setVariable("isMoving", "0"), playSound(params.enterSound));
    notificationGroup(panel, Notification::closeSelection).then(vanish());
}

QzObject& addCloseButton(QzLayer& layer, const SelectionDialog::LayerNames& names, const Handler& handler,
                         const SelectionDialogParams& params) {
    QzObject& button = addPicture(layer, params.closeButtonImage, params.closeButtonPosition);
    appear(button);
    // The tap just announces the closing. The unloading hangs on the label below, where it waits
    // until the vanishing is over, and selectionToggled is posted after that.
    group(button, "onTouchesBegan")
        .onLayer()
        .then(playSound(params.buttonTapSound))
        .then(notify(Notification::closeSelection), handler->addOnTouchEndActionCloseButton());
    // Not the button's: the dialog must close also when that has no picture.
    notificationGroup(addHiddenLabel(layer, "closes"), Notification::closeSelection)
        .onLayer()
        .then(vanish())
        .then(unloadLayer(names.dialog), unloadLayer(names.thumbnails), unloadLayer(names.close))
        .then(notify(Notification::selectionToggled));
    return button;
}

// --- The grid: three rows fit the panel, further ones are reached by scrolling.

void scrollsGrid(QzObject& object, const SelectionDialogParams& params) {
    if (!params.scrollable) return;
    // The panel's lower edge in points, used as the margin for both ways of scrolling.
    const float margin = yPercentageToPoint(panelOf(params).y);
    // A tap stops the grid also while it slides in.
    group(object, "onTouchesEnded")
        .onLayer()
        .whenIs("isMoving", 0)
        .then(action<QzActionStructLayerInfo>("smoothScrollY", [&](auto& a) { a.edgeOffsetY = margin; }));
    createSmoothToYObjectActions(object, {margin, {}});
}

QzObject& addThumbnail(QzLayer& layer, const QzObject& item, unsigned index,
                       const SelectionDialogParams& params) {
    const Rect panel = panelOf(params);
    const std::string own = item.image.getStringSafely(0);
    // An item's picture may be a frame of a sprite sheet or a file of its own; the sheet is tried
    // first.
    const Frame* frame = Director::get().frames().find(own, item.image.getAttribute(0, "spriteSheet"));
    const Size ownSize = frame ? frame->rect().size() : Image::size(own);
    // A width of 0 means that the picture wasn't found. The background image then takes its place
    // and is fitted by its own size.
    const bool isThere = ownSize.width > 0;
    const std::string image = isThere ? own : params.backgroundImage;  // an empty sheet
    auto& thumbnail = static_cast<QzThumbnailObject&>(*createAndAddNewObject(layer, thumbnailType));
    thumbnail.image.setStringList(image);
    thumbnail.m_children = item.m_children;
    thumbnail.m_touchScaleX = thumbnail.m_touchScaleY = 1.2f;
    // Four columns, filled row by row from the top. Index 5 is column 1 of row 1, at 0.38125 of
    // the panel's width and half its height. Index 12 begins a fourth row, whose centre lies below
    // the panel.
    thumbnail.basePosition.setPos({panel.x + panel.width * (0.14375f + 0.2375f * float(index % 4)),
                                   panel.y + panel.height * (0.81667f - 0.31667f * float(index / 4))});
    const Point scales =
        scalesFor(isThere ? ownSize : Image::size(image), {panel.width * 0.2f, panel.height * 0.28333f});
    // The smaller scale serves both directions, so the picture fits its cell undistorted: 0.5 and
    // 0.8 give 0.5.
    const float fitting = std::min(scales.x, scales.y);
    thumbnail.thumbnailScale.setFloat(frame ? std::min(fitting, 1.f) : fitting);  // small frames are kept
    thumbnail.thumbnailThickFactor.setInt(params.thumbnailThickFactor);
    appear(thumbnail);
    return thumbnail;
}

void addTap(QzObject& thumbnail, unsigned index, const Handler& handler,
            const SelectionDialogParams& params) {
    // The first tap sets isWobble to 1, and in a scrollable grid the condition then turns away
    // further taps, as it does while the grid moves. If the dialog stays open, the last step sets
    // it back to 0 after a second's delay.
    GroupBuilder tap = group(thumbnail, "onTouchesEnded").then(setVariable("isWobble", "1"));
    if (params.scrollable) tap.when("return ((isMoving == 0) and (isWobble == 0))");
    addButtonAnimation(tap, params.buttonTapSound, false, 1);
    if (params.closeOnSelect) tap.then(notify(Notification::closeSelection));
    // The index is the item's place in the list given to create. The action shares ownership of
    // the handler, so the handler lives as long as the thumbnail can call it.
    if (handler->registerCallbacks())
        tap.then(call([handler, index](ActionInfo&) { handler->handleItemSelection(index); }));
    if (auto own = handler->addOnTouchEndActionsToItem(index)) tap.get().sequences.push_back(std::move(own));
    if (!params.closeOnSelect) tap.then(delay(1)).then(setVariable("isWobble", "0"));
}

void addGrid(QzLayer& layer, const std::vector<QzObject*>& items, const Handler& handler,
             const SelectionDialogParams& params) {
    // Between the thumbnails, too, a finger scrolls; and the layer is never shorter than the panel.
    QzObject& surface = addPicture(layer, params.backgroundImage, params.position);
    const Point scales = scalesFor(Image::size(params.backgroundImage), panelOf(params).size());
    surface.scaleX.setFloat(scales.x);
    surface.scaleY.setFloat(scales.y);
    // It is there for its touches and not to be seen.
    surface.opacity.setInt(0);
    surface.m_bAcceptsEnteringTouch = true;
    scrollsGrid(surface, params);

    // Without items, the end mark is placed relative to the panel's centre.
    float lastRow = params.position.y;
    for (unsigned i = 0; i < items.size(); ++i) {
        QzObject& thumbnail = addThumbnail(layer, *items[i], i, params);
        addTap(thumbnail, i, handler, params);
        scrollsGrid(thumbnail, params);
        lastRow = thumbnail.basePosition.getPos().y;
    }

    // Scrolling ends a little below the last row.
    QzObject& end = addHiddenLabel(layer, " ");
    end.visible.setBool(true);
    // A thumbnail reaches at most 0.14167 of the panel's height below its centre, so 0.15 lies
    // just under its lower edge.
    end.basePosition.setPos({50, lastRow - 0.15f * float(params.heightPercent)});
    // The layer is put 50 lower at once and springs up by the same 50, so the grid slides in and
    // ends where it was laid out.
    group(end, "automatic")
        .onLayer()
        .then(moveBy({0, -50}, 0))
        .then(delay(0.1f))
        .then(springy(moveBy({0, 50}, 2)));
    notificationGroup(end, Notification::closeSelection).onLayer().then(vanish());
}

}  // namespace

void SelectionDialog::create(QzScene& page, const LayerNames& names, const std::vector<QzObject*>& items,
                             const Handler& handler, const SelectionDialogParams& params) {
    addPanel(newDialogLayer(page, names.dialog), params);
    // The button is made before the thumbnails because ThumbnailsMenu is given a reference to it.
    QzObject& closeButton = addCloseButton(newDialogLayer(page, names.close), names, handler, params);

    QzLayer& thumbnails = newDialogLayer(page, names.thumbnails);
    constexpr float edge = 8;
    const Rect panel = panelOf(params);
    // Rows scrolled out of the panel aren't drawn over the page. The inset of 8 on each side takes
    // 16 off both width and height: 400 points leave 384.
    thumbnails.m_drawingBoundaries.push_back(
        {xPercentageToPoint(panel.x) + edge, yPercentageToPoint(panel.y) + edge,
         xPercentageToPoint(panel.width) - 2 * edge, yPercentageToPoint(panel.height) - 2 * edge});
    // Either the grid is built here, or a single ThumbnailsMenu object gets the items and is
    // dismissed by the same closing notification.
    if (params.createThumbnails) return addGrid(thumbnails, items, handler, params);
    QzObject& menu = *thumbnails.add(std::make_unique<ThumbnailsMenu>(items, handler, params, closeButton));
    notificationGroup(menu, Notification::closeSelection).then(callMethod(&ThumbnailsMenu::dismiss));
}

// Needs the names that were given to create; without a content controller nothing is loaded.
void SelectionDialog::show(const LayerNames& names) {
    if (IContentController* book = CQZActionsInterfaces::ms_pContentController)
        for (const std::string& name : {names.close, names.thumbnails, names.dialog}) book->loadLayer(name);
}
