/*
 * Simulates drawn objects as Box2D bodies and copies the results back to them. Once started, the
 * scheduler calls update, which steps the world and then hands the objects their new places and
 * angles. Objects count in points and Box2D in metres, m_ratio points to one. An object may use
 * its m_body only while its m_world is set, which add does; remove and the end of the world clear
 * it.
 */
#include "PhysicalWorld.h"

#include <numbers>

#include "Bodies.h"
#include "Director.h"
#include "Scheduler.h"

using namespace stage;

namespace {
PhysicalObject* objectOf(b2Body& body) {
    return reinterpret_cast<PhysicalObject*>(body.GetUserData().pointer);
}
}  // namespace

// Objects that hear of it may delete themselves, and others.
PhysicalWorld::~PhysicalWorld() {
    // Takes the head of the list anew each time, as the callback may delete objects whose
    // destructors remove further bodies.
    while (b2Body* body = m_world.GetBodyList()) {
        PhysicalObject* object = objectOf(*body);
        m_world.DestroyBody(body);
        if (!object) continue;
        // Cleared before the callback, so that an object deleting itself there doesn't destroy its
        // body a second time.
        object->m_world = nullptr;
        object->onWorldDestruction();
    }
}

void PhysicalWorld::start() { Director::get().scheduler().scheduleUpdate(this); }
void PhysicalWorld::stop() { Director::get().scheduler().unscheduleUpdate(this); }

void PhysicalWorld::update(float seconds) {
    m_world.Step(seconds, 8, 3);
    for (b2Body* body = m_world.GetBodyList(); body; body = body->GetNext())
        if (PhysicalObject* object = objectOf(*body)) {
            object->setDrawingPosition(Point{body->GetPosition().x, body->GetPosition().y} * m_ratio);
            object->setDrawingRotation(body->GetAngle());
        }
}

// The point is the centre: x 512 with width 1024 puts the sides at 0 and 1024.
void PhysicalWorld::setWorldBoundaries(float x, float y, float width, float height) {
    const float left = x - width / 2, right = x + width / 2, bottom = y - height / 2, top = y + height / 2;
    addEdgeObstacle({left, bottom}, {right, bottom});
    addEdgeObstacle({right, bottom}, {right, top});
    addEdgeObstacle({right, top}, {left, top});
    addEdgeObstacle({left, top}, {left, bottom});
}

void PhysicalWorld::addEdgeObstacle(Point from, Point to) {
    // This body carries no object, so update and the destructor pass over it.
    const b2BodyDef still;
    addEdge(*m_world.CreateBody(&still), metres(from), metres(to));
}

void PhysicalWorld::add(PhysicalObject& object) {
    const Rect bounds = object.getDrawingBounds();
    b2BodyDef body;
    body.type = b2_dynamicBody;
    body.position = metres(bounds.origin());
    body.userData.pointer = reinterpret_cast<uintptr_t>(&object);
    b2FixtureDef fixture;
    fixture.density = object.m_material.density;
    fixture.friction = object.m_material.friction;
    fixture.restitution = object.m_material.restitution;
    b2PolygonShape box;
    const b2Vec2 half = metres({bounds.width / 2, bounds.height / 2});
    object.m_body = addBody(m_world, body, fixture, makeBox(box, half.x, half.y));
    object.m_world = this;
}

void PhysicalWorld::remove(PhysicalObject& object) {
    if (object.m_world != this) return;
    m_world.DestroyBody(object.m_body);
    object.m_world = nullptr;
}

PhysicalObject::~PhysicalObject() {
    if (m_world) m_world->remove(*this);
}

void PhysicalObject::applyLinearImpulse(Point point, Point impulse) {
    // The point is relative to the body and turns with it; an impulse beside the centre of mass
    // also spins it.
    if (m_world)
        m_body->ApplyLinearImpulse(m_world->metres(impulse), m_body->GetWorldPoint(m_world->metres(point)),
                                   true);
}

void PhysicalObject::setGroupIndex(int group) {
    if (!fixture()) return;
    // Changes a copy, which keeps the category and mask bits. Fixtures sharing a negative group
    // never collide.
    b2Filter filter = fixture()->GetFilterData();
    filter.groupIndex = static_cast<int16>(group);
    fixture()->SetFilterData(filter);
}

void PhysicalObject::setSolid(bool solid) {
    if (fixture()) fixture()->SetSensor(!solid);
}

Point PhysicalObject::velocity() const {
    if (!m_world) return {};
    return Point{m_body->GetLinearVelocity().x, m_body->GetLinearVelocity().y} * m_world->m_ratio;
}

void PhysicalObject::setVelocity(Point velocity) {
    if (m_world) m_body->SetLinearVelocity(m_world->metres(velocity));
}

Rect VisiblePhysicalObject::getDrawingBounds() const {
    const Rect box = m_node ? m_node->boundingBox() : Rect{};
    // A node of 100 by 50 gives 98 by 48. Without a node the size is negative, so makeBox refuses
    // it and the body gets no fixture.
    return {box.x + 1, box.y + 1, box.width - 2, box.height - 2};
}

void VisiblePhysicalObject::setDrawingPosition(Point position) {
    if (m_node) m_node->setPosition(position);
}

void VisiblePhysicalObject::setDrawingRotation(float radians) {
    // Box2D counts radians counterclockwise, the node degrees clockwise: a quarter turn, π/2,
    // becomes −90.
    if (m_node) m_node->setRotation(-radians * 180 / std::numbers::pi_v<float>);
}
