#pragma once

#include "Model.h"

namespace CatchingGameV2 {

struct OpponentData {
    std::string zvbiFilePath;
    arcade::Texts resources;
};

struct OpponentLevelData {
    size_t opponentIndex = 0;      // its kind
    stage::Point scale, position;  // the latter in percent of the game's own page
};

struct CatchingGameModel : catching::Model {
    bool load(const ExternalLayerConfig& config);
    // The gaps share the active periods; each quiet period lengthens the gap in which the active one ends.
    std::vector<float> drawShootingTimes(int gaps) const;

    bool fadeAfterSuccess = false, scalePlayerHitAnimation = false;
    std::vector<OpponentData> opponents;
    std::vector<OpponentLevelData> levelOpponents;  // at least one
    Range<float> activityLength, quietLength;
};

}  // namespace CatchingGameV2
