/*
 * Keeps the score of an eating contest and decides who wins. The table reports each touch on the
 * player's food, and the last bite of an item raises the player's count; finishOpponentItem does
 * the same for the opponent and sends it on to its next item. When the clock runs out,
 * levelFinished compares the two counts.
 */
#include "Contest.h"

#include "Draws.h"
#include "GameMoves.h"
#include "Random.h"
#include "Table.h"
#include "qzLog.h"

namespace eating {

using namespace arcade;
using stage::Random;

void Contest::startLevel() {
    narrate("startNarrationSound", "playRandomStartSound");
    table().startTheTimer();
    setOpponentToNormalMode();
}

void Contest::narrate(const char* resourcePrefix, const char* trace) {
    // The index is 0, 1 or 2 and ends the resource name, as in "startNarrationSound0".
    const int index = Random::below(3);
    const std::string file = m_model.resource(resourcePrefix + std::to_string(index));
    qzPrint("EatingContestViewController:: %s, soundIndex:%d, soundFile::%s", trace, index, file.c_str());
    scope.playEffect(file);
}

void Contest::setItemType(PlayerType side) {
    // A negative draw keeps the former type, which is 0 at first.
    if (const int drawn = drawWeighted(m_model.itemTypeWeights); drawn >= 0)
        m_eaters[side].itemType = size_t(drawn);
}

void Contest::handleItemOnPlateTouched() {
    scope.playEffect(m_model.playerBiteSound);
    // With 3 bites, the first two touches show pictures 1 and 2, and the third finishes the item.
    if (++m_bitesTaken < itemType(player).bites)
        return table().updateItemImage(itemType(player).image(m_bitesTaken));
    m_bitesTaken = 0;
    // The tutorial's item is not counted; it only leads on to the count-down.
    if (table().getGameState() == Table::playing) {
        table().updateProgressBar(player, m_eaters[player].finished += finishPlayerItem());
        table().finishedItem();
        if (Random::below(100) < 40) narrate("successNarrationSounds", "playRandomSuccessSound");
    } else if (table().getGameState() == Table::learningToBite) {
        table().getReady();
    }
    table().destroyItem();
    setItemType(player);
}

void Contest::startChewing(float seconds, float (*round)(float)) {
    const float length = audio().getFileDuration(m_model.opponentBiteSound);
    // For 5 seconds and a sound of 2, rounding down plays it twice and rounding up three times.
    // The upper bound keeps the conversion to int in range.
    m_chewingSound = scope.playEffect(m_model.opponentBiteSound,
                                      length > 0 ? int(std::min(round(seconds / length), 1e6f)) : 1);
}

void Contest::stopChewing() { audio().stopEffect(m_chewingSound); }

void Contest::finishOpponentItem() {
    qzPrint("EatingContestViewController::setOpponentToFinishedEatingMode");
    stopChewing();
    // Raised before the next item begins, because timeForOpponentItem looks up its time by this
    // count.
    table().updateProgressBar(opponent, ++m_eaters[opponent].finished);
    setOpponentToNormalMode();
}

void Contest::levelFinished() {
    if (!endLevel()) return;
    qzPrint("Level has ended!!!!");
    table().levelFinished();
    stopOpponent();
    const int eaten = m_eaters[player].finished;
    // A tie is a loss: 5 against 5 does not win.
    const bool won = eaten > m_eaters[opponent].finished;
    const int stars = won && m_model.usesStarSystem
                          ? starsFor(eaten, m_model.numOfItemsForTwoStars, m_model.numOfItemsForThreeStars)
                          : 0;
    scope.playEffect(won ? m_model.winLevelSound : m_model.loseLevelSound);
    report(levelResults(won, m_model.level.isLast(), stars));
    logLevel(won, stars);
}

}  // namespace eating
