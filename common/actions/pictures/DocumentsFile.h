#pragma once

#include <string>

// Where to write a picture of this name in the documents folder, which gets the folders around it; "" for "",
// for names that lead elsewhere or into a creation, and where it would replace what is no picture.
std::string newDocumentsFile(const std::string& name);

// This path or, when a file has it, the next free one: "0.png", "01.png" and so on.
std::string freePath(const std::string& path);

bool isPictureName(const std::string& name);  // by its ending
