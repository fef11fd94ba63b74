/*
 * Throws the items, catches them under a finger and plays out what becomes of each.
 * createFlyingItem reads an item's scene and launches it; a touch takes it out of play, scores it
 * and runs the hit animation. A bomb, or any item when the model asks for fading, is then removed,
 * while another ball flies back to the background first. Each of these endings goes through
 * removeAfter.
 */
#include "CatchingGameViewV2.h"

#include "GameMoves.h"

namespace CatchingGameV2 {

using namespace arcade;
using namespace stage;

void CatchingGameView::onFirstEntry() {
    setUpDisplays({.labels = {m_digitalTimer, m_digitalTimerBM}, .showsMinutes = false, .pulses = true});
    // The scene's own text is the prefix: a label that reads "Level " becomes "Level 3" on level
    // 3.
    for (TextNode* label : m_levelLabels)
        if (label) label->setText(label->text() + std::to_string(model().level.number));
    loopTimeline("automatic");
    // In the tutorial the count-down waits until two seconds after a catch.
    if (!m_tutorial) startLevelCountDown();
}

CatchingGameItemView* CatchingGameView::readItem(bool isBomb) const {
    auto* item = readScene<CatchingGameItemView>(isBomb ? model().bombSceneFile : model().ballSceneFile,
                                                 "CatchingGameItemView");
    if (!item) return nullptr;
    item->isBomb = isBomb;
    item->timelines().setRootNode(item->rootNode);
    return item;
}

void CatchingGameView::createFlyingItem(bool isBomb, Point cannon, Point scale) {
    // A wind-up may end after the level has; its item is then not made.
    CatchingGameItemView* item = game().levelHasEnded() ? nullptr : readItem(isBomb);
    if (!item) return;
    // Kept for the flight back. An opponent scale of 0.5 and a ball start scale of 0.4 give 0.2.
    item->startScale = scale * model().ballStartScale;
    launch(*item, {m_itemsSpawnNode, cannon, m_tutorial ? 1.5 : drawFlightSeconds(), item->startScale,
                   scale * model().ballEndScale});
    item->loopTimeline("automatic");
    item->runTimeline("flying");
}

bool CatchingGameView::onTouchBegan(Touch& touch, const TouchEvent&) {
    auto* item = static_cast<CatchingGameItemView*>(takeItemAt(touch));
    if (!item) return false;
    if (m_tutorial) scope().after(2, [this] { startLevelCountDown(); });
    score(*item);
    runPlayerHitAnimation(*item);
    return true;
}

void CatchingGameView::runPlayerHitAnimation(CatchingGameItemView& item) {
    playSound(item.isBomb ? "bombHitSound" : "hitSound");
    burst(model().resource("playerHitPlist"), item.hitParticles);
    // Ends the flight where the item was caught; otherwise it would go on moving under the hit
    // animation.
    item.sprite->stopAllActions();
    item.playerPlaceHolder->setPosition(item.sprite->position());
    if (model().scalePlayerHitAnimation)
        item.playerPlaceHolder->setScale(item.sprite->scaleX(), item.sprite->scaleY());
    if (item.isBomb || model().fadeAfterSuccess) return removeAfter("playerHit", item);

    item.runTimeline("playerHit");
    showPicture(item.sprite, model().resource("itemAfterHit"));
    const Point destination = drawPlaceAfterSuccess();
    // The ball reaches the background 0.6 seconds after the catch: 0.1 of waiting, then 0.5 of
    // moving and scaling side by side.
    play(item.sprite, delay(0.1),
         together(ScaleTo::create(0.5, item.startScale.x, item.startScale.y),
                  MoveTo::create(0.5, positionAt(item.sprite, destination))),
         call([this, &item] { onItemHitBackground(item); }));
}

void CatchingGameView::onItemHitBackground(CatchingGameItemView& item) {
    runTimeline("hitBG");
    m_afterHitBGNode->addChild(&item);
    removeAfter("hitBG", item);
}

void CatchingGameView::removeAfter(const char* timeline, catching::Item& item) {
    // The callback holds a plain reference, so the item must live until its timeline has ended.
    item.runTimeline(timeline, [this, &item] { removeCatchingGameItemFromScene(item); });
}

// The flights go on, unseen.
void CatchingGameView::pauseGame() {
    stopLooping();
    for (const auto& item : m_flyingItems) {
        item->stopLooping();
        item->sprite->run(FadeOut::create(0.25));
    }
    // Without this the display would stand at 1 after the game has stopped.
    if (m_clock.secondsLeft() == 1) m_clock.show(0);
}

}  // namespace CatchingGameV2
