#pragma once

#include <string>

// A sound effect that was started on an object, so that later actions reach it.
struct soundItem {
    unsigned id;  // of the sound engine
    std::string file;
    bool stopDuringTransition;
};
