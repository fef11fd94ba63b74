/*
 * Keeps the latest events in memory, copies them to an optional file as they come, and formats log
 * messages. `log` filters by level, prints, and passes levels from 5 on to `Journal::add`, which
 * stamps the entry with frame and time and appends it under `journalMutex`. Frame, lowest level
 * and print switch are atomics and need no lock. An entry's number counts the dropped entries too,
 * so it stays valid while older ones go.
 */
#include "Journal.h"

#include <atomic>
#include <charconv>
#include <cstdarg>
#include <cstdio>
#include <deque>
#include <mutex>

#include "Clock.h"

namespace stage {

namespace {
constexpr size_t keptEntries = 10000;

std::mutex journalMutex;
std::deque<Journal::Entry> journal;
uint64_t dropped = 0;  // entries that are no longer kept
std::FILE* file = nullptr;
std::atomic<uint64_t> currentFrame = 0;
std::atomic<int> lowestLevel = 5;
std::atomic<bool> printed = true;

// The caller holds `journalMutex`. After 10,001 entries the first is gone, `dropped` is 1, and the
// newest gets the number 1 + 10,000 - 1 = 10,000.
uint64_t append(Journal::Entry entry) {
    if (file) {
        const std::string line = entry.line() + "\n";
        std::fwrite(line.data(), 1, line.size(), file);
        std::fflush(file);
    }
    journal.push_back(std::move(entry));
    if (journal.size() > keptEntries) journal.pop_front(), ++dropped;
    return dropped + journal.size() - 1;
}

// Line breaks inside a value would make two entries of one.
std::string oneLine(const std::string& text) {
    std::string result;
    for (const char c : text) result += c == '\n' || c == '\r' ? std::string("\\n") : std::string(1, c);
    return result;
}
}  // namespace

std::string Journal::Entry::line() const {
    char seconds[400];  // with a point in every locale, and from every thread
    char* const end = std::to_chars(seconds, std::end(seconds), time, std::chars_format::fixed, 3).ptr;
    std::string text = std::to_string(frame) + " " + std::string(seconds, end) + " " + area + " " + event;
    for (const auto& [name, value] : values) text += " " + name + "=" + oneLine(value);
    return text;
}

std::string Journal::Entry::value(std::string_view name) const {
    for (const auto& [key, value] : values)
        if (key == name) return value;
    return "";
}

uint64_t Journal::add(std::string area, std::string event, Values values) {
    const double time = Clock::monotonic();
    std::lock_guard lock(journalMutex);
    return append({currentFrame, time, std::move(area), std::move(event), std::move(values)});
}

bool Journal::raiseCount(uint64_t entry) {
    std::lock_guard lock(journalMutex);
    // The first test keeps the unsigned subtraction from wrapping when the entry was already
    // dropped.
    const bool there = entry >= dropped && entry - dropped < journal.size();
    if (there) ++journal[entry - dropped].count;
    return there;
}

std::vector<Journal::Entry> Journal::entries(std::string_view area) {
    std::lock_guard lock(journalMutex);
    std::vector<Entry> result;
    for (const Entry& entry : journal)
        if (area.empty() || entry.area == area) result.push_back(entry);
    return result;
}

void Journal::clear() {
    std::lock_guard lock(journalMutex);
    // Numbers go on from here instead of starting again, so that an old number can't hit a new
    // entry in `raiseCount`.
    dropped += journal.size();
    journal.clear();
}

bool Journal::writeTo(const std::string& path) {
    std::lock_guard lock(journalMutex);
    // The old file is closed before the new one is opened. If that fails, lines go to no file at
    // all.
    if (file) std::fclose(file);
    file = path.empty() ? nullptr : std::fopen(path.c_str(), "w");
    return path.empty() || file;
}

void Journal::setFrame(uint64_t frame) { currentFrame = frame; }

void log(int level, const char* tag, const char* format, ...) {
    if (!logs(level)) return;
    char text[2048];
    va_list arguments;
    va_start(arguments, format);
    // Cuts longer messages at 2047 characters.
    std::vsnprintf(text, sizeof text, format, arguments);
    va_end(arguments);
    if (printed) std::fprintf(stderr, "%s: %s\n", tag, text);
    if (level >= 5) Journal::add("log", tag, {{"text", text}});
}

void setLogLevel(int lowest) { lowestLevel = lowest; }
void printLog(bool on) { printed = on; }
bool logs(int level) { return level >= lowestLevel; }

}  // namespace stage
