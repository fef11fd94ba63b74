#pragma once

#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "BuildObjects.h"
#include "GroupBuilder.h"
#include "MergeBooks.h"
#include "NewActions.h"
#include "QzScenes.h"

// What the builders of boards and menus share. Places are percentages of the window, sizes are points.
namespace CGamesHelper {

// --- New records
using CCreativeStructHelper::addClosedLayer, CCreativeStructHelper::addLayer;
using CCreativeStructHelper::addHiddenLabel, CCreativeStructHelper::addPicture;
QzObject& addPart(QzObject& whole, std::unique_ptr<QzObject> part, stage::Point place, int z);
void addImage(QzObject& object, const std::string& name,
              const Attributes& attributes);  // as its sprite sheet
GroupBuilder coverWindow(QzObject& object);   // it takes every touch that reaches it, with this group

// For a label whose font and colour come from a game's record.
QzObject& addLabelLike(QzLayer& layer, const QzObject& look, const std::string& text);

// An id that every game of its kind gives out.
void setRecurringId(QzObject& object, const std::string& id);

// For a scene that a game adds to the book.
void leadBackKey(QzScene& from, const QzScene& to);

// A step of a game: `gameAction<QzActionStructMemoryGame>("memoryGame", MemoryGameCommand::end)`.
template <class Struct>
std::unique_ptr<Struct> gameAction(ActionType type, decltype(Struct::command) command,
                                   decltype(Struct::gameStruct) game = nullptr) {
    return action<Struct>(type, [&](Struct& made) {
        made.command = command;
        made.gameStruct = game;
    });
}

// --- Engine nodes of all objects of a shown layer but the first `kept`. Automatic groups don't start.
void createSprites(QzLayer& layer, size_t kept);
void removeSprites(QzLayer& layer, size_t kept);  // deletes the objects, too
// The same for a page that is being left: its nodes stay to be seen during the transition.
void forgetSprites(QzLayer& layer, size_t kept);
void forgetSprite(QzLayer& layer, QzObject& object);

// --- Measuring. What can't be shown has no size; a label needs its layer.
stage::Rect boxOf(QzObject& object, QzLayer* layer = nullptr);
stage::Point percentOf(stage::Size size);
stage::Rect inPoints(stage::Rect percentages);
float scaleToReach(float wanted, float measured);  // 1 for what has no size
float scaleToFitInto(stage::Size room, stage::Size measured);

}  // namespace CGamesHelper
