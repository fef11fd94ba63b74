/*
 * Carries an item through its life in the view: launch puts it in m_flyingItems and sends it along
 * an arc, takeItemAt gives it to a touch, score passes the catch to the rules and shows the
 * result, and removeCatchingGameItemFromScene drops it. The game-specific views decide when these
 * steps happen and what a landing means. While m_tutorial is set, the item stops in the middle of
 * the page under blinking hints, its catch doesn't count, and its removal ends the tutorial.
 */
#include "Playfield.h"

#include <algorithm>
#include <cmath>

#include "GameMoves.h"
#include "qzLog.h"

namespace catching {

using namespace arcade;
using namespace stage;

Item::~Item() { qzPrint("CatchingGameItemView::inside destructor"); }

Playfield::~Playfield() { qzPrint("CatchingGameView::inside destructor"); }

void Playfield::setUpDisplays(LevelClock::Face face) {
    face.frame = m_timerFrame;
    face.alarmPicture = model().resource("timerAlarmOn");
    face.alarmSound = model().resource("alarmSound");
    m_clock.setUp(std::move(face), model().levelTime);
    m_bar.setUp(m_progressBarPlaceholder, model().resource("progressBarImage"), GoalBar::upwards);
    m_bar.carry(m_progressBarIcon, m_iconStart, m_iconEnd);
    // m_tutorial gets its value here, so code that branches on it has to run after setUpDisplays.
    m_tutorial = model().level.number == 1;
}

void Playfield::countToStart(std::initializer_list<const char*> names) {
    std::vector<CountDownStep> steps;
    // "Three" looks up "countToStartThreeImage" and "countToStartThreeSound" in the model's
    // resources.
    for (const std::string name : names)
        steps.push_back({model().resource("countToStart" + name + "Image"),
                         model().resource("countToStart" + name + "Sound")});
    // A tutorial still open when the count is over is closed before the level starts, or the first
    // real catch would not be counted.
    countDown(m_countToStart, steps, scope(), [this] {
        if (m_tutorial) endTutorial();
        game().startLevel();
    });
}

void Playfield::addOpponent(Node* root, std::optional<Point> place) {
    m_opponentNode->addChild(root);
    if (place) root->setPosition(positionAt(root, toWorld({std::trunc(place->x), std::trunc(place->y)})));
}

// --- Items

double Playfield::drawFlightSeconds() const {
    return getRandomFloatInRange(model().flightSeconds.min, model().flightSeconds.max);
}

Point Playfield::drawPlaceAfterSuccess() const {
    return toWorld(pagePoint(getRandomPointInRect(model().ballAfterSuccessTargetArea)));
}

// Below the book's page, which may end below the game's own.
Point Playfield::drawLanding() const {
    // Origin and width are percentages: on a page 1000 points wide, 20 and 50 give a left edge of
    // 200 and a landing x between 200 and 700.
    const int left = int(pagePoint({float(model().targetOriginX), 0}).x);
    const int width = int(pagePoint({float(model().targetWidth), 0}).x);
    return toWorld({float(getRandomIntInRange(left, left + width)), toNode(Point{}).y - 100});
}

void Playfield::launch(Item& item, const Flight& flight) {
    qzPrint("CatchingGameView:: creating Flying item");
    const Point target = m_tutorial ? toWorld(pagePoint({50, 50})) : drawLanding();
    // The list holds the item while it flies, because only its root node is added to the scene;
    // the callback below keeps a bare reference to it.
    m_flyingItems.emplace_back(&item);
    flight.parent->addChild(item.rootNode);
    item.sprite->setPosition(positionAt(item.sprite, flight.from));
    item.sprite->bringToBack();
    item.sprite->setScale(flight.startScale.x, flight.startScale.y);
    // The landing callback is the last step of the sprite's own sequence, so stopAllActions on the
    // sprite cancels the landing as well.
    play(item.sprite,
         together(ScaleTo::create(flight.seconds, flight.endScale.x, flight.endScale.y),
                  JumpTo::create(flight.seconds, positionAt(item.sprite, target), float(model().jumpHeight))),
         call([this, &item] {
             qzPrint("CatchingGameView:: onShotReachedTarget");
             m_tutorial ? showTutorialAnimation() : onItemLanded(item);
         }));
}

// A taken item stays in m_flyingItems, with its sprite disabled, until it is removed from the
// scene.
Item* Playfield::takeItemAt(const Touch& touch) {
    const auto item =
        std::ranges::find_if(m_flyingItems, [&](const auto& each) { return each->sprite->isTouched(touch); });
    if (game().levelHasEnded() || item == m_flyingItems.end()) return nullptr;
    (*item)->sprite->setEnabled(false);
    return item->get();
}

void Playfield::score(const Item& item) {
    if (m_tutorial) {
        for (Node* hint : std::initializer_list<Node*>{m_pointingHand, m_tapToHit})
            play(hint, FadeOut::create(0.5), RemoveSelf::create());
        return;
    }
    // The rules count first, because the percentage below is read from their new total. A ball
    // that reaches the goal ends the level inside this call.
    item.isBomb ? game().onBombHit() : game().onBallHit();
    flyParticles(model().resource(item.isBomb ? "progressBarParticlesBomb" : "progressBarParticlesItem"),
                 m_progressBarParticlesHolder, worldPosition(item.sprite), m_progressBarIcon);
    const float percent = percentOfGoal(game().getBallsHit(), model().levelGoal);
    // A bomb when no hits are left to lose doesn't change the percentage, so it makes no sound.
    if (percent != m_bar.percent())
        playSound(percent > m_bar.percent() ? "winningScoreSound" : "loosingScoreSound");
    m_bar.fillTo(percent);
}

void Playfield::removeCatchingGameItemFromScene(Item& item) {
    qzPrint("CatchingGameView:: removeCatchingGameItemFromScene");
    releaseLater(Ptr(&item));  // this is called from its own actions and timelines
    item.rootNode->removeFromParent();
    item.removeFromParent();
    std::erase(m_flyingItems, &item);
    if (m_tutorial) endTutorial();
}

// --- The tutorial

void Playfield::showTutorialAnimation() {
    m_tapToHit->setVisible(true);
    m_pointingHand->setVisible(true);
    playForever(m_tapToHit, ScaleTo::create(0.2, 0.8f), ScaleTo::create(0.2, 1));
    playForever(m_pointingHand, FadeOut::create(0.5), FadeIn::create(0.5));
}

void Playfield::endTutorial() {
    // Cleared first, so that whatever an override or a later catch does already sees normal play.
    m_tutorial = false;
    burst(model().resource("tutorialFireworks2"), m_fireworks);
    burst(model().resource("tutorialFireworks1"), m_timerFrame);
    playSound("fireworksSound");
    playSound("tutorialEndSound");
}

}  // namespace catching
