#include "CEngineIf.h"

#include <cstring>
#include <fstream>

#include "ActionManager.h"
#include "BehaviorInteractiveLayer.h"
#include "CExternalGameLayerFactory.h"
#include "CQZActionsInterfaces.h"
#include "ComposedPictures.h"
#include "CurrentPage.h"
#include "Director.h"
#include "FrameCache.h"
#include "GameHelpers.h"
#include "GameLevelData.h"
#include "IBehaviorManager.h"
#include "Journal.h"
#include "Numbers.h"
#include "ObjectNode.h"
#include "PageTransitions.h"
#include "ParticleObjects.h"
#include "ParticleSystem.h"
#include "PictureMemory.h"
#include "QzExternalLayer.h"
#include "QzObjectStructPhysics.h"
#include "ScriptExecutionInterface.h"
#include "SpecialLayers.h"
#include "TextureCache.h"
#include "qzLog.h"
#include "soundItem.h"

using namespace stage;
using Interfaces = CQZActionsInterfaces;

namespace {
consteval int transitionId(const char* name) { return valueOf(CPageTransitionEnumData, name); }

constexpr int mainLayerTag = 1;
int nextLayerTag = 200000;  // never used twice, so that nobody mistakes a layer for one that is gone

// Of the topmost layer, the layers on top of it included; −1 when none has a place.
int getHighestLayerZorder(const Layers& layers) {
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
        const int z =
            (*layer)->m_subLayers.empty() ? (*layer)->m_zOrder : getHighestLayerZorder((*layer)->m_subLayers);
        if (z != -1) return z;
    }
    return -1;
}

int placeOf(const QzLayer& layer) {
    int z = CCreativeStructHelper::getLayerZorder(layer.m_zOrder, layer.name.getString());
    if (const QzScene* scene = z == -1 ? CCreativeStructHelper::getCurrentScene() : nullptr)
        z = getHighestLayerZorder(scene->m_layers);
    return z == -1 ? 1 : z;
}

// What a game begins with: its settings, the newest that there are, and values that scripts of the book give.
ExternalLayerConfig configOf(const QzExternalLayer& layer) {
    ExternalLayerConfig config;
    if (const std::string file = layer.configurationFile.getString(); !file.empty()) {
        config.dictionary = GameLevelData::getData(file);
        if (!config.dictionary) config.dictionary = WUX::createQZDictionaryWithFile(file);
    }
    for (size_t i = 0; i < layer.initParam.getStringListSize(); ++i) {
        std::string value;
        if (Interfaces::ms_pScriptExecution)
            Interfaces::ms_pScriptExecution->evaluate(layer.initParam.getAttribute(i, "valueScript"), value);
        config.parameters.emplace(layer.initParam.getAttribute(i, "name"), value);
    }
    return config;
}

Node* findByTag(const Node& node, int tag) {
    if (Node* child = node.childByTag(tag)) return child;
    for (const auto& child : node.children())
        if (dynamic_cast<const Layer*>(child.get()))
            if (Node* found = findByTag(*child, tag)) return found;
    return nullptr;
}

Ptr<CInteractiveLayer> newInteractiveLayer(QzLayer& layer, IEventObserver* observer,
                                           ITouchPointProvider& touch) {
    if (const IBehaviorManager* behaviors = Interfaces::ms_pBehaviorManager)
        if (const auto own = behaviors->getBehaviorsList(layer.getTargetId()); !own.empty())
            return make<BehaviorInteractiveLayer>(layer, observer, touch, own);
    return make<CInteractiveLayer>(layer, observer, touch);
}
}  // namespace

void CEngineIf::setTouchObserver(IEventObserver* observer) {
    m_touchObserver = observer;
    m_player.setObserver(observer);
}

// --- Scenes

void CEngineIf::setPageInterface(IPage* page) {
    m_page = page;
    m_player.setPage(page);
}

void CEngineIf::newPageScene() {
    m_nextScene = nullptr;  // of a page turn that failed
    Interfaces::ms_pTouchPointProvider = this;
    Interfaces::ms_pImageReplacer = this;
}

void CEngineIf::createNextScene(QzScene* scene) {
    if (!m_nextScene) m_nextScene = QzEngineScene::create(scene);
}

int CEngineIf::switchScenes(int transition, float duration) {
    qzPrint("CEngineIf::switchScenes -->");
    if (!m_activeScene || !m_nextScene) return 1;
    const QzScenes* book = m_page ? m_page->getScenes() : nullptr;
    if (book && book->pageTurnDirectionFromLeft.getBool()) {
        if (transition == transitionId("pageTurn"))
            transition = transitionId("pageTurnHeb");
        else if (transition == transitionId("pageTurnBack"))
            transition = transitionId("pageTurnBackHeb");
    }
    Director::get().replaceScene(createPageTransition(transition, duration, m_nextScene.get()));
    activateNextScene();
    qzPrint("CEngineIf::switchScenes <--");
    return 0;
}

void CEngineIf::activateNextScene() { m_activeScene = std::move(m_nextScene); }

Node* CEngineIf::getMainLayer() const { return m_activeScene ? m_activeScene->getMainLayer() : nullptr; }

void CEngineIf::clean() {
    Director& director = Director::get();
    director.purgeCachedData();
    director.frames().removeUnused();
    director.textures().removeUnused();
}

void CEngineIf::stopAllActions() { Director::get().actions().removeAll(); }

// --- Layers

int CEngineIf::newLayer(QzLayer* layer, bool intoActiveScene, Node* parent,
                        InteractiveLayerInterface** result, int z) {
    const QzEngineScene* scene = (intoActiveScene ? m_activeScene : m_nextScene).get();
    if (!parent && scene) parent = scene->getMainLayer();
    if (!parent) {
        stage::log(6, "QZ", "there is no page for the layer %s", layer->name.getString().c_str());
        return 0;
    }
    const Ptr<CInteractiveLayer> node = newInteractiveLayer(*layer, m_touchObserver, *this);
    if (!node->init()) return 0;
    node->setName(layer->name.getString());
    if (!layer->scale.atDefault()) node->setScale(layer->scale.getFloat());
    const auto [x, y] = layer->basePosition.getPos();
    node->setPosition(percentageToLocation({x, y}));
    node->setAnchor({layer->anchorPositionX.getFloat(), layer->anchorPositionY.getFloat()});
    node->setVisible(layer->visible.getBool());
    node->setRotation(layer->rotate.getFloat());
    layer->m_pEngineNode = node.get();
    const int tag = nextLayerTag++;
    parent->addChild(node.get(), z == -1 ? placeOf(*layer) : z, tag);
    node->setTouchEnabled(InteractiveLayerInterface::m_bEnableTouch);
    if (result) *result = node.get();
    return tag;
}

// The tag is the layer's own also when there is no such game.
int CEngineIf::newExternalGameLayer(QzExternalLayer* layer, bool intoNextScene) {
    const CBaseString& named = !layer->type.getString().empty() ? layer->type
                               : layer->miniGame.atDefault()    ? layer->name
                                                                : layer->miniGame;
    IExternalLayer* game = CExternalGameLayerFactory::instance().get(named.getString(), configOf(*layer));
    Node* view = game ? game->getMainView() : nullptr;
    const QzEngineScene* scene = (intoNextScene ? m_nextScene : m_activeScene).get();
    if (!game)
        stage::log(6, "QZ", "CEngineIf::newExternalGameLayer - we didin't find native layer with the name %s",
                   named.getString().c_str());
    if (view && scene) {
        const auto [x, y] = layer->basePosition.getPos();
        if (x != 0 || y != 0) view->setPosition(percentageToLocation({x, y}));
        if (!layer->scale.atDefault()) view->setScale(layer->scale.getFloat());
        layer->setIExternalLayer(game);
        layer->m_pEngineNode = view;
        scene->getMainLayer()->addChild(
            view, CCreativeStructHelper::getLayerZorder(layer->m_zOrder, layer->name.getString()),
            nextLayerTag);
    }
    return nextLayerTag++;
}

Node* CEngineIf::getLayerByTag(int tag, bool inNextScene) const {
    const QzEngineScene* scene = (inNextScene || !m_activeScene ? m_nextScene : m_activeScene).get();
    return scene && tag != -1 ? findByTag(*scene, tag) : nullptr;
}

// --- Objects

int CEngineIf::newSprite(QzLayer* layer, QzObject* object, int z, bool intoNextScene) {
    Node* plane = getLayerByTag(layer->m_tag, intoNextScene);
    Node* node = plane ? buildObjectNode(layer, *object, false) : nullptr;
    if (!node) return 0;
    if (object->type.getEnum() == valueOf(CObjectsTypeEnumData, "layerDrawingArea")) {
        if (auto* clipped = dynamic_cast<CInteractiveLayer*>(plane)) clipped->addDrawingBoundary(node);
        node->setVisible(false);
    }
    if (!includesParts(*object) && !buildChildren(layer, *object, *node, z)) {
        object->unloadPartially();
        return 0;
    }
    plane->addChild(node, z, object->m_tag = ++m_lastSprite);
    addToWorld(*layer, *object, *node);
    return object->m_tag;
}

// Parts without a place of their own lie below each other, and behind the object when that has a place above
// 0.
bool CEngineIf::buildChildren(QzLayer* layer, QzObject& object, Node& parent, int z) {
    int below = 0;
    for (const auto& child : object.m_children) {
        Node* node = buildObjectNode(layer, *child, true);
        if (!node) return false;
        below = !child->zOrder.atDefault() ? child->zOrder.getInt() : z > 0 ? below - 1 : z;
        parent.addChild(node, below);
        child->m_tag = ++m_lastSprite;
        if (!buildChildren(layer, *child, *node, z)) return false;
    }
    return true;
}

void CEngineIf::removeSprite(QzLayer* layer, QzObject* object) {
    if (!getLayerByTag(layer->m_tag, false)) return;
    if (Node* node = object->getEngineNode()) node->removeFromParent();
    object->m_pEngineNode = nullptr;
}

Node* CEngineIf::buildEngineSpriteFromQZObject(QzLayer* layer, QzObject* object, bool useWindow) {
    return buildObjectNode(layer, *object, !useWindow);
}

Node* CEngineIf::getAllSpritesFromObject(QzObject* object) { return object ? flattened(*object) : nullptr; }

Node* CEngineIf::createRenderTextureFromNode(Node* node, Size size) {
    return node ? pictureOfNode(*node, size) : nullptr;
}

Node* CEngineIf::maskedSpriteWithSpriteWithRelTouch(Node* node, Node* maskNode, Point touch) {
    auto* picture = dynamic_cast<Sprite*>(node);
    auto* mask = dynamic_cast<Sprite*>(maskNode);
    if (!picture || !mask) return nullptr;
    return maskedSprite(*picture, *mask, touch - picture->boundingBox().origin(), true);
}

Node* CEngineIf::produceParticleSystem(const QzObject* object, const std::string& file, bool scaled) {
    return buildParticles(object, file, scaled);
}

// --- Actions

void CEngineIf::playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup* group, float delay,
                                bool inNextScene, bool fromPreviousStart, Action* extra) {
    m_player.playActionGroup(layer, object, group, delay, inNextScene, fromPreviousStart, extra);
}

void CEngineIf::playAction(QzLayer* layer, QzObject* object, QzActionStructBase* action) {
    m_player.playAction(layer, object, action);
}

// --- Physics of the page

void CEngineIf::addToWorld(const QzLayer& layer, const QzObject& object, Node& node) {
    if (!m_firstLayer) m_firstLayer = &layer;
    if (layer.sceneUsesWord.getString() == "YesPhysicsOn") m_physicsLayers.insert(layer.m_tag);
    const auto* body = dynamic_cast<const QzObjectStructPhysics*>(&object);
    if (!body) return;
    if (!m_world) m_world = make<PageWorld>(*m_firstLayer.get());
    m_world->add(*body, node);
}

bool CEngineIf::mouseJointTouchesBegan() {
    Point point;
    return m_world && getTouchPoint(point) && m_world->startDrag(point);
}

bool CEngineIf::mouseJointTouchesMoved() {
    Point point;
    return m_world && getTouchPoint(point) && m_world->moveDrag(point);
}

bool CEngineIf::mouseJointTouchesEnded() {
    if (m_world) m_world->endDrag();
    return false;
}

void CEngineIf::clearWorld() {
    m_world = nullptr;
    m_firstLayer = nullptr;
    m_physicsLayers.clear();
}

// --- Sizes and memory

bool CEngineIf::getSpriteBoundingBox(QzScene* scene, QzLayer* layer, QzObject* object, Rect& box,
                                     bool useCache) {
    const Size window = Director::get().winSize();
    const auto [x, y] = object->basePosition.getPos();
    std::string key = scene ? scene->name.getString() : "";
    key += "/" + (layer ? layer->name.getString() : "") + "/" + object->image.getStringSafely(0);
    for (const float number : {x, y, object->anchorPositionX.getFloat(), object->anchorPositionY.getFloat(),
                               object->scale.getFloat(), object->scaleX.getFloat(), object->scaleY.getFloat(),
                               object->rotate.getFloat(), window.width, window.height})
        key += "/" + stage::text(number);
    if (const auto known = m_boxes.find(key); useCache && known != m_boxes.end()) {
        box = known->second;
        return true;
    }
    const Node* node = makeObjectNode(layer, *object, false);
    if (!node) return false;
    m_boxes[key] = box = node->boundingBox();
    return true;
}

// Width and height stand at a fixed place of the file.
Rect CEngineIf::getPNGBoundingBoxLight(const std::string& path) {
    constexpr std::string_view beginning = "\x89PNG\r\n\x1a\n";
    unsigned char head[24] = {};
    std::ifstream(path, std::ios::binary).read(reinterpret_cast<char*>(head), sizeof head);
    if (memcmp(head, beginning.data(), beginning.size()) != 0) return {};
    const auto number = [&](int at) {
        return float(uint32_t(head[at]) << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3]);
    };
    return {0, 0, number(16), number(20)};
}

void CEngineIf::setDebugMode(bool on) { PictureMemory::instance().setEnabled(on); }

void CEngineIf::showSceneMemDebug(int scene, const std::string& appName) {
    PictureMemory::instance().mailScene(scene, appName);
}

void CEngineIf::showTotalMemDebug(QzScenes* book) {
    if (book) PictureMemory::instance().mailBook(*book);
}
