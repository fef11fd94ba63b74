/*
 * Turns records of the model into engine nodes and scenes. A page is gathered in m_nextScene and
 * filled through newSprite; switchScenes or activateNextScene then moves it to m_activeScene,
 * which leaves room for the page after it. On the way, objects with a body go into a physics world
 * that is made when the first of them arrives and lasts until clearWorld. Actions are passed to
 * m_player, which is told of the same page and touch observer as the bridge.
 */
#include "CEngineIf.h"

#include <cstring>
#include <fstream>

#include "ActionManager.h"
#include "CInteractiveLayer.h"
#include "CQZActionsInterfaces.h"
#include "ComposedPictures.h"
#include "Director.h"
#include "Numbers.h"
#include "ObjectNode.h"
#include "PageTransitions.h"
#include "ParticleObjects.h"
#include "ParticleSystem.h"
#include "PictureMemory.h"
#include "QzObjectStructPhysics.h"
#include "TextureCache.h"
#include "qzLog.h"

using namespace stage;
using Interfaces = CQZActionsInterfaces;

namespace {
// Being consteval, it looks names up while compiling, so a page turn compares plain numbers.
consteval int transitionId(const char* name) { return valueOf(CPageTransitionEnumData, name); }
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

// A scene that is waiting already is kept, so repeated calls for one page fill the same scene.
// That is why newPageScene has to drop a left-over first.
void CEngineIf::createNextScene(QzScene* scene) {
    if (!m_nextScene) m_nextScene = QzEngineScene::create(scene);
}

int CEngineIf::switchScenes(int transition, float duration) {
    qzPrint("CEngineIf::switchScenes -->");
    // Also 1 when no next scene was built; the open page then stays on the stage.
    if (!m_activeScene || !m_nextScene) return 1;
    const QzScenes* book = m_page ? m_page->getScenes() : nullptr;
    // Books that turn from the left swap the two page turns for their Heb counterparts; other
    // transitions stay as they are.
    if (book && book->pageTurnDirectionFromLeft.getBool()) {
        if (transition == transitionId("pageTurn"))
            transition = transitionId("pageTurnHeb");
        else if (transition == transitionId("pageTurnBack"))
            transition = transitionId("pageTurnBackHeb");
    }
    // Needs m_nextScene, so it must run before activateNextScene empties it.
    Director::get().replaceScene(createPageTransition(transition, duration, m_nextScene.get()));
    activateNextScene();
    qzPrint("CEngineIf::switchScenes <--");
    return 0;
}

// With nothing waiting, the active scene becomes null, which CBook::switchScenes takes as failure
// for the first page.
void CEngineIf::activateNextScene() { m_activeScene = std::move(m_nextScene); }

Node* CEngineIf::getMainLayer() const { return m_activeScene ? m_activeScene->getMainLayer() : nullptr; }

void CEngineIf::clean() {
    Director& director = Director::get();
    // Cached data may hold on to textures, so it is purged before unused ones are looked for.
    director.purgeCachedData();
    director.textures().removeUnused();
}

void CEngineIf::stopAllActions() { Director::get().actions().removeAll(); }

// --- Objects

int CEngineIf::newSprite(QzLayer* layer, QzObject* object, int z, bool intoNextScene) {
    // The result is the object's tag, or 0 if the layer, the node or one of the children is
    // lacking. Tags begin at 1, because the counter is raised before use.
    Node* plane = getLayerByTag(layer->m_tag, intoNextScene);
    Node* node = plane ? buildObjectNode(layer, *object, false) : nullptr;
    if (!node) return 0;
    // This object only bounds the drawing on an interactive layer, so it isn't shown itself.
    if (object->type.getEnum() == valueOf(CObjectsTypeEnumData, "layerDrawingArea")) {
        if (auto* clipped = dynamic_cast<CInteractiveLayer*>(plane)) clipped->addDrawingBoundary(node);
        node->setVisible(false);
    }
    // An appearance that includes the parts shows them already; building the children too would
    // double them. On failure nothing has been added to the plane yet, so no half-built object
    // appears.
    if (!object->appearance().includesParts && !buildChildren(layer, *object, *node, z)) {
        object->unloadPartially();
        return 0;
    }
    // The object is numbered after its children: if the first object of a book has two, they get 1
    // and 2 and it gets 3.
    plane->addChild(node, z, object->m_tag = ++m_lastSprite);
    addToWorld(*layer, *object, *node);
    return object->m_tag;
}

// A child without a z-order goes below the child before it, the first behind the object. Where the object's
// own is 0 or less, such children take that.
bool CEngineIf::buildChildren(QzLayer* layer, QzObject& object, Node& parent, int z) {
    int below = 0;
    for (const auto& child : object.m_children) {
        Node* node = buildObjectNode(layer, *child, true);
        // One child that can't be built fails the whole object, at whatever depth it lies.
        if (!node) return false;
        // With z 5, three children of which only the second has an order, 3, get -1, 3 and 2. With
        // z -2, the first and third get -2.
        below = !child->zOrder.atDefault() ? child->zOrder.getInt() : z > 0 ? below - 1 : z;
        parent.addChild(node, below);
        child->m_tag = ++m_lastSprite;
        // Grandchildren are given the z of the outermost object, and their count starts from 0
        // again.
        if (!buildChildren(layer, *child, *node, z)) return false;
    }
    return true;
}

// Also from a page that is only being prepared.
void CEngineIf::removeSprite(QzLayer*, QzObject* object) {
    if (Node* node = object->getEngineNode()) node->removeFromParent();
    // The record must not go on pointing to a node that may be gone now.
    object->m_pEngineNode = nullptr;
}

Node* CEngineIf::buildEngineSpriteFromQZObject(QzLayer* layer, QzObject* object, bool useWindow) {
    // The flag is reversed on the way: buildObjectNode gets false for objects that stand on a
    // layer and true for children.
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
    // Makes the touch relative to the corner where the picture's box begins: a touch at (120, 80)
    // and a box from (100, 50) give (20, 30).
    return maskedSprite(*picture, *mask, touch - picture->boundingBox().origin(), true);
}

Node* CEngineIf::produceParticleSystem(const QzObject* object, const std::string& file, bool scaled) {
    return buildParticles(object, file, scaled);
}

// --- Actions

void CEngineIf::playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup* group, float delay,
                                bool fromPreviousStart, Action* extra) {
    m_player.playActionGroup(layer, object, group, delay, fromPreviousStart, extra);
}

void CEngineIf::playAction(QzLayer* layer, QzObject* object, QzActionStructBase* action) {
    m_player.playAction(layer, object, action);
}

// --- Physics of the page

void CEngineIf::addToWorld(const QzLayer& layer, const QzObject& object, Node& node) {
    // The first layer and the physics tags are noted before the test for a body, so objects
    // without one count as well. The world may thus take its gravity from a layer that has no
    // bodies.
    if (!m_firstLayer) m_firstLayer = &layer;
    if (layer.sceneUsesWord.getString() == "YesPhysicsOn") m_physicsLayers.insert(layer.m_tag);
    const auto* body = dynamic_cast<const QzObjectStructPhysics*>(&object);
    if (!body) return;
    if (!m_world) m_world = make<PageWorld>(*m_firstLayer.get());
    m_world->add(*body, node);
}

bool CEngineIf::mouseJointTouchesBegan() {
    Point point;
    // The id of the touch ties a drag to its finger, so that later moves and the end reach the
    // same drag.
    return m_world && getTouchPoint(point) && m_world->startDrag(getTouch()->id(), point);
}

bool CEngineIf::mouseJointTouchesMoved() {
    Point point;
    return m_world && getTouchPoint(point) && m_world->moveDrag(getTouch()->id(), point);
}

void CEngineIf::mouseJointTouchesEnded() {
    // No point is needed to end a drag, so the touch itself is tested here.
    if (m_world && getTouch()) m_world->endDrag(getTouch()->id());
}

void CEngineIf::clearWorld() {
    // All three belong to one page. If the first layer stayed, the next world would be made from
    // the page before.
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
    // The window's size is part of the key, so boxes are measured again after a resize.
    for (const float number : {x, y, object->anchorPositionX.getFloat(), object->anchorPositionY.getFloat(),
                               object->scale.getFloat(), object->scaleX.getFloat(), object->scaleY.getFloat(),
                               object->rotate.getFloat(), window.width, window.height})
        key += "/" + stage::text(number);
    // Without useCache the box is measured anew, but the result still replaces the one remembered.
    if (const auto known = m_boxes.find(key); useCache && known != m_boxes.end()) {
        box = known->second;
        return true;
    }
    const Node* node = makeObjectNode(layer, *object, false);
    // A failure isn't remembered, so the next call tries again; the caller's box stays unchanged.
    if (!node) return false;
    m_boxes[key] = box = node->boundingBox();
    return true;
}

// Width and height stand at a fixed place of the file.
Rect CEngineIf::getPNGBoundingBoxLight(const std::string& path) {
    constexpr std::string_view beginning = "\x89PNG\r\n\x1a\n";
    // Starts as zeros, so a missing file fails the test of the signature, and one that is cut off
    // later has zeros for the missing bytes.
    unsigned char head[24] = {};
    std::ifstream(path, std::ios::binary).read(reinterpret_cast<char*>(head), sizeof head);
    if (memcmp(head, beginning.data(), beginning.size()) != 0) return {};
    const auto number = [&](int at) {
        // The highest byte comes first: 0, 0, 2, 128 make 2 * 256 + 128 = 640. The cast keeps the
        // shift by 24 unsigned.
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
