/*
 * Lays out a painting page and its menu bar, and shows there what the paint model holds: markers,
 * brush buttons, stickers, and the overlay, eyes and pupils of a drawing. Setting the controller
 * fits the nodes into the page and then builds the menus from the fitted sizes, so it must come
 * before the view enters the stage. Entering, leaving, tilting and presses on markers and stickers
 * are passed to the controller, which calls back to move the bar or refresh a part. Touches on the
 * slide menus come to the view itself, which raises the bar or lifts a marker.
 */
#include "PaintSceneView.h"

#include "Actions.h"
#include "CMService.h"
#include "Director.h"
#include "GameHelpers.h"
#include "OwnPictures.h"
#include "PaintEffects.h"
#include "PaintSceneViewController.h"
#include "Proportions.h"
#include "TextureCache.h"

using namespace stage;

namespace {

std::string markerPicture(const char* ending) {
    return tinsora::file("painter/colorsMenu/" + paintModel().getCurrentBrushTexture().name + ending);
}

// The bar is scaled as a whole.
Sprite* partOfBar(Sprite* picture) {
    picture->setPixelSize(1);
    return picture;
}

// The mode's value is the index into the names, so their order must follow eBrushMode and a new
// mode needs an entry. Values 3 and 4 share the big brush. Value 2, selected, gives
// "painter/iconsMenu/medium_brush_button_selected.png".
Sprite* toolPicture(eBrushMode mode, bool selected) {
    constexpr const char* names[]{"bucket",    "small_brush", "medium_brush",
                                  "big_brush", "big_brush",   "stickers"};
    return partOfBar(tinsora::sprite(std::string("painter/iconsMenu/") + names[mode] +
                                     (selected ? "_button_selected.png" : "_button.png")));
}

}  // namespace

PaintSceneView::PaintSceneView() = default;
PaintSceneView::~PaintSceneView() = default;

void PaintSceneView::setViewController(PaintSceneViewController* controller) {
    _viewController = controller;
    // This goes first because the menus take their cells from the sizes it sets.
    fitIntoPage();
    createButtonsMenu();
    // The stickers come before the markers, because updateMarkerSlideMenu asks whether their menu
    // is seen to decide which of the two to show.
    if (paintModel().getStickerMgr() && _stickersMenuNode) createStickersMenu();
    updateMarkerSlideMenu();
    // The bar stays hidden until the controller's behaviorsStarted shows it.
    showMenuBar(false);
    OstrelMacros::_makeNodeProportionalByX(_menuMoveButton->parent());
}

// What the scene file leaves open is measured in the page. The bar says for how wide a page it is drawn: on a
// finer one it grows, and on a longer one all that lies on it spreads.
void PaintSceneView::fitIntoPage() {
    const Size page = contentSize();
    if (_paintEnginePaintArea->contentSize() == Size{}) _paintEnginePaintArea->setContentSize(page);
    if (_overlayPlaceHolder && _overlayPlaceHolder->position() == Point{})
        _overlayPlaceHolder->setPosition(page.width / 2, page.height / 2);
    const float drawnFor = _menusNode->contentSize().width;
    // A bar without a width gives no measure, and the division below needs one.
    if (drawnFor <= 0) return;
    // On a page 2400 wide with a growth of 2 and a bar drawn for 1000, the spread is 2400 / 2 /
    // 1000 = 1.2. A part at x 500 moves to 600 and is seen at 1200, still the middle of the page.
    const float growth = ownPictureScale(), spread = page.width / growth / drawnFor;
    _menusNode->setScale(growth);
    for (const auto& part : _menusNode->children()) {
        const Size size = part->contentSize();
        part->setPositionX(part->position().x * spread);
        // The move button is moved but not widened. Heights stay as they are, since the scale of
        // the bar already enlarges them.
        if (part != _menuMoveButton) part->setContentSize({size.width * spread, size.height});
    }
}

void PaintSceneView::onEnterStage() {
    ColorLayer::onEnterStage();
    _viewController->viewDidLoad();
}

void PaintSceneView::onLeaveStage() {
    // The end of the page may have called this before; the second call does nothing.
    _viewController->leave();
    ColorLayer::onLeaveStage();
}

void PaintSceneView::onAcceleration(const Acceleration& sample) { _viewController->onAcceleration(sample); }

void PaintSceneView::zoomToInitalScale() {
    if (!_zoomObjectsLayer) return;
    _zoomObjectsLayer->setScale(1);
    _zoomObjectsLayer->setPosition({});
}

// --- The bar

bool PaintSceneView::isTouchAboveMenus(Point point) const {
    // The bar ends at its move button, whose height is in the bar's own units. With the button at
    // 200, a scale of 2 and the bar lowered to -150, the border is at 200 * 2 - 150 = 250. With
    // the bar hidden, the whole page counts as above it.
    return !_menusNode->visible() ||
           toNode(point).y > _menuMoveButton->position().y * _menusNode->scaleY() + _menusNode->position().y;
}

bool PaintSceneView::isOnMenuMoveButton(Point point) const {
    return _menusNode->visible() && _menuMoveButton->contains(point);
}

void PaintSceneView::moveMenu(bool raised, float delay, float seconds) {
    // An older motion is stopped even while it waits out its delay. Otherwise the lowering that
    // viewDidLoad orders seven seconds ahead could pull down a bar raised meanwhile.
    const auto replace = [&](Node& node, Action* motion) {
        node.stopAllActions();
        node.run(Sequence::create(Delay::create(delay), motion));
    };
    // Only the row of buttons sinks below the page. The bar's position is outside its own scale,
    // so a row 100 high at a scale of 2 needs a y of -200.
    const float buttonsHeight = _buttonsMenuNode->contentSize().height * _menusNode->scaleY();
    replace(*_menusNode, MoveTo::create(seconds, {0, raised ? 0 : -buttonsHeight}));
    replace(*_menuMoveButton, RotateTo::create(seconds, raised ? 180 : 0));
}

// The end state must match that of a raising moveMenu: isMenuRaised compares y with exactly 0.
void PaintSceneView::raiseMenuImmediately() {
    _menusNode->stopAllActions();
    _menusNode->setPosition({});
    _menuMoveButton->stopAllActions();
    _menuMoveButton->setRotation(180);
}

void PaintSceneView::informTouch(WUSlideMenu* menu) {
    // Markers can be picked while the bar is down, so touching them leaves it there. A touch on
    // another menu raises it.
    if (_markersSlideMenu != menu) raiseMenuWithAnimation();
}

WUSlideMenu* PaintSceneView::addSlideMenu(Node& holder, Size cell, const WUSlideMenu::Items& items) {
    auto* menu = WUSlideMenu::menuWithItemsIndent(cell, holder.contentSize(), false, false, items);
    menu->setTouchDelegate(this);
    holder.addChild(menu);
    return menu;
}

// --- Buttons

void PaintSceneView::createButtonsMenu() {
    const Size size = _buttonsMenuNode->contentSize();
    // A row 900 wide gets cells of 200: four whole buttons and half of a fifth, cut off at the
    // edge.
    _buttonsSlideMenu = addSlideMenu(*_buttonsMenuNode, {size.width / 4.5f, size.height}, {});
    _buttonsSlideMenu->setPosition(_buttonsMenuPlaceHolder->position());
    // The list is copied because giving a button to the slide menu may take it out of the list
    // being walked.
    for (const auto& button : std::vector(_buttonsMenuPlaceHolder->children()))
        _buttonsSlideMenu->addChild(button.get());
    if (_saveMenuItem && !WUX::CMService::canSave()) _saveMenuItem->removeFromParent();
    // This button is only put aside, and showMoreAppsButton can add it again. The buttons are
    // arranged after both removals, so that no gap is left.
    if (_moreAppsButton) _moreAppsButton->removeFromParent(false);
    _buttonsSlideMenu->arrangeItems();
}

void PaintSceneView::showMoreAppsButton() {
    // Variables and notifications can both ask for the button, so a request is ignored once it has
    // a parent.
    if (!_moreAppsButton || _moreAppsButton->parent()) return;
    _buttonsSlideMenu->addChild(_moreAppsButton);
    _buttonsSlideMenu->arrangeItems();
}

// The bucket wins over the stickers: with both active, only the bucket is ringed. With the new
// brush modal, stickers have no ring of their own.
bool PaintSceneView::ringsStickers() const {
    const PaintModel& model = paintModel();
    return !model.useNewBrushTypeModal() && model.getCurrentBrushMode() != eBrushModeBucket &&
           model.getCurrentActiveButton() == eActiveButtonStickers;
}

void PaintSceneView::setCurrentBrushOnView() {
    const auto show = [](SpriteMenuItem* button, eBrushMode mode, bool isActive) {
        if (!button) return;
        button->setNormalImage(toolPicture(mode, isActive));
        if (isActive) button->setSelectedImage(toolPicture(mode, true));
    };
    const PaintModel& model = paintModel();
    const eBrushMode mode = model.getCurrentBrushMode();
    const bool isBucket = mode == eBrushModeBucket;
    show(_bucketMenuItem, eBrushModeBucket, isBucket);
    // Here one button stands for the brush modes other than the bucket, with the picture of the
    // small brush.
    if (model.useNewBrushTypeModal()) return show(_brushMenuItem, eBrushModeSmall, !isBucket);
    const bool isStickers = ringsStickers();
    const bool isBrush = !isBucket && !isStickers;
    show(_stickersMenuItem, eBrushModeStickers, isStickers);
    // While the bucket or the stickers are active, the brush button keeps showing the brush used
    // before. After a change from the medium brush to the bucket, it is the medium one, not
    // selected.
    show(_brushMenuItem, isBrush ? mode : model.getPreviouslySelectedBrushMode(), isBrush);
}

// --- Stickers

void PaintSceneView::createStickersMenu() {
    WUSlideMenu::Items items;
    for (const StickerDescriptor& sticker : paintModel().getStickersArray()) {
        items.push_back(SpriteMenuItem::create(
            partOfBar(tinsora::spriteOfFrame("painter/stickers/stickers.plist", sticker.name + ".png")),
            nullptr, nullptr,
            [this, name = sticker.name](MenuItem*) { _viewController->stickerPressed(name); }));
        items.back()->setName("sticker-" + sticker.name);
    }
    const Size size = _stickersMenuNode->contentSize();
    // As with the buttons, the odd half leaves a cut sticker at the edge: 1100 wide gives cells of
    // 200.
    _stickersSlideMenu = addSlideMenu(*_stickersMenuNode, {size.width / 5.5f, size.height}, items);
    _stickersSlideMenu->setVisible(ringsStickers());
}

// Both menus belong to the upper row, so one is shown as the other is hidden. Without a stickers
// menu the markers simply stay. The markers menu must exist by then.
void PaintSceneView::showStickersMenu(bool instead) {
    if (!_stickersSlideMenu) return;
    _stickersSlideMenu->setVisible(instead);
    _markersSlideMenu->setVisible(!instead);
}

// --- Markers

// A top picture, and behind it one that takes the marker's colour.
Node* PaintSceneView::createMarker(const ColorDescriptor& color) {
    // A colour with its own overlay brings both pictures along; the others take those of the
    // current texture, which is why a new texture means new markers.
    const bool hasOwn = !color.customOverlaySpriteName.empty();
    Sprite* top = Sprite::create(hasOwn ? color.customOverlaySpriteName : markerPicture("_top.png"));
    // An empty sprite stands in for a missing picture, so that the colour still gets its item and
    // the later ones keep their index.
    if (!top) top = Sprite::create();
    top->setAnchor({});
    const std::string tinted = hasOwn ? color.customColorSpriteName : markerPicture("_bottom.png");
    if (Sprite* bottom = Sprite::create(tinted)) {
        bottom->setColor(color.getColor3B());
        bottom->setPosition(top->contentSize().width / 2, top->contentSize().height / 2);
        top->addChild(bottom, -1);
        // Remembered so that showCustomBrushColor can tint it later without building the menu
        // again.
        if (color.name == ColorDescriptor::custom) _customBrushColorLayer = bottom;
    }
    return top;
}

void PaintSceneView::updateMarkerSlideMenu() {
    WUSlideMenu::Items items;
    for (const ColorDescriptor& color : paintModel().getBrushColorsArray()) {
        auto* item = SpriteMenuItem::create(createMarker(color), nullptr, nullptr, [this](MenuItem* marker) {
            _viewController->markerPressed(marker->tag());
        });
        // The tag is the colour's index in the model's array. Both markerPressed and liftMarker
        // rely on it, so no colour may be skipped here.
        item->setTag(int(items.size()));
        item->setName("marker-" + color.name);
        items.push_back(item);
    }
    // The custom marker was just tinted from its descriptor and now takes the colour chosen for
    // it.
    showCustomBrushColor();
    if (_markersSlideMenu) _markersSlideMenu->removeFromParent();
    // The width is wanted on the screen, but the bar magnifies its cells: 100 points at a scale of
    // 2 are 50 here.
    const float cell = tinsora::partOfWidth(9.765625f, 13.020834f) / _menusNode->scaleX();
    _markersSlideMenu = addSlideMenu(*_markersMenuNode, {cell, 100}, items);
    // The new menu replaces one that may have been hidden behind the stickers, so the choice
    // between them is applied again.
    showStickersMenu(_stickersSlideMenu && _stickersSlideMenu->visible());
    // A negative index means that no marker is current. The others were built lowered, so the
    // current one has to be lifted.
    if (const int current = paintModel().getCurrentColorIndex(); current >= 0) {
        _markersSlideMenu->setSelectedItem(items[size_t(current)]);
        liftMarker(*items[size_t(current)]->children().front(), true);
    }
}

void PaintSceneView::showCustomBrushColor() {
    if (_customBrushColorLayer) _customBrushColorLayer->setColor(paintModel().getCurrentCustomBrushColor());
}

void PaintSceneView::informItemActivated(Node* picture, WUSlideMenu* menu) {
    // The tag of an item on another menu isn't the index of a colour, which liftMarker would take
    // it for.
    if (_markersSlideMenu == menu) liftMarker(*picture, true);
}

void PaintSceneView::informItemDeactivated(Node* picture, WUSlideMenu* menu) {
    if (_markersSlideMenu == menu) liftMarker(*picture, false);
}

void PaintSceneView::liftMarker(Node& picture, bool lifted) {
    // The motion aims at a fixed height, not at one relative to the present, so quick changes
    // don't add up. A marker 120 high rises to 20 and sinks to 0.
    picture.stopAllActions();
    picture.run(MoveTo::create(0.1, {picture.position().x, lifted ? picture.contentSize().height / 6 : 0}));
    const ColorDescriptor& color = paintModel().getBrushColorsArray()[size_t(picture.parent()->tag())];
    // Only markers made of the texture's pictures change their top; a colour with its own overlay
    // keeps it.
    if (paintModel().getCurrentBrushTexture().hasSelectedImage && color.customOverlaySpriteName.empty())
        static_cast<Sprite&>(picture).setTexture(
            Director::get().textures().add(markerPicture(lifted ? "_selected_top.png" : "_top.png")));
}

// --- Over the drawing

void PaintSceneView::showDrawing() {
    // Removes what the last drawing left, so the method can be called for each new drawing.
    // Without one, the place stays empty.
    for (const auto& node : std::exchange(_overlayAndEyes, {})) node->removeFromParent();
    _pupils.clear();
    if (!paintModel().getDrawing()) return;
    const auto [category, page] = *paintModel().getDrawing();

    // The canvas must be fitted into the page before this, because its scale sizes and places all
    // that follows.
    const float grown = paintModel().getDefaultPaintEngine().imageScale() / tinsora::outlinesScale;
    const auto add = [&](Node* holder, Node* node, Point position, float scale) {
        // The overlay and the eyes are optional, as are their holders. The result keeps a pupil
        // without a node out of _pupils.
        if (!holder || !node) return false;
        node->setPosition(position);
        node->setScale(scale * grown);
        holder->addChild(_overlayAndEyes.emplace_back(node).get());
        return true;
    };
    const bool isOwn = WUX::CMService::isOwnFile(tinsora::find(category->fileOf(page, ".png")));
    const auto place = [&, book = tinsora::bookPage()](Point percent) {
        const Point fromMiddle{book.width * (percent.x - 50), book.height * (percent.y - 50)};
        // Percentages count from the middle of the book page. With a book 1000 wide, x at 60 and a
        // growth of 1.5, the point lies 1000 * 10 * 1.5 / 100 = 150 to the right of the middle.
        return isOwn ? tinsora::place(percent) : percentageToLocation({50, 50}) + fromMiddle * (grown / 100);
    };
    add(_overlayPlaceHolder, createOwnPicture(tinsora::find(category->fileOf(page, "_Overlay.png"))), {}, 1);
    // The category lists the eyes of its pages together, numbered as text. A page can have several
    // entries.
    for (const auto& [number, eyes] : category->eyelids)
        if (number == std::to_string(page))
            add(_blinkNodePlaceHolder, BlinkingEyes::create(eyes.openEyesPath, eyes.closeEyesPath),
                place(eyes.position), eyes.scale);
    for (const auto& [number, pupil] : category->pupils) {
        if (number != std::to_string(page)) continue;
        Sprite* picture = createOwnPicture(pupil.pupilsPath);
        const Point base = place(pupil.position);
        // The radius is given in pixels of the picture and turned into points: 8, grown by 1.5,
        // for a picture 40 points wide from 80 pixels, makes 8 * 1.5 * 40 / 80 = 6.
        if (add(_pupilsNodePlaceHolder, picture, base, pupil.scale))
            _pupils.push_back(
                {picture, base,
                 pupil.radius * grown * picture->contentSize().width / picture->textureRect().width});
    }
}

// A pupil moves by its whole radius for a finger that is 500 points away.
void PaintSceneView::movePupils(Point finger) {
    for (const Pupil& pupil : _pupils) {
        const Point way = _pupilsNodePlaceHolder->toNode(finger) - pupil.base;
        // With a radius of 6, a finger 250 points away moves the pupil by 3, and one 1000 away by
        // 6, since beyond 500 only the direction counts. The lower bound also avoids a division by
        // zero when the finger is on the pupil's base.
        pupil.node->setPosition(pupil.base + way * (pupil.radius / std::max(way.length(), 500.f)));
    }
}

void PaintSceneView::returnPupilsToBasePosition() {
    for (const Pupil& pupil : _pupils) pupil.node->setPosition(pupil.base);
}
