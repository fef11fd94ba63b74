/*
 * Keeps named outcomes as text in one table and one reaction per name in another. A new value is
 * journalled, then stored, then passed to the handler, which can therefore already read it with
 * `get`.
 */
#include "Switches.h"

#include <map>

#include "Journal.h"

namespace stage {

namespace {
std::map<std::string, std::string> values;
std::map<std::string, Switches::Handler> handlers;
}  // namespace

void Switches::set(const std::string& line) {
    // Without a blank the whole line is the name and the value is empty.
    const size_t blank = line.rfind(' ');
    set(line.substr(0, blank), blank == std::string::npos ? "" : line.substr(blank + 1));
}

void Switches::set(const std::string& name, const std::string& value) {
    Journal::add("switch", name, {{"value", value}});
    values[name] = value;
    const auto handler = handlers.find(name);
    // Called through a copy, so that a handler may replace itself with `whenSet` while it runs.
    if (handler != handlers.end()) Handler(handler->second)(value);
}

std::string Switches::get(const std::string& name) {
    const auto value = values.find(name);
    return value == values.end() ? "" : value->second;
}

// A value that was set earlier doesn't reach the new handler; it waits for the next `set`.
void Switches::whenSet(const std::string& name, Handler handler) { handlers[name] = std::move(handler); }

void Switches::clear() { values.clear(); }

}  // namespace stage
