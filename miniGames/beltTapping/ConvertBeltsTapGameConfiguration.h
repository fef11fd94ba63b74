#pragma once

#include <array>

#include "GameSettings.h"
#include "Values.h"

namespace beltTapping {

// An entry of the table "resources".
struct ResourcesConfig {
    bool exists = false;
    std::string resource;   // mostly a file; without the entry, a text that says so
    stage::Point position;  // in points
};

struct ConvertBeltsTapGameConfiguration {
    bool init(const ExternalLayerConfig& config);  // false, after `refuse`, when there is no game

    ResourcesConfig getResourceConfig(const std::string& name) const;
    std::string booster(const std::string& name) const { return arcade::textFor(m_boosterResources, name); }
    const arcade::Dictionary& starsConfig() const {
        return arcade::dictionaryIn(*m_root, "ProgressBarStarsConfig");
    }

    // What comes next: up to five taps, or one of these.
    enum Kind { freezeTime = 6, doublePoints, bomb };
    int drawKind() const;
    // The pictures of a thing that takes so many taps. Empty, after a log line, when there is no such thing.
    std::vector<std::string> drawTapImages(int taps);

    int level = 1;
    std::string gameName;
    bool usesStarSystem = false, showDebugInfo = false, hasIce = false;
    std::array<int, 3> starCounts{};  // the first wins; the last ends the level
    int timer = 0, twoImagesProbability = 0, numOfTapsForMultiPoints = 0, multiPointsItemValue = 0;
    int secondBeltActive = 0;  // −1: there is none; 1: it carries things too
    std::array<bool, 2> beltReversed{};
    float speed = 0;  // seconds in which a belt crosses the window
    float freezeTimerDuration = 0;

private:
    void readLevel(const arcade::Dictionary& row);

    stage::Ptr<arcade::Dictionary> m_root;
    arcade::Texts m_boosterResources;
    std::array<int, bomb> m_weights{};  // of the kinds, from 1
    std::map<int, std::vector<std::vector<std::string>>> m_imagesByTaps;
};

}  // namespace beltTapping
