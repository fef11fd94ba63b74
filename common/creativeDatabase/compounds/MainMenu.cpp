/*
 * Turns one menu record into separate picture buttons on its layer, and lets a mail button appear
 * only where mail can be used. Each button exists only if content gives it an image. Most get the
 * same response to a touch, taken from the menu, with their own action behind it. Variables decide
 * what is offered on the page and tell the next page how its text panel starts.
 */
#include "BuildObjects.h"
#include "CCompundsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CaptureStructs.h"
#include "FindLayers.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "MenuStructs.h"
#include "NewActions.h"
#include "SceneStructs.h"

// The buttons of a book's first page, and a button for mails anywhere.

using namespace CCreativeStructHelper;

namespace {

using MainMenu = QzObjectStructCompoundMainMenu;

// A copy of the menu's first group, or else a bounce. What the button does is added behind it.
GroupBuilder getObjectActionsGroup(const MainMenu& menu, QzObject& button) {
    // Each button gets a copy of its own, so the action added behind it reaches neither the menu
    // nor the other buttons.
    if (!menu.m_actionGroups.empty()) return copyOfGroup(button, *menu.m_actionGroups[0]);
    const auto bounce = [](float size) { return eased(scaleTo(size, 0.1f), "easeInOut"); };
    GroupBuilder touched = group(button, "onTouchesBegan");
    // The bounce has seven sizes of 0.1 seconds each, with smaller and smaller swings around 1. It
    // ends at 1, so the button keeps its size, and its action follows after 0.7 seconds.
    touched.then(bounce(1.15f), playSound(menu.buttonClickSoundFile.getString()));
    for (const float size : {0.65f, 1.1f, 0.8f, 1.05f, 0.95f, 1.f}) touched.then(bounce(size));
    return touched;
}

// The next page shows the new photo, without what was stuck on the one before.
void removeTransformablesAndGotoNextScene(ActionInfo&) {
    // Everything is looked up when the photo arrives, as the handler may outlive the page that it
    // was made for.
    IContentController* book = CQZActionsInterfaces::ms_pContentController;
    if (!book) return;
    if (QzLayer* layer = getLayer(getScene(book->getScenes(), book->getSceneIndex() + 1), "dressUpLayer"))
        layer->forEachObject([&](QzObject& object) {
            if (object.type.getEnum() == valueOf(CObjectsTypeEnumData, "transformable"))
                layer->remove(object);
        });
    // Only now, when the stickers are out of the records: the next page is shown from what is
    // left.
    book->goToNext();
}

void CQZCompoundMainMenu(MainMenu& menu, const CompoundPlace& place) {
    // The record itself shows nothing; only the pictures added below do. The factory has noted the
    // type before, so the menu is still recognised.
    menu.type.setEnum(-1);
    // Returns null for a button without an image, so each caller has to test the result.
    const auto add = [&](const CFirstImage& image, const CBaseXYPos& position) {
        return image.getStringListSize()
                   ? &addPicture(place.layer, image.getStringSafely(0), position.getPos())
                   : nullptr;
    };
    // Mode and panel are set in a step before the page turns, since the next page goes by them. A
    // null panelIsOpen leaves the variable as it was.
    const auto addMode = [&](QzObject* button, ActionType mode, const char* panelIsOpen) {
        if (!button) return;
        getObjectActionsGroup(menu, *button)
            .then(action<QzActionStructVariable>(mode),
                  panelIsOpen ? setVariable("readAlongIsOpenOnNextPage", panelIsOpen) : nullptr)
            .then(action("nextScene"));
    };
    const std::string click = menu.buttonClickSoundFile.getString();
    // For the two modes that read aloud, the panel is either closed or left alone; reading alone
    // sets it in any case, to "1" or "0".
    const char* whileReadAloud =
        place.book.readAlongStartsCloseForAutoAndReadItToMe.getBool() ? "0" : nullptr;

    add(menu.mirovelProductionImage, menu.mirovelProductionPosition);
    addMode(add(menu.autoReadImage, menu.autoReadPosition), "readAuto", whileReadAloud);
    addMode(add(menu.readMySelfImage, menu.readMySelfPosition), "readMyself",
            place.book.readAlongStartsOpen.getBool() ? "1" : "0");
    addMode(add(menu.readToMeImage, menu.readToMePosition), "readItToMe", whileReadAloud);

    // Starts at scale 0 and so can't be seen; it grows to full size only if the variable is 1 when
    // the page starts.
    if (QzObject* mail = add(menu.sendMailImage, menu.sendMailPosition)) {
        mail->scale.setFloat(0);
        group(*mail, "onTouchesBegan").then(playSound(click)).then(action<QzActionSendMail>("sendMail"));
        group(*mail, "automatic").whenIs("sendMailEnabled", 1).then(eased(scaleTo(1, 0.1f), "easeBackIn"));
    }
    // It appears in one of two ways: at once if the offer is known when the page starts, or with a
    // fade when the notification comes later. The condition on the touch keeps the button from
    // opening the shelf while it is still transparent.
    if (QzObject* shelf = add(menu.moreAppsImage, menu.moreAppsPosition)) {
        constexpr const char* isOffered = "showMoreAppsButton";
        shelf->opacity.setInt(0);
        getObjectActionsGroup(menu, *shelf)
            .whenIs(isOffered, 1)
            .then(playSound(click))
            .then(action<QzActionStructStartBookShelf>("startBookshelf"));
        notificationGroup(*shelf, Notification::moreAppsAvailable).then(fadeTo(255, 0.5f));
        group(*shelf, "automatic").whenIs(isOffered, 1).then(fadeTo(255, 0));
    }
    if (QzObject* camera = add(menu.openCameraImage, menu.openCameraPosition)) {
        getObjectActionsGroup(menu, *camera).then(action("openCamera"));
        // The touch only opens the camera. The page turns when the picture is reported, so it
        // stays if none is taken.
        notificationGroup(*camera, "CameraTookPicture").then(call(removeTransformablesAndGotoNextScene));
    }
    if (QzObject* gallery = add(menu.openGalleryImage, menu.openGalleryPosition))
        getObjectActionsGroup(menu, *gallery).then(action("openGallery"));
}

void CQZCompoundEmail(QzObject& button, const CompoundPlace&) {
    // Disabled as well as hidden, so that the unseen button takes no touches; both are undone
    // together. What a touch does is left to the button's own groups.
    button.enabled.setBool(false);
    button.visible.setBool(false);
    group(button, "automatic").whenIs("sendMailEnabled", 1).then(enable(), show());
}

}  // namespace

void registerMainMenu(CCompundsFactory& compounds) {
    compounds.add("compoundMainMenu", CQZCompoundMainMenu);
    compounds.add("compoundEmail", CQZCompoundEmail);
}
