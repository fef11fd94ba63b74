#pragma once

#include <string>
#include <utility>
#include <vector>

#include "ActionInfo.h"
#include "FeatureState.h"
#include "IContentController.h"
#include "Random.h"

namespace stage {
class ParticleSystem;
}

// The base of a game's manager, which is a state of its page: `WUX::pageState<CMemoryGameActionMgr>()`. It
// times its steps with `scope.after`, and needs no code for what only its scope holds when the page goes.
class MiscCallBacks : public WUX::FeatureState {
public:
    static IContentController& book();
    static QzScene& scene();  // of the open page
    static QzLayer* layer(const std::string& name);

    // --- Sounds, which end with the page. "" is none; a missing file is logged.
    void play(const std::string& file);
    void play(const std::string& file, double delay);
    // One after the other; answers how long that takes.
    float playInTurn(const std::vector<std::string>& files);
    static float lengthOf(const std::string& file);  // 0 for one that is missing

    // --- Chance
    static std::string anyOf(const CBaseStringList& list);  // "" of an empty one
    template <class T>
    static void shuffle(std::vector<T>& items) {
        for (size_t i = 1; i < items.size(); ++i)
            std::swap(items[i], items[size_t(stage::Random::below(int(i + 1)))]);
    }

    // It removes itself when it has ended. Null for "" and for a file that can't be read.
    static stage::Node* addParticles(const std::string& file, const QzObject* of, stage::Node* parent, int z,
                                     stage::Point position);
};

// The record that builders gave to a game's action. One that content names has none: null, and a log line.
void logMissingGame(const QzActionStructBase& data);
template <class Struct>
auto* gameOf(const Struct& data) {
    if (!data.gameStruct) logMissingGame(data);
    return data.gameStruct.get();
}

// One game of a page is open at a time. Unless it leaves them, the words of the page are hidden meanwhile and,
// if the book says so, its music pauses. Music that a page turn finds paused goes on.
namespace OpenGame {
void begin(const MiscCallBacks& game, bool hidesWords = true);  // once, however often it is asked for
bool isOn();
bool is(const MiscCallBacks& game);
void end();  // of whichever it is; the words come back
// In automatic reading the page turns soon after this, a little later for a game that was finished.
bool goOnReading(bool finished = false);
}  // namespace OpenGame
