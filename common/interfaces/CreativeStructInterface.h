#pragma once

#include <list>
#include <string>

#include "Values.h"

class QzObject;
class QzScene;

// The way of a scene controller into the book. A test against an object that is null is false.
class CreativeStructInterface {
public:
    virtual ~CreativeStructInterface() = default;

    // In the order of the scene: the objects of a layer, then its sub-layers, then the next layer.
    virtual QzObject* findObjectInScene(QzScene* scene, const std::string& id) = 0;  // the first, or null
    virtual std::list<QzObject*> findObjectsInScene(QzScene* scene, const std::string& prefix) = 0;

    virtual bool isObjectTouched(QzObject* object) = 0;
    virtual stage::Point getTouchPoint(QzObject* object) = 0;  // of the finger, whatever the object
    // Whether the position of `first` lies in the area of `second`.
    virtual bool checkCollision(QzObject* first, QzObject* second, bool boundingBoxOnly) = 0;

    // Scripts that listen run at once, and may delete any object or turn the page.
    virtual void executeNotification(const std::string& name, QzObject* sender) = 0;
    virtual void executeTargetedNotification(const std::string& name, QzObject* target) = 0;

    virtual void setVariable(const std::string& name, const std::string& value) = 0;
    virtual std::string getVariable(const std::string& name) = 0;
};
