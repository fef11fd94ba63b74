/*
 * Builds the engine nodes for a book's layers and puts them into the page on show or the one being
 * prepared. Ordinary layers and games draw their tags from one counter, and the tag is what a
 * caller keeps to find the node again through getLayerByTag. An ordinary layer's node is made here
 * and set up before it joins its parent, whereas a game comes from a factory with its settings and
 * only its view is placed. In both cases the layer remembers its node.
 */
#include <algorithm>

#include "BehaviorInteractiveLayer.h"
#include "CEngineIf.h"
#include "CExternalGameLayerFactory.h"
#include "CQZActionsInterfaces.h"
#include "CurrentPage.h"
#include "Director.h"
#include "GameHelpers.h"
#include "GameLevelData.h"
#include "IBehaviorManager.h"
#include "Journal.h"
#include "QzExternalLayer.h"
#include "ScriptExecutionInterface.h"
#include "SpecialLayers.h"

// The layers of a page on the engine, and the games that stand among them.

using namespace stage;
using Interfaces = CQZActionsInterfaces;

namespace {
int nextLayerTag = 200000;  // never used twice, so that nobody mistakes a layer for one that is gone

// Of the topmost layer, the layers on top of it included; −1 when none has a place.
int getHighestLayerZorder(const Layers& layers) {
    // Goes from the last layer, the topmost, downwards. A layer with layers of its own counts
    // through them alone; if they give −1, the search goes on with the one below.
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
        const int z =
            (*layer)->m_subLayers.empty() ? (*layer)->m_zOrder : getHighestLayerZorder((*layer)->m_subLayers);
        if (z != -1) return z;
    }
    return -1;
}

int placeOf(const QzLayer& layer) {
    // −1 stands for no place of its own. Then the layer takes the place of the current scene's
    // topmost one, or 1 if there is no scene or none of its layers has a place.
    int z = CCreativeStructHelper::getLayerZorder(layer.m_zOrder, layer.name.getString());
    if (const QzScene* scene = z == -1 ? CCreativeStructHelper::getCurrentScene() : nullptr)
        z = getHighestLayerZorder(scene->m_layers);
    return z == -1 ? 1 : z;
}

// What a game begins with: its settings, the newest that there are, and values that scripts of the book give.
ExternalLayerConfig configOf(const QzExternalLayer& layer) {
    ExternalLayerConfig config;
    if (const std::string file = layer.configurationFile.getString(); !file.empty()) {
        // The file is read only when GameLevelData has nothing for it.
        config.dictionary = GameLevelData::getData(file);
        if (!config.dictionary) config.dictionary = WUX::createQZDictionaryWithFile(file);
    }
    for (size_t i = 0; i < layer.initParam.getStringListSize(); ++i) {
        // Starts empty for each parameter, so that without a script engine the name is still
        // passed on, with an empty value.
        std::string value;
        if (Interfaces::ms_pScriptExecution)
            Interfaces::ms_pScriptExecution->evaluate(layer.initParam.getAttribute(i, "valueScript"), value);
        config.parameters.emplace(layer.initParam.getAttribute(i, "name"), value);
    }
    return config;
}

// Its scene file may be drawn for another page than the book's.
void fitIntoPage(Node& game) {
    const Size page = Director::get().winSize(), own = game.contentSize();
    // A size of zero must not get to the division below.
    if (own == page || own.width <= 0 || own.height <= 0) return;
    // The smaller ratio, so that both sides fit: a scene of 2048 x 1024 on a page of 1024 x 768
    // gets min(0.5, 0.75) = 0.5.
    game.setScale(std::min(page.width / own.width, page.height / own.height));
    game.setPosition((page.width - own.width) / 2, (page.height - own.height) / 2);
}

// Looks at the direct children first and then goes down into those that are layers. What lies
// below other kinds of node is not searched.
Node* findByTag(const Node& node, int tag) {
    if (Node* child = node.childByTag(tag)) return child;
    for (const auto& child : node.children())
        if (dynamic_cast<const Layer*>(child.get()))
            if (Node* found = findByTag(*child, tag)) return found;
    return nullptr;
}

// A layer for which the behavior manager lists behaviors gets the node that carries them. Without
// a manager, or with an empty list, it is the plain one.
Ptr<CInteractiveLayer> newInteractiveLayer(QzLayer& layer, IEventObserver* observer,
                                           ITouchPointProvider& touch) {
    if (const IBehaviorManager* behaviors = Interfaces::ms_pBehaviorManager)
        if (const auto own = behaviors->getBehaviorsList(layer); !own.empty())
            return make<BehaviorInteractiveLayer>(layer, observer, touch, own);
    return make<CInteractiveLayer>(layer, observer, touch);
}
}  // namespace

// Gives the tag of the new node, or 0 if there is no parent for it or its init fails. Without a
// parent the layer goes into the main layer of the chosen scene.
int CEngineIf::newLayer(QzLayer* layer, Node* parent, int z, bool intoNextScene) {
    const QzEngineScene* scene = (intoNextScene ? m_nextScene : m_activeScene).get();
    if (!parent && scene) parent = scene->getMainLayer();
    if (!parent) {
        stage::log(6, "QZ", "there is no page for the layer %s", layer->name.getString().c_str());
        return 0;
    }
    const Ptr<CInteractiveLayer> node = newInteractiveLayer(*layer, m_touchObserver, *this);
    if (!node->init()) return 0;
    node->setName(layer->name.getString());
    if (!layer->scale.atDefault()) node->setScale(layer->scale.getFloat());
    node->setPosition(percentageToLocation(layer->basePosition.getPos()));
    node->setAnchor({layer->anchorPositionX.getFloat(), layer->anchorPositionY.getFloat()});
    node->setVisible(layer->visible.getBool());
    node->setRotation(layer->rotate.getFloat());
    // A bare pointer: the local Ptr ends with this method, and from then on it is the parent that
    // keeps the node alive.
    layer->m_pEngineNode = node.get();
    const int tag = nextLayerTag++;
    // A z of −1 leaves the choice to placeOf, any other is used as given.
    parent->addChild(node.get(), z == -1 ? placeOf(*layer) : z, tag);
    node->setTouchEnabled(!intoNextScene);  // the next page hears of them once it is started
    return tag;
}

int CEngineIf::newExternalGameLayer(QzExternalLayer* layer, bool intoNextScene) {
    const int tag = nextLayerTag++;  // the layer's own also when there is no such game
    IExternalLayer* game = CExternalGameLayerFactory::instance().get(layer->gameName(), configOf(*layer));
    if (!game)
        stage::log(6, "QZ", "CEngineIf::newExternalGameLayer - we didin't find native layer with the name %s",
                   layer->gameName().c_str());
    Node* view = game ? game->getMainView() : nullptr;
    const QzEngineScene* scene = (intoNextScene ? m_nextScene : m_activeScene).get();
    // The caller gets a tag even though no node carries it; getLayerByTag then finds nothing.
    if (!view || !scene) return tag;
    const stage::Point place = layer->basePosition.getPos();
    // A place of exactly zero counts as not given. One value from the book, place or scale, is
    // enough to keep the game from being fitted into the page.
    const bool isPlaced = place != stage::Point{}, isScaled = !layer->scale.atDefault();
    if (isPlaced) view->setPosition(percentageToLocation(place));
    if (isScaled) view->setScale(layer->scale.getFloat());
    if (!isPlaced && !isScaled) fitIntoPage(*view);
    layer->setIExternalLayer(game);
    layer->m_pEngineNode = view;
    scene->getMainLayer()->addChild(
        view, CCreativeStructHelper::getLayerZorder(layer->m_zOrder, layer->name.getString()), tag);
    return tag;
}

Node* CEngineIf::getLayerByTag(int tag, bool inNextScene) const {
    // As long as no page is active, the search is in the next one, whatever the caller asked for.
    const QzEngineScene* scene = (inNextScene || !m_activeScene ? m_nextScene : m_activeScene).get();
    return scene && tag != -1 ? findByTag(*scene, tag) : nullptr;
}
