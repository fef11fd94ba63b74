#include "Bodies.h"

namespace {
// In metres: thousands of pages. Inertia grows with the fourth power of a size, and Box2D ends the program
// when a float can't hold it.
constexpr float largestBody = 1e5f;
}  // namespace

b2Body* addBody(b2World& world, const b2BodyDef& definition, b2FixtureDef fixture, const b2Shape* shape) {
    b2Body* body = world.CreateBody(&definition);
    fixture.shape = shape;
    if (shape) body->CreateFixture(&fixture);
    if (definition.type == b2_dynamicBody && body->GetMass() <= 0) {
        const b2MassData unit{1, {0, 0}, 0};
        body->SetMassData(&unit);
    }
    return body;
}

const b2Shape* makeBox(b2PolygonShape& shape, float halfWidth, float halfHeight) {
    const auto usable = [](float half) { return half > b2_linearSlop && half <= largestBody; };
    if (!usable(halfWidth) || !usable(halfHeight)) return nullptr;
    shape.SetAsBox(halfWidth, halfHeight);
    return &shape;
}

const b2Shape* makeCircle(b2CircleShape& shape, float radius) {
    shape.m_radius = radius;
    return radius >= 0 && radius <= largestBody ? &shape : nullptr;
}

void addEdge(b2Body& body, b2Vec2 from, b2Vec2 to) {
    if (!from.IsValid() || !to.IsValid() || b2Distance(from, to) <= b2_linearSlop) return;
    b2EdgeShape edge;
    edge.SetTwoSided(from, to);
    body.CreateFixture(&edge, 0);
}
