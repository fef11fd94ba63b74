#pragma once

#include "QzObject.h"

inline constexpr MemberClass CCurrentTimeVar{"The name of the variable that stores a timer's current time"};

// Counts seconds while its page is shown. Each tick posts its notification and then writes the time, rounded,
// into a variable: "currentTimer" unless another is named. A finite timer that has run out can start anew.
class QzTimer : public Declared<QzTimer, QzObject> {
public:
    CBaseBool isInfinite{*this, "qzIsInfinite", CYesNo, true};
    CBaseBool isCountdown{*this, "qzIsCountdown", CYesNo};
    CBaseFloat totalDuration{*this, "qzTotalDuration", CDuration, 60};
    CBaseFloat oneTickDuration{*this, "qzOneTickDuration", CDuration, 1};
    CBaseString currentTimeVar{*this, "qzCurrentTimeVar", CCurrentTimeVar};
    CBaseString startNotificationId{*this, "qzStartNotificationId", CNotificationIdentifyer};
    CBaseString stopNotificationId{*this, "qzStopNotificationId", CNotificationIdentifyer};
    CBaseString restartNotificationId{*this, "qzRestartNotificationId", CNotificationIdentifyer};
    CBaseString tickNotificationId{*this, "qzTickNotificationId", CNotificationIdentifyer};
    CBaseString timeExpendedNotificationId{*this, "qzTimeExpendedNotificationId", CNotificationIdentifyer};

    void init();  // adds the groups for its three notifications; once, when its keys are set

    // They do nothing while it isn't shown.
    void start();  // or go on after `stop`
    void stop();
    void restart();

    Appearance appearance() const override { return {.needsImage = false}; }
    stage::Node* createEngineNode(QzLayer*) override;
};
