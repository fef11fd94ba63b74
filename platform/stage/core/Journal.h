#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "Numbers.h"

namespace stage {

// What happened, one line per event: the way in which scripted runs, tests and authors see sounds, services
// and page turns. Every service that does nothing on a desktop writes an entry here. Any thread.
class Journal {
public:
    struct Value {
        std::string name, value;
        Value(std::string key, std::string words) : name(std::move(key)), value(std::move(words)) {}
        template <class T>
        requires std::is_arithmetic_v<T> Value(std::string key, T number)
            : name(std::move(key)),
              value(text(std::conditional_t<std::is_same_v<T, float>, float, double>(number))) {}
    };
    using Values = std::vector<Value>;
    struct Entry {
        uint64_t frame;
        double time;  // seconds since the start of the run
        std::string area, event;
        Values values;
        int count = 1;  // reports that were merged into this entry
        std::string line() const;
        std::string value(std::string_view name) const;  // "" when absent
    };

    // Answers the entry's number.
    static uint64_t add(std::string area, std::string event, Values values = {});
    static bool raiseCount(uint64_t entry);  // it was reported again; false when it is gone
    static std::vector<Entry> entries(std::string_view area = {});  // the last 10,000; all areas for ""
    static void clear();
    // From now on every line also goes to this file; "" ends it.
    static bool writeTo(const std::string& path);
    static void setFrame(uint64_t frame);  // set by the engine at the start of each frame
};

// A message for whoever sits in front of the screen: any thread, returns at once. One that is open, or was
// reported within the last 2 s, only raises its journal entry's count.
void messageBox(const std::string& text, const std::string& title);

// One line to the log, and to the journal's area "log" from level 5 on. 3 trace, 4 info, 5 warning, 6 error.
[[gnu::format(printf, 3, 4)]] void log(int level, const char* tag, const char* format, ...);
void setLogLevel(int lowest);  // 5 at the start
void printLog(bool on);        // whether lines also go to the error output; they do at the start
bool logs(int level);          // whether `log` would write a line of this level

}  // namespace stage
