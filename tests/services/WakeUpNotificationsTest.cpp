/*
 * Plans the reminders of a book and compares their times and texts with what the reminder's keys
 * ask for. The fixture sets the clock to a known evening; schedule() then adds a record to the
 * book, lets the manager plan it and reads the outcome back from the journal. The records stay in
 * the book, so a test that plans several in a row has to clear them in between.
 */
#include "CVarsContainer.h"
#include "Clock.h"
#include "Journal.h"
#include "OpenBook.h"
#include "QzWakeUpNotificationsManager.h"
#include "RecordXml.h"
#include "ReminderStructs.h"

namespace {

// A book with one reminder that is left on a Wednesday at 20:00, whatever the time zone.
struct WakeUps : OpenBook {
    WakeUps() {
        // Months count from 0, so 10 is November. With tm_isdst at -1 mktime settles summer time
        // itself, which keeps the hour at 20 in the zone where the test runs.
        std::tm time{};
        time.tm_year = 123, time.tm_mon = 10, time.tm_mday = 15, time.tm_hour = 20, time.tm_isdst = -1;
        stage::Clock::startAt(static_cast<double>(std::mktime(&time)));
    }
    ~WakeUps() override { QzWakeUpNotificationsManager::removeNotifications(); }

    std::vector<stage::Journal::Entry> schedule(const std::string& reminder) {
        auto& record = *book.m_wakeUpNotifications.emplace_back(new QzObjectStructWakeUpNotification);
        EXPECT_EQ(fill(record, reminder + "<qzHasntPlayed><qzMessageBody>Feed #pet now</qzMessageBody>"
                                          "</qzHasntPlayed>"),
                  "");
        EXPECT_TRUE(record.validate());
        stage::Journal::clear();
        QzWakeUpNotificationsManager::scheduleNotifications();
        auto entries = stage::Journal::entries("reminder");
        std::erase_if(entries, [](const auto& entry) { return entry.event != "schedule"; });
        return entries;
    }
    static double timeOf(const stage::Journal::Entry& entry) { return std::stod(entry.value("time")); }
};

TEST_F(WakeUps, comeAtTheTimesThatTheBookSays) {
    // Days are added first, then the weekday is sought: six days after Wed 15 is Tue 21, so the
    // next Monday is the 27th. An hour that has passed today moves on by a day, and one that can't
    // be read leaves the hour as it is.
    const std::pair<const char*, const char*> cases[] = {
        {"<qzHasntPlayedDays>3</qzHasntPlayedDays><qzRepeats>2</qzRepeats>"
         "<qzDaysBetweenRepeats>7</qzDaysBetweenRepeats>",
         "Sat 18 20:00, Sat 25 20:00, "},
        {"<qzTimeOfDay>21:00</qzTimeOfDay>", "Wed 15 21:00, "},
        {"<qzTimeOfDay>18:30</qzTimeOfDay>", "Thu 16 18:30, "},
        {"<qzTimeOfDay>18:30</qzTimeOfDay><qzHasntPlayedDays>1</qzHasntPlayedDays>", "Thu 16 18:30, "},
        {"<qzTimeOfDay>evening</qzTimeOfDay>", "Wed 15 20:00, "},
        {"<qzDayOfWeek>Monday</qzDayOfWeek>", "Mon 20 20:00, "},
        {"<qzDayOfWeek>monday</qzDayOfWeek><qzHasntPlayedDays>6</qzHasntPlayedDays>", "Mon 27 20:00, "},
        {"<qzDayOfWeek>wednesday</qzDayOfWeek><qzTimeOfDay>18:30</qzTimeOfDay>", "Wed 22 18:30, "}};
    for (const auto& [reminder, expected] : cases) {
        std::string times;
        for (const auto& entry : schedule(reminder)) {
            const auto time = static_cast<time_t>(timeOf(entry));
            char text[40];
            std::strftime(text, sizeof text, "%a %d %H:%M, ", std::localtime(&time));
            times += text;
        }
        EXPECT_EQ(times, expected) << reminder;
        // Otherwise the next case would plan this reminder once more beside its own.
        book.m_wakeUpNotifications.clear();
    }
}

TEST_F(WakeUps, areSpreadButNeverComeAtOnce) {
    const double now = stage::Clock::now();
    const auto entries = schedule("<qzTimeRandomOffset>2</qzTimeRandomOffset><qzRepeats>100</qzRepeats>");
    ASSERT_EQ(entries.size(), 100u);
    // The random offset may not pull the first one to the present moment: it keeps at least ten
    // seconds. Repeat i stays within a minute of i whole days.
    EXPECT_GE(timeOf(entries[0]), now + 10);
    for (size_t i = 1; i < entries.size(); ++i)
        EXPECT_NEAR(timeOf(entries[i]), now + double(i) * 24 * 3600, 60);
}

TEST_F(WakeUps, nameWhatTheChildHas) {
    WUX::CVarsContainer::instance().setVar("pet", "Pip", true);
    EXPECT_EQ(schedule("").at(0).value("text"), "Feed Pip now");
}

}  // namespace
