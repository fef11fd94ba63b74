#pragma once

#include <string>

#include "QzScenes.h"

// The scenes of a book and all that is in them, one record a line.
std::string treeOf(const QzScenes& book);
