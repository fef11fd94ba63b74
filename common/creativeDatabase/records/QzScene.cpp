/*
 * Keeps a page's layers, controllers and selected object consistent while the page is open, and
 * writes the scene back to XML. Objects can move between layers: each move transfers the record
 * and its node, and m_movedObjects remembers the first home so that returnMovedObjects can put the
 * records back when the page is left. Controllers are registered by name before they are looked
 * up.
 */
#include "QzScene.h"

#include <tinyxml.h>

#include <algorithm>

#include "Alerts.h"
#include "CQZActionsInterfaces.h"
#include "CreativeStructAdapter.h"
#include "IBehaviorManager.h"
#include "IContentController.h"
#include "Node.h"
#include "XmlText.h"
#include "qzLog.h"

// LinkEndChild takes ownership of the node it gets, while the stored elements are shared and
// const, so the XML tree receives clones.
void addTo(TiXmlElement& element, const FunctionElements& functions) {
    for (const auto& function : functions) element.LinkEndChild(function->Clone());
}

QzScene::QzScene() = default;
QzScene::QzScene(const QzScene&) = default;
QzScene& QzScene::operator=(const QzScene&) = default;

// The controllers are cleared by hand because they sit in a base class, which is destroyed only
// after m_layers, a member of this class.
QzScene::~QzScene() {
    m_controllers = {};  // they know the objects of the layers
    if (CQZActionsInterfaces::ms_pBehaviorManager)
        CQZActionsInterfaces::ms_pBehaviorManager->removeBehaviorsOfTarget(this);
}

std::string QzScene::getChildren() const {
    return childRow("qzLayer", "Layer", "The layers, from back to front");
}

void QzScene::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    addBehaviorsTo(element);
    ::addTo(element, m_functions);
    addLayersTo(element, m_layers);
}

void QzScene::getTextures(std::set<std::string>& files) {
    for (const auto& layer : m_layers) layer->getTextures(files, false);
}

void QzScene::reinsertLayer(std::shared_ptr<QzLayer> layer) {
    const std::string id = layer->getTargetId();
    // The old layer is unloaded while m_layers still holds it, since the controller works on the
    // bare pointer. The new layer then goes to the end of the list; if no layer has its name, it
    // is simply added.
    if (QzLayer* old = findLayer(m_layers, [&](const QzLayer& l) { return l.getTargetId() == id; })) {
        if (IContentController* book = CQZActionsInterfaces::ms_pContentController) book->unloadLayer(old);
        takeLayer(m_layers, *old);
    }
    m_layers.push_back(std::move(layer));
}

// Does nothing unless the object has a layer and a node, and the destination is another layer with
// a node. The record is taken out of its old layer before anything else changes, so a refusal
// there leaves the scene as it was.
void QzScene::moveObjectToLayer(QzObject* object, QzLayer* destination) {
    QzLayer* from = object ? object->m_pLayer.get() : nullptr;
    stage::Node* node = from ? object->getEngineNode() : nullptr;
    if (!node || !destination || from == destination) return;
    qzPrint("move object to layer - object: %s to layer: %s", object->image.getStringSafely(0).c_str(),
            destination->name.getString().c_str());
    stage::Node* plane = destination->getEngineNode();
    if (!plane || node->parent() == plane) return;
    std::unique_ptr<QzObject> record = from->m_childObjects.take(object);
    if (!record) return;  // a part of another object stays with it
    destination->add(std::move(record));

    auto entry = std::find_if(m_movedObjects.begin(), m_movedObjects.end(),
                              [&](const auto& moved) { return moved.object == object; });
    // Home and depth are noted on the first move only, before addChild changes the depth. An
    // object that goes from A at depth 5 to B and then to C keeps the entry A, 5; moving it to A
    // restores 5 and drops the entry.
    if (entry == m_movedObjects.end()) entry = m_movedObjects.insert(entry, {object, from, node->zOrder()});
    if (entry->home == destination) {
        plane->addChild(node, entry->zOrder);
        m_movedObjects.erase(entry);
        destination->sortChildrenByZorder(object->type.getEnum());
    } else {
        // One above the highest child: if that is at 7, the object goes to 8.
        plane->addChild(node, plane->highestChildZ() + 1);
    }
}

void QzScene::returnMovedObjects() {
    // The exchange empties the list before the loop starts. Objects or home layers that no longer
    // exist are skipped.
    for (const auto& [object, home, zOrder] : std::exchange(m_movedObjects, {})) {
        if (!object || !home) continue;
        std::unique_ptr<QzObject> record;
        // This search is run for its side effect: the lambda takes the record out of the first
        // layer that has it, and that success ends the search.
        findLayer(m_layers,
                  [&](QzLayer& layer) { return bool(record = layer.m_childObjects.take(object.get())); });
        if (!record) continue;
        // Only the depth is restored; the node is not given another parent here.
        if (stage::Node* node = object->getEngineNode()) node->setZOrder(zOrder);
        home->add(std::move(record));
        home->sortChildrenByZorder(object->type.getEnum());
    }
}

void QzScene::registerController(const std::string& type, const std::string& controllerName,
                                 const QzInitController* init) {
    if (!m_controllers.createController(type, controllerName, *this, CreativeStructAdapter::instance(), init))
        WUX::qz_alert_user("XML Error", "Cannot register controller named " + controllerName + " of type " +
                                            type +
                                            ". Does such a controller exist? Is it spelled correctly?\n");
}

// Returns null after the alert, so callers must check the result.
Controller* QzScene::getController(const std::string& controllerName) const {
    Controller* controller = m_controllers.getController(controllerName);
    if (!controller)
        WUX::qz_alert_user("XML Error", "Cannot find controller object " + controllerName +
                                            ". Is it registered? Is the name spelled correctly?\n");
    return controller;
}

// The selection is emptied before the old object is told, so a claim made inside unselect finds
// nothing to unselect and cannot loop. With A selected and B claiming, A may claim itself again,
// but the last line still leaves B selected. Claiming null just clears the selection. The new
// object is held weakly meanwhile, in case unselect destroys it.
void QzScene::claimSelection(SelectableObject* object) {
    if (isSelected(object)) return;
    const stage::Weak<SelectableObject> next = object;
    // It may claim, too, as it gives up.
    if (const auto previous = std::exchange(m_selectedObject, {})) previous->unselect();
    m_selectedObject = next;
}
