/*
 * Puts the first game together from its settings, its view and the cannon's figure, and registers
 * it under "catchingGame". The build goes in a fixed order: the model, the view, the shot plan,
 * the tutorial's hook and the opponent, and a failure at one of them makes it return false. During
 * play the shared rules call back into the controller, which turns a shot into a flying item, a
 * cannon animation and a sound.
 */
#include "CatchingGameView.h"
#include "CatchingGames.h"
#include "Draws.h"
#include "GameMoves.h"
#include "HotDogCatchingGameOpponentView.h"
#include "qzLog.h"

namespace CatchingGame {

using namespace arcade;
using namespace stage;

namespace {
// The files that the second game takes from its configuration.
constexpr std::pair<const char*, const char*> fixedResources[] = {
    {"progressBarImage", "miniGames/catching/images/bluePlate.png"},
    {"countToStartThreeImage", "miniGames/catching/images/countToStart3.png"},
    {"countToStartTwoImage", "miniGames/catching/images/countToStart2.png"},
    {"countToStartOneImage", "miniGames/catching/images/countToStart1.png"},
    {"countToStartThreeSound", "miniGames/catching/sounds/countdown_3.mp3"},
    {"countToStartTwoSound", "miniGames/catching/sounds/countdown_2.mp3"},
    {"countToStartOneSound", "miniGames/catching/sounds/countdown_1.mp3"},
    {"timerAlarmOn", "miniGames/catching/images/timer_alarm.png"},
    {"alarmSound", "miniGames/eating/sounds/clock_1_sec.mp3"},
    {"progressBarParticlesBomb", "miniGames/catching/particles/starsFlyingRed.plist"},
    {"progressBarParticlesItem", "miniGames/catching/particles/starsFlyingBlue.plist"},
    {"winningScoreSound", "miniGames/catching/sounds/fill_up_bar.mp3"},
    {"loosingScoreSound", "miniGames/catching/sounds/lossing_score_bar.mp3"},
    {"tutorialFireworks1", "miniGames/catching/particles/FW_Blue.plist"},
    {"tutorialFireworks2", "miniGames/catching/particles/FW_Green.plist"},
    {"fireworksSound", "miniGames/catching/sounds/fireworks1.mp3"},
    {"tutorialEndSound", "miniGames/eating/sounds/winning_contest_ohh_yeah.mp3"},
    {"startNarrationPrefix", "miniGames/catching/sounds/catching_narration_start_"},
    {"successNarrationPrefix", "miniGames/catching/sounds/catching_narration_success_"},
    {"narrationSuffix", ".mp3"}};
}  // namespace

// Adds to the shared settings what only this game needs: one opponent with its scene file, its
// pictures and an optional place.
struct CatchingGameModel : catching::Model {
    std::string opponentSceneFile;
    Texts opponentResources;
    std::optional<Point> opponentPosition;  // both in percent of the page's width

    bool load(const ExternalLayerConfig& config) {
        const Dictionary* root = readSettings("miniGames/catching/catchingGameConfiguration.plist");
        // A missing settings file skips the shared load and ends in the same refusal as a missing
        // level.
        const Dictionary* own = root ? Model::load(*root, config) : nullptr;
        if (!own) return false;
        // insert leaves a key that is already present as it is, so a value from the shared load
        // wins over the fixed one. The assignment below does replace it.
        resources.insert(std::begin(fixedResources), std::end(fixedResources));
        resources["cannonShotPlist"] = root->stringForKey("cannonShotPlist");
        opponentSceneFile = catching::firstFileOf(*root, "opponentsZvbiFiles");

        // Only the first position counts. With none, the opponent stays where its scene file puts
        // it.
        if (const auto places = dictionariesOf(own->arrayForKey("opponentPositions")); !places.empty())
            opponentPosition = {float(places[0]->intForKey("x")), float(places[0]->intForKey("y"))};
        const auto opponents = dictionariesOf(root->arrayForKey("opponents"));
        const size_t chosen = size_t(own->intForKey("opponentToUse"));
        // A negative number turns into a huge one in the cast to size_t, so this single check
        // refuses it too.
        if (chosen >= opponents.size()) return refuse("opponentToUse names none of its opponents");
        opponentResources = textTableIn(*opponents[chosen], "resources");
        return true;
    }
};

class CatchingGameViewController : public catching::Rules {
    const catching::Model& model() const override { return m_model; }

    bool build(const ExternalLayerConfig& config) override {
        qzPrint("CatchingGameViewController::init");
        // Everything after this reads the model: the shot plan needs its ranges and level time,
        // and the trial reading of items needs its scene files.
        if (!m_model.load(config)) return false;
        m_view = readView<CatchingGameView>("miniGames/catching/catchingGame.zvbi", "CatchingGameView");
        if (!prepare(m_view.get())) return false;
        // Calls shoot directly instead of createShot, so the practice ball isn't taken from the
        // planned balls and no further shot follows it. It relies on m_opponent, which is set at
        // the end of the build.
        m_view->startTutorial = [this] {
            qzPrint("CatchingGameViewController:: start tutorial");
            shoot(false);
        };
        return addOpponentView();
    }

    bool addOpponentView() {
        m_opponent = readScene<HotDogCatchingGameOpponentView>(m_model.opponentSceneFile,
                                                               "HotDogCatchingGameOpponentView");
        if (!m_opponent) return false;
        // The pictures come first, because startAnimations works on the eyes that setResources
        // creates.
        m_opponent->setResources(m_model.opponentResources);
        m_opponent->startAnimations();
        std::optional<Point> place = m_model.opponentPosition;
        // Both values go through the x direction, which makes y a share of the width as well: on a
        // page 1000 points wide, {20, 10} becomes 200 and 100.
        if (place) place = {m_view->pagePoint({place->x, 0}).x, m_view->pagePoint({place->y, 0}).x};
        m_view->addOpponent(m_opponent->getRootNode(), place);
        return true;
    }

    std::vector<float> shootingTimes(int gaps) const override {
        // The whole level time is divided among the gaps, including the one after the last shot.
        return drawShares(float(m_model.levelTime), gaps, m_model.shootingVariance);
    }

    void shoot(bool isBomb) override {
        // The flight starts at the cannon's mouth, passed in world coordinates because the
        // opponent and the item hang under different parents.
        m_view->createFlyingItem(isBomb, m_opponent->getCannonPosition());
        m_opponent->addShotAnimation(m_model.resource("cannonShotPlist"));
        scope.playEffect("miniGames/catching/sounds/canon_shot.mp3");
    }

    void pauseOpponents() override { m_opponent->pauseGame(); }

    CatchingGameModel m_model;
    Weak<CatchingGameView> m_view;
    // Held here because only the opponent's root node is handed to the view, while the object
    // itself is needed for later shots and for the pause.
    Ptr<HotDogCatchingGameOpponentView> m_opponent;
};

}  // namespace CatchingGame

void registerCatchingGame() {
    arcade::registerGame<CatchingGame::CatchingGameViewController>("catchingGame",
                                                                   arcade::levelNames("catchingGame"));
}
