/*
 * Lends layers of a page to a game and takes the game's additions out again. borrow notes how many
 * objects a layer has at that moment, so the game must add its own after that call; load then
 * shows the layers. The end is either giveBack, which unloads them and deletes the additions, or
 * forget, which leaves their nodes on the screen.
 */
#include "BorrowedLayers.h"

#include "CGamesHelper.h"
#include "FindLayers.h"
#include "MiscCallBacks.h"

QzLayer& BorrowedLayers::borrow(QzScene& scene, const std::string& name, const QzLayer* neighbour) {
    QzLayer* layer = CCreativeStructHelper::getLayer(&scene, name);
    if (!layer) {
        layer = &CGamesHelper::addClosedLayer(scene, name);
        // The new layer starts in the scene's top list and is moved from there to the list of the
        // neighbour.
        auto made = takeLayer(scene.m_layers, *layer);
        CCreativeStructHelper::getLayerVector(scene, neighbour).push_back(std::move(made));
    }
    MiscCallBacks::book().unloadLayer(layer);
    m_layers.push_back({layer, layer->m_childObjects.size()});
    return *layer;
}

size_t BorrowedLayers::keptIn(const QzLayer& wanted) const {
    for (const auto& [layer, kept] : m_layers)
        if (layer == &wanted) return kept;
    // For a layer that wasn't borrowed, all objects count as kept, so none is taken for the
    // game's.
    return wanted.m_childObjects.size();
}

void BorrowedLayers::load() const {
    IContentController& book = MiscCallBacks::book();
    for (const auto& [layer, kept] : m_layers) {
        if (!layer) continue;
        for (size_t i = kept; i < layer->m_childObjects.size(); ++i)
            if (CBaseInt& z = layer->m_childObjects[i]->zOrder; z.atDefault()) z.setInt(int(i + 1));
        book.loadLayer(layer.get(),
                       CCreativeStructHelper::getParentLayer(book.getCurrentScene(), layer.get()), 0, 0, -1,
                       !book.getInSceneTransition());
    }
}

void BorrowedLayers::giveBack() {
    for (const auto& [layer, kept] : std::exchange(m_layers, {})) {
        // Unloaded before its objects are deleted.
        MiscCallBacks::book().unloadLayer(layer.get());
        if (layer) CGamesHelper::removeSprites(*layer.get(), kept);
    }
}

void BorrowedLayers::forget() {
    for (const auto& [layer, kept] : std::exchange(m_layers, {}))
        if (layer) CGamesHelper::forgetSprites(*layer.get(), kept);
}

void AddedGroups::remove() {
    // An object or group that is already gone needs no removal.
    for (const auto& [object, group] : std::exchange(m_groups, {}))
        if (object && group) object->m_actionGroups.take(group.get());
}
