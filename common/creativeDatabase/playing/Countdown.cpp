/*
 * Turns the date of a countdown into three lines of text and reports through `lines` how the
 * caller should take them. The date is read by position, at most two digits at a time, and tried
 * first in the present year, then in the next.
 */
#include "Countdown.h"

#include "Clock.h"
#include "Journal.h"
#include "LabelStructs.h"
#include "Numbers.h"

std::string CCreativeStructHelper::createStringForCountDown(const QzObjectStructCountdown& countdown,
                                                            int& lines) {
    // Year, month and day, and perhaps a time: 20241225:1830. The year doesn't count.
    const std::string date = countdown.image.getStringSafely(0);
    const size_t colon = date.find(':');
    lines = 0;
    if (date.size() < 7 || (colon != std::string::npos && date.size() < colon + 3)) {
        stage::log(6, "QZ", "The countdown %s has no date: %s", countdown.id.getString().c_str(),
                   date.c_str());
        return "";
    }
    const auto number = [&](size_t position) {
        int value = 0;
        // In "20241225:18" the colon is at 8 and the minutes would start at 11, just past the end,
        // so they count as 0.
        if (position < date.size()) stage::leadingNumber(date.substr(position, 2), value);
        return value;
    };
    const auto secondsUntilDateIn = [&](int year) {
        std::tm time{};
        time.tm_year = year;
        time.tm_mon = number(4) - 1;
        time.tm_mday = number(6);
        if (colon != std::string::npos) {
            time.tm_hour = number(colon + 1);
            time.tm_min = number(colon + 3);
        }
        time.tm_sec = 1;
        time.tm_isdst = -1;
        return static_cast<long>(std::mktime(&time)) - static_cast<long>(stage::Clock::now());
    };

    const std::tm today = stage::Clock::localTime();
    long left = secondsUntilDateIn(today.tm_year);
    // Without a time the whole day counts as reached, though its first second has already gone by;
    // with 18:30 this holds only until then.
    if ((left >= 0 || colon == std::string::npos) && today.tm_mon == number(4) - 1 &&
        today.tm_mday == number(6)) {
        lines = -1;
        return "";
    }
    if (left < 0) left = secondsUntilDateIn(today.tm_year + 1);
    lines = 3;
    // With 100000 seconds left this gives 1 day, 3 hours and 46 minutes; the remaining 40 seconds
    // are dropped.
    return std::to_string(left / 86400) + " " + countdown.countdownDays.getString() + "\n" +
           std::to_string(left / 3600 % 24) + " " + countdown.countdownHours.getString() + "\n" +
           std::to_string(left / 60 % 60) + " " + countdown.countdownMinutes.getString();
}
