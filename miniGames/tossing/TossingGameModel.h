#pragma once

#include <array>

#include "GameSettings.h"
#include "Values.h"

namespace TossingGame {

// A target of the level, with what its kind says.
struct LevelTargetData {
    std::string zvbiFile, hitSound, hitParticles;
    stage::Point position;  // in percent of the game's page
    float scale, delay;
    int points;
};

struct TossingParameters {
    float tossingDuration, maxImpactHeight, minImpactHeight, gravity, wind, maxTossTime, leftBoundary,
        rightBoundary, curve;
};

struct TossingGameModel {
    bool load(const ExternalLayerConfig& config);  // false, after `refuse`, when there is no game
    std::string resource(const std::string& name) const { return arcade::textFor(resources, name); }
    int levelNumber() const { return level.number - 1; }
    bool isTutorial() const { return levelNumber() == 0; }

    arcade::Texts resources;
    bool useStarSystem = false, useTossingAnimation = false;
    std::string gameName, tossingGameZvbiFile, tossingItemZvbiFile;
    arcade::Level level;
    std::array<int, 3> goals{};  // for one, two and three stars
    int numberOfItems = 0;       // at least 1
    TossingParameters tossing{};
    std::vector<LevelTargetData> targets;
};

}  // namespace TossingGame
