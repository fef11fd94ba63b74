#include "CInteractiveLayer.h"

#include <algorithm>
#include <cmath>

#include "BreadCrumbs.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "Director.h"
#include "Dispatcher.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "ITouchPointProvider.h"
#include "QzObjectStructAnimation.h"
#include "QzScenes.h"
#include "Renderer.h"
#include "SpecialLayers.h"
#include "TargetedTouchDelegate.h"
#include "TouchAreas.h"
#include "View.h"
#include "gl/Drawing.h"

using namespace stage;
using namespace CCreativeStructHelper;
using Interfaces = CQZActionsInterfaces;

namespace {
void tellBook(const std::string& notification, QzObject* sender = nullptr) {
    if (Interfaces::ms_pContentController)
        Interfaces::ms_pContentController->sendNotification(notification, sender);
}

template <class Record>
bool listens(const Record& record) {
    return record.listenToPanGesture.getBool() || record.listenToTapGesture.getBool() ||
           record.listenToPinchGesture.getBool() || record.listenToRotateGesture.getBool();
}

void leaveCrumb(const char* what, const QzObject& object) {
    BreadCrumbLog("Touches", std::string(what) + " on Object " + object.image.getStringSafely(0), __FILE__,
                  __LINE__);
}

bool followsMoves(const QzObject& object) {
    return object.containsActionGroup(valueOf(CTriggerFlagsData, "onTouchesMoved"));
}

TargetedTouchDelegate* selfHandling(QzObject* object) {
    const bool isReady = object && object->enabled.getBool() && object->isHandleTouches();
    return isReady ? dynamic_cast<TargetedTouchDelegate*>(object) : nullptr;
}

// In the node's own rectangle, which the object may stretch about its middle.
bool isInside(const Node& node, Point point, float stretchX, float stretchY) {
    const Size size = node.contentSize();
    const Point middle{size.width / 2, size.height / 2}, off = node.toNode(point) - middle;
    return node.scaleX() != 0 && node.scaleY() != 0 && std::abs(off.x) <= middle.x * stretchX &&
           std::abs(off.y) <= middle.y * stretchY;
}

bool isOnAnyPart(const Node& node, Point world) {
    return std::any_of(node.children().begin(), node.children().end(), [&](const auto& part) {
        return part->contains(world) || isOnAnyPart(*part.get(), world);
    });
}

// In its box about the corner of its node and, unless that is a block, on something that is drawn.
bool isOnAnimation(const QzObjectStructAnimation& object, const Node& node, Point onLayer) {
    const QZRect& box = object.boundingBox.getRect();
    const Point place = percentageToLocation({box.x, box.y}),
                size = percentageToLocation({box.width, box.height});
    const Point off = onLayer - node.boundingBox().origin() - place;
    if (std::abs(off.x) > size.x / 2 || std::abs(off.y) > size.y / 2) return false;
    return object.boundingBoxType.getString() == "block" || isOnAnyPart(node, node.parentToWorld() * onLayer);
}
}  // namespace

// --- Which object is under the finger

// Small things are easy to miss: once nothing was hit, a twentieth of the window's height around their middle
// counts as well.
QzObject* CInteractiveLayer::getObject(Search& search) {
    search.nearby = false;
    QzObject* object = getObjectOnce(search);
    if (object || search.handled) return object;
    search.nearby = true;
    return getObjectOnce(search);
}

QzObject* CInteractiveLayer::getObjectOnce(Search& search) {
    const bool began = search.event.phase == TouchEvent::began;
    const Point point = search.touch.location();
    if (began && Interfaces::ms_pContentController)
        if (QzScene* scene = Interfaces::ms_pContentController->getBookCurrentScene())
            scene->claimSelection(nullptr);

    Weak<QzObject> found;
    const std::vector<Active> active = m_active;  // objects may let go while they are asked
    for (const Active& candidate : active) {
        QzObject* object = candidate.object.get();
        if (!object || !object->getEngineNode()) continue;
        found = hit(*object, search);
        if (!found) continue;
        search.handled = true;
        passToSelfHandling(object, search);
        if (search.handled) return found.get();
    }

    for (size_t i = m_layer ? m_layer->m_childObjects.size() : 0; i-- > 0;) {
        if (!m_layer || i >= m_layer->m_childObjects.size()) continue;  // what was called took some away
        found = hit(*m_layer->m_childObjects[i], search);
        if (!found) continue;
        const bool isClaimed = search.handled;
        passToSelfHandling(found.get(), search);
        search.handled |= isClaimed;  // also when one below refuses
        if (!began) return found.get();
        report(IEventObserver::touchBegan, found.get());
        QzObject* object = found.get();
        if (object && object->enabled.getBool() && objectHaveTriggeredActionsGroup(*object)) {
            activate(object, point);
            search.handled = true;
            return object;
        }
    }
    return found.get();
}

// The object or one of its parts.
QzObject* CInteractiveLayer::hit(QzObject& object, const Search& search) const {
    if (isOn(object, search)) return &object;
    if (hasTouchArea(object) || !object.getEngineNode()) return nullptr;
    for (const auto& part : object.m_children)
        if (part->getEngineNode() && isOn(*part, search))
            return part->forwardTouchesToParent() ? &object : part.get();
    return nullptr;
}

bool CInteractiveLayer::isOn(const QzObject& object, const Search& search) const {
    const Point point = search.touch.location();
    if (hasTouchArea(object)) {
        // Written in places of the page, which may be moved and scaled as a whole.
        const Node* page =
            Interfaces::ms_pGraphicInteface ? Interfaces::ms_pGraphicInteface->getMainLayer() : nullptr;
        return !search.nearby && isInTouchArea(object, (page ? page : this)->toNode(point));
    }
    const Node* node = object.getEngineNode();
    if (!node || node->scaleX() == 0 || node->scaleY() == 0) return false;
    if (const auto* animated = dynamic_cast<const QzObjectStructAnimation*>(&object))
        return isOnAnimation(*animated, *node, toNode(point));
    if (isInside(*node, point, object.m_touchScaleX, object.m_touchScaleY)) return true;
    if (!search.nearby || object.requiresPreciseTouch()) return false;
    const Size size = node->contentSize();
    const Point off = toNode(point) - toNode(node->toWorld({size.width / 2, size.height / 2}));
    const float reach = Director::get().winSize().height / 20;
    return std::abs(off.x) <= reach && std::abs(off.y) <= reach;
}

void CInteractiveLayer::passToSelfHandling(QzObject* object, Search& search) {
    TargetedTouchDelegate* delegate = m_selfHandlingCancelled ? nullptr : selfHandling(object);
    if (!delegate) return;
    switch (search.event.phase) {
        case TouchEvent::began:
            search.handled = delegate->handleTouchBegan(search.touch, search.event);
            if (search.handled) activate(object, search.touch.location());
            break;
        case TouchEvent::moved:
            delegate->handleTouchMoved(search.touch, search.event);
            break;
        case TouchEvent::ended:
            delegate->handleTouchEnded(search.touch, search.event);
            break;
        case TouchEvent::cancelled:
            m_selfHandlingCancelled = true;
            delegate->handleTouchCancelled(search.touch, search.event);
            break;
    }
}

// --- Objects that hold the touch

CInteractiveLayer::Active* CInteractiveLayer::active(const QzObject* object) {
    const auto found = std::find_if(m_active.begin(), m_active.end(),
                                    [&](const Active& active) { return active.object == object; });
    return object && found != m_active.end() ? &*found : nullptr;
}

void CInteractiveLayer::activate(QzObject* object, Point point) {
    if (Active* known = active(object))
        known->point = point;
    else if (object)
        m_active.push_back({object, point});
}

void CInteractiveLayer::removeFromActiveKeys(QzObject* object) {
    std::erase_if(m_active, [&](const Active& active) { return !active.object || active.object == object; });
}

QzObject* CInteractiveLayer::closestActive(Point point) const {
    QzObject* closest = nullptr;
    float least = INFINITY;
    for (const Active& active : m_active)
        if (const float distance = active.point.distance(point); active.object && distance < least) {
            least = distance;
            closest = active.object.get();
        }
    return closest;
}

void CInteractiveLayer::report(IEventObserver::eventType event, QzObject* object) {
    if (object && m_observer && m_layer) m_observer->notify(event, tag(), m_layer.get(), object);
}

// --- Gestures

bool CInteractiveLayer::init() {
    if (!Layer::init()) return false;
    auto& gestures = qzServices::GestureRecognizer::Instance();
    if (m_layer->listenToPinchGesture.getBool()) gestures.listen(*this, gestures.pinch);
    if (m_layer->listenToPanGesture.getBool())
        gestures.listen(*this, gestures.pan, m_layer->panMinTouch.getInt(),
                        m_layer->enableScrollPan.getBool());
    if (m_layer->listenToTapGesture.getBool()) gestures.listen(*this, gestures.tap);
    if (m_layer->listenToRotateGesture.getBool()) gestures.listen(*this, gestures.rotate);
    if (layerUsesPhysics(*m_layer.get())) setAccelerometerEnabled(true);
    if (listens(*m_layer.get())) {
        const Size frame = Director::get().view().frameSize();
        Director::get().dispatcher().gestures().setActiveRect(
            {m_layer->gesturesActiveAreaX.getFloat() / 100 * frame.width,
             m_layer->gesturesActiveAreaY.getFloat() / 100 * frame.height,
             m_layer->gesturesActiveAreaWidth.getFloat() / 100 * frame.width,
             m_layer->gesturesActiveAreaHeight.getFloat() / 100 * frame.height});
    }
    const IContentController* book = Interfaces::ms_pContentController;
    if (const QzScenes* scenes = book ? book->getScenes() : nullptr) {
        m_maxScale = scenes->transformablesMaxScale.getFloat();
        m_minScale = scenes->transformablesMinScale.getFloat();
    }
    return true;
}

Node* CInteractiveLayer::getGestureNode() {
    return m_gestureObject ? m_gestureObject->getEngineNode() : this;
}

// It comes to the front, also for the next visit.
void CInteractiveLayer::takeForGesture(QzObject& object) {
    Node* node = object.getEngineNode();
    if (m_gestureObject || !node || !node->visible() || !m_layer || !listens(*m_layer.get()) ||
        !listens(object))
        return;
    m_gestureObject = &object;
    int highest = 0;
    for (const auto& other : m_layer->m_childObjects)
        if (const Node* shown = other->getEngineNode()) highest = std::max(highest, shown->zOrder());
    node->setZOrder(highest + 1);
    object.zOrder.setInt(highest + 1);
    m_layer->sortChildrenByZorder(valueOf(CObjectsTypeEnumData, "regularSprite"));
}

void CInteractiveLayer::onTap() {
    m_tapped = true;
    const std::string notification = m_layer ? m_layer->tapGestureNotificationId.getString() : "";
    if (!notification.empty()) tellBook(notification);
}

void CInteractiveLayer::gestureEnded(Gesture gesture) {
    const Weak<QzObject> object = std::exchange(m_gestureObject, nullptr);
    const Node* node = object ? object->getEngineNode() : nullptr;
    if (node && m_layer) {
        const Point place = locationToPercentage(node->position());
        object->rotate.setFloat(node->rotation());
        object->scaleX.setFloat(node->scaleX());
        object->scaleY.setFloat(node->scaleY());
        object->basePosition.setPos({place.x, place.y});
        const Rect bin{m_layer->gesturesKillingZoneX.getFloat(), m_layer->gesturesKillingZoneY.getFloat(),
                       m_layer->gesturesKillingZoneWidth.getFloat(),
                       m_layer->gesturesKillingZoneHeight.getFloat()};
        if (bin.contains(place)) tellBook("856", object.get());
    }
    GestureListener::gestureEnded(gesture);
}

// Turning the device over is told once, by whichever layer notices first.
void CInteractiveLayer::onAcceleration(const Acceleration& sample) {
    constexpr double step = 0.2, pause = 1;
    static double lastFlip = 0;
    if (m_held.time != 0 && sample.time <= m_held.time + step) return;
    if (m_held.time != 0 && sample.z - m_held.z > 0.3 && std::abs(sample.time - lastFlip) > pause) {
        lastFlip = sample.time;
        tellBook("deviceWasFlipped");
    }
    m_held = sample;
}

// --- A touch

void CInteractiveLayer::setTouchEnabled(bool on) {
    setTouchPriority(getLayerPriority(zOrder()));
    Layer::setTouchEnabled(on);
}

bool CInteractiveLayer::onTouchBegan(Touch& touch, const TouchEvent& event) {
    const Point point = touch.location();
    m_selfHandlingCancelled = m_tapped = false;
    m_touch.clearMovePoints();
    if (isPointClipped(point)) return false;
    m_began = Clock::monotonic();
    m_touch.setMoving(false);
    m_touch.setTouchPoint(point);
    m_touch.setTouchBeganPoint(point);
    m_touch.setTouchMovedPoint(point);

    Search search{touch, event};
    QzObject* object = getObject(search);
    if (!object) return search.handled;
    m_touch.startNewTouchSession();
    takeForGesture(*object);
    if (search.handled) {
        if (followsMoves(*object)) qzServices::GestureRecognizer::Instance().setFingerTaken(true);
        leaveCrumb("TouchBegan", *object);
        tellBook("touchBeganNotification");
    }
    return search.handled;
}

void CInteractiveLayer::onTouchMoved(Touch& touch, const TouchEvent& event) {
    const Point point = touch.location();
    m_touch.setTouchPoint(point);
    m_touch.setTouchMovedPoint(point);
    m_touch.setMoving(true);

    Search search{touch, event};
    const Weak<QzObject> object = getObject(search);
    const Weak<QzObject> closest = closestActive(point);
    const bool isElsewhere = closest && closest != object.get();
    if (isElsewhere && closest->m_bReleaseTouchOnExit) removeFromActiveKeys(closest.get());
    if (object) {
        const bool listens = active(object.get()) || object->m_bAcceptsEnteringTouch;
        if (followsMoves(*object.get())) m_touch.setMovePoint(point);
        if (object->m_bReleaseTouchOnExit) {
            if (!active(object.get())) report(IEventObserver::touchBegan, object.get());
            activate(object.get(), point);
        }
        if (listens) report(IEventObserver::touchMoved, object.get());
    }
    // What is dragged hears of the finger also when that is faster.
    if (isElsewhere && closest && !closest->m_bReleaseTouchOnExit && !hasTouchArea(*closest.get())) {
        report(IEventObserver::touchMoved, closest.get());
        activate(closest.get(), point);
    }
    tellBook("touchMovedNotification");
}

void CInteractiveLayer::onTouchEnded(Touch& touch, const TouchEvent& event) {
    const Point point = touch.location();
    const bool wholly = !m_gestureStarted && !m_tapped;
    qzServices::GestureRecognizer::Instance().setFingerTaken(false);
    m_touch.setTouchEndedPoint(point);
    m_touch.setMoving(false);

    Search search{touch, event};
    const Weak<QzObject> object = getObject(search);
    const Weak<QzObject> closest = closestActive(point);
    const bool isElsewhere = closest && closest != object.get();
    if (active(object.get()) || (object && object->m_bAcceptsEnteringTouch))
        letGo(object.get(), wholly, isTap(point));
    if (isElsewhere && closest && !closest->m_bReleaseTouchOnExit) {
        letGo(closest.get(), wholly, false);
        TargetedTouchDelegate* delegate = m_selfHandlingCancelled ? nullptr : selfHandling(closest.get());
        if (delegate) delegate->handleTouchEnded(touch, event);
    }
    m_touch.clearTouchPoint();
    if (!m_gestureStarted) m_gestureObject = nullptr;
    tellBook(wholly ? "touchEndedNotification" : "touchCanceledNotification");
}

void CInteractiveLayer::letGo(QzObject* object, bool wholly, bool tapped) {
    const Weak<QzObject> released = object;
    leaveCrumb("TouchEnded", *object);
    removeFromActiveKeys(object);
    report(wholly ? IEventObserver::touchEnded : IEventObserver::touchCanceled, object);
    if (wholly && tapped) report(IEventObserver::tap, released.get());
}

// The system takes a touch away, not the child: what was pressed is let go.
void CInteractiveLayer::onTouchCancelled(Touch& touch, const TouchEvent& event) {
    onTouchEnded(touch, event);
}

// Short, and within a fiftieth of the window.
bool CInteractiveLayer::isTap(Point end) const {
    const Size window = Director::get().winSize();
    const float way = end.distance(m_touch.getTouchBeganPoint());
    return way * way < 0.0004f * window.width * window.height && !reached(Clock::monotonic() - m_began, 0.5);
}

// --- Boundaries

std::vector<Rect> CInteractiveLayer::boundaries() const {
    std::vector<Rect> all;
    if (m_layer) all = m_layer->m_drawingBoundaries;
    for (const auto& node : m_boundaries)
        if (node) all.push_back(nodeToWorld() * node->boundingBox());
    return all;
}

bool CInteractiveLayer::isPointClipped(Point point) const {
    const std::vector<Rect> all = boundaries();
    return !all.empty() &&
           std::none_of(all.begin(), all.end(), [&](const Rect& r) { return r.contains(point); });
}

void CInteractiveLayer::visit(Renderer& renderer, const Affine& parentTransform, unsigned flags) {
    const std::vector<Rect> all = boundaries();
    if (all.empty() || WUX::CMService::m_ignoreLayerVisit)
        return Layer::visit(renderer, parentTransform, flags);
    for (const Rect& area : disjoint(all)) {
        renderer.custom(globalZ(), [area] { gl::scissor(area); });
        Layer::visit(renderer, parentTransform, flags);
        renderer.custom(globalZ(), gl::noScissor);
    }
}

void CInteractiveLayer::putIntoPhysicalWorld(PhysicalObject& object) {
    if (!m_layer) return;
    if (!m_physicalWorld) {
        const Size window = Director::get().winSize();
        const float metres = m_layer->screenWidthMeters.getFloat();
        const float floor = yPercentageToPoint(m_layer->floorPosition.getFloat());
        m_physicalWorld =
            make<PhysicalWorld>(window.width / (metres > 0 ? metres : 1), m_layer->gravity.getFloat());
        m_physicalWorld->addEdgeObstacle({-window.width, floor}, {2 * window.width, floor});
        m_physicalWorld->start();
    }
    m_physicalWorld->add(object);
}

void CInteractiveLayer::onExitCleanup() {
    qzServices::GestureRecognizer::Instance().stop(*this);
    setTouchEnabled(false);
    setAccelerometerEnabled(false);
    m_active.clear();
    m_boundaries.clear();
    m_layer = nullptr;
}
