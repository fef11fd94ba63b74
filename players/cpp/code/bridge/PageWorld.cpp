/*
 * Runs a Box2D world for one page and moves the page's nodes after it. Places come in as window
 * points, are turned into metres for the world and back into points after each step. The scheduler
 * drives update, which first drops bodies whose nodes have left the page, then steps the world and
 * copies places and angles to the nodes. Touches act through mouse joints, one for each finger,
 * and the accelerometer changes the gravity.
 */
#include "PageWorld.h"

#include <algorithm>
#include <numbers>

#include "Bodies.h"
#include "Director.h"
#include "Dispatcher.h"
#include "GameHelpers.h"
#include "Journal.h"
#include "QzLayer.h"
#include "QzObjectStructPhysics.h"
#include "Scene.h"
#include "Scheduler.h"
#include "Units.h"

using namespace stage;

namespace {
// Box2D works best with moving bodies of about 0.1 to 10 metres; at this scale a sprite of 64
// points is 2 metres wide.
constexpr float pointsPerMetre = 32;

b2Vec2 metres(Point point) { return {point.x / pointsPerMetre, point.y / pointsPerMetre}; }

// Whatever is neither dynamic nor static becomes kinematic, unknown values included.
b2BodyType bodyType(int type) {
    return type == b2_dynamicBody || type == b2_staticBody ? static_cast<b2BodyType>(type) : b2_kinematicBody;
}

// The fixture, of a body that can move, that holds a point.
struct Finder : b2QueryCallback {
    explicit Finder(b2Vec2 wanted) : point(wanted) {}
    // Returning false ends the query, so the first match stays. The query itself only compares
    // bounding boxes, hence the exact test of the point.
    bool ReportFixture(b2Fixture* fixture) override {
        if (fixture->GetBody()->GetType() != b2_staticBody && fixture->TestPoint(point)) found = fixture;
        return !found;
    }
    b2Vec2 point;
    b2Fixture* found = nullptr;
};
}  // namespace

PageWorld::PageWorld(const QzLayer& layer)
    : m_world({layer.gravityX.getFloat(), layer.gravityY.getFloat()}),
      m_corners{
          percentageToLocation({layer.worldBottomLeftX.getFloat(), layer.worldBottomLeftY.getFloat()}),
          percentageToLocation({layer.worldBottomRightX.getFloat(), layer.worldBottomRightY.getFloat()}),
          percentageToLocation({layer.worldTopRightX.getFloat(), layer.worldTopRightY.getFloat()}),
          percentageToLocation({layer.worldTopLeftX.getFloat(), layer.worldTopLeftY.getFloat()})} {
    // A sleeping body would not notice that the gravity has changed when the device is tilted.
    m_world.SetAllowSleeping(false);
    const b2BodyDef still;
    m_ground = m_world.CreateBody(&still);
    // The remainder closes the ring: corner 3 is joined to corner 0.
    for (size_t i = 0; i < m_corners.size(); ++i)
        addEdge(*m_ground, metres(m_corners[i]), metres(m_corners[(i + 1) % m_corners.size()]));
    Director::get().scheduler().scheduleUpdate(this);
    Accelerometer& accelerometer = Director::get().dispatcher().accelerometer();
    accelerometer.listen(this, [this](const Acceleration& sample) { tilt(sample); });
    accelerometer.setEnabled(true);
}

// The first sample only tells how the device is held. The layer's gravity stays until a sample
// differs from it, and from then on each sample sets the gravity, also one equal to the first. An
// x of 0 and a y of −1 give a gravity of (0, −10).
void PageWorld::tilt(const Acceleration& sample) {
    const Vec3 now{float(sample.x), float(sample.y), float(sample.z)};
    if (!m_firstHeld) m_firstHeld = now;
    m_isTilted |= now != *m_firstHeld;
    if (m_isTilted) m_world.SetGravity({10 * now.x, 10 * now.y});
}

void PageWorld::add(const QzObjectStructPhysics& object, Node& node) {
    // There are two sorts of body: a worldSprite flies about freely with a speed of its own, and
    // any other type can hang on the one added before.
    const bool hangs = object.type.getEnum() != valueOf(CObjectsTypeEnumData, "worldSprite");
    b2BodyDef body;
    body.type = bodyType(object.bodyType.getEnum());
    body.position = metres(percentageToLocation(object.basePosition.getPos()));
    body.linearDamping = std::max(0.f, object.linearDamping.getFloat());
    if (!hangs) body.linearVelocity = {object.linearVelocityX.getFloat(), object.linearVelocityY.getFloat()};
    // Numbers that are infinite or not numbers would spoil the world's calculations, so such an
    // object gets no body.
    if (!body.position.IsValid() || !body.linearVelocity.IsValid()) return;

    b2FixtureDef fixture;
    fixture.density = 1;
    // No friction and full bounce let a worldSprite keep its speed when it hits a wall; hanging
    // bodies don't bounce by themselves.
    fixture.friction = hangs ? 0.3f : 0;
    fixture.restitution = hangs ? 0 : 1;
    // In Box2D, bodies of the same negative group never collide, those of the same positive group
    // always do, and 0 decides nothing.
    if (!hangs) fixture.filter.groupIndex = static_cast<int16>(object.groupIndex.getInt());

    b2CircleShape circle;
    b2PolygonShape box;
    const float radius = object.radius.getFloat();
    // Hanging bodies are always circles. A worldSprite is a box only if its radius is 0.
    const b2Shape* shape = hangs || radius != 0
                               ? makeCircle(circle, CDevices::isLowResDevice() ? radius / 10 : radius)
                               : makeBox(box, Qz2Engine::scaleX(object.dynamicBoxX.getFloat()),
                                         Qz2Engine::scaleY(object.dynamicBoxY.getFloat()));
    if (!shape)
        stage::log(5, "QZ", "the body of object %s has no size that it can have",
                   object.id.getString().c_str());
    b2Body* made = addBody(m_world, body, fixture, shape);
    m_pieces.push_back({&node, made});
    if (!hangs) return;
    if (m_lastHanging && object.jointToLastObject.getBool())
        hang(*made, object.type.getEnum() == valueOf(CObjectsTypeEnumData, "revoluteJointSprite"));
    // Also when it was not joined itself: it then begins a new chain.
    m_lastHanging = made;
}

// On the last one: it turns about it, or keeps its distance.
void PageWorld::hang(b2Body& body, bool turns) {
    const b2Vec2 anchor = m_lastHanging->GetWorldCenter();
    if (turns) {
        b2RevoluteJointDef joint;
        joint.Initialize(m_lastHanging, &body, anchor);
        m_world.CreateJoint(&joint);
        return;
    }
    b2DistanceJointDef joint;
    joint.Initialize(m_lastHanging, &body, anchor, body.GetWorldCenter());
    // With the whole range of lengths allowed, the joint is a spring and not a rigid rod. Its 30
    // hertz make it stiff, and the damping ratio of 10 keeps it from swinging back and forth.
    joint.minLength = 0;
    joint.maxLength = b2_maxFloat;
    b2LinearStiffness(joint.stiffness, joint.damping, 30, 10, m_lastHanging, &body);
    m_world.CreateJoint(&joint);
}

bool PageWorld::startDrag(int finger, Point point) {
    if (m_drags.contains(finger)) return false;
    // A query needs an area, so the point gets a tiny box around it.
    const b2Vec2 target = metres(point), around{0.001f, 0.001f};
    Finder finder(target);
    m_world.QueryAABB(&finder, {target - around, target + around});
    if (!finder.found) return false;
    b2MouseJointDef joint;
    joint.bodyA = m_ground;
    joint.bodyB = finder.found->GetBody();
    joint.collideConnected = true;  // or the body could be pulled through a wall, and would be lost
    joint.target = target;
    // In proportion to the mass, so that heavy and light bodies follow the finger equally well.
    joint.maxForce = 1000 * joint.bodyB->GetMass();
    b2LinearStiffness(joint.stiffness, joint.damping, 5, 0.7f, joint.bodyA, joint.bodyB);
    m_drags[finger] = static_cast<b2MouseJoint*>(m_world.CreateJoint(&joint));
    return true;
}

// Outside the walls the joint keeps its last target, so the body waits there until the finger
// comes back.
bool PageWorld::moveDrag(int finger, Point point) {
    const auto drag = m_drags.find(finger);
    if (drag == m_drags.end() || !pointInPolygon(point, {m_corners.begin(), m_corners.end()})) return false;
    drag->second->SetTarget(metres(point));
    return true;
}

// A finger that drags nothing is ignored, as is one whose body has been removed meanwhile.
void PageWorld::endDrag(int finger) {
    if (const auto drag = m_drags.extract(finger)) m_world.DestroyJoint(drag.mapped());
}

void PageWorld::update(float seconds) {
    const Scene* page = Director::get().runningScene();
    if (page && page->paused()) return;
    // Comes before the step and the loop below, which uses the nodes without a check. A node
    // counts as gone when it was destroyed or has no parent any more.
    std::erase_if(m_pieces, [this](const Piece& piece) {
        const bool isGone = !piece.node || !piece.node->parent();
        if (isGone) remove(*piece.body);
        return isGone;
    });
    m_world.Step(seconds, 8, 1);
    for (const Piece& piece : m_pieces) {
        const b2Vec2 place = piece.body->GetPosition();
        piece.node->setPosition(Point{place.x, place.y} * pointsPerMetre);
        // Box2D counts radians counterclockwise, the node degrees clockwise: a quarter turn of π/2
        // becomes −90.
        piece.node->setRotation(piece.body->GetAngle() * -180 / std::numbers::pi_v<float>);
    }
}

void PageWorld::remove(b2Body& body) {
    // Box2D destroys a body's joints along with it. The pointers must be forgotten first, or
    // endDrag would destroy a joint a second time.
    std::erase_if(m_drags, [&](const auto& drag) { return drag.second->GetBodyB() == &body; });
    if (m_lastHanging == &body) m_lastHanging = nullptr;
    m_world.DestroyBody(&body);
}
