#pragma once

#include <string>

// Where to write a picture of this name in the documents folder, which gets the folders around it; "" for "",
// for names that lead elsewhere, and where it would replace what is no picture: a recording, a creation.
std::string newDocumentsFile(const std::string& name);

bool isPictureName(const std::string& name);  // by its ending
