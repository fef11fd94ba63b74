#pragma once

#include "Displays.h"
#include "Rules.h"

namespace catching {

using arcade::Outlet;
using VodiradOdov::QzBaseSprite;

// A ball or a bomb. Only its root node is shown.
class Item : public stage::Node, public arcade::SceneRoot {
public:
    ~Item() override;
    Outlet<> rootNode{*this, "m_rootNode"};
    Outlet<QzBaseSprite> sprite{*this, "m_itemSprite"};
    bool isBomb = false;
};

// The view's part in both games: clock, bar, the items in the air, and the first catch of level 1, which is
// guided and doesn't count.
class Playfield : public arcade::ViewOf<Rules> {
public:
    ~Playfield() override;
    const Model& model() const { return game().model(); }
    // On a place in points of the game's own page; without one it stays where its scene file has it.
    void addOpponent(stage::Node* root, std::optional<stage::Point> place);
    stage::Point drawPlaceAfterSuccess() const;     // in the world, for a ball that was caught
    virtual Item* readItem(bool isBomb) const = 0;  // null when its scene file is of no use
    void startLevelTimer() { m_clock.start(scope()); }
    virtual void pauseGame() = 0;

protected:
    void setUpDisplays(arcade::LevelClock::Face face);
    // Each step is "Three", "Two", "One" or "Go". Then the level starts.
    void countToStart(std::initializer_list<const char*> steps);
    void playSound(const char* key) const { scope().playEffect(game().model().resource(key)); }

    struct Flight {
        stage::Node* parent;
        stage::Point from;  // in the world
        double seconds;
        stage::Point startScale, endScale;
    };
    double drawFlightSeconds() const;
    void launch(Item& item, const Flight& flight);
    virtual void onItemLanded(Item& item) = 0;  // never the tutorial's, which waits in the middle

    Item* takeItemAt(const stage::Touch& touch);  // the oldest, once; none after the level's end
    void score(const Item& item);                 // or, in the tutorial, take the hints away
    void removeCatchingGameItemFromScene(Item& item);
    virtual void endTutorial();

    std::vector<stage::Ptr<Item>> m_flyingItems;  // the oldest first
    arcade::LevelClock m_clock;
    bool m_tutorial = false;

private:
    stage::Point drawLanding() const;
    void showTutorialAnimation();

    Outlet<> m_opponentNode{*this, "m_opponentNode"}, m_fireworks{*this, "m_fireworks"};
    Outlet<stage::Sprite> m_timerFrame{*this, "m_timerFrame"}, m_countToStart{*this, "m_countToStart"};
    Outlet<stage::Sprite> m_pointingHand{*this, "m_pointingHand"}, m_tapToHit{*this, "m_tapToHit"};
    Outlet<> m_progressBarPlaceholder{*this, "m_progressBarPlaceholder"};
    Outlet<> m_progressBarParticlesHolder{*this, "m_progressBarParticlesHolder"};
    Outlet<> m_iconStart{*this, "m_startPointProgressBarPlayer"},
        m_iconEnd{*this, "m_endPointProgressBarPlayer"};
    Outlet<stage::Sprite> m_progressBarIcon{*this, "m_progressBarIcon"};
    arcade::GoalBar m_bar;
};

}  // namespace catching
