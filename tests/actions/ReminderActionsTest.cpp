/*
 * Checks reminders and delayed changes of variables on a clock that the test sets and moves by
 * playing frames. scheduled() plays one action and reads back from the journal when the reminder
 * is due, in local time, and what it says. Reminders, the journal and the time zone are shared by
 * the whole process, so the fixture sets them up before each test and takes reminders and zone
 * back afterwards.
 */
#include <gmock/gmock.h>

#include "Clock.h"
#include "Configured.h"
#include "EngineSchedulerAdapter.h"
#include "Journal.h"
#include "KeyValueStorage.h"
#include "LocalNotificationManager.h"
#include "PlayedActions.h"

using testing::ElementsAre;

namespace {

// At eight in the evening, in a place where the clocks are put back in the night.
struct ReminderActions : PlayedActions, Configured {
    ReminderActions() {
        setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0", 1);
        tzset();
        stage::Clock::startAt(evening);
        LocalNotificationManager::sharedManager().removeAllNotification();
        // Cleared last, so that entries written while taking back old reminders don't count.
        stage::Journal::clear();
    }
    ~ReminderActions() override {
        LocalNotificationManager::sharedManager().removeAllNotification();
        unsetenv("TZ");
        tzset();
    }

    // "Sun 07:05:00 Come back!"
    std::string scheduled(const std::string& xml) {
        stage::Journal::clear();
        play("scheduleLocalNotification", "<qzNotifcationId>2101</qzNotifcationId>" + xml);
        frame();
        for (const auto& entry : stage::Journal::entries("reminder")) {
            if (entry.event != "schedule") continue;
            // Whole seconds are enough: 0.01 minutes are 0.6 seconds and still show as 20:00:00.
            const auto time = static_cast<time_t>(std::stod(entry.value("time")));
            char text[40];
            std::strftime(text, sizeof text, "%a %H:%M:%S ", std::localtime(&time));
            return text + entry.value("text");
        }
        // Empty means that nothing was scheduled, which a reminder without text can't be taken
        // for, as it still has its time.
        return "";
    }

    static constexpr double evening = 1'698'516'000;  // 28 October 2023, 20:00 there
};

TEST_F(ReminderActions, comeAfterSomeTimeOrWhenTheClockShowsIt) {
    const auto after = [](const char* minutes) {
        return "<qzNotifyAfterTime>" + std::string(minutes) + "</qzNotifyAfterTime>";
    };
    const auto at = [](const char* time) {
        return "<qzNotifyOnDeviceTime>" + std::string(time) + "</qzNotifyOnDeviceTime>";
    };
    // A delay wins over a time of day, even when it is 0. The current minute still counts as
    // today, while 07:05 has passed and moves to Sunday. It must be 07:05 on the clock there:
    // adding 24 hours would give 06:05, because of the hour put back in the night. Missing hours
    // count as 0, but without minutes nothing is scheduled.
    const std::pair<std::string, const char*> cases[] = {
        {after("1.5"), "Sat 20:01:30 "},
        {after("0.01"), "Sat 20:00:00 "},
        {after("0") + at("21:00"), "Sat 20:00:00 "},
        {at("21:00"), "Sat 21:00:00 "},
        {at("20:00"), "Sat 20:00:00 "},
        {at("07:05"), "Sun 07:05:00 "},
        {at(":30"), "Sun 00:30:00 "},
        {at("7:"), ""},
        {at("evening"), ""},
        {"", ""},
    };
    for (const auto& [xml, expected] : cases) EXPECT_EQ(scheduled(xml), expected) << xml;
}

TEST_F(ReminderActions, sayWhatTheBookKnows) {
    WUX::CVarsContainer::instance().setVar("pet", "Pip", true);
    // A name that isn't known is replaced by nothing, which leaves both spaces around it. A #
    // inside a word is left alone.
    const std::pair<const char*, const char*> cases[] = {
        {"Feed #pet now", "Feed Pip now"},
        {"#pet is hungry", "Pip is hungry"},
        {"#pet", "Pip"},
        {"Hi #nobody there", "Hi  there"},
        {"C#pet", "C#pet"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(scheduled("<qzNotifyAfterTime>1</qzNotifyAfterTime><qzMessageBody>" + std::string(text) +
                            "</qzMessageBody>"),
                  "Sat 20:01:00 " + std::string(expected));
}

TEST_F(ReminderActions, areTakenBackAndSwitchedOff) {
    scheduled("<qzNotifyAfterTime>1</qzNotifyAfterTime>");
    stage::Journal::clear();
    play("removeLocalNotification", "<qzNotifcationId>2101</qzNotifcationId>");
    // One second past the time the reminder was due, so a "due" entry would show if it were still
    // there.
    seconds(61);
    EXPECT_THAT(journal("reminder"), ElementsAre("remove id=2101"));
    configure(R"({"enableActionNotification": false})");
    EXPECT_EQ(scheduled("<qzNotifyAfterTime>1</qzNotifyAfterTime>"), "");
}

TEST_F(ReminderActions, bringChangesOfVariables) {
    WUX::KeyValueStorage::forget();
    // Declared before the scheduler, whose storage refers to it, so that it is destroyed after it.
    WUX::KeyValueStorage storage;
    WUX::VarsModificationScheduler changes(
        std::make_unique<WUX::SecondResolutionClock>(), std::make_unique<WUX::EngineSchedulerAdapter>(),
        WUX::NotificationCenter::sharedNotificationCenter(), WUX::CVarsContainer::instance(),
        std::make_unique<WUX::VarsModificationScheduleStorage>("Book", storage), scripts);
    CQZActionsInterfaces::ms_pVarsModificationScheduler = &changes;
    // 0.15 minutes are 9 seconds, so nothing has happened at 8.9 and the first change is there at
    // 9.1. The script starts from 0 while the variable isn't set.
    const std::string twice =
        "<qzVariable>gifts</qzVariable><qzScript>return (gifts or 0) + 1</qzScript><qzRepeatCount>2"
        "</qzRepeatCount><qzNotifyAfterTime>0.15</qzNotifyAfterTime><qzNotifcationId>2101</qzNotifcationId>";
    play("scheduleSetVar", twice + "<qzAddLocalNotification>yes</qzAddLocalNotification>");
    seconds(8.9);
    EXPECT_EQ(variable("gifts"), "");
    seconds(0.2);
    EXPECT_EQ(variable("gifts"), "1");
    EXPECT_EQ(journal("reminder").back(), "due id=2101 text=");
    // The second change would come at 18 seconds. The variable is still 1 after 19, so the rest of
    // the repeats is dropped.
    play("unscheduleSetVar", "<qzVariable>gifts</qzVariable>");
    seconds(10);
    EXPECT_EQ(variable("gifts"), "1");
    play("scheduleSetVar", twice);
    // Both changes, at 9 and 18 seconds, fit into this time and take the variable from 1 to 3. No
    // local notification was asked for, so the journal doesn't grow.
    seconds(20);
    EXPECT_EQ(variable("gifts"), "3");
    EXPECT_EQ(journal("reminder").size(), 2u) << "one was scheduled and came";
    // The scheduler lives only in this test, so the shared pointer must be reset before it is
    // destroyed.
    CQZActionsInterfaces::ms_pVarsModificationScheduler = nullptr;
}

}  // namespace
