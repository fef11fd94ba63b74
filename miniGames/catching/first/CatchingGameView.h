/*
 * Declares the first game's view, which adds popups, a tutorial and per-finger picking to the
 * shared playfield. The controller sets the tutorial's hook and asks for items; the touch handlers
 * and the landing callback then decide together when an item leaves.
 */
#pragma once

#include "BattedItems.h"
#include "ColorLayer.h"

namespace CatchingGame {

// The playfield with popups. A finger takes an item when it comes down, and catches it when it lifts.
class CatchingGameView : public catching::Playfield {
public:
    CatchingGameView() { addMenuHandler("buttonPressedGo", this, &CatchingGameView::buttonPressedGo); }

    // Must be set before the OK button can be pressed, since the popup's closing sequence ends
    // with it.
    std::function<void()> startTutorial;  // shoots its ball
    // The cannon's position is in world coordinates. If the item's scene file can't be read,
    // nothing is launched.
    void createFlyingItem(bool isBomb, stage::Point cannon);
    catching::Item* readItem(bool isBomb) const override;
    void pauseGame() override;

private:
    void onFirstEntry() override;
    void showStartPopups();
    void buttonPressedGo(stage::MenuItem* button);
    void buttonPressedOk();
    void endTutorial() override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent&) override;
    void onItemLanded(catching::Item& item) override;

    Outlet<stage::TextNode> m_digitalTimer{*this, "m_digitalTimer"}, m_levelLabel{*this, "m_levelLabel"};
    Outlet<stage::Sprite> m_tutorialPopup{*this, "m_tutorialPopup"};
    Outlet<VodiradOdov::QzBaseSprite> m_okButton{*this, "m_okButton"};
    Outlet<> m_startPopup{*this, "m_startPopup"};
    Outlet<stage::TextNode> m_levelIndexPopup{*this, "m_levelIndexPopup"};
    // Appears along with the start popup and is hidden by both OK and Go.
    Outlet<stage::ColorLayer> m_blockingView{*this, "m_blockingView"};

    // An entry lasts from finger down to finger up. While it exists, onItemLanded leaves the item
    // alone.
    std::map<int, stage::Ptr<CatchingGameItemView>> m_pickedItems;  // by finger
};

}  // namespace CatchingGame
