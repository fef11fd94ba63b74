/*
 * Sends notifications and switches objects, layers and running actions on or off. Handlers that
 * return a Call do their work when it runs; the void ones act directly on the record's object, its
 * layers or a shared service. Notifications go through sending, which stopRunningActions uses too.
 * Touches of layers go through setTouchEnabled. The meaning of the number in a record differs
 * between the handlers, so it must be checked for each.
 */
#include "Actions.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CurrentPage.h"
#include "ForEachLayer.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "INotificationExecutor.h"
#include "Layer.h"
#include "LayerStructs.h"
#include "LogicStructs.h"
#include "ShownLayers.h"
#include "qzLog.h"

// Notifications, and what may be touched, runs or starts again.

using Interfaces = CQZActionsInterfaces;
using stage::Node;

namespace {

// Name and target are those of the moment in which the group starts.
std::function<void()> sending(const QzActionStructNotification& data, const ActionInfo& info) {
    return [name = data.notificationIdentifyer.getString(), target = data.notificationTargetId.getString(),
            sender = info.pQzObject] {
        qzPrint("CQZSendNotification::execute - executing notification ID %s, targeted for %s", name.c_str(),
                target.c_str());
        // Without a target the notification goes out under the name of the sending object. With
        // one it goes to that object alone, and the sender plays no part.
        if (target.empty()) return postNotification(name, sender.get());
        if (!Interfaces::ms_pExecutor) return;
        // The target is looked up only now, so it may have been created after the group started.
        if (QzObject* object = CCreativeStructHelper::getObjectByQzId(target))
            Interfaces::ms_pExecutor->executeTargetedNotification(name, object);
        else
            qzPrint("CQZSendNotification::execute - object %s not found", target.c_str());
    };
}

// Goes out even when its object or its layer has just been taken away.
stage::Action* CQZSendNotification(const QzActionStructNotification& data, const ActionInfo& info) {
    return stage::Call::create(sending(data, info));
}

void CQZNotificationCenter(const QzActionStructData& data, const ActionInfo&) {
    WUX::CMService::sendToNotificationCenter(data.data.getString());
}

void CQZSetPersistentNotification(const QzActionSetPersistentNotification& data, const ActionInfo&) {
    // There is one such id at a time; a later action replaces it.
    gPersistentNotification = data.notificationId.getString();
}

// --- Objects

stage::Action* enable(const ActionInfo& info, bool enabled) {
    // On a layer there is no object to switch, so no action is made.
    if (!info.onObject()) return nullptr;
    return stage::Call::create([=] {
        // The object may be gone by the time the Call runs.
        if (info.pQzObject) info.pQzObject->enabled.setBool(enabled);
    });
}

template <bool enabled>
stage::Action* CQZEnableDisableAction(const QzActionStructBase&, const ActionInfo& info) {
    return enable(info, enabled);
}

// The opposite of how the object is when the group starts.
stage::Action* toggle(const QzActionStructBase&, const ActionInfo& info) {
    return enable(info, !info.pQzObject->enabled.getBool());
}

void CQZEnableDisableOnTouchMoveTrigger(const QzActionStructValue& data, const ActionInfo& info) {
    // Only 1 switches it on; other numbers switch it off.
    info.pQzObject->m_bTouchMoveEnabled = data.intValue.getInt() == 1;
}

void CQZStartAutomaticActions(const QzActionStructValue& data, const ActionInfo&) {
    // Numbers other than 1 do nothing here; they don't stop what was started.
    if (data.intValue.getInt() == 1 && Interfaces::ms_pContentController)
        Interfaces::ms_pContentController->startAutomaticActions();
}

// Everything on the node, the group of this action included: what stands behind it never happens.
stage::Action* CQZStopAllActionsAction(const QzActionStructNotification& data, const ActionInfo& info) {
    const bool notifies = !data.notificationIdentifyer.getString().empty();
    // The notification is prepared in advance with the name and target the record has now.
    return stage::Call::create([=, send = sending(data, info)](Node* node) {
        qzPrint("CQZStopAllActionsAction::update %f", 1.0);
        // Stopping comes before sending. The other way round, actions that the notification starts
        // on this node would be stopped at once.
        node->stopAllActions();
        if (QzObject* object = info.pQzObject.get()) {
            // Groups that are cut off don't come to their own end, so their running flags are
            // cleared here.
            object->clearActionGroupsRunningFlag();
            if (Interfaces::ms_pGraphicInteface)
                Interfaces::ms_pGraphicInteface->stopSounds(object->m_playingSounds);
        }
        // Without a name the action only stops and stays silent.
        if (notifies) send();
    });
}

// --- Touches of layers

void setTouchEnabled(const QzLayer* layer, bool enabled) {
    // A missing layer, or a node that isn't a stage::Layer, is passed over silently.
    if (auto* node = dynamic_cast<stage::Layer*>(layer ? layer->getEngineNode() : nullptr))
        node->setTouchEnabled(enabled);
}

template <bool enabled>
void CQZEnableOrDisable(const QzActionStructBase&, const ActionInfo& info) {
    forEachLayer(info.pQzScene.get(), [](const QzLayer& layer) { setTouchEnabled(&layer, enabled); });
}

void CQZDisableEnableTouch(const QzActionStructValue& data, const ActionInfo& info) {
    // The number counts the other way round here: 1 switches touches off, and anything else
    // switches them on.
    setTouchEnabled(info.pQzLayer.get(), data.intValue.getInt() != 1);
}

void CQZEnableDisableLayerTouch(const QzActionStructIntData& data, const ActionInfo& info) {
    const std::string name = data.data.getString();
    // The search doesn't end at the first match, so layers that share the name are switched
    // together.
    forEachLayer(info.pQzScene.get(), [&](const QzLayer& layer) {
        qzPrint("CQZEnableDisableLayerTouch::update - layerName %s isTouched %d",
                layer.name.getString().c_str(), data.intValue.getInt());
        // Here 0 switches touches off and other numbers switch them on, unlike in
        // CQZDisableEnableTouch.
        if (layer.name.getString() == name) setTouchEnabled(&layer, data.intValue.getInt() != 0);
    });
}

void CQZSetMultiTouch(const QzActionStructValue& data, const ActionInfo&) {
    WUX::CMService::setMultipleTouchEnabled(data.intValue.getInt() == 1);
}

}  // namespace

void registerSwitchActions(CActionsFactory& actions) {
    actions.add("sendNotification", CQZSendNotification);
    actions.add("notificationCenter", CQZNotificationCenter);
    actions.add("setPersistentNotification", CQZSetPersistentNotification);
    // One template serves both names; the direction is fixed here and not read from the record.
    actions.add("disableObject", CQZEnableDisableAction<false>);
    actions.add("enableObject", CQZEnableDisableAction<true>);
    actions.add("toggleDisableEnable", toggle);
    actions.add("enableDisableOnTouchMoveTrigger", CQZEnableDisableOnTouchMoveTrigger);
    actions.add("startAutomaticActions", CQZStartAutomaticActions);
    actions.add("stopRunningActions", CQZStopAllActionsAction);
    actions.add("enableTouch", CQZEnableOrDisable<true>);
    actions.add("disableTouch", CQZEnableOrDisable<false>);
    actions.add("disableEnableTouch", CQZDisableEnableTouch);
    actions.add("enableDisableLayerTouch", CQZEnableDisableLayerTouch);
    actions.add("setMultiTouch", CQZSetMultiTouch);
}
