/*
 * Checks the text that counts down to a yearly date. Each row sets the clock of the stage to a
 * chosen moment, builds a countdown and compares both the text and the number of lines reported
 * with it.
 */
#include "Countdown.h"

#include <gtest/gtest.h>

#include "Clock.h"
#include "LabelStructs.h"

namespace {

TEST(Countdown, countsToTheNextTimeItsDateComesRound) {
    // The year of the date is ignored. Without a time the whole day counts as reached; with one,
    // the day counts until that time has passed. From 19:00 to 18:30 a year later is 365 days less
    // half an hour, hence 364 d, 23 h, 30 m; across a 29 February it is one day more. Lines are 3
    // for a countdown, -1 for the day itself and 0 for a date that cannot be read. A day of one
    // digit is accepted, a time of one digit is not.
    const struct {
        const char* date;
        int year, month, day, hour, minute;  // now
        int lines;
        const char* text;
    } cases[] = {
        {"20201225", 2025, 12, 24, 10, 0, 3, "0 d\n14 h\n0 m"},
        {"20201225:1830", 2025, 12, 12, 18, 0, 3, "13 d\n0 h\n30 m"},
        {"20201225", 2025, 12, 26, 10, 0, 3, "363 d\n14 h\n0 m"},
        // The day itself, whether or not a 29 February lies ahead
        {"20201225:1830", 2025, 12, 25, 10, 0, -1, ""},
        {"20201225:1830", 2027, 12, 25, 10, 0, -1, ""},
        {"20201225", 2025, 12, 25, 0, 1, -1, ""},
        {"20201225", 2027, 12, 25, 23, 59, -1, ""},
        {"20201225:1830", 2025, 12, 25, 19, 0, 3, "364 d\n23 h\n30 m"},
        {"20201225:1830", 2027, 12, 25, 18, 0, -1, ""},
        {"20201225:1800", 2027, 12, 25, 18, 30, 3, "365 d\n23 h\n30 m"},
        {"2020122", 2025, 12, 1, 0, 0, 3, "1 d\n0 h\n0 m"},
        {"202012", 2025, 12, 1, 0, 0, 0, ""},
        {"20201225:1", 2025, 12, 1, 0, 0, 0, ""},
        {"", 2025, 12, 1, 0, 0, 0, ""},
    };
    for (const auto& c : cases) {
        QzObjectStructCountdown countdown;
        countdown.image.setStringList(c.date);
        countdown.countdownDays.setString("d");
        countdown.countdownHours.setString("h");
        countdown.countdownMinutes.setString("m");
        std::tm now{};
        // std::tm counts years from 1900 and months from 0.
        now.tm_year = c.year - 1900;
        now.tm_mon = c.month - 1;
        now.tm_mday = c.day;
        now.tm_hour = c.hour;
        now.tm_min = c.minute;
        // -1 lets mktime find out by itself whether summer time applies.
        now.tm_isdst = -1;
        stage::Clock::startAt(std::mktime(&now));
        // No row expects 99, so a call that leaves the number untouched fails.
        int lines = 99;
        EXPECT_EQ(CCreativeStructHelper::createStringForCountDown(countdown, lines), c.text) << c.date;
        EXPECT_EQ(lines, c.lines) << c.date;
    }
    // The clock is shared by the whole program; later tests would otherwise stay at the last
    // moment set here.
    stage::Clock::followComputer();
}

}  // namespace
