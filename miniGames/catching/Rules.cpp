/*
 * Plans the shots of a level, fires them one after another and decides when the level is over.
 * prepare draws the numbers of balls and bombs and the gaps between shots; startLevel then starts
 * the clock, the timer for the end and the first gap. From there createShot and scheduleNextShot
 * call each other until nothing is left to shoot. Reaching the goal and running out of time both
 * lead to onLevelEnded.
 */
#include "Rules.h"

#include "GameHelpers.h"
#include "Playfield.h"
#include "qzLog.h"

namespace catching {

Rules::~Rules() { qzPrint("CatchingGameViewController::inside destructor"); }

bool Rules::prepare(Playfield* playfield) {
    if (!playfield) return false;
    m_playfield = playfield;
    const Model& level = model();
    m_ballsLeft = std::max(getRandomIntInRange(level.ballsToShoot.min, level.ballsToShoot.max), 0);
    m_bombsLeft = std::max(getRandomIntInRange(level.bombsToShoot.min, level.bombsToShoot.max), 0);
    // One gap more than there are shots: 8 balls and 2 bombs need 11 gaps, and the last one is
    // never waited for, which leaves time after the final shot.
    m_shootingTimes = shootingTimes(m_ballsLeft + m_bombsLeft + 1);
    // The items are read here only to learn whether their scene files work; the bomb's file
    // matters only if bombs are planned.
    return playfield->readItem(false) && (m_bombsLeft == 0 || playfield->readItem(true));
}

void Rules::startLevel() {
    qzPrint("CatchingGameViewController::Starting Level");
    narrate("startNarrationPrefix", "playRandomStartSound");
    m_playfield->startLevelTimer();
    scope.after(model().levelTime, [this] { onLevelEnded(); });
    scheduleNextShot();
}

void Rules::scheduleNextShot() {
    const float gap = m_shootingTimes[m_shotIndex++];
    qzPrint("time for next shot is: %f", gap);
    scope.after(gap, [this] {
        qzPrint("CatchingGameViewController:: scheduling next shot");
        createShot();
    });
}

// Bombs are as likely as their share of what is left.
void Rules::createShot() {
    qzPrint("CatchingGameViewController:: creating next shot");
    qzPrint("CatchingGameViewController:: choosing whether the next shot is a bomb or a ball");
    const float drawn = getRandomFloatInRange(0, 1);
    // With 3 balls and 1 bomb left, a draw up to 0.25 gives a bomb. Once only bombs are left the
    // share is 1, so the planned numbers are used up exactly.
    const bool isBomb = m_bombsLeft > 0 && drawn <= float(m_bombsLeft) / float(m_bombsLeft + m_ballsLeft);
    shoot(isBomb);
    --(isBomb ? m_bombsLeft : m_ballsLeft);
    if (m_ballsLeft + m_bombsLeft < 1) return;
    qzPrint("Scheduling next Shot");
    scheduleNextShot();
}

void Rules::onBallHit() {
    qzPrint("CatchingGameViewController::onBallHit");
    if (getRandomIntInRange(0, 100) <= 9) narrate("successNarrationPrefix", "playRandomSuccessSound");
    if (++m_ballsHit >= model().levelGoal) onLevelEnded();
}

void Rules::onBombHit() {
    qzPrint("CatchingGameViewController::onBombHit");
    // A bomb takes back one hit, but the count stays at zero or above.
    m_ballsHit = std::max(m_ballsHit - 1, 0);
}

// One of three voices.
void Rules::narrate(const char* prefixKey, const char* trace) {
    const int index = getRandomIntInRange(0, 3);
    const std::string prefix = model().resource(prefixKey);
    // The prefix "catching_narration_start_" with index 2 and suffix ".mp3" gives
    // "catching_narration_start_2.mp3". Without a prefix nothing is played.
    const std::string file = prefix + std::to_string(index) + model().resource("narrationSuffix");
    qzPrint("CatchingGameView:: %s, soundIndex:%d, soundFile::%s", trace, index, file.c_str());
    if (!prefix.empty()) scope.playEffect(file);
}

void Rules::onLevelEnded() {
    // Both the timer and the last needed hit can arrive here; when endLevel returns false, nothing
    // is stopped or reported.
    if (!endLevel()) return;
    qzPrint("Level has ended!!!!");
    m_playfield->pauseGame();
    pauseOpponents();
    reportLevel(m_ballsHit >= model().levelGoal, model().level, "CatchingGame");
}

}  // namespace catching
