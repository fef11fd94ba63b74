#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>

class CBaseStringList;

// How content writes the times and the messages of reminders.

// "18:30". Any text with one colon counts: what isn't a number beside it is 0.
bool parseDeviceTime(const std::string& text, int& hours, int& minutes);
// When the device's clock shows that time, some days from today: in seconds since 1970.
std::optional<int64_t> whenClockShows(const std::string& deviceTime, int days);

// "Come and feed #pet!": a word that begins with "#" is a variable, up to the next blank.
std::string parseString(const std::string& text);
// The same with an item of a list, which may also be one variable as a whole, or a script.
std::string messageText(const CBaseStringList& messages, size_t index);
