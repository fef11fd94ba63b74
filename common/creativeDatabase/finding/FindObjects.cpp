/*
 * Finds objects, action groups and sequences in the content, and tells how an object can be
 * touched and what it reacts to. Searches that need just a test on the object go through
 * findObject; those that depend on the state of a layer walk the tree themselves, a layer's
 * objects first and then the layers on top of it. Type and trigger names from the content become
 * numbers through valueOf before they are compared.
 */
#include "FindObjects.h"

#include <algorithm>
#include <cstdlib>
#include <memory>

#include "CQZActionsInterfaces.h"
#include "IContentController.h"
#include "MenuStructs.h"
#include "Node.h"
#include "qzLog.h"

namespace {
QzObject* withId(const InLayers& layers, const std::string& id) {
    return findObject(layers, [&](const QzObject& object) { return object.getTargetId() == id; });
}

bool listens(const QzObject& object, const std::string& notification) {
    // The flag and the name must be in the same group: a group that carries the name but has
    // another trigger doesn't count.
    return std::any_of(object.m_actionGroups.begin(), object.m_actionGroups.end(), [&](const auto& group) {
        return group->trigger.getFlags() & valueOf(CTriggerFlagsData, "notification") &&
               group->notificationIdentifyer.getString() == notification;
    });
}

void collectListeners(const Layers& layers, const std::string& notification, int layerTag, bool everywhere,
                      std::vector<QzObject*>& objects) {
    for (const auto& layer : layers) {
        // A layer that isn't on screen is left out together with everything on top of it.
        if (layer->m_tag == -1) continue;
        // Once a layer matches, this stays true for all layers on top of it, as it is handed down
        // as their `everywhere`. With layerTag 7, layer 7 and its sublayers are reached, but not
        // the layer that holds it.
        const bool here = everywhere || layer->m_tag == layerTag;
        for (const auto& object : layer->m_childObjects) {
            // A layer that isn't addressed adds nothing itself, but the walk still has to go on to
            // its sublayers, where the addressed one may be.
            if (!here) break;
            // An object goes in once, however many of its groups listen, and before its parts.
            if (listens(*object, notification)) objects.push_back(object.get());
            for (const auto& part : object->m_children)
                if (listens(*part, notification)) objects.push_back(part.get());
        }
        collectListeners(layer->m_subLayers, notification, layerTag, here, objects);
    }
}
}  // namespace

namespace CCreativeStructHelper {

QzObject* getObject(const QzLayer* layer, int tag) {
    if (!layer) return nullptr;
    // Goes one level deep: the object, then its direct parts, before the next object.
    for (const auto& object : layer->m_childObjects) {
        if (object->m_tag == tag) return object.get();
        for (const auto& part : object->m_children)
            if (part->m_tag == tag) return part.get();
    }
    return nullptr;
}

QzObject* getObject(const InLayers& layers, int layerTag, int tag) {
    // An unknown layer tag gives a null layer, which the overload above answers with null.
    return getObject(getLayer(layers, layerTag), tag);
}

QzObject* getNextObjectByType(const QzLayer& layer, int type, size_t& position) {
    // Start with position 0 and call until null. For types 5, 2, 5 and a search for 5, the first
    // call returns the first object and sets position to 1, the second returns the third and sets
    // it to 3. The last call returns null and leaves 3.
    for (size_t i = position; i < layer.m_childObjects.size(); ++i)
        if (layer.m_childObjects[i]->type.getEnum() == type) {
            position = i + 1;
            return layer.m_childObjects[i].get();
        }
    return nullptr;
}

QzObject* getObjectByType(const InLayers& layers, int type) {
    return findObject(layers, [&](const QzObject& object) { return object.type.getEnum() == type; });
}

bool checkIfMenuExistInScene(const InLayers& layers) {
    // Tests the class of the record rather than its type value.
    return findObject(
        layers, [](const QzObject& object) { return dynamic_cast<const QzObjectStructGamesMenu*>(&object); });
}

QzObject* getObjectByImageName(const InLayers& layers, const std::string& image, bool onlyLoaded) {
    const IContentController* book = CQZActionsInterfaces::ms_pContentController;
    for (const auto& layer : static_cast<const Layers&>(layers)) {
        // Without a content controller no layer counts as loaded, so `onlyLoaded` then finds
        // nothing. A layer that isn't loaded also hides its sublayers from the search.
        if (onlyLoaded && !(book && book->checkIfLayerIsLoaded(layer.get()))) continue;
        for (const auto& object : layer->m_childObjects)
            if (object->image.getStringListSize() && object->image.getStringSafely(0) == image)
                return object.get();
        if (QzObject* found = getObjectByImageName(layer->m_subLayers, image, onlyLoaded)) return found;
    }
    return nullptr;
}

std::vector<QzObject*> getObjectsByQzId(const std::vector<std::string>& ids, const QzScene* scene,
                                        const QzScenes* book, std::string* missing) {
    std::vector<QzObject*> objects;
    for (const std::string& id : ids) {
        // The given scene comes first, so its object wins over one with the same id on an earlier
        // page.
        QzObject* object = withId(scene, id);
        for (size_t i = 0; !object && id != "0" && book && i < book->m_scenes.size(); ++i)
            object = withId(book->m_scenes[i].get(), id);
        if (object) {
            objects.push_back(object);
        } else if (id != "0") {
            qzLog(6, "QZ", "CCreativeStructHelper::getObjectsByQzId - Error can't find object with qzId %s",
                  id.c_str());
            // Suppose only "a" and "d" exist: "a", "b-1", "d" gives both objects, but "a", "c",
            // "d" gives just "a", with "c" in `missing`. What was found before the break is still
            // returned.
            if (id.find('-') != std::string::npos) continue;  // books have such names, and play without them
            if (missing) *missing = id;
            break;
        }
    }
    return objects;
}

float getObjectFieldValueQzId(const std::string& id, const std::string& field) {
    const QzObject* object = getObjectByQzId(id);
    if (!object) return 0;
    // There is a node only while the object is shown; without one, the values of the content are
    // used below.
    const stage::Node* node = object->getEngineNode();
    if (field == "scale") return node ? node->scale() : object->scale.getFloat();
    if (field == "scaleX") return node ? node->scaleX() : object->scaleX.getFloat();
    if (field == "scaleY") return node ? node->scaleY() : object->scaleY.getFloat();
    if (field == "rotate") return node ? node->rotation() : object->rotate.getFloat();
    const bool isX = field == "x" || field == "X";
    // An unknown field gives 0, just as an unknown object does, so callers can't tell these from a
    // real 0.
    if (!isX && field != "y" && field != "Y") return 0;
    // The point from getPosition is owned here and freed on return. If there is none, the position
    // from the content follows.
    if (const auto place = std::unique_ptr<stage::Point>(node ? object->getPosition() : nullptr))
        return isX ? place->x : place->y;
    const auto [x, y] = object->basePosition.getPos();
    return isX ? x : y;
}

QzActionsGroup* getActionGroupStructOfTrigger(const QzObject& object, int triggers, int index) {
    // `triggers` is a mask, and one shared bit is enough. The index counts down on matching groups
    // only: for triggers 1, 2, 1 with mask 1 and index 1, the third group is returned. A negative
    // index acts like 0.
    for (const auto& group : object.m_actionGroups)
        if (group->trigger.getFlags() & triggers && index-- <= 0) return group.get();
    return nullptr;
}

QzSequenceGroup* getActionSequenceStruct(const QzObject& object, size_t group, size_t sequence) {
    // Both indexes are unsigned, so a negative number passed in becomes huge and ends up as null,
    // too.
    if (group >= object.m_actionGroups.size()) return nullptr;
    const auto& sequences = object.m_actionGroups[group]->sequences;
    return sequence < sequences.size() ? sequences[sequence].get() : nullptr;
}

bool isParticles(const QzObject& object) {
    return object.type.getEnum() == valueOf(CObjectsTypeEnumData, "particles");
}

bool isTouchAreaDefined(const QzObject& object) {
    const CBaseFloat* corners[] = {&object.topLeftX,     &object.topLeftY,    &object.topRightX,
                                   &object.topRightY,    &object.bottomLeftX, &object.bottomLeftY,
                                   &object.bottomRightX, &object.bottomRightY};
    return std::any_of(std::begin(corners), std::end(corners),
                       [](const CBaseFloat* corner) { return !corner->atDefault(); });
}

bool isRoundTouchAreaDefined(const QzObject& object) {
    // Needs both the centre and the radius; one alone doesn't make a round area.
    return !object.centerTouchPoint.atDefault() && !object.touchRadius.atDefault();
}

bool objectHaveTriggeredActionsGroup(const QzObject& object) {
    // Objects with physics count even without any action group.
    return objectUsesPhysics(object) ||
           object.containsActionGroup(
               valueOf(CTriggerFlagsData, "onTouchesEnded") | valueOf(CTriggerFlagsData, "onTouchesBegan") |
               valueOf(CTriggerFlagsData, "onTouchesMoved") | valueOf(CTriggerFlagsData, "onTap"));
}

bool objectUsesPhysics(const QzObject& object) {
    // Compares numbers fixed at compile time, as case labels have to be constants.
    switch (object.type.getEnum()) {
        case valueOf(CObjectsTypeEnumData, "worldSprite"):
        case valueOf(CObjectsTypeEnumData, "distanceJointSprite"):
        case valueOf(CObjectsTypeEnumData, "revoluteJointSprite"):
            return true;
    }
    return false;
}

bool isNotificationExist(const QzObject& object, const std::string& notification) {
    return listens(object, notification) ||
           std::any_of(object.m_children.begin(), object.m_children.end(),
                       [&](const auto& part) { return listens(*part, notification); });
}

std::vector<QzObject*> getListOfNotificatedObjects(const InLayers& layers, const std::string& notification,
                                                   int layerTag) {
    // Text that doesn't start with a number gives 0 and so reaches all layers on screen, as "1000"
    // does. "12" is limited to layerTag, and so is "12abc", since strtol reads the leading digits.
    const long number = std::strtol(notification.c_str(), nullptr, 10);
    std::vector<QzObject*> objects;
    collectListeners(layers, notification, layerTag, number == 0 || number >= 1000, objects);
    return objects;
}

}  // namespace CCreativeStructHelper
