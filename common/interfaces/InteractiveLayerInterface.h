#pragma once

#include "TouchCourse.h"

class PhysicalObject;
class QzObject;

// The engine node of a content layer: it turns touches into events of the layer's objects.
class InteractiveLayerInterface {
public:
    virtual ~InteractiveLayerInterface() = default;
    virtual void onExitCleanup() = 0;                         // the record forgets it; no more gestures
    virtual void removeFromActiveKeys(QzObject* object) = 0;  // it gets no more of a touch in progress
    virtual void putIntoPhysicalWorld(PhysicalObject& object) = 0;
    virtual const TouchCourse& lastTouch() const = 0;  // on this layer
};
