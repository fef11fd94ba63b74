#pragma once

#include "Director.h"
#include "Scene.h"
#include "Scheduler.h"

namespace Player {

// A page with nothing on it, for an app that clears the window between two stories.
class QzEngineEmptyScene : public stage::Scene {
public:
    static QzEngineEmptyScene* node() { return stage::createPooled<QzEngineEmptyScene>(); }

    void onEntryFinished() override {
        stage::Director::get().scheduler().schedule(this, &QzEngineEmptyScene::applyAfterTransitionActions,
                                                    {.interval = 0.01, .repeat = 0});
    }
    void applyAfterTransitionActions(float) {}
};

}  // namespace Player
