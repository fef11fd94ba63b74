/*
 * Shows the stand and passes the player's taps on to the game. onFirstEntry fills the scene from
 * the game's model and opens the start popup; a tap on the go button then starts the clock shown
 * here and the rules of the level together. Payments come back through updateMoney, whose flight
 * and bar filling end in the game's check of the goal, so a win by money waits for the animation.
 */
#include "GenericServingView.h"

#include "GameMoves.h"
#include "qzLog.h"

namespace VodiradOdov {

using namespace arcade;
using namespace stage;

GenericServingView::~GenericServingView() { qzPrint("GenericServingView::inside destructor"); }

void GenericServingView::onFirstEntry() {
    const GenericServingModel& model = game().model();
    if (!model.debug && m_debugLayer) m_debugLayer->removeFromParent();
    m_currentLevel->setText(std::to_string(model.level.number));
    m_levelLabelPopup->setText(m_currentLevel->text());
    addPicture(m_backgroundPlaceHolder, model.backgroundImage);
    m_bar.setUp(m_progressBarPlaceHolder, "miniGames/serving/images/UI/bar_full.png", GoalBar::rightwards);
    m_clock.setUp({.labels = {m_digitalTimer},
                   .frame = m_timerFrame,
                   .alarmPicture = "miniGames/serving/images/UI/timer_alarm.png",
                   .alarmSound = "miniGames/serving/sounds/clock_1_sec.mp3"},
                  model.levelTime);
    m_startPopup->setVisible(true);
    m_startPopup->run(ScaleTo::create(0.5, 1));
}

bool GenericServingView::onTouchBegan(Touch& touch, const TouchEvent&) {
    const auto isOn = [&](const TextNode* label) {
        return game().model().debug && label && label->contains(touch.location());
    };
    // If a touch lies on both debug labels, losing prevails.
    if (isOn(m_debugLoose) || isOn(m_debugWin))
        game().forceEnd(!isOn(m_debugLoose));
    else if (m_goButton->isTouched(touch) && !game().levelHasEnded())
        buttonPressedGo();
    else
        return false;
    return true;
}

void GenericServingView::buttonPressedGo() {
    // startLevel schedules the first customer and the level's end, so the button goes out of use
    // before it is called.
    m_goButton->setEnabled(false);
    scope().playEffect("miniGames/serving/sounds/general_button1.mp3");
    // The popup may still be growing during its first 0.5 seconds, which would work against the
    // shrinking.
    m_startPopup->stopAllActions();
    play(m_startPopup, ScaleTo::create(0.5, 0), call([this] { m_startPopup->removeAllChildren(); }));
    m_blockingView->setVisible(false);
    m_clock.start(scope());
    game().startLevel();
}

// Behind the others, whom it passes on its way in.
void GenericServingView::addCustomerViewAtLocation(Node* customer, int location) {
    m_places[location]->addChild(customer);
    bringNodeToBack(m_places[location]);
}

bool GenericServingView::isDroppedOverCustomer(const Node& dish, int location) const {
    const Node* place = m_places[location];
    // One point of the dish counts, not its whole outline. It is converted to the coordinates of
    // the place's parent, in which the bounding box is given.
    return place->boundingBox().contains(positionAt(place, worldPosition(&dish)));
}

void GenericServingView::updateMoney(int money, Point from) {
    qzPrint("Updating money, new amount is:%d", money);
    m_earned = money;
    // Reads m_earned on landing rather than the amount passed in, so a payment made during the
    // flight is in the total already.
    const auto arrive = [this] {
        addParticles("miniGames/serving/particles/hotDogSuccessCoins.plist", m_coin, {});
        qzPrint("GenericServingView::incrementProgressBar");
        m_bar.fillTo(percentOfGoal(m_earned, game().model().moneyGoal),
                     [this] { game().checkIfReachedGoal(); });
    };
    // The coin is reached after 0.5 + 0.3 = 0.8 seconds.
    play(m_money, Place::create(positionAt(m_money, from)), Show::create(), FadeIn::create(0.5),
         MoveTo::create(0.3, m_coin->position()), call(arrive), FadeOut::create(0.3), Hide::create());
}

}  // namespace VodiradOdov
