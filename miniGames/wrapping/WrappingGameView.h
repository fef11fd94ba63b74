#pragma once

#include "GameController.h"
#include "Item.h"

namespace WrappingGame {

// Belts, items, the score and the time. The controller runs its timelines: "automatic" and "tutorial" (again
// and again), "startLevel", "addTime", "removeTime", "reverseBelts", "speedBelts" and "slowBelts" (while
// that lasts), and after these "resetSpeed" and "resetSlow".
class WrappingGameView : public arcade::GameView {
public:
    void initView(const WrappingGameModel& model);
    std::function<void(Item&)> onItemTapped;

    void moveBelts(size_t count, float speed, float seconds);  // the first so many, and all items
    void reverseBeltsDirection();
    bool createItem(const ItemData& data, int beltIndex, bool inTheMiddle);  // false after a log line
    bool itemReachedCenter() const;
    void onItemTaken(Item& item);
    void destroyAllItems();

    void updateGameScore(int score);
    void updateTime(int seconds);
    void levelEnded();

private:
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;

    Outlet<> m_progressBarPlaceholder{*this, "m_progressBarPlaceholder"},
        m_timerPlaceHolder{*this, "m_timerPlaceHolder"};
    Outlet<> m_beltsPlaceholder{*this, "m_beltsPlaceholder"}, m_itemsPlaceholder{*this, "m_itemsPlaceholder"};
    stage::Ptr<Qz2dCommon::ProgressView> m_scoreView, m_timerView;  // may be null
    std::deque<Belt> m_belts;
    std::vector<stage::Ptr<Item>> m_items;  // that ride, the oldest first
};

}  // namespace WrappingGame
