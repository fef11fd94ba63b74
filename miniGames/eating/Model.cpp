/*
 * Reads one level from the configuration and draws the opponent's pace for it. load finds the
 * level's row, copies the settings, shares the level's time out among the opponent's items and
 * finally checks the item types. The weights must be read before loadItemTypes, whose loop runs
 * over them. A missing level or an unusable item type ends in null.
 */
#include "Model.h"

#include <algorithm>
#include <climits>
#include <sstream>

#include "Alerts.h"
#include "Draws.h"
#include "Random.h"
#include "qzLog.h"

namespace eating {

using namespace arcade;

namespace {
// Bounds the list of times, however many items the configuration asks for.
constexpr int mostOpponentItems = 10'000;

void expectKey(const Dictionary& from, const std::string& key) {
    if (!from.doesKeyExist(key)) WUX::qz_alert_user("eatingContests plist", key + " key is missing !\n");
}

std::vector<int> stringToVector(const std::string& text) {
    std::vector<int> numbers;
    std::istringstream stream(text);
    stream.imbue(std::locale::classic());  // elsewhere a comma may stand within a number
    // Stops at the first thing that is not a number: "90,10" gives 90 and 10, but "90,x,10" gives
    // only 90. An empty text gives an empty list.
    for (int number; stream >> number;) {
        numbers.push_back(number);
        if (stream.peek() == ',') stream.ignore();
    }
    return numbers;
}
}  // namespace

std::string expectText(const Dictionary& from, const std::string& key, const std::string& fallback) {
    expectKey(from, key);
    return from.stringForKey(key, fallback);
}

// A missing key raises an alert but does not stop the load: without "timeForLevel" the level goes
// on with 999.
int expectNumber(const Dictionary& from, const std::string& key, int fallback) {
    expectKey(from, key);
    return from.intForKey(key, fallback);
}

int drawFrom(int low, int high) {
    // Taken in long long, since the distance between two ints may not fit an int. Bounds 3 and 7
    // give 3 to 6, bounds 7 and 3 give 7 to 10, and equal bounds give that number.
    const long long span = std::llabs(static_cast<long long>(high) - low);
    return span ? int(std::min<long long>(low + stage::Random::next() % span, INT_MAX)) : low;
}

const Dictionary* Model::load(const Dictionary& root, const ExternalLayerConfig& config) {
    expectKey(root, "levels");
    const Dictionary* row = findLevel(root.objectForKey("levels"), config, level);
    if (!row) return nullptr;
    qzPrint("EatingContestViewController::level num %d", level.number - 1);
    progressBarPlayer = root.stringForKey("progressBarPlayer");
    progressBarOpponent = root.stringForKey("progressBarOpponent");
    playerBiteSound = expectText(root, "playerBiteSound");
    winLevelSound = expectText(root, "winLevelSound");
    loseLevelSound = expectText(root, "loseLevelSound");
    particlesConfig = expectText(root, "particlesConfig");
    usesStarSystem = root.boolForKey("usesStarSystem");

    timeForLevel = std::max(expectNumber(*row, "timeForLevel", 999), 0);
    const int fewest = expectNumber(*row, "minNumOfItemsForOpponent", 100);
    const int count = drawFrom(fewest, expectNumber(*row, "maxNumOfItemsForOpponent", 100));
    itemTypeWeights = stringToVector(expectText(*row, "itemTypeProbabilty", "90,10"));
    opponentBiteSound = expectText(*row, "opponentBiteSound");
    progressBarMaxItems = expectNumber(*row, "progressBarMaxItems", 10);
    numOfItemsForTwoStars = row->intForKey("numOfItemsTwoStars");
    numOfItemsForThreeStars = row->intForKey("numOfItemsThreeStars");
    progressBarOpponentIcon = expectText(*row, "progressBarOpponentIcon");

    // The opponent is through a second before the end, and too slow for one more.
    m_opponentTimes = drawShares(float(timeForLevel - 1), std::min(count, mostOpponentItems), 50);
    // This last entry also keeps the list from being empty, which getTimeForOpponentActionOnItem
    // relies on.
    m_opponentTimes.push_back(10);
    return loadItemTypes(root) ? row : nullptr;
}

bool Model::loadItemTypes(const Dictionary& root) {
    const std::vector<int> bites = stringToVector(root.stringForKey("bitesPerItemType"));
    const stage::PropertyArray* images = root.arrayForKey("itemsImages");
    // Type 0 is loaded even without weights, because it is the type each eater starts with.
    for (size_t i = 0; i == 0 || i < itemTypeWeights.size(); ++i) {
        itemTypes.push_back(
            {i < bites.size() ? bites[i] : 0, textsOf(images ? images->objectAtIndex(i) : nullptr)});
        // Only types that can come up must be complete. With weights 90,0,10, types 0 and 2 need
        // bites and pictures, while type 1 may lack them.
        if ((i == 0 || itemTypeWeights[i] > 0) && (itemTypes[i].bites < 1 || itemTypes[i].images.empty()))
            return refuse("the item type " + std::to_string(i) + " has no bites or no pictures");
    }
    return true;
}

float Model::getTimeForOpponentActionOnItem(int index) const {
    // With three shares the list has four entries, so index 3 and all later ones give the closing
    // 10.
    return m_opponentTimes[std::min(size_t(index), m_opponentTimes.size() - 1)];
}

}  // namespace eating
