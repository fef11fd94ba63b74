#pragma once

#include <functional>
#include <string>

namespace stage {

// The window's side of messages (see Journal.h): shows a text above the page, and calls `closed` once when
// the reader has taken it away. Without one nobody reads: message boxes are only in the journal.
using Panel =
    std::function<void(const std::string& text, const std::string& title, std::function<void()> closed)>;
void setMessagePanel(Panel panel);

// What a phone would show over the whole window: a web page, an advertisement. Without a window it closes in
// the next frame. Engine thread only.
void showPanel(const std::string& text, const std::string& title, std::function<void()> closed);

}  // namespace stage
