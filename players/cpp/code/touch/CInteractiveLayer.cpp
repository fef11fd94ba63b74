/*
 * Turns the fingers on a content layer into events for the objects under them. onTouchBegan,
 * onTouchMoved and onTouchEnded first make the finger the current one in m_touch, then getObject
 * looks for its target, and report passes what happened to the observer. m_active links objects to
 * fingers between these calls, and entries with counts set to false stay in it as silent ties.
 * Since isHeard compares an entry's finger with m_touch, the helpers give meaningful answers only
 * while the right finger is set there. Observers and delegates may remove objects during a call,
 * so pointers are held weakly and checked again afterwards.
 */
#include "CInteractiveLayer.h"

#include <algorithm>
#include <cmath>

#include "BreadCrumbs.h"
#include "CMService.h"
#include "CPolygonSprite.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "Director.h"
#include "Drawing.h"
#include "EditingMenu.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "ITouchPointProvider.h"
#include "Label.h"
#include "QzObjectStructPhysics.h"
#include "Renderer.h"
#include "SpecialLayers.h"
#include "TargetedTouchDelegate.h"
#include "TouchAreas.h"

using namespace stage;
using namespace CCreativeStructHelper;
using Interfaces = CQZActionsInterfaces;

namespace {
void leaveCrumb(const char* what, const QzObject& object) {
    BreadCrumbLog("Touches", std::string(what) + " on Object " + object.image.getStringSafely(0), __FILE__,
                  __LINE__);
}

// For authors: a label on the page names what was touched last.
void showName(const QzObject& object) {
    const IContentController* book = Interfaces::ms_pContentController;
    const QzScenes* scenes = book ? book->getScenes() : nullptr;
    if (!scenes || !scenes->showDebugMenu.getBool()) return;
    const QzLayer* layer = getLayer(book->getBookCurrentScene(), "touchedObjectLayer");
    if (!layer) return;
    for (const auto& shown : layer->m_childObjects)
        if (auto* label = dynamic_cast<Label*>(shown->getEngineNode());
            label && shown->id.getString() == "touchedObjectLabel")
            label->setText(object.image.getStringSafely(0));
}

// Decides how several fingers share an object: claim lets one that follows moves pass from finger
// to finger, while the others collect fingers into one press.
bool followsMoves(const QzObject& object) {
    return object.containsActionGroup(valueOf(CTriggerFlagsData, "onTouchesMoved"));
}

// By fingers, in the physics of its page.
bool canBeDragged(const QzObject& object) {
    const auto* body = dynamic_cast<const QzObjectStructPhysics*>(&object);
    return body && body->bodyType.getEnum() != valueOf(CBodyTypeEnumData, "staticBody");
}

// Being disabled is not enough: a disabled object that can still be seen keeps its finger. It must
// also have no node, or one that is invisible or fully transparent.
bool isGone(const QzObject& object) {
    const Node* node = object.getEngineNode();
    return !object.enabled.getBool() && (!node || !node->visible() || !node->shownOpacity());
}

// Within a fiftieth of the window.
bool isNear(Point one, Point other) {
    // Compares squares, which saves a root. The limit follows the geometric mean of the two sides:
    // a window of 1024 by 768 gives 0.0004 * 786432, about 315, so points less than some 17.7
    // apart are near.
    const Size window = Director::get().winSize();
    const float way = one.distance(other);
    return way * way < 0.0004f * window.width * window.height;
}

TargetedTouchDelegate* selfHandling(QzObject* object) {
    const bool isReady = object && object->enabled.getBool() && object->isHandleTouches();
    return isReady ? dynamic_cast<TargetedTouchDelegate*>(object) : nullptr;
}
}  // namespace

bool CInteractiveLayer::init() {
    if (!Layer::init()) return false;
    listenToGestures();
    if (layerUsesPhysics(*m_layer.get())) setAccelerometerEnabled(true);
    return true;
}

void CInteractiveLayer::onExitCleanup() {
    qzServices::GestureRecognizer::Instance().stop(*this);
    setTouchEnabled(false);
    setAccelerometerEnabled(false);
    // Has to be copied before m_layer is cleared, because boundaries() falls back on this copy
    // once the layer is null.
    if (m_layer) m_lastBoundaries = m_layer->m_drawingBoundaries;
    m_layer = nullptr;
}

void CInteractiveLayer::setTouchEnabled(bool on) {
    // Set even when the state stays the same, so calling this with true again refreshes the
    // priority after the layer's place has changed.
    setTouchPriority(getLayerPriority(zOrder()));
    if (on == touchEnabled()) return;  // a finger that is down goes on being heard
    Layer::setTouchEnabled(on);
    if (m_active.empty()) return;
    // The exchange empties m_active before any body is let go, so nothing called from here finds
    // the old entries. The objects get no event for the lost touch.
    for (const Active& each : std::exchange(m_active, {})) letGoOfBody(each.finger.get());
    qzServices::GestureRecognizer::Instance().setFingerOwner(nullptr);
}

bool CInteractiveLayer::dragsBodies() const {
    const IGraphicInteface* engine = Interfaces::ms_pGraphicInteface;
    return engine && engine->containsLayerTag(tag());
}

// The engine's call takes no finger, so the one meant is put into m_touch for its duration and the
// finger heard before is put back. Callers can therefore release another finger in the middle of
// handling their own.
void CInteractiveLayer::letGoOfBody(Touch* finger) const {
    if (!dragsBodies()) return;
    const Ptr<Touch> heard = m_touch.getTouch();
    m_touch.setTouch(finger);
    Interfaces::ms_pGraphicInteface->mouseJointTouchesEnded();
    m_touch.setTouch(heard.get());
}

// --- A touch

bool CInteractiveLayer::onTouchBegan(Touch& touch, const TouchEvent& event) {
    const Point point = touch.location();
    m_selfHandlingCancelled = m_tapped = false;
    // Leaves before a course is recorded, so a touch outside the boundaries changes neither
    // m_courses nor m_touch.
    if (isPointClipped(point)) return false;
    m_course.begin(point);
    m_courses[touch.id()] = m_course;
    // Must come before the search, since activate stores the finger it gets from m_touch, and
    // isHeard compares with it.
    m_touch.setTouchPoint(touch);
    m_touch.clearMovePoints();

    Search search{touch, event};
    QzObject* object = getObject(search);
    if (search.grabbed && !search.handled) letGoOfBody(&touch);  // the layer won't hear of the touch's end
    // The touch can be taken although no object comes back. The one that took it may have been
    // removed meanwhile, or a self-handling object without triggered groups let the search go on
    // below it, where it ended on nothing.
    if (!object) return search.handled;
    m_touch.startNewTouchSession();
    // Stands before the test of handled, so an object that was found but did not take the touch is
    // still offered to the gestures.
    takeForGesture(*object);
    if (search.handled) {
        if (followsMoves(*object)) qzServices::GestureRecognizer::Instance().setFingerOwner(this);
        leaveCrumb("TouchBegan", *object);
        showName(*object);
        postNotification("touchBeganNotification");
    }
    return search.handled;
}

void CInteractiveLayer::onTouchMoved(Touch& touch, const TouchEvent& event) {
    const Point point = touch.location();
    // Each finger's course is kept under its id, and m_course is a working copy of the one heard
    // last. Without writing it back, the next move of this finger would start from an old state.
    m_course = m_courses[touch.id()];
    m_course.moveTo(point);
    m_courses[touch.id()] = m_course;
    m_touch.setTouchPoint(touch);

    Search search{touch, event};
    const Weak<QzObject> object = getObject(search);
    const Weak<QzObject> closest = closestActive(point);
    const bool isElsewhere = closest && closest != object.get();
    // Dropped without an event to the observer. If the finger comes back, the object is claimed
    // anew and may hear touchBegan again.
    if (isElsewhere && closest->m_bReleaseTouchOnExit) forget(closest.get());
    if (object) {
        // Asked before activate adds an entry: afterwards listens would answer with that entry's
        // counts and no longer look at m_bAcceptsEnteringTouch.
        const bool isTold = listens(*object.get());
        if (followsMoves(*object.get())) m_touch.setMovePoint(point);
        if (object->m_bReleaseTouchOnExit) {
            // For an object this finger already holds, begins is false, but activate then just
            // updates the point and leaves counts alone. For a new one whose claim fails, it makes
            // a silent entry.
            const bool begins = !active(object.get()) && claim(*object.get(), point);
            if (begins) report(IEventObserver::touchBegan, object.get());
            activate(object.get(), point, begins);
        }
        if (isTold) report(IEventObserver::touchMoved, object.get());
    }
    // What is dragged hears of the finger also when that is faster.
    if (isElsewhere && closest && !closest->m_bReleaseTouchOnExit && !hasTouchArea(*closest.get()) &&
        listens(*closest.get())) {
        report(IEventObserver::touchMoved, closest.get());
        // Moves the stored point along with the finger, so closestActive measures the next
        // distance from here and not from where the drag began.
        activate(closest.get(), point);
    }
    postNotification("touchMovedNotification");
}

void CInteractiveLayer::onTouchEnded(Touch& touch, const TouchEvent& event) {
    const Point point = touch.location();
    // A gesture or a tap recognised as one has used up the touch. The search then runs with the
    // cancelled phase, and the objects hear touchCanceled in place of touchEnded.
    const bool wholly = !m_gestureStarted && !m_tapped;
    m_course = m_courses[touch.id()];
    m_course.end(point);
    m_courses.erase(touch.id());
    m_touch.setTouch(&touch);
    // The finger owner stays set while another finger still counts on an object that follows
    // moves. This finger's own entries are left out, as they are about to go.
    if (std::ranges::none_of(m_active, [this](const Active& each) {
            return !isHeard(each) && each.counts && each.object && followsMoves(*each.object.get());
        }))
        qzServices::GestureRecognizer::Instance().setFingerOwner(nullptr);

    Search search{touch, {wholly ? TouchEvent::ended : TouchEvent::cancelled, event.time}};
    const Weak<QzObject> object = getObject(search);
    const Weak<QzObject> closest = closestActive(point);
    const bool isElsewhere = closest && closest != object.get();
    if (object && listens(*object.get())) letGo(object.get(), wholly, isTap());
    // The finger has left this object, so it gets the end but never a tap. The search passes
    // events just to what it finds under the finger, hence the extra call for a self-handling
    // object.
    if (isElsewhere && closest && !closest->m_bReleaseTouchOnExit && listens(*closest.get())) {
        letGo(closest.get(), wholly, false);
        passToSelfHandling(closest.get(), search);
    }
    // Sweeps up what letGo did not reach, such as silent entries. It must precede clearTouchPoint,
    // after which isHeard could no longer recognise this finger.
    std::erase_if(m_active, [this](const Active& each) { return !each.object || isHeard(each); });
    letGoOfBody(&touch);
    m_touch.clearTouchPoint();
    if (!m_gestureStarted) m_gestureObject = nullptr;
    postNotification(wholly ? "touchEndedNotification" : "touchCanceledNotification");
}

// The system takes a touch away, not the child: what was pressed is let go.
void CInteractiveLayer::onTouchCancelled(Touch& touch, const TouchEvent& event) {
    // The incoming phase is not read: onTouchEnded derives its own from the gesture flags and
    // takes just the time from the event.
    onTouchEnded(touch, event);
}

void CInteractiveLayer::letGo(QzObject* object, bool wholly, bool tapped) {
    // The first report may remove the object, so the tap goes through a weak pointer, and report
    // ignores null. The entry is forgotten beforehand, so whatever the observer starts finds the
    // object already released by this finger.
    const Weak<QzObject> released = object;
    leaveCrumb("TouchEnded", *object);
    forget(object);
    report(wholly ? IEventObserver::touchEnded : IEventObserver::touchCanceled, object);
    if (wholly && tapped) report(IEventObserver::tap, released.get());
}

// Needs a course that has been ended. The finger must lift near where it came down and in less
// than half a second; the path between does not matter.
bool CInteractiveLayer::isTap() const {
    return isNear(m_course.getStartTouchPoint(), m_course.getEndTouchPoint()) &&
           !reached(m_course.getTouchEndTime() - m_course.getTouchStartTime(), 0.5);
}

void CInteractiveLayer::handleTransitionIfReqiered() const {
    IContentController* book = Interfaces::ms_pContentController;
    const QzScenes* settings = book ? book->getScenes() : nullptr;
    if (!settings) return;
    // swipeDeltaX is a fraction of the window's width: with 0.25 and a width of 1000, the finger
    // must end more than 250 from its start. Only the horizontal distance between the two ends
    // counts.
    const float way = m_course.getEndTouchPoint().x - m_course.getStartTouchPoint().x;
    const double seconds = m_course.getTouchEndTime() - m_course.getTouchStartTime();
    if (std::abs(way) > settings->swipeDeltaX.getFloat() * Director::get().winSize().width &&
        !reached(seconds, settings->swipeTimeDeltaSec.getFloat()))
        way < 0 ? book->goToPrevious() : book->goToNext();
}

// --- Which object is under the finger

// Small things are easy to miss: what lies close to the finger is looked for only when nothing was hit.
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

    // Those that hold the touch come first, whatever lies above them.
    Weak<QzObject> found;
    const std::vector<Active> held = m_active;  // objects may let go while they are asked
    for (const Active& candidate : held) {
        // Entries of other fingers are passed over. A held object that the finger has left is not
        // found here, and the search then goes on through the whole layer.
        QzObject* object = isHeard(candidate) ? candidate.object.get() : nullptr;
        if (!object || !object->getEngineNode()) continue;
        found = touchedObject(*object, *this, point, search.nearby);
        if (!found || !passToSelfHandling(object, search)) continue;
        search.handled = true;
        return found.get();
    }

    // From the top down. A new touch goes on until somebody takes it.
    for (size_t i = m_layer ? m_layer->m_childObjects.size() : 0; i-- > 0;) {
        if (!m_layer || i >= m_layer->m_childObjects.size()) continue;  // what was called took some away
        found = touchedObject(*m_layer->m_childObjects[i], *this, point, search.nearby);
        if (!found) continue;
        // An object being edited opens its menu and takes the touch before its delegate or its
        // action groups hear of it.
        if (began && isEdited(*found.get())) {
            openEditingMenu(*found.get());
            search.handled = true;
            return found.get();
        }
        // Between corners of its own it may let the touch through.
        if (!passToSelfHandling(found.get(), search) && found && isTouchAreaDefined(*found.get())) {
            // Cleared so that a refusing object is not returned at the end of the loop. One that
            // refuses but has no corners of its own goes on to claim, and can still react through
            // its groups.
            found = nullptr;
            continue;
        }
        // Moves and ends stop at the topmost object found, without setting handled; claiming and
        // reporting below are for new touches.
        if (!began) return found.get();
        if (!claim(*found.get(), point)) {
            // Another finger has the object. The silent entry keeps this finger tied to it, and
            // taking the touch keeps it from reaching what lies below.
            activate(found.get(), point, false);
            search.handled = true;
            return found.get();
        }
        // Collected over the whole walk, because an object can start something and still not take
        // the touch. onTouchBegan needs to know that if nobody takes it in the end.
        search.grabbed |= report(IEventObserver::touchBegan, found.get());
        // Fetched again, as the report may have removed or disabled the object.
        QzObject* object = found.get();
        if (object && object->enabled.getBool() && objectHaveTriggeredActionsGroup(*object)) {
            activate(object, point);
            search.handled = true;
            return object;
        }
    }
    return found.get();
}

// False when the object refuses a new touch.
bool CInteractiveLayer::passToSelfHandling(QzObject* object, Search& search) {
    // After one cancellation no delegate hears anything more until the next touch begins. This
    // keeps the second call in onTouchEnded from cancelling twice. An object that is no ready
    // delegate counts as not refusing.
    TargetedTouchDelegate* delegate = m_selfHandlingCancelled ? nullptr : selfHandling(object);
    if (!delegate) return true;
    switch (search.event.phase) {
        case TouchEvent::began:
            if (!delegate->handleTouchBegan(search.touch, search.event)) return false;
            // From now on the object is held, so later moves are offered to it before the objects
            // above it.
            activate(object, search.touch.location());
            search.handled = true;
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
    return true;
}

// --- Objects that hold the touch

bool CInteractiveLayer::isHeard(const Active& active) const { return active.finger == m_touch.getTouch(); }

// The pointer leads into m_active, so it is valid only until an entry is added or erased. The
// check for null matters because entries whose object is gone would otherwise match a null
// argument.
CInteractiveLayer::Active* CInteractiveLayer::active(const QzObject* object) {
    const auto found = std::ranges::find_if(
        m_active, [&](const Active& active) { return active.object == object && isHeard(active); });
    return object && found != m_active.end() ? &*found : nullptr;
}

// Keeps one entry per object and finger. For a known pair only the point changes; counts is used
// just for a new one, whose press starts with this single arrival.
void CInteractiveLayer::activate(QzObject* object, Point point, bool counts) {
    if (Active* known = active(object))
        known->point = point;
    else if (object)
        m_active.push_back({object, m_touch.getTouch(), point, counts, {{Director::get().frame(), point}}});
}

// Ends the tie to the current finger; other fingers keep theirs. Entries whose object no longer
// exists are dropped along the way, whichever finger they had.
void CInteractiveLayer::forget(const QzObject* object) {
    std::erase_if(m_active, [&](const Active& active) {
        return !active.object || (active.object == object && isHeard(active));
    });
}

// Unlike forget, this cuts the object's ties to every finger, and nobody is told.
void CInteractiveLayer::removeFromActiveKeys(QzObject* object) {
    std::erase_if(m_active, [&](const Active& active) { return !active.object || active.object == object; });
}

// True if a different finger has an exclusive hold on the object. Objects that handle touches
// themselves or are dragged as bodies are excluded, as they hear several fingers at once. A true
// result also guarantees that the finger exists, which isMovedByAnother relies on.
bool CInteractiveLayer::isAnothers(const Active& active, const QzObject& object) const {
    return active.object == &object && active.finger && active.counts && !isHeard(active) &&
           !isGone(object) && !object.isHandleTouches() && !(canBeDragged(object) && dragsBodies());
}

bool CInteractiveLayer::claim(const QzObject& object, Point point) {
    return followsMoves(object) ? takeFromResting(object) : !joinPress(object, point);
}

// Counted in frames, as what the first finger starts may take a while.
bool CInteractiveLayer::joinPress(const QzObject& object, Point point) {
    const Director& director = Director::get();
    // At 60 frames a second, a finger 5 frames later (0.083 s) joins the press, and one 7 frames
    // later (0.117 s) does not. In a window 1000 wide it must also land less than 250 away.
    const auto isTogether = [&](const Arrival& other) {
        const double seconds = double(director.frame() - other.frame) * director.frameInterval();
        return !reached(seconds, 0.1) && other.point.distance(point) < director.winSize().width / 4;
    };
    for (Active& active : m_active)
        if (isAnothers(active, object) && std::ranges::any_of(active.press, isTogether)) {
            // The newcomer extends the press, so a third finger may join by being close to the
            // second, even if the first is too long ago or too far off.
            active.press.push_back({director.frame(), point});
            return true;
        }
    return false;
}

bool CInteractiveLayer::isMovedByAnother(const QzObject& object) {
    return std::ranges::any_of(m_active, [&](const Active& active) {
        if (!isAnothers(active, object)) return false;
        const Touch& finger = *active.finger.get();
        // Two things make a finger a moving one: it is away from where it came down, and it has
        // rested for less than a second. If it has rested since 12.0, it still keeps the object at
        // 12.5, but no longer at 13.2.
        return !isNear(finger.startLocation(), finger.location()) &&
               !reached(Director::get().moment(), m_courses[finger.id()].restsSince() + 1);
    });
}

bool CInteractiveLayer::takeFromResting(const QzObject& object) {
    if (isMovedByAnother(object)) return false;
    for (Active& active : m_active)
        if (object.enabled.getBool() && isAnothers(active, object)) {
            // The entry stays, silenced, so the resting finger remains tied to the object and does
            // not come to it as a new one on its next move.
            active.counts = false;
            letGoOfBody(active.finger.get());
        }
    return true;
}

bool CInteractiveLayer::listens(const QzObject& object) {
    // An existing tie decides alone. The rule for entering touches applies just to objects this
    // finger does not hold yet.
    if (const Active* own = active(&object)) return own->counts;
    return object.m_bAcceptsEnteringTouch && !isMovedByAnother(object);
}

// Measures to the point where each object was last touched, not to its picture. Silent entries
// take part too, and without any entry of this finger the result is null.
QzObject* CInteractiveLayer::closestActive(Point point) const {
    QzObject* closest = nullptr;
    float least = INFINITY;
    for (const Active& active : m_active)
        if (const float distance = active.point.distance(point);
            active.object && isHeard(active) && distance < least) {
            least = distance;
            closest = active.object.get();
        }
    return closest;
}

bool CInteractiveLayer::report(IEventObserver::eventType event, QzObject* object) {
    // The result is the observer's answer, and false if the object, the observer or the layer is
    // gone.
    return object && m_observer && m_layer && m_observer->notify(event, tag(), m_layer.get(), object);
}

// --- Boundaries

std::vector<Rect> CInteractiveLayer::boundaries() const {
    // The record's rectangles are used as they are, while a node's box is first carried into the
    // parent's space. Nodes that no longer exist drop out.
    std::vector<Rect> all = m_layer ? m_layer->m_drawingBoundaries : m_lastBoundaries;
    for (const auto& node : m_boundaries)
        if (node) all.push_back(nodeToParent() * node->boundingBox());
    return all;
}

bool CInteractiveLayer::isPointClipped(Point point) const {
    const std::vector<Rect> all = boundaries();
    const Affine page = parentToWorld();
    // An empty list means no limits, so nothing is clipped. Otherwise one rectangle containing the
    // point is enough.
    return !all.empty() &&
           std::none_of(all.begin(), all.end(), [&](const Rect& r) { return (page * r).contains(point); });
}

void CInteractiveLayer::visit(Renderer& renderer, const Affine& parentTransform, unsigned flags) {
    const std::vector<Rect> all = boundaries();
    if (all.empty() || WUX::CMService::m_ignoreLayerVisit)
        return Layer::visit(renderer, parentTransform, flags);
    // The whole layer is drawn once per area. The areas must not overlap, or translucent content
    // would be blended twice where they do.
    for (const Rect& area : disjoint(all)) {
        // The clip goes through the renderer's queue at the layer's own globalZ, as its content
        // does, and is lifted again after each area. The rectangle is captured by value, so the
        // command does not depend on the loop variable.
        renderer.custom(globalZ(), [clip = parentTransform * area] { gl::scissor(clip); });
        Layer::visit(renderer, parentTransform, flags);
        renderer.custom(globalZ(), gl::noScissor);
    }
}

void CInteractiveLayer::addDebugTouchAreasView(const QzObject& object) {
    if (isTouchAreaDefined(object)) addChild(CPolygonSprite::spriteWithPolygon(touchCorners(object)), 1000);
}

void CInteractiveLayer::putIntoPhysicalWorld(PhysicalObject& object) {
    if (!m_layer) return;
    // The world is made with the first object. Its scale is points per metre: a window 1000 wide
    // showing 5 metres gives 200, and a width of zero or less counts as one metre.
    if (!m_physicalWorld) {
        const Size window = Director::get().winSize();
        const float metres = m_layer->screenWidthMeters.getFloat();
        const float floor = yPercentageToPoint(m_layer->floorPosition.getFloat());
        m_physicalWorld =
            make<PhysicalWorld>(window.width / (metres > 0 ? metres : 1), m_layer->gravity.getFloat());
        // The floor reaches one window width beyond either side, from -1000 to 2000 in a window
        // 1000 wide, so objects that leave the screen sideways still have ground there.
        m_physicalWorld->addEdgeObstacle({-window.width, floor}, {2 * window.width, floor});
        m_physicalWorld->start();
    }
    m_physicalWorld->add(object);
}
