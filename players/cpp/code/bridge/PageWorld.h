#pragma once

#include <box2d/box2d.h>

#include <array>
#include <map>
#include <optional>

#include "Accelerometer.h"
#include "Node.h"

class QzLayer;
class QzObjectStructPhysics;

// The physics of a page: sprites that fall inside four walls, hang on each other and are dragged by a finger.
// Gravity and walls are those of one layer, until the device is tilted. A body goes with its node.
class PageWorld : public stage::Counted {
public:
    explicit PageWorld(const QzLayer& layer);

    void add(const QzObjectStructPhysics& object, stage::Node& node);

    // Places are window points. A finger drags one body, and not beyond the walls.
    bool startDrag(int finger, stage::Point point);
    bool moveDrag(int finger, stage::Point point);
    void endDrag(int finger);

    void update(float seconds);

private:
    struct Piece {
        stage::Weak<stage::Node> node;
        b2Body* body;
    };
    void tilt(const stage::Acceleration& sample);
    void hang(b2Body& body, bool turns);
    void remove(b2Body& body);

    b2World m_world;
    std::optional<stage::Vec3> m_firstHeld;  // how the device was when the world began
    bool m_isTilted = false;
    b2Body* m_ground;
    std::array<stage::Point, 4> m_corners;
    std::vector<Piece> m_pieces;
    b2Body* m_lastHanging = nullptr;       // the next one may hang on it
    std::map<int, b2MouseJoint*> m_drags;  // by finger
};
