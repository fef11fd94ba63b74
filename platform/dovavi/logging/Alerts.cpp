#include "Alerts.h"

#include "ConfigurationService.h"
#include "Journal.h"
#include "qzLog.h"

namespace WUX {

void qz_alert_user(const std::string& title, const std::string& text) {
    if (ConfigurationService::instance().getValue("debugPlayer") == "yes")
        return stage::messageBox(text, title);
    // A series of equal ones is one entry, as a finger that moves over the page can bring hundreds.
    static struct {
        std::string title, text;
        uint64_t entry;
    } last;
    if (last.title == title && last.text == text && stage::Journal::raiseCount(last.entry)) return;
    last = {title, text, stage::Journal::add("alert", title, {{"text", text}})};
}

void qz_assert(const char* file, int line, const char* text) {
    qzLog(6, "QZ", "%s:%d: %s", file, line, text);
}

}  // namespace WUX
