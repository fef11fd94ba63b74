#pragma once

#include "QzObject.h"

inline constexpr MemberClass CObjectId{"the ID of another object"};
inline constexpr MemberClass CGeneralFloat{"A general float value"};

// Fires copies of an object of its layer into that layer's physical world, one after the other until its
// magazine is empty. It isn't drawn. Strength, angle and rate (shots per minute) are drawn anew for each
// shot. Once stopped or empty, it stays so until its page is shown again.
class QzCannon : public Declared<QzCannon, QzObject> {
public:
    CBaseString cannonballId{*this, "qzCannonballId", CObjectId, "0"};
    CBaseFloat cannonballDensity{*this, "qzCannonballDensity", CGeneralFloat, 1};
    CBaseFloat cannonballFriction{*this, "qzCannonballFriction", CGeneralFloat, 0.3f};
    CBaseFloat cannonballRestitution{*this, "qzCannonballRestitution", CGeneralFloat};
    CBaseInt magazineSize{*this, "qzMagazineSize", CIntValue, 1};
    CBaseFloat minMuzzleVelocity{*this, "qzMinMuzzleVelocity", CGeneralFloat, 100};
    CBaseFloat maxMuzzleVelocity{*this, "qzMaxMuzzleVelocity", CGeneralFloat, 100};
    CBaseFloat minElevationAngle{*this, "qzMinElevationAngle", CGeneralFloat, 45};
    CBaseFloat maxElevationAngle{*this, "qzMaxElevationAngle", CGeneralFloat, 45};
    CBaseFloat minFireRate{*this, "qzMinFireRate", CGeneralFloat, 60};
    CBaseFloat maxFireRate{*this, "qzMaxFireRate", CGeneralFloat, 60};
    CBaseFloat rotationCoefficient{*this, "qzRotationCoefficient", CGeneralFloat};
    CBaseString startFireNotificationId{*this, "qzStartFireNotificationId", CNotificationIdentifyer};
    CBaseString stopFireNotificationId{*this, "qzStopFireNotificationId", CNotificationIdentifyer};

    void init();  // adds the groups for its two notifications
    void fire();
    void stopFire();

    Appearance appearance() const override { return {.needsImage = false}; }
    stage::Node* createEngineNode(QzLayer*) override;

private:
    void cancelAutomaticFire() const;

    int m_rounds = 1;
    bool m_stopped = false;
};
