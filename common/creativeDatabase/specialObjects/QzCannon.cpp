/*
 * Fires cannonballs into the physical world of the cannon's layer, on a notification and then by
 * itself until the magazine is empty or a second notification stops it. createEngineNode() fills
 * the magazine, init() ties the notifications to fire() and stopFire(), and fire() makes a ball,
 * gives it a body and a push, and schedules the next shot. The ball belongs to the layer and
 * leaves it when the world ends.
 */
#include "QzCannon.h"

#include <cmath>
#include <numbers>

#include "CQZActionsInterfaces.h"
#include "CallMethod.h"
#include "CurrentPage.h"
#include "Director.h"
#include "GameHelpers.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "PhysicalWorld.h"
#include "Scheduler.h"
#include "qzLog.h"

using namespace stage;

namespace {
constexpr const char* automaticFire = "automatic fire";

// An object of the cannon's layer for as long as that layer's world lasts.
class QzCannonBall : public QzObject {
public:
    // The next visit may begin before the old world has ended.
    Appearance appearance() const override { return {.hasNode = !m_body, .tinted = true}; }

    PhysicalObject& makeBody(PhysicalObject::Material material) {
        m_body = std::make_unique<Body>(material, *this);
        return *m_body;
    }

private:
    struct Body : VisiblePhysicalObject {
        Body(Material material, QzCannonBall& owner)
            : VisiblePhysicalObject(material, owner.getEngineNode()), ball(owner), layer(owner.m_pLayer) {}
        // The body is a member of the ball, so taking the ball from the layer can destroy this
        // very object; nothing may follow that call. The weak pointer covers a layer that has gone
        // first.
        void onWorldDestruction() override {
            if (layer) layer->m_childObjects.take(&ball);
        }
        QzCannonBall& ball;
        Weak<QzLayer> layer;
    };
    std::unique_ptr<Body> m_body;
};

// On the page, where the cannon stands. Null, with a log line, when there is none to show.
QzCannonBall* spawnCannonball(const QzCannon& cannon, QzLayer& layer) {
    const std::string id = cannon.cannonballId.getString();
    const QzObject* model = CCreativeStructHelper::getObjectByQzId(&layer, id);
    if (IContentController* book = CQZActionsInterfaces::ms_pContentController; book && model) {
        auto* ball = static_cast<QzCannonBall*>(layer.add(std::make_unique<QzCannonBall>()));
        ball->setGenerated(true);
        ball->image = model->image;
        ball->m_actionGroups = model->m_actionGroups;
        ball->basePosition = cannon.basePosition;
        ball->zOrder = cannon.zOrder;
        book->loadObject(ball, ball->zOrder.getInt());
        if (ball->getEngineNode()) return ball;
        layer.remove(*ball);
    }
    qzLog(6, "QZ", "the cannon's layer has no cannonball %s with a picture", id.c_str());
    return nullptr;
}

float between(const CBaseFloat& least, const CBaseFloat& most) {
    return getRandomFloatInRange(least.getFloat(), most.getFloat());
}
}  // namespace

void QzCannon::init() {
    notificationGroup(*this, startFireNotificationId.getString()).then(callMethod(&QzCannon::fire));
    notificationGroup(*this, stopFireNotificationId.getString()).then(callMethod(&QzCannon::stopFire));
}

Node* QzCannon::createEngineNode(QzLayer*) {
    m_rounds = magazineSize.getInt();
    m_stopped = false;
    return Node::create();
}

void QzCannon::fire() {
    if (m_stopped || !getEngineNode() || !m_pLayer) return;
    // A shot by notification replaces the waiting automatic one; otherwise each would schedule a
    // successor and two chains of fire would run side by side.
    cancelAutomaticFire();
    if (m_rounds <= 0) return qzPrint("Cannon out of ammunition");
    QzCannonBall* ball = spawnCannonball(*this, *m_pLayer.get());
    // Without a ball no round is spent, but nothing is scheduled either, so the cannon rests until
    // the next notification.
    if (!ball) return;

    const float strength = between(minMuzzleVelocity, maxMuzzleVelocity);
    const float angle = between(minElevationAngle, maxElevationAngle) * std::numbers::pi_v<float> / 180;
    const Point impulse = Point{std::cos(angle), std::sin(angle)} * strength;
    PhysicalObject& body = ball->makeBody(
        {cannonballDensity.getFloat(), cannonballFriction.getFloat(), cannonballRestitution.getFloat()});
    const Size size = body.getDrawingBounds().size();
    // With a coefficient of 20 and a ball 50 wide, spin is 0.2 and impact.x falls between 0 and
    // 10.
    const float spin = rotationCoefficient.getFloat() / 100;
    const Point impact{getRandomFloatInRange(0, size.width * spin),
                       getRandomFloatInRange(0, size.height * spin)};
    m_pLayer->putIntoPhysicalWorld(body);
    body.applyLinearImpulse(impact, impulse);

    float wait = 0;
    if (--m_rounds > 0 && minFireRate.getFloat() > 0 && maxFireRate.getFloat() > 0) {
        // Rates are shots per minute, so the greatest rate gives the least wait: rates of 10 to 30
        // mean 2 to 6 seconds. The test above keeps zero out of the division and schedules nothing
        // after the last round.
        wait = getRandomFloatInRange(60 / maxFireRate.getFloat(), 60 / minFireRate.getFloat());
        // The node is compared as well as the cannon, so that a shot planned on one visit can't go
        // off after the cannon has got a new node.
        Director::get().scheduler().schedule(getEngineNode(), automaticFire,
                                             [cannon = Weak<QzCannon>(this), node = getEngineNode()](float) {
                                                 if (cannon && cannon->getEngineNode() == node)
                                                     cannon->fire();
                                             },
                                             {.interval = wait, .repeat = 0});
    }
    qzPrint("Cannon fired: velocity(%4.2f,%4.2f) impact(%4.2f,%4.2f) rounds(%d) next(%4.2f)", impulse.x,
            impulse.y, impact.x, impact.y, m_rounds, wait);
}

void QzCannon::stopFire() {
    // Holds until createEngineNode() runs again: until then a further fire notification does
    // nothing.
    m_stopped = true;
    cancelAutomaticFire();
}

void QzCannon::cancelAutomaticFire() const {
    if (Node* node = getEngineNode()) Director::get().scheduler().unschedule(node, automaticFire);
}
