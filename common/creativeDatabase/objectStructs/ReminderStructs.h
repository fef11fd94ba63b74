#pragma once

#include "QzObject.h"
#include "ReminderMembers.h"

inline constexpr MemberClass CHasntPlayedDays{"days to wait until wake up notification", 0, 100};
inline constexpr MemberClass CTimeOfDay{"device time for wake up notification"};
inline constexpr MemberClass CRepeats{"total number of repeating wake up notifications", 1, 100};
inline constexpr MemberClass CDaysBetweenRepeats{"days apart between repeating wake up notifications", 1,
                                                 100};
inline constexpr MemberClass CDayOfWeek{"day of week for wake up notifications"};
inline constexpr MemberClass CTimeRandomOffset{"random offset of minutes around intended notfication", 0,
                                               144000};

// One of the messages of a reminder, and the page that opens when it is tapped.
struct QzHasntPlayed : Declared<QzHasntPlayed> {
    CBaseStringList messageBody{*this, "qzMessageBody", CMessageBody};
    CBaseString landingScene{*this, "qzLandingScene", CLandingScene};
};

// A reminder for children who haven't opened the book for some days.
class QzObjectStructWakeUpNotification : public Declared<QzObjectStructWakeUpNotification, QzObject> {
public:
    CBaseInt hasntPlayedDays{*this, "qzHasntPlayedDays", CHasntPlayedDays, 0, Check};
    CBaseString timeOfDay{*this, "qzTimeOfDay", CTimeOfDay};  // "18:30"; without it, that of leaving the book
    CBaseInt repeats{*this, "qzRepeats", CRepeats, 1, Check};
    CBaseInt daysBetweenRepeats{*this, "qzDaysBetweenRepeats", CDaysBetweenRepeats, 1, Check};
    CBaseString receiveSound{*this, "qzReceiveSound", CReceiveSound, "", File};
    CBaseString dayOfWeek{*this, "qzDayOfWeek", CDayOfWeek};  // "monday"; the days count up to the next one
    CBaseInt timeRandomOffset{*this, "qzTimeRandomOffset", CTimeRandomOffset, 0, Check};
    OwnedRecords<QzHasntPlayed> messages{*this, "qzHasntPlayed"};  // one of them is shown

    int dayOfWeekIndex() const;  // 0 = Sunday; −1 for what is no day
    bool validate() const override;
};
