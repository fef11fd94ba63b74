/*
 * Ties the eating table to the named nodes of a layout through outlets, and gives the controller
 * three public calls to drive the opponent. The remaining methods react to the table, to touches
 * and to the start button. The three modes share m_opponentItem, so their order matters.
 */
#pragma once

#include "Table.h"

namespace EatingContestGame {

using arcade::Outlet;

// The table with a start pop-up, and an opponent whose parts change their pictures.
class EatingContestView : public eating::Table {
public:
    // Links the text "buttonPressedGo" to the method, so that a menu button can be connected by
    // name.
    EatingContestView() { addMenuHandler("buttonPressedGo", this, &EatingContestView::buttonPressedGo); }

    void setOpponentToNormalMode();  // without an item
    void setOpponentToGrabbingMode(const eating::ItemType& type, float seconds);
    // Uses the item without a check, so setOpponentToGrabbingMode() must have come before.
    void setOpponentToEatingMode(const eating::ItemType& type, float secondsPerBite);

private:
    void onFirstEntry() override;
    void initProgressBar();
    void updateProgressBar(eating::PlayerType side, int count) override;
    void getReady() override;
    void buttonPressedGo(stage::MenuItem* button);
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;
    void levelFinished() override;
    void show(stage::Sprite* part, const char* key) const;
    void blink();

    Outlet<stage::Sprite> m_opponent{*this, "m_opponent"}, m_opponentHand{*this, "m_opponentHand"};
    Outlet<stage::Sprite> m_opponentEyes{*this, "m_opponentEyes"}, m_opponentMouth{*this, "m_opponentMouth"};
    Outlet<> m_itemOnPile{*this, "m_opponentItemPlaceHolder"},
        m_itemAtMouth{*this, "m_opponentEatingItemPlaceHolder"};
    // In the order in which the grabbing visits them.
    Outlet<> m_itemInHand[2]{{*this, "m_opponentHoldingItemPlaceHolder"},
                             {*this, "m_opponentHoldingItemPlaceHolder_2"}};
    Outlet<> m_biteParticles{*this, "m_biteParticles"}, m_tutorialText{*this, "m_tutorialText"};
    Outlet<> m_startPopup{*this, "m_startPopup"}, m_blockingView{*this, "m_blockingView"};
    // Indexed by PlayerType, as are the table's tracks, so the player's bar has to come first.
    Outlet<> m_emptyBars[2]{{*this, "m_progressBarPlayerEmpty"}, {*this, "m_progressBarOpponentEmpty"}};
    Outlet<stage::TextNode> m_levelIndexPopup{*this, "m_levelIndexPopup"};
    // Set from the grabbing until the next normal mode, otherwise null.
    stage::Ptr<stage::Sprite> m_opponentItem;
    // Decided once in initProgressBar(), then read at each update of the progress.
    bool m_barsAreHorizontal = false;
};

}  // namespace EatingContestGame
