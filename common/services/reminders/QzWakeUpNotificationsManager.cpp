/*
 * Plans the book's reminders as local notifications. Each run removes the earlier ones and then,
 * for every reminder with a message, works out the days to the first date, steps on by the days
 * between repeats, shifts each time at random and draws a message. Times are in seconds, on the
 * same clock as now.
 */
#include "QzWakeUpNotificationsManager.h"

#include <algorithm>

#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "ConfigurationService.h"
#include "IContentController.h"
#include "LocalNotificationManager.h"
#include "QzScenes.h"
#include "Random.h"
#include "ReminderStructs.h"
#include "ReminderTexts.h"
#include "qzLog.h"

using Reminder = QzObjectStructWakeUpNotification;

namespace {
constexpr int64_t minute = 60, day = 24 * 60 * minute;

// Removal passes just this common beginning. With a changed one, notifications planned under the
// old one would no longer be found.
const std::string wakeUpId = "MirovelWakeUpNotification";  // and a number

// What scripts work out may lie anywhere.
int inRange(const CBaseInt& value, const MemberClass& type) {
    return std::clamp(value.getInt(), 0, static_cast<int>(type.max));
}

int64_t timeAfter(const Reminder& reminder, int days, int64_t now) {
    if (!reminder.timeOfDay.atDefault()) {
        const std::string clock = reminder.timeOfDay.getString();
        // A time that can't be read is logged and treated like a missing one: the reminder comes
        // whole days from now.
        if (const auto time = whenClockShows(clock, days)) return *time;
        qzLog(6, "QZ", "Parsing error in qzTimeOfDay %s", clock.c_str());
    }
    return now + days * day;
}

int daysToFirst(const Reminder& reminder, int64_t now) {
    int days = inRange(reminder.hasntPlayedDays, CHasntPlayedDays);
    // This must come before the weekday step. If Wednesday is wanted and today's time has passed
    // on a Wednesday, days becomes 1, the next step adds 6, and the reminder comes in a week.
    if (days == 0 && timeAfter(reminder, 0, now) < now) days = 1;  // today it is too late
    // A negative index means any weekday. On a Wednesday (3) with days at 1, Monday (1) gives (1 -
    // 3 - 1) % 7 = -3, then 4, so 5 days in all. The added 7 is needed because the remainder keeps
    // the minus sign.
    if (const int wanted = reminder.dayOfWeekIndex(); wanted >= 0)
        days += ((wanted - stage::Clock::localTime().tm_wday - days) % 7 + 7) % 7;
    return days;
}

// Anywhere within so many minutes around the time, but not at once.
int64_t spread(int64_t time, int minutes, int64_t now) {
    // With 60 minutes, a time two hours ahead may move half an hour either way; a time equal to
    // now falls between 10 seconds and half an hour from now. If no room is left, or minutes is 0,
    // the time stays as it is.
    const int64_t from = std::max(time - minutes * minute / 2, now + 10), to = time + minutes * minute / 2;
    return minutes >= 1 && to > from ? from + stage::Random::below(static_cast<int>(to - from)) : time;
}
}  // namespace

void QzWakeUpNotificationsManager::scheduleNotifications() {
    if (!WUX::ConfigurationService::instance().getBool("enableWakeUpNotification", true))
        return qzPrint(
            "QzWakeUpNotificationsManager::scheduleNotifications, WakeUp notifications disabled, do not "
            "schedule.");
    const IContentController* book = CQZActionsInterfaces::ms_pContentController;
    if (!book || !book->getScenes()) return;
    // The numbers below start at 0 again, so notifications with the same ids have to go first.
    removeNotifications();
    const auto now = static_cast<int64_t>(stage::Clock::now());
    int number = 0;
    for (const auto& reminder : book->getScenes()->m_wakeUpNotifications) {
        // Without a message there would be nothing to draw from below.
        if (reminder->messages.empty()) continue;
        const int repeats = inRange(reminder->repeats, CRepeats), days = daysToFirst(*reminder, now);
        const int daysBetween = inRange(reminder->daysBetweenRepeats, CDaysBetweenRepeats);
        for (int repeat = 0; repeat < repeats; ++repeat) {
            // A first day of 2, 3 days between and 3 repeats give days 2, 5 and 8. Repeats counts
            // the first one too, so 0 plans nothing. The shift and the message are drawn anew each
            // time.
            const int64_t time = spread(timeAfter(*reminder, days + repeat * daysBetween, now),
                                        inRange(reminder->timeRandomOffset, CTimeRandomOffset), now);
            const QzHasntPlayed& message =
                *reminder->messages[size_t(stage::Random::below(int(reminder->messages.size())))];
            // The number runs on across all reminders, which keeps each id unique.
            LocalNotificationManager::sharedManager().scheduleNotification(
                wakeUpId + std::to_string(number++), static_cast<double>(time),
                messageText(message.messageBody, 0), reminder->receiveSound.getString(),
                {{"repeat", std::to_string(repeat)},
                 {"repeats", std::to_string(repeats)},
                 {"repeatInterval", std::to_string(daysBetween)},
                 {"scene", message.landingScene.getString()}});
        }
    }
}

// Also those that an earlier book has planned.
void QzWakeUpNotificationsManager::removeNotifications() {
    LocalNotificationManager::sharedManager().removeAllNotification(wakeUpId);
}
