#pragma once

#include <array>
#include <map>
#include <string>

#include "QzObject.h"

namespace stage {
class RenderTexture;
}

// What the actions of games remember between their runs. It belongs to one page: turning the page forgets it.
struct GamesOnPage {
    static GamesOnPage& current() {
        static GamesOnPage games;
        return games;
    }

    // Stirring and rolling
    int mixingFrame = 1;
    float mixingDuration = 0;
    bool finishedMixing = false;
    stage::Point lastRollingPoint{-1, -1};
    int rollingState = 0;
    bool finishedRolling = false;

    // Where moved objects stood when they were last tested, by the id of their place
    std::map<std::string, stage::Point> lastPlaces;
    stage::Weak<QzObject> objectToDuplicate;
    double nextCopyAt = 0;        // by the clock's monotonic time
    std::array<int, 5> health{};  // of each point: 0 empty, 1 half, 2 full
    bool dressUpItemAdded = false;
    stage::Weak<stage::RenderTexture> canvas;  // that is painted on
};
