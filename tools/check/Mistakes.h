#pragma once

#include <functional>
#include <string>

#include "QzScenes.h"

// What can be read but won't play: files and pages that aren't there, scripts that don't compile. Records
// don't know where they were written, so the XML files of the folder are searched for it.
void findMistakes(const std::string& folder, const QzScenes& book,
                  const std::function<std::string(const std::string& script)>& faultOfScript);
