/*
 * Draws the first eating contest: the pop-ups around the start, the progress of both sides and an
 * opponent put together from sprites for eyes, hand, mouth and item. Level 1 opens with a tutorial
 * text, and a touch leads on to the tutorial hand; other levels go straight to the start pop-up,
 * whose button begins the countdown. The opponent's modes have to come in the order normal,
 * grabbing, eating, because grabbing creates the item that eating moves to the mouth and normal
 * removes. What a touch or a button does depends on m_state.
 */
#include "EatingContestView.h"

#include "Alerts.h"
#include "GameMoves.h"
#include "Random.h"

namespace EatingContestGame {

using namespace arcade;
using namespace eating;
using namespace stage;

namespace {
constexpr const char* buttonSound = "miniGames/eating/sounds/general_button1.mp3";

// The scale is 0 before the node becomes visible, so it grows from nothing within a second instead
// of appearing at full size first.
void popUp(Node* node) {
    node->setScale(0);
    node->setVisible(true);
    node->run(ScaleTo::create(1, 1));
}

// Stops a popUp that is still growing, since two scale actions would otherwise pull against each
// other. The node ends at scale 0 and is not made invisible.
void putAway(Node* node) {
    node->stopAllActions();
    node->run(ScaleTo::create(0.5, 0));
}
}  // namespace

void EatingContestView::onFirstEntry() {
    layTable(true);
    initProgressBar();
    show(m_opponent, "opponentBody");
    show(m_opponentEyes, "opponentEyesOpen");
    setOpponentToNormalMode();
    // A blink is due every 0.6 seconds, but blink() skips about half of them, so the eyes close at
    // uneven intervals of 1.2 seconds on average.
    playForever(m_opponentEyes, call([this] { blink(); }), delay(0.6));
    if (model().level.number == 1)
        popUp(m_tutorialText);
    else
        getReady();
}

void EatingContestView::initProgressBar() {
    const Point way = m_tracks[player].way();
    if (way == Point{})
        WUX::qz_alert_user("ZVB Error",
                           "EatingContest zvb - EndPointProgressBarPlayer position must be at the same X or "
                           "Y axis as StartPointProgressBarPlayer\n");
    // The player's track alone decides the direction of both bars, and updateProgressBar() relies
    // on it for both sides.
    m_barsAreHorizontal = way.x != 0;
    setUpBars(m_emptyBars[player], m_emptyBars[opponent],
              m_barsAreHorizontal ? GoalBar::rightwards : GoalBar::upwards);
    for (Node* bar : m_emptyBars) bar->children().back()->setAnchor({0, 0});
}

// Only the opponent's icon goes past the end.
void EatingContestView::updateProgressBar(PlayerType side, int count) {
    const Point way = m_tracks[side].way();
    const float share = shareOfBar(count);
    // One coordinate is zeroed to keep the icon on the axis of its bar. At a share of 1.2 the
    // player's update is dropped as a whole, while the opponent's goes through.
    if (side == opponent || share <= 1)
        advance(side, m_barsAreHorizontal ? Point{way.x, 0} : Point{0, way.y}, share);
}

void EatingContestView::getReady() {
    // The fireworks mark the end of the tutorial, so this has to be asked before m_state is
    // overwritten below.
    if (m_state == learningToBite) {
        burst("images/Factory/FW_Green.plist", m_playerEmptyPlate);
        burst("images/Factory/FW_Blue.plist", m_timerFrame);
        scope().playEffect("miniGames/eating/sounds/fireworks1.mp3");
        scope().playEffect("miniGames/eating/sounds/winning_contest_ohh_yeah.mp3");
    }
    m_state = gettingReady;
    m_levelIndexPopup->setText(std::to_string(model().level.number));
    popUp(m_startPopup);
    m_blockingView->setVisible(true);
}

void EatingContestView::buttonPressedGo(MenuItem* button) {
    // Presses in another state are dropped, and the disabled button keeps a second tap from
    // starting another countdown while the pop-up shrinks.
    if (m_state != gettingReady) return;
    button->setEnabled(false);
    m_blockingView->setVisible(false);
    scope().playEffect(buttonSound);
    putAway(m_startPopup);
    countToStart({"Three", "Two", "One"}, 0.5);
}

bool EatingContestView::onTouchBegan(Touch& touch, const TouchEvent&) {
    // In this state a touch counts wherever it lands; it swaps the tutorial text for the hand and
    // is claimed.
    if (m_state == waiting) {
        putAway(m_tutorialText);
        tutorialShowHand();
        m_blockingView->setVisible(false);
        scope().playEffect(buttonSound);
        return true;
    }
    const Touched touched = takesTouches() ? touchFood(touch) : nothing;
    // A touch on the pile gives true, one on the item only while the bite is being learned.
    // touchFood() has run in both cases.
    return touched == pile || (touched == item && m_state == learningToBite);
}

void EatingContestView::levelFinished() {
    Table::levelFinished();
    setOpponentToNormalMode();
    // The normal mode leaves the eyes alone, so their endless blinking has to be ended separately.
    m_opponentEyes->stopAllActions();
}

// --- The opponent

void EatingContestView::show(Sprite* part, const char* key) const {
    showPicture(part, model().resource(key));
}

// The eyes open by an action of the view, which outlasts the level's end.
void EatingContestView::blink() {
    if (Random::below(2) == 0) return;
    show(m_opponentEyes, "opponentEyesClose");
    play(this, delay(0.2), call([this] { show(m_opponentEyes, "opponentEyesOpen"); }));
}

// The actions stop before the pictures are set, because a running frame animation would replace
// them again. It may be called without an item, as on first entry, and the exchange leaves null
// behind for the next call.
void EatingContestView::setOpponentToNormalMode() {
    m_opponentHand->stopAllActions();
    m_opponentMouth->stopAllActions();
    show(m_opponentHand, "opponentHandNormal");
    show(m_opponentMouth, "opponentMouthNormal");
    if (m_opponentItem) std::exchange(m_opponentItem, nullptr)->removeFromParent();
}

void EatingContestView::setOpponentToGrabbingMode(const ItemType& type, float seconds) {
    m_opponentItem = addPicture(this, type.image(0));
    m_opponentItem->setPosition(m_itemOnPile->position());
    // With 0.4 seconds a third is about 0.13: the item lies on the pile until then, moves to the
    // first place in the hand, and at about 0.27 to the second, in step with the three hand
    // pictures.
    const float third = seconds / 3;
    m_opponentHand->run(FrameAnimation::create(
        std::vector{model().resource("opponentHandGrabbing"), model().resource("opponentHandHolding1"),
                    model().resource("opponentHandHolding2")},
        third));
    play(m_opponentItem.get(), delay(third), Place::create(m_itemInHand[0]->position()), delay(third),
         Place::create(m_itemInHand[1]->position()));
}

void EatingContestView::setOpponentToEatingMode(const ItemType& type, float secondsPerBite) {
    m_opponentHand->stopAllActions();
    show(m_opponentHand, "opponentHandEating");
    // The mouth gets no end of its own (-1); it chews until setOpponentToNormalMode() stops it.
    m_opponentMouth->run(FrameAnimation::create(
        std::vector{model().resource("opponentMouthClose"), model().resource("opponentMouthOpen")}, 0.3, -1));
    // Ends the moves of the grabbing, which could otherwise put the item back into the hand after
    // it has reached the mouth.
    m_opponentItem->stopAllActions();
    m_opponentItem->setPosition(m_itemAtMouth->position());
    m_opponentItem->setRotation(10);
    m_opponentItem->run(FrameAnimation::create(type.images, secondsPerBite));
    const auto addParticlesOnBite = [this] {
        burst(model().particlesConfig, m_biteParticles, middleOf(m_biteParticles));
    };
    // Stopping first keeps two series of bursts from overlapping. The delay comes before each
    // burst, so with 4 bites of 0.5 seconds crumbs fall at 0.5, 1.0, 1.5 and 2.0, and once more at
    // 2.5 if nothing stops them.
    m_biteParticles->stopAllActions();
    m_biteParticles->run(
        Repeat::create(inTurn(delay(secondsPerBite), call(addParticlesOnBite)), unsigned(type.bites) + 1));
}

}  // namespace EatingContestGame
