#pragma once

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
// also beside it.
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

    // The layer is drawn, and touched, only inside its boundaries, if it has any: the rectangles of its
    // record and the places of these nodes of it.
    void addDrawingBoundary(stage::Node* node) { m_boundaries.push_back(node); }
    void visit(stage::Renderer& renderer, const stage::Affine& parentTransform, unsigned flags) override;

    void setTouchEnabled(bool on) override;  // on again: at the priority of its place among the layers
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) override;

    void onAcceleration(const stage::Acceleration& sample) override;

    stage::Node* getGestureNode() override;
    QzObject* getGestureObject() override { return m_gestureObject.get(); }
    const QzLayer* getGestureLayer() const override { return m_layer.get(); }
    void onTap() override;
    void gestureEnded(Gesture gesture) override;

private:
    struct Active {
        stage::Weak<QzObject> object;
        stage::Point point;  // where it took the touch, or was last touched
    };
    // One look for the object under a finger. `nearby` counts what is close to the middle of an object, too.
    struct Search {
        stage::Touch& touch;
        const stage::TouchEvent& event;
        bool nearby = false, handled = false;
    };

    std::vector<stage::Rect> boundaries() const;  // in window points
    bool isPointClipped(stage::Point point) const;

    QzObject* getObject(Search& search);
    QzObject* getObjectOnce(Search& search);
    QzObject* hit(QzObject& object, const Search& search) const;
    bool isOn(const QzObject& object, const Search& search) const;
    void passToSelfHandling(QzObject* object, Search& search);

    Active* active(const QzObject* object);
    QzObject* closestActive(stage::Point point) const;
    // An object may be gone after each call that tells somebody of it: null does nothing.
    void activate(QzObject* object, stage::Point point);
    void report(IEventObserver::eventType event, QzObject* object);
    void letGo(QzObject* object, bool wholly, bool tapped);
    void takeForGesture(QzObject& object);

    bool isTap(stage::Point end) const;

    stage::Weak<QzLayer> m_layer;
    IEventObserver* m_observer;
    ITouchPointProvider& m_touch;
    std::vector<Active> m_active;
    stage::Weak<QzObject> m_gestureObject;
    bool m_tapped = false;       // as a gesture
    stage::Acceleration m_held;  // a moment ago
    std::vector<stage::Weak<stage::Node>> m_boundaries;
    stage::Ptr<PhysicalWorld> m_physicalWorld;
    double m_began = 0;                    // when the touch did
    bool m_selfHandlingCancelled = false;  // an object that follows fingers has heard of the end
};
