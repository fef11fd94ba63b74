/*
 * Gives scripts one set of calls for placing, moving, scaling and looking up a target, whatever
 * kind of record stands behind it. Some calls have a neutral answer right here, null or no effect,
 * and stay that way unless a derived class overrides them. The behaviours are kept as records
 * beside these calls.
 */
#pragma once

#include "IBehaviorTarget.h"
#include "OwnedRecords.h"
#include "QzBehavior.h"

// What scripts see of a book, scene, layer or object: everything that follows from the target's engine node.
// Images, resources and action groups are answered by objects alone.
class BehaviorTarget : public WUX::IBehaviorTarget {
public:
    stage::Point* getPosition() const override;
    bool setPosition(float x, float y) override;
    stage::Point* getPositionInMainLayer() const override;
    stage::Rect* getBoundingBoxInMainLayer() const override;
    stage::Point* convertFromWorldSpace(float x, float y) const override;
    stage::Point* convertToWorldSpace(float x, float y) const override;
    float getScale() const override;
    float getScaleX() const override;
    float getScaleY() const override;
    void setScale(float scale) override;
    void moveTo(float seconds, float x, float y) override;
    void bezierTo(float seconds, float control1X, float control1Y, float control2X, float control2Y,
                  float endX, float endY) override;

    std::string getActiveImageName() const override;
    int getActiveResource() const override;
    void setActiveResource(int index) override;
    std::string getResourceByImageId(const std::string& imageId) override;
    std::vector<std::string>* getResources() const override;
    // Null rather than an empty list, so a caller has to test the pointer before reading it.
    std::vector<std::string>* getResourcesId() const override { return nullptr; }
    bool activateActionsGroup(const std::string& name) override;
    // Accepted and ignored at this level, as is the removal below: a script gets no sign that
    // nothing was made.
    void createObjectAsChild(const WUX::DoubleMapWrapper&) override {}
    void removeChildObjectWithId(const std::string&) override {}

    WUX::Behavior* getBehavior(const std::string& name) const override;
    WUX::IBehaviorTarget* getTargetById(const std::string& id) const override;
    std::vector<WUX::IBehaviorTarget*>* getTargetsByTag(const std::string& tag) const override;
    WUX::ComponentHandle* getComponent(const std::string&) override { return nullptr; }
    WUX::ComponentHandle* getComponent(const std::string&, const std::string&) override { return nullptr; }

    // Built without an element name, so the list doesn't declare itself as a part of the record.
    // Copying a target copies each behaviour record in it.
    OwnedRecords<QzBehavior> m_behaviors;  // as content describes them; the behaviour manager runs them

protected:
    void addBehaviorsTo(TiXmlElement& element) const;
};
