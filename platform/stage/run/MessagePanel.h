#pragma once

#include <functional>
#include <string>

namespace stage {

// For `setMessagePanel`: shows a message above the page, over earlier ones; a tap takes it away.
void showMessagePanel(const std::string& text, const std::string& title, std::function<void()> closed);
// Takes away those with this title, without calling their `closed`.
void removeMessagePanels(const std::string& title);

}  // namespace stage
