/*
 * Puts an outcome into pairs of key and value, and posts the notification that stands for them.
 * The naming functions rely on the order that `levelResults` keeps: the outcome first, the stars
 * second. A game's naming is chosen at its registration, and `ResultCallback` applies it to each
 * report.
 */
#include "GameResults.h"

#include "Analytics.h"
#include "NotificationCenter.h"

namespace arcade {

Results levelResults(bool won, bool isLastLevel, int stars, const char* starsKey) {
    if (!won) return {{"failure", ""}};
    Results results{{"success", isLastLevel ? "lastLevel" : "notLastLevel"}};
    if (stars) results.emplace_back(starsKey, std::to_string(stars));
    return results;
}

void logOutcome(const std::string& kind, const std::string& game, const std::string& outcome, int stars,
                int level, bool timed) {
    // "Win" with 2 stars becomes "QZ_Win2"; with 0 stars it stays "QZ_Win".
    WUX::Analytics::logEvent(timed, "QZ_MiniGameActionsQZ__" + kind + "QZ__" + game,
                             {{"QZ_Parameter", "QZ_" + outcome + (stars ? std::to_string(stars) : "")},
                              {"QZ_Level", std::to_string(level)}});
}

ResultNaming levelNames(std::string game) {
    return [game = std::move(game)](const Results& results) -> std::string {
        const auto& [key, value] = results[0];
        if (key != "success") return game + "-failure";
        // A success with another value is named "", which `notify` doesn't post.
        return value == "lastLevel" || value == "notLastLevel" ? game + "-success-" + value : "";
    };
}

ResultNaming namesWithStars(std::string game) {
    return [game = std::move(game)](const Results& results) {
        std::string name = game + "-" + results[0].first;
        if (results[0].first != "success") return name;
        name += "-" + results[0].second;
        return results.size() < 2 ? name : name + "-" + results[1].first + "-" + results[1].second;
    };
}

void ResultCallback::notify(const Results& results, IExternalLayer*) {
    // Both namings read `results[0]` unchecked, so empty results have to be caught here.
    const std::string name = results.empty() ? "" : m_naming(results);
    if (!name.empty()) WUX::NotificationCenter::sharedNotificationCenter().post(name);
}

}  // namespace arcade
