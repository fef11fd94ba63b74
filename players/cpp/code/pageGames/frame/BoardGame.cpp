/*
 * Builds the start button, background and close button of a board game, and runs the opening and
 * closing of its board. The buttons share a page variable: a touch is accepted at 0 and sets it to
 * 1, and the code in play must set it back to 0 on every path, or the buttons stay dead. Opening
 * clears what an earlier round left and loads the layer; closing fades it out, and a timer then
 * removes the level's objects and ends the game.
 */
#include "BoardGame.h"

#include "PostNotification.h"
#include "ShownLayers.h"
#include "StarsDialog.h"
#include "StartButtons.h"
#include "qzLog.h"

namespace {
constexpr const char* gameHasClosed = "2518";
}  // namespace

// --- At load time

BoardGame::Groups BoardGame::addStartButton(QzScene& scene, const Board& board, const QzObject& game,
                                            const CBaseStringList& images) {
    QzObject& button = CGamesHelper::addStartObject(scene, board.startLayer, game, images);
    button.parallelActionsGroup.setInt(5);
    // The variable is set to 1 as the first action, so a second touch during the opening or
    // closing fails the condition.
    const auto guarded = [&](GroupBuilder group) {
        return group.whenIs(board.variable, 0).then(setVariable(board.variable, "1"));
    };
    const GroupBuilder reset = group(button, "automatic");
    CGamesHelper::addAttentionAnimation(button, gameHasClosed);
    return {reset, guarded(group(button, "onTouchesBegan").orNotification(board.open)),
            guarded(notificationGroup(button, board.close))};
}

QzLayer& BoardGame::addBackground(QzScene& scene, const Board& board, const std::string& image,
                                  stage::Point place, stage::Point size, float seconds) {
    QzLayer& layer = CGamesHelper::addClosedLayer(scene, board.layer);
    QzObject& background = CGamesHelper::addPicture(layer, image, {place.x, place.y});
    background.scale.setFloat(0);
    group(background, "automatic").then(eased(scaleToFit(size.x, size.y, seconds), "easeInOut"));
    // The group it answers gets no actions here; it is there to keep touches from reaching the
    // page below.
    CGamesHelper::coverWindow(background);
    return layer;
}

QzObject& BoardGame::addCloseButton(QzLayer& layer, const Board& board, const std::string& image,
                                    const CBaseXYPos& place) {
    QzObject& button = CGamesHelper::addPicture(layer, image, {});
    button.basePosition = place;
    group(button, "automatic").then(delay(1)).then(fadeTo(255, 0.5f));
    // The button doesn't close anything itself: the guarded group on the start button hears this
    // notification, so repeated touches close the board once.
    group(button, "onTouchesBegan").then(notify(board.close));
    return button;
}

// --- In play

void BoardGame::refuse(const QzObject* game) {
    if (game) qzLog(6, "QZ", "The %s has no objects in its qzGroupOfObjectsIdList", game->getType().c_str());
    // The start button has already set the variable to 1, and no board will open that could set it
    // back.
    setMoving(false);
    postNotification(Notification::gameEnded);
}

bool BoardGame::openBoard(QzObject* button) {
    if (!board()) {
        qzLog(6, "QZ", "There is no game board layer !!!!");
        setMoving(false);
        return false;
    }
    if (OpenGame::isOn()) {  // two fingers have started two games
        setMoving(false);
        return false;
    }
    m_playing = true;
    m_rated = false;
    // A timer of an earlier closing may still be pending; it would clear and unload the board that
    // is being opened.
    scope.cancelTimers();
    scope.setMultiTouch(false);
    setMoving(true);
    stage::Random::reseed();
    OpenGame::begin(*this);
    CGamesHelper::stopActionsOf(button);
    CGamesHelper::stopAutoPageTurn(scene());
    // The layer goes off the screen and loses the objects of the last level before it is loaded
    // again.
    book().unloadLayer(board());
    removeSprites();
    book().loadLayer(m_board.layer);
    return true;
}

void BoardGame::removeSprites() const {
    if (QzLayer* shown = board()) CGamesHelper::removeSprites(*shown, m_board.fixedObjects);
}

void BoardGame::closeBoard(int stars) {
    // When no game is on, this sets the variable back to 0, which the close group had set to 1.
    // The exchange below makes a second call end here.
    setMoving(m_playing);
    if (!std::exchange(m_playing, false)) return;
    scope.cancelTimers();
    scope.stopEffects();
    scope.setMultiTouch(true);
    fadeInOutLayerByName(&scene(), m_board.layer, false, 0.5f);
    // Waits as long as the fade takes, so the objects don't vanish while they can still be seen.
    scope.after(0.5, [this] {
        removeSprites();
        postNotification(Notification::gameEnded);
        book().unloadLayer(m_board.layer);
        showReadAlong();
        setMoving(false);
    });
    // Set before the timer fires, so showReadAlong already knows whether the dialog is up. With 0
    // stars the dialog isn't asked for.
    m_rated = stars > 0 && CStarsDialogActionMgr::instance().show(stars);
}

void BoardGame::showReadAlong() {
    postNotification(gameHasClosed);
    // After a rating the game stays registered as open here; the notification has gone out all the
    // same.
    if (m_rated || !OpenGame::is(*this)) return;
    OpenGame::end();
    OpenGame::goOnReading();
}

void BoardGame::onEnd() {
    // The page is being left, so the objects go but their nodes remain visible.
    if (QzLayer* shown = board()) CGamesHelper::forgetSprites(*shown, m_board.fixedObjects);
    setMoving(false);
}
