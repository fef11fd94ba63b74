/*
 * Wires up a baking game and runs its needle. Builder gives the needle, button, door, hint and
 * foods their groups, which talk to one another through notifications. In the fullest setup the
 * door posts ovenIsOpen, the food in its place posts inOven, the button posts bakeFirst, and the
 * needle then runs CQZRunBakingIndicator. While it moves, that action compares the needle's
 * position with two marks and advances the food from raw to ready to burned. The state lives
 * twice, in Oven for the action and in the variable foodState for the groups, so both have to be
 * reset together.
 */
#include <cmath>
#include <cstdio>

#include "Actions.h"
#include "BuildObjects.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "CookingStructs.h"
#include "CurrentPage.h"
#include "FeatureState.h"
#include "GameActionStructs.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "IImageReplacer.h"
#include "Kitchen.h"
#include "MiscCallBacks.h"
#include "ObjectSounds.h"
#include "PostNotification.h"
#include "Units.h"

// The child opens the oven, puts the food in and switches it on. A needle then passes the marks at which the
// food is ready and burned. Door and button are optional.

namespace kitchen::baking {
namespace {

// --- Notifications
constexpr const char* bakeFirst = "2828";
constexpr const char* bakeSecond = "startBakingIndicatorOnSecondObject";
constexpr const char* stopBaking = "2829";
constexpr const char* enableDoor = "2837";
constexpr const char* disableDoor = "2838";
constexpr const char* pointAtFood = "2839";
constexpr const char* pointAtButton = "2840";
constexpr const char* fadeNeedleOut = "2856";
constexpr const char* fadeNeedleIn = "2857";
constexpr const char* doorIsWaiting = "2885";
constexpr const char* ovenIsOpen = "2886";
constexpr const char* indicatorIsAtButton = "2887";
constexpr const char* endedReady = "2888";
constexpr const char* endedBurned = "2889";
constexpr const char* restart = "restartBakingIndicator";

struct FoodNames {
    const char *inOven, *elsewhere, *forAuthor;  // the last one starts the food's own first group
};
// Both foods go through the same code; these names keep their notifications apart, so that one
// food landing in the oven does not set off the other.
constexpr FoodNames firstFood{"2834", "2835", "2836"};
constexpr FoodNames secondFood{"secondBakedObjectInPlace", "secondBakedObjectNotInPlace",
                               "secondBakedObjectInPlaceInternal"};

constexpr const char* foodState = "foodBakingState";  // variable
// The numbers 0, 1 and 2 also go into the variable foodState, where the groups compare them, and
// the "0" written at start and restart means raw.
enum FoodState { raw, ready, burned };

constexpr const char* noDoor = "58888";  // an object with this id is only the place for the food

// --- The compound

class Builder {
public:
    // The order of the members matters: m_layer must be declared before m_button and m_door, whose
    // initializers search it.
    Builder(QzObjectStructBakingIndicator& game, const CompoundPlace& place)
        : m_game(game),
          m_layer(place.layer),
          m_button(find(m_layer, game.onOffObjectId)),
          m_door(game.ovenDoorId.getString() == noDoor ? nullptr : find(m_layer, game.ovenDoorId)) {}

    void build(const QzScene& scene) {
        m_game.type.setEnum(-1);
        buildIndicatorObject();
        if (m_button) buildOnOff(*m_button);
        if (m_door) buildOvenDoor(*m_door);
        // The foods are looked up by id and may be absent; the hint is built only together with
        // the first food, whose position it needs.
        if (QzObject* food = find(m_layer, m_game.bakedObjectId)) {
            if (QzObject* indicator = find(m_layer, m_game.touchIndicator))
                buildTouchIndicator(*indicator, *food);
            buildBakedObject(*food, true);
        }
        if (QzObject* food = find(m_layer, m_game.secondBakedObjectId)) buildBakedObject(*food, false);
        offerNextScene(find(scene, m_game.nextSceneObjectId), endedReady);
        // A hidden object starts the page off, since door and button may both be missing. It
        // enables the door and sets the variable back to raw.
        group(CCreativeStructHelper::addHiddenLabel(m_layer, "BakingIndicator init object"), "automatic")
            .then(notify(enableDoor), setVariable(foodState, "0"));
    }

private:
    // The action has just two flags for these three cases: `second` is the one where both are
    // false.
    enum class Run { reset, first, second };
    GroupBuilder::Action run(Run what) const {
        return action<QzActionStructBakingIndicator>("runBakingIndicator", [&](auto& a) {
            a.reset = what == Run::reset;
            a.firstObject = what == Run::first;
            a.gameStruct = &m_game;
        });
    }

    void buildIndicatorObject() {
        const Percentages start = m_game.startPosition.getPos();
        QzObject& needle = CCreativeStructHelper::addPicture(m_layer, m_game.indicatorImages, start);
        if (m_game.hideIndicatorOnStart.getBool()) needle.visible.setBool(false);
        // Coming to the page resets the oven, so food left burned on an earlier visit does not
        // stay so.
        group(needle, "automatic").then(run(Run::reset));
        notificationGroup(needle, bakeFirst).then(run(Run::first));
        notificationGroup(needle, bakeSecond).then(run(Run::second));
        // Stopping leaves the needle where it is, and the food keeps its state. A later bakeFirst
        // goes on from there.
        notificationGroup(needle, stopBaking).then(stopRunningActions());
        notificationGroup(needle, fadeNeedleOut).then(fadeOut(0.4f));
        notificationGroup(needle, fadeNeedleIn).then(show(), fadeIn(0.4f));
        // Besides the oven's state, a restart puts back what the child sees: the variable, the
        // first image and the needle's place.
        notificationGroup(needle, restart)
            .then(run(Run::reset), setVariable(foodState, "0"), showImage(0), moveTo(start, 0.2f));
    }

    void buildOnOff(QzObject& button) const {
        // Switching on is shared by the child's press and, in an oven without a door, by the
        // food's arrival.
        const auto switchOn = [](GroupBuilder& steps) {
            steps.then(notify(bakeFirst), notify(hideIndicator), setVariable(buttonIsOn, "1"));
        };
        group(button, "automatic").then(setVariable(buttonIsOn, "0"));
        switchOn(group(button, "onTouchesBegan").whenIs(buttonIsOn, 0));
        group(button, "onTouchesBegan")
            .whenIs(buttonIsOn, 1)
            .then(notify(stopBaking), setVariable(buttonIsOn, "0"));
        // With a door the child has to press the button. Without one the oven switches itself on a
        // second after the food is in.
        if (m_door)
            notificationGroup(button, firstFood.inOven).then(enable());
        else
            switchOn(notificationGroup(button, firstFood.inOven).then(enable(), delay(1)));
        // Stopping raw food matches neither condition, so the button stays enabled and baking can
        // be taken up again. Once the food is ready or burned, stopping is final.
        notificationGroup(button, stopBaking).whenIs(foodState, ready).then(disable(), notify(endedReady));
        notificationGroup(button, stopBaking).whenIs(foodState, burned).then(disable(), notify(endedBurned));
        startsEnabled(button, false);
    }

    // A disabled door hears only of groups that enable it.
    static void buildOvenDoor(QzObject& door) {
        group(door, "automatic").then(notify(doorIsWaiting));
        group(door, "onTouchesBegan")
            .then(nextImage(), disable(), notify(stopIndicator),
                  delay(0.15f))  // or the stop ends the next hint
            .then(notify(ovenIsOpen));
        // The door disabled itself when it was opened, so it has to be enabled before it can go
        // on. Its image changes half a second later.
        notificationGroup(door, firstFood.inOven)
            .then(enable(), delay(0.5f), notify(disableDoor))
            .then(nextImage());
        notificationGroup(door, disableDoor).then(disable());
        notificationGroup(door, enableDoor).then(enable());
        startsEnabled(door, door.enabled.getBool());
    }

    void buildTouchIndicator(QzObject& indicator, const QzObject& food) const {
        // The hint waits at the first thing to touch, which is the door or, without one, the food.
        indicator.basePosition = (m_door ? *m_door : food).basePosition;
        cueIndicator(indicator, {pointAtFood, pointAtButton});
        notificationGroup(indicator, ovenIsOpen)
            .then(moveTo(food.basePosition.getPos(), 0.5f))
            .then(delay(1))
            .then(notify(pointAtFood));
        // Without a door the oven starts by itself, so there is no button to point at.
        if (m_button && m_door)
            notificationGroup(indicator, firstFood.inOven)
                .then(moveTo(m_button->basePosition.getPos(), 1))
                .then(show())
                .then(notify(pointAtButton), notify(indicatorIsAtButton));
        notificationGroup(indicator, stopIndicator).then(stopRunningActions());
        notificationGroup(indicator, hideIndicator).then(hide());
    }

    void buildBakedObject(QzObject& food, bool isFirst) const {
        const FoodNames& names = isFirst ? firstFood : secondFood;
        if (!food.m_actionGroups.empty())
            GroupBuilder(*food.m_actionGroups[0]).onNotification(names.forAuthor);
        // Behind a door the food can't be dragged until ovenIsOpen. Without a door it posts that
        // notification itself, which also sets the hint going.
        if (m_door)
            startsEnabled(food, false);
        else
            group(food, "automatic").then(enable(), notify(ovenIsOpen));

        // Without a button, picking up the food is what stops the baking.
        group(food, "onTouchesBegan")
            .then(notify(hideIndicator), notify(stopIndicator), m_button ? nullptr : notify(stopBaking));
        group(food, "onTouchesMoved").then(moveToTouch());
        // The place is looked up by ovenDoorId even when that is the id for no door: the object
        // with that id still marks where the food belongs.
        group(food, "onTouchesEnded")
            .then(isInPlace(food.id.getString(), m_game.ovenDoorId.getString(),
                            m_game.inPlaceTolerance.getInt(), names.inOven, names.elsewhere));
        // Without a button the first food starts baking on arrival and stays enabled, so that it
        // can be taken out again. Otherwise it is locked in.
        notificationGroup(food, names.inOven)
            .then(notify(names.forAuthor))
            .then(isFirst && !m_button ? notify(bakeFirst) : disable());
        notificationGroup(food, names.elsewhere).then(glideHome(food, 0.5f));
        if (isFirst) notificationGroup(food, ovenIsOpen).then(enable());
    }

    QzObjectStructBakingIndicator& m_game;
    QzLayer& m_layer;
    QzObject *m_button, *m_door;
};

void CQZCompoundBakingIndicator(QzObjectStructBakingIndicator& game, const CompoundPlace& place) {
    Builder(game, place).build(place.scene);
}

// --- The needle

// Baking may be stopped and taken up again: each mark counts once.
struct Oven : WUX::FeatureState {
    FoodState food = raw;
    stage::Weak<QzActionsGroup> baking;  // the group that moves the needle
};

// Moves the needle and judges the food by where the needle is, not by time, so a run that begins
// halfway meets the same marks.
class CQZRunBakingIndicator : public stage::MoveTo {
public:
    void init(const QzActionStructBakingIndicator& data, const ActionInfo& info) {
        m_game = data.gameStruct;
        m_info = info;
        m_foodId = (data.firstObject ? m_game->bakedObjectId : m_game->secondBakedObjectId).getString();

        float low, high;
        // The range is given in percent of the way, such as "40-70"; text that doesn't hold two
        // numbers counts as 0-100. With the needle going from x = 20 to x = 80, the example puts
        // the marks at 44 and 62.
        if (sscanf(m_game->successRange.getString().c_str(), "%f-%f", &low, &high) != 2) low = 0, high = 100;
        const stage::Point start = Qz2Engine::point(m_game->startPosition),
                           end = Qz2Engine::point(m_game->endPosition);
        const auto mark = [&](float percent) {
            return stage::Point{std::lerp(start.x, end.x, percent / 100),
                                std::lerp(start.y, end.y, percent / 100)};
        };
        m_way = end - start;
        m_readyAfter = mark(low);
        m_burnedAfter = mark(high);
        // The goal is the fixed end and the duration the full one at each start, however much of
        // the way is left.
        MoveTo::init(m_game->bakingDuration.getFloat(), end);
    }

    void update(float progress) override {
        MoveTo::update(progress);
        // Both are weak or may be empty once the page's objects are gone, so they are checked at
        // each step.
        if (!m_game || !m_info.pQzObject) return;
        Oven& oven = WUX::pageState<Oven>();
        // The sound and the first notification come with the first step that moves, not with init,
        // and burned food gets neither. Particles for baking are added to raw food only, so food
        // that is already ready keeps its own.
        if (!std::exchange(m_started, true) && oven.food != burned) {
            playSoundOf(m_info.pQzObject.get(), m_game->bakingInProgressSound.getString(), 1, 500);
            if (oven.food == raw) addParticles(m_game->bakingParticle);
            postNotification("foodIndicatorChangedToBaking");
        }
        if (oven.food == raw && isPast(m_readyAfter))
            passMark(oven.food = ready, m_game->readySound, m_game->readyParticle,
                     "foodIndicatorChangedToReady");
        // This is a second `if`, not an `else`: one long step may carry the needle past both
        // marks, and then both are passed in order.
        if (oven.food == ready && isPast(m_burnedAfter)) {
            MiscCallBacks::book().stopSoundsOnLayer(m_info.pQzLayer.get());
            passMark(oven.food = burned, m_game->burnedSound, m_game->burnedParticle,
                     "foodIndicatorChangedToBurned");
        }
        // Reaching the end counts as switching off, so the groups that listen to stopBaking handle
        // both cases.
        if (progress == 1) postNotification(stopBaking);
    }

private:
    bool isPast(stage::Point mark) const {  // whichever way the needle goes
        // The product is positive once the needle is beyond the mark in its direction of travel.
        // Going from 80 to 20 with a mark at 50, x = 45 gives -5 * -60 = 300, while x = 55 gives
        // -300. Standing exactly on the mark does not count.
        const stage::Point beyond = target()->position() - mark;
        return beyond.x * m_way.x + beyond.y * m_way.y > 0;
    }

    void passMark(FoodState mark, const CBaseString& sound, const CBaseString& particles,
                  const char* notification) const {
        CQZActionsInterfaces::ms_pImageReplacer->replaceSpriteImage(m_info.pQzObject.get(),
                                                                    IImageReplacer::none);
        playSoundOf(m_info.pQzObject.get(), sound.getString());
        addParticles(particles);
        // The variable is set before the notification goes out, so a group that checks foodState
        // on hearing it finds the new value.
        WUX::variables().setVar(foodState, float(mark));
        postNotification(notification);
    }

    // Over the food, in place of those before.
    void addParticles(const CBaseString& file) const {
        constexpr int tag = 22335;
        const QzObject* food = CCreativeStructHelper::getObjectByQzId(m_info.pQzLayer.get(), m_foodId);
        const stage::Node* node = food ? food->getEngineNode() : nullptr;
        if (!node || !node->parent()) return;
        // The tag finds the particles of the mark before, which have to go first, or the effects
        // would pile up over the food.
        if (stage::Node* before = node->parent()->childByTag(tag)) before->removeFromParent();
        if (stage::Node* particles =
                MiscCallBacks::addParticles(file.getString(), food, node->parent(), node->zOrder() + 1,
                                            node->position() + Qz2Engine::point(m_game->particleOffset)))
            particles->setTag(tag);
    }

    stage::Weak<QzObjectStructBakingIndicator> m_game;
    ActionInfo m_info;
    std::string m_foodId;
    stage::Point m_way, m_readyAfter, m_burnedAfter;
    bool m_started = false;
};

// Either resets the oven, which needs no action and returns null, or returns the action that moves
// the needle. The food's state is left alone on a start, which is what lets stopped baking
// continue.
stage::Action* runBakingIndicator(const QzActionStructBakingIndicator& data, const ActionInfo& info) {
    if (!gameOf(data)) return nullptr;
    Oven& oven = WUX::pageState<Oven>();
    if (!data.reset) {
        // The group is remembered so that a later reset, which runs in another group, can stop it.
        oven.baking = info.pQzActionsGroup;
        return stage::createPooled<CQZRunBakingIndicator>(data, info);
    }
    // A needle that went on would burn the fresh food at once.
    if (oven.baking && oven.baking->m_run) {
        stopGroup(*oven.baking.get());
        CQZActionsInterfaces::ms_pGraphicInteface->stopSounds(info.pQzObject->m_playingSounds);
    }
    oven.food = raw;
    return nullptr;
}

}  // namespace
}  // namespace kitchen::baking

void registerBaking() {
    CCompundsFactory::instance().add("compoundBakingIndicator", kitchen::baking::CQZCompoundBakingIndicator);
    CActionsFactory::instance().add("runBakingIndicator", kitchen::baking::runBakingIndicator);
}
