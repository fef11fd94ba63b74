#pragma once

#include <functional>
#include <set>
#include <string>

#include "QzScenes.h"

// The errors that the player's code logs while it reads a file are faults of that file.
void tellComplaints(const std::string& file, const std::function<void()>& read);

// What can be read but won't play: files, pages and behaviours that aren't there, broken pictures and sounds,
// scripts that don't compile. Records don't know where they were written, so the XML files of the folder are
// searched for it.
void findMistakes(const std::string& folder, const QzScenes& book, std::set<std::string> unknownBehaviors,
                  const std::function<std::string(const std::string& script)>& faultOfScript);
