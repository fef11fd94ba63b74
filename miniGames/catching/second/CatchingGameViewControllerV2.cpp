/*
 * Builds a level's playfield and its shooting opponents, and turns each shot into a wind-up
 * followed by a flying item. The model is loaded first, since it names the scene files; the
 * playfield is read next, then one scene for each opponent of the level. A shot picks an opponent,
 * runs its pre-shot timeline and, when that ends, hands the release point to the playfield, which
 * makes the item. One index serves both m_opponents and the model's levelOpponents, so the two
 * must keep the same order.
 */
#include "CatchingGameViewV2.h"
#include "CatchingGames.h"
#include "GameMoves.h"
#include "qzLog.h"

namespace CatchingGameV2 {

using namespace arcade;
using namespace stage;

// Only its root node is shown. Its timelines are "automatic" (again and again), "preItemShot",
// "postItemShot", "preBombShot" and "postBombShot".
class CatchingGameOpponentView : public Layer, public SceneRoot {
public:
    Outlet<> rootNode{*this, "m_rootNode"}, itemReleasePosition{*this, "m_itemReleasePosition"};
    // Indexed by isBomb and true from the start of a wind-up until its item is released. The flags
    // are separate, so a bomb's wind-up does not release a waiting ball.
    bool isAiming[2]{};  // a ball, a bomb
};

// Makes the sprites of an opponent that show the picture which their property "ResourceName" names.
class CatchingGameOpponentSpriteLoader : public WUX::LoaderOf<Sprite> {
public:
    explicit CatchingGameOpponentSpriteLoader(Texts pictures) : m_pictures(std::move(pictures)) {}

private:
    void onString(Node& node, Node*, const std::string& property, const std::string& value,
                  WUX::ZvbSimpleReader&) override {
        if (property == "ResourceName") showPicture(static_cast<Sprite*>(&node), textFor(m_pictures, value));
    }

    Texts m_pictures;
};

class CatchingGameViewController : public catching::Rules {
    const catching::Model& model() const override { return m_model; }

    bool build(const ExternalLayerConfig& config) override {
        qzPrint("CatchingGameViewController::init");
        if (!m_model.load(config)) return false;
        m_view = readView<CatchingGameView>(m_model.resource("mainZVBFile"), "CatchingGameView");
        if (!prepare(m_view.get())) return false;
        // Each of the two timer labels may be absent from the scene, so only here does the lack of
        // both stop the level.
        if (!m_view->hasTimer())
            return refuse("its scene file has neither m_digitalTimer nor m_digitalTimerBM");
        for (const OpponentLevelData& opponent : m_model.levelOpponents)
            if (!addOpponentView(opponent)) return false;
        return true;
    }

    // The pictures of every kind are those of the first.
    bool addOpponentView(const OpponentLevelData& data) {
        const auto classes = make<WUX::NodeLoaderLibrary>();
        // Registered before the scene is read, because the reader needs the loader when it meets a
        // sprite of this class.
        classes->registerLoader("CatchingGameOpponentSprite",
                                make<CatchingGameOpponentSpriteLoader>(m_model.opponents[0].resources).get());
        auto* opponent =
            readScene<CatchingGameOpponentView>(m_model.opponents[data.opponentIndex].zvbiFilePath,
                                                "CatchingGameOpponentView", nullptr, classes.get());
        if (!opponent) return false;
        m_opponents.emplace_back(opponent);
        // Only the root node goes into the playfield, so the timelines must act on it, and
        // m_opponents keeps hold of the layer itself.
        opponent->timelines().setRootNode(opponent->rootNode);
        opponent->loopTimeline("automatic");
        m_view->addOpponent(opponent->rootNode, m_view->pagePoint(data.position));
        opponent->rootNode->setScale(data.scale.x, data.scale.y);
        return true;
    }

    void onGameEnter() override {
        if (m_model.level.number != 1) return;
        // The tutorial shot is a ball from the first opponent, half a second after the game is
        // entered.
        scope.after(0.5, [this] {
            qzPrint("CatchingGameViewController:: start tutorial");
            runPreShotAnimation(0, false);
        });
    }

    std::vector<float> shootingTimes(int gaps) const override { return m_model.drawShootingTimes(gaps); }

    void shoot(bool isBomb) override {
        runPreShotAnimation(size_t(getRandomIntInRange(0, int(m_opponents.size()))), isBomb);
    }

    // The item leaves the cannon when the timeline has ended, or when the next shot starts it anew.
    void runPreShotAnimation(size_t index, bool isBomb) {
        CatchingGameOpponentView& opponent = *m_opponents[index];
        // A second shot of the same kind may come during the wind-up. If opponent 0 is still
        // aiming a ball, that ball is released here and its flag cleared, then the flag is set
        // again for the new one, so two shots still give two balls.
        if (opponent.isAiming[isBomb]) onPreShotAnimationEnded(index, isBomb);
        opponent.isAiming[isBomb] = true;
        opponent.runTimeline(isBomb ? "preBombShot" : "preItemShot",
                             [this, index, isBomb] { onPreShotAnimationEnded(index, isBomb); });
        // Sound and particles belong to the start of the wind-up, not to the release.
        scope.playEffect(m_model.resource("cannonShotSound"));
        burst(m_model.resource("cannonShotPlist"), opponent.itemReleasePosition);
    }

    void onPreShotAnimationEnded(size_t index, bool isBomb) {
        qzPrint("CatchingGameViewController:: onPreShotAnimationEnded");
        CatchingGameOpponentView& opponent = *m_opponents[index];
        opponent.isAiming[isBomb] = false;
        // The release point is read at this moment and in world coordinates, so it is right even
        // if the timeline has moved it.
        m_view->createFlyingItem(isBomb, worldPosition(opponent.itemReleasePosition),
                                 m_model.levelOpponents[index].scale);
        opponent.runTimeline(isBomb ? "postBombShot" : "postItemShot");
    }

    void pauseOpponents() override {
        for (const auto& opponent : m_opponents) opponent->stopLooping();
    }

    CatchingGameModel m_model;
    Weak<CatchingGameView> m_view;
    std::vector<Ptr<CatchingGameOpponentView>> m_opponents;  // as in the level
};

}  // namespace CatchingGameV2

void registerCatchingGameV2() {
    arcade::registerGame<CatchingGameV2::CatchingGameViewController>("catchingGameV2",
                                                                     arcade::levelNames("catchingGame"));
}
