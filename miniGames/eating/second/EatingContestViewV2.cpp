/*
 * Draws the second eating contest, with a round clock, two filling bars and a plate for boosters.
 * Boosters wait in m_boosterQueue; the front one enters, can be tapped for a limited time and
 * leaves either taken or unused, and when its last timeline ends the next one follows. A booster
 * for double value sets a flag that the next created item picks up, while the freezing one is
 * passed to the controller's handler.
 */
#include "EatingContestViewV2.h"

#include "GameMoves.h"
#include "qzLog.h"

namespace EatingContestGameV2 {

using namespace arcade;
using namespace eating;
using namespace stage;

namespace {
// Forms the first part of a timeline's name, as in "doubleValueEnter", so the texts must match
// those in the layout.
std::string nameOf(const Booster& booster) {
    return booster.type == Booster::stopOpponent ? "stopOpponent" : "doubleValue";
}
}  // namespace

void EatingContestView::onFirstEntry() {
    layTable(false);
    setUpBars(m_fillings[player], m_fillings[opponent], GoalBar::upwards);
    loopTimeline("automatic");
    // Each stays disabled until startBooster() has brought it onto the plate.
    for (QzBaseSprite* booster : m_boosterSprites) booster->setEnabled(false);
    // The layout may lack this placeholder; m_radialClock then stays null and onTick() has nothing
    // to move.
    if (m_radialTimerPlaceHolder) {
        Sprite* face = Sprite::create();
        showPicture(face, model().resource("radialTimer"));
        m_radialClock = ProgressTimer::create(face);
        m_radialClock->setPercentage(100);
        m_radialTimerPlaceHolder->addChild(m_radialClock.get());
    }
    if (model().level.number == 1)
        tutorialShowHand();
    else
        getReady();
}

void EatingContestView::getReady() {
    m_state = gettingReady;
    countToStart({"Three", "Two", "One", "Go"}, 0);
}

void EatingContestView::onTick(int secondsLeft) {
    // Turns from where the hand stands to the share of time left: 45 of 60 seconds is 75 percent.
    // Half a second is enough to arrive before the next tick.
    if (m_radialClock)
        m_radialClock->run(ProgressFromTo::create(0.5, m_radialClock->percentage(),
                                                  percentOfGoal(secondsLeft, model().timeForLevel)));
}

void EatingContestView::levelFinished() {
    Table::levelFinished();
    stopLooping();
}

bool EatingContestView::onTouchBegan(Touch& touch, const TouchEvent&) {
    if (!takesTouches()) return false;
    const Touched touched = touchFood(touch);
    // Food goes first: a booster is taken only by a touch that met none, and only the front one is
    // asked, since the others are not on the plate yet.
    if (touched == nothing && !m_boosterQueue.empty() &&
        m_boosterSprites[m_boosterQueue.front().type]->isTouched(touch))
        takeBooster();
    return touched == pile || touched == item;
}

// --- Items that count twice. The booster is spent when such an item lies on the plate.

void EatingContestView::onItemCreated(QzBaseSprite& food) {
    // Copied when the item is created, so a booster taken while an item is already there changes
    // the next one and not the current one.
    m_currentItemIsDouble = m_nextItemIsDouble;
    if (!m_currentItemIsDouble) return;
    playForever(&food, ScaleTo::create(0.2, 1.1f), ScaleTo::create(0.2, 1));
    const std::string file = model().resource("doublePointsParticles");
    if (!file.empty() && !addParticles(file, &food, middleOf(&food)))
        log(6, "QZ", "Failed to add particles for %s", file.c_str());
}

void EatingContestView::onItemPlaced() {
    // Not cleared at creation: if a double item never reaches the plate, the next one is double
    // again.
    if (m_currentItemIsDouble) m_nextItemIsDouble = false;
}

// --- The boosters' plate

void EatingContestView::insertBoosterToQueue(const Booster& booster) {
    m_boosterQueue.push_back(booster);
    // Only a booster that finds the queue empty starts at once; the others are started by
    // endBooster() when their turn comes.
    if (m_boosterQueue.size() == 1) startBooster();
}

void EatingContestView::startBooster() {
    const Booster booster = m_boosterQueue.front();
    qzPrint("booster plate enter-started - booster %s", nameOf(booster).c_str());
    runTimeline(nameOf(booster) + "Enter", [this, booster] {
        // If the level ends during the entry, the booster is not enabled and no offer timer is
        // set.
        if (m_state == finished) return;
        qzPrint("booster plate enter-finished - booster %s", nameOf(booster).c_str());
        m_boosterSprites[booster.type]->setEnabled(true);
        m_offerTimer = scope().after(drawFrom(booster.minDuration, booster.maxDuration), [this] {
            qzPrint("booster plate exit-started");
            endBooster("Exit");
        });
    });
}

void EatingContestView::takeBooster() {
    if (m_boosterQueue.front().type == Booster::stopOpponent) {
        handleBoostersStopOpponent();
    } else {
        game().playResource("doublePointsBoosterTakenSound");
        m_nextItemIsDouble = true;
    }
    // Otherwise the timer would end the same offer a second time and take another booster out of
    // the queue.
    scope().cancel(m_offerTimer);
    endBooster("Taken");
}

void EatingContestView::endBooster(const char* how) {
    // Disabled before the exit begins, so that a booster on its way out is not offered any more.
    m_boosterSprites[m_boosterQueue.front().type]->setEnabled(false);
    runTimeline(nameOf(m_boosterQueue.front()) + how, [this] {
        qzPrint("booster plate exit-finished");
        // Removed only when the exit is over. A booster that arrives meanwhile finds the queue
        // occupied and waits, instead of starting its entry in the middle of this timeline.
        m_boosterQueue.pop_front();
        if (!m_boosterQueue.empty() && m_state != finished) startBooster();
    });
}

}  // namespace EatingContestGameV2
