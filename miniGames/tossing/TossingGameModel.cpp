/*
 * Turns the layer's configuration and the page's parameters into the plain values that one level
 * is played with. The level's row is found first, because the goals, the tossing numbers, the
 * targets and the tutorial test all depend on it. Without a configuration file or a matching
 * level, load returns false and there is no game.
 */
#include "TossingGameModel.h"

#include <algorithm>

#include "Journal.h"

namespace TossingGame {

using namespace arcade;

namespace {
std::vector<LevelTargetData> readTargets(const Dictionary& root, const Dictionary& level) {
    // Targets in a level name their kind, and the kind supplies the scene file, the sound and the
    // particles. If two kinds share a name, the later one replaces the earlier.
    std::map<std::string, const Dictionary*> kinds;
    for (const Dictionary* kind : dictionariesOf(root.objectForKey("targets")))
        kinds[kind->stringForKey("name")] = kind;
    std::vector<LevelTargetData> targets;
    for (const Dictionary* target : dictionariesOf(level.objectForKey("targets"))) {
        const std::string name = target->stringForKey("name");
        // The lookup adds a null entry for an unknown name, so such a target ends in the log line
        // while the others are still read.
        if (const Dictionary* kind = kinds[name])
            targets.push_back({kind->stringForKey("zvbiFile"),
                               kind->stringForKey("hitSound"),
                               kind->stringForKey("hitParticles"),
                               {target->floatForKey("xPosition"), target->floatForKey("yPosition")},
                               target->floatForKey("scale"),
                               target->floatForKey("delay"),
                               target->intForKey("points")});
        else
            stage::log(6, "QZ", "A target of the unknown kind \"%s\" is left out", name.c_str());
    }
    return targets;
}
}  // namespace

bool TossingGameModel::load(const ExternalLayerConfig& config) {
    const Dictionary* root = config.dictionary;
    if (!root) return refuse("its layer has no configuration file");
    const Dictionary* row = findLevel(root->objectForKey("levels"), config, level, "initLevel", 0);
    if (!row) return false;
    resources = textTableIn(*root, "resources");
    useStarSystem = root->boolForKey("useStarSystem");
    useTossingAnimation = root->boolForKey("useTossingAnimation");
    gameName = root->stringForKey("gameName");

    tossingGameZvbiFile = row->stringForKey("tossingGameZvbiFile");
    tossingItemZvbiFile = row->stringForKey("tossingItemZvbiFile");
    const int goal = row->intForKey("levelGoal");
    // Missing star goals fall back to the level's goal. With a levelGoal of 100 alone, the goals
    // are 100, 100 and 100, and reaching 100 earns three stars at once.
    goals = {goal, row->intForKey("twoStarsGoal", goal), row->intForKey("threeStarsGoal", goal)};
    // The values are matched to the fields of TossingParameters by position. All are floats, so
    // two in the wrong order would still compile.
    tossing = {row->floatForKey("tossingDuration"),
               row->floatForKey("maxImpactHeight"),
               row->floatForKey("minImpactHeight"),
               row->floatForKey("gravity"),
               row->floatForKey("wind"),
               row->floatForKey("maxTossTime"),
               row->floatForKey("leftBoundary"),
               row->floatForKey("rightBoundary", 100),
               row->floatForKey("curve")};
    targets = readTargets(*root, *row);

    const Texts& asked = config.parameters;
    long long items = asked.contains("numberOfItems") ? wholeNumber(asked.at("numberOfItems"))
                                                      : row->intForKey("numberOfItems");
    // Asking for 10 items with 3 extra gives 13, but the tutorial stays at 10. The sum is kept in
    // a long long and clamped before it is narrowed to int, so a total of 0 becomes 1 and a huge
    // one stops at a billion.
    if (!isTutorial()) items += wholeNumber(textFor(asked, "extraNumberOfItems"));
    numberOfItems = int(std::clamp(items, 1LL, 1'000'000'000LL));
    return true;
}

}  // namespace TossingGame
