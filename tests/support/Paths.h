#pragma once

#include <string>

// Folders of this clone. Not for the initialisers of globals.
namespace paths {
extern const std::string tests, sampleBook, build;
}
