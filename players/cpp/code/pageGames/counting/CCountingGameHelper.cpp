/*
 * Writes the layer on which the counting game is played: a fixed part with two labels, then for
 * each level the copies of one item, and a number marker for each copy that was touched. The
 * objects hold no game state. Their groups send commands to the action "countingGame", and they
 * appear and vanish on the notifications itemsCome and itemsGo, which the game must post after the
 * objects were built.
 */
#include "CCountingGameHelper.h"

#include "GameActionStructs.h"
#include "GameHelpers.h"

namespace CCountingGameHelper {

using namespace CGamesHelper;

namespace {
// Percentages of the window. The item in the first cell plays the sounds of all.
const struct {
    // In percent of the window's width and height. Row N - 1 belongs to level N and has N cells;
    // the size shrinks as the cells move closer together.
    float cellSize;
    std::vector<Percentages> cells;
} grids[levels] = {
    {35, {{50, 60}}},
    {30, {{30, 60}, {70, 60}}},
    {25, {{20, 60}, {50, 60}, {80, 60}}},
    {23, {{27, 75}, {73, 75}, {27, 43}, {73, 43}}},
    {20, {{25, 77}, {75, 77}, {25, 43}, {75, 43}, {50, 60}}},
    {19, {{20, 77}, {50, 77}, {80, 77}, {20, 46}, {50, 46}, {80, 46}}},
    {16, {{20, 77}, {50, 77}, {80, 77}, {20, 43}, {50, 43}, {80, 43}, {50, 60}}},
    {16, {{20, 43}, {50, 43}, {80, 43}, {20, 77}, {50, 77}, {80, 77}, {35, 60}, {65, 60}}},
    {14, {{20, 43}, {40, 43}, {60, 43}, {80, 43}, {20, 77}, {40, 77}, {60, 77}, {80, 77}, {50, 60}}},
    {14,
     {{20, 43}, {40, 43}, {60, 43}, {80, 43}, {20, 77}, {40, 77}, {60, 77}, {80, 77}, {30, 60}, {70, 60}}},
};

// The game is passed only with the command that starts it.
auto counting(CountingGameCommand command, QzObjectStructCountingGame* game = nullptr) {
    return gameAction<QzActionStructCountingGame>("countingGame", command, game);
}

void addLabel(QzLayer& layer, const QzObject& game, const char* id, const CBaseXYPos& place, int turn,
              CountingGameCommand repeat) {
    // The label begins without text; the game fills it in later through its engine node.
    QzObject& label = addLabelLike(layer, game, "");
    label.basePosition = place;
    setRecurringId(label, id);
    group(label, "onTouchesBegan").whenIs(labelVariable, turn).then(counting(repeat));
}

// Enabling lets the group play on an item that was counted.
void addShrinking(QzObject& object, GroupBuilder::Action sound) {
    notificationGroup(object, itemsGo)
        .then(enable())
        .then(disable(), eased(scaleTo(0, 0.5f), "easeBackIn"), std::move(sound));
}

// Takes the sounds out of all groups the object has at this moment, so it must be called after the
// last group was added.
void silence(QzObject& object) {
    for (const auto& group : object.m_actionGroups)
        for (const auto& sequence : group->sequences)
            std::erase_if(sequence->actions, [](const auto& action) {
                return action->type.getEnum() == valueOf(CActionTypeEnumData, "playSound");
            });
}
}  // namespace

void CQZCompoundCountingGame(QzObjectStructCountingGame& game, const CompoundPlace& place) {
    auto [reset, open, close] = BoardGame::addStartButton(place.scene, board, game, game.gameStartButton);
    reset.then(counting(CountingGameCommand::clean));
    open.then(counting(CountingGameCommand::start, &game));
    // The board is ended before the read-along is shown.
    close.then(counting(CountingGameCommand::end)).then(counting(CountingGameCommand::showReadAlong));

    QzLayer& layer = BoardGame::addBackground(place.scene, board, game.gameBackgroundImage.getStringSafely(0),
                                              {50, 55}, {90, 75}, 1);
    BoardGame::addCloseButton(layer, board, game.gameCloseButtonImage.getStringSafely(0),
                              game.gameCloseButtonPosition)
        .opacity.setInt(0);
    // The labels must be added right here and in this order: Label gives their places in the layer
    // as 2 and 3, and an object put in before them would shift both.
    addLabel(layer, game, "10014", game.instructionsTextPosition, 0, CountingGameCommand::playInstruction);
    addLabel(layer, game, "10015", game.numberTextPosition, 1, CountingGameCommand::playNumber);
}

void buildCountingGameObjects(QzLayer& layer, const QzObjectStructCountingGame& game, const Figure& figure,
                              size_t level) {
    // Levels count from 1 to `levels`; another value would read outside the table.
    const auto& [cellSize, cells] = grids[level - 1];
    const stage::Point fit =
        figure.stretch *
        scaleToFitInto({xPercentageToPoint(cellSize), yPercentageToPoint(cellSize)}, figure.size);
    for (const Percentages& cell : cells) {
        QzObject& item = *layer.add(figure.object->clone());
        item.basePosition.setPos(cell);
        // The item is there but can't be seen until itemsCome makes it grow.
        item.scale.setFloat(0);
        notificationGroup(item, itemsCome)
            .then(eased(scaleXy(fit.x, fit.y, 0.5f), "easeInOut"),
                  playSound(game.startLevelSound.getString()));
        addShrinking(item, playSound(game.endLevelSound.getString()));
        group(item, "onTouchesBegan").then(counting(CountingGameCommand::itemTouched));
        if (game.interactionActionGroup) copyOfGroup(item, *game.interactionActionGroup);
        // Each copy hears the same notifications, so without this level 5 would play its sounds
        // five times at once. It comes after the interaction group was copied, to reach that one
        // too.
        if (&cell != &cells[0]) silence(item);
    }
    // Starts behind the fixed objects, which stay from level to level.
    createSprites(layer, board.fixedObjects);
}

void buildCountingNumberObject(QzLayer& layer, const QzObjectStructCountingGame& game, const QzObject& item,
                               size_t number, size_t level) {
    // Numbers count from 1, the images from 0.
    QzObject& marker = addPicture(layer, game.numberImages.getStringSafely(number - 1), {});
    marker.basePosition = item.basePosition;
    // Later numbers lie above earlier ones: at level 3 the second marker gets 2 + 3 + 3 = 8 and
    // the third 9.
    marker.zOrder.setInt(int(number + level + 3));
    addShrinking(marker, nullptr);
    // Only the marker, the last object of the layer, gets a new node here.
    createSprites(layer, layer.m_childObjects.size() - 1);
}

}  // namespace CCountingGameHelper
