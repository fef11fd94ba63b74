#include "Alerts.h"

#include "ConfigurationService.h"
#include "Journal.h"
#include "MessageBox.h"
#include "qzLog.h"

namespace WUX {

void qz_alert_user(const std::string& title, const std::string& text) {
    if (ConfigurationService::instance().getValue("debugPlayer") == "yes")
        return stage::messageBox(text, title);
    // A moving finger, or a script that is missed at each frame, can bring hundreds.
    if (!stage::noteMessage(text, title, "alert")) return;
    qzLog(4, title.c_str(), "%s", text.substr(0, text.find_last_not_of('\n') + 1).c_str());
}

void qz_assert(const char* file, int line, const char* text) {
    qzLog(6, "QZ", "%s:%d: %s", file, line, text);
}

}  // namespace WUX
