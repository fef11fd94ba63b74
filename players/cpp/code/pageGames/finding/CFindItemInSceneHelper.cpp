/*
 * Builds the find-item game out of layers, objects and action groups, which drive the play by
 * sending "findItemInScene" commands. When a page is prepared, it gets the start button and the
 * layer for misses; each instruction gets a layer of its own, made on request. In a turn the text
 * of the instruction sends closeTurn once its sound starts. When nextItem arrives, the text fades,
 * unloads its layer and sends startTurn, which leads to the next layer. Button and game share the
 * variables isActive and isMoving, which decide what a press does.
 */
#include "CFindItemInSceneHelper.h"

#include "CGamesHelper.h"
#include "FindObjects.h"
#include "ForEachLayer.h"
#include "GameHelpers.h"
#include "MiscCallBacks.h"
#include "StartButtons.h"
#include "Units.h"

namespace CFindItemInSceneHelper {

using namespace CGamesHelper;
using stage::Point;

namespace {
constexpr const char* wakeButton = "2510";
constexpr const char *windowOpens = "991", *windowCloses = "992";

// --- At load time

void addButton(QzScene& scene, QzObjectStructFindItemInScene& game) {
    // With a games menu the button is hidden and disabled at first, and the menu's notifications
    // work it instead of a finger.
    const bool hasMenu = CCreativeStructHelper::checkIfMenuExistInScene(&scene);
    QzObject& button = addStartButton(addLayer(scene, buttonLayer), game, game.gameStartButton);
    button.visible.setBool(!hasMenu);
    button.enabled.setBool(!hasMenu);

    notificationGroup(button, Notification::gamesMenuClosed).then(show(), fadeIn(0.7f));
    // The choice in the menu ends in the notification that stands for a press. The picture is
    // changed here because flip() does nothing on a page with a menu.
    notificationGroup(button, Notification::findingIsChosen)
        .then(enable(), nextImage(), fadeOut(0), notify(Notification::findOrStop));
    notificationGroup(button, hideButton).then(hide()).then(nextImage(), disable());
    group(button, "automatic")
        .then(hasMenu ? enable() : nullptr, findItem(FindItemCommand::reset), hasMenu ? disable() : nullptr);
    addAttentionAnimation(button, wakeButton);

    // A touch and the notification do the same. While the game opens or closes, isMoving is 1 and
    // neither has an effect.
    const auto onPress = [&](const char* active) {
        return group(button, "onTouchesBegan")
            .orNotification(Notification::findOrStop)
            .when(std::string("return ((") + isMoving + " == 0) and (" + isActive + " == " + active + "))");
    };
    const auto flip = [&] { return hasMenu ? nullptr : nextImage(); };
    // Starting stops the button's actions, so it comes last.
    onPress("0").then(setVariable(isActive, "1")).then(flip(), findItem(FindItemCommand::start, &game));
    // The end has to come before showReadAlong, which lets go of the game; after that, end would
    // do nothing. A won game comes here by notification when it has already let go: both commands
    // are then idle, and flip() still brings back the first picture.
    onPress("1")
        .then(stopSound())
        .then(findItem(FindItemCommand::end))
        .then(findItem(FindItemCommand::showReadAlong), flip())
        .then(notify(wakeButton))
        .then(delay(1.5f))
        .then(setVariable(isActive, "0"));
}

void addFailureLayer(QzScene& scene) {
    QzObject& miss = addHiddenLabel(addLayer(scene, failureLayer), "Failure object");
    // The new layer is the last one, and this moves it to the front, below the others: A, B, C,
    // miss becomes miss, A, B, C.
    std::rotate(scene.m_layers.begin(), scene.m_layers.end() - 1, scene.m_layers.end());
    // It takes no touches until the game turns it on for a turn.
    miss.enabled.setBool(false);
    coverWindow(miss).then(findItem(FindItemCommand::failure));
    group(miss, "automatic").then(setVariable(isActive, "0"));
    // After a find, touches beside the items no longer count as failures.
    notificationGroup(miss, nextItem).then(disable());
}

// --- The window with an instruction drops in, is read aloud, and shrinks into a button that brings it back.

class InstructionsWindow {
public:
    InstructionsWindow(QzLayer& layer, const QzScenes& book, const QzObjectStructInstructions& game,
                       size_t index)
        : m_game(game),
          m_sound(game.soundList.getStringSafely(index)),
          m_length(MiscCallBacks::lengthOf(m_sound)) {
        QzObject& paper = addPicture(layer, book.readAlongWhiteBox.getString(), {});
        QzObject& text = addLabelLike(layer, game, game.text.getStringSafely(index));
        // The font scale comes before the measuring, since the window is sized by the words.
        if (CDevices::isLowResDevice()) text.scale = book.smallScreenFontScale;

        const stage::Size words = boxOf(text, &layer).size(), blank = boxOf(paper).size();
        // The window is the text plus a margin of 2 percent of the screen in each direction.
        m_size = {std::trunc(words.width + xPercentageToPoint(2)),
                  std::trunc(words.height + yPercentageToPoint(2))};
        const auto [left, top] = game.instructionsWindowUpperLeftPosition.getPos();
        // Heights count upwards, so the middle lies below the top edge. A corner at 10, 90 and a
        // size of 40 by 20 percent give 30, 80.
        m_middle = {left + percentOf(m_size).x / 2, top - percentOf(m_size).y / 2};

        addPaper(paper, blank);
        // The text shrinks by the factors of the paper, not by ones from its own size, so that
        // both keep their proportions to each other.
        addText(text, asButton(blank), index);
        if (game.instructionsButtonImage.getStringListSize()) createReplayObject(layer);
    }

private:
    // Scales of a picture of this size
    Point asWindow(stage::Size size) const {
        return {scaleToReach(m_size.width, size.width), scaleToReach(m_size.height, size.height)};
    }
    // Both sides are taken from the width of the screen, which makes the button square.
    Point asButton(stage::Size size) const {
        const float side = xPercentageToPoint(m_game.instructionsButtonSize.getFloat());
        return {scaleToReach(side, size.width), scaleToReach(side, size.height)};
    }

    GroupBuilder dropIn(QzObject& object) const {
        // 120 percent is above the upper edge, so the object starts out of sight.
        object.basePosition.setPos({m_middle.x, 120});
        return group(object, "automatic").then(eased(moveTo(m_middle, 1), "easeOut", 3));
    }
    void shrink(GroupBuilder group, Point scale, int opacity) const {
        // Scaling, moving and fading share one step and run together.
        group.then(eased(scaleXy(scale.x, scale.y, 0.4f), "easeInOut"),
                   springy(moveTo(m_game.instructionsButtonPosition.getPos(), 0.8f)), fadeTo(opacity, 0.3f));
    }
    GroupBuilder grow(QzObject& object, Point scale, GroupBuilder::Action fade) const {
        return notificationGroup(object, windowOpens)
            .then(springy(scaleXy(scale.x, scale.y, 0.9f)), eased(moveTo(m_middle, 0.8f), "easeInOut"),
                  std::move(fade));
    }
    static GroupBuilder leave(QzObject& object) {
        return notificationGroup(object, nextItem).then(fadeTo(0, 0.5f));
    }

    void addPaper(QzObject& paper, stage::Size size) const {
        paper.opacity = m_game.opacity;
        paper.scaleX.setFloat(asWindow(size).x);
        paper.scaleY.setFloat(asWindow(size).y);
        // The paper stays for as long as the sound lasts, though it is the text that plays it.
        shrink(dropIn(paper).then(delay(m_length)), asButton(size), 0);
        leave(paper);
        grow(paper, asWindow(size), fadeTo(m_game.opacity.getInt(), 0.2f));
        shrink(notificationGroup(paper, windowCloses), asButton(size), 0);
    }

    // The text tells the game when its item may be found, and asks for the next one.
    void addText(QzObject& text, Point small, size_t index) const {
        // The index is set before the window drops in. The item can be found as soon as the sound
        // has started, not only when it has ended.
        shrink(dropIn(text)
                   .first(setVariable(activeItem, std::to_string(index)))
                   .then(playSound(m_sound))
                   .then(findItem(FindItemCommand::closeTurn))
                   .then(delay(m_length)),
               small, 0);
        // The order matters: the layer is unloaded after the fade, and only then does the game
        // load the next one.
        leave(text).then(unloadLayer(instructionLayerName(index))).then(findItem(FindItemCommand::startTurn));
        // Opening the window again repeats the sound but sends no closeTurn, so the turn itself
        // isn't touched.
        grow(text, {1, 1}, fadeTo(255, 0.2f)).then(playSound(m_sound));
        shrink(notificationGroup(text, windowCloses), small, 0);
    }

    void createReplayObject(QzLayer& layer) const {
        QzObject& button = addPicture(layer, m_game.instructionsButtonImage.getStringSafely(0), m_middle);
        const stage::Size size = boxOf(button).size();
        // The button starts as large as the window, invisible and disabled, so that it can shrink
        // along with the paper while it fades in.
        button.scaleX.setFloat(asWindow(size).x);
        button.scaleY.setFloat(asWindow(size).y);
        button.opacity.setInt(0);
        button.enabled.setBool(false);
        // The extra second is the time in which the paper drops in. With a sound of 4 seconds both
        // start to shrink after 5.
        shrink(group(button, "automatic").then(delay(m_length + 1)).then(enable()), asButton(size), 255);
        leave(button);
        grow(button, asWindow(size), fadeTo(0, 0));
        shrink(notificationGroup(button, windowCloses), asButton(size), 255);
        // The text grows for 0.9 seconds before it speaks. A sound of 4 seconds thus ends at 4.9,
        // just before the window closes at 5.
        group(button, "onTouchesBegan")
            .then(notify(windowOpens))
            .then(delay(m_length + 1))
            .then(notify(windowCloses))
            .then(delay(1));
    }

    const QzObjectStructInstructions& m_game;
    const std::string m_sound;
    const float m_length;  // of the sound, in seconds
    stage::Size m_size;
    Percentages m_middle;
};

void addHints(QzLayer& layer, const QzObjectStructFindItemInScene& game) {
    // The label only carries the timer. It belongs to the layer of the instruction.
    GroupBuilder hints = group(addHiddenLabel(layer, "automatic notification sender"), "automatic")
                             .after(game.initialDelay.getFloat())
                             .every(game.intervalDelay.getFloat());
    switch (game.highlightType.getEnum()) {
        case valueOf(CHighlightNotificationEnumData, "particle"):
            // Three bursts, at 0, 0.4 and 0.8 seconds, since each pause begins together with its
            // burst.
            for (const float pause : {0.4f, 0.4f, 0.f})
                hints.then(findItem(FindItemCommand::particleHint), delay(pause));
            break;
        case valueOf(CHighlightNotificationEnumData, "color"):
            hints.then(findItem(FindItemCommand::colorHint));
            break;
        default:
            hints.then(findItem(FindItemCommand::moveHint));
    }
}
}  // namespace

// Index 3 gives "findItemInSceneReadalong_3". The index is the entry in the lists of the game, not
// the turn.
std::string instructionLayerName(size_t index) { return instructionsLayer + ("_" + std::to_string(index)); }

std::unique_ptr<QzActionStructFindTheItem> findItem(FindItemCommand command,
                                                    QzObjectStructFindItemInScene* game) {
    return gameAction<QzActionStructFindTheItem>("findItemInScene", command, game);
}

// Of two games on a page the last one counts.
void FindtemInSceneWorker(QzScenes&, QzScene& scene) {
    QzObjectStructFindItemInScene* game = nullptr;
    forEachLayer(&scene, [&](QzLayer& layer) {
        for (const auto& object : layer.m_childObjects)
            if (auto* found = dynamic_cast<QzObjectStructFindItemInScene*>(object.get())) game = found;
    });
    if (!game) return;
    game->type.setEnum(-1);
    addButton(scene, *game);
    addFailureLayer(scene);
}

QzLayer& createFindItemInstructionLayer(const QzScenes& book, QzScene& scene,
                                        const QzObjectStructFindItemInScene& game, size_t index) {
    QzLayer& layer = addClosedLayer(scene, instructionLayerName(index));
    // The window object is needed only while it writes the layer, and is gone after this line.
    // What the actions need must therefore be copied into them.
    InstructionsWindow(layer, book, game, index);
    addHints(layer, game);
    return layer;
}

}  // namespace CFindItemInSceneHelper
