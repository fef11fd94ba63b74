/*
 * Declares the settings of one particle system as a record, with no drawing code of its own. Each
 * member of the class ties a quoted attribute name to a MemberClass constant, which carries the
 * description and, for the enumerations, the table of values. Many settings come in pairs, a base
 * value and a "Var" member for its variant. Since a value from content replaces that of the
 * built-in kind, leaving a member out is not the same as setting it to 0.
 */
#pragma once

#include "CommonMembers.h"
#include "Enumerations.h"
#include "Members.h"

// Being inline, each of these constants has a single definition, however many source files include
// the header.
inline constexpr MemberClass CParticlesTypeEnum{"The type of the particle system", CParticlesTypeEnumData};
inline constexpr MemberClass CNumber{"The maximum number of visible particles", 1};
inline constexpr MemberClass CSpeed{"The speed at which the particles are emitted", 0};
inline constexpr MemberClass CSpeedVar{"The Speed variant", 0};
inline constexpr MemberClass CStartSize{"The particle start size", 0};
inline constexpr MemberClass CStartSizeVar{"The start size variant", 0};
inline constexpr MemberClass CEndSize{"The end size", 0};
inline constexpr MemberClass CEndSizeVar{"The end size variant", 0};
inline constexpr MemberClass CLife{"The life time to the particles in seconds", 0};
inline constexpr MemberClass CLifeVar{"The life time variant in seconds", 0};
inline constexpr MemberClass CAngle{"The starting angle in degrees of the particle", 0};
inline constexpr MemberClass CAngleVar{"The angle degrees variant.", 0};
inline constexpr MemberClass CEmissionRate{"The number of particles that are emitted in a second", 0};
inline constexpr MemberClass CGravity{"The gravity of the particle system"};
inline constexpr MemberClass CPosition{"A position param"};
inline constexpr MemberClass CPositionVar{"The particle system position variant."};
inline constexpr MemberClass CParticlesPositionTypeEnum{"The position type", CParticlesPositionTypeEnumData};
inline constexpr MemberClass CStartColor{"The start color of the particles", 0, 100};
inline constexpr MemberClass CStartColorVar{"The start color variant", 0, 100};
inline constexpr MemberClass CEndColor{"The end color of the particles", 0, 100};
inline constexpr MemberClass CEndColorVar{"The end color variant", 0, 100};

// Makes an object emit particles: as a particle file says, else as one of the built-in kinds does, where each
// member that content sets replaces the kind's own value.
class QzParticles : public Declared<QzParticles> {
public:
    CBaseEnum type{*this, "qzType", CParticlesTypeEnum};
    CBaseInt number{*this, "qzNumber", CNumber};
    CBaseFloat speed{*this, "qzSpeed", CSpeed};
    CBaseFloat speedVar{*this, "qzSpeedVar", CSpeedVar};
    CBaseFloat startSize{*this, "qzStartSize", CStartSize};
    CBaseFloat startSizeVar{*this, "qzStartSizeVar", CStartSizeVar};
    CBaseFloat endSize{*this, "qzEndSize", CEndSize};
    CBaseFloat endSizeVar{*this, "qzEndSizeVar", CEndSizeVar};
    CBaseFloat life{*this, "qzLife", CLife};
    CBaseFloat lifeVar{*this, "qzLifeVar", CLifeVar};
    CBaseFloat angle{*this, "qzAngle", CAngle};
    CBaseFloat angleVar{*this, "qzAngleVar", CAngleVar};
    // Works together with life and number: at 20 particles a second that live 3 seconds each,
    // about 60 are alive at once, so a number of 40 would be the tighter limit.
    CBaseFloat emissionRate{*this, "qzEmissionRate", CEmissionRate};
    CBaseXYPos gravity{*this, "qzGravity", CGravity};
    CBaseXYPos position{*this, "qzPosition", CPosition};
    CBaseXYPos positionVar{*this, "qzPositionVar", CPositionVar};
    CBaseEnum positionType{*this, "qzPositionType", CParticlesPositionTypeEnum};
    CBaseColor startColor{*this, "qzStartColor", CStartColor};
    CBaseColor startColorVar{*this, "qzStartColorVar", CStartColorVar};
    CBaseColor endColor{*this, "qzEndColor", CEndColor};
    CBaseColor endColorVar{*this, "qzEndColorVar", CEndColorVar};
    // Empty unless content names a file. Its MemberClass comes from an included header, unlike
    // those of the other members.
    CBaseString particlesPlist{*this, "qzParticlesPlist", CParticlesPlist, "", File};
};
