/*
 * Turns the reminders of the book into local notifications. scheduleNotifications() removes the
 * earlier ones, finds the first time of each reminder with firstTime(), and lets spread() shift
 * each repeat a little. The text is a random message of the reminder, with its variables filled
 * in. Notifications are known by running numbers from 0, and removeNotifications() finds them by
 * counting through the same reminders again.
 */
#include "QzWakeUpNotificationsManager.h"

#include <algorithm>
#include <sstream>

#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Clock.h"
#include "ConfigurationService.h"
#include "IContentController.h"
#include "LocalNotificationManager.h"
#include "Numbers.h"
#include "QzScenes.h"
#include "Random.h"
#include "ReminderStructs.h"
#include "qzLog.h"

using Reminder = QzObjectStructWakeUpNotification;

namespace {
constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;

const std::vector<std::shared_ptr<Reminder>>& reminders() {
    // Gives the function something to refer to when there is no book or it has no scenes; callers
    // then loop over nothing.
    static const std::vector<std::shared_ptr<Reminder>> none;
    const IContentController* book = CQZActionsInterfaces::ms_pContentController;
    return book && book->getScenes() ? book->getScenes()->m_wakeUpNotifications : none;
}

std::string idOf(int number) { return "MirovelWakeUpNotification" + std::to_string(number); }
// Scheduling and removal share this limit, so both count the same repeats.
int repeatsOf(const Reminder& reminder) { return std::min(reminder.repeats.getInt(), int(CRepeats.max)); }

// "18:30" as seconds since midnight; −1 for anything else.
int64_t timeOfDay(const std::string& text) {
    const size_t colon = text.find(':');
    int hours = 0, minutes = 0;
    if (colon == text.npos || !stage::readNumber(text.substr(0, colon), hours) ||
        !stage::readNumber(text.substr(colon + 1), minutes))
        return -1;
    // "18:30" gives 18 * 3600 + 30 * 60 = 66600.
    return hours * hour + minutes * minute;
}

// When the reminder comes for the first time.
int64_t firstTime(const Reminder& reminder, int64_t now) {
    const std::tm local = stage::Clock::localTime();
    // Local midnight as a time stamp: at 14:05:10 the day is 50710 seconds old, and these are
    // taken off.
    const int64_t midnight = now - (local.tm_hour * hour + local.tm_min * minute + local.tm_sec);
    // Stays the present time of day if the reminder names none or an unreadable one.
    int64_t time = now;
    if (!reminder.timeOfDay.atDefault()) {
        const int64_t wanted = timeOfDay(reminder.timeOfDay.getString());
        if (wanted >= 0)
            time = midnight + wanted;
        else
            qzLog(6, "QZ", "Parsing error in qzTimeOfDay %s", reminder.timeOfDay.getString().c_str());
    }
    int days = reminder.hasntPlayedDays.getInt();
    if (days == 0 && time < now) days = 1;  // today it is too late
    // Adds 0 to 6 days to reach the wanted weekday. On a Friday (5) with days = 1 and Monday (1)
    // wanted, 1 - 5 - 1 = -5; the remainder keeps its sign in C++, so 7 is added, which gives 2,
    // and Friday plus 3 days is Monday.
    if (const int wanted = reminder.dayOfWeekIndex(); wanted >= 0)
        days += ((wanted - local.tm_wday - days) % 7 + 7) % 7;
    return time + days * day;
}

// Anywhere within so many minutes around the time, but not at once.
int64_t spread(int64_t time, int minutes, int64_t now) {
    // 30 minutes mean 900 seconds to either side, but the window opens 10 seconds from now at the
    // earliest. If nothing is left of it, the time stays unshifted.
    const int64_t from = std::max(time - minutes * minute / 2, now + 10), to = time + minutes * minute / 2;
    return minutes >= 1 && to > from ? from + stage::Random::below(static_cast<int>(to - from)) : time;
}

// "Come and feed #name": a word with "#" is a variable.
std::string withVariables(const std::string& text) {
    const auto& variables = WUX::CVarsContainer::instance();
    std::istringstream words(text);
    std::string result;
    for (std::string word; std::getline(words, word, ' ');) {
        // Blanks at the start are dropped, while doubled ones between words survive as empty
        // words.
        if (!result.empty()) result += ' ';
        result += word.starts_with('#') ? variables.getStringVar(word.substr(1)) : word;
    }
    return result;
}
}  // namespace

void QzWakeUpNotificationsManager::scheduleNotifications() {
    if (!WUX::ConfigurationService::instance().getBool("enableWakeUpNotification", true))
        return qzPrint("wake-up notifications are switched off");
    // The numbers begin at 0 again, so old notifications beyond the new count would otherwise
    // remain.
    removeNotifications();
    const auto now = static_cast<int64_t>(stage::Clock::now());
    int number = 0;
    for (const auto& reminder : reminders()) {
        // There would be no message to draw from below.
        if (reminder->messages.empty()) continue;
        const int repeats = repeatsOf(*reminder), daysBetween = reminder->daysBetweenRepeats.getInt();
        const int64_t first = firstTime(*reminder, now);
        for (int repeat = 0; repeat < repeats; ++repeat) {
            // Each repeat is shifted on its own, so shifts don't add up: with 2 days between them,
            // repeat 3 lies around 6 days after the first.
            const int64_t time =
                spread(first + repeat * daysBetween * day, reminder->timeRandomOffset.getInt(), now);
            const QzHasntPlayed& message =
                *reminder->messages[size_t(stage::Random::below(int(reminder->messages.size())))];
            LocalNotificationManager::sharedManager().scheduleNotification(
                idOf(number++), static_cast<double>(time),
                withVariables(message.messageBody.getStringSafely(0)), reminder->receiveSound.getString(),
                {{"repeat", std::to_string(repeat)},
                 {"repeats", std::to_string(repeats)},
                 {"repeatInterval", std::to_string(daysBetween)},
                 {"scene", message.landingScene.getString()}});
        }
    }
}

void QzWakeUpNotificationsManager::removeNotifications() {
    // Reminders without messages are counted here too, though they get no notification, so for the
    // same content the count reaches at least as far as the numbers given out.
    int number = 0;
    for (const auto& reminder : reminders())
        for (int repeat = 0; repeat < repeatsOf(*reminder); ++repeat)
            LocalNotificationManager::sharedManager().removeNotification(idOf(number++));
}
