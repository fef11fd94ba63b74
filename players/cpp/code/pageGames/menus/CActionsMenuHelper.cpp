/*
 * Builds a menu of picture buttons inside a layer and wires up what they do. Building first clears
 * the layer of all but the toggle, then places a blocker, a panel and one button for each known
 * id, and last has sprites made for the new objects. Nothing moves at that point: the objects wait
 * outside the window with groups that answer slideIn and slideOut. Most touches log themselves,
 * post closeRequest and then play their own steps. The groups share their state through script
 * variables, which outlive the objects.
 */
#include "CActionsMenuHelper.h"

#include <algorithm>

#include "ActionInfo.h"
#include "Analytics.h"
#include "BuildObjects.h"
#include "CGamesHelper.h"
#include "CVarsContainer.h"
#include "CaptureStructs.h"
#include "ColorStructs.h"
#include "ConfigurationService.h"
#include "DataStructs.h"
#include "DialogStructs.h"
#include "Director.h"
#include "FindLayers.h"
#include "GameActionStructs.h"
#include "GameHelpers.h"
#include "Menus.h"
#include "NewActions.h"
#include "OwnPictures.h"
#include "PagesLayer.h"
#include "SceneStructs.h"
#include "Texts.h"
#include "qzLog.h"

using namespace CCreativeStructHelper;

namespace ActionsMenu {
namespace {

// The numbers follow on from closeRequest, slideIn and slideOut in the header. Reusing one would
// set off the groups that listen for the other.
constexpr const char *soundGoesOff = "2936", *soundGoesOn = "2937", *pagesOpen = "2935";
// The conditions in addSoundActions spell out both names again inside script text, so a rename has
// to be made there too.
constexpr const char *buttonIsFree = "actionsMenuButtonActive", *musicIsOff = "stopBackgroundMusic";

float variable(const char* name) { return WUX::variables().getFloatVar(name); }

// --- Where things stand

// Everything waits outside the window and then goes the same way. Slot 0 is the panel's; the buttons follow.
struct Slot {
    int number;
    // Both are in percent of the window; way is added to start, it is not a target.
    Percentages start, way;
};

// All slots share one way, so the row keeps its spacing while it moves. Opening upwards with four
// buttons, the way is 12 * 5.5 = 66: button 1 goes from -12 to 54, button 4 from -48 to 18, and
// the panel from -53 to 13. Button 1 therefore ends farthest from the edge, which calcPanelSize
// relies on.
Slot calcPositions(const QzObjectStructActionsMenu& menu, int number, size_t buttons) {
    const int direction = menu.menuOpenDirection.getEnum();
    const bool left = direction == valueOf(CPositionEnumData, "left");
    const bool across = left || direction == valueOf(CPositionEnumData, "right");
    const bool fromFarEdge = left || direction == valueOf(CPositionEnumData, "down");
    const stage::Size window = stage::Director::get().winSize();
    // Across, 12 would be percent of the width. In a window of 1024 by 768 it becomes 9, about 92
    // points, which is the same gap as 12 percent of the height; the minimum keeps it from growing
    // in portrait.
    const float spacing = across ? 12 * std::min(1.f, window.height / window.width) : 12;

    const float outside = number > 0 ? float(number) * spacing : across ? 40 : 53;
    const float start = fromFarEdge ? 100 + outside : -outside;
    const float way = (fromFarEdge ? -spacing : spacing) * (float(buttons) + 1.5f);
    const auto [x, y] = menu.basePosition.getPos();
    return across ? Slot{number, {start, y}, {way, 0}} : Slot{number, {x, start}, {0, way}};
}

// From beyond the edge at which the menu opens to beyond the button that is farthest from it.
stage::Size calcPanelSize(const QzObjectStructActionsMenu& menu, size_t buttons) {
    // The panel is centred on its resting point, so the longer of its two halves is doubled. The
    // size is meant for the picture before calcPanelRotation turns it: y is the length along the
    // opening direction, even for a menu that opens sideways.
    const Slot panel = calcPositions(menu, 0, buttons), farthest = calcPositions(menu, 1, buttons);
    const stage::Point middle = percentageToLocation(panel.start + panel.way);
    const stage::Size window = stage::Director::get().winSize();
    // The sign of the way tells which edge the panel came from, and the distance is measured back
    // to that one.
    const float toEdge = panel.way.x < 0   ? window.width - middle.x
                         : panel.way.x > 0 ? middle.x
                         : panel.way.y < 0 ? window.height - middle.y
                                           : middle.y;
    const float grown = ownPictureScale(),
                toButton = percentageToLocation(farthest.start - panel.start).length();
    // With scale 1, height 768 and four buttons opening upwards, the edge is 99.84 away and button
    // 1 is 314.88 away. The halves are 109.84 and 376, so the panel becomes 752 long.
    const stage::Point size =
        locationToPercentage({100 * grown, 2 * std::max(toEdge + 10 * grown, toButton + 61.12f * grown)});
    return {size.x, size.y};
}

// The unturned picture suits a menu that opens upwards, which is also what calcPositions assumes
// for any direction but these three.
float calcPanelRotation(const QzObjectStructActionsMenu& menu) {
    switch (menu.menuOpenDirection.getEnum()) {
        case valueOf(CPositionEnumData, "down"):
            return 180;
        case valueOf(CPositionEnumData, "left"):
            return 270;
        case valueOf(CPositionEnumData, "right"):
            return 90;
    }
    return 0;
}

// Slot numbers stagger the entrance by 0.1 seconds each, while everything leaves at once. Both
// moves are relative: slideOut takes back exactly what slideIn added, so other groups on the
// object must leave its position as they found it. The offset shifts a mark beside the middle of
// its button without changing its way.
QzObject& addSliding(QzLayer& layer, const std::string& image, const Slot& slot, Percentages offset = {}) {
    QzObject& object = addPicture(layer, file(image), slot.start + offset);
    notificationGroup(object, slideIn)
        .then(delay(0.1f * float(slot.number)))
        .then(fadeIn(0.3f), springy(moveBy(slot.way, slot.number == 0 ? 1 : 0.7f)));
    notificationGroup(object, slideOut).then(eased(moveBy(-slot.way, 1), "easeBackIn"), fadeOut(1));
    return object;
}

// Starts transparent and disabled, so it catches no touches until a group of the caller enables it
// and stretches it over the window.
QzObject& addBlocker(QzLayer& layer) {
    QzObject& blocker = addPicture(layer, file("blocking_view.png"), {50, 50});
    blocker.opacity.setInt(0);
    blocker.enabled.setBool(false);
    return blocker;
}

// --- What the buttons do

struct Button {
    // A bundle of references that build() makes for the one call of addActions. Whatever plays
    // later has to copy what it needs from it.
    QzObject& object;
    const QzObjectStructActionsMenu& menu;
    QzLayer& layer;
    Slot slot;
};

// Touches count only while actionsMenuIsOpen is 1. Callers that set a condition of their own write
// that test into it again.
GroupBuilder onTouch(QzObject& button, const char* name) {
    return group(button, "onTouchesBegan").whenIs(isOpen, 1).then(playSound(tapSound())).then(logTouch(name));
}

// This merely asks for the closing; steps that a caller appends belong to the same group and run
// on while the menu leaves.
GroupBuilder closesOnTouch(QzObject& button, const char* name) {
    return onTouch(button, name).then(notify(closeRequest));
}

// The menu is no part of the picture that is mailed.
void addSendMailActions(const Button& button) {
    const auto touchesOff = [](int off) {
        return action<QzActionStructValue>("disableEnableTouch", [&](auto& a) { a.intValue.setInt(off); });
    };
    const auto toggleMenu = [&] {
        return action<QzActionStructData>("toggleVisibleLayerByName",
                                          [&](auto& a) { a.data.setString(button.layer.name.getString()); });
    };
    // The delay of 1 second is as long as slideOut takes. The layer is toggled twice, hidden
    // before the mail and shown after it, so dropping either step would leave it in the wrong
    // state. Touches stay off until the second toggle.
    closesOnTouch(button.object, "Send Mail")
        .then(touchesOff(1), delay(1))
        .then(toggleMenu())
        .then(delay(0.2f))
        .then(action<QzActionSendMail>("sendMail"))
        .then(delay(0.3f))
        .then(toggleMenu(), touchesOff(0));
}

void addInfoActions(const Button& button) {
    // The orientation is read while the menu is built, not when the button is touched.
    const bool landscape = WUX::ConfigurationService::instance().isLandscape();
    closesOnTouch(button.object, "Info").then(action<QzActionStructWebView>("webView", [&](auto& view) {
        view.webViewURL.setString(button.menu.infoURL.getString());
        view.webViewWidth.setFloat(100);
        view.webViewHeight.setFloat(landscape ? 91.2f : 96.5f);
        view.webViewPosition.setPos({50, 45.6f});
        view.webViewCloseButtonPosition.setPos({50, landscape ? 95.6f : 97});
        view.webViewCloseSound.setString("platform/bookshelf/Xbutton.mp3");
    }));
}

// Three waves while there is music, a cross while there is none.
void createMuteButtonObjects(const Button& button) {
    // The marks have to start in step with the variable, because the groups below merely toggle
    // visibility: a wrong start would stay inverted with each switch.
    const bool isOff = variable(musicIsOff) != 0;
    const auto quickening = [](auto step) { return eased(std::move(step), "easeIn", 4); };
    for (const int number : {1, 2, 3}) {
        // Waves 1 to 3 get a shift of 2, 3 and 4 and are 0.1, 0.2 and 0.3 seconds sooner. When the
        // sound goes off, wave 3 leaves first, after 0.1 seconds, and wave 1 last, after 0.3.
        const float shift = float(number) + 1, sooner = 0.1f * float(number);
        QzObject& wave = addSliding(button.layer, "sound_wave_" + std::to_string(number) + ".png",
                                    button.slot, {0.5f * float(number), -0.3f});
        wave.visible.setBool(!isOff);
        // Steps of no duration put the wave aside at scale 0 before it springs out. In both groups
        // the moves add up to zero, so the wave ends where its button is and still slides out with
        // it.
        notificationGroup(wave, soundGoesOn)
            .then(delay(0.1f))
            .then(toggleVisibility(), moveBy({-shift, 0}, 0), scaleTo(0, 0))
            .then(springy(scaleTo(1, 0.7f - sooner)), springy(moveBy({shift, 0}, 0.7f - sooner)));
        notificationGroup(wave, soundGoesOff)
            .then(delay(0.4f - sooner))
            .then(quickening(moveBy({10, 0}, 0.5f - sooner)), springy(scaleTo(1.2f, 0.5f - sooner)))
            .then(moveBy({-10, 0}, 0), scaleTo(0, 0), toggleVisibility());
    }
    QzObject& cross = addSliding(button.layer, "sound_x.png", button.slot);
    cross.visible.setBool(isOff);
    notificationGroup(cross, soundGoesOn).then(toggleVisibility());
    // The cross is put aside and made transparent while it is still hidden. It turns visible after
    // 0.3 seconds and is at rest after 0.7, before the button is freed at 0.8.
    notificationGroup(cross, soundGoesOff)
        .then(moveBy({-2, 0}, 0), fadeTo(0, 0))
        .then(delay(0.3f))
        .then(toggleVisibility())
        .then(quickening(moveBy({2, 0}, 0.4f)),
              quickening(action<QzActionStructFadeTo>("fadeTo", [](auto& a) {
                  a.opacity.setInt(255);
                  a.actionDuration.setFloat(0.4f);
              })));
}

// It can't be switched again until its marks have come to rest.
void addSoundActions(const Button& button) {
    createMuteButtonObjects(button);
    // Two groups share the touch, and the state of the music decides which may run; a variable
    // that was not set yet counts as music playing. The button is locked ahead of all other steps,
    // so that a quick second touch fails the condition.
    for (const bool off : {true, false})
        onTouch(button.object, off ? "Sound Off" : "Sound On")
            .when(std::string("return actionsMenuIsOpen == 1 and actionsMenuButtonActive == 1 and ") +
                  (off ? "(stopBackgroundMusic or 0) == 0" : "stopBackgroundMusic == 1"))
            .first(setVariable(buttonIsFree, "0"))
            .then(notify(off ? soundGoesOff : soundGoesOn))
            .then(off ? action("pauseBackgroundMusic") : action("resumeBackgroundMusic"),
                  setVariable(musicIsOff, off ? "1" : "0"))
            .then(delay(off ? 0.8f : 0.5f))
            .then(setVariable(buttonIsFree, "1"));
}

void addHomeActions(const Button& button) {
    onTouch(button.object, "Home").then(delay(0.1f)).then(goToScene(0));
}

// While the strip is open, a touch anywhere else closes it.
void addPagesActions(const Button& button) {
    // The blocker is told first, so it is ready before the strip appears. The strip's layer is
    // loaded 0.2 seconds before it is asked to slide in, since its objects must exist to hear the
    // notification.
    closesOnTouch(button.object, "Pages")
        .onLayer()
        .first(notify(pagesOpen), call([](ActionInfo&) { ignoreSecondTap(); }))
        .then(delay(0.2f))
        .then(loadLayer(PagesLayer::name))
        .then(delay(0.2f), notify(PagesLayer::slideIn));
    QzObject& blocker = addBlocker(button.layer);
    notificationGroup(blocker, pagesOpen).then(enable(), scaleToFit(100, 100, 0));
    // The strip gets half a second to slide out before its layer goes. Without the final
    // disabling, the invisible blocker would go on taking the touches meant for the page.
    group(blocker, "onTouchesBegan")
        .then(notify(PagesLayer::slideOut))
        .then(playSound(tapSound()))
        .then(delay(0.5f))
        .then(unloadLayer(PagesLayer::name), disable());
}

void addGamesActions(const Button& button) {
    closesOnTouch(button.object, "Games Menu").then(notify(openGamesMenu));
}

// Dimmed until there is a shelf to show.
void addMoreAppsActions(const Button& button) {
    QzObject& object = button.object;
    onTouch(object, "More Apps")
        .when("return ((actionsMenuIsOpen == 1) and (showMoreAppsButton == 1))")
        .then(delay(0.1f))
        .then(action<QzActionStructStartBookShelf>("startBookshelf"));
    // The colour is settled at building: 100 percent when showMoreAppsButton is at least 1,
    // otherwise 70. The notification below covers a shelf that becomes available while the menu
    // stands.
    for (CBaseInt* colour : {&object.redPercentage, &object.greenPercentage, &object.bluePercentage})
        colour->setInt(variable("showMoreAppsButton") >= 1 ? 100 : 70);
    notificationGroup(object, Notification::moreAppsAvailable).then(tint(100, 100, 100, 0.5f));
}

void addLanguageActions(const Button& button) {
    closesOnTouch(button.object, "Language").then(action<QzActionStructLanguagesMenu>("languagesMenu"));
}

// A row here is what makes an id known to build() and hasButton(). A null function gives a button
// that slides with the others but gets no touch actions.
constexpr struct ButtonKind {
    const char *id, *image;
    void (*addActions)(const Button&);
} buttonKinds[]{
    {"sendMail", "mail.png", addSendMailActions},
    {"camera", "camera.png", addSendMailActions},
    {"info", "info.png", addInfoActions},
    {"rateUs", "rate_us.png", nullptr},
    {"mute", "sound.png", addSoundActions},
    {"home", "home.png", addHomeActions},
    {"pages", "pages.png", addPagesActions},
    {"games", "games.png", addGamesActions},
    {"moreApps", "more_apps.png", addMoreAppsActions},
    {"language", "language.png", addLanguageActions},
};

const ButtonKind* findKind(const std::string& id) {
    // The id is a std::string, so it is compared with the table's texts by content, not by
    // pointer.
    const ButtonKind* found = std::ranges::find(buttonKinds, id, &ButtonKind::id);
    return found == std::end(buttonKinds) ? nullptr : found;
}

// --- The whole menu

std::vector<std::string> loadMenuItems(const QzObjectStructActionsMenu& menu) {
    std::vector<std::string> ids = qzUtils::splitDelimitedText(menu.buttonsIdList.getString());
    // Any value but "yes" removes both mail buttons, an empty one included. This has to happen
    // before the ids are counted, as the count sets the way of all slots and the length of the
    // panel.
    if (WUX::ConfigurationService::instance().getSendMailEnabled() != "yes")
        std::erase_if(ids, [](const std::string& id) { return id == "sendMail" || id == "camera"; });
    return ids;
}

void build(const QzObjectStructActionsMenu& menu, QzLayer& layer) {
    QzObject& blocker = addBlocker(layer);
    CGamesHelper::setRecurringId(blocker, "blockingObject");
    closesOnTouch(blocker, "Closed");
    notificationGroup(blocker, slideIn).then(enable(), scaleToFit(100, 100, 0)).then(fadeTo(255, 0.5f));
    // The blocker keeps catching touches until it has faded, and then gives the page back.
    notificationGroup(blocker, slideOut).then(fadeTo(0, 0.5f)).then(disable());

    const std::vector<std::string> ids = loadMenuItems(menu);
    QzObject& panel = addSliding(layer, "background.png", calcPositions(menu, 0, ids.size()));
    panel.m_panel = {calcPanelSize(menu, ids.size()), 50};
    panel.rotate.setFloat(calcPanelRotation(menu));
    // The variable outlives the menu. If the menu was torn down while the sound button was locked,
    // the lock is lifted here at the next opening.
    notificationGroup(panel, slideIn).then(setVariable(buttonIsFree, "1"));

    for (int number = 0; const std::string& id : ids) {
        // The number goes up before the id is looked up, so an unknown id leaves a gap: in a list
        // of three whose second is unknown, the last still gets slot 3.
        const Slot slot = calcPositions(menu, ++number, ids.size());
        const ButtonKind* kind = findKind(id);
        if (!kind) {
            reportWrongButtonId(id, "qzButtonsIdList");
            continue;
        }
        QzObject& button = addSliding(layer, kind->image, slot);
        if (kind->addActions) kind->addActions({button, menu, layer, slot});
    }
}

}  // namespace

bool hasButton(const std::string& id) { return findKind(id); }

// The page is asked for when the button is touched: many may share the menu.
GroupBuilder::Action logTouch(const std::string& button) {
    // The name is captured by value, because the call runs long after the caller's string may be
    // gone.
    return call([button](ActionInfo& info) {
        WUX::Analytics::logEvent(
            false, "QZ_Actions Menu",
            {{"QZ_Page Name", getFlurrySceneName(info.pQzScene.get())}, {"QZ_Button Name", "QZ_" + button}});
    });
}

}  // namespace ActionsMenu

void CActionsMenuHelper::buildActionsMenuObjects(const QzObjectStructActionsMenu& menu, QzLayer& layer) {
    destructActionsMenuObjects(layer);
    // Taken after the clearing and before the building, this marks where the new objects begin;
    // the toggle that stayed already has its sprite.
    const size_t before = layer.m_childObjects.size();
    ActionsMenu::build(menu, layer);
    CGamesHelper::createSprites(layer, before);
}

void CActionsMenuHelper::destructActionsMenuObjects(QzLayer& layer) {
    // Going backwards keeps the remaining indices valid while objects are removed. The test comes
    // before the decrement takes effect, so an empty layer and index 0 both end the unsigned count
    // properly.
    for (size_t i = layer.m_childObjects.size(); i-- > 0;) {
        QzObject& object = *layer.m_childObjects[i];
        if (object.id.getString() == ActionsMenu::toggleId) continue;
        qzPrint("CActionsMenuHelper::removeSprites %s", object.image.getStringSafely(0).c_str());
        layer.remove(object);
    }
}
