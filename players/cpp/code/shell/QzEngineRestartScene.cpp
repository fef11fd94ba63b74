#include "QzEngineRestartScene.h"

#include "Director.h"
#include "GameApplication.h"
#include "Scheduler.h"

bool QzEngineRestartScene::init(bool reloadDebugPlayer, bool plainContentManager) {
    m_reloadDebugPlayer = reloadDebugPlayer;
    m_plainContentManager = plainContentManager;
    return Scene::init();
}

// One frame is drawn first, and the page that was left has gone before its book does.
void QzEngineRestartScene::onEntryFinished() {
    Scene::onEntryFinished();
    stage::Director::get().scheduler().schedule(this, &QzEngineRestartScene::applyAfterTransitionActions,
                                                {.interval = 0.01, .repeat = 0});
}

void QzEngineRestartScene::applyAfterTransitionActions(float) {
    if (auto* application = dynamic_cast<GameApplication*>(stage::Application::get()))
        application->reloadContent(m_reloadDebugPlayer, m_plainContentManager);
}
