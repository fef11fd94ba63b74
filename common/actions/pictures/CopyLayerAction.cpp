/*
 * Puts a copy of one of the open page's layers onto another page, either as one picture drawn from
 * it or as a record with its objects. The target page is loaded and the copy built first; then
 * layers of the same name make room and the copy is inserted. Place, rotation and scale are read
 * from the engine nodes, which show what has been moved while the records may still hold the old
 * values. Drawn pictures become files in the documents folder, and the new objects refer to them
 * by name.
 */
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "DocumentsFile.h"
#include "FindLayers.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "LayerStructs.h"
#include "RenderTexture.h"
#include "Rounding.h"
#include "SpecialLayers.h"
#include "Units.h"
#include "qzLog.h"

// A layer that a child has changed, on another page of the book.

using Interfaces = CQZActionsInterfaces;
using CCreativeStructHelper::getLayer;
using stage::Node;

namespace {

// A picture that was drawn in the size in which it is to be shown; null when it can't be saved.
std::unique_ptr<QzObject> pictureObject(Node* drawn, const std::string& name) {
    // The cast gives null for null as well, so a missing engine or node needs no test of its own
    // and ends at the check below.
    auto* picture = dynamic_cast<stage::RenderTexture*>(drawn);
    const std::string image = "render_" + name, file = newDocumentsFile(image);
    if (!picture || file.empty() || !picture->save(file)) return nullptr;
    auto object = std::make_unique<QzObject>();
    object->image.setStringList(image);  // its layer may be saved, and the documents may move
    object->basePosition.setPos({50, 50});
    // Cancels the engine's factor: where scaleX(1) is 2, the object gets 0.5, and the picture
    // shows in the size in which it was drawn.
    object->scaleX.setFloat(1 / Qz2Engine::scaleX(1));
    object->scaleY.setFloat(1 / Qz2Engine::scaleY(1));
    return object;
}

// The result has the layer's name and a single object. A layer "hat" is written as
// "render_hat.png"; if that fails, there is no copy.
std::shared_ptr<QzLayer> pictureOf(const QzLayer& layer) {
    const std::string name = layer.name.getString();
    IGraphicInteface* engine = Interfaces::ms_pGraphicInteface;
    auto object = pictureObject(
        engine ? engine->createRenderTextureFromNode(layer.getEngineNode(), {}) : nullptr, name + ".png");
    if (!object) return nullptr;
    auto copy = std::make_shared<QzLayer>();
    copy->name.setString(name);
    copy->add(std::move(object));
    return copy;
}

// What was drawn in the place of an object becomes a picture; null when there is nothing to show.
std::unique_ptr<QzObject> drawing(const QzObject& source) {
    // "a/b/cat.png" gives "cat.png". Without a slash rfind returns npos, adding 1 wraps round to
    // 0, and the whole name remains.
    const std::string image = source.image.getStringSafely(0), name = image.substr(image.rfind('/') + 1);
    auto picture = name.empty() ? nullptr : pictureObject(source.getEngineNode(), name);
    if (!picture) return nullptr;
    // Place and scale aren't set here, as copyOf takes them from the node afterwards.
    picture->zOrder = source.zOrder;
    picture->visible = source.visible;
    return picture;
}

// Where it was moved to, it is from now on.
template <class Record>
void keepPlace(Record& record, const Node& node) {
    const stage::Point place = locationToPercentage(node.position());
    record.basePosition.setPos({place.x, place.y});
    record.rotate.setFloat(node.rotation());
}

// As if content had said so: the other page begins with it.
void keepPicture(QzObject& copy, const QzObject& source) {
    std::string error;
    if (!source.activeImageIndex.atDefault())
        copy.putVal("qzActiveImageIndex", std::to_string(source.activeImageIndex.getInt()), "", error);
}

std::shared_ptr<QzLayer> copyOf(const QzLayer& layer) {
    // The leading colons reach the global template, which this function's own name would hide.
    std::shared_ptr<QzLayer> copy = ::copyOf<QzLayer>(layer);
    copy->m_zOrder = -1;
    if (const Node* plane = layer.getEngineNode()) {
        keepPlace(*copy, *plane);
        copy->scale.setFloat(plane->scale());
    }
    // The list is emptied and filled again through add, so that drawings can replace their objects
    // and those with nothing to show are left out.
    auto copies = std::exchange(copy->m_childObjects, {});
    for (size_t i = 0; i < copies.size(); ++i) {
        // The copies have no say in what is on show; the source at the same index has the node.
        const QzObject& source = *layer.m_childObjects[i];
        const bool isDrawn = source.type.getEnum() == valueOf(CObjectsTypeEnumData, "renderTexture");
        auto object = isDrawn ? drawing(source) : std::move(copies[i]);
        if (!object) continue;
        if (const Node* node = source.getEngineNode()) {
            keepPlace(*object, *node);
            if (!isDrawn) keepPicture(*object, source);
            // The node's scale includes the engine's factor, which is divided out: 3 on the node
            // with a factor of 2 is stored as 1.5. For drawings this replaces the scale from
            // pictureObject.
            object->scaleX.setFloat(node->scaleX() / Qz2Engine::scaleX(1));
            object->scaleY.setFloat(node->scaleY() / Qz2Engine::scaleY(1) / roundingOfHeight(*object));
        }
        copy->add(std::move(object));
    }
    return copy;
}

// An older copy goes only once the new one is complete.
void CQZCopyLayer(const QzActionCopyLayer& data, const ActionInfo& info) {
    using namespace CCreativeStructHelper;
    const std::string name = data.name.getString(), page = data.sceneName.getString();
    const std::string parentName = data.parentLayer.getString();
    const int index = findSceneByName(info.pQzScenes.get(), page), z = data.zOrder.getInt();
    // Loaded before it is looked up, so that the search for the parent sees the page's layers.
    if (index >= 0 && Interfaces::ms_pContentController)
        Interfaces::ms_pContentController->loadScene(index, nullptr);
    QzScene* target = getScene(info.pQzScenes.get(), index);
    if (!target) return qzLog(6, "QZ", "CQZCopyLayer::update - cant find scene with name: %s", page.c_str());
    const QzLayer* source = getLayer(info.pQzScene.get(), name);
    if (!source || target == info.pQzScene.get()) return;
    // Looked up afresh each time, since removing an old copy can take the parent with it. The new
    // copy then goes among the page's own layers.
    const auto parent = [&] { return parentName.empty() ? nullptr : getLayer(target, parentName); };
    if (!parentName.empty() && !parent())
        return qzLog(6, "QZ", "CQZCopyLayer::update - cant find parent layer with name: %s",
                     parentName.c_str());

    const bool isPicture = data.createSpriteFromLayer.getBool();
    std::shared_ptr<QzLayer> copy = isPicture ? pictureOf(*source) : copyOf(*source);
    if (!copy) return;
    // Has to follow copyOf, which sets the scale from the node.
    if (!isPicture && z == -1) copy->scale.setFloat(0);
    while (const QzLayer* old = getLayer(target, name)) takeLayer(target->m_layers, *old);
    Layers& layers = parent() ? parent()->m_subLayers : target->m_layers;
    // Only a picture at the top level can choose its place. Among 4 layers, 2 puts it before the
    // third, while 4 is out of range and puts it last.
    const bool hasPlace = isPicture && &layers == &target->m_layers && !data.zOrder.atDefault() && z >= 0 &&
                          size_t(z) < layers.size();
    layers.insert(hasPlace ? layers.begin() + z : layers.end(), std::move(copy));
    // Comes after the insertion, which has shifted the layers behind it.
    initLayersZOrder(target->m_layers);
}

}  // namespace

void registerCopyLayerAction(CActionsFactory& actions) { actions.add("copyLayer", CQZCopyLayer); }
