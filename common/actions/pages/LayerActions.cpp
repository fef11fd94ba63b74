/*
 * Loads, unloads, hides and fades layers, and adds or removes single objects, while a scene is
 * open. Names are looked up in the scene of the action, and the content controller does the
 * loading and unloading. Loading in the background takes a longer path: the texture cache reads
 * the pictures and calls LayerLoading, which checks that the scene is still current and then loads
 * the layer or posts a notification. Once the layer is loaded, an observer gives up the cache's
 * entry for it.
 */
#include <algorithm>
#include <climits>

#include "Actions.h"
#include "AuthorMessage.h"
#include "BookshelfStructs.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "ForEachLayer.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "LayerStructs.h"
#include "PostNotification.h"
#include "ShownLayers.h"
#include "qzLog.h"

// Layers and objects that come and go while their page is open.

using Interfaces = CQZActionsInterfaces;
using CCreativeStructHelper::getLayer;
using stage::Node;

namespace {

// Asked for anew at each use and may be null, so callers check it first.
IContentController* book() { return Interfaces::ms_pContentController; }

// Null has two meanings here: there is no such layer, or it has no node at present.
Node* nodeOf(const ActionInfo& info, const std::string& layerName) {
    const QzLayer* layer = getLayer(info.pQzScene.get(), layerName);
    return layer ? layer->getEngineNode() : nullptr;
}

// Signs of waiting make room for what was waited for; the other objects are stacked anew.
void clearActivityIndicators(QzLayer& layer) {
    const std::string indicator = "12900";
    // Built only for its default zOrder, so that the reset below follows whatever default an
    // object has.
    const QzObject plain;
    layer.forEachObject([&](QzObject& object) {
        if (object.id.getString() == indicator)
            layer.remove(object);
        else
            object.zOrder = plain.zOrder;
    });
}

void CQZLoadLayer(const QzActionStructLoadLayer& data, const ActionInfo& info) {
    const std::string name = data.data.getString();
    if (!book()) return;
    stage::Point place;
    // The place is converted from percentages only if content gives one.
    if (!data.basePosition.atDefault()) place = percentageToLocation(data.basePosition.getPos());
    QzLayer* layer = getLayer(info.pQzScene.get(), name);
    // A missing layer is only logged; the controller is still asked to load the name.
    if (!layer) qzLog(6, "QZ", "There is no layer %s to load", name.c_str());
    // Comes before the loading, so that the layer is loaded without its indicators and with the
    // reset order.
    if (data.clearActivityIndicators.getBool() && layer) clearActivityIndicators(*layer);
    book()->loadLayer(name, place.x, place.y);
    // The node is fetched after loadLayer(), since the z order is set on the node and not in the
    // layer's data.
    Node* node = nodeOf(info, name);
    if (node && !data.zIndex.atDefault()) setLayerZOrder(*node, data.zIndex.getInt());
}

// The last argument asks for the place before the other layer rather than after it.
void CQZLoadLayerBeforeLayer(const QzActionStructDataList& data, const ActionInfo& info) {
    loadLayerBeforeAfterLayer(info.pQzScene.get(), data.dataList.getStringSafely(0),
                              data.dataList.getStringSafely(1), true);
}

// A layer that is shown holds its pictures itself.
struct PicturesInUse : ILayerObserver {
    // The layer is the key under which its pictures were cached, so this gives up exactly what
    // CQZLoadLayerAsync requested.
    void onLoad(QzLayer* layer) override { WUX::TextureCacheManager::getInstance().removeObject(layer); }
    void onReset(QzLayer*) override {}
    void onDestroy(QzLayer*) override {}
};

// Reads the pictures of a layer before it is shown. When the page was turned meanwhile, nobody wants it.
struct LayerLoading : WUX::ITextureCacheCallback {
    LayerLoading(QzLayer& wanted, QzScene* page, std::string toPost)
        : layer(&wanted), scene(page), notification(std::move(toPost)) {}

    void onCompleted() override {
        // The reading may end long after it was asked for. If the layer or the scene is gone, or
        // another scene is current, the cached pictures are given up and nothing is loaded or
        // posted.
        if (!layer || !scene || !book() || book()->getCurrentScene() != scene.get())
            return WUX::TextureCacheManager::getInstance().removeObject(layer.get());
        // One observer without state serves all layers. Being static, it isn't destroyed with the
        // callback that registers it.
        static PicturesInUse pictures;
        // Has to be registered before the layer is loaded, or its onLoad() would come too late to
        // free the cache.
        layer->addObserver(&pictures);
        // With a notification the layer isn't loaded here: content that hears it decides what
        // happens next.
        if (notification.empty())
            book()->loadLayer(layer->name.getString());
        else
            postNotification(notification);
    }

    // Weak, so that a pending read keeps neither the layer nor its scene alive.
    stage::Weak<QzLayer> layer;
    stage::Weak<QzScene> scene;
    std::string notification;
};

void CQZLoadLayerAsync(const QzActionStructLoadLayerAsync& data, const ActionInfo& info) {
    const std::string name = data.data.getString();
    if (QzLayer* layer = getLayer(info.pQzScene.get(), name))
        WUX::TextureCacheManager::getInstance().cacheObject(
            layer, std::make_shared<LayerLoading>(*layer, info.pQzScene.get(),
                                                  data.onCompletedNotification.getString()));
    else
        authorMessage("Can't find layer " + name, "loadLayerAsync error");
}

void CQZUnloadLayer(const QzActionStructData& data, const ActionInfo&) {
    if (book()) book()->unloadLayer(data.data.getString());
}

void CQZToggleVisibilityLayerByName(const QzActionStructData& data, const ActionInfo& info) {
    const std::string name = data.data.getString();
    qzPrint("CQZToggleVisibilityLayerByName::update - numberOfLayers %zu",
            info.pQzScene ? info.pQzScene->m_layers.size() : 0);
    forEachLayer(info.pQzScene.get(), [&](const QzLayer& layer) {
        qzPrint("CQZToggleVisibilityLayerByName::update - layerName %s compareName %s",
                layer.name.getString().c_str(), name.c_str());
        // The whole name must match here, unlike in scaleLayerByName. Layers without a node are
        // skipped, so their visibility isn't remembered for later.
        Node* node = layer.name.getString() == name ? layer.getEngineNode() : nullptr;
        if (node) node->setVisible(!node->visible());
    });
}

// Each node of the tree gets a fade of its own, so all of them end at the same opacity, whatever
// they had before.
void fadeAll(Node& node, float seconds, uint8_t opacity) {
    for (const auto& child : node.children()) fadeAll(*child, seconds, opacity);
    node.run(stage::FadeTo::create(seconds, opacity));
}

void CQZFadeLayers(const QzActionStructFadeLayers& data, const ActionInfo& info) {
    // A true boolValue fades in to 255, a false one out to 0. Names without a node are passed
    // over.
    for (const std::string& name : data.layerNamesList.getStringList())
        if (Node* node = nodeOf(info, name))
            fadeAll(*node, data.actionDuration.getFloat(), data.boolValue.getBool() ? 255 : 0);
}

// A sign of waiting asks this again and again, until the picture that it stands for has been downloaded.
stage::Action* CQZLoadIfExistOnDisk(const QzActionStructBase&, const ActionInfo& info) {
    const auto* indicator = dynamic_cast<const QzObjectActivityIndicator*>(info.pQzObject.get());
    QzObject* item = indicator ? indicator->delayedItem.get() : nullptr;
    // An empty result means that the file isn't there yet; nothing changes then, and a later call
    // can try again.
    if (item && book() && !WUX::CMService::lookForFileAgain(item->image.getStringSafely(0)).empty()) {
        // The picture goes one above its indicator: 5 gives 6. The limit keeps the sum from
        // overflowing, so INT_MAX stays INT_MAX.
        book()->loadObject(item, std::min(indicator->zOrder.getInt(), INT_MAX - 1) + 1);
        // The indicator is made invisible by its scale but not removed.
        if (Node* node = indicator->getEngineNode()) node->setScale(0);
    }
    // Null in every case: the work is done by now, and there is nothing for the engine to run.
    return nullptr;
}

// Layer and object come from the action itself, so a group deletes the object that it plays on.
void CQZDeleteObject(const QzActionStructBase&, const ActionInfo& info) {
    if (book()) book()->removeSprite(info.pQzLayer.get(), info.pQzObject.get());
}

}  // namespace

void registerLayerActions(CActionsFactory& actions) {
    actions.add("loadLayer", CQZLoadLayer);
    actions.add("loadLayerBeforeLayer", CQZLoadLayerBeforeLayer);
    actions.add("loadLayerAsync", CQZLoadLayerAsync);
    actions.add("unLoadLayer", CQZUnloadLayer);
    actions.add("toggleVisibleLayerByName", CQZToggleVisibilityLayerByName);
    actions.add("fadeLayers", CQZFadeLayers);
    actions.add("loadIfExistOnDisk", CQZLoadIfExistOnDisk);
    actions.add("deleteObject", CQZDeleteObject);
}
