#pragma once

#include <string>
#include <utility>
#include <vector>

namespace WUX {

// Usage events of pages and games. On a desktop they are journaled.
class Analytics {
public:
    using Pairs = std::vector<std::pair<std::string, std::string>>;
    using Texts = std::vector<std::string>;

    static void logEvent(bool timed, const std::string& name, const Pairs& values = {}, int provider = 1);
    static void endTimedEvent(const std::string& name, const Pairs& values = {});
    // The same with names and values apart; a name without a value has an empty one.
    static void logEvent(bool timed, const std::string& name, const Texts& names, const Texts& values,
                         int provider = 1);
    static void endTimedEvent(const std::string& name, const Texts& names, const Texts& values);
};

}  // namespace WUX
