#pragma once

#include "ColorLayer.h"
#include "Displays.h"
#include "GenericServingViewController.h"

namespace VodiradOdov {

using arcade::mayLack;
using arcade::Outlet;

// The stand: its start popup, its clock, the places of the customers and the money.
class GenericServingView : public arcade::ViewOf<GenericServingViewController> {
public:
    ~GenericServingView() override;
    stage::Node* getMakerPlaceHolder() const { return m_makerPlaceHolder; }
    void addCustomerViewAtLocation(stage::Node* customer, int location);
    bool isDroppedOverCustomer(const stage::Node& dish, int location) const;
    // The money flies from a point of the world to the coin; then the bar fills, and the goal is checked.
    void updateMoney(int money, stage::Point from);
    void pauseGame() { m_clock.show(0); }

private:
    void onFirstEntry() override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;
    void buttonPressedGo();

    Outlet<> m_places[GenericServingViewController::places]{
        {*this, "m_customerLocation0"}, {*this, "m_customerLocation1"}, {*this, "m_customerLocation2"}};
    Outlet<> m_makerPlaceHolder{*this, "m_makerPlaceHolder"};
    Outlet<> m_backgroundPlaceHolder{*this, "m_backgroundPlaceHolder"};
    Outlet<> m_progressBarPlaceHolder{*this, "m_progressBarPlaceHolder"};
    Outlet<> m_coin{*this, "m_coin"}, m_money{*this, "m_money"};
    Outlet<stage::TextNode> m_currentLevel{*this, "m_currentLevel"}, m_digitalTimer{*this, "m_digitalTimer"};
    Outlet<stage::Sprite> m_timerFrame{*this, "m_timerFrame"};

    Outlet<> m_startPopup{*this, "m_startPopupPlaceHolder"};
    Outlet<stage::TextNode> m_levelLabelPopup{*this, "m_levelLabelPopup"};
    Outlet<QzBaseSprite> m_goButton{*this, "m_goButton"};
    Outlet<stage::ColorLayer> m_blockingView{*this, "m_blockingView"};

    Outlet<> m_debugLayer{*this, "m_debugLayer", mayLack};
    Outlet<stage::TextNode> m_debugWin{*this, "m_debugWin", mayLack},
        m_debugLoose{*this, "m_debugLoose", mayLack};

    arcade::LevelClock m_clock;
    arcade::GoalBar m_bar;
    int m_earned = 0;
};

}  // namespace VodiradOdov
