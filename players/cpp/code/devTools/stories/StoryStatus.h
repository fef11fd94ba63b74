#pragma once

#include <optional>
#include <string>

// What a tester sees of a download, in front of the page.
namespace storyStatus {

void say(const std::string& text);   // in green, in place of the text before
void fail(const std::string& text);  // in red; the bar goes

void showProgress(const std::string& amount, std::optional<float> percent);
void removeProgress();

}  // namespace storyStatus
