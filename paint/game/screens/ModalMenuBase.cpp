/*
 * Opens a selection screen by sliding the game's view up by one window height, and closes it by
 * sliding the view back. The screen itself does not move: it hangs below the drawing as a child of
 * the view's inner node. Opening stores the delegate and the view's position, and both ways of
 * closing rely on them. The rest are helpers with which a subclass fills the screen in `build`.
 */
#include "ModalMenuBase.h"

#include "Actions.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Director.h"
#include "GameHelpers.h"
#include "IBannerAds.h"
#include "OwnPictures.h"
#include "PaintResources.h"
#include "Post.h"
#include "SpriteMenuItem.h"
#include "TextureCache.h"

using namespace stage;

namespace {

// With one tag for both directions, a new slide or an immediate closing can stop the one that is
// running.
constexpr int screenSlideTag = 0x5c4ee;
constexpr float screenSlideSeconds = 1;

void showBanner(bool shown) {
    // The variable is set even when there is no banner object: 1 for shown, 2 for hidden.
    WUX::variables().setVar("SHOW_ADS_IN_SCENE", shown ? 1 : 2);
    if (IBannerAds* banner = CQZActionsInterfaces::ms_pBannerAds)
        shown ? banner->showBannerAdsAndScale() : banner->hideBannerAdsAndScale();
}

}  // namespace

void ModalMenuBase::displaySelectionScreenWithDelegate(ModalMenuDelegate& delegate) {
    m_delegate = &delegate;
    build();
    setTouchPriority(1000);
    setTouchEnabled(true);
    const float height = contentSize().height;
    setPosition(0, -height);
    delegate.viewToDisplayOn().addChild(this);

    Node& view = delegate.viewToMoveUp();
    // Must be read before the slide starts, because closing returns the view to exactly this
    // point.
    m_viewPosition = view.position();
    // The screen hangs inside the view, so its distance shrinks with the view's scale. At a scale
    // of 0.5 a height of 768 needs a move of only 384.
    view.run(MoveBy::create(screenSlideSeconds, {0, height * view.scaleY()}), screenSlideTag);
}

void ModalMenuBase::moveBackToDrawing() {
    Node& view = delegate().viewToMoveUp();
    view.stopByTag(screenSlideTag);
    // The target is absolute, so the view comes back to its place even if the opening slide was
    // cut short.
    view.run(Sequence::create(MoveTo::create(screenSlideSeconds, m_viewPosition),
                              Call::create([this] { closeModalImmediately(); }, this)),
             screenSlideTag);
    if (paintModel().showAdsOnlyInPopups()) showBanner(false);
}

void ModalMenuBase::moveBackToDrawingImmediately() {
    closeModalImmediately();
    showBanner(!paintModel().showAdsOnlyInPopups());
}

void ModalMenuBase::closeModalImmediately() {
    Node& view = delegate().viewToMoveUp();
    view.stopByTag(screenSlideTag);
    view.setPosition(m_viewPosition);
    setTouchEnabled(false);
    removeFromParent();
    // Thumbnails are many. Its nodes hold them to the end of the frame.
    stage::post([] { Director::get().textures().removeUnused(); });
    delegate().closedModal();
}

// --- Building

void ModalMenuBase::addBackground(const std::string& picture) {
    const std::string file = picture.empty() ? tinsora::find("drawing_selection_screen/selection_page_bg.jpg")
                                             : WUX::CMService::lookForFile(picture);
    // Without a picture the screen simply has no background.
    Sprite* background = Sprite::create(file);
    if (!background) return;
    // A picture of the player's own is stretched over the whole screen, while others keep their
    // size and are centred.
    if (WUX::CMService::isOwnFile(file)) {
        growOwnPicture(*background, file);
        background->setCorner(40);
        background->setContentSize(contentSize());
    }
    background->setPosition(percentageToLocation({50, 50}));
    addChild(background, 1);
}

WUSlideMenu* ModalMenuBase::addGrid(const std::string& name, const std::vector<Node*>& pictures, Size cell,
                                    float heightPercent, float bottom, int z, const Choice& chosen) {
    WUSlideMenu::Items items;
    for (Node* picture : pictures) {
        // Read before the item is added, the size is the item's index. The handler copies it
        // together with `chosen`, so the caller's function may be a temporary.
        const int index = int(items.size());
        items.push_back(SpriteMenuItem::create(picture, nullptr, nullptr, [=](MenuItem*) { chosen(index); }));
        items.back()->setName(name + "-" + std::to_string(index));
    }
    auto* grid = WUSlideMenu::menuWithItemsIndent(
        cell, {contentSize().width, yPercentageToPoint(heightPercent)}, false, true, items);
    grid->setPosition(0, yPercentageToPoint(bottom));
    addChild(grid, z);
    return grid;
}

Menu* ModalMenuBase::addButtonsMenu(int z) {
    Menu* menu = Menu::create();
    addChild(menu, z);
    return menu;
}

void ModalMenuBase::addButton(Menu& menu, const std::string& picture, bool hasSelected, Point percent,
                              std::function<void()> pressed) {
    auto* button = SpriteMenuItem::create(tinsora::sprite(picture + ".png"),
                                          hasSelected ? tinsora::sprite(picture + "_selected.png") : nullptr,
                                          nullptr, [pressed](MenuItem*) { pressed(); });
    // "painter/close_button" gives "close_button". A name without a slash is kept whole, because
    // `npos` + 1 is 0.
    button->setName(picture.substr(picture.rfind('/') + 1));
    button->setPosition(percentageToLocation(percent));
    menu.addChild(button);
}
