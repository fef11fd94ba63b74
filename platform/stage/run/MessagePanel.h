#pragma once

#include <string>

#include "Values.h"

namespace stage {

class Node;

// From now on messages (see `messageBox`) are shown above the page, one over the other; a tap takes one away.
void showMessagePanels();

// A sheet of paper in the middle of a page, with a heading, a text and so much room below them. Answers where
// it lies.
Rect addMessage(Node& page, const std::string& text, const std::string& title, float roomBelow = 0);

}  // namespace stage
