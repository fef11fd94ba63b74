#pragma once

#include <string>

namespace WUX {
class ComponentHandle;
}

// What scripts can ask the application for: ratings, dialogs, advertisements, the back button, the trail of
// steps before a crash, level data. New, or null for any other name.
WUX::ComponentHandle* applicationComponent(const std::string& name);
