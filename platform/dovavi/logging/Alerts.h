#pragma once

#include <string>

namespace WUX {

// A message for authors: always in the journal, in the log only with the setting "logEnable" "yes", on the
// screen only with "debugPlayer" "yes", as some come once per touch move in normal play. The title comes
// first, unlike in `stage::messageBox`.
void qz_alert_user(const std::string& title, const std::string& text);

// Reports a broken assumption and returns: the caller goes on.
void qz_assert(const char* file, int line, const char* text);

}  // namespace WUX
