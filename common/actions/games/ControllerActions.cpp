/*
 * Registers controllers with a scene and passes messages or touches on to them. A controller is
 * registered under the name in its record, and sendMessageToController later finds it by that name
 * on the same scene. A record without a message forwards the touch that triggered its group.
 */
#include "Alerts.h"
#include "CActionsFactory.h"
#include "ControllerStructs.h"

// Making the controllers of a scene, and speaking to them.

namespace {

void CQZInitController(const QzInitController& data, const ActionInfo& info) {
    if (!info.pQzScene) return;
    info.pQzScene->registerController(data.controllerType.getString(), data.controllerName.getString(),
                                      &data);
}

void forwardTouch(Controller& controller, const ActionInfo& info) {
    // The triggers are bits, and the first match wins: a group with both onTouchesBegan and
    // onTouchesEnded reaches handleTouchBegan. Without a group there are no bits, and nothing is
    // called.
    const int triggers = info.pQzActionsGroup ? info.pQzActionsGroup->trigger.getFlags() : 0;
    if (triggers & valueOf(CTriggerFlagsData, "onTouchesBegan"))
        controller.handleTouchBegan(info.pQzObject.get());
    else if (triggers & valueOf(CTriggerFlagsData, "onTouchesEnded"))
        controller.handleTouchEnded(info.pQzObject.get());
    else if (triggers & valueOf(CTriggerFlagsData, "onTouchesMoved"))
        controller.handleTouchMoved(info.pQzObject.get());
}

void CQZSendMessageToController(const QzSendMessageToController& data, const ActionInfo& info) {
    if (!info.pQzScene) return;
    const std::string name = data.controllerName.getString();
    const stage::Ptr<Controller> controller = info.pQzScene->getController(name);
    if (!controller)
        WUX::qz_alert_user("XML Error", "In sendMessageToController (" + name + ") - Controller not found\n");
    else if (data.message.atDefault())
        forwardTouch(*controller, info);
    else
        controller->handleMessage(info.pQzObject.get(), std::string(data.message.getString()),
                                  data.messageParams.getStringList());
}

}  // namespace

void registerControllerActions(CActionsFactory& actions) {
    // These names share one handler, which takes the kind of controller from controllerType in the
    // record.
    actions.add(
        "initController initMoodController initMusicLoopsController initDressUpController "
        "initJigsawPuzzleController",
        CQZInitController);
    actions.add("sendMessageToController", CQZSendMessageToController);
}
