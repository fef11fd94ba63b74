#pragma once

#include <string>

#include "QzScenes.h"

// The scenes of a book and all that is in them, one record a line. A layer that several scenes share is shown
// in the first one.
std::string treeOf(const QzScenes& book);
