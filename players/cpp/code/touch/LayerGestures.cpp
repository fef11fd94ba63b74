/*
 * Turns gestures on an interactive layer into lasting changes of its objects. After
 * listenToGestures() has registered the layer, takeForGesture() picks one object and holds it in
 * m_gestureObject, and gestureEnded() copies the node's final place, turn and scale into that
 * object and lets go of it. While no object is held, the layer itself is the gesture node. Tilt
 * takes a separate path through onAcceleration(), which compares samples over time.
 */
#include "CInteractiveLayer.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "FeatureState.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "QzScenes.h"
#include "Rounding.h"
#include "Triggers.h"

// What an interactive layer does with gestures and with the tilt of the device.

using namespace stage;
using Interfaces = CQZActionsInterfaces;

namespace {
template <class Record>
int gesturesOf(const Record& record) {
    // Kinds are joined as bits, so 0 stands for none.
    int gestures = 0;
    if (record.listenToPanGesture.getBool()) gestures |= valueOf(CGesturesData, "pan");
    if (record.listenToTapGesture.getBool()) gestures |= valueOf(CGesturesData, "tap");
    if (record.listenToPinchGesture.getBool()) gestures |= valueOf(CGesturesData, "pinch");
    if (record.listenToRotateGesture.getBool()) gestures |= valueOf(CGesturesData, "rotate");
    return gestures;
}

struct LastFlip : WUX::FeatureState {
    double time = 0;
};
}  // namespace

void CInteractiveLayer::listenToGestures() {
    const int gestures = gesturesOf(*m_layer.get());
    if (!gestures) return;
    qzServices::GestureRecognizer::Instance().listen(*this, *m_layer.get(), gestures);
    const IContentController* book = Interfaces::ms_pContentController;
    if (const QzScenes* scenes = book ? book->getScenes() : nullptr) {
        m_maxScale = scenes->transformablesMaxScale.getFloat();
        m_minScale = scenes->transformablesMinScale.getFloat();
    }
}

Node* CInteractiveLayer::getGestureNode() {
    return m_gestureObject ? m_gestureObject->getEngineNode() : this;
}

// It comes to the front, also for the next visit.
void CInteractiveLayer::takeForGesture(QzObject& object) {
    Node* node = object.getEngineNode();
    // The object taken first keeps the gesture until gestureEnded(); both it and the layer must
    // listen to some gesture.
    if (m_gestureObject || !node || !node->visible() || !m_layer || !gesturesOf(*m_layer.get()) ||
        !gesturesOf(object))
        return;
    m_gestureObject = &object;
    // Siblings at 3 and 7 give 8; if all are below zero, the result is 1.
    int highest = 0;
    for (const auto& other : m_layer->m_childObjects)
        if (const Node* shown = other->getEngineNode()) highest = std::max(highest, shown->zOrder());
    node->setZOrder(highest + 1);
    object.zOrder.setInt(highest + 1);
    m_layer->sortChildrenByZorder(valueOf(CObjectsTypeEnumData, "regularSprite"));
}

void CInteractiveLayer::onTap() {
    m_tapped = true;
    const std::string notification = m_layer ? m_layer->tapGestureNotificationId.getString() : "";
    postNotification(notification);
}

void CInteractiveLayer::gestureEnded(Gesture gesture) {
    // Emptied first, so the layer is free again even if the object or its node has gone.
    const Weak<QzObject> object = std::exchange(m_gestureObject, nullptr);
    const Node* node = object ? object->getEngineNode() : nullptr;
    if (node && m_layer) {
        const Point place = locationToPercentage(node->position());
        object->rotate.setFloat(node->rotation());
        object->scaleX.setFloat(node->scaleX());
        // The node's height includes a rounding factor, which must not pile up in the object: 2.5
        // with a factor of 1.25 is kept as 2.
        object->scaleY.setFloat(node->scaleY() / roundingOfHeight(*object.get()));
        object->basePosition.setPos({place.x, place.y});
        const Rect bin{m_layer->gesturesKillingZoneX.getFloat(), m_layer->gesturesKillingZoneY.getFloat(),
                       m_layer->gesturesKillingZoneWidth.getFloat(),
                       m_layer->gesturesKillingZoneHeight.getFloat()};
        if (bin.contains(place)) postNotification("856", object.get());
    }
    GestureListener::gestureEnded(gesture);
}

// Turning the device over is told once, by whichever layer notices first.
void CInteractiveLayer::onAcceleration(const Acceleration& sample) {
    constexpr double step = 0.2, pause = 1;
    // Samples closer than 0.2 seconds to the kept one are dropped, so z is compared over a longer
    // time; time 0 means none is kept yet.
    if (m_held.time != 0 && sample.time <= m_held.time + step) return;
    double& lastFlip = WUX::bookState<LastFlip>().time;
    // A rise from -0.8 to 0.1 is 0.9 and counts. The time of the last flip is shared through the
    // book's state, which silences other layers for a second.
    if (m_held.time != 0 && sample.z - m_held.z > 0.3 && std::abs(sample.time - lastFlip) > pause) {
        lastFlip = sample.time;
        postNotification("deviceWasFlipped");
    }
    m_held = sample;
}
