/*
 * Alerts open a message box only if the configuration has "yes" for debugPlayer and otherwise
 * become a journal entry, while qz_assert writes to the log and returns.
 */
#include "Alerts.h"

#include "ConfigurationService.h"
#include "Journal.h"
#include "qzLog.h"

namespace WUX {

void qz_alert_user(const std::string& title, const std::string& text) {
    if (ConfigurationService::instance().getValue("debugPlayer") == "yes")
        stage::messageBox(text, title);
    else
        stage::Journal::add("alert", title, {{"text", text}});
}

void qz_assert(const char* file, int line, const char* text) {
    qzLog(6, "QZ", "%s:%d: %s", file, line, text);
}

}  // namespace WUX
