#pragma once

#include <deque>

#include "Table.h"

namespace EatingContestGameV2 {

using arcade::Outlet;

struct Booster {
    enum Type { stopOpponent, doubleValue } type;
    int amount, minStartTime, maxStartTime, minDuration, maxDuration;
};

// The table with a round clock and a plate on which boosters are offered, one at a time. Its timelines are
// "automatic" (again and again) and, for "stopOpponent" and "doubleValue", the name with "Enter", "Exit" or
// "Taken" behind it.
class EatingContestView : public eating::Table {
public:
    stage::Node* getOpponentNode() const { return m_opponentNode; }
    void insertBoosterToQueue(const Booster& booster);
    bool currentItemIsDouble() const { return m_currentItemIsDouble; }

    std::function<void()> handleBoostersStopOpponent;

private:
    void onFirstEntry() override;
    void getReady() override;
    void updateProgressBar(eating::PlayerType side, int count) override {
        advance(side, m_tracks[side].way(), shareOfBar(count));
    }
    void onTick(int secondsLeft) override;
    void levelFinished() override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;
    void onItemCreated(arcade::QzBaseSprite& food) override;
    void onItemPlaced() override;

    void startBooster();
    void takeBooster();
    void endBooster(const char* how);

    Outlet<> m_opponentNode{*this, "m_opponentNode"};
    Outlet<> m_radialTimerPlaceHolder{*this, "m_radialTimerPlaceHolder", arcade::mayLack};
    Outlet<> m_fillings[2]{{*this, "m_progressBarPlayerFilling"}, {*this, "m_progressBarOpponentFilling"}};
    Outlet<arcade::QzBaseSprite> m_boosterSprites[2]{{*this, "m_boostersStopOpponent"},
                                                     {*this, "m_boostersDoubleValue"}};
    stage::Ptr<stage::ProgressTimer> m_radialClock;
    std::deque<Booster> m_boosterQueue;  // the first is on the plate
    int m_offerTimer = 0;
    bool m_nextItemIsDouble = false, m_currentItemIsDouble = false;
};

}  // namespace EatingContestGameV2
