/*
 * Implements the interface through which controllers reach objects, touches, collisions,
 * notifications and variables, with one shared instance for them all.
 */
#pragma once

#include "CreativeStructInterface.h"

// The book that is playing, as controllers see it.
class CreativeStructAdapter : public CreativeStructInterface {
public:
    static CreativeStructAdapter& instance();  // it has no state

    QzObject* findObjectInScene(QzScene* scene, const std::string& id) override;
    // Takes the beginning of an id, where findObjectInScene wants the whole: "lamp" finds "lamp2"
    // here, but not there.
    std::list<QzObject*> findObjectsInScene(QzScene* scene, const std::string& prefix) override;
    bool isObjectTouched(QzObject* object) override;
    stage::Point getTouchPoint(QzObject* object) override;
    bool checkCollision(QzObject* first, QzObject* second, bool boundingBoxOnly) override;
    void executeNotification(const std::string& name, QzObject* sender) override;
    void executeTargetedNotification(const std::string& name, QzObject* target) override;
    void setVariable(const std::string& name, const std::string& value) override;
    std::string getVariable(const std::string& name) override;
};
