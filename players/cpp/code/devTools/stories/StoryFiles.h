#pragma once

#include <set>
#include <string>

#include "FileList.h"

// What the XML of a story names, found without reading it as a book: that would mix its ids, functions and
// packages with those of the open one. Names that only a macro or a variable completes stay unknown.
struct StoryFiles {
    FileList imports;               // and scene files: they name further files
    FileList resources;             // pictures, sounds and the like
    std::set<std::string> written;  // what the story makes itself while it plays

    bool scan(const std::string& path);  // false when the file is no XML
};
