#pragma once

#include <array>

#include "GameClock.h"
#include "GameSettings.h"
#include "ProgressView.h"

namespace WrappingGame {

struct ItemData {
    enum Effect { points, clearItems, changeSpeed, addTime, reverseBelts } effect = points;
    bool isDynamic = false;  // its looks are nodes of a scene file instead of pictures
    int numOfTaps = 1;
    std::string zvbiPath, explosionZvbiPath, creationSound, destructionSound;
    std::vector<std::string> tapImages, tapSounds, tapParticles;
    std::vector<int> beltIndices;  // none: any belt
    int amount = 0;
    float multiplier = 1, length = 0;
};

// In percent of the game's own page until the view makes its belts, then in points.
struct BeltData {
    stage::Point start, end;
    float speed, maxOffset;
    std::string imagePath;
    bool itemAlignedOnBelt;
};

struct WrappingGameModel {
    bool load(const ExternalLayerConfig& config);  // false, after `refuse`, when there is no game

    arcade::Texts resources;
    std::string tutorialItemName, gameName, mainZvbi;
    bool usesStarSystem = false;
    arcade::Level level;
    int levelTime = 0;
    std::array<int, 3> goals{};             // for one, two and three stars
    std::map<std::string, ItemData> items;  // by the names of the clock's events
    std::vector<BeltData> belts;
    stage::Ptr<Qz2dCommon::ProgressViewModel> mainProgressModel, timerProgressModel;  // may be null
    stage::Ptr<Qz2dCommon::GameClockModel> gameClockModel;
};

}  // namespace WrappingGame
