#pragma once

#include <string>

// Where to write a file of this name in the documents folder, which gets the folders around it; "" for "" and
// for names that lead elsewhere.
std::string newDocumentsFile(const std::string& name);
