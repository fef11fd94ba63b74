#pragma once

#include <string>

// Tells authors of a fault in content: always in the log, in a box only when "debugPlayer" is "yes".
void authorMessage(const std::string& text, const std::string& title);

// The one message about outdated content that is shown while the program runs; later ones are silent.
class ShowOnce {
public:
    explicit ShowOnce(const std::string& text) : ShowOnce("Deprecated Error", text) {}
    ShowOnce(const std::string& title, const std::string& text);
    static inline bool s_isActive = true;  // off while code makes records that no author wrote

private:
    static inline bool s_didShow = false;
};
