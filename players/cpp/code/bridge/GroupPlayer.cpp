/*
 * Turns action groups into engine actions and runs them on the node that the group applies to: the
 * object's, a layer's or the active scene. playActionGroup() gathers a context, refuses crowded
 * nodes, has the generator make the actions, and runs them in one sequence that tells the observer
 * when they are done. playAction() runs a single action on the object's node, with no delay and no
 * report.
 */
#include "GroupPlayer.h"

#include <algorithm>

#include "Actions.h"
#include "Alerts.h"
#include "CActionsSequenceGenerator.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "FindLayers.h"
#include "IEventObserver.h"
#include "IGraphicInteface.h"
#include "ITouchPointProvider.h"
#include "Scene.h"
#include "qzLog.h"

using namespace stage;

namespace {
// What a finger starts works with that finger, also when another one moves in the same frame.
Action* callTheFinger(const QzActionsGroup& group) {
    constexpr int touches =
        valueOf(CTriggerFlagsData, "onTouchesBegan") | valueOf(CTriggerFlagsData, "onTouchesMoved") |
        valueOf(CTriggerFlagsData, "onTouchesEnded") | valueOf(CTriggerFlagsData, "onTouchesCanceled") |
        valueOf(CTriggerFlagsData, "onTap");
    ITouchPointProvider* provider = CQZActionsInterfaces::ms_pTouchPointProvider;
    // Held from now on, since the provider may point at another finger by the time the delay is
    // over.
    const Ptr<Touch> finger = provider ? provider->getTouch() : nullptr;
    if (!finger || !(group.trigger.getFlags() & touches)) return nullptr;
    return Call::create([finger] {
        if (ITouchPointProvider* fingers = CQZActionsInterfaces::ms_pTouchPointProvider)
            fingers->setTouch(finger.get());
    });
}
}  // namespace

void GroupPlayer::playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup* group, float delay,
                                  bool fromPreviousStart, Action* extra) {
    if (!group || !object || !layer || !layer->getEngineNode()) return;
    ActionInfo context = info(layer, object);
    context.pQzActionsGroup = group;
    if (m_page && m_page->isStarting()) context.startedByPage = Clock::monotonic();
    // Asked before the actions are generated, because some of them already do their work then.
    if (isCrowded(context)) return;
    Action* actions = CActionsSequenceGenerator::generateFromActionGroupStruct(context, m_injector);
    // Actions that work when their group starts leave nothing to play, but the group still ends and repeats.
    Node* node = actions || !group->autoActionRunEvery.atDefault() ? nodeFor(context) : nullptr;
    if (!node) return;

    double wait = delay;
    // The delay counts from start to start: with 5 seconds and actions of 2 it waits 3 more, and
    // with actions of 7 it doesn't wait.
    if (fromPreviousStart && actions) wait = std::max(wait - actions->duration(), 0.0);
    const auto ended = [context, player = Weak<GroupPlayer>(this)] {
        if (!context.pQzObject || !context.pQzActionsGroup)
            qzPrint("object is not alive");
        else if (player && player->m_observer)
            player->m_observer->notifyActionComplete(context.pQzActionsGroup.get(), context.pQzObject.get(),
                                                     context.pQzLayer.get());
    };
    // The finger is called after the wait, right before the actions that may ask for it. The
    // report comes after the actions and before extra. Steps that don't apply are passed as null.
    group->m_run = node->run(Sequence::create(wait > 0 ? Delay::create(wait) : nullptr, callTheFinger(*group),
                                              actions, Call::create(ended), extra));
}

// Groups that may play while they still play, and start each other when they end, can double with each frame.
bool GroupPlayer::isCrowded(const ActionInfo& context) {
    constexpr size_t most = 1000;
    const Node* node = nodeFor(context);
    if (!node || node->runningActionCount() < most) return false;
    // setPage() clears the flag, so there is one alert a page, however often groups are refused.
    if (!std::exchange(m_toldOfCrowd, true))
        WUX::qz_alert_user("Endless actions", "The object \"" + context.pQzObject->getTargetId() +
                                                  "\" starts its actions faster than they end");
    return true;
}

void GroupPlayer::playAction(QzLayer* layer, QzObject* object, QzActionStructBase* action) const {
    if (!object || !object->getEngineNode() || !action) return;
    ActionInfo context = info(layer, object);
    context.pQzActionStruct = action;
    if (Action* made = CActionsSequenceGenerator::generateFromActionStruct(context))
        object->getEngineNode()->run(made);
}

// The object must not be null, which both callers check before. Without a page, scenes and scene
// stay unset.
ActionInfo GroupPlayer::info(QzLayer* layer, QzObject* object) const {
    ActionInfo context;
    if (m_page) {
        context.pQzScenes = m_page->getScenes();
        context.pQzScene = m_page->getScene();
    }
    context.pQzLayer = layer;
    context.pQzObject = object->handleForActions();
    return context;
}

// The layer case reads the group from the context, so pQzActionsGroup must be set before this is
// called.
Node* GroupPlayer::nodeFor(const ActionInfo& context) const {
    switch (context.applyOn()) {
        case valueOf(CApplyOnEnumData, "object"):
            return context.pQzObject->getEngineNode();
        case valueOf(CApplyOnEnumData, "layer"):
            return CCreativeStructHelper::getLayerToApplyAction(context.pQzScene.get(),
                                                                context.pQzLayer.get(),
                                                                context.pQzActionsGroup->applyOn.layerLevel)
                ->getEngineNode();
        // Whatever is neither object nor layer runs on the active scene, and so isn't tied to the
        // object's own node.
        default:
            return m_engine.getActiveScene();
    }
}
