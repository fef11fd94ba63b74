#pragma once

#include <functional>

// Behind a black curtain: what changes the size of the page isn't seen.
void changeResolutionAndStartBook(const std::function<void()>& changeResolution,
                                  const std::function<void()>& startBook);
