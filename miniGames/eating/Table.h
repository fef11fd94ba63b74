/*
 * Splits the table between what both contests share and what each adds. Carrying the item, running
 * the clock and moving the icons are done here; a subclass supplies getReady and
 * updateProgressBar, and may use the empty hooks for more. touchFood is there for a subclass to
 * call when a finger comes down, while moves and releases are handled here. m_state ties the parts
 * together.
 */
#pragma once

#include "Contest.h"
#include "Displays.h"

namespace eating {

using arcade::Outlet;
using arcade::QzBaseSprite;

// What both contests show: the piles, the plate with the child's item, the clock, the bars and the hints of
// the first level. The scene file keeps piles, plate and marks as children of its root.
class Table : public arcade::ViewOf<Contest> {
public:
    // Touches count only in the two learning states and in playing. learningToDrag turns into
    // learningToBite once an item lies on the plate.
    enum State { waiting, learningToDrag, learningToBite, gettingReady, playing, finished };
    State getGameState() const { return m_state; }

    virtual void getReady() = 0;  // leads to `countToStart`
    void startTheTimer();
    // The count is the side's total so far, not what was just added.
    virtual void updateProgressBar(PlayerType side, int count) = 0;
    void updateItemImage(const std::string& image);
    void finishedItem();
    void destroyItem();
    // An override has to set this state too, or call this one, since it is what makes takesTouches
    // answer false.
    virtual void levelFinished() { m_state = finished; }

protected:
    struct Track {
        Outlet<stage::Sprite> icon;
        Outlet<> start, end;
        arcade::GoalBar bar = {};
        // From a start at (10, 5) to an end at (110, 5) the way is (100, 0), so a share of 0.3
        // puts the icon at (40, 5).
        stage::Point way() const { return end->position() - start->position(); }
    };

    const Model& model() const { return game().model(); }
    void layTable(bool showsMinutes);
    void setUpBars(stage::Node* ofPlayer, stage::Node* ofOpponent, arcade::GoalBar::Direction direction);
    float shareOfBar(int count) const;  // may exceed 1
    void advance(PlayerType side, stage::Point way, float share);
    void tutorialShowHand();
    void countToStart(std::initializer_list<const char*> steps, double wait);

    bool takesTouches() const {
        return m_state == learningToDrag || m_state == learningToBite || m_state == playing;
    }
    // fullHands means that the pile was touched while an item was still out; nothing has changed
    // then.
    enum Touched { nothing, fullHands, pile, item };
    Touched touchFood(const stage::Touch& touch);  // takes an item, or bites it
    virtual void onItemCreated(QzBaseSprite&) {}
    virtual void onItemPlaced() {}
    virtual void onTick(int /*secondsLeft*/) {}

    State m_state = waiting;
    Outlet<QzBaseSprite> m_playerEmptyPlate{*this, "m_playerEmptyPlate"};
    Outlet<stage::Sprite> m_timerFrame{*this, "m_timerFrame"};
    // Indexed by PlayerType, so the player's nodes must come first.
    Track m_tracks[2]{{{*this, "m_progressBarIconPlayer"},
                       {*this, "m_startPointProgressBarPlayer"},
                       {*this, "m_endPointProgressBarPlayer"}},
                      {{*this, "m_progressBarIconOpponent"},
                       {*this, "m_startPointProgressBarOpponent"},
                       {*this, "m_endPointProgressBarOpponent"}}};

private:
    void createNewItem();
    bool isCarriedBy(const stage::Touch& touch) const;
    void tapToEat();
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent&) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent&) override;

    Outlet<QzBaseSprite> m_playerStack{*this, "m_playerStack"};
    Outlet<> m_opponentStack{*this, "m_opponentStack"}, m_stacksStartingPoint{*this, "m_stacksStartingPoint"};
    Outlet<> m_tutorialHand{*this, "m_tutorialHand"}, m_tapToEatText{*this, "m_tapToEatText"};
    Outlet<> m_progressBarParticlesHolder{*this, "m_progressBarParticlesHolder"};
    Outlet<stage::TextNode> m_levelLabel{*this, "m_levelLabel"}, m_digitalTimer{*this, "m_digitalTimer"};
    Outlet<stage::Sprite> m_countToStart{*this, "m_countToStart"};
    arcade::LevelClock m_clock;
    // Null when no item is out, which is what allows the pile to give a new one.
    stage::Ptr<QzBaseSprite> m_item;
    int m_itemsFinger = 0;  // that has taken it from the pile
    bool m_itemIsPlaced = false;
};

}  // namespace eating
