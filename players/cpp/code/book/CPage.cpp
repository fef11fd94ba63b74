/*
 * Turns a scene into engine nodes, then sets going what starts by itself. `populatePage(true)`
 * creates the engine's next scene and walks down the layer tree: a layer that passes the language
 * filter and is to load at the start gets its node, then its sprites, then its sublayers under
 * that node. Layers put aside in `m_waitingLayers` have a node but stay unfilled until
 * `populatePage(false)`. The automatic actions come after that, since the walk that starts them
 * passes over layers without a node.
 */
#include "CPage.h"

#include <unordered_set>

#include "BackgroundMusic.h"
#include "BehaviorManager.h"
#include "BookshelfStructs.h"
#include "CActionsManager.h"
#include "CMService.h"
#include "CVarsContainer.h"
#include "CannedGroups.h"
#include "ContentLanguages.h"
#include "IGraphicInteface.h"
#include "LogicStructs.h"
#include "Node.h"
#include "PageResets.h"
#include "PictureStructs.h"
#include "QZSimpleAudioEngine.h"
#include "QzExternalLayer.h"
#include "ReadAlongPanel.h"
#include "ReadAlongSounds.h"
#include "RecordingActions.h"
#include "SpecialLayers.h"
#include "TraceScope.h"
#include "qzLog.h"

namespace {
constexpr int automatic = valueOf(CTriggerFlagsData, "automatic");

// Names are compared letter by letter, and only in books whose pixel format is "8": there
// "mainMenu" waits, "mainmenu" doesn't.
bool waitsForTransition(const QzScenes& book, const QzLayer& layer) {
    static const std::set<std::string> menus{"actionsMenuLayer", "pagesLayer", "pagesBackgroung", "mainMenu",
                                             "creditsLayer"};
    return book.pixelFormat.getString() == "8" && menus.contains(layer.name.getString());
}

// The file is looked for at each call, so the answer for the same object can change between two
// visits, or between two calls on one visit.
bool isOnItsWay(const QzObject& object) {
    return object.type.getEnum() == valueOf(CObjectsTypeEnumData, "delayed") &&
           WUX::CMService::lookForFileAgain(object.image.getStringSafely(0)).empty();
}

// Whatever kept the page before from being read aloud is over.
void allowReadingAloud() {
    for (const char* name : {"blockReadAlong", "blockReadAlongSound", "finishReadAlong"})
        WUX::variables().setVar(name, 0);
    WUX::variables().setVar("isReadAlongEnabled", 1);
    restoreReadingMode();
}

// Each item has one for good. Null when it has it already, or can't have any.
QzObject* addActivityIndicator(QzLayer& layer, QzObjectStructDelayedItem& item) {
    // An indicator remembers its item, and that is how an earlier one is found. Null then doesn't
    // mean that no sign is shown: the earlier indicator is itself an object of the layer, and is
    // shown when its own turn comes.
    for (const auto& object : layer.m_childObjects)
        if (const auto* indicator = dynamic_cast<const QzObjectActivityIndicator*>(object.get());
            indicator && indicator->delayedItem == &item)
            return nullptr;
    auto indicator = CCreativeStructHelper::CreateActivityIndicatorObject(item);
    return indicator ? layer.add(std::move(indicator), &item) : nullptr;
}

// What stands for the object on this visit: itself, a sign of waiting, or nothing.
QzObject* toShowFor(QzLayer& layer, QzObject& object) {
    if (auto* variant = dynamic_cast<QzObjectStructVariant*>(&object))
        variant->activeImageIndex.setInt(variant->getVariantImageIndex());
    // While the file is missing the item itself gets no sprite. Once it is there, this branch is
    // passed over and the item is returned below, whereas its indicator gets null: the two change
    // places without being removed from the layer.
    if (auto* item = dynamic_cast<QzObjectStructDelayedItem*>(&object); item && isOnItsWay(*item))
        return addActivityIndicator(layer, *item);
    const auto* indicator = dynamic_cast<QzObjectActivityIndicator*>(&object);
    return indicator && indicator->delayedItem && !isOnItsWay(*indicator->delayedItem.get()) ? nullptr
                                                                                             : &object;
}
}  // namespace

// --- Engine nodes

void CPage::populatePage(bool isPrePageTransition) {
    if (isPrePageTransition) {
        m_engine.createNextScene(m_scene.get());
        allowReadingAloud();
        // Must be noted before the layers are built, because they may start music.
        // `playBackgroundMusic` compares this id with the one it finds later.
        m_musicBefore = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().backgroundMusicId();
        // A page that was read late may have raised the layers that it shares with this one.
        CCreativeStructHelper::initLayersZOrder(m_scene->m_layers);
        populateLayers(m_scene->m_layers, nullptr, true);
        return;
    }
    // The list is emptied before the layers are filled. It holds weak pointers, so a layer that
    // has gone during the transition is skipped.
    for (const auto& layer : std::exchange(m_waitingLayers, {}))
        if (layer) populate(*layer.get(), false);
}

void CPage::populateLayers(const Layers& layers, stage::Node* parent, bool inNextScene) {
    const TraceScope trace("CPage::populateLayers");
    // Scripts decide what is shown, and may change what there is.
    for (size_t i = 0; i < layers.size(); ++i) {
        // Own pointer and index, not an iterator: showing a layer can run scripts that change this
        // list, and the layer must outlive its own removal from it.
        const std::shared_ptr<QzLayer> layer = layers[i];
        if (!CCreativeStructLanguageHelper::doFilterLayerOut(*m_scenes.get(), *layer) &&
            layer->getLoadAtInitValue())
            showLayer(*layer, parent, -1, inNextScene);
    }
}

// True means that the layer has its node. It may still be empty, when its filling was put off
// until the transition is over.
bool CPage::showLayer(QzLayer& layer, stage::Node* parent, int z, bool inNextScene) {
    if (!newLayer(layer, parent, z, inNextScene)) {
        stage::log(6, "QZ", "the layer %s can't be shown", layer.name.getString().c_str());
        return false;
    }
    if (inNextScene && waitsForTransition(*m_scenes.get(), layer))
        m_waitingLayers.emplace_back(&layer);
    else
        populate(layer, inNextScene);
    return true;
}

bool CPage::newLayer(QzLayer& layer, stage::Node* parent, int z, bool inNextScene) {
    auto* hosting = dynamic_cast<QzExternalLayer*>(&layer);
    layer.m_tag = hosting ? m_engine.newExternalGameLayer(hosting, inNextScene)
                          : m_engine.newLayer(&layer, parent, z, inNextScene);
    // The node decides about success, not the tag that the engine returned. Without a node the tag
    // is reset to −1, so that no number of a failed attempt stays behind.
    if (layer.m_pEngineNode) return true;
    layer.m_tag = -1;
    return false;
}

// Sublayers are filled before `loadCompleted` is called, so with B inside A, B completes first,
// unless B was put aside. They also need the node of this layer as their parent.
void CPage::populate(QzLayer& layer, bool inNextScene) {
    populateLayerSprites(layer, inNextScene);
    if (inNextScene && CCreativeStructHelper::isReadAlongLayer(layer))
        readAlongAdjustment(*m_scenes.get(), layer);
    CCreativeStructHelper::clearActionGroupsRunningFlag(layer);
    populateLayers(layer.m_subLayers, layer.getEngineNode(), inNextScene);
    layer.loadCompleted();
}

void CPage::populateLayerSprites(QzLayer& layer, bool inNextScene) {
    qzPrint("CPage::populateLayerSprites Layer Name - %s Number Of Sprites - %zu",
            layer.name.getString().c_str(), layer.m_childObjects.size());
    // Holds listed objects as well as what was shown in their place. An indicator that was just
    // shown for its item is thus not given a second sprite when the loop reaches it in the layer's
    // own list.
    std::unordered_set<const QzObject*> done;
    const auto show = [&](QzObject& listed) {
        if (!done.insert(&listed).second) return;
        QzObject* object = toShowFor(layer, listed);
        if (!object) return;
        done.insert(object);
        object->zOrder = listed.zOrder;
        m_engine.newSprite(&layer, object, object->zOrder.getInt(), inNextScene);
    };
    for (int pass = 0; pass < 2; ++pass) {  // the second for those that were added meanwhile
        layer.numberObjects();
        layer.forEachObject(show);
    }
    layer.m_nextZOrder = 0;
}

// --- What starts by itself

void CPage::startAutomaticActionsOnAllLayers() {
    const TraceScope trace("CPage::startAutomaticActionsOnAllLayers");
    // The flag is raised only if the scene still exists, because the test before it ends the
    // condition early. Later calls return here, so neither actions nor music start twice.
    if (!m_scene || std::exchange(m_bAutomaticActionsStarted, true)) return;
    startAutomaticActionsOnAllLayers(m_scene->m_layers);
    playBackgroundMusic();
}

void CPage::startAutomaticActionsOnAllLayers(const Layers& layers) {
    for (size_t i = 0; i < layers.size(); ++i) {
        const std::shared_ptr<QzLayer> layer = layers[i];
        // The sublayers are skipped along with a layer that isn't shown, as the recursion comes
        // after this line.
        if (!layer->getEngineNode()) continue;
        qzPrint("CPage::startAutomaticActionsOnAllLayers Layer Name - %s", layer->name.getString().c_str());
        startAutomaticActions(*layer);
        startAutomaticActionsOnAllLayers(layer->m_subLayers);
    }
}

// An object's behaviors start before its action groups and may remove it; its groups then stay
// silent. The layer's own behaviors follow when all its objects have had their turn.
void CPage::startAutomaticActions(QzLayer& layer) {
    layer.forEachObject([&](QzObject& object) {
        m_behaviors.startBehaviors(object);
        if (!object.isRemoved()) startAutomaticActionsOnSingleObject(object, layer);
    });
    m_behaviors.startBehaviors(layer);
    if (auto* hosting = dynamic_cast<QzExternalLayer*>(&layer)) hosting->behaviorsStarted();
}

void CPage::startAutomaticActionsOnSingleObject(QzObject& object, QzLayer& layer) {
    // The old value is kept because calls can nest. An inner call finds true and puts true back,
    // so `isStarting` turns false only when the outermost call ends.
    const bool wasStarting = std::exchange(m_isStarting, true);  // a condition may show other layers
    // The size is read again in each round, since playing a group may change the list that is
    // being walked.
    const auto eachAutomatic = [](QzObject& of, const auto& use) {
        for (size_t i = 0; i < of.m_actionGroups.size(); ++i)
            if (of.m_actionGroups[i]->trigger.getFlags() & automatic) use(*of.m_actionGroups[i]);
    };
    // Variables are set beforehand only for groups without a condition: whether another group will
    // play isn't known yet, and its values mustn't show if it doesn't. This has to precede
    // `playAutomatics`, as `EarlyVariables` queues its own step ahead of the group.
    eachAutomatic(object, [&](QzActionsGroup& group) {
        if (!group.condition)
            for (const auto& sequence : group.sequences)
                for (const auto& action : sequence->actions)
                    if (const auto* data = dynamic_cast<const QzActionStructVariable*>(action.get());
                        data && data->type.getEnum() == valueOf(CActionTypeEnumData, "setVariable"))
                        m_earlyVariables.set(*data);
        m_actions.playAutomatics(&layer, &object, &group);
    });
    // Groups of the parts are only played; their variables aren't set beforehand.
    for (const auto& part : object.m_children)
        eachAutomatic(*part,
                      [&](QzActionsGroup& group) { m_actions.playAutomatics(&layer, part.get(), &group); });
    m_isStarting = wasStarting;
}

// Music that goes on from the page before isn't interrupted, unless a game has put its own in the place.
// A game on this page that has begun its own keeps that.
void CPage::playBackgroundMusic() {
    auto& audio = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
    const auto [file, volume, offset] =
        CCreativeStructHelper::getBackGroundMusicParams(*m_scenes.get(), *m_scene.get());
    // Both comparisons are needed. The book's note alone would still match after a game had
    // replaced the music, and the engine's file alone says nothing about what the book last asked
    // for.
    if (file == m_scenes->m_currentBackgroundMusic && file == audio.backgroundMusicFile()) {
        if (offset >= 0) audio.setBackgroundMusicPosition(offset);
        return;
    }
    const bool isOff = WUX::variables().getFloatVar("stopBackgroundMusic") != 0;
    m_scenes->m_currentBackgroundMusic = file;
    // An id other than the one noted in `populatePage` means that something on this page has
    // started music, say 5 now where it was 3. That goes on, and only its volume is set, to 0 if
    // music is switched off.
    if (audio.backgroundMusicId() != m_musicBefore && !audio.backgroundMusicFile().empty())
        return audio.setBackgroundMusicVolume(isOff ? 0 : volume);
    audio.stopBackgroundMusic();  // also one that is paused: switching the music on must not bring it back
    if (file.empty() || isOff) return;
    audio.setBackgroundMusicVolume(volume);
    audio.playBackgroundMusic(file, true);
}
