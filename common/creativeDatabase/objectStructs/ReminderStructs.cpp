/*
 * Finds the number of a reminder's day by its English name and makes that lookup part of
 * validation.
 */
#include "ReminderStructs.h"

#include <strings.h>

int QzObjectStructWakeUpNotification::dayOfWeekIndex() const {
    const std::string name = dayOfWeek.getString();
    int index = 0;
    for (const char* day : {"sunday", "monday", "tuesday", "wednesday", "thursday", "friday", "saturday"}) {
        if (strcasecmp(day, name.c_str()) == 0) return index;
        ++index;
    }
    return -1;
}

bool QzObjectStructWakeUpNotification::validate() const {
    // A day left unsaid passes without a lookup; "mon" gives −1 and fails.
    return Declared::validate() && (dayOfWeek.atDefault() || dayOfWeekIndex() >= 0);
}
