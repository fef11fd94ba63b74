#pragma once

#include <sys/time.h>

#include <string>

#include "Node.h"
#include "QZValues.h"

namespace WUX {

// Throws one sprite into the depth of the page: up and down again, shrinking to half its size.
//
// The flick gives the direction. Its speed gives the height at which the sprite comes down: the lower impact
// height for the gentlest one, the upper from 2.5 window heights per second on. Heights and boundaries are
// percentages of the window, gravities percentages per second squared: x is the wind, y makes the arc higher,
// z shrinks the sprite further. A game with a page of its own puts that in the window's place.
//
// It posts "tossingEngineMoveBegin" and "tossingEngineMoveDone", both with "id" and with "boundingBox" in the
// parent's space, each after the throw's own name for it. Empty names aren't posted.
class TossingEngine {
public:
    static timeval now();  // for the two times of a flick

    void setPage(stage::Node* page) { m_page = page; }  // the flick's points are in its space
    void setLeftBoundary(float percent) { m_left = percent; }
    void setRightBoundary(float percent) { m_right = percent; }
    // Bows a slanted throw outwards: 1 by as much as it goes sideways.
    void setCurveCoefficient(float coefficient) { m_curve = coefficient; }

    // Starts the throw. False, after `noTossName`, for a flick that never began, took longer than
    // `maxTossSeconds` or didn't go upwards; false and silent while the sprite flies.
    bool init(stage::Node* sprite, C3DPoint began, C3DPoint ended, timeval beganAt, timeval endedAt,
              float gravityX, float gravityY, float gravityZ, float tossSeconds, float maxTossSeconds,
              float maxImpactHeight, float minImpactHeight, const std::string& id,
              const std::string& startName, const std::string& endName, const std::string& noTossName);
    bool isMoving() const { return static_cast<bool>(m_sprite); }
    void moveAndScale();  // one frame further

private:
    void report(stage::Node& sprite, std::string ownName, const char* name) const;
    stage::Point pagePoint(float x, float y) const;         // of percentages
    stage::Affine toPage(const stage::Node& sprite) const;  // from the space of its position

    stage::Weak<stage::Node> m_page;
    float m_left = 0, m_right = 100, m_curve = 0;
    stage::Weak<stage::Node> m_sprite;  // while it flies
    std::string m_id, m_endName;
    stage::Point m_from, m_way, m_bow;  // on the page; the bow is the way off the straight line, halfway
    float m_wind = 0;                   // how far it has blown the sprite at the end
    stage::Point m_scale;
    float m_endScale = 1;
    int m_frame = 0, m_frames = 1;
};

}  // namespace WUX

using WUX::TossingEngine;
