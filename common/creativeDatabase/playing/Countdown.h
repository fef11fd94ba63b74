#pragma once

#include <string>

class QzObjectStructCountdown;

namespace CCreativeStructHelper {

// The days, hours and minutes until the date of a countdown comes round, on three lines. On the day itself,
// until the time of the date, there is nothing left to count: `lines` is -1 then. It is 0 without a date.
std::string createStringForCountDown(const QzObjectStructCountdown& countdown, int& lines);

}  // namespace CCreativeStructHelper
