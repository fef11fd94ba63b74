#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>

class CBaseStringList;

// How content writes the times and the messages of reminders.

// When the device's clock shows a time like "18:30", some days from today: in seconds since 1970. Any text
// with one colon counts: what isn't a number beside it is 0.
std::optional<int64_t> whenClockShows(const std::string& deviceTime, int days);

// An item of the list, like "Come and feed #pet now!": a word that begins with "#" is a variable, up to the
// next blank. The whole item may be one, or a script.
std::string messageText(const CBaseStringList& messages, size_t index);
