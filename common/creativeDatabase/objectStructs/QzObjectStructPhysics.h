/*
 * Keeps what content says about a physics body as keyed values, from its type and shape to its
 * mass, collision group and velocity.
 */
#pragma once

#include "QzObject.h"

inline constexpr MemberClass CBodyTypeEnum{"The body type in the physics world", CBodyTypeEnumData};
inline constexpr MemberClass CJointToLastObject{"Define if to joint the object to the previous one"};
inline constexpr MemberClass CLinearDamping{
    "The linear damping is used to reduce the world velocity of bodies (effective values are 0-0.1)", 0, 1};
inline constexpr MemberClass CDynamicBoxX{"The X size of the body - used in world (flying objects)", 0, 10};
inline constexpr MemberClass CDynamicBoxY{"The Y size of the body - used in world (flying objects)", 0, 10};
inline constexpr MemberClass CMass{"The mass of the body", 0};
inline constexpr MemberClass CGroupIndex{
    "negative value - objects from the same group won't collide. positive value - will collide"};
inline constexpr MemberClass CLinearVelocityX{"linear velicity - X value."};
inline constexpr MemberClass CLinearVelocityY{"linear velicity - Y value."};

// A body in the physics world of its layer. Without a radius it is a box.
class QzObjectStructPhysics : public Declared<QzObjectStructPhysics, QzObject> {
public:
    // The default is looked up by its name, so it stays dynamicBody when the entries of the enum
    // data are reordered.
    CBaseEnum bodyType{*this, "qzBodyType", CBodyTypeEnum, valueOf(CBodyTypeEnumData, "dynamicBody")};
    // True unless content says otherwise, so a body that should stand alone has to turn the joint
    // off.
    CBaseBool jointToLastObject{*this, "qzJointToLastObject", CJointToLastObject, true};
    CBaseFloat linearDamping{*this, "qzLinearDamping", CLinearDamping};
    CBaseFloat radius{*this, "qzRadius", CRadius};
    CBaseFloat dynamicBoxX{*this, "qzDynamicBoxX", CDynamicBoxX, 0.5};
    CBaseFloat dynamicBoxY{*this, "qzDynamicBoxY", CDynamicBoxY, 0.5};
    CBaseFloat mass{*this, "qzMass", CMass};
    // By the descriptor's rule, bodies left at 1 share a positive group and collide; two that both
    // say −2 share a negative one and don't.
    CBaseInt groupIndex{*this, "qzGroupIndex", CGroupIndex, 1};
    CBaseFloat linearVelocityX{*this, "qzLinearVelocityX", CLinearVelocityX};
    CBaseFloat linearVelocityY{*this, "qzLinearVelocityY", CLinearVelocityY};
};
