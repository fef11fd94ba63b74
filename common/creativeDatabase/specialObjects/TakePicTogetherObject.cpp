/*
 * Builds and runs the overlay for taking a photo with a figure of the page. init() writes a
 * blocking layer and a button layer into the scene, both unloaded, and callShowWhenNotified() ties
 * the object's notification to show(). show() draws the figure's layer into an image, loads the
 * two layers and hands the image to the camera; close() unloads them again. The buttons talk to
 * each other through the open, close and hide notifications, and the variable tpt_menuIsOpened
 * records whether the menu is fanned out.
 */
#include "TakePicTogetherObject.h"

#include "BuildObjects.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "CallMethod.h"
#include "CaptureStructs.h"
#include "ConfigurationService.h"
#include "FindLayers.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "ImagePickerSceneSwitcher.h"
#include "LayerStructs.h"
#include "MergeBooks.h"
#include "NewActions.h"
#include "RenderTexture.h"
#include "qzLog.h"

using namespace CCreativeStructHelper;
using namespace stage;

namespace {
constexpr const char *blockingLayer = "takePictureTogether", *buttonsLayer = "takePictureTogetherButtons";
constexpr const char* menuIsOpened = "tpt_menuIsOpened";
constexpr const char *openMenu = "TPT: Open Menu", *closeMenu = "TPT: Close Menu",
                     *hideMenu = "TPT: Hide Menu";

// An earlier layer of this name is taken out first, so running init() twice on a scene replaces
// the buttons and doesn't double them.
QzLayer& addUnloadedLayer(QzScene& scene, const char* name) {
    if (const QzLayer* earlier = getLayer(&scene, name)) takeLayer(scene.m_layers, *earlier);
    return addClosedLayer(scene, name);
}

auto closeOverlay() {
    return call([](ActionInfo&) { TakePicTogetherObject::close(); });
}

// Returns the group, so what a caller appends comes after the squeeze.
GroupBuilder squeezeWhenTouched(QzObject& button, const CBaseString& sound) {
    return group(button, "onTouchesBegan")
        .then(playSound(sound.getString()))
        .then(eased(scaleXy(0.85f, 1.15f, 0.12f), "easeInOut"))
        .then(eased(scaleXy(1.07f, 0.93f, 0.12f), "easeInOut"))
        .then(springy(scaleXy(1, 1, 0.12f)));
}

// So that they aren't in the picture.
GroupBuilder hideButtonsWhenTouched(QzObject& button) {
    // The squeeze has three steps of 0.12, 0.36 together, so the delay of 0.4 lets it finish
    // before the layer disappears.
    return group(button, "onTouchesBegan").onLayer().then(delay(0.4f)).then(hide()).then(delay(0.1f));
}

// What a layer shows without its backgrounds; empty, with a log line, when it isn't on the page.
Image overlayOf(const std::string& name) {
    const QzLayer* layer = getLayer(getCurrentScene(), name);
    IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    if (!layer || !layer->getEngineNode() || !engine) {
        qzLog(6, "QZ", "takePictureTogether: the overlay layer %s isn't shown", name.c_str());
        return {};
    }
    // Collects just the backgrounds that are visible now. The loop after the drawing shows these
    // again, and one that was hidden before stays hidden.
    std::vector<Node*> hidden;
    for (const auto& object : layer->m_childObjects)
        if (Node* node = object->getEngineNode(); node && node->visible() && object->isBackground.getBool())
            hidden.push_back(node);
    for (Node* node : hidden) node->setVisible(false);
    auto* drawn =
        dynamic_cast<RenderTexture*>(engine->createRenderTextureFromNode(layer->getEngineNode(), {}));
    // Comes before the result is looked at, so the page gets its backgrounds back even when
    // nothing was drawn.
    for (Node* node : hidden) node->setVisible(true);
    return drawn ? drawn->newImage() : Image{};
}
}  // namespace

void TakePicTogetherObject::callShowWhenNotified() {
    notificationGroup(*this, shootImageNotificationId.getString())
        .then(callMethod(&TakePicTogetherObject::show));
}

void TakePicTogetherObject::init(QzScene& scene) {
    // The touch group has no actions: a touch that lands here has no effect of its own.
    group(addTouchArea(addUnloadedLayer(scene, blockingLayer), "BlockingObject", 0, 100, 0, 100),
          "onTouchesBegan");
    QzLayer& buttons = addUnloadedLayer(scene, buttonsLayer);
    // The button starts hidden at the menu's position and moves by the difference. With the menu
    // at (10, 90) and the open position (30, 60) it moves by (20, -30), and by (-20, 30) on
    // closing. As the moves are relative, opening and closing must alternate, or the button drifts
    // away. The waits of 0 to 0.3 let the buttons follow one another.
    const auto addFanningButton = [&](const CBaseString& picture, const CBaseXYPos& open,
                                      float wait) -> QzObject& {
        QzObject& button = addPicture(buttons, picture.getString(), menuPosition.getPos());
        const stage::Point way = open.getPos() - menuPosition.getPos();
        button.visible.setBool(false);
        notificationGroup(button, openMenu).then(delay(wait)).then(::show()).then(springy(moveBy(way, 0.6f)));
        notificationGroup(button, closeMenu)
            .then(delay(wait))
            .then(eased(moveBy(-way, 0.6f), "easeBackIn"))
            .then(hide());
        return button;
    };

    QzObject& save = addFanningButton(saveButtonImage, saveButtonPosition, 0.3f);
    squeezeWhenTouched(save, saveTapSound);
    hideButtonsWhenTouched(save)
        .then(action<QzActionStructScreenshot>("screenshot"))
        .then(action<QzActionSaveLayerToPng>("saveLayerToPng",
                                             [](auto& a) {
                                                 a.layerName.setStringList(blockingLayer);
                                                 a.fileName.setString("takePictureTogether.png");
                                             }))
        .then(notify(hideMenu))
        .then(closeOverlay())
        .then(notify(afterSaveNotificationId.getString()));

    // Cancel is placed directly and stays visible, so it can be reached while the menu is closed.
    squeezeWhenTouched(addPicture(buttons, cancelButtonImage.getString(), cancelButtonPosition.getPos()),
                       cancelTapSound)
        .then(notify(hideMenu))
        .then(closeOverlay());

    squeezeWhenTouched(addFanningButton(homeButtonImage, homeButtonPosition, 0), homeTapSound)
        .then(closeOverlay())
        .then(notify(hideMenu))
        .then(action("previoseScene"));

    // The setting is read while the layers are written, so a later change has no effect until
    // init() runs again.
    if (WUX::ConfigurationService::instance().getSendMailEnabled() == "yes") {
        QzObject& mail = addFanningButton(mailButtonImage, mailButtonPosition, 0.1f);
        squeezeWhenTouched(mail, mailTapSound);
        // Sending mail leaves the overlay open, so the hidden button layer has to be shown again;
        // after saving, it is closed instead.
        hideButtonsWhenTouched(mail).then(action<QzActionSendMail>("sendMail")).then(::show());
    } else {
        qzPrint("TakePicTogetherObject::createMailButton send mail disabeld - won't create button.");
    }

    // The overlay is closed first because show() loads the same layers again. The weak reference
    // covers an object that is gone by then: the overlay still closes, and nothing is shown.
    squeezeWhenTouched(addFanningButton(retakeButtonImage, retakeButtonPosition, 0.2f), retakeTapSound)
        .then(notify(hideMenu))
        .then(call([self = Weak<TakePicTogetherObject>(this)](ActionInfo&) {
            close();
            if (self) self->show();
        }));

    QzObject& menu = addPicture(buttons, menuButtonImage.getString(), menuPosition.getPos());
    menu.parallelActionsGroup.setInt(0);  // so one touch doesn't open and close it
    group(menu, "onTouchesBegan")
        .whenIs(menuIsOpened, 0)
        .then(setVariable(menuIsOpened, "1"))
        .then(notify(openMenu), playSound(menuOpenSound.getString()))
        .then(delay(1));
    // Save, cancel, home and retake send this too, whether or not the menu is open. The condition
    // makes it do nothing on a closed menu, whose buttons would otherwise move back a second time.
    // The last button needs 0.3 + 0.6 = 0.9, which the delay of 1 covers.
    notificationGroup(menu, hideMenu)
        .orOn("onTouchesBegan")
        .whenIs(menuIsOpened, 1)
        .then(setVariable(menuIsOpened, "0"))
        .then(notify(closeMenu), playSound(menuCloseSound.getString()))
        .then(delay(1));
}

// Resets the variable because the buttons begin hidden at the menu's position. With a 1 left from
// an earlier round, the first touch would close a menu that isn't open.
void TakePicTogetherObject::show() {
    IContentController* book = CQZActionsInterfaces::ms_pContentController;
    if (!book) return;
    WUX::variables().setVar(menuIsOpened, 0.f);
    const Image overlay = overlayOf(overlayLayer.getString());
    book->loadLayer(blockingLayer);
    book->loadLayer(buttonsLayer);
    auto& switcher = WUX::bookState<ImagePickerSceneSwitcher>();
    // The switcher belongs to the book's state, so each show() replaces the callback of the one
    // before. It holds the object weakly and closes nothing once the object or its node is gone.
    switcher.callback = [self = Weak<QzObject>(this)] {
        if (self && self->getEngineNode()) close();
    };
    ImagePickerController::takePictureTogether(&switcher, overlay);
}

// Static, so that an action or callback can close the overlay without the object. The layers go in
// the reverse order of loading.
void TakePicTogetherObject::close() {
    if (IContentController* book = CQZActionsInterfaces::ms_pContentController)
        for (const char* name : {buttonsLayer, blockingLayer}) book->unloadLayer(name);
}

// A member still at its default counts as missing. The keys are put together from parts, such as
// "qzSave" + "ButtonImage", and each must name a declared member, as the result of find() is used
// at once.
bool TakePicTogetherObject::validate() const {
    const auto require = [&](const std::string& key, const char* complaint) {
        const MemberRow& member = *recordClass().find(key);
        if (member.value->atDefault(member.in(*this)))
            messageBox(key + " in takePictureTogether " + complaint, "XML Error");
    };
    for (const char* key : {"qzMenuButtonImage", "qzMenuPosition"})
        require(key, "doesn't have a value. The menu won't be created.");
    for (const std::string button : {"qzCancel", "qzSave", "qzHome", "qzMail"})
        for (const char* part : {"ButtonImage", "ButtonPosition"})
            require(button + part, "doesn't have a value. The button won't be created.");
    require("qzShootImageNotificationId", "object must have a value.");
    return true;
}

// The camera's own pictures and sounds aren't named by a member of this record, so they are listed
// by hand.
void TakePicTogetherObject::AddResourcesToList(FileList& files) const {
    for (const char* ofCamera :
         {"platform/camera/wu_image_picker_take.png", "platform/camera/wu_image_picker_back.png",
          "platform/camera/wu_image_picker_switch.png", "sounds/buy_more_info_menu_sfx.mp3",
          "sounds/button_tap_new.mp3"})
        files.add(ofCamera);
    Declared::AddResourcesToList(files);
}

// The node is empty, as the object draws nothing itself. It still has to exist, because the
// switcher's callback takes it as the sign that the object is on the page.
Node* TakePicTogetherObject::createEngineNode(QzLayer*) {
    validate();
    return Node::create();
}
