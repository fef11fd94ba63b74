#include "QzScenes.h"

#include "CQZActionsInterfaces.h"
#include "IBehaviorManager.h"

QzScenes::~QzScenes() {
    if (CQZActionsInterfaces::ms_pBehaviorManager)
        CQZActionsInterfaces::ms_pBehaviorManager->removeBehaviorsOfTarget(this);
}

std::string QzScenes::getChildren() const {
    return "<tr><td><a href=\"#Scene\">qzSceneArray</a></td><td>an array that hold all scenes</td></tr>";
}
