/*
 * Finds scenes in a book by index, address or name, and layers in a tree by name, tag, child or
 * object. The layer searches hand a test to findLayer and take its first match, so the search
 * order decides between duplicates. Pointers that come back point into the lists of the book or of
 * a parent layer; the caller doesn't own them.
 */
#include "FindLayers.h"

#include <algorithm>

#include "AuthorMessage.h"
#include "Director.h"
#include "FindObjects.h"
#include "Ranges.h"
#include "qzLog.h"

// InLayers keeps only a reference, so a null scene needs an empty list that outlives every search.
const Layers InLayers::none;

namespace CCreativeStructHelper {

QzScene* getScene(const QzScenes* book, int index) {
    return book && index >= 0 && index < int(book->m_scenes.size()) ? book->m_scenes[index].get() : nullptr;
}

QzScene* getScene(const QzScenes* book, const std::string& name) {
    // An unknown name gives −1 here, which the overload for an index turns into null.
    return getScene(book, findSceneByName(book, name));
}

int getSceneIndex(const QzScenes* book, const QzScene* scene) {
    for (size_t i = 0; book && i < book->m_scenes.size(); ++i)
        if (book->m_scenes[i].get() == scene) return int(i);
    return -1;
}

int findSceneByName(const QzScenes* book, const std::string& name) {
    // All names are tried before any file: "page3" finds a scene with the file "page3.xml" only if
    // no scene is named "page3".
    for (size_t i = 0; book && i < book->m_scenes.size(); ++i)
        if (book->m_scenes[i]->name.getString() == name) return int(i);
    // What is read on demand goes by its file until then, and so do the links to it.
    for (size_t i = 0; book && i < book->m_scenes.size(); ++i)
        if (book->m_scenes[i]->m_importFile == name + ".xml") return int(i);
    return -1;
}

std::string getCurrentSceneNameSafe() {
    const QzScene* scene = stage::Director::get().runningScene() ? getCurrentScene() : nullptr;
    return scene ? scene->name.getString() : "UNKNOWN";
}

bool isPageInPagesFilter(const QzScene& scene, int page) {
    return scene.menuPagesList.atDefault() || qzUtils::isInRange(scene.menuPagesList.getString(), page);
}

std::string getFlurrySceneName(const QzScene* scene) {
    if (scene && !scene->name.atDefault()) return scene->name.getString();
    qzLog(6, "QZ", "CCreativeStructHelper::getFlurrySceneName - Scene doesn't exist");
    return "Scene name doesn't exist";
}

QzLayer* getLayer(const InLayers& layers, const std::string& name) {
    return findLayer(layers, [&](const QzLayer& layer) { return layer.name.getString() == name; });
}

QzLayer* getLayer(const InLayers& layers, int tag) {
    // Layers off screen share the tag −1, so asking for −1 finds the first of those, not null.
    return findLayer(layers, [&](const QzLayer& layer) { return layer.m_tag == tag; });
}

QzLayer* getParentLayer(const InLayers& layers, const QzLayer* layer) {
    return findLayer(layers, [&](const QzLayer& parent) {
        return std::any_of(parent.m_subLayers.begin(), parent.m_subLayers.end(),
                           [&](const auto& child) { return child.get() == layer; });
    });
}

Layers& getLayerVector(QzScene& scene, const QzLayer* layer) {
    // A layer that isn't in the scene at all has no parent either, and also gets the scene's list.
    // The list is the live one, so changes to it change the content.
    QzLayer* parent = getParentLayer(&scene, layer);
    return parent ? parent->m_subLayers : scene.m_layers;
}

QzLayer* getLayerToApplyAction(const InLayers& layers, QzLayer* layer, int levels) {
    // With 3 levels the loop climbs twice, to the parent and then to its parent; with 1 or less it
    // doesn't climb. Where no parent is left, it stays on the outermost layer reached.
    while (--levels > 0) {
        QzLayer* parent = getParentLayer(layers, layer);
        if (!parent) break;
        layer = parent;
    }
    return layer;
}

QzLayer* getLayerOfObject(const InLayers& layers, const QzObject* object) {
    // Looks at the layer's direct objects only, while the search by tag below also finds their
    // parts.
    return findLayer(layers, [&](const QzLayer& layer) {
        return std::any_of(layer.m_childObjects.begin(), layer.m_childObjects.end(),
                           [&](const auto& child) { return child.get() == object; });
    });
}

QzLayer* getLayerOfObject(const InLayers& layers, int tag) {
    return findLayer(layers, [&](const QzLayer& layer) { return getObject(&layer, tag); });
}

bool layerUsesPhysics(const QzLayer& layer) {
    return !layer.sceneUsesWord.atDefault() ||
           std::any_of(layer.m_childObjects.begin(), layer.m_childObjects.end(),
                       [](const auto& object) { return objectUsesPhysics(*object); });
}

void reportMissingLayer(const std::string& action, const std::string& name, const QzScene& page) {
    if (name.empty() || name == "0") return;
    authorMessage(action + ": there is no layer " + name + " on page " + page.name.getString(), "XML Error");
}

}  // namespace CCreativeStructHelper
