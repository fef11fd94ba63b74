/*
 * Leads the player from the popups into the level and turns touches into catches. On level 1 the
 * OK button starts a practice ball, and its catch opens the start popup; on other levels that
 * popup comes at once, and its Go button starts the countdown. An item is picked when a finger
 * comes down and is scored, animated and then removed after the finger lifts.
 */
#include "CatchingGameView.h"

#include <cmath>

#include "GameMoves.h"

namespace CatchingGame {

using namespace arcade;
using namespace stage;

namespace {
constexpr const char* buttonSound = "miniGames/catching/sounds/general_button1.mp3";
}

void CatchingGameView::onFirstEntry() {
    // Has to come first, since it sets m_tutorial, which is tested below.
    setUpDisplays({.labels = {m_digitalTimer}});
    m_levelLabel->setText(std::to_string(game().model().level.number));
    if (!m_tutorial) return showStartPopups();
    bringNodeToFront(m_tutorialPopup);
    // Scaled to zero before it is shown, so the popup grows in instead of flashing at full size.
    play(m_tutorialPopup, delay(0.5), ScaleTo::create(0, 0), Show::create(), ScaleTo::create(0.3, 1));
}

// --- Popups

void CatchingGameView::buttonPressedOk() {
    m_blockingView->setVisible(false);
    scope().playEffect(buttonSound);
    m_okButton->setEnabled(false);
    play(m_okButton, ScaleTo::create(0.3, 0.7f), ScaleTo::create(0.3, 1));
    // The 0.6 second delay lets the button's two 0.3 second steps finish; the ball is shot only
    // when the popup is gone.
    play(m_tutorialPopup, delay(0.6), ScaleTo::create(0.4, 0), Hide::create(), call(startTutorial));
}

void CatchingGameView::endTutorial() {
    // The base clears m_tutorial, without which the Go button of the popup opened below would be
    // ignored.
    Playfield::endTutorial();
    m_tutorialPopup->removeFromParent();
    showStartPopups();
}

void CatchingGameView::showStartPopups() {
    m_levelIndexPopup->setText(m_levelLabel->text());
    m_startPopup->setScale(0);
    m_startPopup->setVisible(true);
    play(m_startPopup, delay(0.5), ScaleTo::create(0.7, 1));
    play(m_blockingView, delay(0.5), Show::create());
}

void CatchingGameView::buttonPressedGo(MenuItem* button) {
    if (m_tutorial) return;
    button->setEnabled(false);
    m_blockingView->setVisible(false);
    scope().playEffect(buttonSound);
    // A quick press can come while the popup is still growing; that action would work against the
    // shrinking one.
    m_startPopup->stopAllActions();
    m_startPopup->run(ScaleTo::create(0.5, 0));
    countToStart({"Three", "Two", "One"});
}

// --- Items

catching::Item* CatchingGameView::readItem(bool isBomb) const {
    if (isBomb) return readScene<CatchingGameBombView>(game().model().bombSceneFile, "CatchingGameBombView");
    return readScene<CatchingGameHotdogView>(game().model().ballSceneFile, "CatchingGameHotdogView");
}

// The time of the flight and the scale at its end are whole numbers.
void CatchingGameView::createFlyingItem(bool isBomb, Point cannon) {
    // An end scale of 1.6 becomes 1, and a drawn flight of 2.9 seconds becomes 2. Bombs use the
    // ball's scales too.
    const float start = game().model().ballStartScale, end = std::trunc(game().model().ballEndScale);
    if (catching::Item* item = readItem(isBomb))
        launch(*item,
               {this, cannon, m_tutorial ? 1 : std::trunc(drawFlightSeconds()), {start, start}, {end, end}});
}

// One that a finger holds is removed after its catch.
void CatchingGameView::onItemLanded(catching::Item& item) {
    // A held item that lands stays in the scene, so it can still be caught when the finger lifts.
    for (const auto& [finger, picked] : m_pickedItems)
        if (picked.get() == &item) return;
    removeCatchingGameItemFromScene(item);
}

bool CatchingGameView::onTouchBegan(Touch& touch, const TouchEvent&) {
    if (m_tutorial && m_okButton->isTouched(touch)) return true;
    auto* item = static_cast<CatchingGameItemView*>(takeItemAt(touch));
    // The cast holds because readItem creates only bombs and hotdogs, both derived from
    // CatchingGameItemView.
    if (item) m_pickedItems[touch.id()] = item;
    return item;
}

void CatchingGameView::onTouchEnded(Touch& touch, const TouchEvent&) {
    if (m_tutorial && m_okButton->isTouched(touch)) buttonPressedOk();
    const auto picked = m_pickedItems.extract(touch.id());
    if (!picked || game().levelHasEnded()) return;
    CatchingGameItemView& item = *picked.mapped();
    // Scoring comes before the animation: a winning hit calls pauseGame, which stops the sprites
    // of the flying items and would stop this one's animation as well.
    score(item);
    item.runPlayerHitAnimation(*this, scope(),
                               call([this, &item] { removeCatchingGameItemFromScene(item); }));
}

void CatchingGameView::pauseGame() {
    for (const auto& item : m_flyingItems) item->sprite->stopAllActions();
    // The clock shows zero even when the goal was reached before the time ran out.
    m_clock.show(0);
}

}  // namespace CatchingGame
