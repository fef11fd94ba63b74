#pragma once

#include <string>

#include "QZDictionary.h"

// Settings of games that the Java side keeps, since they change without a new book.
namespace GameLevelData {
// In place of the book's property list of that name. Pooled; null when there are none.
qzhubkit::QZDictionary* getData(const std::string& file);
}  // namespace GameLevelData
