/*
 * Turns the layer's configuration file into the values that the belt game plays by, and draws at
 * random what comes next. init picks the level, reads its row of the level table through readLevel
 * and sorts the picture lists by the number of taps they stand for. It must have succeeded before
 * anything else is called, as the lookups go through m_root. drawKind and drawTapImages then work
 * on the tables it has filled.
 */
#include "ConvertBeltsTapGameConfiguration.h"

#include <algorithm>
#include <numeric>

#include "Draws.h"
#include "GameHelpers.h"
#include "Journal.h"
#include "Random.h"

namespace beltTapping {

using namespace arcade;
using namespace stage;

bool ConvertBeltsTapGameConfiguration::init(const ExternalLayerConfig& config) {
    m_root = config.dictionary;
    if (!m_root) return refuse("its layer has no configuration file");
    if (config.parameters.contains("level")) level = wholeNumber(config.parameters.at("level"));
    const Dictionary& debug = dictionaryIn(*m_root, "debug");
    // A start level other than 0 in the "debug" table wins over the layer's parameter.
    if (const int start = debug.intForKey("startLevel")) level = start;
    showDebugInfo = debug.intForKey("showDebugInfo") != 0;
    gameName = m_root->stringForKey("gameName", "WrappingGame");
    usesStarSystem = m_root->boolForKey("usesStarSystem");
    numOfTapsForMultiPoints = m_root->intForKey("numOfTapsForMultiPoints", 1);
    m_boosterResources = textTableIn(*m_root, "boosterObjectsResources");

    const Dictionary* table = m_root->dictionaryForKey("tapGameConfigTable");
    if (!table) return refuse("game - ::parseGameConfigTable table is NULL");
    const Dictionary* row = table->dictionaryForKey("level" + std::to_string(level));
    if (!row) return refuse("game - ::parseGameConfigTable level is NULL");
    readLevel(*row);

    const PropertyArray* tapObjects = m_root->arrayForKey("tapObjects");
    if (!tapObjects) return refuse("its configuration has no list \"tapObjects\"");
    for (const auto& object : *tapObjects) {
        const std::vector<std::string> images = textsOf(object.get());
        // A thing shows one picture before the first tap and one after each, so a list of three
        // pictures belongs to two taps.
        m_imagesByTaps[int(images.size()) - 1].push_back(images);
    }
    return true;
}

void ConvertBeltsTapGameConfiguration::readLevel(const Dictionary& row) {
    // In the order of the kinds: the entry at index i is the weight of kind i + 1. A row without
    // "tap1" gives it the weight 1, and the others default to 0.
    const char* kinds[] = {"tap1", "tap2", "tap3", "tap4", "tap5", "freezeTime", "doublePoints", "bomb"};
    for (size_t i = 0; i < m_weights.size(); ++i) m_weights[i] = row.intForKey(kinds[i], i == 0);
    hasIce = m_weights[freezeTime - 1] > 0;
    speed = row.floatForKey("speed", 1);
    // The upper limit keeps 3 * items within an int. With stars, 10 items make the default counts
    // 10, 20 and 30; without, all three are 10, so the first win ends the level.
    const int items = std::clamp(row.intForKey("numberOfItems", 10), 0, 1'000'000);
    starCounts = {items, items, items};
    if (usesStarSystem)
        starCounts = {items, row.intForKey("numberOfItemsForTwoStars", 2 * items),
                      row.intForKey("numberOfItemsForThreeStars", 3 * items)};
    timer = row.intForKey("timer", 10);
    twoImagesProbability = row.intForKey("twoImagesProbability");
    secondBeltActive = row.intForKey("secondBeltActive", -1);
    beltReversed = {row.boolForKey("firstBeltReversed"), row.boolForKey("secondBeltReversed")};
    freezeTimerDuration = row.floatForKey("freezeTimerDuration", 5);
    multiPointsItemValue = row.intForKey("multiPointsItemValue", 2);
}

ResourcesConfig ConvertBeltsTapGameConfiguration::getResourceConfig(const std::string& name) const {
    const Dictionary* entry = dictionaryIn(*m_root, "resources").dictionaryForKey(name);
    // The message takes the place of the file name, so callers that don't look at `exists` will
    // search for a file of that name.
    if (!entry) return {false, "can't find " + name + " in resources table", {}};
    return {true, entry->stringForKey("resource"),
            percentageToLocation({entry->floatForKey("positionX", 50), entry->floatForKey("positionY", 50)})};
}

int ConvertBeltsTapGameConfiguration::drawKind() const {
    // Summed as long long, so that large weights can't overflow. A wrong sum is reported, but
    // something is drawn all the same.
    if (std::accumulate(m_weights.begin(), m_weights.end(), 0LL) != 100)
        messageBox("Count to 100 !!!",
                   "the sum of 'tap1', 'tap2', 'tap3', 'tap4', 'tap5' and 'bomb' must be 100");
    // From an index to a kind: 0 is one tap, 5 is freezeTime. A negative result falls back to one
    // tap.
    return std::max(drawWeighted(m_weights), 0) + 1;
}

std::vector<std::string> ConvertBeltsTapGameConfiguration::drawTapImages(int taps) {
    // A missing number of taps gets an empty entry here, so that it is logged once and not at each
    // draw.
    const auto [entry, isNew] = m_imagesByTaps.try_emplace(taps);
    if (isNew) log(6, "QZ", "\"tapObjects\" has no list of %d pictures", taps + 1);
    const auto& lists = entry->second;
    return lists.empty() ? std::vector<std::string>{} : lists[size_t(Random::below(int(lists.size())))];
}

}  // namespace beltTapping
