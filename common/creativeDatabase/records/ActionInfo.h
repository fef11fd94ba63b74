#pragma once

#include <optional>

#include "QzActionsGroup.h"
#include "QzLayer.h"
#include "QzObject.h"
#include "QzScene.h"
#include "QzScenes.h"

// Where an action plays and what it works on. Content may delete any of these while the action runs, so a
// copy that an action keeps forgets what is gone.
struct ActionInfo {
    stage::Weak<QzScenes> pQzScenes;
    stage::Weak<QzScene> pQzScene;
    stage::Weak<QzLayer> pQzLayer;
    stage::Weak<QzActionStructBase> pQzActionStruct;
    stage::Weak<QzObject> pQzObject;              // the target
    stage::Weak<QzActionsGroup> pQzActionsGroup;  // null for an action that plays alone
    // When the group began to play, if the page started it with its layer. None for repeats, and when a finger
    // or a notification started it.
    std::optional<double> startedByPage;

    bool onObject() const { return applyOn() == valueOf(CApplyOnEnumData, "object"); }
    bool onLayer() const { return applyOn() == valueOf(CApplyOnEnumData, "layer"); }
    int applyOn() const { return pQzActionsGroup ? pQzActionsGroup->applyOn.getEnum() : 0; }
};
