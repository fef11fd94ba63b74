#pragma once

#include <array>

#include "FindLayers.h"

namespace CCreativeStructHelper {

// --- Objects, or null. An engine tag may also be that of a part of an object.
QzObject* getObject(const QzLayer* layer, int tag);
QzObject* getObject(const InLayers& layers, int layerTag, int tag);
// The first of its type from `position` on, which then stands behind it.
QzObject* getNextObjectByType(const QzLayer& layer, int type, size_t& position);
QzObject* getObjectByType(const InLayers& layers, int type);
bool checkIfMenuExistInScene(const InLayers& layers);  // that of the games
// By the first image. `onlyLoaded`: on layers that are on screen.
QzObject* getObjectByImageName(const InLayers& layers, const std::string& image, bool onlyLoaded = false);

// The objects with these ids, in their order: those of the scene, otherwise those of the book's other scenes.
// "0" stands for none. Unknown ids with a hyphen are left out; any other ends the list, told in `missing`.
std::vector<QzObject*> getObjectsByQzId(const std::vector<std::string>& ids, const QzScene* scene,
                                        const QzScenes* book = nullptr, std::string* missing = nullptr);

// "x", "y", "scale", "scaleX", "scaleY" or "rotate" as shown now, otherwise as content says; 0 for any other.
float getObjectFieldValueQzId(const std::string& id, const std::string& field);

// --- What an object is, and where it can be touched when not all over
bool isParticles(const QzObject& object);
bool isTouchAreaDefined(const QzObject& object);  // by at least one corner
bool isRoundTouchAreaDefined(const QzObject& object);

// --- What objects react to; null when there is no such group
QzActionsGroup* getActionGroupStructOfTrigger(const QzObject& object, int triggers, int index = 0);
QzSequenceGroup* getActionSequenceStruct(const QzObject& object, size_t group, size_t sequence);
bool objectHaveTriggeredActionsGroup(const QzObject& object);  // to touches
bool objectUsesPhysics(const QzObject& object);
bool isNotificationExist(const QzObject& object, const std::string& notification);  // parts count, too
// Those on screen. A number below 1000 reaches only the layer with that tag and the layers on top of it.
std::vector<QzObject*> getListOfNotificatedObjects(const InLayers& layers, const std::string& notification,
                                                   int layerTag);

// Red, green and blue in percent, of any record that has a colour.
template <class Record>
std::array<float, 3> getColor(const Record& record) {
    return {float(record.redPercentage.getInt()), float(record.greenPercentage.getInt()),
            float(record.bluePercentage.getInt())};
}

}  // namespace CCreativeStructHelper
