#pragma once

#include <functional>
#include <string>

namespace stage {

// The window's side of messages (see Journal.h): shows a text above the page, and calls `closed` once when
// the reader has taken it away. Without one nobody reads: message boxes are only in the journal.
using Panel =
    std::function<void(const std::string& text, const std::string& title, std::function<void()> closed)>;
void setMessagePanel(Panel panel);

// The same as a message box, but only in an area of the journal. False: it was reported within the last 2 s, and is no
// news. Any thread.
bool noteMessage(const std::string& text, const std::string& title, const std::string& area);

// What a phone would show over the whole window: a web page, an advertisement. Without a window it closes in
// the next frame. Engine thread only.
void showPanel(const std::string& text, const std::string& title, std::function<void()> closed);

}  // namespace stage
