#pragma once

#include <string>

#include "GroupBuilder.h"
#include "QzScenes.h"

// The buttons with which a child starts a game. They stand where the game's object does.
namespace CGamesHelper {

// The id of the start button of a game with this id. Whoever looks for the game, which isn't shown, finds it.
std::string startButtonId(const std::string& game);

QzObject& addStartButton(QzLayer& layer, const QzObject& game, const CBaseStringList& images);

// On a new layer. If a games menu starts the game, or without images, it is unseen and only carries groups.
QzObject& addStartObject(QzScene& scene, const std::string& layer, const QzObject& game,
                         const CBaseStringList& images);

// It bounces and shakes every 9 seconds, and at the notification.
void addAttentionAnimation(QzObject& button, const std::string& notification);

// The button comes to rest, and the group that calls this ends here.
void stopActionsOf(QzObject* object);

// No page turns by itself while a game is played.
void stopAutoPageTurn(const QzScene& scene);

}  // namespace CGamesHelper
