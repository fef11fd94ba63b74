/*
 * Walks the layers of scenes, the layers on top of them and the dialogs of the book, and hands
 * each object to the expanders that are registered for its type. The list of scenes kept in each
 * object decides which expanders still have to run.
 */
#include "CCompundsFactory.h"

#include <algorithm>

#include "ForEachRecord.h"
#include "QzPlatformDialog.h"

CCompundsFactory& CCompundsFactory::instance() {
    static CCompundsFactory factory;
    return factory;
}

void CCompundsFactory::expandAllCompounds(QzScenes& book) const {
    for (const auto& scene : book.m_scenes) expandCompounds(book, *scene);
}

void CCompundsFactory::expandCompounds(QzScenes& book, QzScene& scene) const {
    forEachRecord(scene.m_layers, [&](QzLayer& layer) { expandWithLayersOnTop(book, scene, layer); });
    for (const auto& dialog : book.m_platformDialogs) expandWithLayersOnTop(book, scene, *dialog);
}

void CCompundsFactory::expandWithLayersOnTop(QzScenes& book, QzScene& scene, QzLayer& layer) const {
    expandCompoundsInLayer(book, scene, layer);
    forEachRecord(layer.m_subLayers, [&](QzLayer& inner) { expandWithLayersOnTop(book, scene, inner); });
}

void CCompundsFactory::expandCompoundsInLayer(QzScenes& book, QzScene& scene, QzLayer& layer) const {
    forEachRecord(layer.m_childObjects, [&](QzObject& object) {
        expandObject(object, {book, scene, layer});
    });
}

void CCompundsFactory::expandObject(QzObject& object, const CompoundPlace& place) const {
    std::vector<int>& scenes = object.m_expandedInScenes;
    // The type is noted before the first expansion, because expanders overwrite it, often with -1
    // or a plain picture; later scenes look it up here.
    if (scenes.empty() && object.type.getEnum() != -1) object.m_expandedAs = object.type.getEnum();
    const auto [first, last] = m_expanders.equal_range(object.m_expandedAs);
    const int scene = place.scene.m_sceneIndex;
    if (first == last || std::find(scenes.begin(), scenes.end(), scene) != scenes.end()) return;
    // Read before the scene is added. An object shared by scenes 0 and 3 gets all its expanders in
    // 0, only those marked forEachScene in 3, and none when 3 is passed again.
    const bool isNew = scenes.empty();
    scenes.push_back(scene);
    for (auto expander = first; expander != last; ++expander)
        if (isNew || expander->second.forEachScene) expander->second.expand(object, place);
}
