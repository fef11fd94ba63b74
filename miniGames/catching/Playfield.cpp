#include "Playfield.h"

#include <algorithm>

#include "GameMoves.h"
#include "qzLog.h"

namespace catching {

using namespace arcade;
using namespace stage;

Item::~Item() { qzPrint("CatchingGameItemView::inside destructor"); }

Playfield::~Playfield() { qzPrint("CatchingGameView::inside destructor"); }

void Playfield::setUpDisplays(LevelClock::Face face) {
    const Model& model = game().model();
    face.frame = m_timerFrame;
    face.alarmPicture = model.resource("timerAlarmOn");
    face.alarmSound = model.resource("alarmSound");
    m_clock.setUp(std::move(face), model.levelTime);
    m_bar.setUp(m_progressBarPlaceholder, model.resource("progressBarImage"), GoalBar::upwards);
    m_bar.carry(m_progressBarIcon, m_iconStart, m_iconEnd);
    m_tutorial = model.level.number == 1;
}

void Playfield::countToStart(std::initializer_list<const char*> names) {
    std::vector<CountDownStep> steps;
    for (const std::string name : names)
        steps.push_back({game().model().resource("countToStart" + name + "Image"),
                         game().model().resource("countToStart" + name + "Sound")});
    countDown(m_countToStart, steps, scope(), [this] {
        if (m_tutorial) endTutorial();
        game().startLevel();
    });
}

// --- Items

double Playfield::drawFlightSeconds() const {
    return getRandomFloatInRange(game().model().flightSeconds.min, game().model().flightSeconds.max);
}

void Playfield::launch(Item& item, const Flight& flight) {
    qzPrint("CatchingGameView:: creating Flying item");
    const Model& model = game().model();
    const Point target =
        m_tutorial
            ? percentageToLocation({50, 50})
            : Point{float(getRandomIntInRange(model.targetOriginX, model.targetOriginX + model.targetWidth)),
                    -100};
    m_flyingItems.emplace_back(&item);
    flight.parent->addChild(item.rootNode);
    item.sprite->setPosition(positionAt(item.sprite, flight.from));
    item.sprite->bringToBack();
    item.sprite->setScale(flight.startScale.x, flight.startScale.y);
    play(item.sprite,
         together(ScaleTo::create(flight.seconds, flight.endScale.x, flight.endScale.y),
                  JumpTo::create(flight.seconds, positionAt(item.sprite, target), float(model.jumpHeight))),
         call([this, &item] {
             qzPrint("CatchingGameView:: onShotReachedTarget");
             m_tutorial ? showTutorialAnimation() : onItemLanded(item);
         }));
}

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
    item.isBomb ? game().onBombHit() : game().onBallHit();
    const Model& model = game().model();
    flyParticles(model.resource(item.isBomb ? "progressBarParticlesBomb" : "progressBarParticlesItem"),
                 m_progressBarParticlesHolder, worldPosition(item.sprite), m_progressBarIcon);
    const float percent = percentOfGoal(game().getBallsHit(), model.levelGoal);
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
    m_tutorial = false;
    burst(game().model().resource("tutorialFireworks2"), m_fireworks);
    burst(game().model().resource("tutorialFireworks1"), m_timerFrame);
    playSound("fireworksSound");
    playSound("tutorialEndSound");
}

}  // namespace catching
