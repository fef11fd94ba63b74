/*
 * Finds objects and layers by id, with preference for the open page. Candidates come from
 * ObjectRegistry, and a test on their layer narrows them down. The current scene comes from the
 * content controller and is worked out again at each call.
 */
#include "CurrentPage.h"

#include <algorithm>

#include "CQZActionsInterfaces.h"
#include "IContentController.h"
#include "ObjectRegistry.h"
#include "QzPlatformDialog.h"
#include "QzScenes.h"
#include "qzLog.h"

namespace {
// The registry appends, so the first match from the back is the newest.
template <class Matches>
QzObject* newest(const std::string& id, Matches matches) {
    const auto& objects = ObjectRegistry::withId(id);
    const auto found = std::find_if(objects.rbegin(), objects.rend(), matches);
    return found == objects.rend() ? nullptr : *found;
}
}  // namespace

QzScene* CCreativeStructHelper::getCurrentScene() {
    const IContentController* book = CQZActionsInterfaces::ms_pContentController;
    const QzScenes* scenes = book ? book->getActiveScenes() : nullptr;
    // −1 stands for a missing book or missing scenes, so the one range check below covers these
    // cases too.
    const int index = scenes ? book->getSceneIndex() : -1;
    if (index >= 0 && index < int(scenes->m_scenes.size())) return scenes->m_scenes[index].get();
    qzPrint("getCurrentScene: no book, or it has no scene %d", index);
    return nullptr;
}

QzObject* CCreativeStructHelper::getObjectByQzId(const QzScene* scene, const std::string& id) {
    return newest(id, [&](const QzObject* object) {
        const QzLayer* layer = object->m_pLayer.get();
        // An object without a layer never matches. With a null scene, only objects in dialogs are
        // left.
        return dynamic_cast<const QzPlatformDialog*>(layer) ||
               (scene && layer &&
                findLayer(scene->m_layers, [&](const QzLayer& other) { return &other == layer; }));
    });
}

QzObject* CCreativeStructHelper::getObjectByQzId(const std::string& id) {
    const auto& objects = ObjectRegistry::withId(id);
    if (objects.empty()) return nullptr;
    // A single candidate is taken wherever it is, without asking for the scene. If pages 1 and 3
    // both hold the id and page 1 is open, the object of page 1 wins, though that of page 3 may be
    // newer.
    QzObject* here = objects.size() > 1 ? getObjectByQzId(getCurrentScene(), id) : nullptr;
    return here ? here : objects.back();
}

// The object must be directly in this layer; those in its sublayers don't count.
QzObject* CCreativeStructHelper::getObjectByQzId(const QzLayer* layer, const std::string& id) {
    return newest(id, [&](const QzObject* object) { return layer && object->m_pLayer == layer; });
}

WUX::IBehaviorTarget* CCreativeStructHelper::getBehaviorTargetById(const std::string& id) {
    if (QzObject* object = getObjectByQzId(id)) return object;
    const QzScene* scene = getCurrentScene();
    return scene ? findLayer(scene->m_layers, [&](const QzLayer& layer) { return layer.getTargetId() == id; })
                 : nullptr;
}
