/*
 * Puts the object that starts a game on a page, as a visible button or as an unseen carrier of
 * action groups, and quiets what would disturb the game. A visible button copies place, scale,
 * anchor and rotation from the game's object, and its id is derived from the game's id. The caller
 * adds the groups that start the game to the object it gets back.
 */
#include "StartButtons.h"

#include "CGamesHelper.h"
#include "FindObjects.h"
#include "ForEachLayer.h"
#include "Node.h"

namespace CGamesHelper {

std::string startButtonId(const std::string& game) { return game + " start button"; }

QzObject& addStartButton(QzLayer& layer, const QzObject& game, const CBaseStringList& images) {
    QzObject& button = addPicture(layer, images, {});
    if (!game.hasDefaultId()) button.id.setString(startButtonId(game.id.getString()));
    button.basePosition = game.basePosition;
    button.scale = game.scale;
    button.anchorPositionX = game.anchorPositionX;
    button.anchorPositionY = game.anchorPositionY;
    button.rotate = game.rotate;
    return button;
}

QzObject& addStartObject(QzScene& scene, const std::string& name, const QzObject& game,
                         const CBaseStringList& images) {
    QzLayer& layer = addLayer(scene, name);
    if (images.getStringListSize() && !CCreativeStructHelper::checkIfMenuExistInScene(&scene))
        return addStartButton(layer, game, images);
    QzObject& unseen = addHiddenLabel(layer, "");
    unseen.basePosition.setPos({150, 150});  // where no finger gets
    return unseen;
}

void addAttentionAnimation(QzObject& button, const std::string& notification) {
    GroupBuilder attention = group(button, "automatic").orNotification(notification).every(9);
    attention.then(eased(scaleTo(0.7f, 0.7f), "easeInOut"))
        .then(eased(scaleTo(1.1f, 0.15f), "easeInOut"))
        .then(eased(scaleTo(0.9f, 0.15f), "easeInOut"))
        .then(eased(scaleTo(1, 0.15f), "easeInOut", 1))
        .then(delay(4.2f));
    // The angles add up to 0, so these turns, each relative to the one before, leave the button as
    // upright as it was. Keep that sum when changing them, or the button tilts further with every
    // round.
    for (const float degrees : {5.f, -10.f, 10.f, -10.f, 9.f, -8.f, 4.f})
        attention.then(eased(rotate(degrees, 0.1f), "easeInOut"));
}

void stopActionsOf(QzObject* object) {
    if (!object) return;
    // Stopped actions don't reach the end of their group, so the running flags are cleared
    // separately below. An object without a node just has its flags cleared.
    if (stage::Node* node = object->getEngineNode()) node->stopAllActions();
    object->clearActionGroupsRunningFlag();
}

void stopAutoPageTurn(const QzScene& scene) {
    forEachLayer(&scene, [](const QzLayer& layer) {  // each text has one
        for (const auto& object : layer.m_childObjects)
            if (object->image.asWritten(0) == "autoPageTurn") stopActionsOf(object.get());
    });
}

}  // namespace CGamesHelper
