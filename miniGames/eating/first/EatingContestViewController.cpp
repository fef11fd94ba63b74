/*
 * Runs the first eating contest: it loads the level, fills the table of resources and leads the
 * opponent through rest, grabbing and eating. Each step sets the matching mode of the view and
 * puts the next step on a timer of the scope, until finishOpponentItem() closes the eating. Timers
 * and animations are given the same durations, which is all that keeps them in step.
 */
#include <cmath>

#include "Analytics.h"
#include "EatingContestView.h"
#include "EatingContests.h"
#include "qzLog.h"

namespace EatingContestGame {

using namespace arcade;
using namespace eating;

namespace {
Texts filesOfTheApp() {
    Texts files{{"timerFrameStart", "images/timer_start.png"},
                {"timerFrameAlarm", "images/timer_alarm.png"},
                {"soundOneSecClock", "sounds/clock_1_sec.mp3"},
                {"pickedUpItemSound", "sounds/pick_up_hotdog.mp3"},
                {"fillUpProgressBarSound", "sounds/fill_up_bar.mp3"},
                {"particlesFinishedItem", "particles/eatingCrumbs.plist"},
                {"particlesFinishedItemProgressBar", "particles/starsFlying.plist"}};
    // The countdown files are numbered from 1 and the narrations from 0: the first round of the
    // loop pairs "countToStartOne" with countToStart1.png and countdown_1.mp3, but
    // "startNarrationSound0" with eating_narration_start_0.mp3.
    const std::string steps[] = {"countToStartOne", "countToStartTwo", "countToStartThree"};
    for (int i = 0; i < 3; ++i) {
        const std::string index = std::to_string(i), number = std::to_string(i + 1);
        files[steps[i]] = "images/startlevelpopup/countToStart" + number + ".png";
        files[steps[i] + "Sound"] = "sounds/countdown_" + number + ".mp3";
        files["startNarrationSound" + index] = "sounds/eating_narration_start_" + index + ".mp3";
        files["successNarrationSounds" + index] = "sounds/eating_narration_success_" + index + ".mp3";
    }
    // Puts the folder in front of every path collected so far, so the entries above must be
    // relative to it: "images/timer_start.png" becomes "miniGames/eating/images/timer_start.png".
    for (auto& [name, file] : files) file.insert(0, "miniGames/eating/");
    return files;
}

void readOpponent(const Dictionary& level, Texts& pictures) {
    pictures["opponentBody"] = expectText(level, "opponentBody", "opponentBody.png");
    pictures["opponentEyesOpen"] = expectText(level, "opponentEyesOpen", "OPPONENT_IMAGE_EYES_OPEN");
    pictures["opponentEyesClose"] = expectText(level, "opponentEyesClose", "opponentEyesClose");
    // The keys are the same in the level's settings and in the resource table, and the view asks
    // for its pictures by these names.
    for (const char* key : {"opponentHandNormal", "opponentHandGrabbing", "opponentHandHolding1",
                            "opponentHandHolding2", "opponentHandEating", "opponentMouthNormal",
                            "opponentMouthOpen", "opponentMouthClose", "opponentMouthEndLevel"})
        pictures[key] = expectText(level, key);
}
}  // namespace

class EatingContestViewController : public Contest {
    // In seconds. The timer of the step and the view's animation both take it, so hand and item
    // arrive when the eating begins.
    static constexpr float grabbingTime = 0.4f;

    bool build(const ExternalLayerConfig& config) override {
        qzPrint("EatingContestViewController::init");
        const Dictionary* root = readSettings("miniGames/eating/eatingContestConfiguration.plist");
        // Without settings there is nothing to load from; in either case a null level ends build()
        // before anything is read from it.
        const Dictionary* level = root ? m_model.load(*root, config) : nullptr;
        if (!level) return false;
        // This replaces the whole table, so the opponent's pictures can only be added afterwards.
        // They also get no folder put in front.
        m_model.resources = filesOfTheApp();
        readOpponent(*level, m_model.resources);
        m_view =
            readView<EatingContestView>("miniGames/eating/images/eatingContest.zvbi", "EatingContestView");
        return static_cast<bool>(m_view);
    }

    Table& table() const override { return *m_view.get(); }

    // Of what the grabbing leaves of an item's time, a fifth is rest and the remainder eating.
    float opponentCycle() const { return std::max(timeForOpponentItem() - grabbingTime, 0.f); }

    void setOpponentToNormalMode() override {
        m_view->setOpponentToNormalMode();
        scope.after(0.2 * opponentCycle(), [this] { setOpponentToGrabbingMode(); });
    }

    void setOpponentToGrabbingMode() {
        // The type must be set first: the view shows its first image now, and its number of bites
        // divides the eating time later.
        setItemType(opponent);
        m_view->setOpponentToGrabbingMode(itemType(opponent), grabbingTime);
        scope.after(grabbingTime, [this] { setOpponentToEatingMode(); });
    }

    void setOpponentToEatingMode() {
        const float seconds = 0.8f * opponentCycle();
        scope.after(seconds, [this] { finishOpponentItem(); });
        // The function makes a whole number of at least 1 out of a fraction: 0.4 gives 1, 2.3
        // gives 3, and an exact 2 also gives 3.
        startChewing(seconds, [](float times) { return std::floor(times) + 1; });
        // The bites share the eating time equally: 1.6 seconds and 4 bites make 0.4 seconds for
        // each.
        m_view->setOpponentToEatingMode(itemType(opponent), seconds / float(itemType(opponent).bites));
    }

    void logLevel(bool won, int) const override {
        WUX::Analytics::logEvent(false, won ? "EatingContestWin" : "EatingContestLose",
                                 {{"Level", std::to_string(m_model.level.number)}});
    }

    // build() succeeds only if this is set, and the opponent's steps then use it without asking
    // again.
    stage::Weak<EatingContestView> m_view;
};

}  // namespace EatingContestGame

void registerEatingContest() {
    arcade::registerGame<EatingContestGame::EatingContestViewController>(
        "hotDogEatingContest", arcade::namesWithStars("eatingContest"));
}
