/*
 * Reads the settings of one level into plain values, with defaults for what they leave out. load
 * finds the level's row, joins each event in it with the item of the same name, reads the belts,
 * and then makes the models for the progress bars and the clock. Items on the belts keep
 * references into the items map, so its entries must stay in place while a game runs.
 */
#include "WrappingGameModel.h"

#include <algorithm>

namespace WrappingGame {

using namespace arcade;
using namespace Qz2dCommon;

namespace {
ItemData::Effect getEffectType(const std::string& name) {
    // The order has to match ItemData::Effect, because the place in this list is cast to it:
    // "changeSpeed" is at 2 and gives Effect(2). A name that is not found counts as points.
    constexpr std::array names{"points", "clearItems", "changeSpeed", "addTime", "reverseBelts"};
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? ItemData::points : ItemData::Effect(found - names.begin());
}

// Looks, sounds and the number of taps come from the item's kind, while the belts and the strength
// of the effect come from the level's event. One kind can so act differently from level to level.
ItemData readItem(const Dictionary& kind, const Dictionary& event) {
    const Dictionary& params = dictionaryIn(event, "params");
    std::vector<int> belts;
    for (const std::string& index : textsOf(event.objectForKey("beltIndices")))
        belts.push_back(wholeNumber(index));
    return {.effect = getEffectType(kind.stringForKey("effectType")),
            .isDynamic = kind.stringForKey("type") == "dynamic",
            .numOfTaps = kind.intForKey("numOfTaps", 1),
            .zvbiPath = kind.stringForKey("zvbiPath"),
            .explosionZvbiPath = kind.stringForKey("explosionZvbiPath"),
            .creationSound = kind.stringForKey("creationSound"),
            .destructionSound = kind.stringForKey("destructionSound"),
            .tapImages = textsOf(kind.objectForKey("tapImages")),
            .tapSounds = textsOf(kind.objectForKey("tapSounds")),
            .tapParticles = textsOf(kind.objectForKey("tapParticles")),
            .beltIndices = belts,
            .amount = params.intForKey("amount"),
            .multiplier = params.floatForKey("multiplier", 1),
            .length = params.floatForKey("length")};
}

BeltData readBelt(const Dictionary& belt) {
    const auto point = [&](const char* key) {
        const Dictionary& percent = dictionaryIn(belt, key);
        return stage::Point{percent.floatForKey("x"), percent.floatForKey("y")};
    };
    // The values are matched to the fields of BeltData by position. Speed and maxOffset are both
    // floats, so swapping them would still compile.
    return {point("startPosition"),         point("endPosition"),
            belt.floatForKey("speed", 10),  belt.floatForKey("maxOffset"),
            belt.stringForKey("imagePath"), belt.boolForKey("itemAlignedOnBelt", true)};
}
}  // namespace

bool WrappingGameModel::load(const ExternalLayerConfig& config) {
    const Dictionary* root = readSettings(textFor(config.parameters, "gameConfiguration"));
    const Dictionary* row = root ? findLevel(root->objectForKey("levels"), config, level, "level") : nullptr;
    if (!row) return false;
    resources = textTableIn(*root, "resources");
    tutorialItemName = root->stringForKey("tutorialItemName", "increasePoints");
    usesStarSystem = root->boolForKey("usesStarSystem");
    gameName = root->stringForKey("gameName", "WrappingGame");

    const int goal = row->intForKey("levelGoalOneStar", 10);
    // Missing goals fall back to the one for one star: a row with only levelGoalOneStar 20 gives
    // 20, 20, 20. The goal for three stars is read from "levelGoal".
    goals = {goal, row->intForKey("levelGoalTwoStars", goal), row->intForKey("levelGoal", goal)};
    levelTime = row->intForKey("levelTime", 60);
    mainZvbi = row->stringForKey("mainZvbi", "wrappingGame.zvbi");
    const Dictionary& events = dictionaryIn(*row, "gameEvents");
    for (const auto& [name, event] : events) {
        // The entry is stored under the event's name, since the controller looks it up by that
        // name when the clock reports the event.
        const ItemData& item = items[name] =
            readItem(dictionaryIn(dictionaryIn(*root, "items"), name), dictionaryIn(events, name));
        // Item::enter names tapImages[0] in its log line when a still item gets no look, so the
        // list must not be empty.
        if (item.numOfTaps < 1 || (!item.isDynamic && item.tapImages.empty()))
            return refuse("the item \"" + name + "\" has no taps or no pictures");
    }
    for (const Dictionary* belt : dictionariesOf(row->objectForKey("belts")))
        belts.push_back(readBelt(*belt));

    if ((mainProgressModel = ProgressViewModel::create(root->dictionaryForKey("mainProgressView")))) {
        // The bar is full at the goal for three stars, which is also the score that ends the
        // level.
        mainProgressModel->setTotal(float(goals[2]));
        for (int star = 1; star <= 3; ++star)
            mainProgressModel->setAchievementGoal(star, float(goals[size_t(star - 1)]));
    }
    if ((timerProgressModel = ProgressViewModel::create(root->dictionaryForKey("timerProgressView"))))
        timerProgressModel->setTotal(float(levelTime));
    gameClockModel = GameClockModel::create(row);
    // The clock and the timer bar both take levelTime, so they start from the same number.
    gameClockModel->setDuration(levelTime);
    return true;
}

}  // namespace WrappingGame
