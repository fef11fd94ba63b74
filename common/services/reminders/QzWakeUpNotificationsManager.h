#pragma once

// The reminders that the open book declares ("qzWakeUpNotification"). They are set whenever the app is left
// and taken back when it returns, so a child who comes by itself sees none.
class QzWakeUpNotificationsManager {
public:
    static void scheduleNotifications();  // in place of those of the last time
    static void removeNotifications();
};
