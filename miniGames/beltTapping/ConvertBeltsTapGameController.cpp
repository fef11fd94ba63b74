/*
 * Runs a level of the belt game, from the welcome to the report of its result. Before play, each
 * step leads to the next by a tap or, where there is nothing to show, at once; startPlay then sets
 * m_isPlaying, which the timers for things and for the clock wait for. Things live in m_objects,
 * and their sprites call back into touchBegan, which leads to collect or to the bomb. The level
 * ends in gameFinished, reached through the score, the clock, a bomb or a debug button. The view
 * does the drawing and moving, while the score, the time and the rules are kept here.
 */
#include <algorithm>
#include <list>

#include "BeltTappingGame.h"
#include "CMService.h"
#include "ConfigurationService.h"
#include "ConvertBeltsTapGameView.h"
#include "GameMoves.h"
#include "Journal.h"
#include "Random.h"
#include "qzLog.h"

namespace beltTapping {

using namespace arcade;
using namespace stage;

class ConvertBeltsTapGameController : public GameController {
    using Configuration = ConvertBeltsTapGameConfiguration;

    // For things to tap, `kind` is also the number of taps needed, 1 to 5. They have kind + 1
    // pictures, and images[touches] is the one on show.
    struct TapObjectInfo {
        int kind;
        std::vector<std::string> images;
        Ptr<TapSprite> sprite = {};
        int touches = 0;
        bool taken = false;  // it is on its way to the bar or the clock
        bool isTapObject() const { return kind < Configuration::freezeTime; }
    };

    bool build(const ExternalLayerConfig& config) override {
        if (!m_config.init(config)) return false;
        // The view gets a pointer to the configuration, which therefore has to be read first.
        m_view = createPooled<ConvertBeltsTapGameView>(&m_config);
        setView(*m_view.get());
        m_timeLeft = m_config.timer;
        return true;
    }

    void onGameEnter() override {
        preloadSounds();
        scope.atEnd([this] { m_music.end(); });
        // Both this timer and the clock start with the welcome, but do nothing until startPlay has
        // set m_isPlaying.
        scope.every(0.1, [this](float) { createNewTapObject(); });
        startClock();
        scope.after(2, [this] {
            scope.setMultiTouch(false);
            startMusic();
        });
        advanceBy(m_view->showWelcome(popUpSound()), &ConvertBeltsTapGameController::startBelts);
    }

    // --- Sounds

    std::string soundFile(const std::string& name) const {
        return WUX::CMService::lookForFile(m_config.getResourceConfig(name).resource);
    }

    // Like soundFile, but tells the author in a message box when the file is missing. It still
    // returns the empty name.
    std::string expectSound(const std::string& name) const {
        const std::string file = soundFile(name);
        if (file.empty()) messageBox("Sound File Not Found", name);
        return file;
    }

    int playSound(const std::string& name, int count = 1) {
        return scope.playEffect(expectSound(name), count);
    }
    void playBoosterSound(const std::string& name) { scope.playEffect(m_config.booster(name)); }
    // The last tap of every thing is the fifth sound.
    void playSoundForTap(int tapsLeft) {
        // A thing of three taps plays "tap3Sound", "tap4Sound" and "tap5Sound", as 2, 1 and 0 taps
        // are left.
        scope.playEffect(soundFile("tap" + std::to_string(5 - tapsLeft) + "Sound"));
    }
    std::function<void()> popUpSound() {
        return [this] { playSound("popupSound"); };
    }

    void preloadSounds() {
        for (const char* name : {"bombThreadSound", "popupSound", "beltSound", "progressSound", "tap1Sound",
                                 "tap2Sound", "tap3Sound", "tap4Sound", "tap5Sound", "bombSound",
                                 "bombClockSound", "tapMissedSound", "noTimeSound", "successSound"})
            if (const std::string file = expectSound(name); !file.empty()) {
                // Each effect loaded here is unloaded when the scope ends. Missing ones are
                // reported now, before play, and skipped.
                audio().preloadEffect(file);
                scope.atEnd([file] { audio().unloadEffect(file); });
            }
    }

    void startMusic() {
        // Missing music is reported only with "debugPlayer" set to "yes"; otherwise the level just
        // goes without it.
        const bool tellsAuthor = WUX::ConfigurationService::instance().getValue("debugPlayer") == "yes";
        const std::string file = tellsAuthor ? expectSound("backgroundSound") : soundFile("backgroundSound");
        if (!file.empty()) m_music.playMusic(file);
    }

    // --- Before play: welcome, the tutorial of level 1, the level's pop-up. What can't be shown is skipped.

    void advanceBy(TapSprite* button, void (ConvertBeltsTapGameController::*step)()) {
        // Without a button nobody could tap, so the step is taken at once and the game doesn't get
        // stuck.
        if (!button) return (this->*step)();
        button->onTap = [this, step] {
            (this->*step)();
            playSound("buttonClicked");
            return true;
        };
    }

    void startBelts() {
        // Repeated so often that it outlasts a level. gameFinished stops it by this number.
        m_beltSound = playSound("beltSound", 2000);
        m_view->runBelts();
        // The tutorial needs a thing of one tap. Such a list holds exactly two pictures, so
        // images[1] below exists whenever the list isn't empty.
        const auto images = m_config.level == 1 ? m_config.drawTapImages(1) : std::vector<std::string>{};
        TapSprite* object = images.empty() ? nullptr : m_view->showTutorial(images[0]);
        if (!object) return showLevel();
        object->onTap = [this, object, wrapped = images[1], touched = false]() mutable {
            // Further taps are swallowed without effect. Otherwise each would start the animation
            // again and bring up the level's pop-up once more.
            if (std::exchange(touched, true)) return true;
            showPicture(object, wrapped);
            object->stopAllActions();
            play(object, ScaleTo::create(0.3, 1.5f), call([this] { showLevel(); }));
            playSound("tap5Sound");
            return true;
        };
    }

    void showLevel() {
        m_view->resumeBelts();
        // startPlay is handed over twice: as the view's own callback, and as the step to take on a
        // tap or when there is no pop-up.
        advanceBy(m_view->showLevel(popUpSound(), [this] { startPlay(); }),
                  &ConvertBeltsTapGameController::startPlay);
    }

    void startPlay() {
        m_view->removePopup();
        m_isPlaying = true;
    }

    // --- Things

    // Two items at most; a lone one gets one chance of company.
    bool hasRoom(long items, long bombs) {
        // `items` are the things other than bombs, power-ups included. An empty page renews the
        // chance of a second one.
        if (items == 0) m_triedSecondObject = false;
        if (items != 1) return items == 0;
        // Two bombs are checked for first, so that they don't use up the one chance. The exchange
        // spends it, whatever the draw below says.
        if (bombs >= 2 || std::exchange(m_triedSecondObject, true)) return false;
        // Zero is excluded by itself, since a draw of 0 would pass the comparison. With 50, the
        // draws 0 to 50 out of 0 to 100 succeed; 100 always does.
        return m_config.twoImagesProbability != 0 && Random::below(101) <= m_config.twoImagesProbability;
    }

    void createNewTapObject() {
        const auto hasEntered = [this](const TapObjectInfo& object) {
            return m_view->isNodeOnConvertBelts(*object.sprite);
        };
        // Nothing new is made until the things already there have come onto the belts, so that
        // they enter one after another.
        if (!m_isPlaying || !std::ranges::all_of(m_objects, hasEntered)) return;
        const long bombs = std::ranges::count(m_objects, Configuration::bomb, &TapObjectInfo::kind);
        const int kind = m_config.drawKind();
        // The kind is drawn before the room is known, and dropped when there is none. The next
        // call, a tenth of a second later, draws afresh.
        if (!hasRoom(std::ssize(m_objects) - bombs, bombs)) return;
        switch (kind) {
            case Configuration::freezeTime:
                return addObject(kind, "freezeTime", {m_config.booster("freezeTime")});
            case Configuration::doublePoints:
                return addObject(kind, "doublePoints", {m_config.booster("doublePoints_1")});
            case Configuration::bomb:
                // A third bomb is dropped without a substitute.
                if (bombs < 2) addObject(kind, "bomb", {m_config.getResourceConfig("bomb").resource});
                return;
            default:
                addObject(kind, "tapObject", m_config.drawTapImages(kind));
        }
    }

    void addObject(int kind, const char* name, std::vector<std::string> images) {
        if (images.empty()) return;
        // The callbacks below keep a reference to this entry. That works because a std::list
        // leaves its elements in place while others come and go; a vector would move them.
        TapObjectInfo& object = m_objects.emplace_back(TapObjectInfo{kind, std::move(images)});
        object.sprite = m_view->createItem(object.images[0], [this, &object] {
            removeTapObject(object);
            playSound("tapMissedSound");
        });
        // An entry without a sprite can't stay, as createNewTapObject and removeObjects use the
        // sprite unchecked.
        if (!object.sprite) return m_objects.pop_back();
        object.sprite->setName(name);
        // Outside play the touch isn't consumed. That holds before the level starts, and again
        // once a bomb has been hit.
        object.sprite->onTap = [this, &object] { return m_isPlaying && touchBegan(object); };
        if (object.isTapObject()) qzPrint("creating tap object");
        if (kind != Configuration::bomb) return;
        qzPrint("creating a bomb");
        playSound("bombThreadSound");
        m_view->addBombParticles(*object.sprite, "bombSparks");
    }

    void removeObjects(const auto& which) {
        // Sprite and entry go together: a chosen sprite leaves its parent, and then any entry
        // whose sprite has no parent is dropped.
        m_objects.remove_if([&](const TapObjectInfo& object) {
            if (which(object)) object.sprite->removeFromParent();
            return !object.sprite->parent();
        });
    }

    void removeTapObject(const TapObjectInfo& object) {
        removeObjects([&](const TapObjectInfo& each) { return &each == &object; });
    }

    // A power-up doesn't consume the touch, so things that overlap it are tapped too.
    bool touchBegan(TapObjectInfo& object) {
        // The result says whether the touch is used up: yes for a bomb, and for a thing that isn't
        // taken yet.
        if (object.isTapObject()) return userTaped(object);
        if (object.kind == Configuration::freezeTime) userTouchFreezeTime(object);
        if (object.kind == Configuration::doublePoints) userTouchDoublePoints(object);
        if (object.kind == Configuration::bomb) userTouchTheBomb(object);
        return object.kind == Configuration::bomb;
    }

    bool userTaped(TapObjectInfo& object) {
        if (object.taken) return false;
        // With kind 2 the first tap makes touches 1, plays "tap4Sound" and shows images[1]. The
        // second plays "tap5Sound", shows images[2] and collects one point.
        playSoundForTap(object.kind - ++object.touches);
        showPicture(object.sprite.get(), object.images[size_t(object.touches)]);
        if (object.touches == object.kind) collect(object, 1);
        return true;
    }

    void userTouchFreezeTime(TapObjectInfo& object) {
        playBoosterSound("freezeTimeTapSound");
        // This comes before the check of `taken`, so another tap on the way to the clock starts
        // the freeze anew, but isn't collected again.
        pauseTimer();
        if (object.taken) return;
        playSoundForTap(0);
        collect(object, 0);
    }

    void userTouchDoublePoints(TapObjectInfo& object) {
        if (object.taken) return;
        playBoosterSound("doublePointsTapSound");
        // It appears as "doublePoints_1". If three taps are needed, the first shows
        // "doublePoints_2", the second "doublePoints_3", and the third collects it.
        if (++object.touches < m_config.numOfTapsForMultiPoints)
            return showPicture(object.sprite.get(),
                               m_config.booster("doublePoints_" + std::to_string(object.touches + 1)));
        playBoosterSound("doublePointsTakenSound");
        collect(object, m_config.multiPointsItemValue);
    }

    void collect(TapObjectInfo& object, int points) {
        object.taken = true;
        // The points count at once, while the bar and the check for a win wait until the thing has
        // arrived. If time runs out during the flight, secondTick already sees them.
        m_score += points;
        m_view->runTapFinishedAnimation(*object.sprite, object.kind == Configuration::freezeTime,
                                        [this, &object] {
                                            if (object.kind != Configuration::freezeTime)
                                                m_view->updateProgressBar(m_score);
                                            playSound("progressSound");
                                            removeTapObject(object);
                                            // The last of the counts ends the level early. Without
                                            // the star system 0 stars are passed, which leaves the
                                            // detail of the result empty.
                                            if (m_score >= m_config.starCounts[2])
                                                win(m_config.usesStarSystem ? 3 : 0);
                                        });
    }

    void userTouchTheBomb(TapObjectInfo& bomb) {
        m_isPlaying = false;
        // This also ends a freeze, as the ice waits on the same timer. The clock stays still while
        // the bomb goes off.
        scope.cancel(m_clockTimer);
        m_view->pauseBelts();
        m_view->runBombAnimation(
            *bomb.sprite, [this] { playSound("bombSound"); }, [this] { gameFinished("fail", "bomb"); });
        // The bomb that was hit must stay, because its animation leads to gameFinished. Power-ups
        // stay as well, until the level's end clears the rest.
        removeObjects([&](const TapObjectInfo& each) {
            return each.isTapObject() || (each.kind == Configuration::bomb && &each != &bomb);
        });
        playSound("bombClockSound");
    }

    // --- The clock. Its one timer ticks, or waits for the ice to crack, or for it to melt.

    void startClock() {
        m_clockTimer = scope.every(1, [this](float) { secondTick(); });
    }

    void pauseTimer() {
        playBoosterSound("freezeTimeSound");
        m_view->showIce("timerIce");
        // Whatever the timer was waiting for is dropped, so a freeze during a freeze begins again
        // from its full length, and there is never a second clock. With a duration of 5, the ice
        // stands for 4.5 seconds and cracks for 0.5.
        scope.cancel(m_clockTimer);
        m_clockTimer = scope.after(m_config.freezeTimerDuration - 0.5, [this] { crackTimer(); });
    }

    void crackTimer() {
        playBoosterSound("timerIceCrackingSound");
        m_view->showIce("timerIceCracking");
        m_clockTimer = scope.after(0.5, [this] {
            playBoosterSound("unfreezeTimeSound");
            m_view->showIce(nullptr);
            startClock();
        });
    }

    void secondTick() {
        if (!m_isPlaying) return;
        // The time is shown before it is counted down. A timer of 10 shows 10 at the first tick
        // and 0 at the eleventh, which ends the level.
        m_view->setCountDownClock(std::max(m_timeLeft, 0));
        if (m_timeLeft <= 0) {
            // With counts of 10, 20 and 30, a score of 25 wins two stars and 12 wins one, while 9
            // fails.
            if (m_score >= m_config.starCounts[1]) return win(2);
            return m_score >= m_config.starCounts[0] ? win(1) : gameFinished("fail", "time");
        }
        m_view->increaseClock();
        // Compared before the decrement, so the warning sounds at 6, 5, 4, 3, 2 and 1.
        if (m_timeLeft-- <= 6) m_noTimeSound = playSound("noTimeSound");
        updateDebug();
    }

    // --- The end

    void win(int stars) { gameFinished("success", stars ? std::to_string(stars) : "", stars); }

    // `detail` is the number of stars after a success, otherwise the cause: "bomb" or "time".
    void gameFinished(const std::string& result, const std::string& detail, int stars = 0) {
        // Several ways lead here, so endLevel decides whether this one still counts. If not,
        // nothing is stopped or reported.
        if (!endLevel()) return;
        m_isPlaying = false;
        removeObjects([](const TapObjectInfo&) { return true; });
        m_view->stop();
        m_music.end();
        audio().stopEffects({m_beltSound, m_noTimeSound});
        // Only "success" is compared, here and where the page's message is made, so the "fail" of
        // play and the "failed" of the debug buttons have the same effect.
        const bool won = result == "success";
        if (won) playSound("successSound");
        updateDebug();
        logOutcome("FactoryGame", m_config.gameName,
                   won                ? "Win"
                   : detail == "time" ? "LoseByTime"
                                      : "Lose",
                   m_config.usesStarSystem ? stars : 0, m_config.level, true);
        report({{result, detail}});
    }

    // --- For authors: the numbers, and a button for each result

    void updateDebug() {
        if (!m_config.showDebugInfo) return;
        m_view->updateDebugLabel("debug !!!!\nlevel " + std::to_string(m_config.level) + "\ntimer " +
                                 std::to_string(m_timeLeft) + "\nprogress " + std::to_string(m_score) + "\n");
        // The buttons are made with the first update. An entry that can't be shown is kept as
        // null, so the list isn't empty and no further attempt is made.
        if (!m_debugButtons.empty()) return;
        addDebugButton("debugSuccess", 202, "success", "");
        addDebugButton("debugBomb", 203, "failed", "bomb");
        addDebugButton("debugTimeOut", 204, "failed", "time");
    }

    void addDebugButton(const char* entry, int z, const char* result, const char* detail) {
        // The reference holds only until the next button is added, as the vector may then move its
        // elements. The tap's function therefore goes through m_debugButtons instead.
        const Ptr<TapSprite>& button = m_debugButtons.emplace_back(m_view->addEntry(entry, z));
        if (!button) return;
        button->onTap = [this, result, detail] {
            if (!m_isPlaying) return false;
            for (const Ptr<TapSprite>& each : m_debugButtons)
                if (each) each->removeFromParent();
            gameFinished(result, detail);
            return true;
        };
    }

    Configuration m_config;
    Weak<ConvertBeltsTapGameView> m_view;
    WUX::GameScope m_music;              // which ends with the level
    std::list<TapObjectInfo> m_objects;  // the actions of their sprites refer to them
    std::vector<Ptr<TapSprite>> m_debugButtons;
    // m_clockTimer stands for whichever wait is under way: the next tick, the ice or its cracking.
    int m_timeLeft = 0, m_score = 0, m_clockTimer = 0, m_beltSound = 0, m_noTimeSound = 0;
    bool m_isPlaying = false, m_triedSecondObject = false;
};

}  // namespace beltTapping

void registerBeltTappingGame() {
    arcade::registerGame<beltTapping::ConvertBeltsTapGameController>(
        "convertBeltsTap", [](const arcade::Results& results) -> std::string {
            // The pair that gameFinished reported. A success without stars has an empty detail and
            // gets no "-numOfStars-"; a failure not caused by time is told as the bomb's.
            const auto& [result, detail] = results[0];
            if (result == "success")
                return "convertBeltTapGame-success" + (detail.empty() ? "" : "-numOfStars-" + detail);
            return detail == "time" ? "convertBeltTapGame-fail-timeout" : "convertBeltTapGame-fail-bomb";
        });
}
