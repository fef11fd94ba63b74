#pragma once

#include "Members.h"

inline constexpr MemberClass CCollisionRadius{"The radius at which objects collision is detected", 0};
inline constexpr MemberClass CCollisionAnchorPoint{"the anchor point for collision", -100, 100};

// When an object touches another. Only set values count: without radius and anchor, boxes are compared.
class QzCollision : public Declared<QzCollision> {
public:
    CBaseFloat collisionRadius{*this, "qzCollisionRadius",
                               CCollisionRadius};  // percent of the window's width
    CBaseXYPos collisionAnchorPoint{*this, "qzCollisionAnchorPoint", CCollisionAnchorPoint, {0.5f, 0.5f}};
};
