/*
 * Lays out the memory game as objects and notification groups: the start button and board, then
 * the cards of a level. Cards are built at scale 0 in shuffled order, grow when they are told to
 * come, and flip, glow or leave on notifications that carry their value. They decide nothing
 * themselves; touches and finished turns are passed on as game commands. The rules behind these
 * commands live with the receiver, which finds the card again through its id.
 */
#include "CMemoryGameHelper.h"

#include <numeric>

#include "GameActionStructs.h"
#include "GameHelpers.h"

namespace CMemoryGameHelper {

using namespace CGamesHelper;
using stage::Point;

namespace {
constexpr int firstCardId = 1000000;
constexpr float halfTurn = 0.25f;  // seconds until a card stands edge-on

// One for each level. The middle cell of an odd number of them stays empty.
constexpr struct Layout {
    // The pairs for levels 1 to 6 are 2, 3, 4, 6, 8 and 10. They must not decrease, because
    // buildMemoryGameObjects takes the first layout that is large enough.
    int rows, columns;
    Point step;       // between the cells, in percent of the window
    float cardWidth;  // likewise
    size_t pairs() const { return size_t(rows * columns / 2); }
} layouts[] = {{2, 2, {30, 32}, 20}, {2, 3, {25, 32}, 20},    {3, 3, {19, 24}, 15},
               {3, 4, {19, 24}, 15}, {4, 4, {18, 17}, 12.5f}, {4, 5, {15, 17}, 11}};

// Row by row, from the lower left one.
Percentages placeOf(const Layout& layout, int card) {
    // With 3 x 3 cells, card 3 stays in cell 3 but card 4 moves on to cell 5, so the middle cell 4
    // is free.
    const int cells = layout.rows * layout.columns, cell = card + (cells % 2 && card >= cells / 2);
    // The grid is centered on 50, 56, the position of the background. In the 2 x 2 layout card 0
    // lies at 50 - 15 = 35 and 56 - 16 = 40.
    return {50 + layout.step.x * (float(cell % layout.columns) - float(layout.columns - 1) / 2),
            56 + layout.step.y * (float(cell / layout.columns) - float(layout.rows - 1) / 2)};
}

auto memory(MemoryGameCommand command, QzObjectStructMemoryGame* game = nullptr) {
    return gameAction<QzActionStructMemoryGame>("memoryGame", command, game);
}

struct Card {
    int value;
    int index;  // in the order of the deal
    // The last card of the deal is the last to turn down after the peek, so its turn ends the
    // deal.
    bool isLast;
};

// Lays the picture on the card as a part of its own. It is hidden or shown after half a turn, when
// the card is edge-on and the change can't be seen; halfTurn must therefore be the same here and
// in addFlip.
void addFace(QzObject& card, stage::Size size, const Figure& figure, int value, bool peeks) {
    QzObject& picture = addPart(card, figure.object->clone(), percentOf(size) / 2, 1);
    const Point scale = figure.stretch * (0.8f * scaleToFitInto(size, figure.size));
    picture.scaleX.setFloat(scale.x);
    picture.scaleY.setFloat(scale.y);
    notificationGroup(picture, turnDown(value)).then(delay(halfTurn)).then(hide());
    notificationGroup(picture, turnUp(value)).then(delay(halfTurn)).then(show());
    // Without a peek the cards arrive face down.
    if (!peeks) notificationGroup(picture, cardsCome).then(hide());
}

void addGlow(QzObject& card, stage::Size size, const std::string& image, int value) {
    auto shine = std::make_unique<QzObject>();
    shine->image.setStringList(image);
    if (boxOf(*shine).width <= 0) return;  // a part that can't be shown would take the card with it
    shine->opacity.setInt(0);
    notificationGroup(*shine, glow(value)).then(fadeTo(255, 0.5f)).then(delay(0.2f)).then(fadeTo(0, 0.5f));
    addPart(card, std::move(shine), percentOf(size) / 2, -1);
}

void createCardObject(QzLayer& layer, const QzObjectStructMemoryGame& game, const Layout& layout,
                      const Figure& figure, Card which) {
    QzObject& card = addPicture(layer, game.cardFrontImage.getStringSafely(0), placeOf(layout, which.index));
    // The front comes first and the back second, so nextImage() swaps the two sides.
    card.image.setStringList(game.cardBackImage.getStringSafely(0));
    // valueOfCard() takes the number off again: value 5 becomes id 1000005.
    setRecurringId(card, std::to_string(firstCardId + which.value));
    const stage::Size size = boxOf(card).size();
    // On wide pages the rows leave less room than the columns.
    const float scale = scaleToFitInto(
        {xPercentageToPoint(layout.cardWidth), 0.98f * yPercentageToPoint(layout.step.y)}, size);
    const float peekTime = game.cardPeekTime.getFloat();
    card.scale.setFloat(0);
    addFace(card, size, figure, which.value, peekTime > 0);
    addGlow(card, size, game.cardGlowImage.getStringSafely(0), which.value);

    // With a peek the cards come face up and turn down one after another. For a peek of 2 seconds,
    // the card with index 3 waits 2.3 seconds. Without a peek they switch to the back at once, and
    // the game may begin while they are still growing.
    GroupBuilder deal = notificationGroup(card, cardsCome).then(eased(scaleTo(scale, 0.5f), "easeInOut"));
    if (peekTime > 0)
        deal.then(delay(peekTime + 0.1f * float(which.index))).then(notify(turnDown(which.value)));
    else
        deal.first(nextImage(), memory(MemoryGameCommand::startAnimationEnded));
    notificationGroup(card, cardsGo).then(eased(scaleTo(0, 0.5f), "easeInOut"));
    group(card, "onTouchesBegan").then(memory(MemoryGameCommand::itemClicked));

    // A turn narrows the card to nothing, swaps its image and widens it again, half a second in
    // total. The report at the end lets the game accept the next try.
    const auto addFlip = [&](const std::string& notification) {
        return notificationGroup(card, notification)
            .then(eased(scaleXy(0, scale, halfTurn), "easeIn"))
            .then(nextImage(), playSound(game.cardFlipSound.getString()))
            .then(eased(scaleXy(scale, scale, halfTurn), "easeOut"))
            .then(memory(MemoryGameCommand::flipEnded));
    };
    addFlip(turnUp(which.value));
    addFlip(turnDown(which.value))
        .then(which.isLast ? memory(MemoryGameCommand::startAnimationEnded) : nullptr);
}
}  // namespace

int valueOfCard(const QzObject& card) { return std::atoi(card.id.getString().c_str()) - firstCardId; }

// Levels outside the table use its nearest end: level 0 counts as 1, and level 9 has the 10 pairs
// of level 6.
size_t pairsOf(int level) { return layouts[std::clamp(level, 1, int(std::size(layouts))) - 1].pairs(); }

void CQZCompoundMemoryGame(QzObjectStructMemoryGame& game, const CompoundPlace& place) {
    auto [reset, open, close] = BoardGame::addStartButton(place.scene, board, game, game.gameStartButton);
    const std::string goodbye = game.gameCloseSound.getString();
    reset.then(memory(MemoryGameCommand::clean));
    open.then(memory(MemoryGameCommand::start, &game));
    // The delay is as long as the sound, so the board closes after it has been heard.
    close.then(delay(MiscCallBacks::lengthOf(goodbye)), playSound(goodbye))
        .then(memory(MemoryGameCommand::end));

    QzLayer& layer = BoardGame::addBackground(place.scene, board, game.gameBackgroundImage.getStringSafely(0),
                                              {50, 56}, {80, 75}, 0.5f);
    QzObject& button = BoardGame::addCloseButton(layer, board, game.gameCloseButtonImage.getStringSafely(0),
                                                 game.gameCloseButtonPosition);
    button.scale.setFloat(0);
    group(button, "automatic").then(delay(1)).then(eased(scaleTo(1, 0.2f), "easeInOut"));
}

// Needs at least as many pictures as pairs, and no more pairs than the largest layout holds, which
// is 10. A number between two layouts leaves cells empty: 5 pairs use the 3 x 4 cells.
void buildMemoryGameObjects(QzLayer& layer, const QzObjectStructMemoryGame& game,
                            const std::vector<Figure>& pictures, size_t pairs) {
    const Layout& layout =
        *std::ranges::find_if(layouts, [&](const Layout& l) { return l.pairs() >= pairs; });
    std::vector<int> values(2 * pairs);
    std::iota(values.begin(), values.end(), 0);
    MiscCallBacks::shuffle(values);
    // The place follows from i and the picture from the value: values 6 and 7 both show picture 3.
    for (size_t i = 0; i < values.size(); ++i)
        createCardObject(layer, game, layout, pictures[size_t(values[i] / 2)],
                         {values[i], int(i), i + 1 == values.size()});
    createSprites(layer, board.fixedObjects);
}

}  // namespace CMemoryGameHelper
