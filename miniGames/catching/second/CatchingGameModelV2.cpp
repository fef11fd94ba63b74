/*
 * Loads the second game's settings and plans its shots in bursts with quiet times between them.
 * Opponent kinds are listed once for the whole game, and the level's own entries refer to them by
 * index. The shot times are first drawn as if only active time existed, then the quiet times are
 * worked in.
 */
#include "CatchingGameModelV2.h"

#include <algorithm>

#include "Draws.h"
#include "GameHelpers.h"

namespace CatchingGameV2 {

using namespace arcade;

bool CatchingGameModel::load(const ExternalLayerConfig& config) {
    const Dictionary* root = readSettings(textFor(config.parameters, "gameConfiguration"));
    const Dictionary* own = root ? Model::load(*root, config) : nullptr;
    if (!own) return false;
    // Replaces the whole table, so whatever the shared load put into it is gone.
    resources = textTableIn(*root, "Resources");
    fadeAfterSuccess = root->boolForKey("fadeAfterSuccess");
    scalePlayerHitAnimation = root->boolForKey("scalePlayerHitAnimation");
    const auto seconds = [&](const char* key, int fallback) {
        // Negative lengths become 0. Without settings, activity lasts the whole level and quiet
        // time is 0.
        return std::max(own->floatForKey(key, float(fallback)), 0.f);
    };
    activityLength = {seconds("minActivityLength", levelTime), seconds("maxActivityLength", levelTime)};
    quietLength = {seconds("minQuietLength", 0), seconds("maxQuietLength", 0)};

    for (const Dictionary* kind : dictionariesOf(root->arrayForKey("opponents")))
        opponents.push_back({kind->stringForKey("zvbiFilePath"), textTableIn(*kind, "resources")});
    for (const Dictionary* entry : dictionariesOf(own->arrayForKey("opponents"))) {
        // The index refers to the list filled just above, so the kinds have to be read before the
        // level's entries.
        levelOpponents.push_back(
            {size_t(entry->intForKey("opponentIndex")),
             {entry->floatForKey("scaleX"), entry->floatForKey("scaleY")},
             {float(entry->intForKey("xPosition")), float(entry->intForKey("yPosition"))}});
        if (levelOpponents.back().opponentIndex >= opponents.size())
            return refuse("an opponentIndex names none of its opponents");
    }
    return !levelOpponents.empty() || refuse("its level has no opponents");
}

std::vector<float> CatchingGameModel::drawShootingTimes(int gaps) const {
    constexpr float noTime = 0.01f;
    // With lengths this near zero the loop below would hardly advance, or never end at all, so the
    // shots are spread over the plain level time.
    if (std::max({activityLength.min, activityLength.max, quietLength.min, quietLength.max}) < noTime)
        return drawShares(float(levelTime), gaps, shootingVariance);

    struct Period {
        float active, quiet;
    };
    std::vector<Period> periods;
    float activeTotal = 0;
    // Periods are added until they come within half a second of the level time: for 30 seconds,
    // until the total is at least 29.5.
    for (double total = 0; total < levelTime - 0.5; total += periods.back().active + periods.back().quiet) {
        periods.push_back({getRandomFloatInRange(activityLength.min, activityLength.max),
                           getRandomFloatInRange(quietLength.min, quietLength.max)});
        activeTotal += periods.back().active;
    }
    std::vector<float> times = drawShares(activeTotal, gaps, shootingVariance);
    auto period = periods.begin();
    float active = 0;
    for (float& gap : times) {
        active += gap;
        if (period == periods.end() || active <= period->active) continue;
        // A gap that runs past the active time is stretched by that period's quiet time, and the
        // excess counts towards the next period. With periods of 4 active and 3 quiet seconds,
        // gaps of 3, 2 and 3 become 3, 5 and 3: the second reaches 5, passes 4 and carries 1 over.
        // One gap takes in at most one quiet time.
        gap += period->quiet;
        active -= period++->active;
    }
    return times;
}

}  // namespace CatchingGameV2
