/*
 * Exchanges placeholders for full pages and back. `loadScene` reads a page's file into its scene
 * and puts its index at the end of `m_loadedScenes`; `unloadScene` takes from the front of that
 * list, so the page opened longest ago goes first. Both rely on `m_shared`, which keeps the book's
 * own layers and scripts from the first load on.
 */
#include "DynamicScenesMgr.h"

#include <algorithm>

#include "BookReader.h"
#include "CQZActionsInterfaces.h"
#include "FindLayers.h"
#include "LoadPasses.h"
#include "ReadAlongScanner.h"
#include "SavedDesigns.h"

using CCreativeStructHelper::getScene;

bool DynamicScenesMgr::loadScene(QzScenes& book, int index, std::shared_ptr<const ContentFile> parsed) {
    QzScene* scene = getScene(&book, index);
    if (!scene || scene->m_importFile.empty()) return true;
    std::erase(m_loadedScenes, index);
    if (!scene->m_bImported) {
        m_shared.try_emplace(index, Shared{{scene->m_layers.begin(), scene->m_layers.end()},
                                           scene->initScript.getStringList()});
        scene->m_layers.clear();
        // The global names this page's functions only during the read. It is put back before the
        // result is looked at, so a faulty file doesn't leave it changed.
        IFunctionsManager* const ofOpenPage =
            std::exchange(CQZActionsInterfaces::ms_pFunctionsManager,
                          &m_functions.try_emplace(index, &m_bookFunctions).first->second);
        const bool read = readDynamicScene(book, *scene, std::move(parsed));
        CQZActionsInterfaces::ms_pFunctionsManager = ofOpenPage;
        auto shared = m_shared[index].layers;
        // Works on a copy, so `m_shared` stays whole for the next placeholder. A named layer that
        // the file brings itself wins over the book's.
        std::erase_if(shared, [&](const auto& layer) {
            return !layer->hasDefaultId() && CCreativeStructHelper::getLayer(scene, layer->name.getString());
        });
        scene->m_layers.insert(scene->m_layers.end(), shared.begin(), shared.end());
        if (!read || !CCreativeStructHelper::finishScene(book, *scene)) {
            putPlaceholder(book, index);
            return false;
        }
        CreativeStruct::ReadAlongScanner(m_graphics).run(book, *scene);
        CCreativeStructHelper::restoreDesigns(*scene);
    }
    m_loadedScenes.push_back(index);
    return true;
}

void DynamicScenesMgr::unloadScene(QzScenes& book, int open) {
    // With a depth of 2 and the pages 1, 4, 2, 7 loaded, 7 being open, 4 − 1 − 2 = 1 page is too
    // many: page 1 goes.
    int tooMany = int(m_loadedScenes.size()) - 1 - std::max(book.scenesCachingDepth.getInt(), 0);
    std::erase_if(m_loadedScenes, [&](int index) {
        if (index == open || tooMany <= 0) return false;
        putPlaceholder(book, index);
        --tooMany;
        return true;
    });
}

QzFunctionsManager& DynamicScenesMgr::functionsOf(int index) {
    const auto own = m_functions.find(index);
    return own == m_functions.end() ? m_bookFunctions : own->second;
}

void DynamicScenesMgr::putPlaceholder(QzScenes& book, int index) {
    m_functions.erase(index);
    // A reference to the slot in the book: the old scene is let go only by the last assignment,
    // after its name and file were copied.
    auto& place = book.m_scenes[size_t(index)];
    auto placeholder = std::make_unique<QzScene>();
    placeholder->name = place->name;
    placeholder->nextSceneName = place->nextSceneName;
    placeholder->m_sceneIndex = place->m_sceneIndex;
    placeholder->m_importFile = place->m_importFile;
    for (const auto& layer : m_shared[index].layers) placeholder->m_layers.push_back(layer);
    for (const std::string& script : m_shared[index].initScripts)
        placeholder->initScript.setStringList(script);
    place = std::move(placeholder);
}
