#include "AuthorMessage.h"

#include "ConfigurationService.h"
#include "Journal.h"

void authorMessage(const std::string& text, const std::string& title) {
    stage::log(6, "QZ", "%s", text.c_str());
    if (WUX::ConfigurationService::instance().getValue("debugPlayer") == "yes")
        stage::messageBox(text, title);
}

ShowOnce::ShowOnce(const std::string& title, const std::string& text) {
    if (!s_isActive || s_didShow) return;
    authorMessage(text, title);
    s_didShow = true;
}
