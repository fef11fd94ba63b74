#pragma once

#include <sys/time.h>

#include "QzLayer.h"
#include "QzObjectStructPhysics.h"

inline constexpr MemberClass CGravityZ{"The gravity on z exis."};
inline constexpr MemberClass CTossDuration{"The lenght of the toss animation.", 0};
inline constexpr MemberClass CMaxTossTime{
    "Max time for toss to be considered as tossed (between start and end touch).", 0};
inline constexpr MemberClass CMaxImpactHeight{"Impact point upper range.", 0, 100};
inline constexpr MemberClass CMinImpactHeight{"Impact point lowwer range.", 0, 100};
inline constexpr MemberClass CStartNotification{
    "Notification to send when tossing engine start moving the sprite."};
inline constexpr MemberClass CEndNotification{
    "Notification to send when tossing engine stop moving the sprite."};
inline constexpr MemberClass CHitNotification{"Notification to send when item hit a target object."};
inline constexpr MemberClass CMissNotification{"Notification to send when item miss a target object."};
inline constexpr MemberClass CNoTossNotification{"Notification to send when tossing engine cancle the toss."};

// A picture that a flick throws into the depth of the page; see TossingEngine.h for the numbers. It stays
// where it comes down.
class TossableObject : public Declared<TossableObject, QzObject> {
public:
    CBaseFloat gravityX{*this, "qzGravityX", CGravityX, 0, Check};
    CBaseFloat gravityY{*this, "qzGravityY", CGravityY, 0, Check};
    CBaseFloat gravityZ{*this, "qzGravityZ", CGravityZ, 0, Check};
    CBaseFloat tossDuration{*this, "qzTossDuration", CTossDuration, 0, Check};
    CBaseFloat maxTossTime{*this, "qzMaxTossTime", CMaxTossTime, 0.5, Check};
    CBaseFloat mass{*this, "qzMass", CMass, 0, Check};  // has no effect
    CBaseFloat maxImpactHeight{*this, "qzMaxImpactHeight", CMaxImpactHeight, 0, Check};
    CBaseFloat minImpactHeight{*this, "qzMinImpactHeight", CMinImpactHeight, 0, Check};
    CBaseString startNotification{*this, "qzStartNotification", CStartNotification};
    CBaseString endNotification{*this, "qzEndNotification", CEndNotification};
    CBaseString hitNotification{*this, "qzHitNotification", CHitNotification};
    CBaseString missNotification{*this, "qzMissNotification", CMissNotification};
    CBaseString noTossNotification{*this, "qzNoTossNotification", CNoTossNotification};

    Appearance appearance() const override { return {.tinted = true}; }
    stage::Node* createEngineNode(QzLayer*) override;

private:
    void onTransformAreaTouchBegan();
    void onTransformAreaTouchEnd();

    timeval m_touchBegan{};
};

// What tossable objects are thrown at. One that comes down with its middle or a corner on a drawn pixel of
// any target posts its hit notification and "tossingEngineMoveHit"; otherwise its miss notification and
// "tossingEngineMoveMiss". Neither is posted on a page without targets.
class QzTarget : public Declared<QzTarget, QzObject> {
public:
    stage::Node* createEngineNode(QzLayer*) override;
};
