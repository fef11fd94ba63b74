/*
 * Animates the figure and its cannon: blinking eyes, a steady wobble and a burst for a shot.
 * setResources must run before startAnimations and pauseGame, since both use the eye sprite it
 * creates. The idle loops go on until pauseGame, while a shot's animation ends by itself.
 */
#include "HotDogCatchingGameOpponentView.h"

#include "GameMoves.h"
#include "Playfield.h"
#include "Random.h"
#include "qzLog.h"

namespace CatchingGame {

using namespace arcade;
using namespace stage;

namespace {
void wobble(Node* node, float degrees, float scale) {
    // The turns add up to zero (for 1 degree: 1, -2, 1), so repeating them doesn't let the node
    // drift. Both halves last 0.6 seconds and stay in step.
    playForever(node, together(inTurn(RotateBy::create(0.2, degrees), RotateBy::create(0.2, -2 * degrees),
                                      RotateBy::create(0.2, degrees)),
                               inTurn(ScaleTo::create(0.3, scale), ScaleTo::create(0.3, 1))));
}
}  // namespace

HotDogCatchingGameOpponentView::~HotDogCatchingGameOpponentView() {
    qzPrint("CatchingGameView::inside destructor");
}

void HotDogCatchingGameOpponentView::setResources(const Texts& images) {
    const auto fill = [](Node* holder, const std::string& image) {
        // Emptying the holder first means that a second call replaces the pictures instead of
        // stacking them.
        holder->removeAllChildren();
        return addPicture(holder, image);
    };
    m_eyesOpened = textFor(images, "eyesOpened");
    m_eyesClosed = textFor(images, "eyesClosed");
    fill(m_bodyPlaceHolder, textFor(images, "body"));
    fill(m_headPlaceHolder, textFor(images, "head"));
    m_eyes = fill(m_eyesPlaceHolder, m_eyesOpened);
}

void HotDogCatchingGameOpponentView::startAnimations() {
    // A round lasts 0.6 seconds. When the draw isn't zero the eyes close for its first 0.2
    // seconds; otherwise they stay open.
    playForever(m_eyes.get(), call([this] {
                    if (Random::below(2)) showPicture(m_eyes.get(), m_eyesClosed);
                }),
                delay(0.2), call([this] { showPicture(m_eyes.get(), m_eyesOpened); }), delay(0.4));
    wobble(m_cannonHose, 0.2f, 1.01f);
    wobble(m_cannonPot, 1, 1.03f);
}

void HotDogCatchingGameOpponentView::addShotAnimation(const std::string& particleFile) {
    // The instant fade-in undoes the fade-out of the shot before, without which the explosion
    // would stay invisible from the second shot on.
    play(m_explosion, ScaleTo::create(0, 0), FadeIn::create(0), ScaleTo::create(0.15, 1),
         FadeOut::create(0.5));
    play(m_cannon, Ease::create(ScaleTo::create(0.3, 1.02f), Ease::backOut),
         Ease::create(ScaleTo::create(0.3, 1), Ease::backIn));
    burst(particleFile, m_cannonPositionNode);
}

void HotDogCatchingGameOpponentView::pauseGame() {
    m_eyes->stopAllActions();
    // The loop may have been stopped with the eyes closed, so they are opened again.
    showPicture(m_eyes.get(), m_eyesOpened);
    m_cannonPot->stopAllActions();
    m_cannonHose->stopAllActions();
}

Point HotDogCatchingGameOpponentView::getCannonPosition() const {
    return worldPosition(m_cannonPositionNode);
}

}  // namespace CatchingGame
