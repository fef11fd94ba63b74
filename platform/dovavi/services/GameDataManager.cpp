/*
 * Keeps the scores and announces their changes. Adding goes through set(), so both ways post the
 * notification, even when the number stays the same.
 */
#include "GameDataManager.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "Journal.h"
#include "NotificationCenter.h"

namespace WUX {

void Score::set(int value) {
    m_value = value;
    // Holds the score until the post is over, should an observer drop the last other reference.
    const stage::Ptr<Score> alive = this;
    NotificationCenter::sharedNotificationCenter().post("ScoreChanged", NotificationData::create(this));
}

// Summed in 64 bits: 2147483647 plus 1 stays 2147483647 instead of overflowing.
void Score::add(int value) {
    using Limits = std::numeric_limits<int>;
    set(static_cast<int>(std::clamp<int64_t>(int64_t{m_value} + value, Limits::min(), Limits::max())));
}

Score& Scores::score(const std::string& name) {
    // Asking for an unknown name also makes its score, at 0.
    auto& score = m_scores[name];
    if (!score) score = stage::make<Score>(name);
    return *score;
}

GameDataManager& GameDataManager::sharedGameDataManager() {
    static GameDataManager manager;
    return manager;
}

void GameDataManager::loadConfiguration(const qzhubkit::QZDictionary* settings) {
    stage::Journal::add("game data", "settings", {{"count", settings ? settings->count() : 0}});
}

void GameDataManager::updateAllTimedMissions() { stage::Journal::add("game data", "missions updated"); }

}  // namespace WUX
