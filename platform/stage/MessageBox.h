#pragma once

#include <functional>
#include <string>

namespace stage {

// The window's side of `messageBox` (see Journal.h). `show` is called on the engine thread for each new box;
// the box counts as open until `messageBoxClosed`. Without a `show`, boxes are only in the journal.
void setMessagePanel(std::function<void(const std::string& text, const std::string& title)> show);
void messageBoxClosed(const std::string& text, const std::string& title);

}  // namespace stage
