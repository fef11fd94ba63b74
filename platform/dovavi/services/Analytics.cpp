/*
 * Records each analytics event twice, as a line for Logger and as an entry of the Journal. The
 * overloads with two lists join them into pairs and go on to the others, so all end in `note`. A
 * timed event is written as "begin" and its end as "end"; nothing here matches the two or measures
 * the time.
 */
#include "Analytics.h"

#include "Journal.h"
#include "Logger.h"

namespace WUX {

namespace {
void note(const char* event, const std::string& name, const Analytics::Pairs& values) {
    stage::Journal::Values entry{{"name", name}};
    std::string text = name;
    for (const auto& [key, value] : values) {
        entry.emplace_back(key, value);
        text += ", " + key + ": " + value;
    }
    Logger::instance().logEvent(logAnalytics, event + (" " + text), levelInfo);
    stage::Journal::add("analytics", event, std::move(entry));
}

Analytics::Pairs paired(const Analytics::Texts& names, const Analytics::Texts& values) {
    Analytics::Pairs pairs;
    // The names decide the length: names {a, b} with values {1} give a = 1 and b = "", and surplus
    // values are dropped.
    for (size_t i = 0; i < names.size(); ++i)
        pairs.emplace_back(names[i], i < values.size() ? values[i] : "");
    return pairs;
}
}  // namespace

// The last argument, the provider, has no effect on what is recorded.
void Analytics::logEvent(bool timed, const std::string& name, const Pairs& values, int) {
    note(timed ? "begin" : "event", name, values);
}

void Analytics::endTimedEvent(const std::string& name, const Pairs& values) { note("end", name, values); }

void Analytics::logEvent(bool timed, const std::string& name, const Texts& names, const Texts& values,
                         int provider) {
    logEvent(timed, name, paired(names, values), provider);
}

void Analytics::endTimedEvent(const std::string& name, const Texts& names, const Texts& values) {
    endTimedEvent(name, paired(names, values));
}

}  // namespace WUX
