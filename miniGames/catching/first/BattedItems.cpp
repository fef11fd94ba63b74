/*
 * Plays what happens to an item once it is caught. Both kinds stop the flight, then run separate
 * timelines on the bat and on the sprite. The bat's timeline carries the completion, which removes
 * the item, so it must not finish before the others.
 */
#include "BattedItems.h"

#include "GameMoves.h"

namespace CatchingGame {

using namespace arcade;
using namespace stage;

// Size and place are read when the action is built, not when it runs, so callers stop the sprite's
// flight first. A sprite at scale 1 gets a bat at 0.5.
Action* CatchingGameItemView::placeBat() const {
    return inTurn(ScaleTo::create(0, sprite->scale() / 2),
                  Place::create(positionAt(m_bat, worldPosition(m_batPlaceHolder))));
}

Action* CatchingGameItemView::swing() {
    return Ease::create(RotateBy::create(0.25, 20), Ease::elasticOut, 0.3);
}

void CatchingGameHotdogView::runPlayerHitAnimation(const catching::Playfield& field, WUX::GameScope& scope,
                                                   Action* completion) {
    scope.playEffect("miniGames/catching/sounds/hiting_hot_dog.mp3");
    // This also cancels the landing callback at the end of the flight, leaving the removal to the
    // completion.
    sprite->stopAllActions();
    showPicture(sprite, "miniGames/catching/images/flyingHotdog_squashed.png");
    const Point destination = positionAt(sprite, field.drawPlaceAfterSuccess());
    const auto sparks = [this, file = field.model().resource("cannonShotPlist")] {
        burst(file, m_batParticles);
    };
    // The bat takes 0.25 + 0.1 + 0.65 = 1 second before the completion, while the sprite is done
    // after 0.6. The turn by -20 undoes the swing while the bat is still visible.
    play(m_bat, placeBat(), Show::create(), call(sparks), swing(), delay(0.1), RotateBy::create(0, -20),
         Hide::create(), delay(0.65), completion);
    play(sprite, delay(0.1),
         together(ScaleTo::create(0.5, field.model().ballStartScale), MoveTo::create(0.5, destination)));
    // The fade fills the last 0.25 seconds of the move, from 0.35 to 0.6.
    play(sprite, delay(0.35), FadeOut::create(0.25));
}

void CatchingGameBombView::runPlayerHitAnimation(const catching::Playfield&, WUX::GameScope& scope,
                                                 Action* completion) {
    scope.playEffect("miniGames/catching/sounds/bomb_explode.mp3");
    sprite->stopAllActions();
    // Here the completion comes after 0.1 + 0.25 + 0.25 = 0.6 seconds, just as the sprite's growth
    // and fade end; a longer sprite animation needs a longer delay here.
    play(m_bat, placeBat(), delay(0.1), Show::create(), swing(), RotateBy::create(0, -20), Hide::create(),
         delay(0.25), completion);
    play(sprite, delay(0.1), together(ScaleTo::create(0.5, 3.5), FadeOut::create(0.5)));
    play(m_explosion, delay(0.1), Show::create());
}

}  // namespace CatchingGame
