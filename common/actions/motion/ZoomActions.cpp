/*
 * Scales layers found by a part of their name, zooms in on a point of a layer, and resizes the
 * whole page. A zoom consists of two actions that run side by side for the same time: one scales
 * the layer, the other moves it to the place worked out for the final scale. Both are started on
 * the layer's node itself, so the action returned to the group only starts them and waits.
 */
#include "Actions.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "FindLayers.h"
#include "ForEachLayer.h"
#include "IBannerAds.h"
#include "IGraphicInteface.h"
#include "LayerStructs.h"
#include "SceneStructs.h"
#include "Units.h"
#include "qzLog.h"

// Zooming whole layers, and the page.

using stage::Node;
using stage::Point;
using Interfaces = CQZActionsInterfaces;

namespace {

// All layers whose name contains this; whether there are any.
bool scaleLayerByName(const InLayers& layers, const std::string& name, float scale, float seconds) {
    bool found = false;
    forEachLayer(layers, [&](const QzLayer& layer) {
        qzPrint("CQZScaleLayerByName::scaleLayerByName - layerName %s compareName %s scale %f",
                layer.name.getString().c_str(), name.c_str(), scale);
        // A part of the name is enough: "map" also matches "roadmap". An empty name would match
        // every layer, which is why the zoom below never passes one.
        if (layer.name.getString().find(name) == std::string::npos) return;
        // Set before the node is looked at: a layer that matches but has no node yet still counts
        // as found.
        found = true;
        if (Node* node = layer.getEngineNode()) node->run(stage::ScaleTo::create(seconds, scale));
    });
    return found;
}

void CQZScaleLayerByName(const QzActionStructScaleLayerByName& data, const ActionInfo& info) {
    scaleLayerByName(info.pQzScene.get(), data.data.getString(), data.scaleTo.getFloat(),
                     data.actionDuration.getFloat());
}

// Brings this point of the layer to the middle of the window, as far as the layer still covers that.
void zoom(const QzLayer& layer, Point focus, float scale, float seconds) {
    Node* node = layer.getEngineNode();
    // The parent's coordinates are needed to work out the way, so a node outside the tree isn't
    // moved.
    if (!node || !node->parent()) return;
    const Point before{node->scaleX(), node->scaleY()};
    // The final scale is set for the measuring only, since it decides where the focus ends up. It
    // is taken back further down, so that the scaling that runs meanwhile can go on from the old
    // value.
    node->setScale(scale);
    const stage::Affine toPage = node->parentToWorld().inverted();
    const stage::Size window = stage::Director::get().winSize();
    // The way from the focus to the middle, in the parent's coordinates. With the middle at 500
    // and the focus at 700 the layer goes 200 to the left.
    const Point way = toPage * Point{window.width / 2, window.height / 2} - toPage * node->toWorld(focus);
    float cut;
    // calculatePos may hold the wanted place back. It also fills in cut, which isn't used here.
    const Point place = calculatePos(layer, *node, node->position() + way, cut);
    node->setScale(before.x, before.y);
    node->run(stage::MoveTo::create(seconds, place));
}

stage::Action* CQZZoomLayerToObjectAction(const QzActionStructZoomLayerToObject& data,
                                          const ActionInfo& info) {
    const float scale = data.scale.getFloat(), seconds = data.actionDuration.getFloat();
    // The focus and the name are copied while the group is built; the layer is looked up only when
    // the Call runs.
    const auto start = [=, focus = Qz2Engine::point(info.pQzObject->basePosition),
                        named = data.applyLayer.getString()] {
        const QzScene* scene = info.pQzScene.get();
        const QzLayer* layer =
            named.empty() ? info.pQzLayer.get() : CCreativeStructHelper::getLayer(scene, named);
        // If no layer has exactly this name, the name as written is kept, so layers that contain
        // it can still be scaled. They aren't moved, though, as zoom() needs one definite layer.
        const std::string name = layer ? layer->name.getString() : named;
        const bool scales = !name.empty() && scaleLayerByName(scene, name, scale, seconds);
        // A layer without a name can't be found by one, so its node is scaled directly.
        if (name.empty() && layer && layer->getEngineNode())
            layer->getEngineNode()->run(stage::ScaleTo::create(seconds, scale));
        if (layer)
            zoom(*layer, focus, scale, seconds);
        else if (scene && !scales)  // a part of a name is enough to scale
            CCreativeStructHelper::reportMissingLayer("zoomLayerToObject", named, *scene);
    };
    // Scaling and moving run on the layer by themselves; the delay keeps the sequence busy until
    // they are through.
    return stage::Sequence::create(stage::Call::create(start), stage::Delay::create(seconds));
}

void CQZScaleScene(const QzActionStructScaleScene& data, const ActionInfo&) {
    if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->hideBannerAdsAndScale();
    Node* page = Interfaces::ms_pGraphicInteface ? Interfaces::ms_pGraphicInteface->getMainLayer() : nullptr;
    if (!page) return;
    // Both run together for a fixed half second; no duration is read from the data.
    page->run(stage::ScaleTo::create(0.5, data.scaleX.getFloat(), data.scaleY.getFloat()));
    page->run(stage::MoveTo::create(0.5, Qz2Engine::point(data.basePosition)));
}

}  // namespace

void registerZoomActions(CActionsFactory& actions) {
    actions.add("scaleLayerByName", CQZScaleLayerByName);
    actions.addEased("zoomLayerToObject", CQZZoomLayerToObjectAction);
    actions.add("scaleScene", CQZScaleScene);
}
