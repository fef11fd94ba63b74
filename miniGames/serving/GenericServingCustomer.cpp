/*
 * Takes one customer through a visit: it walks in, loses patience mood by mood, is served and
 * leaves. The view only shows things and calls back when its actions are done, while the
 * controller decides what comes next. Its steps run on one timer, from arrival through waiting,
 * warning and change of mood, and round again. A completed order breaks this circle; otherwise it
 * ends when the last mood is over. Both ways meet in the controller's `onCustomerLeavingScene`,
 * which has the view removed and then tells the game that the place is free.
 */
#include "GenericServingCustomer.h"

#include "GameMoves.h"
#include "GenericServingViewController.h"
#include "qzLog.h"

namespace VodiradOdov {

using namespace arcade;
using namespace stage;

// --- The view

GenericServingCustomerView* GenericServingCustomerView::read() {
    qzPrint("GenericServingCustomerView::init");
    return readScene<GenericServingCustomerView>("miniGames/serving/VodiradOdovCustomer.zvbi",
                                                 "GenericServingCustomerView");
}

Point GenericServingCustomerView::getMoneyFromPosition() const { return worldPosition(m_money); }

void GenericServingCustomerView::createNewCustomer(const CustomerModel& type, const Request& request,
                                                   int location, Point from, Then arrived) {
    constexpr float slotWidth = 60;
    // Clears the holders, so that the new body and eyes don't lie on top of older pictures.
    m_eyesPlaceHolder->removeAllChildren();
    m_bodyNode->removeAllChildren();
    m_body = addPicture(m_bodyNode, type.normalImage);
    m_eyes = addPicture(m_eyesPlaceHolder, type.eyesOpened);
    for (const auto& [dishType, item] : request) {
        // Kept by dish type, so that `removeCustomerRequestItem` can find the picture again.
        m_dishes[dishType] = addPicture(m_requestItemsPlaceholder, item.image);
        // Position 2, for example, lies at x = 120.
        m_dishes[dishType]->setPosition(float(item.position) * slotWidth, 0);
    }
    m_customerNode->setPosition(from);
    m_customerNode->setScale(0.6f);
    // `arrived` comes after 1.5 + 0.2 + 0.7 = 2.4 seconds. The bubble opens as an action of its
    // own, so `arrived` doesn't wait for it.
    play(m_customerNode, MoveTo::create(1.5, {0, 0}), delay(0.2), ScaleTo::create(0.7, 1),
         call([this] { play(m_bubble, Show::create(), ScaleTo::create(0.3, 1)); }), call(std::move(arrived)));
    // Copies the location, because the trace runs long after this method has returned.
    const auto trace = [location] {
        qzPrint("GenericServingCustomerView:: customer at location %d , is blinking", location);
    };
    playForever(m_eyes.get(), delay(3), call(trace),
                FrameAnimation::create(std::vector{type.eyesClosed, type.eyesOpened}, 0.2));
}

void GenericServingCustomerView::warnBeforeChangingState() {
    // Four beats of 0.125 + 0.125 seconds last 1 second, just the time that the controller waits
    // before it changes the mood.
    m_customerNode->run(Repeat::create(inTurn(ScaleTo::create(0.125, 0.95f), ScaleTo::create(0.125, 1)), 4));
}

void GenericServingCustomerView::changeCustomerMood(int mood, const std::string& image) {
    showPicture(m_body.get(), image);
    // Moods 1 and 2 hide hearts 0 and 1. Mood 0 must not come here, as it would give index −1.
    m_hearts[mood - 1]->setVisible(false);
}

void GenericServingCustomerView::removeCustomerRequestItem(const std::string& dishType) {
    // The dish must still be in the map, since an empty node handle has no `mapped`. The entry
    // goes, but the picture stays in the tree, hidden.
    m_dishes.extract(dishType).mapped()->setVisible(false);
}

void GenericServingCustomerView::onCustomerRecievedOrder(const std::string& image) {
    showPicture(m_body.get(), image);
    // Ends a warning that may still be pulsing.
    m_customerNode->stopAllActions();
}

void GenericServingCustomerView::onCustomerLeavingScene(Then gone) {
    m_bubble->run(ScaleTo::create(0.3, 0));
    // The wait covers the 0.3 seconds before the fade and the 1 second of the fade itself, so the
    // node is hidden once its parts are gone.
    play(m_customerNode, delay(1.3), Hide::create(), call(std::move(gone)));
    for (Node* part : {m_body.get(), m_eyes.get()}) play(part, delay(0.3), FadeOut::create(1));
}

void GenericServingCustomerView::onPause() {
    // Stopped actions don't resume, so a waiting `arrived` or `gone` isn't called any more.
    m_customerNode->stopAllActions();
    m_body->stopAllActions();
    m_eyes->stopAllActions();
}

// --- The controller

GenericServingCustomerViewController::GenericServingCustomerViewController(
    GenericServingViewController& game, GenericServingCustomerView& view, int location,
    const Request& request, const CustomerModel& type, int patience)
    : m_game(game),
      m_view(&view),
      m_request(request),
      m_type(type),
      m_location(location),
      m_patience(patience),
      m_remaining(request) {
    qzPrint("GenericServingCustomerViewController::init");
    // Patience doesn't run during the walk: the first timer starts in `onCustomerEnterScene`.
    view.createNewCustomer(type, request, location, game.farLeft(), [this] { onCustomerEnterScene(); });
}

void GenericServingCustomerViewController::after(double seconds, Step step) {
    // There is one timer for all steps, so setting a new step drops the one that was waiting. That
    // is how a completed order stops the loss of patience. Short patience can make the time
    // negative, such as 0.2 * 2 - 1 = −0.6, which counts as 0.
    m_game.scope.cancel(m_timer);
    m_timer = m_game.scope.after(std::max(seconds, 0.0), [this, step] { (this->*step)(); });
}

void GenericServingCustomerViewController::onCustomerEnterScene() {
    qzPrint("GenericServingCustomerView::onCustomerArrivedAtPosition, location:%d", m_location);
    m_game.scope.playEffect("miniGames/serving/sounds/new_costumer_arrive.mp3");
    // Stays set until the customer leaves, also in the second after the last dish; by then
    // `m_remaining` is empty and nothing matches.
    m_acceptsDishes = true;
    stayInMood();
}

// The last second of each mood is the warning.
void GenericServingCustomerViewController::stayInMood() {
    // Indexed by mood; the shares add up to 1. A patience of 20 gives waits of 9, 3 and 5 seconds,
    // each with 1 second of warning: 10 + 4 + 6 = 20.
    constexpr double shareOfPatience[] = {0.5, 0.2, 0.3};
    after(shareOfPatience[m_mood] * m_patience - 1,
          &GenericServingCustomerViewController::warnBeforeChangingState);
}

void GenericServingCustomerViewController::warnBeforeChangingState() {
    qzPrint("GenericServingCustomerView::warnBeforeChangingState, location:%d", m_location);
    m_view->warnBeforeChangingState();
    after(1, &GenericServingCustomerViewController::changeState);
}

void GenericServingCustomerViewController::changeState() {
    // Returning here keeps mood 3 away from the hearts and from the shares in `stayInMood`, which
    // end at 2.
    if (++m_mood > 2) return onCustomerLeavingScene();
    qzPrint("GenericServingView::changing mood for customer at location :%d, new mood index is:%d",
            m_location, m_mood);
    m_view->changeCustomerMood(m_mood, m_mood == 1 ? m_type.angryImage : m_type.veryAngryImage);
    m_game.scope.playEffect("miniGames/serving/sounds/Losing_heart.mp3");
    stayInMood();
}

bool GenericServingCustomerViewController::isMatchCustomerRequest(const std::string& dishType,
                                                                  const Ingridients& ingridients) const {
    qzPrint("GenericServingCustomerViewController: checking if dish matches customer request");
    const auto wanted = m_remaining.find(dishType);
    // A dish that has been served is no longer in `m_remaining`, so a second one of its type is
    // turned down unless the ingredients are never compared.
    return wanted != m_remaining.end() && wanted->second.ingridients == ingridients;
}

void GenericServingCustomerViewController::handleCustomerAcceptedDish(const std::string& dishType) {
    qzPrint("dish matches request");
    qzPrint("Dish type: %s, dropped on customer at location: %d, checking if the order match the dish",
            dishType.c_str(), m_location);
    m_remaining.erase(dishType);
    m_view->removeCustomerRequestItem(dishType);
    if (!m_remaining.empty()) return;
    qzPrint("GenericServingCustomerView::onCustomerRecievedOrder, location:%d", m_location);
    m_game.scope.playEffect(m_type.thankYouSound);
    // Pays for the whole order, which `m_request` still holds while `m_remaining` has shrunk to
    // nothing. The mood at this moment goes into the payment.
    m_game.getPaidForRequest(m_request, m_mood, m_view->getMoneyFromPosition());
    // An empty name leaves the picture as it is, so a customer who has become angry doesn't turn
    // happy.
    m_view->onCustomerRecievedOrder(m_mood == 0 ? m_type.happyImage : "");
    // Replaces the pending warning or change of mood.
    after(1, &GenericServingCustomerViewController::onCustomerLeavingScene);
}

void GenericServingCustomerViewController::onCustomerLeavingScene() {
    qzPrint("GenericServingCustomerView::onCustomerLeavingScene, location:%d", m_location);
    m_game.scope.playEffect("miniGames/serving/sounds/costumer_leaving.mp3");
    m_acceptsDishes = false;
    m_view->onCustomerLeavingScene([this] {
        qzPrint("GenericServingCustomerView::removing customer");
        // The view goes first and the game is told last, so nothing here uses the controller after
        // that call.
        m_view->getRootNode()->removeFromParent();
        m_game.removeCustomerFromLocation(m_location);
    });
}

}  // namespace VodiradOdov
