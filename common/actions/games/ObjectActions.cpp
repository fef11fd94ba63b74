/*
 * Tests whether an object has reached its place, stamps copies of an object under the finger, and
 * moves objects between layers. What must be remembered between runs lies in two page states:
 * MovedObjects holds the last tested positions, and Stamp holds the source of copies and the time
 * of the next one. A test ends in a notification, if one is named for its result. A stamp needs a
 * source set beforehand, through the action setObjectToDuplicate or the function of the same name.
 */
#include <algorithm>
#include <cmath>

#include "Actions.h"
#include "AuthorMessage.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Clock.h"
#include "Director.h"
#include "FeatureState.h"
#include "GameHelpers.h"
#include "GroupBuilder.h"
#include "IGraphicInteface.h"
#include "ITouchPointProvider.h"
#include "LayerStructs.h"
#include "NewActions.h"
#include "Numbers.h"
#include "ObjectSounds.h"
#include "ObjectToDuplicate.h"
#include "PostNotification.h"
#include "Random.h"
#include "Rounding.h"
#include "Units.h"

// Objects that are put somewhere: into their place, onto other layers, next to their copies.

using Interfaces = CQZActionsInterfaces;
using namespace stage;

namespace {

using stage::Point;  // the builders of groups have one, too

// --- In place or not

// An id, or a variable that holds one.
std::string placedObjectId(const std::string& id) {
    // A variable of this name wins over an object with the same id. A number is turned into text,
    // since ids are compared as text.
    const WUX::CVarsContainer::Value* variable = WUX::variables().find(id);
    if (!variable) return id;
    return variable->isNumber ? text(variable->number) : variable->text;
}

// A position counts in the space of the parent, so the parent's transform takes it to the world.
Point inWorld(const Node* node) { return node ? node->parentToWorld() * node->position() : Point{}; }

// All that an object of this size has covered on its straight way.
Rect sweep(Point from, Point to, Size size) {
    const auto side = [](float a, float b, float length) {
        // From 10 to 50 with a length of 20 this gives a start of 0 and a length of 60. The length
        // is at least 1, so that an object without size still covers something.
        return std::pair(std::min(a, b) - std::trunc(length / 2),
                         std::max(1.f, std::trunc(std::abs(b - a)) + length));
    };
    const auto [x, width] = side(from.x, to.x, size.width);
    const auto [y, height] = side(from.y, to.y, size.height);
    return {x, y, width, height};
}

// Where moved objects stood when they were last tested, by the id of their place.
struct MovedObjects : WUX::FeatureState {
    std::map<std::string, Point> lastPlaces;
};

// A quick finger takes an object across its place between two tests: the whole way counts.
bool hasCrossed(const Node* moved, const Node* placed, const std::string& placedId, float scale) {
    // The answer is false, so the caller still sends notInPlaceNotification if it is set.
    if (!moved || !placed) {
        authorMessage("inPlaceMode : invalid object id", "XML Error");
        return false;
    }
    auto& lastPlaces = WUX::pageState<MovedObjects>().lastPlaces;
    // Reads the position of the last test and stores the current one in one step. The caller has
    // made the entry before; otherwise the way would begin at a default point.
    const Point from = std::exchange(lastPlaces[placedId], moved->position());
    const Rect box = moved->boundingBox();
    const Size size{std::trunc(scale * box.width), std::trunc(scale * box.height)};
    // The way is built in the space of the moved object's parent and the box of the place in that
    // of its own parent. Both must be taken to the world before they can be compared.
    const Rect way = moved->parentToWorld() * sweep(from, moved->position(), size);
    const bool crossed = way.intersects(placed->parentToWorld() * placed->boundingBox());
    // After a hit the ways to other places are forgotten too. The next test starts afresh from
    // where the object stands then.
    if (crossed) lastPlaces.clear();
    return crossed;
}

void CQZIsObjectInPlace(const QzActionStructIsInPlace& data, const ActionInfo& info) {
    const auto nodeOf = [](const QzObject* object) { return object ? object->getEngineNode() : nullptr; };
    const std::string placedId = placedObjectId(data.placedObjectId.getString());
    QzObject* place = CCreativeStructHelper::getObjectByQzId(info.pQzScene.get(), placedId);
    const Node* placed = nodeOf(place);
    const Node* moved =
        nodeOf(CCreativeStructHelper::getObjectByQzId(info.pQzScene.get(), data.movedObjectId.getString()));
    // The way to be tested later begins here, whatever is asked now.
    if (moved) WUX::pageState<MovedObjects>().lastPlaces.try_emplace(placedId, moved->position());

    Point point = inWorld(moved);
    // An action on a layer tests the finger instead of the moved object. Only rectRect doesn't use
    // this point.
    if (info.onLayer() && Interfaces::ms_pTouchPointProvider)
        point = Interfaces::ms_pTouchPointProvider->getTouchMovedPoint();

    const int tolerance = data.inPlaceTolerance.getInt();
    bool isInPlace;
    if (const int mode = data.inPlaceMode.getEnum(); mode == valueOf(CInPlaceModeEnumData, "rectRect")) {
        isInPlace = hasCrossed(moved, placed, placedId, data.movedObjectScale.getFloat());
    } else if (mode == valueOf(CInPlaceModeEnumData, "pointRect") || (mode == -1 && tolerance == 0)) {
        // Mode -1 with a tolerance of 0 is treated like pointRect. With another tolerance it goes
        // to the distance test below.
        isInPlace = placed && (placed->parentToWorld() * placed->boundingBox()).contains(point);
    } else {
        const Point way = point - inWorld(placed);
        // The tolerance is a percentage of the window's width, for both axes. With a width of 1024
        // and a tolerance of 5 the limit is 51.2: a distance of 51.9 is cut to 51 and passes, 52
        // doesn't.
        const float most = Director::get().winSize().width * float(tolerance) / 100;
        isInPlace = std::abs(std::trunc(way.x)) <= most && std::abs(std::trunc(way.y)) <= most;
    }
    const std::string notification =
        (isInPlace ? data.inPlaceNotification : data.notInPlaceNotification).getString();
    // The sender is the place, not the object that was moved.
    if (!notification.empty()) postNotification(notification, place);
}

// --- Copies

struct Stamp : WUX::FeatureState {
    Weak<QzObject> objectToDuplicate;
    double nextCopyAt = 0;  // a moment of the director
};

void CQZSetObjectToDuplicate(const QzActionStructBase&, const ActionInfo& info) {
    setObjectToDuplicate(info.pQzObject.get());
}

// Up to this far to either side.
float scatter(float most) {
    // The limit loses its fraction before the draw: 7.9 asks for a number below 7. The sign is
    // drawn separately.
    const int distance = Random::below(static_cast<int>(most));
    return static_cast<float>(Random::next() % 2 ? distance : -distance);
}

// Like a stamp: where the finger is, never twice the same.
void CQZDuplicateObject(const QzActionStructObjectDuplicate& data, const ActionInfo& info) {
    Stamp& stamp = WUX::pageState<Stamp>();
    const QzObject* source = stamp.objectToDuplicate.get();
    const Node* plane = info.pQzLayer ? info.pQzLayer->getEngineNode() : nullptr;
    const ITouchPointProvider* touch = Interfaces::ms_pTouchPointProvider;
    // Leaving before nextCopyAt is set means that a failed attempt doesn't delay the next one.
    if (!source || !plane || !touch || !Interfaces::ms_pGraphicInteface) return;
    if (!reached(Director::get().moment(), stamp.nextCopyAt)) return;
    // creationRate is the pause between two copies, so a larger value gives fewer of them.
    stamp.nextCopyAt = Director::get().moment() + data.creationRate.getFloat();

    constexpr int z = 1000;
    auto made = std::make_unique<QzObject>();
    std::string error;
    made->putVal("qzImage", source->image.asWritten(0), "", error, source->image.getParamAttribute(0));
    const float distance = xPercentageToPoint(data.maxDistance.getFloat());
    const Point place = touch->getTouchMovedPoint() + Point{scatter(distance), scatter(distance)};
    // The finger is given in world coordinates, while basePosition holds percentages. The
    // scattered point therefore goes through the space of the layer first.
    const Point percent = locationToPercentage(plane->toNode(place));
    made->basePosition.setPos({percent.x, percent.y});
    made->zOrder.setInt(z);
    made->rotate.setFloat(scatter(data.maxRotationAngle.getFloat()));
    made->preserveAspectRatio = source->preserveAspectRatio;
    // The copy starts invisible and grows in the animation below.
    made->scale.setFloat(0);
    // The copy carries its own group that deletes it, so one notification clears the stamps of a
    // page.
    notificationGroup(*made, Notification::removeStamps).then(action("deleteObject")).saved();
    // The layer takes ownership here; made is empty afterwards, and only copy may be used.
    QzObject* copy = info.pQzLayer->add(std::move(made));
    Interfaces::ms_pGraphicInteface->newSprite(info.pQzLayer.get(), copy, z, false);
    Node* node = copy->getEngineNode();
    if (!node) return;

    playSoundOf(info.pQzObject.get(), data.showSound.getString());
    const auto varied = [&](const CBaseFloat& own) {
        const float margin = data.scaleMargin.getFloat();
        // A scale of 1 with a margin of 0.2 and a draw of 0.75 gives 1.1. Both axes are drawn
        // separately, so the proportions vary as well.
        return (own.atDefault() ? source->scale : own).getFloat() + margin * float(2 * Random::real() - 1);
    };
    const float x = varied(source->scaleX), y = varied(source->scaleY);
    const float shownX = Qz2Engine::scaleX(x);
    // When the aspect ratio is kept, the height uses the same conversion as the width.
    const float shownY = source->preserveAspectRatio.getBool() ? Qz2Engine::scaleX(y) : Qz2Engine::scaleY(y);
    const auto positive = [](float scale) { return scale < 0 ? 1 : scale; };
    const float height = positive(shownY) * roundingOfHeight(*copy);
    // backOut grows a little beyond the final size and then settles.
    node->run(Sequence::create(Ease::create(ScaleTo::create(0.2, positive(shownX), height), Ease::backOut),
                               Call::create([x, y, grown = Weak<QzObject>(copy)] {
                                   // The copy may have been deleted while it grew. Otherwise the
                                   // record gets the scales before their conversion for the
                                   // engine, in place of the 0 it began with.
                                   if (!grown) return;
                                   grown->scaleX.setFloat(x);
                                   grown->scaleY.setFloat(y);
                               })));
}

// --- Other layers

QzLayer* target(const QzActionStructMoveObjectToLayer2& data, const ActionInfo& info) {
    const std::string name = data.layerName.getString();
    const QzScene* page = info.pQzScene.get();
    QzLayer* layer = name.empty() ? nullptr : CCreativeStructHelper::getLayer(page, name);
    // An empty name is reported like an unknown one. Without a page there is nothing to search,
    // and no report.
    if (!layer && page) CCreativeStructHelper::reportMissingLayer(data.getType(), name, *page);
    return layer;
}

// Only what is seen moves; the object still belongs to its layer.
void CQZMoveObjectToLayer(const QzActionStructMoveObjectToLayer& data, const ActionInfo& info) {
    const QzLayer* layer = target(data, info);
    Node *plane = layer ? layer->getEngineNode() : nullptr, *node = info.pQzObject->getEngineNode();
    // A node that already hangs on this plane is left alone, which also keeps its order among the
    // children.
    if (plane && node && node->parent() != plane) plane->addChild(node);
}

void CQZMoveObjectToLayer2(const QzActionStructMoveObjectToLayer2& data, const ActionInfo& info) {
    // Here the scene moves the object itself, not just its node.
    if (info.pQzScene) info.pQzScene->moveObjectToLayer(info.pQzObject.get(), target(data, info));
}

}  // namespace

// Only the source changes. A pause that is still running after the last copy goes on for the new
// source.
void setObjectToDuplicate(QzObject* object) { WUX::pageState<Stamp>().objectToDuplicate = object; }

void registerObjectActions(CActionsFactory& actions) {
    actions.add("isObjectInPlace", CQZIsObjectInPlace);
    actions.add("setObjectToDuplicate", CQZSetObjectToDuplicate);
    actions.add("duplicateObject", CQZDuplicateObject);
    actions.add("moveObjectToLayer", CQZMoveObjectToLayer);
    actions.add("moveObjectToLayer2", CQZMoveObjectToLayer2);
}
