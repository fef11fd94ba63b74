/*
 * Builds the menu in two stages and then leaves it to notifications. CQZCompoundGamesMenu makes
 * the layer with a touch blocker and the start button; buildGamesMenuObjects later adds the
 * background, the home button and a button for each game to that same layer, so it needs the first
 * stage. From then on the parts talk through posted ids and GamesMenuCommand actions. Two script
 * variables, isOpen and isMoving, are shared by all of them and decide whether a touch counts.
 */
#include "GamesMenuBuilder.h"

#include <algorithm>

#include "BuildObjects.h"
#include "CGamesHelper.h"
#include "CannedGroups.h"
#include "GameHelpers.h"
#include "Menus.h"
#include "MiscCallBacks.h"
#include "NewActions.h"
#include "OwnPictures.h"
#include "Texts.h"
#include "qzLog.h"

using namespace CCreativeStructHelper;

namespace GamesMenu {
namespace {

// A null start marks a puzzle, which has no single notification to post. The order here doesn't
// matter to the fan, whose buttons follow the menu's own list of ids.
constexpr Game games[]{
    {"countingGame", Notification::startCounting},
    {"findItemInScene", Notification::findingIsChosen, true},
    {"memoryGame", Notification::startMemory},
    {"paint", Notification::startColouring},
    {"jigsawPuzzle", Notification::startJigsaw},
    {"placementPuzzle", nullptr, true},
    {"dressUpPuzzle", nullptr},
    {"vocabularyPuzzle", nullptr, true},
    {"memorizeAndPlace", nullptr, true},
};

// They lie outside the buttons, which so turn about the top of the window like the ends of spokes.
constexpr stage::Point buttonAnchors[]{{2.9f, 1.3f},  {2.22f, 2.33f},  {1.2f, 2.9f},
                                       {-0.2f, 2.9f}, {-1.22f, 2.33f}, {-1.9f, 1.3f}};
// Follows from the anchors, so a longer table of games doesn't raise it; a seventh button needs a
// seventh anchor.
constexpr size_t mostGames = std::size(buttonAnchors);

constexpr const char *showCaptions = "2729", *closeRequest = "2732";
// Both conditions are false while the fan moves, so a touch in between neither opens nor closes
// anything. The names inside the strings must stay equal to the values of isOpen and isMoving.
constexpr const char* standsOpen = "return ((gamesMenuOpenCloseMovement == 0) and (gamesMenuIsOpen == 1))";
constexpr const char* standsClosed = "return ((gamesMenuOpenCloseMovement == 0) and (gamesMenuIsOpen == 0))";

// The action keeps a plain pointer to the menu, which therefore has to outlive the layer. The id
// of a game is given only with setSelection.
auto tell(QzObjectStructGamesMenu& menu, GamesMenuCommand command, const std::string& game = "") {
    return action<QzActionStructGamesMenu>("gamesMenu", [&](auto& a) {
        a.gameStruct = &menu;
        a.command = command;
        a.gameId = game;
    });
}

// Fades in as the menu opens, and takes touches only then.
QzObject& addWhileOpen(QzLayer& layer, const char* image, Percentages position) {
    QzObject& object = addPicture(layer, file(image), position);
    object.opacity.setInt(0);
    object.enabled.setBool(false);
    group(object, "automatic").then(disable());
    // Only the closing half is added here; each caller adds its own group for isOpen being 1.
    // Disabling comes after the fade, not before it.
    notificationGroup(object, stateChanged).whenIs(isOpen, 0).then(fadeTo(0, 0.5f)).then(disable());
    return object;
}

// --- When the book is loaded

void createBlockingObject(QzLayer& layer) {
    QzObject& blocker = addWhileOpen(layer, "BlockingView.png", {50, 50});
    // The blocker doesn't close the menu itself. It posts the request, and the start button turns
    // that into the close command.
    group(blocker, "onTouchesBegan").when(standsOpen).then(notify(closeRequest));
    notificationGroup(blocker, stateChanged)
        .whenIs(isOpen, 1)
        .then(enable(), scaleToFit(100, 100, 0))
        .then(fadeTo(255, 0.5f));
}

void createStartButton(QzLayer& layer, QzObjectStructGamesMenu& menu) {
    // A menu without a visible button still gets a hidden label outside the window, because the
    // groups below, which open, close and clean up the menu, need an object to carry them.
    const bool isShown = menu.showStartMenuButton.getBool();
    const Percentages place = isShown ? menu.startMenuButtonPosition.getPos() : Percentages{150, 150};
    QzObject& button = isShown ? addPicture(layer, file("menuOpen.png"), place)
                               : addHiddenLabel(layer, "GamesMenuStartButton");
    button.basePosition.setPos(place);
    button.zOrder.setInt(50);
    button.preserveAspectRatio.setBool(isShown);
    button.parallelActionsGroup.setInt(5);

    const bool findsItems = menu.gamesIdList.getString().find("findItemInScene") != std::string::npos;
    // Puts both variables back to closed and at rest; with any other values left in them,
    // standsClosed would fail and the menu could not be opened.
    group(button, "automatic")
        .then(setVariable(isMoving, "0"), setVariable(isOpen, "0"),
              findsItems ? action<QzActionStructFindTheItem>("findItemInScene") : nullptr, enable());
    // The button shrinks before the menu is told to open, and only then leaves the window. A
    // hidden label is out there already and needs no move.
    notificationGroup(button, openGamesMenu)
        .orOn("onTouchesBegan")
        .when(standsClosed)
        .then(eased(scaleTo(0, 0.3f), "easeBackIn"))
        .then(tell(menu, GamesMenuCommand::open))
        .then(isShown ? moveTo({120, 120}, 0) : nullptr);
    notificationGroup(button, closeRequest).when(standsOpen).then(tell(menu, GamesMenuCommand::close));
    // The way back: the button returns to its place while it is still shrunk, then grows there.
    // Clearing isMoving belongs to the last step, so the menu can't be opened again before the
    // cleaning up.
    notificationGroup(button, Notification::gamesMenuClosed)
        .then(tell(menu, GamesMenuCommand::cleanUp))
        .then(moveTo(place, 0))
        .then(eased(scaleTo(1, 0.3f), "easeInOut"), setVariable(isMoving, "0"));
    notificationGroup(button, gameChosen).then(fadeTo(0, 0)).then(disable());
    notificationGroup(button, Notification::gameEnded).then(fadeIn(0.2f)).then(enable());
}

// --- When it first opens

std::vector<std::string> gamesOf(const QzObjectStructGamesMenu& menu) {
    std::vector<std::string> ids;
    for (const std::string& id : qzUtils::splitDelimitedText(menu.gamesIdList.getString()))
        findGame(id) ? ids.push_back(id) : reportWrongButtonId(id, "qzGamesIdList");
    // Counted after unknown ids have been dropped: eight ids of which two are wrong still fit,
    // while eight good ones lose the last two.
    if (ids.size() > mostGames) {
        qzLog(6, "QZ", "Too many game buttons defined - Maximum allowed are %d", int(mostGames));
        ids.resize(mostGames);
    }
    return ids;
}

// A part of the fan, folded away above the window. The last one to move tells when the fan has come to rest.
QzObject& addSpoke(QzObjectStructGamesMenu& menu, const std::string& image, stage::Point anchor, float wait,
                   float angle, bool isLast) {
    QzObject& spoke = addPicture(*menu.menuLayer, file(image), {50, 100});
    // Every part takes the scale of the background, whatever its own picture, so that buttons and
    // background keep their proportions to each other.
    spoke.scale.setFloat(narrowing(file("MenuBackground.png")));
    spoke.anchorPositionX.setFloat(anchor.x);
    spoke.anchorPositionY.setFloat(anchor.y);
    spoke.rotate.setFloat(-180);
    GroupBuilder in =
        notificationGroup(spoke, swingIn).then(delay(wait)).then(eased(rotate(angle, 1), "easeInOut"));
    GroupBuilder out =
        notificationGroup(spoke, swingOut).then(delay(0.5f)).then(eased(rotate(-angle, 1), "easeInOut"));
    // Buttons swing in one after another, so the last one ends the movement; its extra 0.7 seconds
    // let the captions fade in before touches count. Swinging out, all parts wait and turn equally
    // long, so any single one could tell.
    if (isLast) {
        in.then(notify(showCaptions)).then(delay(0.7f)).then(setVariable(isMoving, "0"));
        out.then(notify(Notification::gamesMenuClosed)).then(tell(menu, GamesMenuCommand::clearSelection));
    }
    return spoke;
}

// Not a spoke: it stays in its place and only fades, and is enabled as soon as the menu counts as
// open.
void createMenuHomeObject(QzObjectStructGamesMenu& menu) {
    QzObject& home = addWhileOpen(*menu.menuLayer, "homeButton.png", menu.homeButtonPosition.getPos());
    addButtonAnimation(group(home, "onTouchesBegan"), file("buttonClickSound.mp3"), true, 1);
    notificationGroup(home, stateChanged).whenIs(isOpen, 1).then(enable(), fadeTo(255, 0.5f));
}

void createButtonObject(QzObjectStructGamesMenu& menu, const std::vector<std::string>& ids, size_t index) {
    const std::string& id = ids[index];
    // Fewer games take the last anchors: three of them get 3, 4 and 5, and start after 0.2, 0.4
    // and 0.6 seconds. The index can't run below zero because gamesOf returns at most mostGames
    // ids.
    QzObject& button = addSpoke(menu, id + ".png", buttonAnchors[mostGames - ids.size() + index],
                                0.2f * float(index + 1), 180, index + 1 == ids.size());
    // The selection must come first, since startGame carries no id of its own.
    group(button, "onTouchesBegan")
        .when(standsOpen)
        .then(tell(menu, GamesMenuCommand::setSelection, id))
        .then(tell(menu, GamesMenuCommand::startGame))
        .then(tell(menu, GamesMenuCommand::close));

    // As a child of the button the caption turns with it and is owned by it.
    QzObject& caption = *button.m_children.emplace_back(std::make_unique<QzObject>());
    caption.image.setStringList(file(id + "Text.png"));
    const stage::Point middle = locationToPercentage(stage::Point{82.5f, 82.5f} * ownPictureScale());
    caption.basePosition.setPos({middle.x, middle.y});
    caption.opacity.setInt(0);
    caption.zOrder.setInt(1);
    // The times match those in addSpoke: 0.7 seconds is its pause before the menu comes to rest,
    // and 0.5 the delay before the fan swings out, so captions are gone when it starts to turn.
    const auto fade = [](ActionType way, float seconds) {
        return eased(
            action<QzActionStructEaseDuration>(way, [&](auto& a) { a.actionDuration.setFloat(seconds); }),
            "easeInOut");
    };
    notificationGroup(caption, showCaptions).then(fade("fadeIn", 0.7f));
    notificationGroup(caption, swingOut).then(fade("fadeOut", 0.5f));
}

}  // namespace

// The result points into the constant table, so it stays valid and must not be freed.
const Game* findGame(const std::string& id) {
    const Game* found = std::ranges::find_if(games, [&](const Game& game) { return game.id == id; });
    return found == std::end(games) ? nullptr : found;
}

}  // namespace GamesMenu

void CQZCompoundGamesMenu(QzObjectStructGamesMenu& menu, const CompoundPlace& place) {
    // The layer is kept in the menu's struct, so a later call for the same menu only adds the
    // existing layer to another scene. In the first call addMenuLayer finds it there already and
    // does nothing.
    if (!menu.menuLayer) {
        QzLayer& layer = addLayer(place.scene, GamesMenu::layerName);
        menu.menuLayer = place.scene.m_layers.back();
        GamesMenu::createBlockingObject(layer);
        GamesMenu::createStartButton(layer, menu);
        menu.type.setEnum(-1);
    }
    addMenuLayer(place.scene.m_layers, menu.menuLayer);
}

void CGamesMenuHelper::buildGamesMenuObjects(QzObjectStructGamesMenu& menu) {
    QzLayer* layer = menu.menuLayer.get();
    // The name serves as the mark that the fan is still to be built. Renaming the layer makes a
    // second call return here instead of adding everything twice.
    if (!layer || layer->name.getString() != GamesMenu::layerName) return;
    layer->name.setString("gamesMenuLayerFull");

    const size_t before = layer->m_childObjects.size();
    const std::vector<std::string> ids = GamesMenu::gamesOf(menu);
    // Each game uncovers 30 degrees of the background, plus 5 for the edge: three give 95, and six
    // would give 185 but stop at the half turn.
    const float fanAngle = std::min(30 * float(ids.size()) + 5, 180.f);
    // Without any games the background itself is the last part, as something has to report that
    // the movement is over.
    GamesMenu::addSpoke(menu, "MenuBackground.png", {0.5f, 1}, 0, fanAngle, ids.empty());
    GamesMenu::createMenuHomeObject(menu);
    for (size_t i = 0; i < ids.size(); ++i) GamesMenu::createButtonObject(menu, ids, i);
    CGamesHelper::createSprites(*layer, before);
}
