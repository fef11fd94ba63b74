#pragma once

#include <string>
#include <vector>

#include "QzScene.h"

// The menu with which authors try stories has six fields for the names of stories, and opens a list for each:
// "1021" to "1026" show and hide them. There is no way to ask a server for its stories, so each list says
// that it is empty.
std::vector<QzLayer*> addStoryChoices(QzScene& menu, const std::string& server);
