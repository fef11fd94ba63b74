#include "CInteractiveLayer.h"

#include <algorithm>
#include <cmath>

#include "BreadCrumbs.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "Director.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "ITouchPointProvider.h"
#include "QzScene.h"
#include "Renderer.h"
#include "SpecialLayers.h"
#include "TargetedTouchDelegate.h"
#include "TouchAreas.h"
#include "gl/Drawing.h"

using namespace stage;
using namespace CCreativeStructHelper;
using Interfaces = CQZActionsInterfaces;

namespace {
void tellBook(const char* notification) {
    if (Interfaces::ms_pContentController)
        Interfaces::ms_pContentController->sendNotification(notification, nullptr);
}

void leaveCrumb(const char* what, const QzObject& object) {
    BreadCrumbLog("Touches", std::string(what) + " on Object " + object.image.getStringSafely(0), __FILE__,
                  __LINE__);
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
}  // namespace

// --- Which object is under the finger

// Small things are easy to miss: once nothing was hit, a twentieth of the window's height around their middle
// counts as well.
QzObject* CInteractiveLayer::getObject(Search& search) {
    search.nearby = false;
    if (QzObject* object = getObjectOnce(search)) return object;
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
        passToSelfHandling(found.get(), search);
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

// --- A touch

void CInteractiveLayer::setTouchEnabled(bool on) {
    setTouchPriority(getLayerPriority(zOrder()));
    Layer::setTouchEnabled(on);
}

bool CInteractiveLayer::onTouchBegan(Touch& touch, const TouchEvent& event) {
    const Point point = touch.location();
    m_selfHandlingCancelled = false;
    m_touch.clearMovePoints();
    if (isPointClipped(point)) return false;
    m_began = Clock::monotonic();
    m_touch.setMoving(false);
    m_touch.setTouchPoint(point);
    m_touch.setTouchBeganPoint(point);
    m_touch.setTouchMovedPoint(point);

    Search search{touch, event};
    const QzObject* object = getObject(search);
    if (!object) return search.handled;
    m_touch.startNewTouchSession();
    if (search.handled) {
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
        if (object->containsActionGroup(valueOf(CTriggerFlagsData, "onTouchesMoved")))
            m_touch.setMovePoint(point);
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
    m_touch.setTouchEndedPoint(point);
    m_touch.setMoving(false);

    Search search{touch, event};
    const Weak<QzObject> object = getObject(search);
    const Weak<QzObject> closest = closestActive(point);
    const bool isElsewhere = closest && closest != object.get();
    if (active(object.get()) || (object && object->m_bAcceptsEnteringTouch))
        letGo(object.get(), isTap(point));
    if (isElsewhere && closest && !closest->m_bReleaseTouchOnExit) {
        letGo(closest.get(), false);
        TargetedTouchDelegate* delegate = m_selfHandlingCancelled ? nullptr : selfHandling(closest.get());
        if (delegate) delegate->handleTouchEnded(touch, event);
    }
    m_touch.clearTouchPoint();
    tellBook("touchEndedNotification");
}

void CInteractiveLayer::letGo(QzObject* object, bool tapped) {
    const Weak<QzObject> released = object;
    leaveCrumb("TouchEnded", *object);
    removeFromActiveKeys(object);
    report(IEventObserver::touchEnded, object);
    if (tapped) report(IEventObserver::tap, released.get());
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
    setTouchEnabled(false);
    m_active.clear();
    m_boundaries.clear();
    m_layer = nullptr;
}
