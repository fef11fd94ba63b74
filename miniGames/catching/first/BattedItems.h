/*
 * Gives the first game's ball and bomb their own reaction to a catch behind one common call. The
 * base class supplies the bat and its moves, and the two kinds combine them with their own
 * effects.
 */
#pragma once

#include "Playfield.h"

namespace CatchingGame {

using arcade::Outlet;

// An item at which a bat swings when it is caught.
class CatchingGameItemView : public catching::Item {
public:
    // An implementation has to run the completion once, as its last step: it removes the item, and
    // nothing else does so after a catch.
    virtual void runPlayerHitAnimation(const catching::Playfield& field, WUX::GameScope& scope,
                                       stage::Action* completion) = 0;

protected:
    stage::Action* placeBat() const;
    static stage::Action* swing();

    Outlet<stage::Sprite> m_bat{*this, "m_bat"};
    Outlet<> m_batPlaceHolder{*this, "m_batPlaceHolder"};
};

// The ball: it is squashed, and flies off.
class CatchingGameHotdogView : public CatchingGameItemView {
    void runPlayerHitAnimation(const catching::Playfield&, WUX::GameScope&,
                               stage::Action* completion) override;

    Outlet<> m_batParticles{*this, "m_batParticles"};
};

class CatchingGameBombView : public CatchingGameItemView {
public:
    // Playfield::score reads this flag to choose between a hit and a penalty.
    CatchingGameBombView() { isBomb = true; }

private:
    void runPlayerHitAnimation(const catching::Playfield&, WUX::GameScope&,
                               stage::Action* completion) override;

    Outlet<stage::Sprite> m_explosion{*this, "m_explosion"};
};

}  // namespace CatchingGame
