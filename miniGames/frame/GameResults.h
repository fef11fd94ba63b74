#pragma once

#include <functional>

#include "IExternalLayer.h"

namespace arcade {

using Results = std::vector<std::pair<std::string, std::string>>;

// ("failure", ""), or ("success", "lastLevel" or "notLastLevel") and, with stars, ("numOfStars", "2").
Results levelResults(bool won, bool isLastLevel, int stars = 0, const char* starsKey = "numOfStars");

// The analytics event "QZ_MiniGameActionsQZ__KINDQZ__GAME". The outcome is "Win", "Lose" or "LoseByTime";
// stars, if there are any, follow it.
void logOutcome(const std::string& kind, const std::string& game, const std::string& outcome, int stars,
                int level, bool timed = false);

// 3 or 2 from these counts on, else 1.
inline int starsFor(int count, int forTwo, int forThree) {
    return count >= forThree ? 3 : count >= forTwo ? 2 : 1;
}

// The notification by which a page hears of results, of which there is at least one; "" posts nothing.
using ResultNaming = std::function<std::string(const Results&)>;

// "GAME-success-lastLevel", "GAME-success-notLastLevel", and "GAME-failure" for all but a success.
ResultNaming levelNames(std::string game);
// "GAME-" and the first key; a success goes on with its value and the second pair: "GAME-failure",
// "GAME-success-lastLevel-numOfStars-2".
ResultNaming namesWithStars(std::string game);

// The callback that a game has unless a script takes its place.
class ResultCallback : public IExternalLayerCallback {
public:
    explicit ResultCallback(ResultNaming naming) : m_naming(std::move(naming)) {}
    void notify(const Results& results, IExternalLayer*) override;

private:
    ResultNaming m_naming;
};

}  // namespace arcade
