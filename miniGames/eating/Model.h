#pragma once

#include "GameSettings.h"

namespace eating {

struct ItemType {
    int bites = 0;
    std::vector<std::string> images;  // the whole item first
    const std::string& image(int stage) const { return images[std::min(size_t(stage), images.size() - 1)]; }
};

// One level of either contest.
struct Model {
    // The level's own dictionary, for the keys of one contest. Null, after `refuse`, when there is no game.
    const arcade::Dictionary* load(const arcade::Dictionary& root, const ExternalLayerConfig& config);
    std::string resource(const std::string& name) const { return arcade::textFor(resources, name); }
    float getTimeForOpponentActionOnItem(int index) const;

    arcade::Level level;
    int timeForLevel = 0, progressBarMaxItems = 0, numOfItemsForTwoStars = 0, numOfItemsForThreeStars = 0;
    bool usesStarSystem = false;
    std::vector<int> itemTypeWeights;
    std::vector<ItemType> itemTypes;  // the first, and each with a weight, has bites and images
    std::string playerBiteSound, opponentBiteSound, winLevelSound, loseLevelSound, particlesConfig;
    std::string progressBarPlayer, progressBarOpponent, progressBarOpponentIcon;
    arcade::Texts resources;  // by the names that "gameResources" uses

private:
    bool loadItemTypes(const arcade::Dictionary& root);

    std::vector<float> m_opponentTimes;
};

// For keys that an author is told about when they are missing.
std::string expectText(const arcade::Dictionary& from, const std::string& key,
                       const std::string& fallback = "WrongValueAtPlist.png");
int expectNumber(const arcade::Dictionary& from, const std::string& key, int fallback);

// From `low` on, among as many numbers as the bounds lie apart, whichever is the greater.
int drawFrom(int low, int high);

}  // namespace eating
