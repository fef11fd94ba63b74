#pragma once

#include "Scene.h"

// An empty page on which the content is read anew: in another language, or as another story. Whoever wants
// that puts it in place of the running scene, with something to look at meanwhile if need be.
//
// With the setting "debugPlayer" "yes" the story is the one that the author downloaded last, or, with
// `plainContentManager`, the book from whose pages stories are downloaded.
class QzEngineRestartScene : public stage::Scene {
public:
    static QzEngineRestartScene* create(bool reloadDebugPlayer, bool plainContentManager) {
        return stage::createPooled<QzEngineRestartScene>(reloadDebugPlayer, plainContentManager);
    }
    using Scene::init;
    bool init(bool reloadDebugPlayer, bool plainContentManager);
    void onEntryFinished() override;

private:
    void applyAfterTransitionActions(float);

    bool m_reloadDebugPlayer = false, m_plainContentManager = false;
};

void registerRestartActions();  // by which a downloaded story leads back, and a language is changed
