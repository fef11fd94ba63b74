/*
 * Shows and hides the layers and objects of the open page and controls its sounds, recording and
 * read-along. Loading a layer fills it, has the page show it, then starts its automatic actions,
 * sub-layers first; unloading goes through the sub-layers first too, and stops sounds before the
 * nodes are removed. A tag of -1 marks what isn't loaded. Actions and scripts can call back into
 * these methods, so the state is changed in an order that a repeated call can rely on.
 */
#include "BehaviorManager.h"
#include "CActionsManager.h"
#include "CBook.h"
#include "CMService.h"
#include "FindLayers.h"
#include "HubkitMoreAppsManager.h"
#include "PageResets.h"
#include "PageWorkers.h"
#include "ReadAlongActions.h"
#include "ReadAlongSounds.h"
#include "SimpleRecordEngine.h"
#include "SoundActions.h"
#include "StoryChoices.h"
#include "qzLog.h"
#include "soundItem.h"

// What of the open page is shown, and what sounds.

using namespace CCreativeStructHelper;
using WUX::CMService;

namespace {
enum : int { bookIsOpen = 1, exitDialogIsOpen = 2 };  // states for the back button

// These change more than the page.
constexpr const char *exitDialog = "exitDialogLayer", *recorder = "RecordNew";
}  // namespace

// --- Layers

int CBook::loadLayer(const std::string& name, float x, float y, int z, bool populate, bool intoNextScene) {
    // While the page is in transition, requests by name are refused with 0, the same answer as for
    // a layer that couldn't be shown.
    if (getInSceneTransition()) return 0;
    QzLayer* layer = getLayer(getCurrentScene(), name);
    return loadLayer(layer, getParentLayer(getCurrentScene(), layer), x, y, z, populate, intoNextScene);
}

int CBook::loadLayer(QzLayer* layer, QzLayer* parent, float x, float y, int z, bool populate,
                     bool intoNextScene) {
    if (!layer || !m_page) {
        qzPrint("CBook::loadLayer pLayer is NULL !!!!!");
        qzPrint("CBook::loadLayer - done");
        return 0;
    }
    const std::string name = layer->name.getString();
    if (checkIfLayerIsLoaded(layer)) {
        qzPrint("CBook::loadLayer %s failed layer already loaded", name.c_str());
        // The layer counts as a failed load, but the back button is set again to the state that
        // belongs to the open dialog.
        if (name == exitDialog) CMService::setState(exitDialogIsOpen);
        return 0;
    }
    // A sub-layer is attached to its parent's node, so the parent must be loaded first.
    if (parent && !parent->getEngineNode()) {
        qzPrint("CBook::loadLayer %s failed, because it's partent layer (%s) is not loaded", name.c_str(),
                parent->name.getString().c_str());
        return 0;
    }
    // The content is filled in before the layer is shown, so that the nodes are made from the
    // finished layer.
    PageWorkers::fillLayer(*layer);
    if (!m_page->showLayer(*layer, parent ? parent->getEngineNode() : nullptr, z, intoNextScene)) return 0;
    // With both at 0 the layer stays where the content puts it. As soon as one differs, both are
    // set: x 10 and y 0 place it at (10, 0).
    if (stage::Node* node = x != 0 || y != 0 ? layer->getEngineNode() : nullptr) node->setPosition(x, y);
    // Read before the actions start, since one of them may unload the layer again and set its tag
    // to -1. The caller then still gets the tag it was loaded with.
    const int tag = layer->m_tag;
    qzPrint("CBook::loadLayer %s layer Index %d", name.c_str(), tag);
    layerIsShown(*layer, populate);
    m_behaviors.addBehaviorComponent();
    return tag;
}

// Those on top of it come first.
void CBook::layerIsShown(QzLayer& layer, bool startActions) {
    // Counted by index and with the size read each time, because started actions may change the
    // list. Sub-layers without a node aren't shown and are left out.
    for (size_t i = 0; i < layer.m_subLayers.size(); ++i)
        if (const auto onTop = layer.m_subLayers[i]; onTop->getEngineNode())
            layerIsShown(*onTop, startActions);
    const std::string name = layer.name.getString();
    if (name == exitDialog) CMService::setState(exitDialogIsOpen);
    if (name == recorder) CMService::setMultipleTouchEnabled(false);
    if (startActions) m_page->startAutomaticActions(layer);
}

void CBook::unloadLayer(const std::string& name) {
    qzPrint("CBook::unLoadLayer %s\n", name.c_str());
    unloadLayer(getLayer(getCurrentScene(), name));
}

void CBook::unloadLayer(QzLayer* layer) {
    // This also ends the recursion for sub-layers that aren't loaded, and a second request while
    // the layer is on its way out.
    if (!layer || layer->m_tag == -1) return;
    for (size_t i = 0; i < layer->m_subLayers.size(); ++i) unloadLayer(layer->m_subLayers[i].get());
    stopSoundsOnLayer(layer);
    // Held here because `reset` may let go of the layer's own reference, and the node is still
    // needed for removal from its parent.
    const stage::Ptr<stage::Node> node = layer->getEngineNode();
    layer->m_tag = -1;  // scripts that say goodbye may ask for the same
    layer->reset();
    clearObjects(*layer);
    clearActionGroupsRunningFlag(*layer);
    if (node) node->removeFromParent();
    const std::string name = layer->name.getString();
    if (name == exitDialog) CMService::setState(bookIsOpen);
    // Showing the recorder switched multiple touch off. It is switched on again here unless the
    // other view is open.
    if (name == recorder && !qzServices::HubkitMoreAppsManager::isInView())
        CMService::setMultipleTouchEnabled(true);
    m_engine.clean();
    layer->unloadCompleted();
}

bool CBook::checkIfLayerIsLoaded(const std::string& name) const {
    return checkIfLayerIsLoaded(getLayer(getCurrentScene(), name));
}

bool CBook::checkIfLayerIsLoaded(const QzLayer* layer) const {
    // Both are needed: while a layer is being unloaded its tag is already -1 though its node may
    // still exist, and it counts as not loaded.
    return layer && layer->m_tag != -1 && layer->getEngineNode();
}

void CBook::downloadServerOptions(const std::string& server) {
    QzScene* menu = getCurrentScene();
    // The order matters: the flag is set when the page has the debug layer, so a call on another
    // page doesn't use up the one time this runs.
    if (!getLayer(menu, "debugPlayerLayer") || std::exchange(m_serverOptionsLoaded, true)) return;
    for (QzLayer* choices : addStoryChoices(*menu, server))
        loadLayer(choices, nullptr, 0, 0, -1, true, false);
}

// --- Objects

void CBook::loadObject(QzObject* object, int z) {
    if (!object) return;
    const std::string image = object->image.getStringSafely(0);
    qzPrint("CBook::loadObject %s", image.c_str());
    if (object->m_tag != -1)
        return qzPrint("CBook::loadObject %s failed object already loaded", image.c_str());
    QzLayer* layer = getLayerOfObject(getCurrentScene(), object);
    if (!layer) return qzPrint("CBook::loadObject %s failed could not find parent layer", image.c_str());
    // Actions start when the engine reports a sprite with a positive number; otherwise the object
    // is left without them.
    if (m_engine.newSprite(layer, object, z, false) > 0)
        m_page->startAutomaticActionsOnSingleObject(*object, *layer);
    qzPrint("CBook::loadObject - done");
}

void CBook::unLoadObject(QzObject* object) {
    if (!object) return;
    qzPrint("CBook::unLoadObject %s\n", object->image.getStringSafely(0).c_str());
    // As with layers, the node is held before `reset`, which may drop the object's reference to
    // it. An object without a node is left as it is.
    const stage::Ptr<stage::Node> node = object->getEngineNode();
    if (!node) return;
    object->reset();
    node->removeFromParent();
}

void CBook::removeSprite(QzLayer* layer, QzObject* object) {
    if (layer && object) layer->remove(*object);
}

void CBook::startAutomaticActions() {
    if (m_page) m_page->startAutomaticActionsOnAllLayers();
}

// --- Sounds

void CBook::stopSound(const soundItem& sound) { m_engine.stopSound(sound); }

void CBook::stopSounds() {
    qzPrint("CBook::stopSounds");
    auto sounds = getValidSoundIds(getCurrentScene());
    m_engine.stopSounds(sounds);
}

void CBook::stopSoundsOnLayer(QzLayer* layer) {
    if (!layer) return;
    for (const soundItem& sound : getValidSoundIdsForLayer(*layer)) {
        qzPrint("CBook::stopSoundsOnLayer - sound id = %u", sound.id);
        stopSound(sound);
    }
}

void CBook::stopRecord() {
    // Recording has to end first, so that the file is complete when the page's sounds are replaced
    // by recorded ones below. The variables are cleared even when no page is open.
    QZRecorder::SimpleRecordEngine::sharedEngine().stopRecording();
    if (QzScene* page = getCurrentScene(); page && getScenes()->m_bUseRecordedSound)
        replaceSoundFiles(*page, true);  // with what was recorded just now
    WUX::variables().setVar("start_record", 0);
    WUX::variables().setVar("blockReadAlongSound", 0);
    CQZPlaySoundAction::m_bRecording = false;
}

void CBook::stopReadAlong() {
    if (WUX::variables().getFloatVar("readingMode") == 1 ||
        WUX::variables().getFloatVar("finishReadAlong") == 1)
        return;
    // Looks for a read-along panel that is loaded. Without one nothing is posted.
    const QzLayer* panel = findLayer(InLayers(getCurrentScene()), [](const QzLayer& layer) {
        return layer.m_tag != -1 && isReadAlongLayer(layer);
    });
    // Stopping is asked for with the notification for "read or stop", sent with the panel's first
    // object, or with null if the panel is empty.
    if (panel)
        postNotification(Notification::readOrStop,
                         panel->m_childObjects.empty() ? nullptr : panel->m_childObjects[0].get());
}

void CBook::hideReadAlong() {
    // Both the scenes and the current scene are dereferenced, so an open page is required. During
    // a transition the request is dropped, not kept for later.
    if (!getInSceneTransition() && m_page) CQZReadAlongAction::hide(*getScenes(), *getCurrentScene());
}

void CBook::unhideReadAlong(bool unblock) {
    if (!getInSceneTransition() && m_page)
        CQZReadAlongAction::unHide(*getScenes(), *getCurrentScene(), unblock);
}

void CBook::resetReadAlong(bool unblock) {
    if (!getInSceneTransition() && m_page) CQZReadAlongAction::reset(*getCurrentScene(), unblock);
}
