/*
 * Handles the child's food, the clock, the bars and the tutorial hints. A touch on the pile makes
 * an item, the same finger carries it, and letting go either lays it on the plate or sends it
 * back; touches on the plate then go to the contest as bites. m_state leads through the tutorial
 * from dragging to biting, becomes playing after the count-down and decides what a touch may do.
 * The clock ends the level when it reaches zero.
 */
#include "Table.h"

#include "GameMoves.h"
#include "Journal.h"

namespace eating {

using namespace arcade;
using namespace stage;

void Table::layTable(bool showsMinutes) {
    m_levelLabel->setText("Level " + std::to_string(model().level.number));
    showPicture(m_timerFrame, model().resource("timerFrameStart"));
    m_clock.setUp({{m_digitalTimer},
                   showsMinutes,
                   m_timerFrame,
                   model().resource("timerFrameAlarm"),
                   model().resource("soundOneSecClock")},
                  model().timeForLevel);
    for (Node* stack : std::initializer_list<Node*>{m_playerStack, m_opponentStack}) {
        // The target is the stack's place in the scene, so it must be read before the next line
        // moves the stack to its starting height.
        stack->run(MoveTo::create(0.8, stack->position()));
        stack->setPositionY(m_stacksStartingPoint->position().y);
    }
}

// --- Bars

void Table::setUpBars(Node* ofPlayer, Node* ofOpponent, GoalBar::Direction direction) {
    m_tracks[player].bar.setUp(ofPlayer, model().progressBarPlayer, direction);
    m_tracks[opponent].bar.setUp(ofOpponent, model().progressBarOpponent, direction);
    showPicture(m_tracks[opponent].icon, model().progressBarOpponentIcon);
    for (const Track& track : m_tracks) track.icon->setPosition(track.start->position());
}

float Table::shareOfBar(int count) const {
    // With a maximum of 10, 3 items give 0.3 and 12 give 1.2. A maximum of zero or less counts as
    // full and avoids the division.
    return model().progressBarMaxItems > 0 ? float(count) / float(model().progressBarMaxItems) : 1;
}

void Table::advance(PlayerType side, Point way, float share) {
    Track& track = m_tracks[side];
    // An earlier move may still be running and would pull the icon elsewhere.
    track.icon->stopAllActions();
    track.icon->run(MoveTo::create(0.5, track.start->position() + way * share));
    track.bar.fillTo(100 * share);
    if (side == player) game().playResource("fillUpProgressBarSound");
}

void Table::finishedItem() {
    burst(model().resource("particlesFinishedItem"), m_playerEmptyPlate, middleOf(m_playerEmptyPlate));
    const std::string file = model().resource("particlesFinishedItemProgressBar");
    Node* stars = burst(file, m_progressBarParticlesHolder);
    if (!stars)
        return log(6, "QZ", "Failed to add particles for particles %s",
                   file.empty() ? "particlesFinishedItemProgressBar" : file.c_str());
    // Aims at the icon's place at this moment and does not follow it. The way through world
    // coordinates allows for different parents.
    stars->run(MoveTo::create(0.3, positionAt(stars, worldPosition(m_tracks[player].icon))));
}

// --- Before and after play

void Table::tutorialShowHand() {
    m_state = learningToDrag;
    m_tutorialHand->setVisible(true);
    // One round takes 2 seconds. The hand jumps back to the pile while it is faded out, so the
    // next round starts there.
    playForever(m_tutorialHand, FadeIn::create(0.5), delay(0.3),
                MoveTo::create(0.7, m_playerEmptyPlate->position()), FadeOut::create(0.5),
                Place::create(m_playerStack->getBasePosition()));
}

void Table::tapToEat() {
    m_state = learningToBite;
    // The dragging loop must stop first, or it would carry the hand away from the plate again.
    m_tutorialHand->stopAllActions();
    m_tutorialHand->setPosition(m_playerEmptyPlate->position());
    m_tapToEatText->setVisible(true);
    for (Node* hint : std::initializer_list<Node*>{m_tapToEatText, m_tutorialHand})
        playForever(hint, delay(0.2), FadeIn::create(0.5), FadeOut::create(0.5));
}

void Table::countToStart(std::initializer_list<const char*> steps, double wait) {
    std::vector<CountDownStep> files;
    // "Three" stands for the resources "countToStartThree" and "countToStartThreeSound".
    for (const std::string step : steps)
        files.push_back(
            {model().resource("countToStart" + step), model().resource("countToStart" + step + "Sound")});
    const auto begin = [this] {
        game().startLevel();
        m_state = playing;
    };
    countDown(m_countToStart, files, scope(), begin, wait);
}

void Table::startTheTimer() {
    m_clock.start(scope(), [this] {
        // Subclasses see every tick, zero included, before the level is ended.
        onTick(m_clock.secondsLeft());
        if (m_clock.secondsLeft() == 0) game().levelFinished();
    });
}

// --- The child's item

void Table::createNewItem() {
    m_item = QzBaseSprite::create();
    m_item->setName("food");
    updateItemImage(game().itemType(player).image(0));
    m_item->setPosition(m_playerStack->position());
    m_itemIsPlaced = false;
    // Called before the item joins the scene, so a subclass can change it before it shows.
    onItemCreated(*m_item);
    addChild(m_item.get());
    game().playResource("pickedUpItemSound");
}

void Table::updateItemImage(const std::string& image) { showPicture(m_item.get(), image); }

void Table::destroyItem() {
    // m_item is already null when the node is removed, and the exchanged pointer keeps the node
    // alive until the statement ends.
    if (m_item) std::exchange(m_item, nullptr)->removeFromParent();
}

Table::Touched Table::touchFood(const Touch& touch) {
    if (m_playerStack->isTouched(touch)) {
        // There is one item at a time, and one that is flying back still counts.
        if (m_item) return fullHands;
        createNewItem();
        m_itemsFinger = touch.id();
        return pile;
    }
    if (!m_item || !m_item->isTouched(touch) || !m_item->isTouchingObject(m_playerEmptyPlate)) return nothing;
    if (m_state == learningToBite) {
        m_tutorialHand->setVisible(false);
        m_tapToEatText->setVisible(false);
    }
    game().handleItemOnPlateTouched();
    return item;
}

bool Table::isCarriedBy(const Touch& touch) const {
    return m_item && m_item->isEnabled() && !m_itemIsPlaced && touch.id() == m_itemsFinger;
}

void Table::onTouchMoved(Touch& touch, const TouchEvent&) {
    if (isCarriedBy(touch)) m_item->moveToTouch(touch);
}

void Table::onTouchEnded(Touch& touch, const TouchEvent&) {
    if (!isCarriedBy(touch)) return;
    if (!m_item->isTouchingObject(m_playerEmptyPlate)) {
        // Disabled, it no longer follows the finger while it returns; it is destroyed 0.3 seconds
        // later.
        m_item->setEnabled(false);
        m_item->run(m_item->getGoToAction());
        return play(m_item.get(), delay(0.3), call([this] { destroyItem(); }));
    }
    m_item->run(MoveTo::create(0.2, m_playerEmptyPlate->position()));
    // From here on isCarriedBy answers false, so the finger cannot drag the item off the plate.
    m_itemIsPlaced = true;
    onItemPlaced();
    if (m_state == learningToDrag) tapToEat();
}

}  // namespace eating
