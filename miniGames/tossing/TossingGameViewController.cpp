/*
 * Plays one level of the tossing game, from loading its model to reporting the result. A flick in
 * the view reaches tossItem, which starts the item's engine. The engine's notification leads to
 * tossingEngineDone, where the landing is tested against the targets and scored. When the hit or
 * miss animation is over, tossableItemIsDone removes the item and checks whether the level has
 * ended. Several items can be under way at once, so they are kept by id, while m_total and
 * m_itemsLeft are shared by all of them.
 */
#include "GameMoves.h"
#include "TossingGame.h"
#include "TossingGameView.h"
#include "qzLog.h"

namespace TossingGame {

using namespace arcade;
using namespace stage;

class TossingGameViewController : public GameController {
public:
    ~TossingGameViewController() override { qzPrint("TossingGameViewController destructor"); }

private:
    bool build(const ExternalLayerConfig& config) override {
        qzPrint("TossingGameViewController::init");
        if (!m_model.load(config)) return false;
        m_view = readView<TossingGameView>(m_model.tossingGameZvbiFile, "TossingGameView",
                                           TossingGameItemView::classes().get());
        if (!m_view) return false;
        m_view->model = &m_model;
        // Must come before the targets are added, because addTargetView uses the placeholder for
        // them without a test.
        if (const std::string missing = m_view->missingOutlets(); !missing.empty())
            return refuse(m_model.tossingGameZvbiFile + lacksOutlets + missing);
        m_view->tossItem = [this](const TossingGameView::Flick& flick) { tossItem(flick); };
        m_view->updateNumberOfItems(m_itemsLeft = m_model.numberOfItems);
        for (const LevelTargetData& target : m_model.targets) addTargetView(target);
        return addItemView();
    }

    void onGameEnter() override {
        scope.observe("tossingEngineMoveDone", [this](const std::string&, WUX::NotificationData* data) {
            // Landings from other games arrive here too. The check on the id lets those pass by,
            // and tossingEngineDone relies on it when it looks the item up.
            if (data && m_items.contains(data->text("id"))) tossingEngineDone(data->text("id"));
        });
        for (const auto& target : m_targets)
            scope.after(target->data.delay, [target] { target->loopTimeline("backgroundAnimation"); });
    }

    void addTargetView(const LevelTargetData& data) {
        TossingGameTargetView* target = TossingGameTargetView::read(data);
        // A target that can't be read is left out and the level goes on, whereas an unreadable
        // first item makes build fail.
        if (!target) return;
        m_targets.emplace_back(target);
        m_view->targetsPlaceholder->addChild(target->rootNode);
        target->rootNode->setScale(data.scale);
        // The position goes from percent to a point of the page, then to the world, then to the
        // space of the root's parent. The root must therefore have been added to the placeholder
        // already.
        target->rootNode->setPosition(
            positionAt(target->rootNode, m_view->nodeToWorld() * m_view->pagePoint(data.position)));
    }

    bool addItemView() {
        static unsigned lastId = 0;  // of all games: each hears of every landing
        TossingGameItemView* item = TossingGameItemView::read(m_model.tossingItemZvbiFile);
        if (!item) return false;
        m_items[m_newestId = std::to_string(++lastId)] = item;
        m_view->itemPlaceholder->addChild(item->rootNode);
        item->rootNode->setPosition(0, 0);
        // The sprite is given to the view when its entrance has ended, so an item can't be flicked
        // while it is still appearing.
        item->runTimelineAlone("spawnItemAnimation",
                               [this, item] { m_view->setTossableSprite(item->sprite); });
        return true;
    }

    void tossItem(const TossingGameView::Flick& flick) {
        const auto newest = m_items.find(m_newestId);
        if (newest == m_items.end()) return;
        TossingGameItemView& item = *newest->second;
        const TossingParameters& how = m_model.tossing;
        TossingEngine& engine = *item.sprite->getEngine();
        engine.setPage(m_view.get());
        engine.setLeftBoundary(how.leftBoundary);
        engine.setRightBoundary(how.rightBoundary);
        engine.setCurveCoefficient(how.curve);
        // When the engine declines a flick, nothing has been counted yet and the view still has
        // the sprite, so the same item can be flicked again.
        if (!engine.init(item.sprite, C3DPoint(flick.from), C3DPoint(flick.to), flick.began,
                         TossingEngine::now(), how.wind, how.gravity, 0, how.tossingDuration, how.maxTossTime,
                         how.maxImpactHeight, how.minImpactHeight, m_newestId, "", "", ""))
            return;
        if (m_model.useTossingAnimation) item.runTimeline("tossingAnimation");
        scope.playEffect(m_model.resource("tossingSound"));
        m_view->setTossableSprite(nullptr);
        m_view->updateNumberOfItems(--m_itemsLeft);
        // The next item comes after a short delay and not after the landing, so the earlier one
        // may still be in flight.
        if (m_itemsLeft > 0) scope.after(0.2, [this] { addItemView(); });
    }

    void tossingEngineDone(const std::string& id) {
        TossingGameItemView& item = *m_items.at(id);
        const bool isHit = hitTarget(item.sprite);
        if (!isHit) scope.playEffect(m_model.resource("tossingMissSound"));
        item.runTimeline(isHit ? "hitAnimation" : "missAnimation", [this, id] { tossableItemIsDone(id); });
    }

    bool hitTarget(const Node* sprite) {
        // The targets are asked in the order of the level's list and the first hit ends the
        // search, so an item scores on one target at most.
        for (const auto& target : m_targets)
            if (TossingGameActiveSprite* area =
                    target->getActiveSprite(sprite->parentToWorld() * sprite->boundingBox())) {
                handleHit(*target, *area, worldPosition(sprite));
                return true;
            }
        return false;
    }

    void handleHit(TossingGameTargetView& target, TossingGameActiveSprite& area, Point where) {
        // A target of 50 points hit in an area of 150 percent adds 75. An area without a
        // percentage adds nothing but still counts as a hit.
        m_total += float(target.data.points) * (area.pointsPercentage / 100);
        // Flicks stop as soon as the score is enough for three stars, though the level ends later,
        // after the item's animation. Items already in flight can still score.
        if (calculateNumberOfStars() == 3) m_view->pauseGame();
        if (!area.animationToRun.empty()) target.runTimeline(area.animationToRun);
        scope.playEffect(target.data.hitSound);
        burst(target.data.hitParticles, &area, area.toNode(where));
        if (!m_model.isTutorial()) m_view->updateProgressBar(m_total, where);
    }

    int calculateNumberOfStars() const {
        // Counts down from the highest goal. With goals of 100, 200 and 400, a total of 250 fails
        // the third and meets the second, which gives 2.
        int stars = 3;
        while (stars > 0 && m_total < float(m_model.goals[size_t(stars - 1)])) --stars;
        return stars;
    }

    void tossableItemIsDone(const std::string& id) {
        const Ptr<TossingGameItemView> item = m_items.extract(id).mapped();
        // This is called at the end of one of the item's own timelines, so the item has to outlive
        // the call although the map no longer holds it.
        releaseLater(item);
        item->rootNode->removeFromParent();
        const int stars = calculateNumberOfStars();
        // Without three stars, the level waits until no items are left to toss and none are still
        // landing, as those could yet score. endLevel is asked last, so it isn't called while play
        // goes on. Several items may get here with three stars, and its answer decides whether the
        // closing is shown.
        if ((stars == 3 || (m_itemsLeft == 0 && m_items.empty())) && endLevel())
            m_view->handleLevelEnded(stars, [this, stars] { onLevelEnded(stars); });
    }

    void onLevelEnded(int stars) {
        qzPrint("Tossing game level has ended!!!!");
        // One star is enough for success. Without the star system the report is given 0 stars,
        // while the log line below still gets the real number.
        report(levelResults(stars > 0, m_model.level.isLast(), m_model.useStarSystem ? stars : 0,
                            "numberOfStars"));
        logOutcome("TossingGame", m_model.gameName.empty() ? "TossingGame" : m_model.gameName,
                   stars ? "Win" : "Lose", stars, m_model.levelNumber());
    }

    TossingGameModel m_model;
    Weak<TossingGameView> m_view;
    std::vector<Ptr<TossingGameTargetView>> m_targets;
    std::map<std::string, Ptr<TossingGameItemView>> m_items;  // by id, until their landing has ended
    std::string m_newestId;
    float m_total = 0;
    int m_itemsLeft = 0;
};

}  // namespace TossingGame

void registerTossingGame() {
    const auto naming = [](const arcade::Results& results) {
        std::string name = "tossingGame";
        // Each result adds its key and value behind dashes. The key "failure" with an empty value
        // gives "tossingGame-failure-", with the dash left at the end.
        for (const auto& [key, value] : results) name += "-" + key + "-" + value;
        return name;
    };
    arcade::registerGame<TossingGame::TossingGameViewController>("tossingGame", naming);
}
