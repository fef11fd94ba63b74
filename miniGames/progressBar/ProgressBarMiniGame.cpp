/*
 * Moves a needle to and fro between two marks and reports the taps that come while it touches a
 * zone. `build` loads the model first, since that names the scene file, then reads the view and
 * sets the needle going. From then on the view turns touches into calls of the controller, which
 * passes them on as results.
 */
#include "ProgressBarMiniGame.h"

#include <limits>

#include "GameController.h"
#include "GameMoves.h"
#include "qzLog.h"

namespace ProgressBarMiniGame {

using namespace arcade;
using namespace stage;

struct ProgressBarMiniGameModel {
    std::string sceneFileName, easeInEaseOutType;
    float movementDuration = 0, easeFactor = 0;
    int numOfRequiredSuccess = 0;

    // Fails only when the file can't be read. Values out of range raise an alert, and the model is
    // used with them.
    bool loadGameData(const std::string& path) {
        const Dictionary* settings = readSettings(path);
        if (!settings) return false;
        sceneFileName = settings->stringForKey("zvbFileName");
        movementDuration = settings->floatForKey("movementDuration");
        numOfRequiredSuccess = settings->intForKey("numOfRequiredSuccess");
        easeInEaseOutType = settings->stringForKey("easeInEaseOutType");
        easeFactor = settings->floatForKey("easeFactor");
        // Must come before `eases`, which compares in lower case. The cast is there because
        // `tolower` is undefined for negative characters.
        for (char& letter : easeInEaseOutType) letter = char(std::tolower(uint8_t(letter)));
        const bool isKnownEase = eases() || easeInEaseOutType == "none" || easeInEaseOutType.empty();
        if (movementDuration <= 0 || numOfRequiredSuccess < 1 || easeFactor < 0 || !isKnownEase)
            WUX::qz_alert_user("ProgressBarMiniGame", "wrong Plist values\n");
        return true;
    }
    bool eases() const { return easeInEaseOutType == "easein" || easeInEaseOutType == "easeout"; }
};

class ProgressBarMiniGameViewController : public GameController {
public:
    void success() {
        qzPrint("success!!!!");
        // Tested for equality, so just the hit that reaches the number counts as the last level:
        // with 3 required, hits 1 and 2 give "notLastLevel", hit 3 "lastLevel" and a fourth
        // "notLastLevel" again.
        report(levelResults(true, ++m_successes == m_model.numOfRequiredSuccess));
    }
    void buttonPressedClose() {
        qzPrint("failure!!!!");
        report({{"failure", "failure"}});
    }

private:
    bool build(const ExternalLayerConfig& config) override;

    ProgressBarMiniGameModel m_model;
    int m_successes = 0;
};

class ProgressBarMiniGameView : public ViewOf<ProgressBarMiniGameViewController> {
public:
    ProgressBarMiniGameView() { setTouchPriority(-std::numeric_limits<int>::max()); }

    // The first move leads to where the needle stands: it rests.
    void startLevel(const ProgressBarMiniGameModel& model) {
        // Captures by reference, which is enough because both calls happen before `startLevel`
        // returns.
        const auto moveTo = [&](const Node* mark, bool easesIn) -> Action* {
            Action* move = MoveTo::create(model.movementDuration, mark->position());
            return model.eases() ? Ease::create(move, easesIn ? Ease::in : Ease::out, model.easeFactor)
                                 : move;
        };
        // With "easein" the way back eases in and the way out eases out; with "easeout" it is the
        // reverse. Without easing `moveTo` ignores the flag.
        const bool backEasesIn = model.easeInEaseOutType == "easein";
        m_needle->setPosition(m_startPoint->position());
        playForever(m_needle, moveTo(m_startPoint, backEasesIn), moveTo(m_endPoint, !backEasesIn));
    }

private:
    bool onTouchBegan(Touch& touch, const TouchEvent&) override {
        // The button comes first, so closing while the needle is in the zone isn't a hit. A tap
        // that finds neither reports nothing.
        if (m_closeButton->isTouched(touch))
            game().buttonPressedClose();
        else if (m_needle->isTouchingObject(m_successZone))
            game().success();
        return true;
    }

    Outlet<QzBaseSprite> m_needle{*this, "m_needle"}, m_closeButton{*this, "m_closeButton"};
    Outlet<> m_startPoint{*this, "m_startPoint"}, m_endPoint{*this, "m_endPoint"},
        m_successZone{*this, "m_successZone"};
};

bool ProgressBarMiniGameViewController::build(const ExternalLayerConfig& config) {
    qzPrint("ProgressBarMiniGameViewController::init");
    if (!m_model.loadGameData(textFor(config.parameters, "progressBarMiniGameConfigPath"))) return false;
    auto* view = readView<ProgressBarMiniGameView>(m_model.sceneFileName, "ProgressBarMiniGameView");
    // Can't be done in the view's constructor, where the outlets are still null.
    if (view) view->startLevel(m_model);
    return view;
}

}  // namespace ProgressBarMiniGame

// The naming looks only at the key of a failure, so the close button posts
// "progressBarMiniGame-failure".
void registerProgressBarMiniGame() {
    arcade::registerGame<ProgressBarMiniGame::ProgressBarMiniGameViewController>(
        "progressBarMiniGameLayer", arcade::levelNames("progressBarMiniGame"));
}
