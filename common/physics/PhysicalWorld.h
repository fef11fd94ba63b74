#pragma once

#include <box2d/box2d.h>

#include "Node.h"

class PhysicalObject;

// Simple bodies for code: boxes that fall, fly and bounce. Places and sizes are in points; `ratio` says how
// many make a metre. It moves only between `start` and `stop`.
class PhysicalWorld : public stage::Counted {
public:
    PhysicalWorld(float ratio, float gravity) : m_world({0, -gravity}), m_ratio(ratio) {}
    ~PhysicalWorld() override;

    void start();
    void stop();
    void update(float seconds);

    void setWorldBoundaries(float centreX, float centreY, float width, float height);  // walls around it
    void addEdgeObstacle(stage::Point from, stage::Point to);
    void add(PhysicalObject& object);  // once
    void remove(PhysicalObject& object);

private:
    friend class PhysicalObject;
    b2Vec2 metres(stage::Point point) const { return {point.x / m_ratio, point.y / m_ratio}; }

    b2World m_world;
    float m_ratio;
};

// Something that such a world moves. It takes its body along when it dies.
class PhysicalObject {
public:
    struct Material {
        float density = 0, friction = 0.2f, restitution = 0;
    };
    explicit PhysicalObject(Material material) : m_material(material) {}
    virtual ~PhysicalObject();
    PhysicalObject(const PhysicalObject&) = delete;
    PhysicalObject& operator=(const PhysicalObject&) = delete;

    virtual stage::Rect getDrawingBounds() const = 0;
    virtual void setDrawingPosition(stage::Point position) = 0;  // of what was the lower left corner
    virtual void setDrawingRotation(float radians) = 0;          // counter-clockwise
    virtual void onWorldDestruction() {}                         // it may delete itself

    // At a point of the body's own space.
    void applyLinearImpulse(stage::Point point, stage::Point impulse);
    void setGroupIndex(int group);  // objects of one negative group never collide with each other
    void setSolid(bool solid);      // otherwise it passes through everything
    stage::Point velocity() const;  // in points a second
    void setVelocity(stage::Point velocity);

private:
    friend class PhysicalWorld;
    b2Fixture* fixture() const { return m_world ? m_body->GetFixtureList() : nullptr; }

    Material m_material;
    stage::Weak<PhysicalWorld> m_world;
    b2Body* m_body = nullptr;  // lives as long as the world
};

// One that a node shows.
class VisiblePhysicalObject : public PhysicalObject {
public:
    VisiblePhysicalObject(Material material, stage::Node* node) : PhysicalObject(material), m_node(node) {}
    stage::Node* getNode() const { return m_node.get(); }

    stage::Rect getDrawingBounds() const override;  // a point smaller on each side
    void setDrawingPosition(stage::Point position) override;
    void setDrawingRotation(float radians) override;

private:
    stage::Weak<stage::Node> m_node;
};
