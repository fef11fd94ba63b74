/*
 * Works out when a reminder is due and what it says. For the time, the parsed hours and minutes
 * replace those of the local time now, and mktime turns the result into seconds. For the message,
 * the list's text is split at blanks and each word that begins with "#" is replaced by its
 * variable.
 */
#include "ReminderTexts.h"

#include <ctime>
#include <sstream>

#include "CBaseStringList.h"
#include "CVarsContainer.h"
#include "Clock.h"
#include "Numbers.h"
#include "qzLog.h"

namespace {
bool parseDeviceTime(const std::string& text, int& hours, int& minutes) {
    const size_t colon = text.find(':');
    // "18:", "1830" and "18:30:00" are refused, while ":30" passes and means half past midnight.
    if (colon == text.npos || colon + 1 == text.size() || text.find(':', colon + 1) != text.npos)
        return false;
    hours = minutes = 0;
    stage::leadingNumber(text.substr(0, colon), hours);
    stage::leadingNumber(text.substr(colon + 1), minutes);
    return true;
}

std::string parseString(const std::string& text) {
    std::istringstream words(text);
    std::string result;
    for (std::string word; std::getline(words, word, ' ');) {
        if (word.starts_with('#')) {
            const std::string name = word.substr(1);
            // A missing variable is only logged; the word is replaced all the same.
            if (!WUX::variables().containsVar(name))
                qzPrint("Variable %s not found for scehduleLocalNotification (qzMessageBody)", name.c_str());
            word = WUX::variables().getStringVar(name);
        }
        if (!result.empty()) result += ' ';
        result += word;
    }
    return result;
}
}  // namespace

// By the calendar: a day on which the clocks are changed isn't 24 hours long.
std::optional<int64_t> whenClockShows(const std::string& deviceTime, int days) {
    std::tm time = stage::Clock::localTime();
    if (!parseDeviceTime(deviceTime, time.tm_hour, time.tm_min)) return {};
    // May run past the end of the month: mktime turns 32 January into 1 February.
    time.tm_mday += days;
    time.tm_sec = 0;
    // Lets mktime find out whether summer time holds on that day, which may differ from today.
    time.tm_isdst = -1;
    return std::mktime(&time);
}

std::string messageText(const CBaseStringList& messages, size_t index) {
    const std::string text = messages.getStringSafely(index), &written = messages.asWritten(index);
    // "#pet is hungry" is no variable as a whole.
    return parseString(text.empty() && written.starts_with('#') ? written : text);
}
