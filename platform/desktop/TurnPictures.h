#pragma once

#include <string>

namespace stage {
class FrameLoop;
class Screen;
}  // namespace stage

// One picture of all ways to turn a page, a row for each. From left to right: to the second page of the book
// and back, then the same as in a book that is read from the right. False when there is nothing to turn or
// the file can't be written.
bool savePageTurns(stage::FrameLoop& loop, const stage::Screen& screen, const std::string& file);
