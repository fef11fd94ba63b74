#include "QzLayer.h"

#include <algorithm>

#include "AuthorMessage.h"
#include "CQZActionsInterfaces.h"
#include "IBehaviorManager.h"
#include "IGraphicInteface.h"
#include "IImageReplacer.h"
#include "InteractiveLayerInterface.h"
#include "Node.h"
#include "ObjectRegistry.h"
#include "OperatorCalculatorInterface.h"
#include "StructFactories.h"
#include "XmlText.h"
#include "qzLog.h"

namespace {
using Interfaces = CQZActionsInterfaces;

InteractiveLayerInterface* interactive(const QzLayer& layer) {
    return dynamic_cast<InteractiveLayerInterface*>(layer.getEngineNode());
}

void takeOffScreen(QzLayer& layer, QzObject& object) {
    if (InteractiveLayerInterface* node = interactive(layer)) node->removeFromActiveKeys(&object);
    if (Interfaces::ms_pGraphicInteface) Interfaces::ms_pGraphicInteface->removeSprite(&layer, &object);
}
}  // namespace

QzLayer::~QzLayer() {
    if (Interfaces::ms_pBehaviorManager) Interfaces::ms_pBehaviorManager->removeBehaviorsOfTarget(this);
    m_childObjects.clear();
    m_subLayers.clear();
    tellObservers(&ILayerObserver::onDestroy);
}

std::string QzLayer::getChildren() const {
    return childRow("qzObject", "Objects", "The objects, from back to front");
}

void QzLayer::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    addBehaviorsTo(element);
    for (const auto& object : m_childObjects) object->addTo(element, "qzObject");
    if (!m_subLayers.empty()) addLayersTo(addElement(element, "qzLayers"), m_subLayers);
}

void QzLayer::DebugPrint() const {
    qzPrint("LAYER: %s", name.getString().c_str());
    for (const auto& object : m_childObjects) object->DebugPrint();
}

QzObject* QzLayer::add(std::unique_ptr<QzObject> object, const QzObject* before) {
    object->setLayer(this);
    auto place = m_childObjects.end();
    if (before)
        place = std::find_if(m_childObjects.begin(), place,
                             [&](const auto& child) { return child.get() == before; });
    return m_childObjects.insert(place, std::move(object))->get();
}

void QzLayer::remove(QzObject& object) {
    if (const auto removed = m_childObjects.take(&object)) takeOffScreen(*this, object);
}

void QzLayer::copyObjectsFrom(QzLayer&& saved) {
    std::vector<std::unique_ptr<QzObject>*> known;  // each is filled once, even when they share an id
    for (auto& object : m_childObjects) known.push_back(&object);
    OwnedRecords<QzObject> fresh;

    for (auto& object : saved.m_childObjects) {
        const auto same = std::find_if(known.begin(), known.end(), [&](const auto* here) {
            return !object->hasDefaultId() && (*here)->getTargetId() == object->getTargetId();
        });
        if (Interfaces::ms_pImageReplacer && !object->imageGroupIndex.atDefault() &&
            !object->activeImageIndex.atDefault())
            Interfaces::ms_pImageReplacer->setGroupImageIndex(object->imageGroupIndex.getInt(),
                                                              object->activeImageIndex.getInt(),
                                                              object->getActiveColorIndex());
        if (same == known.end()) {
            fresh.push_back(std::move(object));
            continue;
        }
        std::unique_ptr<QzObject>& here = **same;
        known.erase(same);
        if (typeid(*here) == typeid(*object)) {
            here->assign(*object);
        } else {
            takeOffScreen(*this, *here);
            here = std::move(object);
            here->setLayer(this);
        }
    }
    for (auto& object : fresh) add(std::move(object));
}

void QzLayer::sortChildrenByZorder(int objectType) {
    std::vector<std::pair<int, size_t>> order;  // z, and where the object stands now
    for (size_t i = 0; i < m_childObjects.size(); ++i)
        if (objectType == -1 || m_childObjects[i]->type.getEnum() == objectType)
            order.emplace_back(m_childObjects[i]->zOrder.getInt(), i);
    const auto places = order;
    std::sort(order.begin(), order.end());

    std::vector<std::unique_ptr<QzObject>> sorted;
    for (const auto& [z, from] : order) sorted.push_back(std::move(m_childObjects[from]));
    for (size_t i = 0; i < places.size(); ++i) m_childObjects[places[i].second] = std::move(sorted[i]);
}

bool QzLayer::getLoadAtInitValue() const {
    const std::string& script = loadAtInitScript.getString();
    if (script.empty()) return loadAtInit.getBool();
    return Interfaces::ms_pOperatorCalculator &&
           Interfaces::ms_pOperatorCalculator->runConditionScript(script);
}

void QzLayer::loadCompleted() { tellObservers(&ILayerObserver::onLoad); }

void QzLayer::reset() {
    tellObservers(&ILayerObserver::onReset);
    if (InteractiveLayerInterface* layer = interactive(*this)) layer->onExitCleanup();
    m_pEngineNode = nullptr;
}

void QzLayer::addObserver(ILayerObserver* observer) {
    if (std::find(m_observers.begin(), m_observers.end(), observer) == m_observers.end())
        m_observers.emplace_back(observer);
}

void QzLayer::tellObservers(void (ILayerObserver::*event)(QzLayer*)) {
    for (size_t i = 0; i < m_observers.size(); ++i)
        if (ILayerObserver* observer = m_observers[i].get()) (observer->*event)(this);
}

void QzLayer::putIntoPhysicalWorld(PhysicalObject& object) {
    if (InteractiveLayerInterface* layer = interactive(*this))
        layer->putIntoPhysicalWorld(object);
    else
        qzPrint("layer %s isn't on screen: it has no physical world", name.getString().c_str());
}

void QzLayer::getTextures(std::set<std::string>& files, bool force) {
    if (!force && !getLoadAtInitValue()) return;
    for (const auto& object : m_childObjects) object->getTextures(files);
    for (const auto& layer : m_subLayers) layer->getTextures(files, force);
}

void QzLayer::createObjectAsChild(const WUX::DoubleMapWrapper& properties) {
    const auto& texts = properties.getMap();
    const auto type = texts.find("qzType");
    auto object = CCreativeStructObjectsFactory::instance().create(
        CObjectsTypeEnumData.resolve(type == texts.end() ? "" : type->second));
    if (!object) {
        authorMessage(
            "createObjectAsChild: \"" + (type == texts.end() ? "" : type->second) + "\" is no object type",
            "Error");
        return;
    }
    // A script may hand over more than this type knows.
    const std::string layer = name.getString();
    std::string error;
    for (const auto& [key, text] : texts) object->putAttributeVal(key, text, layer, error);
    for (const auto& [key, values] : properties.getDoubleMap()) {
        Attributes attributes;
        for (const auto& [attribute, text] : values) attributes.add(attribute, text);
        object->putVal(key, "", layer, error, attributes);
    }
    add(std::move(object));
}

void QzLayer::removeChildObjectWithId(const std::string& id) {
    const std::vector<QzObject*> objects = ObjectRegistry::withId(id);
    for (auto object = objects.rbegin(); object != objects.rend(); ++object)
        if ((*object)->m_pLayer == this) return remove(**object);
}

std::shared_ptr<QzLayer> takeLayer(Layers& layers, const QzLayer& layer) {
    auto taken = layers.take(&layer);
    for (size_t i = 0; !taken && i < layers.size(); ++i) taken = takeLayer(layers[i]->m_subLayers, layer);
    return taken;
}

void addLayersTo(TiXmlElement& element, const Layers& layers) {
    static constexpr const char* names[]{"qzLayer", "qzDialogLayer", "qzExternalGameLayer"};
    for (const auto& layer : layers) layer->addTo(element, names[layer->layerType()]);
}
