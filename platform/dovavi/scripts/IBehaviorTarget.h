#pragma once

#include <string>
#include <vector>

#include "ComponentHandle.h"
#include "ForgetInScripts.h"
#include "ValueBags.h"
#include "Values.h"

namespace stage {
class Node;
}

namespace WUX {

class Behavior;

// What scripts see of book, scene, layer and object. Positions are percentages of the window unless it says
// points. A pointer result marked "new" belongs to the caller and is null when there is no answer, as for a
// target without an engine node.
class IBehaviorTarget {
public:
    virtual ~IBehaviorTarget() { forgetInScripts(this); }

    virtual std::string getTargetId() const = 0;
    virtual void setTargetId(const std::string& id) = 0;
    virtual bool hasDefaultId() const = 0;

    virtual stage::Point* getPosition() const = 0;                            // new
    virtual bool setPosition(float x, float y) = 0;                           // false without node
    virtual stage::Point* getPositionInMainLayer() const = 0;                 // new
    virtual stage::Rect* getBoundingBoxInMainLayer() const = 0;               // new, points
    virtual stage::Point* convertFromWorldSpace(float x, float y) const = 0;  // new, points
    virtual stage::Point* convertToWorldSpace(float x, float y) const = 0;    // new, points
    virtual float getScale() const = 0;  // 0 without node, like the next two
    virtual float getScaleX() const = 0;
    virtual float getScaleY() const = 0;
    virtual void setScale(float scale) = 0;
    virtual void moveTo(float seconds, float x, float y) = 0;
    virtual void bezierTo(float seconds, float control1X, float control1Y, float control2X, float control2Y,
                          float endX, float endY) = 0;

    virtual std::string getActiveImageName() const = 0;
    virtual int getActiveResource() const = 0;  // −1 = none
    virtual void setActiveResource(int index) = 0;
    virtual std::string getResourceByImageId(const std::string& imageId) = 0;
    virtual std::vector<std::string>* getResources() const = 0;    // new
    virtual std::vector<std::string>* getResourcesId() const = 0;  // new

    virtual bool activateActionsGroup(const std::string& name) = 0;
    virtual void createObjectAsChild(const DoubleMapWrapper& properties) = 0;
    virtual void removeChildObjectWithId(const std::string& id) = 0;

    virtual Behavior* getBehavior(const std::string& name) const = 0;
    virtual IBehaviorTarget* getTargetById(const std::string& id) const = 0;
    virtual std::vector<IBehaviorTarget*>* getTargetsByTag(const std::string& tag) const = 0;  // new
    virtual ComponentHandle* getComponent(const std::string& name) = 0;                        // new
    virtual ComponentHandle* getComponent(const std::string& name,
                                          const std::string& behaviorOrId) = 0;  // new

    virtual stage::Node* getEngineNode() const = 0;
};

}  // namespace WUX
