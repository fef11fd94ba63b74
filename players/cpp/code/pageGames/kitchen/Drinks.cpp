/*
 * Builds two games in which objects of the page work together through notifications and a few
 * variables. Moving the vessel tells whether it is over its target, and the mask glides or stops
 * accordingly until it reports a full glass. For the milkshake the glass must first be dragged
 * into the blender, and a full glass then unlocks the button that blends it. For the drink the
 * straw sends the same mask back to where it began. Pouring works only while the state variable is
 * 1, so each game has to set it before the vessel reacts.
 */
#include <algorithm>

#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "CookingStructs.h"
#include "DataStructs.h"
#include "FindLayers.h"
#include "GameActionStructs.h"
#include "GameHelpers.h"
#include "INotificationExecutor.h"
#include "ImageStructs.h"
#include "Kitchen.h"
#include "LogicStructs.h"
#include "ShownLayers.h"
#include "qzLog.h"

// A milkshake is blended, and a drink is drunk through a straw. Both are poured first: while the vessel is
// held over its target, the "mask", a picture that stands for the level, glides to where the liquid is.

namespace kitchen::drinks {
namespace {
using namespace CCreativeStructHelper;

// --- Notifications
constexpr const char* pouring = "2841";  // at every move of the vessel over its target
// Sent at moves away from the target and whenever the vessel is let go, so it may come many times
// in a row and its receivers must bear that.
constexpr const char* notPouring = "2842";
constexpr const char* glassSettled = "2843";
constexpr const char* glassIsFull = "2844";
constexpr const char* glassInBlender = "2845";
constexpr const char* glassElsewhere = "2846";
constexpr const char* blenderOn = "2847";
constexpr const char* blenderOff = "2848";
constexpr const char* blended = "2849";
constexpr const char* blenderIsQuiet = "blenderIsQuiet";
constexpr const char* strawHeld = "2851";
constexpr const char* strawReleased = "2852";
constexpr const char* glassIsEmpty = "2853";

// --- Variables
constexpr const char* milkshakeState =
    "milkshakeState";  // 0: the glass is dragged, 1: it can be filled, 2: full
// Turns 1 at the first move over the target, so that the following moves don't start the particles
// again.
constexpr const char* streamIsShown = "milkshakeParticleRunning";
constexpr const char* streamIsHeard = "pouringSoundIsPlaying";
// Turns 1 as soon as pouring begins, not when the glass is full, and 0 when it has been emptied;
// it decides whether the straw drinks or slurps.
constexpr const char* liquidInGlass = "liquidInGlass";

// Gives a Lua condition, for "milkshakeState" the text "return (milkshakeState == 0 or
// milkshakeState == nil)". The nil part makes it hold before anything has set the variable.
std::string isZeroOrUnset(const std::string& variable) {
    return "return (" + variable + " == 0 or " + variable + " == nil)";
}

// --- Pouring; `Game` is the record of either compound

template <class Game>
void createPouringAnimation(const Game& game, const QzLayer& layer) {
    // Vessel and target are looked for in the compound's layer only, whereas the liquid and its
    // mask may lie anywhere in the scene. If one of the two is missing, neither gets a group.
    QzObject* vessel = getObjectByQzId(&layer, game.pouringObjectId.getString());
    const QzObject* target = getObjectByQzId(&layer, game.pouringInPlaceId.getString());
    if (!vessel || !target)
        return qzLog(
            6, "QZ",
            "CQZCompoundMilkShake::createMilkAnimation cant find objects with pPouringObject or qzInPlaceId");

    // State 1 is the only one in which the vessel follows the finger: in state 0 the glass isn't
    // in place yet, and in state 2 it is full. The tolerance of 0 asks for the vessel to lie on
    // the target's picture.
    group(*vessel, "onTouchesMoved")
        .whenIs(milkshakeState, 1)
        .then(moveToTouch(), tiltTowards(*vessel, *target, 90),
              isInPlace(vessel->id.getString(), target->id.getString(), 0, pouring, notPouring),
              notify(hideIndicator), notify(stopIndicator));
    // Letting go ends the pouring wherever the vessel is, since no further move would report that
    // it has left the target.
    group(*vessel, "onTouchesEnded")
        .then(glideHome(*vessel, 0.8f), springy(turnHome(*vessel, 0.8f)), notify(notPouring));

    auto stream = action<QzActionStructParticleWithFile>("startParticleWithFile");
    stream->particlesPlist = game.pouringParticle;
    stream->basePosition = game.pouringParticleOffset;
    stream->zOrder.setInt(1);
    // Without a particle file the stream is dropped, but the rest of the pouring stays as it is.
    if (game.pouringParticle.getString().empty()) stream = nullptr;
    // Of twenty moves over the target the first finds 0 or nil and starts the stream; the other
    // nineteen find 1 and do nothing, until the vessel leaves and the variable is 0 again.
    notificationGroup(*vessel, pouring)
        .when(isZeroOrUnset(streamIsShown))
        .then(std::move(stream), setVariable(streamIsShown, "1"));
    notificationGroup(*vessel, notPouring).then(setVariable(streamIsShown, "0"), action("stopParticles"));
}

template <class Game>
void createLiquidFillingAnimation(const Game& game, const QzScene& scene) {
    const QzObject* liquid = getObjectByQzId(&scene, game.liquidId.getString());
    QzObject* mask = getObjectByQzId(&scene, game.liquidMaskId.getString());
    if (!liquid || !mask)
        return qzLog(6, "QZ",
                     "CQZCompoundMilkShake::createSpillingAnimation cant find objects with pLiquidObject or "
                     "pLiquidMaskObject");

    // The move gets 3 seconds from wherever the mask stands. If pouring stops after two thirds of
    // the way, the last third takes 3 seconds again.
    notificationGroup(*mask, pouring).then(arriveAt(liquid->basePosition.getPos(), 3, glassIsFull));
    notificationGroup(*mask, notPouring).then(stopRunningActions());
}

// --- The milkshake

void createIndicator(QzObject& indicator) {
    // The cues must be dealt out before the two groups below are added, because they go by
    // position: an indicator with a single group of its own would otherwise have its stopping
    // group taken for the second one.
    cueIndicator(indicator, {glassSettled, glassIsFull});
    notificationGroup(indicator, stopIndicator).then(stopRunningActions());
    notificationGroup(indicator, hideIndicator).then(hide());
}

void createEntranceAnimation(QzObjectStructMilkShake& game, const QzLayer& layer) {
    // The entrance needs an object that is enabled, as the compound's own is not. With no such
    // object in the layer the glass never gets its groups, so it can't be dragged.
    const auto carrier = std::ranges::find_if(layer.m_childObjects,
                                              [](const auto& object) { return object->enabled.getBool(); });
    if (carrier == layer.m_childObjects.end()) return;
    group(**carrier, "automatic")
        .atEveryTrigger()  // it may be the button, which is disabled by then
        .then(action<QzActionStructMilkshakeEntrance>("milkShakeEntranceAnimation",
                                                      [&](auto& a) { a.milkShakeObject = &game; }));
}

void createOnOffButton(const QzObjectStructMilkShake& game, QzObject& button) {
    const std::string click = game.blendingStartStop.getString();
    // The conditions below compare with 0 and 1 and not with nil, so the variable needs a value
    // before the first touch.
    group(button, "automatic").then(setVariable(buttonIsOn, "0.0"));
    notificationGroup(button, glassIsFull).then(enable());
    group(button, "onTouchesBegan")
        .whenIs(buttonIsOn, 0)
        .then(notify(blenderOn), notify(hideIndicator), notify(stopIndicator), setVariable(buttonIsOn, "1.0"),
              nextImage(), playSound(click), playSound(game.blending.getString()),
              arriveAt(button.basePosition.getPos(), 3, blended));  // a timer: the button stays where it is
    // Switching off early also ends the 3 seconds of blending, and the next start counts them from
    // the beginning.
    group(button, "onTouchesBegan")
        .whenIs(buttonIsOn, 1)
        .then(notify(blenderOff), setVariable(buttonIsOn, "0.0"), nextImage())
        .then(action<QzActionStructNotification>(  // the timer and all sounds, so the click comes afterwards
            "stopRunningActions", [](auto& a) { a.notificationIdentifyer.setString(blenderIsQuiet); }));
    notificationGroup(button, blenderIsQuiet).then(playSound(click));
    // When the time is up the button is disabled for good on this visit. If it has been switched
    // off meanwhile, the variable is 0 and nothing happens.
    notificationGroup(button, blended).whenIs(buttonIsOn, 1).then(disable(), stopSound());
    startsEnabled(button, false);
}

void CQZCompoundMilkShake(QzObjectStructMilkShake& game, const CompoundPlace& place) {
    game.type.setEnum("lable");
    game.enabled.setBool(false);
    game.visible.setBool(false);
    createPouringAnimation(game, place.layer);
    createLiquidFillingAnimation(game, place.scene);
    if (QzObject* indicator = find(place.scene, game.touchIndicator)) createIndicator(*indicator);
    // This comes before the button is set up, which disables it: until then the button may be the
    // only enabled object that can carry the entrance.
    createEntranceAnimation(game, place.layer);
    if (QzObject* button = find(place.layer, game.onOffObjectId)) createOnOffButton(game, *button);
}

// For one object of the glass, which moves the layer for all.
void addGlassStart(QzObject& part) {
    group(part, "automatic").then(setVariable(milkshakeState, "0"));
    // The glass bobs in the blender but not while it is dragged. Both moves take 0.4 seconds,
    // which fills the 0.8 of a round, and +3 and -3 cancel out, so the layer doesn't drift.
    notificationGroup(part, glassIsFull)
        .orOn("automatic")
        .every(0.8f)
        .onLayer()
        .when("return (milkshakeState == 2 or milkshakeState == 1)")
        .then(springy(moveBy({0, 3}, 0.4f)))
        .then(springy(moveBy({0, -3}, 0.4f)));
    notificationGroup(part, blenderOn).onLayer().then(fadeOut(2));
}

void addGlassDragging(QzObject& part, const QzObjectStructMilkShake& game, Percentages home) {
    // From state 1 on the glass is fixed. The indicator's group above has no such condition, so it
    // goes away at any drag.
    const std::string canBeDragged = isZeroOrUnset(milkshakeState);
    group(part, "onTouchesMoved").then(notify(hideIndicator)).then(notify(stopIndicator));
    group(part, "onTouchesMoved").onLayer().when(canBeDragged).then(moveToTouch());
    group(part, "onTouchesEnded")
        .onLayer()
        .when(canBeDragged)
        .then(isInPlace("0", game.mixedInPlaceId.getString(), 10, glassInBlender, glassElsewhere));
    // The state changes in the same step as the glide begins, which ends the dragging and opens
    // the pouring.
    notificationGroup(part, glassInBlender)
        .onLayer()
        .then(springy(moveTo(game.mixedLayerFinalPosition.getPos(), 0.8f)), setVariable(milkshakeState, "1"),
              notify(glassSettled), action<QzActionStructValue>("setLayerZIndex", [&](auto& a) {
                  a.intValue = game.mixedLayerFinalZOrder;
              }));
    notificationGroup(part, glassElsewhere).onLayer().then(springy(moveTo(home, 0.8f)));
    // State 2 stops the vessel from following the finger and keeps the glass locked, because
    // dragging asks for 0 or nil.
    notificationGroup(part, glassIsFull).onLayer().then(setVariable(milkshakeState, "2"));
}

// The glass may have been decorated on another page, so it gets its groups only now, in place of all others.
void entranceAnimationAction(const QzObjectStructMilkShake& game, QzLayer& glass) {
    WUX::variables().setVar(milkshakeState, 0);  // before any condition asks for it
    // Taken before the glass can be dragged: this is where it returns when it is let go outside
    // the blender.
    const stage::Point home = locationToPercentage(glass.getEngineNode()->position());
    for (const auto& part : glass.m_childObjects) {
        // Groups that still play are stopped while the object holds them; clearing the list comes
        // after that.
        for (const auto& old : part->m_actionGroups) stopGroup(*old);
        part->m_actionGroups.clear();
        // Only the first part gets the bobbing, or a glass of four parts would have its layer
        // moved by four groups.
        if (part == glass.m_childObjects.front()) addGlassStart(*part);
        addGlassDragging(*part, game, {home.x, home.y});
        // The page is already running, so the new groups have to be made known here, and those
        // that start with the page are played by hand below.
        part->registerNotificationHandlers();
        for (const auto& added : part->m_actionGroups)
            if (added->trigger.getFlags() & GroupBuilder::Trigger("automatic").flag)
                CQZActionsInterfaces::ms_pExecutor->playActionGroup(&glass, part.get(), added.get());
    }
}

void CQZMilkShakeEntranceAnimation(const QzActionStructMilkshakeEntrance& data, const ActionInfo& info) {
    if (!data.milkShakeObject)
        return qzLog(6, "QZ", "milkShakeEntranceAnimation works only as a part of a compoundMilkShake");
    // The hand has to lie over the glass: with the glass at 5 it goes to 6, and without a glass
    // layer it gets 1.
    int aboveGlass = 1;
    if (QzLayer* glass = getLayer(info.pQzScene.get(), "dressUpLayer"); glass && glass->getEngineNode()) {
        aboveGlass = glass->getEngineNode()->zOrder() + 1;
        entranceAnimationAction(*data.milkShakeObject.get(), *glass);
    }
    const QzLayer* indicator = getLayer(info.pQzScene.get(), "milkShakeIndicatorLayer");
    if (indicator && indicator->getEngineNode()) setLayerZOrder(*indicator->getEngineNode(), aboveGlass);
}

// --- Drinking

void cresteStrawAnimation(const QzObjectStructDrinking& game, QzObject& straw) {
    constexpr int untilStopped = 50;
    const std::string slurp = game.drinkingEmptySound.getString();
    // Set at the start so that a touch on the straw before any pouring meets the condition for 0
    // and slurps.
    group(straw, "automatic").then(setVariable(liquidInGlass, "0"));
    // The second group's condition is asked before the first group plays.
    notificationGroup(straw, pouring).then(setVariable(liquidInGlass, "1"), setVariable(streamIsHeard, "1"));
    notificationGroup(straw, pouring)
        .when(isZeroOrUnset(streamIsHeard))
        .then(playSound(game.pouringSound.getString(), untilStopped));
    // The condition lets the sound be stopped once for each pouring and not at every move away
    // from the target.
    notificationGroup(straw, notPouring)
        .whenIs(streamIsHeard, 1)
        .then(setVariable(streamIsHeard, "0"), stopSound());
    notificationGroup(straw, glassIsEmpty).then(setVariable(liquidInGlass, "0"));
    group(straw, "onTouchesBegan")
        .whenIs(liquidInGlass, 1)
        .then(notify(strawHeld), playSound(game.drinkingSound.getString(), untilStopped));
    group(straw, "onTouchesBegan").whenIs(liquidInGlass, 0).then(playSound(slurp, untilStopped));
    group(straw, "onTouchesEnded")
        .then(notify(strawReleased), stopSound())
        .then(playSound(game.finishDrinkingSound.getString()));
    // The glass may run empty while the straw is still held, so the drinking sound gives way to
    // the slurp without a new touch.
    notificationGroup(straw, glassIsEmpty).then(stopSound()).then(playSound(slurp, untilStopped));
}

void createDrinkingAnimarion(const QzObjectStructDrinking& game, QzObject& mask) {
    // The mask's base position is the empty level. The duration doesn't depend on how full the
    // glass is: with 4 seconds, half a glass takes as long as a whole one. Releasing the straw
    // leaves the level where it is.
    notificationGroup(mask, strawHeld)
        .then(arriveAt(mask.basePosition.getPos(), game.drinkingDuration.getFloat(), glassIsEmpty));
    notificationGroup(mask, strawReleased).then(stopRunningActions());
}

void CQZCompoundDrinking(QzObjectStructDrinking& game, const CompoundPlace& place) {
    game.type.setEnum(-1);
    // No glass has to be put in place here, so pouring is open from the start. Nothing in this
    // compound sets the state to 2, so the glass can be filled again.
    group(game, "automatic").then(setVariable(milkshakeState, "1"));
    createPouringAnimation(game, place.layer);
    createLiquidFillingAnimation(game, place.scene);
    if (QzObject* straw = find(place.scene, game.strawId)) cresteStrawAnimation(game, *straw);
    // A missing mask gives no message here, because the filling above has already logged it.
    if (QzObject* mask = getObjectByQzId(&place.scene, game.liquidMaskId.getString()))
        createDrinkingAnimarion(game, *mask);
}

}  // namespace
}  // namespace kitchen::drinks

void registerDrinks() {
    using namespace kitchen::drinks;
    CCompundsFactory::instance().add("compoundMilkShake", CQZCompoundMilkShake);
    CCompundsFactory::instance().add("compoundDrinking", CQZCompoundDrinking);
    CActionsFactory::instance().add("milkShakeEntranceAnimation", CQZMilkShakeEntranceAnimation);
}
