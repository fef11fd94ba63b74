/*
 * Starts and stops the listening of a layer's node for the gestures in the action's flags. Both
 * actions find the node through listenerOf and do nothing without one.
 */
#include "CActionsFactory.h"
#include "GestureListener.h"
#include "LogicStructs.h"

// Which gestures move the layer of the action.

using qzServices::GestureListener;
using qzServices::GestureRecognizer;

namespace {

GestureListener* listenerOf(const ActionInfo& info) {
    // The cast of null is null, so a missing layer, a missing node and a node that can't listen
    // all end the same way.
    return dynamic_cast<GestureListener*>(info.pQzLayer ? info.pQzLayer->getEngineNode() : nullptr);
}

void CQZRegisterGesture(const QzActionStructGesture& data, const ActionInfo& info) {
    if (GestureListener* listener = listenerOf(info))
        GestureRecognizer::Instance().listen(*listener, *info.pQzLayer.get(), data.gestureType.getFlags());
}

void CQZUnregisterGesture(const QzActionStructGesture& data, const ActionInfo& info) {
    if (GestureListener* listener = listenerOf(info))
        GestureRecognizer::Instance().stop(*listener, data.gestureType.getFlags());
}

}  // namespace

void registerGestureActions(CActionsFactory& actions) {
    actions.add("registerGesture", CQZRegisterGesture);
    actions.add("unregisterGesture", CQZUnregisterGesture);
}
