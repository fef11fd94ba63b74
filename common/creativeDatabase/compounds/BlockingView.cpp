/*
 * Turns one record into a view that can be shown and hidden by notification. While hidden the view
 * has no node, so a hidden label in the same layer carries the groups that have to work then: one
 * that resets the transition variable and one that loads the view on request. The groups of the
 * view itself fade it in, report touches and fade it out. The variable is set to 1 when a view is
 * loaded and back to 0 by the end notification, so the two sides must keep in step.
 */
#include <algorithm>

#include "BuildObjects.h"
#include "CCompundsFactory.h"
#include "CQZActionsInterfaces.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "NewActions.h"
#include "PanelStructs.h"

// A view that covers the page between two notifications. While it is hidden it has no type, and so no node.

namespace {

using BlockingView = QzObjectStructBlockingViewObject;

// From a request to show a view until it has faded in; no view is shown or hidden meanwhile.
constexpr const char *inTransition = "blockingViewInTransition",
                     *endTransition = "clearBlockingViewInTransition";

namespace CQZBlockingViewMgr {

// Also the way back when loading failed: no fade-in will run then and send the end notification,
// so the variable has to be cleared here.
void hideView(BlockingView& view) {
    CQZActionsInterfaces::ms_pContentController->unLoadObject(&view);
    view.type.setEnum(-1);
    WUX::variables().setVar(inTransition, 0);
}

// A request is dropped, not kept for later, while a transition runs or when the view already has
// its node.
void showView(BlockingView& view) {
    if (WUX::variables().getFloatVar(inTransition) != 0 || view.getEngineNode()) return;
    WUX::variables().setVar(inTransition, 1);
    view.type.setEnum("blockingViewObject");
    CQZActionsInterfaces::ms_pContentController->loadObject(&view, view.zOrder.getInt());
    if (!view.getEngineNode()) hideView(view);  // its picture is missing
}

}  // namespace CQZBlockingViewMgr

void CQZCompoundBlockingView(BlockingView& view, const CompoundPlace& place) {
    // The weak pointer lets the handler find out that the view is gone; then, or without a
    // controller, it does nothing.
    const auto tell = [weak = stage::Weak<BlockingView>(&view)](void (*step)(BlockingView&)) {
        return call([weak, step](ActionInfo&) {
            if (weak && CQZActionsInterfaces::ms_pContentController) step(*weak.get());
        });
    };
    const std::string hideRequest = view.hideNotification.getString();

    QzObject& carrier = CCreativeStructHelper::addHiddenLabel(place.layer, "blockingViewCarrier");
    // Also reset on "automatic", so that a fade that was cut short doesn't leave the variable at 1
    // and block later requests.
    notificationGroup(carrier, endTransition).orOn("automatic").then(setVariable(inTransition, "0"));
    notificationGroup(carrier, view.showNotification.getString()).then(tell(CQZBlockingViewMgr::showView));

    view.type.setEnum(-1);
    view.parallelActionsGroup.setInt(5);
    view.basePosition.setPos({50, 50});
    auto& groups = view.m_actionGroups;
    // Content with its own group for the hide request decides how the view goes; the fade-out
    // below is then left out.
    const bool hidesItself = std::ranges::any_of(groups, [&](const auto& own) {
        return own->trigger.getFlags() & valueOf(CTriggerFlagsData, "notification") &&
               own->notificationIdentifyer.getString() == hideRequest;
    });
    // A view with an "automatic" group of its own must send the end notification itself, or the
    // variable stays at 1 and the view can't be hidden by the group below.
    if (!view.containsActionGroup(valueOf(CTriggerFlagsData, "automatic"))) {
        view.opacity.setInt(0);
        group(view, "automatic")
            .then(scaleToFit(100, 100, 0))
            .then(fadeTo(255, 0.5f))
            .then(delay(0.5f))
            .then(notify(endTransition));
    }
    // A touch only sends the hide request, so it passes the same condition as a request from
    // elsewhere and has no effect during the fade-in.
    GroupBuilder touched = group(view, "onTouchesBegan").then(notify(view.clickedNotification.getString()));
    if (view.hideOnTouch.getBool()) touched.then(notify(hideRequest));
    if (!hidesItself)
        notificationGroup(view, hideRequest)
            .whenIs(inTransition, 0)
            .then(fadeTo(0, 0.5f))
            .then(tell(CQZBlockingViewMgr::hideView));
}

}  // namespace

void registerBlockingView(CCompundsFactory& compounds) {
    compounds.add("blockingViewObject", CQZCompoundBlockingView);
}
