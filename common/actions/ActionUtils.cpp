/*
 * Helpers that find layers and objects on show, then fade, order, draw or sound them. An object or
 * layer counts as on show when it has an engine node. The book and the executor are reached
 * through pointers in CQZActionsInterfaces, which are tested before use. Fades, the curtain and
 * the opening of dialogs run as actions on nodes, so those calls return before the work is done.
 */
#include "ActionUtils.h"

#include <algorithm>
#include <filesystem>
#include <optional>

#include "Actions.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "ForEachLayer.h"
#include "IContentController.h"
#include "INotificationExecutor.h"
#include "Layer.h"
#include "QZSimpleAudioEngine.h"
#include "ReadAlongSounds.h"
#include "Scene.h"
#include "Sprite.h"
#include "qzLog.h"

using namespace stage;
using Interfaces = CQZActionsInterfaces;

namespace {
template <class Nodes>
Rect boxAround(const Nodes& nodes) {
    // The first node's box starts the union, not a Rect at the origin, which could stretch a box
    // from 100 to 200 into one from 0 to 200. Without nodes the result is an empty Rect.
    std::optional<Rect> box;
    for (const Node* node : nodes) box = box ? box->united(node->boundingBox()) : node->boundingBox();
    return box.value_or(Rect{});
}

// Goes down through parts of parts, whereas fadeToObject stops at the direct children. Fading in,
// each part heads for its own opacity.
void fade(const QzObject& object, bool fadeIn, float seconds) {
    for (const auto& part : object.m_children) fade(*part, fadeIn, seconds);
    const int opacity = fadeIn ? object.opacity.getInt() : 0;
    if (Node* node = object.getEngineNode())
        node->run(FadeTo::create(seconds, static_cast<uint8_t>(opacity)));
}
}  // namespace

Rect getLayerRect(const Node& node) {
    std::vector<const Node*> visible;
    for (const auto& child : node.children())
        if (child->visible()) visible.push_back(child.get());
    return boxAround(visible);
}

// The middle of the common box, not the mean of the centres: objects at 0 to 100, again 0 to 100,
// and 300 to 400 give 200, not 150.
Point calculateGroupOfObjectMiddlePosition(const std::vector<QzObject*>& objects) {
    std::vector<const Node*> nodes;
    for (const QzObject* object : objects)
        if (const Node* node = object->getEngineNode()) nodes.push_back(node);
    const Rect box = boxAround(nodes);
    return {box.midX(), box.midY()};
}

// Scale and position change only for this one visit and are put back afterwards, each axis of the
// scale by itself. A corner of (30, 40) moves the node to (-30, -40), which brings that point to
// the origin.
void visitLayerOnTexture(Node* node, bool unscaled, std::optional<Point> corner) {
    if (!node) return;
    const Point position = node->position(), scale{node->scaleX(), node->scaleY()};
    if (unscaled) node->setScale(1);
    if (corner) node->setPosition(-corner->x, -corner->y);
    node->visit();
    node->setScale(scale.x, scale.y);
    node->setPosition(position);
}

Node* getIteractiveLayer(const InLayers& layers, const std::string& name) {
    const QzLayer* found = findLayer(layers, [&](const QzLayer& layer) {
        // An empty name is refused because find would report it in every layer's name.
        return !name.empty() && layer.getEngineNode() &&
               layer.name.getString().find(name) != std::string::npos;
    });
    return found ? found->getEngineNode() : nullptr;
}

void loadLayerBeforeAfterLayer(const InLayers& layers, const std::string& name, const std::string& other,
                               bool before) {
    if (!Interfaces::ms_pContentController) return;
    // Loading comes first, since the layer may have no node until then. The neighbour is found by
    // a part of its name; if it is at 5, the layer goes to 4 or 6. When either node is missing,
    // the layer keeps its own depth.
    Interfaces::ms_pContentController->loadLayer(name);
    const QzLayer* layer = CCreativeStructHelper::getLayer(layers, name);
    Node *node = layer ? layer->getEngineNode() : nullptr, *neighbour = getIteractiveLayer(layers, other);
    if (node && neighbour) setLayerZOrder(*node, neighbour->zOrder() + (before ? -1 : 1));
}

void fadeInOutLayerByName(const InLayers& layers, const std::string& name, bool fadeIn, float seconds) {
    forEachLayer(layers, [&](const QzLayer& layer) {
        if (layer.name.getString() != name) return;
        // Touch changes at once, not when the fade ends, so a layer on its way out no longer
        // answers.
        if (auto* node = dynamic_cast<Layer*>(layer.getEngineNode())) node->setTouchEnabled(fadeIn);
        for (const auto& object : layer.m_childObjects) fade(*object, fadeIn, seconds);
    });
}

void fadeToObject(const QzObject& object, uint8_t opacity, float seconds) {
    if (Node* node = object.getEngineNode()) node->run(FadeTo::create(seconds, opacity));
    for (const auto& part : object.m_children)
        if (Node* node = part->getEngineNode()) node->run(FadeTo::create(seconds, opacity));
}

void setLayerZOrder(Node& layer, int z) {
    layer.setZOrder(z);
    auto* touched = dynamic_cast<Layer*>(&layer);
    // Touch is switched on again, though it is on already, to bring its order in line with the new
    // depth. A layer with touch off stays that way.
    if (touched && touched->touchEnabled()) touched->setTouchEnabled(true);
}

std::string newDocumentsFile(const std::string& name) {
    const std::string path = WUX::CMService::getDocumentsDir() + "/" + name;
    // The empty name is tested first, so no folder is made for it. For "a/b.png" the folder a is
    // prepared, but not the file.
    const bool hasFolder =
        !name.empty() && WUX::CMService::createDir(std::filesystem::path(path).parent_path(), true);
    return hasFolder ? path : "";
}

void postNotification(const std::string& name, QzObject* sender) {
    if (Interfaces::ms_pExecutor) Interfaces::ms_pExecutor->executeNotification(name, sender);
}

void stopReadAlongSound(const InLayers& layers) {
    IContentController* book = Interfaces::ms_pContentController;
    forEachLayer(layers, [&](QzLayer& layer) {
        if (book && layer.getEngineNode() && CCreativeStructHelper::isReadAlongLayer(layer))
            book->stopSoundsOnLayer(&layer);
    });
}

void playSoundOf(QzObject* object, const std::string& file, float volume) {
    if (file.empty()) return;
    const std::string path = WUX::CMService::lookForFile(file);
    if (path.empty())
        return qzLog(6, "QZ", "MiscCallBacks::playSound error - file %s not found", file.c_str());
    const int id = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().playEffect(path, 1, volume, "-1");
    // Without an object the sound plays all the same, but its id is kept nowhere here.
    if (object) object->m_playingSounds.push_back({unsigned(id), path, true});
}

void pumpUpTransformableZOrder(QzObject& object) {
    Node* node = object.getEngineNode();
    if (!node || !object.m_pLayer) return;
    // The object itself is among those compared, so one already in front at 3 moves on to 4.
    // Starting from 0 means the result is at least 1.
    int highest = 0;
    for (const auto& other : object.m_pLayer->m_childObjects)
        if (other->type.getEnum() == object.type.getEnum() && other->getEngineNode())
            highest = std::max(highest, other->getEngineNode()->zOrder());
    node->setZOrder(highest + 1);
    // The record takes over the node's depth before the layer sorts its children, so both agree by
    // then.
    object.zOrder.setInt(node->zOrder());
    object.m_pLayer->sortChildrenByZorder(object.type.getEnum());
}

void changeResolutionAndStartBook(const std::function<void()>& changeResolution,
                                  const std::function<void()>& startBook) {
    Scene* scene = Director::get().runningScene();
    Sprite* curtain =
        scene ? Sprite::create(WUX::CMService::lookForFile("platform/misc/black.png")) : nullptr;
    // With no scene or no curtain picture there is nothing to hide behind, and both steps run at
    // once, in the same order.
    if (!curtain) {
        changeResolution();
        return startBook();
    }
    const Size window = Director::get().winSize();
    curtain->setScale(1000);
    curtain->setPosition(window.width / 2, window.height / 2);
    curtain->setOpacity(0);
    scene->addChild(curtain, 10000);
    // The size changes only once the curtain is fully black, half a second later, and the book
    // starts after that.
    curtain->run(
        Sequence::create(FadeIn::create(0.5), Call::create(changeResolution), Call::create(startBook)));
}

void openSelectionDialogUtil(Node* node, const std::string& notification,
                             const std::vector<std::string>& layers) {
    if (!node) return;
    // Copies the notification and the layer names, because the caller's strings may be gone when
    // the action runs.
    node->run(Call::create([=] {
        postNotification(notification);
        for (const std::string& layer : layers)
            if (Interfaces::ms_pContentController) Interfaces::ms_pContentController->loadLayer(layer);
    }));
}
