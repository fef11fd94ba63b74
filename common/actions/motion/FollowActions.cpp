/*
 * Moves an object with a finger, or turns one by how far another has been dragged. The move picks
 * its touch when the action is made and sets the position when the Call plays: on a circle, right
 * at the finger, or by the way the finger has gone. The finger is in world coordinates and node
 * positions are in those of the parent, so each move converts between them.
 */
#include "Actions.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CurrentPage.h"
#include "GameHelpers.h"
#include "ITouchPointProvider.h"
#include "MotionStructs.h"
#include "Units.h"

// Objects that follow a finger, or another object that does.

using stage::Node;
using stage::Point;

namespace {

// On a circle around the centre, towards the finger; closer while that is near.
Point onCircle(const QzActionStructMoveToPlace& data, Point centre, Point finger) {
    const float radius = xPercentageToPoint(data.radius.getFloat());
    const float reach =
        std::max(centre.distance(finger), xPercentageToPoint(data.effectiveRadius.getFloat()));
    // With a radius of 50 and an effective radius of 100, a finger 200 away puts the object on the
    // circle, at 50, and one 40 away puts it at 20. When reach is 0 there is nothing to divide by,
    // and the object stays at the centre.
    return reach > 0 ? centre + (finger - centre) * (radius / reach) : centre;
}

stage::Action* CQZMoveToTouchAction(const QzActionStructMoveToPlace& data, const ActionInfo& info) {
    const ITouchPointProvider* touches = CQZActionsInterfaces::ms_pTouchPointProvider;
    const stage::Ptr<stage::Touch> touch = touches ? touches->getTouch() : nullptr;
    if (!touch) return nullptr;
    return stage::Call::create([=, &data](Node* node) {
        const stage::Affine toWorld = node->parentToWorld(), toParent = toWorld.inverted();
        // A parent scaled to 0 has no inverse, so toParent may be used only after this check.
        if (!info.pQzActionStruct || !info.pQzObject || !toWorld.invertible()) return;
        const Point finger = touch->location();
        if (!data.radius.atDefault()) {
            // The base position goes out to the world, where the circle is worked out, and the
            // result comes back into the parent.
            const Point centre = toWorld * Qz2Engine::point(info.pQzObject->basePosition);
            return node->setPosition(toParent * onCircle(data, centre, finger));
        }
        if (!data.dragFromTap.getBool()) return node->setPosition(toParent * finger);
        // The start is noted once for each touch and the whole way is added to it each time. From
        // 100, a finger that went from 30 to 45 gives 115, and at 50 it gives 120; adding to the
        // current position would count the first part twice.
        if (data.dragTouch != touch.get()) {
            data.dragTouch = touch.get();
            data.dragStartPosition = node->position();
        }
        node->setPosition(data.dragStartPosition + toParent * finger - toParent * touch->startLocation());
    });
}

// Turned wholly once the one object is as far from its base position as the other.
void CQZRotateAccordingToDistanceAction(const QzActionStructRotateToDistance& data, const ActionInfo& info) {
    const auto find = [&](const CBaseString& id) {
        return CCreativeStructHelper::getObjectByQzId(info.pQzScene.get(), id.getString());
    };
    const QzObject *dragged = find(data.baseObjectId), *other = find(data.toObjectId);
    const Node* from = dragged ? dragged->getEngineNode() : nullptr;
    const Node* to = other ? other->getEngineNode() : nullptr;
    Node* turned = info.pQzObject->getEngineNode();
    if (!from || !to || !turned) return;
    const Point base = Qz2Engine::point(dragged->basePosition);
    // If the other object is 200 from the base and the dragged one 50, an angle of 90 gives 22.5.
    // Beyond 200 it stays at 90, and with no distance at all the rotation is left alone.
    const float whole = base.distance(to->position());
    if (whole > 0)
        turned->setRotation(data.actionRotateAngle.getFloat() *
                            std::min(base.distance(from->position()) / whole, 1.f));
}

}  // namespace

void registerFollowActions(CActionsFactory& actions) {
    actions.add("moveToTouch", CQZMoveToTouchAction);
    actions.add("rotateAccordingToDistance", CQZRotateAccordingToDistanceAction);
}
