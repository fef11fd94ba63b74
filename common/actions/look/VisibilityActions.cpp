/*
 * Changes how nodes are shown and, where it should last, the book's data along with them.
 * Visibility, flips, saved positions and progress are actions that take effect when they play. The
 * two that change the z order do so as soon as they are called, before the group plays.
 */
#include "Actions.h"
#include "CActionsFactory.h"
#include "DataStructs.h"
#include "GameHelpers.h"
#include "ImageStructs.h"
#include "ProgressTimer.h"
#include "ShownLayers.h"

// Showing, hiding, mirroring, filling bars, and what lies in front of what.

using stage::Node;

namespace {

// With a whole number other than 0 it holds for the next visit, too.
stage::Action* show(const QzActionStructValue& data, const ActionInfo& info, bool visible) {
    // The number becomes a bool now, so the Call doesn't need data when it plays.
    return stage::Call::create([=, forGood = data.intValue.getInt() != 0](Node* node) {
        node->setVisible(visible);
        if (forGood && info.pQzObject) info.pQzObject->visible.setBool(visible);
    });
}

stage::Action* CQZMakeVisible(const QzActionStructValue& data, const ActionInfo& info) {
    return show(data, info, true);
}

stage::Action* CQZMakeInvisible(const QzActionStructValue& data, const ActionInfo& info) {
    return show(data, info, false);
}

// The values are template arguments, so each direction of a flip gets a function of its own that
// can be registered directly. The data of the action isn't used.
template <class Action, auto... value>
stage::Action* plain(const QzActionStructBase&, const ActionInfo&) {
    return Action::create(value...);
}

void CQZChangeZIndex(const QzActionStructValue& data, const ActionInfo& info) {
    constexpr int inFront = 100;
    const int z = data.intValue.getInt();
    Node* layer = info.pQzLayer ? info.pQzLayer->getEngineNode() : nullptr;
    // 0 stands for no number given: 5 gives 5 and -3 gives -3, but 0 gives 100.
    if (layer) setLayerZOrder(*layer, z ? z : inFront);
}

void CQZBringToFront(const QzActionStructBase&, const ActionInfo& info) {
    QzObject& object = *info.pQzObject.get();
    Node* node = object.getEngineNode();
    if (!node || !node->parent()) return;
    // One above the highest sibling and at least 1: with children at 0, 4 and 7 the node gets 8,
    // with all of them below 0 it gets 1. The node counts as a child itself, so a second call
    // lifts it from 8 to 9.
    node->setZOrder(std::max(node->parent()->highestChildZ(), 0) + 1);
    // The object takes over the node's z order before its layer sorts by it; the other way round
    // the sorting would use the old one.
    object.zOrder.setInt(node->zOrder());
    if (object.m_pLayer) object.m_pLayer->sortChildrenByZorder(-1);
}

stage::Action* CQZSavePosition(const QzActionStructBase&, const ActionInfo& info) {
    // The position is read when the action plays, so moves that came earlier in the group are
    // included. It is stored in percent, as basePosition is, and not in points.
    return stage::Call::create([info](Node* node) {
        const stage::Point place = locationToPercentage(node->position());
        if (info.pQzObject) info.pQzObject->basePosition.setPos({place.x, place.y});
    });
}

// --- Bars and clocks; other objects have no progress.

const stage::ProgressTimer* timerOf(const ActionInfo& info) {
    return dynamic_cast<const stage::ProgressTimer*>(info.pQzObject->getEngineNode());
}

stage::Action* CQZProgressBy(const QzActionStructPercentageWithDuration& data, const ActionInfo& info) {
    // Looked up while the action is made, so the bar needs its node by then; otherwise there is no
    // action at all.
    if (!timerOf(info)) return nullptr;
    return stage::ProgressBy::create(data.duration.getFloat(), data.percent.getFloat());
}

stage::Action* CQZProgressTo(const QzActionStructPercentageWithDuration& data, const ActionInfo& info) {
    if (!timerOf(info)) return nullptr;
    return stage::ProgressTo::create(data.duration.getFloat(), data.percent.getFloat());
}

}  // namespace

void registerVisibilityActions(CActionsFactory& actions) {
    actions.add("makeVisible", CQZMakeVisible);
    actions.add("makeInvisible", CQZMakeInvisible);
    actions.add("toggleVisibility", plain<stage::ToggleVisibility>);
    actions.add("flipXYes", plain<stage::FlipX, true>);
    actions.add("flipXNo", plain<stage::FlipX, false>);
    actions.add("flipYYes", plain<stage::FlipY, true>);
    actions.add("flipYNo", plain<stage::FlipY, false>);
    actions.add("setLayerZIndex", CQZChangeZIndex);
    actions.add("bringToFront", CQZBringToFront);
    actions.add("saveObjectPosition", CQZSavePosition);
    actions.add("progressBy", CQZProgressBy);
    actions.add("progressTo", CQZProgressTo);
}
