/*
 * Builds the nested layers of a page and tells the page turner how far the turn has come. Place
 * and scale go on the outer layer, so what stands in the main layer follows; the end of entry
 * reports the exit at once and leaves the second report to a scheduled call.
 */
#include "QzEngineScene.h"

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "GameHelpers.h"
#include "IGraphicInteface.h"
#include "Layer.h"
#include "QzScene.h"
#include "Scheduler.h"
#include "qzLog.h"

using namespace stage;

bool QzEngineScene::init(const QzScene* scene) {
    Layer* page = Layer::create();
    m_mainLayer = Layer::create();
    page->addChild(m_mainLayer, 0, 1);
    addChild(page, 0, 1);
    // Without a scene the page keeps the place and scale a new layer has.
    if (scene) {
        page->setPosition(percentageToLocation(scene->basePosition.getPos()));
        page->setScale(scene->scaleX.getFloat(), scene->scaleY.getFloat());
    }
    return Scene::init();
}

void QzEngineScene::onEntryFinished() {
    if (m_book) m_book->onSceneExit();
    Scene::onEntryFinished();
    if (IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface) engine->clean();
    Director::get().scheduler().schedule(this, &QzEngineScene::applyAfterTransitionActions, {.repeat = 0});
}

void QzEngineScene::applyAfterTransitionActions(float) {
    qzPrint("QzEngineScene::applyAfterTransitionActions -->");
    if (m_book) m_book->onSceneLoaded();
    WUX::CMService::sendToNotificationCenter("removeView");
}
