/*
 * Builds the languages menu as one dialog layer with two layers inside it, for the icons and for
 * the arrows and close button. Touching an icon highlights it, blocks further choices and sends a
 * setLanguage action. That either leads to closeRequest, on which the parts shrink and the close
 * button's group unloads the menu, or to letChooseAgain, which undoes the choice. The layers are
 * built once per scene and loaded again at later openings.
 */
#include "CLanguagesMenuHelper.h"

#include <cctype>
#include <cstdio>

#include "BuildObjects.h"
#include "CMService.h"
#include "CVarsContainer.h"
#include "CannedGroups.h"
#include "ContentLanguages.h"
#include "DeviceServices.h"
#include "FindLayers.h"
#include "GameActionStructs.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "Menus.h"
#include "NewActions.h"
#include "PostNotification.h"
#include "QzDialogLayer.h"

using namespace CCreativeStructHelper;

namespace CLanguagesMenuHelper {
namespace {

constexpr const char *menuLayer = "languagesMenuLayer", *iconsLayer = "languagesMenuIconsLayer",
                     *buttonsLayer = "languagesMenuButtonsLayer";
// The names of the two variables are repeated inside the script conditions of addIcon, so they
// must be changed together.
constexpr const char *highlighted = "preferredLanguage", *hasChosen = "isWobble", *languageTouched = "2943";
constexpr const char *movedLeft = "2945", *movedRight = "2946", *atStart = "2947", *atEnd = "2948";
constexpr const char *leftArrow = "2949", *rightArrow = "2950";
constexpr const char *panelImage = "language/lang_background.png", *tapSound = "language/lang_button_tap.mp3";

// The panel, in percent of the window.
constexpr Percentages middle{50, 57.5f};
constexpr float width = 65, height = 50, left = middle.x - width / 2, bottom = middle.y - height / 2;

// Needs an index below count, so count is at least 1. Up to five icons have set places; from six
// on they fill columns of two from the left. Index 5 lands at (70, 46), the last place inside the
// panel, and index 6 at (90, 69), past its right edge at 82.5, where scrolling has to bring it in.
Percentages calcIconPosition(size_t index, size_t count) {
    static const std::vector<Percentages> few[]{
        {middle},
        {{37.5f, 57.5f}, {62.5f, 57.5f}},
        {{30, 57.5f}, {50, 57.5f}, {70, 57.5f}},
        {{37.5f, 69}, {62.5f, 69}, {37.5f, 47}, {62.5f, 47}},
        {{30, 69}, {50, 69}, {70, 69}, {40, 47}, {60, 47}},
    };
    if (count <= std::size(few)) return few[count - 1][index];
    return {30 + 20 * float(index / 2), index % 2 ? 46.f : 69.f};
}

// A language's code is the name of a folder, and may hold anything.
std::string asScriptText(const std::string& text) {
    std::string quoted;
    for (const unsigned char letter : text) {
        // Four characters and the closing zero fit exactly. Escapes have three digits throughout,
        // so that a digit after one isn't read as part of it: "pt-BR" becomes "pt\045BR". The
        // letter is unsigned because isalnum must not get a negative value.
        char escape[5];
        std::snprintf(escape, sizeof escape, std::isalnum(letter) ? "%c" : "\\%03d", letter);
        quoted += escape;
    }
    return '"' + quoted + '"';
}

QzObject& addFadingIn(QzLayer& layer, const std::string& image, Percentages position) {
    QzObject& object = addPicture(layer, image, position);
    object.opacity.setInt(0);
    // The wait lasts as long as the panel takes to spring open.
    group(object, "automatic").then(delay(0.3f)).then(fadeTo(255, 0.5f));
    return object;
}

// Keeps the layer from loading with the page; buildLanguagesMenuObjects loads it by name.
QzLayer& addClosed(Layers& layers, std::shared_ptr<QzLayer> layer, const char* name) {
    layer->setGenerated(true);
    layer->name.setString(name);
    layer->loadAtInit.setBool(false);
    return *layers.emplace_back(std::move(layer));
}

void buildBackgroundLayer(QzLayer& layer) {
    QzObject& blocker = addPicture(layer, "platform/actionsmenu/am_blocking_view.png", {50, 50});
    // At scale 0 it covers nothing until the automatic group stretches it over the window.
    blocker.scale.setFloat(0);
    blocker.opacity.setInt(0);
    group(blocker, "automatic").then(scaleToFit(100, 100, 0), fadeTo(255, 0.3f));
    group(blocker, "onTouchesEnded").then(notify(closeRequest));

    QzObject& panel = addPanel(layer, panelImage, middle, {width, height}, 40);
    panel.scale.setFloat(0);
    group(panel, "automatic")
        .then(springy(scaleToFit(width, height, 0.3f)))
        .then(delay(0.3f))
        .then(playSound("language/lang_open.mp3"));
    notificationGroup(panel, closeRequest).then(eased(scaleTo(0, 0.5f), "easeBackIn"));
}

void addIcon(QzLayer& layer, const std::string& code, Percentages position, const Strip& strip) {
    QzObject& icon =
        addFadingIn(layer, CCreativeStructLanguageHelper::languageIconPathFromLangIso(code), position);
    // The highlighted code is set before languageTouched is posted, as the glows compare
    // themselves with it. hasChosen then turns further touches away, and so do icons that are
    // still moving.
    GroupBuilder chosen = group(icon, "onTouchesEnded")
                              .when("return ((isMoving == 0) and (isWobble == 0))")
                              .then(setVariable(highlighted, code), notify(languageTouched))
                              .then(setVariable(hasChosen, "1"));
    addButtonAnimation(chosen, tapSound, false, 1);
    chosen.then(action<QzActionStructLanguagesMenu>("languagesMenu", [&](auto& a) {
        a.command = LanguagesMenuCommand::setLanguage;
        a.language = code;
    }));
    createSmoothToXObjectActions(icon, strip);

    QzObject& glow = addPicture(layer, "language/lang_glow.png", position);
    glow.opacity.setInt(0);
    const std::string isThis = "(preferredLanguage == " + asScriptText(code) + ")";
    // The glow of the language in use fades in together with the icons. On each later choice, one
    // of the two groups below applies: the chosen glow lights up at once and the rest fade out.
    group(glow, "automatic").when("return " + isThis).then(delay(0.3f)).then(fadeTo(255, 0.5f));
    addButtonAnimation(notificationGroup(glow, languageTouched).when("return " + isThis).then(fadeTo(255, 0)),
                       "", false, 1);
    notificationGroup(glow, languageTouched).when("return not " + isThis).then(fadeTo(0, 0.2f));
}

void buildIconsLayer(QzLayer& layer) {
    const std::vector<std::string> codes = CCreativeStructLanguageHelper::getLanguageList();
    const Strip strip{xPercentageToPoint(left), {movedLeft, movedRight, atStart, atEnd}};

    QzObject& surface = addTouchArea(layer, panelImage, left, left + width, bottom, bottom + height);
    surface.m_bAcceptsEnteringTouch = true;
    GroupBuilder opening = group(surface, "automatic");
    // Set at each loading, because the variables still hold the choice of the last time while the
    // layers are reused.
    opening.then(setVariable(hasChosen, "0"),
                 setVariable(highlighted, WUX::LanguageService::getPreferredLanguage()));
    if (codes.size() > 6)  // a step aside and back shows that there are more
        opening.then(delay(0.5f)).then(notify(rightArrow)).then(delay(0.3f)).then(notify(leftArrow));
    notificationGroup(surface, closeRequest).onLayer().then(eased(scaleTo(0, 0.5f), "easeBackIn"));
    createSmoothToXObjectActions(surface, strip);
    addArrowLeftAndRightNotification(surface, strip, leftArrow, rightArrow);

    for (size_t i = 0; i < codes.size(); ++i)
        addIcon(layer, codes[i], calcIconPosition(i, codes.size()), strip);
    // Icons are drawn only inside the panel, so those scrolled past its edges don't show over the
    // page.
    layer.m_drawingBoundaries = {{xPercentageToPoint(left), yPercentageToPoint(bottom),
                                  xPercentageToPoint(width), yPercentageToPoint(height)}};
}

// A finger that misses the arrow meets an invisible band, not the blocker.
void buildArrow(QzLayer& layer, bool isLeft) {
    const std::string image = isLeft ? "language/lang_left.png" : "language/lang_right.png";
    // Without its picture an arrow is left out, band included.
    if (WUX::CMService::lookForFile(image).empty()) return;
    const auto onThisSide = [&](float x) { return Percentages{isLeft ? x : 100 - x, middle.y}; };

    // The band fills the space beside the panel: on the left it is centred at 8.75 and 17.5 wide,
    // so it reaches from 0 to the panel's edge.
    QzObject& band = addPicture(layer, image, onThisSide(left / 2));
    band.visible.setBool(false);
    group(band, "automatic").then(scaleToFit(left, height, 0.3f));
    group(band, "onTouchesEnded").then(delay(0));
    addMenuArrowsActions(addFadingIn(layer, image, onThisSide(15.5f)), isLeft ? movedLeft : movedRight,
                         isLeft ? atStart : atEnd, isLeft ? leftArrow : rightArrow);
}

void buildButtonsLayer(QzLayer& layer) {
    buildArrow(layer, true);
    buildArrow(layer, false);
    QzObject& close = addFadingIn(layer, "language/lang_close.png", {82, 81});
    group(close, "onTouchesBegan").onLayer().then(playSound(tapSound)).then(notify(closeRequest));
    // This group unloads the whole menu, so its shrinking must not be shorter than that of the
    // panel and the icons, which also take half a second.
    notificationGroup(close, closeRequest)
        .onLayer()
        .then(eased(scaleTo(0, 0.5f), "easeBackIn"))
        .then(unloadLayer(menuLayer));
}

}  // namespace

void buildLanguagesMenuObjects(IContentController& book, QzScene& scene, std::function<void()> unloaded) {
    // When the layer exists already, it keeps the callback from its first building and the new one
    // is dropped.
    if (!getLayer(&scene, menuLayer)) {
        QzLayer& menu = addClosed(
            scene.m_layers, std::make_shared<QzUnloadCallbackDialogLayer>(std::move(unloaded)), menuLayer);
        buildBackgroundLayer(menu);
        buildIconsLayer(addClosed(menu.m_subLayers, std::make_shared<QzLayer>(), iconsLayer));
        buildButtonsLayer(addClosed(menu.m_subLayers, std::make_shared<QzLayer>(), buttonsLayer));
    }
    for (const char* name : {menuLayer, iconsLayer, buttonsLayer}) book.loadLayer(name);
    ignoreSecondTap();
}

void letChooseAgain() {
    // First the lock is lifted and the highlight goes back to the language in use; only then are
    // the glows told to compare again, so the refused one goes dark.
    WUX::variables().setVar(hasChosen, 0);
    WUX::variables().setVar(highlighted, WUX::LanguageService::getPreferredLanguage(), false);
    postNotification(languageTouched);
}

}  // namespace CLanguagesMenuHelper
