#pragma once

#include <map>

#include "GestureListener.h"
#include "IEventObserver.h"
#include "InteractiveLayerInterface.h"
#include "Layer.h"
#include "PhysicalWorld.h"
#include "QzLayer.h"

class ITouchPointProvider;

// The engine node of a content layer. It finds out which of the layer's objects a finger means, and tells the
// observer what happens to them.
//
// A touch begins on everything under the finger, from the top down, until an object accepts it: an enabled
// one that reacts to touches. That object is active until the touch ends: it hears where the finger goes,
// also beside it. Each finger has its own. Several that come to one object together, as those of a palm, are
// one press: the first counts. An object that follows fingers stays with the one that moves it, or goes to the
// last if the others only rest there. An object that handles touches itself, or is dragged as a body of the
// page's physics, hears them all.
//
// Where the layer listens to gestures, they move the object under the first finger if that listens, too, and
// otherwise the whole layer. Then the touch counts as taken away from its objects.
class CInteractiveLayer : public stage::Layer,
                          public InteractiveLayerInterface,
                          public qzServices::GestureListener {
public:
    CInteractiveLayer(QzLayer& layer, IEventObserver* observer, ITouchPointProvider& touch)
        : m_layer(&layer), m_observer(observer), m_touch(touch) {}
    using Layer::init;
    bool init() override;

    void onExitCleanup() override;
    void removeFromActiveKeys(QzObject* object) override;
    void putIntoPhysicalWorld(PhysicalObject& object) override;  // over a floor, as the record says
    const TouchCourse& lastTouch() const override { return m_course; }
    // Turns the page if the last touch was as wide and as quick as the book says a swipe is: forward when it
    // went to the right. The layer never calls this itself.
    void handleTransitionIfReqiered() const;

    // The layer is drawn, and touched, only inside its boundaries, if it has any: the rectangles of its
    // record and the places of these nodes of it.
    void addDrawingBoundary(stage::Node* node) { m_boundaries.push_back(node); }
    void visit(stage::Renderer& renderer, const stage::Affine& parentTransform, unsigned flags) override;
    bool isPointClipped(stage::Point point) const override;

    // For authors: outlines where an object is touched, if its record gives four corners.
    void addDebugTouchAreasView(const QzObject& object);

    // On again: at the priority of its place among the layers. Off: a touch in progress is forgotten.
    void setTouchEnabled(bool on) override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) override;

    // --- Gestures and tilt, in LayerGestures.cpp
    stage::Node* getGestureNode() override;
    QzObject* getGestureObject() override { return m_gestureObject.get(); }
    const QzLayer* getGestureLayer() const override { return m_layer.get(); }
    void onTap() override;
    void gestureEnded(Gesture gesture) override;
    void onAcceleration(const stage::Acceleration& sample) override;

private:
    struct Arrival {
        uint64_t frame;
        stage::Point point;
    };
    struct Active {
        stage::Weak<QzObject> object;
        stage::Weak<stage::Touch> finger;
        stage::Point point;          // where it took the touch, or was last touched
        bool counts;                 // false = the object hears nothing of this finger: another one has it
        std::vector<Arrival> press;  // of this finger and those that came together with it
    };
    // One look for the object under a finger.
    struct Search {
        stage::Touch& touch;
        stage::TouchEvent event;
        bool nearby = false;   // small objects are found beside their pictures, too
        bool handled = false;  // somebody takes the touch
        bool grabbed = false;  // a group has started, or a body hangs on the finger
    };

    QzObject* getObject(Search& search);
    QzObject* getObjectOnce(Search& search);
    bool passToSelfHandling(QzObject* object, Search& search);

    // --- Of the finger that is being heard. An object may be gone after each call that tells somebody of it:
    // null does nothing.
    bool isHeard(const Active& active) const;
    Active* active(const QzObject* object);
    QzObject* closestActive(stage::Point point) const;
    void activate(QzObject* object, stage::Point point, bool counts = true);
    void forget(const QzObject* object);
    bool isAnothers(const Active& active, const QzObject& object) const;
    // As the finger comes to an object. False: others keep it, and it hears nothing of this finger.
    bool claim(const QzObject& object, stage::Point point);
    // Adds the finger to the press of others, if there is one: one of them came less than 0.1 s ago, within a
    // quarter of the window's width.
    bool joinPress(const QzObject& object, stage::Point point);
    bool isMovedByAnother(const QzObject& object);  // who doesn't just rest there
    // False if another finger moves it. Those that rest there lose it, unless it is disabled.
    bool takeFromResting(const QzObject& object);
    bool listens(const QzObject& object);
    bool dragsBodies() const;
    void letGoOfBody(stage::Touch* finger) const;
    bool report(IEventObserver::eventType event, QzObject* object);
    void letGo(QzObject* object, bool wholly, bool tapped);
    bool isTap() const;

    void listenToGestures();
    void takeForGesture(QzObject& object);

    std::vector<stage::Rect> boundaries() const;  // in the parent's space

    stage::Weak<QzLayer> m_layer;
    IEventObserver* m_observer;
    ITouchPointProvider& m_touch;
    std::map<int, TouchCourse> m_courses;  // of the fingers that are down
    TouchCourse m_course;                  // of the one that was heard last
    std::vector<Active> m_active;
    bool m_selfHandlingCancelled = false;  // an object that follows fingers has heard of the end
    stage::Weak<QzObject> m_gestureObject;
    bool m_tapped = false;       // as a gesture
    stage::Acceleration m_held;  // a moment ago
    std::vector<stage::Weak<stage::Node>> m_boundaries;
    std::vector<stage::Rect> m_lastBoundaries;  // of the record, for the time that the page takes to go
    stage::Ptr<PhysicalWorld> m_physicalWorld;
};
