// What the buttons and markers of the paint game's menu bar do, and the screens that they open.
#include "BackgroundSelectionModalViewController.h"
#include "BrushScreens.h"
#include "CurrentPage.h"
#include "DrawingSelectionModalViewController.h"
#include "HubkitMoreAppsManager.h"
#include "PaintSceneViewController.h"
#include "ParentalGateManager.h"
#include "PostNotification.h"
#include "WebViewHelper.h"
#include "qzLog.h"

using namespace stage;

namespace {
void logButton(const char* click) { tinsora::logEvent("Lower_Menu_Bar", "Clicks", click); }
}  // namespace

// The handlers are found by these strings, so a name that is changed on one side only isn't
// noticed by the compiler. markerPressed and stickerPressed take other arguments and aren't among
// them.
void PaintSceneViewController::addMenuHandlers(WUX::ZvbObject& owner) {
    using Self = PaintSceneViewController;
    owner.addMenuHandler("bucketMenuItemPressed", this, &Self::bucketMenuItemPressed);
    owner.addMenuHandler("brushMenuItemPressed", this, &Self::brushMenuItemPressed);
    owner.addMenuHandler("brushesTypeItemPressed", this, &Self::brushesTypeItemPressed);
    owner.addMenuHandler("moreBrushesPressed", this, &Self::moreBrushesPressed);
    owner.addMenuHandler("galleryMenuItemPressed", this, &Self::galleryMenuItemPressed);
    owner.addMenuHandler("backgroundsMenuItemPressed", this, &Self::backgroundsMenuItemPressed);
    owner.addMenuHandler("stickersMenuItemPressed", this, &Self::stickersMenuItemPressed);
    owner.addMenuHandler("saveMenuItemPressed", this, &Self::saveMenuItemPressed);
    owner.addMenuHandler("trashMenuItemPressed", this, &Self::trashMenuItemPressed);
    owner.addMenuHandler("moreMenuItemPressed", this, &Self::moreMenuItemPressed);
    owner.addMenuHandler("infoItemPressed", this, &Self::infoItemPressed);
}

// Most buttons do nothing while a screen is open. Else they are logged and heard; either may be null.
bool PaintSceneViewController::accepts(const char* click, const char* sound) {
    // Handlers ask this before they act, so a refused press has neither sound nor effect; those
    // that log by themselves have counted it already. An open palette doesn't make it refuse.
    if (m_currentOpenBaseModal || m_hasLeft) return false;
    if (click) logButton(click);
    if (sound) m_muteController.playEffect(std::string("painter/") + sound);
    return true;
}

// --- Tools

void PaintSceneViewController::chooseTool(eActiveButton button, eBrushMode mode) {
    // The model comes first: the view is told nothing about the choice and is only asked to show
    // the current brush.
    paintModel().setCurrentActiveButton(button);
    paintModel().setCurrentBrushMode(mode);
    m_view->setCurrentBrushOnView();
}

void PaintSceneViewController::bucketMenuItemPressed(MenuItem*) {
    if (!accepts("Bucket", "bucket_select")) return;
    m_view->raiseMenuWithAnimation();
    m_view->showStickersMenu(false);
    changeToBucket();
}

// The brush that is in use already gets its next size.
void PaintSceneViewController::brushMenuItemPressed(MenuItem* button) {
    // Logged before anything is asked, so a press is counted even if it is then refused. That is
    // why accepts gets no name to log further down.
    logButton("Brush_Type");
    m_view->showStickersMenu(false);
    // Must come before accepts, because brushesTypeItemPressed asks it itself; otherwise a press
    // would be heard twice.
    if (paintModel().useNewBrushTypeModal()) return brushesTypeItemPressed(button);
    if (!accepts(nullptr, "brush_select")) return;
    m_view->raiseMenuWithAnimation();
    // The first press only goes back to the brush. The size moves on with the next one.
    if (!paintModel().isBrushInUse()) return changeToBrush();
    const eBrushMode size = paintModel().getCurrentBrushMode();
    // The sizes go round: small, medium, large, small. A mode that is neither small nor medium
    // leads to small. The names serve only the log.
    const auto [next, name] = size == eBrushModeSmall    ? std::pair(eBrushModeMedium, "Regular")
                              : size == eBrushModeMedium ? std::pair(eBrushModeLarge, "Thick")
                                                         : std::pair(eBrushModeSmall, "Thin");
    tinsora::logEvent("Brush_Type", "Switch_To", name);
    chooseTool(eActiveButtonBrush, next);
}

void PaintSceneViewController::stickersMenuItemPressed(MenuItem*) {
    if (!accepts("Stickers", "stickers_select")) return;
    m_view->showStickersMenu(true);
    chooseTool(eActiveButtonStickers, eBrushModeStickers);
}

void PaintSceneViewController::stickerPressed(const std::string& name) {
    // Only the question is needed here, as the log entry and the sound depend on the sticker's
    // name.
    if (!accepts(nullptr, nullptr)) return;
    tinsora::logEvent("Stickers", "Clicks", name);
    m_muteController.playEffect("painter/stickers/" + name);
    paintModel().getStickerMgr()->addSticker(tinsora::file("painter/stickers/" + name + ".png"));
    m_view->lowerMenuWithDelay();
}

void PaintSceneViewController::trashMenuItemPressed(MenuItem*) {
    if (!accepts("Restart", "trash")) return;
    m_view->raiseMenuWithAnimation();
    resetPainting();
}

void PaintSceneViewController::saveMenuItemPressed(MenuItem*) {
    if (accepts("Save", nullptr)) save(true);
}

// --- Colours

void PaintSceneViewController::markerPressed(int index) {
    if (!accepts(nullptr, nullptr)) return;
    // The index must be a position in the array of brush colours; it isn't checked here.
    const ColorDescriptor& color = paintModel().getBrushColorsArray()[size_t(index)];
    // The marker for a custom colour opens the palette and is then chosen, logged and heard like
    // the others. The palette is given its first colour before setColorByTag runs.
    if (color.name == ColorDescriptor::custom) {
        m_view->lowerMenuWithDelay();
        openPallate(1, {});
    }
    setColorByTag(index);
    // A colour named Red is logged as Color_Red, a tool by its bare name.
    tinsora::logEvent("Upper_Menu_Bar", "Clicks", color.isTool() ? color.name : "Color_" + color.name);
    m_muteController.playEffect("painter/ColorNames/" +
                                (paintModel().sayColorsNames() ? color.name : "select_color"));
}

// It begins with the current colour. While it is open, no slide menu takes a touch.
void PaintSceneViewController::openPallate(float scale, Point offset) {
    // There is one palette at a time. If it can't be made, the member stays null, and a later
    // press may try again.
    if (m_currentOpenPallate || m_hasLeft) return;
    m_currentOpenPallate = createPooled<PallateColorSelectionViewController>(scale, offset);
    if (!m_currentOpenPallate) return;
    m_currentOpenPallate->displayPallateSelectionWithInitialColor(
        paintModel().nextBrushColor(), [this](std::optional<Color3> chosen) {
            // Cleared before the answer is looked at, so that the palette can be opened again even
            // when no colour was chosen.
            m_currentOpenPallate = nullptr;
            if (!chosen) return;
            paintModel().setCurrentCustomBrushColor(*chosen);
            m_view->showCustomBrushColor();
            // Whole percents, rounded down: 255, 128, 0 is reported as 100.50.0.
            const auto percent = [](int channel) { return std::to_string(channel * 100 / 255); };
            report("colorSelected", percent(chosen->r) + "." + percent(chosen->g) + "." + percent(chosen->b));
        });
}

// --- Selection screens

void PaintSceneViewController::brushesTypeItemPressed(MenuItem*) {
    if (accepts("Brush_Type", "brushesType_select"))
        openModal(createPooled<BrushesTypeModalMenuController>());
}

void PaintSceneViewController::moreBrushesPressed(MenuItem*) {
    if (!accepts("Textures", "textures_select")) return;
    m_view->showStickersMenu(false);
    // With a sticker manager, the brush becomes the active tool before the screen opens. Unlike
    // chooseTool, this leaves the brush mode as it is.
    if (paintModel().getStickerMgr()) {
        paintModel().setCurrentActiveButton(eActiveButtonBrush);
        m_view->setCurrentBrushOnView();
    }
    openModal(createPooled<MoreBrushesModalMenuController>());
}

void PaintSceneViewController::galleryMenuItemPressed(MenuItem*) {
    // Counted even when a screen is open and the press is refused, so accepts gets no name.
    logButton("Drawings");
    if (accepts(nullptr, "gallery_select")) openModal(createPooled<DrawingSelectionModalViewController>());
}

void PaintSceneViewController::backgroundsMenuItemPressed(MenuItem*) {
    if (!accepts("Background", "backgrounds_select")) return;
    // Stickers mustn't react to gestures while this screen is open. closedModal turns them on
    // again, whichever screen was closed.
    if (StickerMgr* stickers = paintModel().getStickerMgr()) stickers->deActivateGestures();
    openModal(createPooled<BackgroundSelectionModalViewController>());
}

void PaintSceneViewController::openModal(ModalMenuBase* screen) {
    m_view->zoomToInitalScale();
    m_view->raiseMenuImmediately();
    // Set before the screen is displayed: from here on accepts refuses further presses, and a
    // screen that closed at once would not have its closing undone by a later assignment. The
    // screen must not be null.
    m_currentOpenBaseModal = screen;
    screen->displaySelectionScreenWithDelegate(*this);
}

void PaintSceneViewController::closedModal() {
    // With this, accepts lets the buttons work again.
    m_currentOpenBaseModal = nullptr;
    m_view->lowerMenuWithDelay();
    if (StickerMgr* stickers = paintModel().getStickerMgr()) stickers->activateGestures();
}

// A body is painted with a brush.
void PaintSceneViewController::setCategoryType(eCategoryType type) {
    if (type == eCategoryTypeBodyPaint && paintModel().getCurrentBrushMode() == eBrushModeBucket)
        chooseTool(eActiveButtonBrush, eBrushModeSmall);
}

void PaintSceneViewController::modalReportsImageChange() {
    m_view->showDrawing();
    m_view->zoomToInitalScale();
}

void PaintSceneViewController::modalReportsBrushTypeChange() {
    if (m_fireworksActive) m_view->updateMarkerSlideMenu();
}

// --- For grown-ups

void PaintSceneViewController::behindGate(void (PaintSceneViewController::*open)()) {
    if (!paintModel().useParentalGate()) return (this->*open)();
    // The answer may come much later, so the gate holds only a weak reference. Nothing opens if
    // the controller is gone by then or has been left.
    ParentalExternalGateManager::createReadAndTapGate([self = Weak(this), open] {
        if (self && !self->m_hasLeft) (self.get()->*open)();
    });
}

void PaintSceneViewController::moreMenuItemPressed(MenuItem*) {
    // Logged before the gate, so the entry counts presses, not those who got through. accepts
    // isn't asked, so this also works while a screen is open.
    logButton("More_Apps");
    behindGate(&PaintSceneViewController::openMoreApps);
}

void PaintSceneViewController::openMoreApps() {
    if (paintModel().useNewInfoAndMoreApps()) {
        postNotification("tinsoraMoreApps");
        // Without the new screens, the shelf is shown if there is one; if not, nothing happens.
        m_muteController.playEffect("sfx/buy_button_sound");
    } else if (auto* shelf = qzServices::HubkitMoreAppsManager::get()) {
        shelf->show(false);
    }
}

void PaintSceneViewController::infoItemPressed(MenuItem*) {
    logButton("info");
    m_muteController.playEffect("painter/info_select");
    // This way sends a notification and returns without asking the gate here.
    if (paintModel().useNewInfoAndMoreApps()) return postNotification("tinsoraInfo");
    // Even with a delay of 0 the gate is left to the scheduler instead of being opened from within
    // the button's handler.
    m_scope.after(0, [this] { behindGate(&PaintSceneViewController::createWebViewForInfo); });
}

void PaintSceneViewController::createWebViewForInfo() {
    QzScene* scene = CCreativeStructHelper::getCurrentScene();
    // The web view needs a scene to be shown in, so without one this only writes to the log.
    if (!scene) return qzLog(6, "QZ", "Failed to show info because current scene doesn't exist");
    WebViewHelper::createAndShow(
        *scene, "info/game_info.html",
        {50, 50, 85, 85, 92, 92, "platform/misc/wu_close_info.png", "platform/misc/x_info.mp3"}, true);
}
