/*
 * Turns a flick on a picture into a throw and decides whether it hit a target. The start of a
 * touch stores the time, and its end hands both touch points, both times and the object's settings
 * to the sprite's engine. When "tossingEngineMoveDone" arrives, a controller shared by the targets
 * on the stage tests the landing box against them and posts the outcome.
 */
#include "TossableObject.h"

#include <algorithm>

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CallMethod.h"
#include "CurrentPage.h"
#include "GameScope.h"
#include "GroupBuilder.h"
#include "ITouchPointProvider.h"
#include "PixelAwareBaseSprite.h"
#include "TossableSprite.h"
#include "qzLog.h"

using namespace stage;

Node* TossableObject::createEngineNode(QzLayer*) {
    // A record can be asked for a node more than once. The named group shows that the touch groups
    // are already there; a second pair would start each throw twice.
    if (constexpr const char* toss = "tossingEngineToss"; !getActionGroupByName(toss)) {
        group(*this, "onTouchesBegan").then(callMethod(&TossableObject::onTransformAreaTouchBegan));
        group(*this, "onTouchesEnded").named(toss).then(callMethod(&TossableObject::onTransformAreaTouchEnd));
    }
    const std::string path = WUX::CMService::lookForFile(image.getStringSafely(0));
    return path.empty() ? nullptr : TossableSprite::spriteWithFile(path);
}

void TossableObject::onTransformAreaTouchBegan() { m_touchBegan = TossingEngine::now(); }

void TossableObject::onTransformAreaTouchEnd() {
    const ITouchPointProvider* touch = CQZActionsInterfaces::ms_pTouchPointProvider;
    auto* sprite = dynamic_cast<TossableSprite*>(getEngineNode());
    if (!touch || !sprite || !enabled.getBool()) return;
    sprite->getEngine()->init(
        sprite, touch->getTouchBeganPoint(), touch->getTouchEndedPoint(), m_touchBegan, TossingEngine::now(),
        gravityX.getFloat(), gravityY.getFloat(), gravityZ.getFloat(), tossDuration.getFloat(),
        maxTossTime.getFloat(), maxImpactHeight.getFloat(), minImpactHeight.getFloat(), id.getString(),
        startNotification.getString(), endNotification.getString(), noTossNotification.getString());
}

// --- Targets

namespace {

// Decides every throw once, for all targets. It lives as long as one of them is on the stage.
class TargetController : public virtual Counted {
public:
    // The static reference is weak, so the targets keep the controller alive. The first one to
    // enter the stage creates it, and it ends when the last one lets go.
    static Ptr<TargetController> instance() {
        static Weak<TargetController> current;
        const Ptr<TargetController> controller = current ? current.get() : make<TargetController>();
        current = controller;
        return controller;
    }
    TargetController() {
        m_scope.observe("tossingEngineMoveDone", [this](const std::string&, WUX::NotificationData* data) {
            if (data) tossingEngineDone(*data);
        });
    }

    std::vector<const PixelAwareBaseSprite*> targets;

private:
    static bool isTargetHit(const PixelAwareBaseSprite& target, const Rect& box) {
        // For a box from (0, 0) to (100, 100) these are (50, 50) and the four corners. A drawn
        // spot at (25, 50) alone doesn't count as hit.
        const Point points[]{{box.midX(), box.midY()},
                             {box.minX(), box.minY()},
                             {box.minX(), box.maxY()},
                             {box.maxX(), box.minY()},
                             {box.maxX(), box.maxY()}};
        return std::ranges::any_of(points, [&](Point p) { return target.isNonTransparentPixel(p.x, p.y); });
    }

    void tossingEngineDone(WUX::NotificationData& data) {
        // A throw whose id doesn't lead to a tossable object is dropped without a notification.
        const auto* tossed =
            dynamic_cast<TossableObject*>(CCreativeStructHelper::getObjectByQzId(data.text("id")));
        if (!tossed) return;
        const bool hit = std::ranges::any_of(
            targets, [&](auto* target) { return isTargetHit(*target, data.rect("boundingBox")); });
        qzPrint("TargetController::tossingEngineDone object %s %s", tossed->image.getStringSafely(0).c_str(),
                hit ? "HIT target" : "MISS all in targets");
        auto& centre = WUX::NotificationCenter::sharedNotificationCenter();
        // The object's own notification goes out before the general one, which follows even if the
        // object names none.
        if (const std::string own = (hit ? tossed->hitNotification : tossed->missNotification).getString();
            !own.empty())
            centre.post(own);
        centre.post(hit ? "tossingEngineMoveHit" : "tossingEngineMoveMiss", &data);
    }

    WUX::GameScope m_scope;
};

class TargetPixelAwareSprite : public PixelAwareBaseSprite {
public:
    // The controller holds plain pointers, so a sprite must be taken off its list before it dies,
    // even if it never left the stage properly. A second call finds no controller and does
    // nothing.
    ~TargetPixelAwareSprite() override { unregister(); }
    void onEnterStage() override {
        PixelAwareBaseSprite::onEnterStage();
        m_controller = TargetController::instance();
        m_controller->targets.push_back(this);
    }
    void onLeaveStage() override {
        unregister();
        PixelAwareBaseSprite::onLeaveStage();
    }

private:
    void unregister() {
        // The local reference keeps the controller alive until the sprite is erased from its list,
        // even if this was the last target.
        if (const auto controller = std::exchange(m_controller, {})) std::erase(controller->targets, this);
    }

    Ptr<TargetController> m_controller;
};

}  // namespace

Node* QzTarget::createEngineNode(QzLayer*) {
    const std::string path = WUX::CMService::lookForFile(image.getStringSafely(0));
    auto* sprite = createPooled<TargetPixelAwareSprite>();
    return !path.empty() && sprite->initWithFile(path) ? sprite : nullptr;
}
