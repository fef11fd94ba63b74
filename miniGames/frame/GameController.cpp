/*
 * Carries an arcade game from `init` to its end. `init` has the game build its view, whose first
 * entry on the stage calls `onGameEnter`; leaving the stage, or the end of the page's scope, leads
 * to `onGameOver`. View and controller share one scope, so ending it ends the timers of both.
 */
#include "GameController.h"

#include "Analytics.h"
#include "FeatureState.h"
#include "GameHelpers.h"
#include "Random.h"

namespace arcade {

void GameController::init(const ExternalLayerConfig& config, IExternalLayerCallback* callback) {
    m_ownCallback.reset(callback);
    m_callback = callback;
    stage::Random::reseed();
    if (build(config)) return;
    // A build that fails late may have set a view or started timers already.
    m_mainView = nullptr;
    scope.end();
}

void GameController::setView(GameView& view) {
    // The view counts its controller, which holds the view only weakly; two counted pointers would
    // keep each other alive.
    view.m_controller = this;
    m_mainView = &view;
}

bool GameController::endLevel() {
    if (std::exchange(m_hasEnded, true)) return false;
    scope.cancelTimers();
    return true;
}

void GameController::report(const Results& results) {
    // Holding the view holds the controller too, so both outlast a `notify` that unloads the game.
    stage::releaseLater(stage::Ptr(m_mainView.get()));
    if (m_callback) m_callback->notify(results, nullptr);
}

void GameController::reportLevel(bool won, const Level& level, const std::string& game) {
    report(levelResults(won, level.isLast()));
    WUX::Analytics::logEvent(false, game + (won ? "Win" : "Lose"), {{"Level", std::to_string(level.number)}});
}

void TouchedLayer::onEnterStage() {
    Layer::onEnterStage();
    setTouchEnabled(true);
    struct GamesOfPage : WUX::FeatureState {};
    WUX::pageState<GamesOfPage>().scope.atEnd([layer = stage::Weak(this)] {
        if (layer) layer->onGameOver();
    });
}

void TouchedLayer::onLeaveStage() {
    Layer::onLeaveStage();
    onGameOver();
}

void GameView::onEnterStage() {
    TouchedLayer::onEnterStage();
    // A view that is taken off the stage and put back doesn't begin again.
    if (std::exchange(m_hasEntered, true)) return;
    onFirstEntry();
    m_controller->onGameEnter();
}

stage::Point GameView::pagePoint(stage::Point percent) const {
    return {contentSize().width * percent.x / 100, contentSize().height * percent.y / 100};
}

void GameView::onGameOver() {
    TouchedLayer::onGameOver();
    scope().end();
    // A page turn stops actions but not timelines, whose ends would start sounds and timers.
    pause();
    for (const auto& node : getAllChildrenOfNode(*this)) node->pause();
}

}  // namespace arcade
