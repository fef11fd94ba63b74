#pragma once

#include <string>
#include <vector>

#include "QzScene.h"

// The menu with which authors try stories has six fields for the names of stories, and opens a list for each:
// "1021" to "1026" show and hide them. A tap on one of the server's stories writes its name into the field.
std::vector<QzLayer*> addStoryChoices(QzScene& menu, const std::string& server);
