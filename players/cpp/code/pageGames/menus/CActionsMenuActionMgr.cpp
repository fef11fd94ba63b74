/*
 * Creates the toggle button of the actions menu and carries out what it asks for. The compound
 * makes one layer with the button, and later scenes reuse it. Touches and notifications on the
 * button change the isOpen variable and send commands, and the action builds the menu's objects,
 * removes them or ends the scope that holds back multi-touch. The buttons exist from opening until
 * the next clean-up, not from the start.
 */
#include <algorithm>

#include "BuildObjects.h"
#include "CActionsFactory.h"
#include "CActionsMenuHelper.h"
#include "CGamesHelper.h"
#include "FeatureState.h"
#include "FindLayers.h"
#include "GameActionStructs.h"
#include "Journal.h"
#include "Menus.h"
#include "MiscCallBacks.h"
#include "NewActions.h"
#include "Texts.h"

// The toggle button of the actions menu, and what it asks for.

namespace {

// Its scope keeps multi-touch off while the menu is open.
struct CActionsMenuActionMgr : WUX::FeatureState {};

void CQZActionsMenuAction(const QzActionStructActionsMenu& data, const ActionInfo&) {
    if (!gameOf(data) || !data.gameStruct->menuLayer) return;
    QzLayer& layer = *data.gameStruct->menuLayer;
    switch (data.command) {
        case ActionsMenuCommand::open:
            // The setting belongs to the scope, and the close command ends that scope.
            WUX::pageState<CActionsMenuActionMgr>().scope.setMultiTouch(false);
            return CActionsMenuHelper::buildActionsMenuObjects(*data.gameStruct.get(), layer);
        case ActionsMenuCommand::close:
            return WUX::pageState<CActionsMenuActionMgr>().scope.end();
        case ActionsMenuCommand::cleanUp:
            return CActionsMenuHelper::destructActionsMenuObjects(layer);
        case ActionsMenuCommand::none:
            return;
    }
}

// The button carries the whole course of opening and closing. Its groups ask for opposite values
// of isOpen, so a touch either opens or closes.
void createToggleButton(QzObjectStructActionsMenu& menu) {
    constexpr const char* openRequest = "2931";
    const auto tell = [&](ActionsMenuCommand command) {
        return CGamesHelper::gameAction<QzActionStructActionsMenu>("actionsMenu", command, &menu);
    };
    // Finishes a group that closes the menu, whatever started it. isOpen drops to 0 at the
    // beginning, so a second request finds nothing to close, and the command follows after the
    // second given to sliding out.
    const auto close = [&](GroupBuilder steps) {
        steps.whenIs(ActionsMenu::isOpen, 1)
            .then(setVariable(ActionsMenu::isOpen, "0"))
            .then(nextImage(), notify(ActionsMenu::slideOut))
            .then(delay(1))
            .then(tell(ActionsMenuCommand::close));
    };

    QzObject& toggle = CCreativeStructHelper::addPicture(*menu.menuLayer, ActionsMenu::file("open.png"),
                                                         menu.basePosition.getPos());
    // The second image, which nextImage() shows while the menu is open.
    toggle.image.setStringList(ActionsMenu::file("close.png"));
    CGamesHelper::setRecurringId(toggle, ActionsMenu::toggleId);
    toggle.zOrder.setInt(50);
    toggle.parallelActionsGroup.setInt(0);

    // The layer is shared between scenes, so buttons left from an earlier opening are removed when
    // a page starts.
    group(toggle, "automatic")
        .then(setVariable(ActionsMenu::isOpen, "0"), enable(), tell(ActionsMenuCommand::cleanUp));
    // The objects are built first, because they must exist to hear slideIn 0.2 seconds later.
    // isOpen becomes 1 after the slide, so a request to close that comes earlier has no effect.
    notificationGroup(toggle, openRequest)
        .orOn("onTouchesBegan")
        .whenIs(ActionsMenu::isOpen, 0)
        .then(tell(ActionsMenuCommand::open))
        .then(delay(0.2f))
        .then(nextImage(), playSound(ActionsMenu::tapSound()), notify(ActionsMenu::slideIn))
        .then(delay(1))
        .then(setVariable(ActionsMenu::isOpen, "1"));
    close(notificationGroup(toggle, ActionsMenu::closeRequest));
    // It plays one group at a time, so it doesn't hear its own request.
    close(group(toggle, "onTouchesBegan")
              .then(notify(ActionsMenu::closeRequest), ActionsMenu::logTouch("Closed")));
}

// The menu's layer stands beside that of the compound.
void CQZCompoundActionsMenu(QzObjectStructActionsMenu& menu, const CompoundPlace& place) {
    // True for the first scene; later ones find the layer in the struct and merely add it to their
    // own.
    if (!menu.menuLayer) {
        const auto ids = qzUtils::splitDelimitedText(menu.buttonsIdList.getString());
        if (menu.infoURL.getString().empty() && std::ranges::count(ids, "info")) {
            // The layer stays unset after this error, so each scene gets here again. The test
            // keeps the message to the first one.
            if (menu.m_expandedInScenes.size() == 1)
                stage::messageBox("Cannot create actions menu with 'info' action without qzInfoURL",
                                  "XML Error");
            return;
        }
        menu.menuLayer = std::make_shared<QzLayer>();
        menu.menuLayer->setGenerated(true);
        menu.menuLayer->name.setString("actionsMenuLayer");
        createToggleButton(menu);
        menu.type.setEnum(-1);
    }
    addMenuLayer(CCreativeStructHelper::getLayerVector(place.scene, &place.layer), menu.menuLayer);
}

}  // namespace

void registerActionsMenu() {
    // The compound and its action share a name but are kept in separate factories. The action's
    // name must match the one in createToggleButton.
    CCompundsFactory::instance().addForEachScene("actionsMenu", CQZCompoundActionsMenu);
    CActionsFactory::instance().add("actionsMenu", CQZActionsMenuAction);
}
