/*
 * Shows an empty scene and has the application reload its content from there. init keeps the two
 * flags, onEntryFinished schedules a single delayed call, and that call hands the flags to
 * GameApplication::reloadContent. There are two ways in: the action that leads back to the debug
 * player, and the language menu's scene hook.
 */
#include "QzEngineRestartScene.h"

#include "CActionsFactory.h"
#include "CLanguagesMenuActionMgr.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "GameApplication.h"
#include "Journal.h"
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

// The scheduler passes the elapsed time, which is of no use here. With an application of another
// type nothing is reloaded and the empty page stays.
void QzEngineRestartScene::applyAfterTransitionActions(float) {
    if (auto* application = dynamic_cast<GameApplication*>(stage::Application::get()))
        application->reloadContent(m_reloadDebugPlayer, m_plainContentManager);
}

static void CQZMoveBackToDebugPlayer(const QzActionStructBase&, const ActionInfo&) {
    // Compared as text: any value but "yes", an absent one included, ends in the message, and the
    // running scene stays.
    if (WUX::ConfigurationService::instance().getValue("debugPlayer") != "yes")
        return stage::messageBox("Trying to go back to debug player, but not in debug player context",
                                 "Context Error");
    stage::Director::get().replaceScene(QzEngineRestartScene::create(true, true));
}

void registerRestartActions() {
    CActionsFactory::instance().add("moveBackToDebugPlayer", CQZMoveBackToDebugPlayer);
    // The language menu gets a function and not a scene, so a fresh one is made for each change.
    CLanguagesMenuActionMgr::newRestartScene = []() -> stage::Scene* {
        return QzEngineRestartScene::create(false, false);
    };
}
