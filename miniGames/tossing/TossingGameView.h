/*
 * Declares the view between the child's finger and the controller. After reading it, the
 * controller sets model, checks missingOutlets and sets tossItem, all before the view is entered.
 * It then offers a sprite for flicking and takes it back once it is tossed. Touches move the state
 * between ready and flicking, while stopped is final: nothing here leads out of it.
 */
#pragma once

#include "Displays.h"
#include "GameController.h"
#include "ItemsAndTargets.h"

namespace TossingGame {

// Its timelines are "backgroundAnimation" and "tutorialAnimation" (again and again), "startLevelAnimation",
// and "endLevelAnimation" with "Fail", "1Star", "2Stars" or "3Stars" behind it.
class TossingGameView : public arcade::GameView {
public:
    // Both points are in the view's own space. The start time comes from TossingEngine::now(), the
    // same clock that the controller reads for the end of the flick.
    struct Flick {
        stage::Point from, to;
        timeval began;
    };
    std::function<void(const Flick&)> tossItem;
    const TossingGameModel* model = nullptr;  // the controller's

    std::string missingOutlets() const;  // that this level uses

    // Null takes the item away, and touches are then refused until the next sprite is set.
    void setTossableSprite(stage::Node* sprite) { m_tossable = sprite; }
    void updateNumberOfItems(int count) { m_numberOfItemsLabel->setText(std::to_string(count)); }
    void updateProgressBar(float total, stage::Point hit);
    // Also drops a flick that is under way, since its end is accepted only in the state flicking.
    void pauseGame() { m_state = stopped; }
    void handleLevelEnded(int stars, std::function<void()> then);

    Outlet<> itemPlaceholder{*this, "m_itemPlaceholder"};
    Outlet<> targetsPlaceholder{*this, "m_targetsPlaceholder", arcade::mayLack};

private:
    void onFirstEntry() override;
    void initProgressBar();
    stage::Point pointOfBar(float percent) const;
    int playSound(const std::string& name) { return scope().playEffect(model->resource(name)); }

    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent&) override;
    void onTouchCancelled(stage::Touch&, const stage::TouchEvent&) override;

    Outlet<> m_progressBarPlaceholder{*this, "m_progressBarPlaceholder", arcade::mayLack};
    Outlet<> m_particlesPlaceholder{*this, "m_progressBarParticlesPlaceholder", arcade::mayLack};
    Outlet<> m_startPoint{*this, "m_startPointProgressBar", arcade::mayLack};
    Outlet<> m_endPoint{*this, "m_endPointProgressBar", arcade::mayLack};
    Outlet<stage::TextNode> m_numberOfItemsLabel{*this, "m_numberOfItemsLabel"};
    Outlet<stage::TextNode> m_levelNumberLabel{*this, "m_levelNumberLabel", arcade::mayLack};
    arcade::GoalBar m_bar;
    stage::Ptr<stage::Sprite> m_emptyStars[3];  // null once it is achieved
    stage::Ptr<stage::Node> m_tossable;
    enum { ready, flicking, stopped } m_state = ready;
    Flick m_flick{};
    // The latest background sound, renewed with each round of the timeline so that the one now
    // playing can be stopped at the end.
    int m_backgroundSound = 0;
};

}  // namespace TossingGame
