#include "Alerts.h"

#include <map>

#include "Clock.h"
#include "ConfigurationService.h"
#include "Journal.h"
#include "qzLog.h"

namespace WUX {

void qz_alert_user(const std::string& title, const std::string& text) {
    if (ConfigurationService::instance().getValue("debugPlayer") == "yes")
        return stage::messageBox(text, title);
    // As with message boxes, one that was reported within the last 2 s is no news: a moving finger, or a
    // script that is missed at each frame, can bring hundreds.
    struct Report {
        double time;
        uint64_t entry;
    };
    static std::map<std::pair<std::string, std::string>, Report> lately;
    const double now = stage::Clock::monotonic();
    std::erase_if(lately, [now](const auto& alert) { return stage::reached(now, alert.second.time + 2); });
    const auto [known, isNews] = lately.try_emplace({title, text});
    auto& [time, entry] = known->second;
    time = now;
    if (!isNews && stage::Journal::raiseCount(entry)) return;
    entry = stage::Journal::add("alert", title, {{"text", text}});
    qzLog(4, title.c_str(), "%s", text.substr(0, text.find_last_not_of('\n') + 1).c_str());
}

void qz_assert(const char* file, int line, const char* text) {
    qzLog(6, "QZ", "%s:%d: %s", file, line, text);
}

}  // namespace WUX
