/*
 * Owns the objects and sublayers of a layer and carries them through saving, merging, reset and
 * removal. Objects that come in through add() are tied to the layer; discard() detaches them from
 * graphics, behaviours and the registry before it puts off their deletion. copyObjectsFrom()
 * merges a saved layer into this one by matching their objects. forEachObject() and
 * tellObservers() walk a snapshot or an index, because the code they call may change the lists.
 */
#include "QzLayer.h"

#include <tinyxml.h>

#include <algorithm>
#include <map>
#include <set>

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

// Parents come before their children. What is called must not change m_children, which is being
// walked.
void withParts(QzObject& object, const std::function<void(QzObject&)>& use) {
    use(object);
    for (const auto& child : object.m_children) withParts(*child, use);
}

// Saved objects aren't filed when they are read.
void fileUnderItsId(QzObject& object) {
    if (!object.hasDefaultId() && !std::ranges::count(ObjectRegistry::withId(object.getTargetId()), &object))
        ObjectRegistry::add(object);
}

using Parts = std::set<std::string_view>;  // elements of an object; none stands for all

// By which a saved object is found again: its id, or else what these parts say.
std::string nameOf(const QzObject& object, const Parts& parts) {
    if (!object.hasDefaultId()) return object.getTargetId();
    TiXmlElement element("qzObject");
    object.AddMembersToXml(element);
    TiXmlPrinter printer;
    for (const TiXmlNode* part = element.FirstChild(); part; part = part->NextSibling())
        if (parts.empty() || parts.contains(part->ValueStr())) part->Accept(&printer);
    return printer.Str();
}

// Where each saved object stands here; null for those that don't. Each place is taken once, even when several
// share an id. Play changes most of an object without an id, and an update of the book may change its groups.
// What load-time passes make is found only as it was saved by older players.
std::vector<std::unique_ptr<QzObject>*> placesOf(const OwnedRecords<QzObject>& saved,
                                                 OwnedRecords<QzObject>& here) {
    std::vector<std::unique_ptr<QzObject>*> places(saved.size());
    // From strict to loose: first the id or the whole XML must agree, then type, image and action
    // groups, at last type and image. Objects matched in one round are left out of the next, so a
    // loose match can't take a place that an exact one has found.
    for (const Parts& parts : {Parts{}, {"qzType", "qzImage", "qzActionsGroup"}, {"qzType", "qzImage"}}) {
        std::multimap<std::string, std::unique_ptr<QzObject>*> known;
        for (auto& object : here)
            if ((parts.empty() || !object->isGenerated()) && !std::ranges::count(places, &object))
                known.emplace(nameOf(*object, parts), &object);
        for (size_t i = 0; i < saved.size(); ++i) {
            if (places[i]) continue;
            // Equal names keep the order of the list: of two saved objects with the id "star", the
            // first gets the first "star" here and the second the next. extract() uses the entry
            // up, so a third would find none.
            const auto [first, last] = known.equal_range(nameOf(*saved[i], parts));
            if (first != last) places[i] = known.extract(first).mapped();
        }
    }
    return places;
}

// It is of the same class, or the plain picture that load-time passes made of this object.
bool canBe(const QzObject& saved, const QzObject& here) {
    return typeid(saved) == typeid(here) ||
           (!here.m_expandedInScenes.empty() && saved.type.getEnum() == here.type.getEnum());
}

// Images or colours, to which the book may have added some since.
bool hasAllOf(const void* saved, const void* here, const MemberRow& row) {
    // If the save has images a, b and the book now has a, b, c, this is true and the longer list
    // stays.
    return row.value == &valueType<CMultipleItem> &&
           static_cast<const CMultipleItem*>(here)->beginsWith(*static_cast<const CMultipleItem*>(saved));
}

// What the object does, and what load-time passes made of it, is the book's; the rest comes back.
void bringBack(QzObject& saved, QzObject& here, OwnedRecords<QzObject>& replaced) {
    const CBaseEnum type = here.type;
    // Compared before the loop, which can overwrite here.image. With the book's thumbnails in the
    // saved object, the loop copies back what was there.
    if (here.image.beginsWith(saved.image)) saved.thumbnails = here.thumbnails;
    for (const MemberRow& row : saved.recordClass().members())
        if (const MemberRow* own = here.recordClass().find(row.key);
            own && own->value == row.value && !hasAllOf(row.in(saved), own->in(here), row))
            own->value->copy(own->in(here), row.in(saved));
    here.type = type;
    // The saved children move in: copies would have no ids, tags or behaviours.
    for (auto& child : std::exchange(here.m_children, std::move(saved.m_children)))
        (child->isGenerated() ? here.m_children : replaced).push_back(std::move(child));
}

// One that was never changed leaves its group without an image, unless another object has brought one.
void wearAgain(const QzObject& saved) {
    IImageReplacer* images = Interfaces::ms_pImageReplacer;
    const int group = saved.imageGroupIndex.getInt();
    if (!images || saved.imageGroupIndex.atDefault()) return;
    if (!saved.activeImageIndex.atDefault())
        images->setGroupImageIndex(group, saved.activeImageIndex.getInt(), saved.getActiveColorIndex());
    else if (images->getGroupImageIndex(group) == IImageReplacer::hidden)
        images->setGroupImageIndex(group, IImageReplacer::none, saved.getActiveColorIndex());
}

struct RemovedObject : stage::Counted {
    explicit RemovedObject(std::unique_ptr<QzObject> removed) : object(std::move(removed)) {}
    const std::unique_ptr<QzObject> object;
};
}  // namespace

QzLayer::QzLayer() = default;
QzLayer::QzLayer(const QzLayer&) = default;
QzLayer& QzLayer::operator=(const QzLayer&) = default;

// Behaviours go while the objects still exist. Observers hear of the end last, when the layer is
// empty and the parts of derived classes are already destroyed, so they can use it as a plain
// QzLayer only.
QzLayer::~QzLayer() {
    if (Interfaces::ms_pBehaviorManager) Interfaces::ms_pBehaviorManager->removeBehaviorsOfTarget(this);
    while (!m_childObjects.empty()) std::exchange(m_childObjects, {});  // their scripts may change the list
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
    // If before isn't in the list, place stays at the end, as it does for null.
    if (before)
        place = std::find_if(m_childObjects.begin(), place,
                             [&](const auto& child) { return child.get() == before; });
    return m_childObjects.insert(place, std::move(object))->get();
}

void QzLayer::remove(QzObject& object) {
    if (auto removed = m_childObjects.take(&object)) discard(std::move(removed));
}

void QzLayer::discard(std::unique_ptr<QzObject> object) {
    // Takes an object that has already left its list, from remove() or from a merge. It is marked
    // with its descendants first, so that code called further down can see that they are going,
    // and their playing sounds pass to the layer so as not to be lost with them.
    withParts(*object, [this](QzObject& each) {
        each.markRemoved();
        std::ranges::move(std::exchange(each.m_playingSounds, {}), std::back_inserter(m_soundsOfRemoved));
    });
    if (InteractiveLayerInterface* node = interactive(*this)) node->removeFromActiveKeys(object.get());
    if (Interfaces::ms_pGraphicInteface) Interfaces::ms_pGraphicInteface->removeSprite(this, object.get());
    object->reset();
    object->setLayer(nullptr);
    withParts(*object, [](QzObject& each) {
        if (Interfaces::ms_pBehaviorManager) Interfaces::ms_pBehaviorManager->removeBehaviorsOfTarget(&each);
        ObjectRegistry::remove(each);
    });
    // Callers up the stack, such as a script of this very object, may still use it, so it isn't
    // deleted here.
    stage::releaseLater(stage::make<RemovedObject>(std::move(object)));
}

void QzLayer::forEachObject(const std::function<void(QzObject&)>& use) const {
    // Weak pointers let the callee add or remove objects: a deleted one is skipped, an added one
    // isn't visited.
    std::vector<stage::Weak<QzObject>> objects;
    objects.reserve(m_childObjects.size());
    for (const auto& object : m_childObjects) objects.emplace_back(object.get());
    for (const auto& object : objects)
        if (object) use(*object.get());
}

void QzLayer::numberObjects() {
    // The counter runs on between calls. With it at 3, objects with no z, 7 and no z end up with
    // 3, 7 and 4, and the next one gets 5.
    for (const auto& object : m_childObjects)
        if (object->zOrder.atDefault()) object->zOrder.setInt(m_nextZOrder++);
}

void QzLayer::copyObjectsFrom(QzLayer&& saved) {
    // The places point at slots of m_childObjects, so that list must not grow or shrink until the
    // loop is done; new objects wait in fresh and ousted ones in replaced.
    const auto places = placesOf(saved.m_childObjects, m_childObjects);
    OwnedRecords<QzObject> fresh, replaced;
    std::vector<QzObject*> arrived;

    for (size_t i = 0; i < places.size(); ++i) {
        std::unique_ptr<QzObject>& object = saved.m_childObjects[i];
        wearAgain(*object);
        if (!places[i]) {
            fresh.push_back(std::move(object));
            continue;
        }
        std::unique_ptr<QzObject>& here = *places[i];
        if (object->zOrder.atDefault()) object->zOrder = here->zOrder;
        // bringBack() keeps the object that is here, so pointers to it stay good; otherwise the
        // saved object takes over the slot and thus the position.
        if (canBe(*object, *here))
            bringBack(*object, *here, replaced);
        else
            replaced.push_back(std::exchange(here, std::move(object)));
        here->setLayer(this);
        arrived.emplace_back(here.get());
    }
    for (auto& object : fresh) arrived.emplace_back(add(std::move(object)));
    for (auto& object : replaced) discard(std::move(object));
    saved.m_childObjects.clear();
    // Discarding may run code that removes objects which have just arrived. As their deletion is
    // put off, they can still be asked, but they must not be filed again.
    for (QzObject* object : arrived)
        if (!object->isRemoved()) withParts(*object, fileUnderItsId);
}

void QzLayer::sortChildrenByZorder(int objectType) {
    std::vector<std::pair<int, size_t>> order;  // z, and where the object stands now
    for (size_t i = 0; i < m_childObjects.size(); ++i)
        if (objectType == -1 || m_childObjects[i]->type.getEnum() == objectType)
            order.emplace_back(m_childObjects[i]->zOrder.getInt(), i);
    // The slots of the chosen objects, in list order. The sorted objects go back into just these,
    // and other types stay put for now: z 5, 9, 2, where 9 is of another type, becomes 2, 9, 5.
    const auto places = order;
    std::sort(order.begin(), order.end());

    std::vector<std::unique_ptr<QzObject>> sorted;
    for (const auto& [z, from] : order) sorted.push_back(std::move(m_childObjects[from]));
    for (size_t i = 0; i < places.size(); ++i) m_childObjects[places[i].second] = std::move(sorted[i]);

    const auto z = [this](size_t i) { return m_childObjects[i]->zOrder.getInt(); };
    // Chosen objects now move toward the front past greater ones: 2, 9, 5 becomes 2, 5, 9. Swaps
    // touch no index above the slot at hand, so the later slots still hold.
    for (const auto& place : places)
        for (size_t i = place.second; i > 0 && z(i - 1) > z(i); --i)
            std::swap(m_childObjects[i - 1], m_childObjects[i]);
}

bool QzLayer::getLoadAtInitValue() const {
    const std::string& script = loadAtInitScript.getString();
    if (script.empty()) return loadAtInit.getBool();
    // A script overrides the flag; without a calculator to run it, the answer is false.
    return Interfaces::ms_pOperatorCalculator &&
           Interfaces::ms_pOperatorCalculator->runConditionScript(script);
}

void QzLayer::loadCompleted() { tellObservers(&ILayerObserver::onLoad); }

void QzLayer::reset() {
    tellObservers(&ILayerObserver::onReset);
    // remove() changes the list, which forEachObject() allows, and it still needs the engine node,
    // so the node is cleared last.
    forEachObject([this](QzObject& object) {
        if (object.m_bGoesWithLayer) remove(object);
    });
    if (InteractiveLayerInterface* layer = interactive(*this)) layer->onExitCleanup();
    m_pEngineNode = nullptr;
}

void QzLayer::addObserver(ILayerObserver* observer) {
    if (std::find(m_observers.begin(), m_observers.end(), observer) == m_observers.end())
        m_observers.emplace_back(observer);
}

void QzLayer::tellObservers(void (ILayerObserver::*event)(QzLayer*)) {
    // The size is read anew on each turn, since an observer may add others; one that is gone gives
    // null.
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
    // This skips the sublayers too. With force, neither this layer nor those below are asked.
    if (!force && !getLoadAtInitValue()) return;
    forEachObject([&](QzObject& object) { object.getTextures(files); });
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
    object->m_isAuthors = true;
    // A script may hand over more than this type knows.
    const std::string layer = name.getString();
    std::string error;
    // The object is filled before it joins the layer. The outcome of a key isn't checked, so one
    // that fails doesn't stop the rest.
    for (const auto& [key, text] : texts) object->putAttributeVal(key, text, layer, error);
    for (const auto& [key, values] : properties.getDoubleMap()) {
        Attributes attributes;
        for (const auto& [attribute, text] : values) attributes.add(attribute, text);
        object->putVal(key, "", layer, error, attributes);
    }
    add(std::move(object));
}

void QzLayer::removeChildObjectWithId(const std::string& id) {
    // Walked from the front of the picture, so of several objects with this id the frontmost goes.
    // It returns at once because the removal can invalidate the iterator.
    for (auto object = m_childObjects.rbegin(); object != m_childObjects.rend(); ++object)
        if (!(*object)->hasDefaultId() && (*object)->getTargetId() == id) return remove(**object);
}

std::shared_ptr<QzLayer> takeLayer(Layers& layers, const QzLayer& layer) {
    // Searches this list first, then the sublayers depth-first. The result is null if the layer is
    // nowhere; otherwise it keeps the layer alive for the caller.
    auto taken = layers.take(&layer);
    for (size_t i = 0; !taken && i < layers.size(); ++i) taken = takeLayer(layers[i]->m_subLayers, layer);
    return taken;
}

void addLayersTo(TiXmlElement& element, const Layers& layers) {
    // Indexed by the layer's type, so the order has to follow eLayerType, and a new type needs a
    // name here.
    static constexpr const char* names[]{"qzLayer", "qzDialogLayer", "qzExternalGameLayer"};
    for (const auto& layer : layers) layer->addTo(element, names[layer->layerType()]);
}
