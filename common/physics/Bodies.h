#pragma once

#include <box2d/box2d.h>

// Box2D ends the program on shapes without area, and bodies without mass never move. Both occur in content.

// A body with one fixture. Without a usable shape it has none, and flies through everything.
b2Body* addBody(b2World& world, const b2BodyDef& body, b2FixtureDef fixture, const b2Shape* shape);

// Null when it has no area.
const b2Shape* makeBox(b2PolygonShape& shape, float halfWidth, float halfHeight);
const b2Shape* makeCircle(b2CircleShape& shape, float radius);

void addEdge(b2Body& body, b2Vec2 from, b2Vec2 to);
