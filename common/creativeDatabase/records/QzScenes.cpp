#include "QzScenes.h"

#include "CQZActionsInterfaces.h"
#include "IBehaviorManager.h"
#include "XmlText.h"

QzScenes::~QzScenes() {
    if (CQZActionsInterfaces::ms_pBehaviorManager)
        CQZActionsInterfaces::ms_pBehaviorManager->removeBehaviorsOfTarget(this);
}

std::string QzScenes::getChildren() const {
    return childRow("qzScene", "Scene", "The pages, in their order");
}
