#pragma once

#include "CatchingGameModelV2.h"
#include "Playfield.h"

namespace CatchingGameV2 {

using arcade::mayLack;
using arcade::Outlet;

// Its timelines are "automatic" (again and again), "flying", "hitScreen", "playerHit" and "hitBG".
class CatchingGameItemView : public catching::Item {
public:
    Outlet<> hitParticles{*this, "m_hitParticles"}, playerPlaceHolder{*this, "m_playerPlaceHolder"};
    stage::Point startScale;
};

// The playfield that starts by itself. A finger catches when it comes down. Its own timelines are "automatic"
// and, for a ball that has flown back, "hitBG".
class CatchingGameView : public catching::Playfield {
public:
    bool hasTimer() const { return m_digitalTimer || m_digitalTimerBM; }
    // The scale is that of the opponent who shoots.
    void createFlyingItem(bool isBomb, stage::Point cannon, stage::Point scale);
    CatchingGameItemView* readItem(bool isBomb) const override;
    void pauseGame() override;

private:
    const CatchingGameModel& model() const { return static_cast<const CatchingGameModel&>(game().model()); }
    void onFirstEntry() override;
    void startLevelCountDown() { countToStart({"Three", "Two", "One", "Go"}); }
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;
    void runPlayerHitAnimation(CatchingGameItemView& item);
    void onItemHitBackground(CatchingGameItemView& item);
    void onItemLanded(catching::Item& item) override { removeAfter("hitScreen", item); }
    void removeAfter(const char* timeline, catching::Item& item);

    Outlet<> m_itemsSpawnNode{*this, "m_itemsSpawnNode"}, m_afterHitBGNode{*this, "m_afterHitBGNode"};
    Outlet<stage::TextNode> m_digitalTimer{*this, "m_digitalTimer", mayLack};
    Outlet<stage::TextNode> m_digitalTimerBM{*this, "m_digitalTimerBM", mayLack};
    Outlet<stage::TextNode> m_levelLabels[2]{{*this, "m_levelLabel", mayLack},
                                             {*this, "m_levelLabelBM", mayLack}};
};

}  // namespace CatchingGameV2
