/*
 * Passes what controllers ask for on to the scene's records, the touch provider, the notification
 * executor and the variables. Objects are found by walking the scene's layers. The touch provider
 * and the executor are fetched anew for each call and may be null, which gives a default point or
 * no action.
 */
#include "CreativeStructAdapter.h"

#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "INotificationExecutor.h"
#include "ITouchPointProvider.h"
#include "PostNotification.h"
#include "QzScene.h"

namespace {
// Goes depth first: the objects of a layer, then its sublayers, then the next layer. An empty
// prefix matches each object.
void collectByIdPrefix(const Layers& layers, const std::string& prefix, std::list<QzObject*>& found) {
    for (const auto& layer : layers) {
        for (const auto& object : layer->m_childObjects)
            if (object->id.getString().starts_with(prefix)) found.push_back(object.get());
        collectByIdPrefix(layer->m_subLayers, prefix, found);
    }
}
}  // namespace

CreativeStructAdapter& CreativeStructAdapter::instance() {
    static CreativeStructAdapter adapter;
    return adapter;
}

// An id starts with itself, so the prefix search contains the exact match. For "lamp" it may
// collect "lamp1" and "lamp", and the loop picks "lamp". With a duplicate id, the first in walking
// order wins.
QzObject* CreativeStructAdapter::findObjectInScene(QzScene* scene, const std::string& id) {
    for (QzObject* object : findObjectsInScene(scene, id))
        if (object->id.getString() == id) return object;
    return nullptr;
}

// The pointers are borrowed from the layers. A null scene gives an empty list.
std::list<QzObject*> CreativeStructAdapter::findObjectsInScene(QzScene* scene, const std::string& prefix) {
    std::list<QzObject*> found;
    if (scene) collectByIdPrefix(scene->m_layers, prefix, found);
    return found;
}

bool CreativeStructAdapter::isObjectTouched(QzObject* object) { return object && object->isObjectTouched(); }

// The object has no influence: the answer is the provider's moved point.
stage::Point CreativeStructAdapter::getTouchPoint(QzObject*) {
    const ITouchPointProvider* touch = CQZActionsInterfaces::ms_pTouchPointProvider;
    return touch ? touch->getTouchMovedPoint() : stage::Point{};
}

bool CreativeStructAdapter::checkCollision(QzObject* first, QzObject* second, bool boundingBoxOnly) {
    return first && second && second->checkCollision(*first, boundingBoxOnly);
}

void CreativeStructAdapter::executeNotification(const std::string& name, QzObject* sender) {
    postNotification(name, sender);
}

void CreativeStructAdapter::executeTargetedNotification(const std::string& name, QzObject* target) {
    if (INotificationExecutor* executor = CQZActionsInterfaces::ms_pExecutor)
        executor->executeTargetedNotification(name, target);
}

void CreativeStructAdapter::setVariable(const std::string& name, const std::string& value) {
    WUX::variables().setVar(name, value, false);
}

std::string CreativeStructAdapter::getVariable(const std::string& name) {
    return WUX::variables().getStringVar(name);
}
