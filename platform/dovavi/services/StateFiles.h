#pragma once

#include <string>

namespace WUX {

// The path of a new file in a folder beside the user data: "1.png", "2.png" … The folder is made when needed.
std::string newStateFile(const std::string& folder, const std::string& extension);

}  // namespace WUX
