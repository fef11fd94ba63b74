#pragma once

namespace WUX {

// The category of user data that knows the variables which pages have loaded before anything was kept of them.
inline constexpr const char* loadedVariables = "loadedVariables";

}  // namespace WUX
