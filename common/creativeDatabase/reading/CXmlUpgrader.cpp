/*
 * Moves values from members of the older form into those that replaced them, and sets the old
 * members back to unset. The walk goes from scenes through layers and their sub-layers to objects
 * and actions, with an overload of upgrade for each level. Because a converted member is at its
 * default again, a second walk finds nothing to convert. The overload for actions can also answer
 * false, and the walk over the layers then erases that action.
 */
#include "CXmlUpgrader.h"

#include "DataStructs.h"
#include "MotionStructs.h"
#include "StructFactories.h"

namespace {

// With members that nobody set.
const QzActionStructBezier& fresh() {
    // Copying a member from this shared record is how the functions below make one unset again.
    static const QzActionStructBezier record;
    return record;
}

// A position that was written as two numbers; one that is written as such wins.
void upgrade(CBaseXYPos& position, CBaseFloat& x, CBaseFloat& y) {
    // One of the two numbers is enough; the other then counts with its default. If either is an
    // expression, both are handed over as text, since getFloat would lose the expression.
    if (position.atDefault() && !(x.atDefault() && y.atDefault())) {
        if (x.isExpression() || y.isExpression())
            position.setPos(x.text(), y.text());
        else
            position.setPos({x.getFloat(), y.getFloat()});
    }
    // This also happens when the position was set already, so the older pair is dropped in its
    // favour.
    x = y = fresh().finalPositionX;
}

void upgrade(QzObject& object) {
    upgrade(object.basePosition, object.basePositionX, object.basePositionY);

    // The notification that starts groups was once a property of their object.
    if (object.notificationIdentifyer.atDefault()) return;
    // A group needs the notification flag among its triggers and no identifier of its own. The
    // object's identifier is cleared afterwards, even if no group took it.
    for (const auto& group : object.m_actionGroups)
        if (group->trigger.getFlags() & valueOf(CTriggerFlagsData, "notification") &&
            group->notificationIdentifyer.atDefault())
            group->notificationIdentifyer = object.notificationIdentifyer;
    object.notificationIdentifyer = fresh().notificationIdentifyer;
}

// False when the action has to go.
bool upgrade(QzActionStructBase& action) {
    switch (action.type.getEnum()) {
        case valueOf(CActionTypeEnumData, "bezierTo"): {
            // The type decides the class of the record, which is what the casts in this switch
            // rely on. A curve has a final position as well as its control points, hence the fall
            // into the next case.
            auto& curve = static_cast<QzActionStructBezier&>(action);
            upgrade(curve.bezierP1, curve.bezierP1X, curve.bezierP1Y);
            upgrade(curve.bezierP2, curve.bezierP2X, curve.bezierP2Y);
            [[fallthrough]];
        }
        case valueOf(CActionTypeEnumData, "moveToPoint"):
        case valueOf(CActionTypeEnumData, "moveToAndBack"):
        case valueOf(CActionTypeEnumData, "moveBy"):
        case valueOf(CActionTypeEnumData, "jumpTo"):
        case valueOf(CActionTypeEnumData, "jumpBy"): {
            auto& move = static_cast<QzActionStructDurationFinalPosition&>(action);
            upgrade(move.finalPosition, move.finalPositionX, move.finalPositionY);
            return true;
        }
        case valueOf(CActionTypeEnumData, "toggleVisibleLayer"):
            // The type is changed in place and the data is kept. Without data the answer is false,
            // and the caller erases the action.
            action.type.setEnum(valueOf(CActionTypeEnumData, "toggleVisibleLayerByName"));
            return !static_cast<QzActionStructData&>(action).data.atDefault();
        default:
            return true;
    }
}

void upgrade(Layers& layers) {
    for (const auto& layer : layers) {
        for (const auto& object : layer->m_childObjects) {
            upgrade(*object);
            for (const auto& group : object->m_actionGroups)
                for (const auto& sequence : group->sequences)
                    std::erase_if(sequence->actions, [](const auto& action) { return !upgrade(*action); });
        }
        upgrade(layer->m_subLayers);
    }
}

}  // namespace

void CXmlUpgrader::upgrade(QzScenes& book) {
    // The number is set without asking for the old one: what needs converting shows in the members
    // themselves.
    book.xmlVerion.setInt(currentVersion);
    for (const auto& scene : book.m_scenes) upgrade(*scene);
}

void CXmlUpgrader::upgrade(QzScene& scene) { ::upgrade(scene.m_layers); }
