#pragma once

#include <cstddef>

// How often the program has asked for memory so far. A steady frame never does.
size_t allocations();
