/*
 * Runs a balloon-popping game out of the settings in a property list. init builds the scene and
 * the physical world and starts the first stage. A stage is a number of batches, and
 * addObjectsToWorld starts a timer that lets addBalloon send in one balloon at a time. Touches and
 * pictures that failed to load both end in countOff, which starts the next batch or posts that the
 * stage is won. After that the game rests until a notification repeats the stage or moves on to
 * the next. Timers and observers hang on m_scope, which ends with the game.
 */
#include "BalloonsHelper.h"

#include <algorithm>
#include <cmath>

#include "GameController.h"
#include "GameMoves.h"
#include "Journal.h"
#include "OwnPictures.h"
#include "PhysicalWorld.h"
#include "PostNotification.h"
#include "Random.h"

using namespace arcade;
using namespace stage;

namespace {

constexpr const char *background = "images/Backgrounds/balloonsbackground.jpg",
                     *popping = "images/bubbles/BalloonsParticles.plist";

// A balloon. It starts outside the world's frame and passes it; once it is wholly inside, it bounces off it.
class SpriteWithPhysicalObject : public Sprite {
public:
    // The body isn't solid yet, so that the balloon can cross the world's frame from outside.
    // steerInto makes it solid.
    void launch(PhysicalWorld& world, Point impulse) {
        world.add(m_body);
        m_body.applyLinearImpulse({}, impulse);
        m_body.setGroupIndex(-1);
        m_body.setSolid(false);
    }

    // One that would drift past a corner of the window is turned towards it.
    void steerInto(Size window) {
        // Once inside, a balloon is left to the world, which makes it bounce. The flag is never
        // taken back.
        if (m_isInside) return;
        const Rect box = boundingBox();
        // Changes the sign of a speed but not its size: beyond the left edge −3 becomes 3, beyond
        // the right edge 3 becomes −3. For a box that sticks out on both sides, the left or lower
        // edge decides.
        const auto steered = [](float speed, bool isBefore, bool isBeyond) {
            return isBefore ? std::abs(speed) : isBeyond ? -std::abs(speed) : speed;
        };
        const bool left = box.minX() < 0, below = box.minY() < 0;
        const bool right = box.maxX() > window.width, above = box.maxY() > window.height;
        const Point speed = m_body.velocity();
        m_body.setVelocity({steered(speed.x, left, right), steered(speed.y, below, above)});
        m_isInside = !(left || right || below || above);
        m_body.setSolid(m_isInside);
    }

private:
    VisiblePhysicalObject m_body{{.density = 0, .friction = 0, .restitution = 1}, this};
    bool m_isInside = false;
};

struct Launch {
    Point percent, impulse;
};

// From a quarter of the window beyond its left, lower or right edge, towards the middle.
Launch drawLaunch(Size window, int speed) {
    enum { fromLeft, fromBelow, fromRight };
    const int side = Random::below(3);
    // From 40 to 69 percent along the edge. Beyond 55 the sideways push turns negative, so that
    // the balloon heads back towards the middle.
    const float along = float(40 + Random::below(30));
    const int early = side == fromRight ? Random::below(4) : 0;
    const float aside = float(speed + Random::below(2)) * (along > 55 ? -1 : 1);
    // With speed 5 this is 9 to 12, against 5 or 6 sideways. From the left of a window of 1024 by
    // 768, the 9 gives trunc(1024 * 9 / 60) = 153 and the 5 gives trunc(768 * 5 / 60) = 64.
    const float ahead = float(speed + 4 + (side == fromRight ? early : Random::below(4)));
    const auto impulse = [&](float x, float y) {
        return Point{std::trunc(window.width * x / 60), std::trunc(window.height * y / 60)};
    };
    if (side == fromLeft) return {{-25, along}, impulse(ahead, aside)};
    if (side == fromBelow) return {{along, -25}, impulse(aside, ahead)};
    return {{125, along}, impulse(-ahead, aside)};
}

class BalloonsHelper : public TouchedLayer, public Game {
public:
    using Layer::init;
    void init(const ExternalLayerConfig&, IExternalLayerCallback*) override;
    void setCallback(IExternalLayerCallback*) override {}
    // Null when the settings couldn't be read, as init then stops before it has built anything.
    Node* getMainView() override { return m_settings ? this : nullptr; }

private:
    bool onTouchBegan(Touch& touch, const TouchEvent&) override;
    void onGameOver() override;
    void createWorld();
    void nextStage();
    void addObjectsToWorld();
    void addBalloon();
    void countOff();
    void clearBatch();
    void winStage();
    // Settings of a stage carry its number at the end of their key: "balloonsSizeStage2" for stage
    // 2.
    int ofStage(const char* key) const { return m_settings->intForKey(key + std::to_string(m_stage)); }

    Ptr<Dictionary> m_settings;
    Ptr<PhysicalWorld> m_world;
    Ptr<Node> m_balloonLayer = Node::create();
    std::vector<Ptr<SpriteWithPhysicalObject>> m_batch;  // in the order of their release
    // m_batchesLeft leaves out the batch in play. m_balloonsLeft counts those not yet popped,
    // including the m_toRelease that haven't appeared yet.
    int m_stage = 1, m_batchesLeft = 0, m_balloonsLeft = 0, m_toRelease = 0;
    int m_imageCounter = 0, m_nextZ = 0, m_releaseTimer = 0;
    WUX::GameScope m_scope;
};

void BalloonsHelper::init(const ExternalLayerConfig&, IExternalLayerCallback*) {
    Layer::init();
    setTouchPriority(1000);
    m_settings = Dictionary::createWithDictionary(readSettings("PopTheBalloonsConfig.plist"));
    if (!m_settings) return;
    Sprite* sky = addPicture(this, background);
    sky->setPosition(percentageToLocation({50, 50}));
    coverPage(*sky, background);
    addChild(m_balloonLayer.get(), 0, 500);
    m_scope.observe("BUBBLES CONTINUE TO NEXT LEVEL", [this] {
        ++m_stage;
        nextStage();
    });
    m_scope.observe("BUBBLES PLAY LEVEL AGAIN", [this] { nextStage(); });
    // The world has to exist before the first stage, because addBalloon launches into it.
    createWorld();
    nextStage();
}

void BalloonsHelper::onGameOver() {
    TouchedLayer::onGameOver();
    m_scope.end();
}

void BalloonsHelper::createWorld() {
    const Size window = contentSize();
    m_world = make<PhysicalWorld>(32, 0);
    m_world->setWorldBoundaries(window.width / 2, window.height / 2, window.width, window.height);
    m_scope.every(0, [this, window](float seconds) {
        m_world->update(seconds);
        // Steering follows the world's step, so that a course is corrected after the move and
        // before the next one.
        for (const auto& balloon : m_batch) balloon->steerInto(window);
    });
}

void BalloonsHelper::nextStage() {
    clearBatch();
    m_batchesLeft = ofStage("numOfBatchesInLevel");
    addObjectsToWorld();
}

void BalloonsHelper::addObjectsToWorld() {
    m_balloonsLeft = m_toRelease = ofStage("numOfObjectsAtEachBatchStage");
    if (m_toRelease < 1) return log(6, "QZ", "PopTheBalloonsConfig.plist: stage %d has no balloons", m_stage);
    // A balloon lies one level below the one released before it. With three batches left the first
    // gets 3, the next 2, then 1, and so on below zero.
    m_nextZ = m_batchesLeft--;
    Random::reseed();
    m_releaseTimer = m_scope.every(0.7, [this](float) { addBalloon(); });
}

void BalloonsHelper::addBalloon() {
    // The last release stops the timer first, so that it can't fire again whatever happens to this
    // balloon.
    if (--m_toRelease == 0) m_scope.cancel(m_releaseTimer);
    m_imageCounter = (m_imageCounter + 1) % 4;
    const std::string image = "images/bubbles/bubble_" + std::to_string(m_imageCounter) + ".png";
    auto* balloon = createPooled<SpriteWithPhysicalObject>(image);
    // A balloon without a picture counts as popped. Otherwise its batch could never be finished.
    if (!balloon) return countOff();
    growOwnPicture(*balloon, image);
    const Launch launch = drawLaunch(contentSize(), std::clamp(ofStage("balloonsSpeedStage"), 0, 1000));
    const int offset = Random::below(3);
    // The setting is in tenths of the picture's scale and varies by up to 2 either way: 6 gives
    // 0.4 to 0.8. The scale never falls below 0.3.
    const float size = float(ofStage("balloonsSizeStage")) + float(Random::below(2) ? -offset : offset);
    balloon->setName("balloon");
    balloon->setPosition(percentageToLocation(launch.percent));
    balloon->setScale(std::max(size / 10, 0.3f));
    balloon->launch(*m_world, launch.impulse);
    m_balloonLayer->addChild(balloon, m_nextZ--);
    m_batch.emplace_back(balloon);
}

bool BalloonsHelper::onTouchBegan(Touch& touch, const TouchEvent&) {
    // The batch is searched in the order of release, which is also from front to back, so the
    // foremost of overlapping balloons pops. Popped ones stay in the list, hidden, and are passed
    // over.
    const auto popped = std::ranges::find_if(m_batch, [&](const auto& balloon) {
        return balloon->visible() && balloon->contains(touch.location());
    });
    if (popped == m_batch.end()) return true;
    if (Node* particles = addParticles(popping, this, toNode(touch)))
        particles->setScale(pointsPerPixel(popping));
    (*popped)->setVisible(false);
    // This comes last because it may empty m_batch, after which `popped` points to nothing.
    countOff();
    return true;
}

void BalloonsHelper::countOff() {
    // Balloons still to be released are counted too, so a batch can't end before its last one has
    // come.
    if (--m_balloonsLeft > 0) return;
    clearBatch();
    m_batchesLeft > 0 ? addObjectsToWorld() : winStage();
}

void BalloonsHelper::clearBatch() {
    // A stage may be started anew at any time, so the release timer has to go along with the
    // balloons. Otherwise it would add to the next batch.
    m_scope.cancel(m_releaseTimer);
    m_balloonLayer->removeAllChildren();
    m_batch.clear();
}

void BalloonsHelper::winStage() {
    // m_stage itself moves on only when the page answers with "BUBBLES CONTINUE TO NEXT LEVEL".
    const bool isLast = m_stage == m_settings->intForKey("numOfStages");
    postNotification(isLast ? "BUBBLES GAME FINISHED" : "BUBBLES LEVEL FINISHED");
}

class CNativePopTheBalloonsLoader : public IExternalLayerLoader {
    IExternalLayer* create(const ExternalLayerConfig& config) override {
        return createPooled<BalloonsHelper>(config, nullptr);
    }
};

}  // namespace

void registerBalloonsHelper() {
    CExternalGameLayerFactory::instance().add("balloonsHelper",
                                              std::make_unique<CNativePopTheBalloonsLoader>());
}
