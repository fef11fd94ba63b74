#pragma once

#include <functional>
#include <set>
#include <string>

#include "BookReader.h"

// The errors that the player's code logs while it reads a file are faults of that file.
void tellComplaints(const std::string& file, const std::function<void()>& read);

// What is known of the book's scripts without running them.
struct Scripts {
    std::string text;                             // of all their files, with their names
    std::set<std::string> behaviors, properties;  // that the book asks for, and gives to them
    std::function<std::string(const std::string& script)> faultOf;
};

// What can be read but won't play: files, pages, objects, layers, games and behaviours that aren't there,
// damaged files, scripts that don't compile. Records don't know where they were written, so the XML files of
// the folder are searched for it.
void findMistakes(const std::string& folder, const BookRoots& roots, const Scripts& scripts);
