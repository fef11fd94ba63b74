/*
 * Runs the second eating contest, in which a booster can freeze the opponent and his movements are
 * timelines from a file of their own. One step timer and the ends of timelines lead him from rest
 * through grabbing to chewing; m_phase holds where he is, and m_frost whether ice holds him up. A
 * freeze replaces the pending step but keeps the phase, from which the thaw works out how to go
 * on. Boosters are read in build(), put on timers in startLevel() and handed to the view, which
 * calls back when the freezing one is taken.
 */
#include <cmath>

#include "Director.h"
#include "EatingContestViewV2.h"
#include "EatingContests.h"
#include "GameMoves.h"
#include "qzLog.h"

namespace EatingContestGameV2 {

using namespace arcade;
using namespace eating;
using namespace stage;

// Only its root node is shown. Its timelines are "automatic" (again and again), for each item "normal",
// "preGrabbing", "grabbing" and "eat" (again and again), and "freeze" and "unfreeze".
class EatingContestOpponentView : public Layer, public SceneRoot {
public:
    ~EatingContestOpponentView() override { qzPrint("EatingContestOpponentView::inside destructor"); }
    Outlet<> rootNode{*this, "m_rootNode"}, biteParticles{*this, "m_biteParticles"};
    Outlet<> itemPlaceHolder{*this, "m_opponentItemPlaceHolder"};
};

class EatingContestViewController : public Contest {
    // Kept through a freeze, so that unfreezeOpponent() knows what was interrupted.
    enum Phase { resting, grabbing, chewing };
    // Anything but none makes isBusy() false, which stops the repeated "eat" and the step from
    // grabbing to chewing.
    enum Frost { none, frozen, thawing };

    bool build(const ExternalLayerConfig& config) override {
        qzPrint("EatingContestViewController::init");
        // The caller's parameters name the settings file, and resources, game name and opponent
        // come out of it, so one class can serve several configurations.
        const Dictionary* root = readSettings(textFor(config.parameters, "gameConfiguration"));
        const Dictionary* level = root ? m_model.load(*root, config) : nullptr;
        if (!level) return false;
        m_model.resources = textTableIn(*root, "gameResources");
        m_gameName = root->stringForKey("gameName", "EatingContest");
        m_freezeTime = expectNumber(*level, "timeForStopOpponentBooster", 5);
        const std::string opponentFile = expectText(*level, "opponentZVBIPath");
        for (const Dictionary* booster : dictionariesOf(level->objectForKey("boosters")))
            readBooster(*booster);
        m_view = readView<EatingContestView>(m_model.resource("zvbFilePath"), "EatingContestView");
        if (!m_view) return false;
        // Has to be set before a booster can be taken, because the view calls it without asking
        // whether it is there.
        m_view->handleBoostersStopOpponent = [this] { freezeOpponent(); };
        return addOpponentView(opponentFile);
    }

    // An offer ends before the last second.
    void readBooster(const Dictionary& keys) {
        const std::string type = keys.stringForKey("type");
        if (type != "stopOpponent" && type != "doubleValue")
            return log(6, "QZ", "A booster of the unknown type \"%s\" is left out", type.c_str());
        // For 60 seconds and a longest offer of 10, the latest start is the smaller of 55 (the
        // default) and 60 - 10 - 1 = 49. That leaves 11 seconds, one more than the offer needs.
        // The level's time must therefore be loaded before boosters are read. The amount is capped
        // at 1000, since startLevel() sets one timer for each copy.
        const int time = m_model.timeForLevel, longest = std::max(keys.intForKey("maxDuration", 2), 0);
        m_boosters.push_back({type == "stopOpponent" ? Booster::stopOpponent : Booster::doubleValue,
                              std::min(keys.intForKey("amount", 1), 1000), keys.intForKey("minStartTime", 1),
                              std::min(keys.intForKey("maxEndTime", time - 5), time - longest - 1),
                              keys.intForKey("minDuration", 2), longest});
    }

    bool addOpponentView(const std::string& file) {
        const auto classes = make<WUX::NodeLoaderLibrary>();
        // The opponent's file uses a sprite class name of its own, which must be known before the
        // file is read.
        classes->registerClass<Sprite>("EatingContestOpponentSprite");
        m_opponent =
            readScene<EatingContestOpponentView>(file, "EatingContestOpponentView", nullptr, classes.get());
        if (!m_opponent) return false;
        // Only the root node moves into the view below, so the timelines are told to work on that
        // node.
        m_opponent->timelines().setRootNode(m_opponent->rootNode);
        m_opponent->loopTimeline("automatic");
        // Drops what the layout put there, so that the placeholder holds just the item of the
        // current round.
        m_opponent->itemPlaceHolder->removeAllChildren();
        m_view->getOpponentNode()->addChild(m_opponent->rootNode);
        return true;
    }

    Table& table() const override { return *m_view.get(); }

    void startLevel() override {
        Contest::startLevel();
        // Each copy draws its own start. The hundredths keep copies with the same draw apart:
        // copies 1 and 2 at second 7 arrive at 7.01 and 7.02.
        for (const Booster& booster : m_boosters)
            for (int copy = 1; copy <= booster.amount; ++copy)
                scope.after(drawFrom(booster.minStartTime, booster.maxStartTime) + 0.01 * copy,
                            [this, booster] { m_view->insertBoosterToQueue(booster); });
    }

    // The result is what the item counts for. It asks about the item being eaten, not about a
    // booster taken meanwhile for the next one.
    int finishPlayerItem() override {
        const bool isDouble = m_view->currentItemIsDouble();
        playResource(isDouble ? "doubleItemFinishedSound" : "itemFinishedSound");
        return isDouble ? 2 : 1;
    }

    void logLevel(bool won, int stars) const override {
        logOutcome("EatingContest", m_gameName, won ? "Win" : "LoseByTime", stars, m_model.level.number);
    }

    // --- The opponent's pace. It waits for one step at a time.

    void nextStep(double seconds, std::function<void()> step) {
        // Dropping the old step first means that a freeze or a thaw can simply set its own step,
        // and the one it interrupts never fires.
        scope.cancel(m_stepTimer);
        m_stepTimer = scope.after(seconds, std::move(step));
    }

    // Tells a timeline's callback that comes late whether its round is still going on.
    bool isBusy(Phase phase) const { return m_phase == phase && m_frost == none && !levelHasEnded(); }

    void setOpponentToNormalMode() override {
        destroyItemOpponent();
        m_phase = resting;
        m_opponent->runTimeline("normal");
        rest();
    }

    // Separate from setOpponentToNormalMode() so that a thaw can wait the whole rest again without
    // removing an item or playing "normal".
    void rest() {
        nextStep(0.2 * timeForOpponentItem(), [this] { setOpponentToGrabbingMode(); });
    }

    // The time that the timelines take is lost to the eating.
    void setOpponentToGrabbingMode() {
        m_phase = grabbing;
        // A time for grabbing and eating together: of 5 seconds for an item, 1 is rest and 4 are
        // set aside here.
        m_eatingTime = 0.8f * timeForOpponentItem();
        setItemType(opponent);
        qzPrint("EatingContestOpponentView::createNewItem");
        m_item = addPicture(m_opponent->itemPlaceHolder, itemType(opponent).image(0));
        // The new item stays hidden through "preGrabbing" and appears as "grabbing" begins.
        m_opponent->itemPlaceHolder->setVisible(false);
        m_opponent->runTimeline("preGrabbing", [this, began = Director::get().frame()] {
            if (levelHasEnded()) return;
            m_opponent->itemPlaceHolder->setVisible(true);
            m_opponent->runTimeline("grabbing", [this, began] {
                // If ice came in between, nothing happens here; unfreezeOpponent() starts the
                // eating instead.
                if (!isBusy(grabbing)) return;
                // Frames since the start of "preGrabbing" times the length of a frame: 30 frames
                // of 1/60 second are 0.5 seconds, so 3.5 of 4 remain for eating.
                const auto frames = double(Director::get().frame() - began);
                setOpponentToEatingMode(m_eatingTime - float(frames * Director::get().frameInterval()));
            });
        });
    }

    void setOpponentToEatingMode(float seconds) {
        m_phase = chewing;
        // Grabbing may have used up more than the time set aside; the eating then gets 0 seconds
        // rather than a negative time.
        m_eatingTime = std::max(seconds, 0.f);
        m_biteIndex = 0;
        m_opponent->itemPlaceHolder->setVisible(true);
        // Rounds up, with 1 as the least: 0 gives 1, 2.3 gives 3, and an exact 2 stays 2.
        startChewing(m_eatingTime, [](float times) { return std::max(std::ceil(times), 1.f); });
        eatTheRest(0.5);
    }

    // Spreads the bites that are left over the whole eating time.
    void eatTheRest(double pause) {
        // The pause keeps the finished item in place for a moment after its last bite.
        nextStep(m_eatingTime + pause, [this] { finishOpponentItem(); });
        m_opponent->repeatTimeline("eat", [this] { return isBusy(chewing); });
        // With 4 bites in 2 seconds the timer fires every 0.5 seconds and shows images 0 to 3;
        // then the index wraps to 0 and the timer cancels itself. Resumed at index 2, the two
        // remaining bites come a second apart.
        m_biteTimer =
            scope.every(m_eatingTime / float(itemType(opponent).bites - m_biteIndex), [this](float) {
                showPicture(m_item.get(), itemType(opponent).image(m_biteIndex));
                m_biteIndex = (m_biteIndex + 1) % itemType(opponent).bites;
                if (m_biteIndex == 0) scope.cancel(m_biteTimer);
                burst(m_model.particlesConfig, m_opponent->biteParticles,
                      middleOf(m_opponent->biteParticles));
            });
    }

    void destroyItemOpponent() {
        qzPrint("EatingContestOpponentView::destroyItemOpponent");
        // The timer goes first, because each bite changes the picture of m_item. Without an item
        // the rest does nothing, so a second call is harmless.
        scope.cancel(m_biteTimer);
        if (m_item) std::exchange(m_item, nullptr)->removeFromParent();
    }

    void stopOpponent() override {
        qzPrint("EatingContestOpponentView::levelFinished");
        m_opponent->stopLooping();
        destroyItemOpponent();
    }

    // --- Frost

    void freezeOpponent() {
        m_frost = frozen;
        stopChewing();
        // m_biteIndex is left as it is, so eatTheRest() can go on with the bites that remain.
        scope.cancel(m_biteTimer);
        // Takes the place of the pending step, so neither the end of a rest nor that of an item
        // comes up under the ice. A second freeze starts the full time again.
        nextStep(m_freezeTime, [this] { startOpponentUnfreeze(); });
        m_opponent->runTimelineAlone("freeze");
        playResource("opponentFreezeSound");
    }

    void startOpponentUnfreeze() {
        m_frost = thawing;
        playResource("opponnetUnfreezeSound");
        m_opponent->runTimelineAlone("unfreeze", [this] {
            // A new freeze during the thaw sets m_frost back to frozen, and the end of the older
            // "unfreeze" then must not release the opponent.
            if (m_frost == thawing && !levelHasEnded()) unfreezeOpponent();
        });
    }

    void unfreezeOpponent() {
        m_frost = none;
        // The timelines of the ice ran alone, so the endless one has to be started again.
        m_opponent->loopTimeline("automatic");
        if (m_phase == resting) return rest();
        // The grabbing is not played again: a wait of 0.3 of the eating time stands in for it, and
        // the full time follows. For 4 seconds that is 1.2 of waiting and 4 of eating.
        if (m_phase == grabbing)
            return nextStep(0.3 * m_eatingTime, [this] { setOpponentToEatingMode(m_eatingTime); });
        // An index of 0 would spread a whole item again. With 4 bites it becomes 3, so one bite is
        // left, and it falls at the end of the eating time, which starts over in full.
        if (m_biteIndex == 0) m_biteIndex = itemType(opponent).bites - 1;
        startChewing(m_eatingTime, [](float times) { return std::floor(times); });
        eatTheRest(1);
    }

    std::string m_gameName;
    std::vector<Booster> m_boosters;
    int m_freezeTime = 0;

    Weak<EatingContestView> m_view;
    // Keeps the scene with its outlets and timelines alive, although only its root node hangs in
    // the view.
    Ptr<EatingContestOpponentView> m_opponent;
    Ptr<Sprite> m_item;
    Phase m_phase = resting;
    Frost m_frost = none;
    // During the grabbing this covers grabbing and eating together, from the chewing on the eating
    // alone.
    float m_eatingTime = 0;
    int m_biteIndex = 0, m_stepTimer = 0, m_biteTimer = 0;
};

}  // namespace EatingContestGameV2

void registerEatingContestV2() {
    arcade::registerGame<EatingContestGameV2::EatingContestViewController>(
        "hotDogEatingContestV2", arcade::namesWithStars("eatingContest"));
}
