#pragma once

#include <functional>

class IContentController;
class QzScene;

// A panel with an icon for each language of the book; more than six scroll sideways.
namespace CLanguagesMenuHelper {

constexpr const char* closeRequest = "2942";

// Shows it. Its layers are built at the first opening on a page; `unloaded` is called when they have gone.
void buildLanguagesMenuObjects(IContentController& book, QzScene& scene, std::function<void()> unloaded);

void letChooseAgain();  // when a choice was refused: the language in use glows again

}  // namespace CLanguagesMenuHelper
