#pragma once

#include <string>

#include "QZDictionary.h"

// Settings of games that the Java side keeps, since they change without a new book.
namespace GameLevelData {
qzhubkit::QZDictionary* getData(const std::string& game);  // pooled; null when there are none
}
