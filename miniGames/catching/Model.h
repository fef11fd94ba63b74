#pragma once

#include "GameSettings.h"
#include "Values.h"

// What both catching games share.
namespace catching {

struct Model {
    // The level's own settings, for what only one game reads; null when there is no game.
    const stage::Dictionary* load(const stage::Dictionary& root, const ExternalLayerConfig& config);
    std::string resource(const std::string& key) const { return arcade::textFor(resources, key); }

    template <class T>
    struct Range {
        T min = 0, max = 0;
    };
    arcade::Texts resources;  // pictures, sounds and particle files, by their roles
    std::string ballSceneFile, bombSceneFile;
    float ballStartScale = 0, ballEndScale = 0;

    arcade::Level level;
    int levelTime = 0, levelGoal = 0, shootingVariance = 0;
    Range<int> ballsToShoot, bombsToShoot;
    Range<float> flightSeconds;
    int jumpHeight = 0;                      // in points
    int targetOriginX = 0, targetWidth = 0;  // in percent of the game's own page
    stage::Rect ballAfterSuccessTargetArea;  // likewise
};

std::string firstFileOf(const stage::Dictionary& root, const char* list);  // the others are never used

}  // namespace catching
