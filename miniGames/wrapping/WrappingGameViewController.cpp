/*
 * Leads a level from its tutorial or announcement through play to its result. A timer moves the
 * belts as far as m_state allows, the clock's events put items on them, and taps come back from
 * the view. A fully tapped item is first played out by the view and then has its effect on score,
 * time, speed or belts. The level ends when the time is over or the score reaches the highest
 * goal.
 */
#include <algorithm>

#include "GameMoves.h"
#include "WrappingGame.h"
#include "WrappingGameView.h"
#include "qzLog.h"

namespace WrappingGame {

using namespace arcade;
using namespace stage;

class WrappingGameViewController : public GameController, private Qz2dCommon::GameClockObserver {
public:
    ~WrappingGameViewController() override { qzPrint("WrappingGameViewController::inside destructor"); }

private:
    // All belts move in Playing and only the first in TutorialMoving; in the other states they
    // stand still.
    enum WrappingGameState { Playing, Ended, TutorialMoving, TutorialWaiting, LevelStarting };

    bool build(const ExternalLayerConfig& config) override {
        qzPrint("WrappingGameViewController::init");
        if (!m_model.load(config)) return false;
        m_view = readView<WrappingGameView>(m_model.mainZvbi, "WrappingGameView");
        if (!m_view) return false;
        // The view calls this without testing it, so it has to be set before a touch can arrive.
        m_view->onItemTapped = [this](Item& item) { onItemTapped(item); };
        m_clock = Qz2dCommon::GameClock::create(m_model.gameClockModel.get());
        m_clock->registerObserver(this);
        return true;
    }

    void onGameEnter() override {
        // The belts are made here, so this must come before startTutorial puts an item on one.
        m_view->initView(m_model);
        scope.every(0, [this](float seconds) { moveBelts(seconds); });
        // Only level 1 has a tutorial. If it cannot start, the level is announced at once.
        if (m_model.level.number != 1 || !startTutorial()) announceLevel();
    }

    void moveBelts(float seconds) {
        if (m_state == Playing) m_view->moveBelts(m_model.belts.size(), m_gameSpeed, seconds);
        if (m_state != TutorialMoving) return;
        m_view->moveBelts(1, m_gameSpeed, seconds);
        if (!m_view->itemReachedCenter()) return;
        // Half way along, the belt stops and the hint repeats. Taking the item changes the state,
        // and that ends the hint.
        changeGameState(TutorialWaiting);
        m_view->repeatTimeline("tutorial", [this] { return m_state == TutorialWaiting; });
    }

    // The belts are heard while they move.
    void changeGameState(WrappingGameState state) {
        m_state = state;
        // m_beltSound remembers a single sound, so the old one is stopped before the next can
        // overwrite it.
        audio().stopEffect(m_beltSound);
        if (state == Playing || state == TutorialMoving)
            m_beltSound = scope.playEffect(textFor(m_model.resources, "beltSound"), 2000);
    }

    bool startTutorial() {
        const auto item = m_model.items.find(m_model.tutorialItemName);
        if (item == m_model.items.end()) {
            log(6, "QZ", "There is no tutorial: the level has no item \"%s\"",
                m_model.tutorialItemName.c_str());
            return false;
        }
        // The item has to go on belt 0, the only one that moves during the tutorial.
        if (!m_view->createItem(item->second, 0, true)) return false;
        changeGameState(TutorialMoving);
        return true;
    }

    void announceLevel() {
        changeGameState(LevelStarting);
        scope.playEffect(textFor(m_model.resources, "startLevelSound"));
        m_view->runTimeline("startLevel", [this] {
            changeGameState(Playing);
            // The clock starts only after the announcement has played, so the tutorial and the
            // announcement cost no time and bring no timed items.
            m_clock->start();
            // The callback holds its own reference to the clock and does not need the controller's
            // members when the scope ends.
            scope.atEnd([clock = m_clock] { clock->stop(); });
        });
    }

    // --- The clock

    void notifyTimeIsChanged(int secondsLeft) override {
        qzPrint("Time has changed - new time:%d", secondsLeft);
        m_view->updateTime(secondsLeft);
    }

    void notifyEvent(const std::string& name) override {
        qzPrint("notifyEvent:: eventName:%s", name.c_str());
        const ItemData& data = m_model.items.at(name);
        const std::vector<int>& allowed = data.beltIndices;
        // The draw picks a place in the list, not a belt: in 0, 0, 2 belt 0 has two of the three
        // places.
        const int belt = allowed.empty() ? getRandomIntInRange(0, int(m_model.belts.size()))
                                         : allowed[size_t(getRandomIntInRange(0, int(allowed.size())))];
        // An item that could not be placed makes no sound.
        if (m_view->createItem(data, belt, false)) scope.playEffect(data.creationSound);
    }

    void notiftyTimeIsOver() override {
        qzPrint("Level ended");
        onLevelEnded();
    }

    // --- Taps

    void onItemTapped(Item& item) {
        const ItemData& data = item.data;
        // The count before this tap is the index of its sound and particles. With numOfTaps 3 the
        // taps use 0, 1 and 2, and the third brings the count to 3 and takes the item.
        const auto tap = size_t(item.tapCount());
        if (tap < data.tapSounds.size()) scope.playEffect(data.tapSounds[tap]);
        if (tap < data.tapParticles.size()) burst(data.tapParticles[tap], &item);
        item.countTap();
        if (item.tapCount() < data.numOfTaps) return;
        m_view->onItemTaken(item);
        // The tutorial item has no effect; taking it, even while it still moves, starts the level.
        if (m_state == Playing)
            applyEffect(data);
        else if (m_state == TutorialMoving || m_state == TutorialWaiting)
            announceLevel();
    }

    void applyEffect(const ItemData& data) {
        switch (data.effect) {
            case ItemData::points:
                qzPrint("points item taken, increasing game score");
                // The sum is made in a wider type so that it cannot overflow before it is limited.
                // An amount may be negative, but a score of 5 with -8 stops at 0.
                m_score = int(
                    std::clamp<long long>(static_cast<long long>(m_score) + data.amount, 0, 1'000'000'000));
                m_view->updateGameScore(m_score);
                if (m_score >= m_model.goals[2]) onLevelEnded();
                return;
            case ItemData::clearItems:
                qzPrint("clear items item taken");
                // The destroyed items only explode; their own effects are not applied.
                return m_view->destroyAllItems();
            case ItemData::changeSpeed:
                qzPrint("change speed item taken");
                return onChangeSpeedItemTaken(data.multiplier, data.length);
            case ItemData::addTime:
                qzPrint("addTime item taken, increasing game time");
                m_clock->addTime(data.amount);
                return m_view->runTimeline(data.amount >= 1 ? "addTime" : "removeTime");
            case ItemData::reverseBelts:
                qzPrint("reverseBelts item taken");
                m_view->runTimeline("reverseBelts");
                return m_view->reverseBeltsDirection();
        }
    }

    // The clock hurries with the belts, but never slows down.
    void onChangeSpeedItemTaken(float multiplier, float length) {
        // The new factor replaces the old one: 2 followed by 3 gives 3, not 6.
        m_gameSpeed = multiplier;
        // The earlier reset has to be cancelled. If a speed for 5 seconds is followed after 3 by
        // another for 5, the old timer would end the new one after 2.
        scope.cancel(m_speedTimer);
        m_speedTimer = scope.after(length, [this] { m_gameSpeed = 1; });
        // With a multiplier of -2 the belts run backwards at twice their speed, and the clock gets
        // 2. With 0.5 the clock is left alone.
        if (std::abs(multiplier) > 1) m_clock->setSpeed(std::abs(multiplier), length);
        if (multiplier == 1) return;
        const bool isFaster = multiplier > 1;
        m_view->repeatTimeline(isFaster ? "speedBelts" : "slowBelts", [this, isFaster] {
            // The loop also ends when the level does, and whichever way it ends, the matching
            // reset timeline is started here.
            const bool goesOn = m_state == Playing && (isFaster ? m_gameSpeed > 1 : m_gameSpeed < 1);
            if (!goesOn) m_view->runTimeline(isFaster ? "resetSpeed" : "resetSlow");
            return goesOn;
        });
    }

    void onLevelEnded() {
        // Both the clock and a reached goal lead here, and nothing below runs unless endLevel
        // agrees.
        if (!endLevel()) return;
        qzPrint("Level has ended!!!!");
        changeGameState(Ended);
        m_clock->stop();
        m_view->levelEnded();
        // Running out of time can still be a win: with goals of 10, 20 and 30, a score of 12 at
        // the end is enough.
        const bool won = m_score >= m_model.goals[0];
        // Stars stay 0 after a loss and in a game without the star system.
        const int stars =
            won && m_model.usesStarSystem ? starsFor(m_score, m_model.goals[1], m_model.goals[2]) : 0;
        Results results = levelResults(won, m_model.level.isLast());
        if (m_model.usesStarSystem) results.emplace_back("NumOfStars", std::to_string(stars));
        report(results);
        logOutcome("beltTapping", m_model.gameName, won ? "Win" : "LoseByTime", stars, m_model.level.number);
    }

    WrappingGameModel m_model;
    Weak<WrappingGameView> m_view;
    Ptr<Qz2dCommon::GameClock> m_clock;
    WrappingGameState m_state = LevelStarting;
    float m_gameSpeed = 1;
    int m_score = 0, m_beltSound = 0, m_speedTimer = 0;
};

}  // namespace WrappingGame

void registerWrappingGame() {
    arcade::registerGame<WrappingGame::WrappingGameViewController>("beltTapping",
                                                                   arcade::namesWithStars("wrappingGame"));
}
