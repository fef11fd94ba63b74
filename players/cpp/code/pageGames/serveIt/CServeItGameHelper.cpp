/*
 * Builds the dashboard layer of the game: two countdowns for each requester, the happy meter, and
 * the clock with its label. The parts know each other only by notification names: a timer posts
 * its ticks and its end, and groups on the gauges, the label and the timers answer them. Where an
 * answer belongs to the game's rules, the group runs a step through `play`, which leads back to
 * the manager. The layer is built the first time a scene needs it and is only loaded after that.
 */
#include "CServeItGameHelper.h"

#include "BuildObjects.h"
#include "CQZActionsInterfaces.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "ImageStructs.h"
#include "MergeBooks.h"
#include "NewActions.h"
#include "QzProgressView.h"
#include "QzTimer.h"
#include "SpecialLayers.h"

// The action carries the game along. "Start" needs it to set up the manager; steps written without
// it depend on a game that was started before.
GroupBuilder::Action serveIt::play(Step step, QzObjectStructServeItGame& game) {
    return action<QzActionStructServeItGame>("serveIt", [&](auto& a) {
        a.serveItTypeEnum.setEnum(step.number);
        a.gameStruct = &game;
    });
}

namespace CServeItGameHelper {
namespace {
using namespace CCreativeStructHelper;
using namespace serveIt;
using Game = QzObjectStructServeItGame;

constexpr const char* dashBoard = "serveItDashBoard";
constexpr const char* clockTicked = "serveItTimerTicked";

// The cast is unchecked, so `type` must be the number of the very class that is named as Object.
template <class Object>
Object& add(QzLayer& layer, int type) {
    return static_cast<Object&>(*createAndAddNewObject(layer, type));
}

// Without `expended` it never runs out.
struct TimerNames {
    std::string start{}, restart, stop, tick, expended{};
};

// Both kinds of countdown differ only in their names. Callers still set the duration or the
// variable on the returned timer, after init().
QzTimer& addCountdown(QzLayer& layer, const TimerNames& names) {
    auto& timer = add<QzTimer>(layer, valueOf(CObjectsTypeEnumData, "timer"));
    timer.isInfinite.setBool(names.expended.empty());
    timer.isCountdown.setBool(true);
    timer.startNotificationId.setString(names.start);
    timer.restartNotificationId.setString(names.restart);
    timer.stopNotificationId.setString(names.stop);
    timer.tickNotificationId.setString(names.tick);
    timer.timeExpendedNotificationId.setString(names.expended);
    timer.init();
    return timer;
}

// One runs until the requester comes, the other while it waits to be served.
void buildRequestTimers(Game& game, QzLayer& layer, const std::string& id) {
    // `comes` links the two timers: the end of the first is the restart of the second. For the id
    // "cat", "cat.showRequester" is posted when the delay is over and sets the request time
    // running. `stop` is shared, so one notification halts whichever of them runs.
    const std::string comes = id + ".showRequester", stop = id + ".stopRequestTimer";
    QzTimer& away = addCountdown(layer, {.start = id + ".startDelayTimer",
                                         .restart = id + ".restartDelayTimer",
                                         .stop = stop,
                                         .tick = id + ".delayTimerTicked",
                                         .expended = comes});
    // These groups sit on the delay timer because the step gets the object that runs it, and the
    // manager expects a timer there.
    notificationGroup(away, id + ".startRequestTimer").then(play("StartRequestTimer", game));
    notificationGroup(away, id + ".restartRequestTimer").then(play("RestartRequestTimer", game));
    // It has no start name: only the coming of the requester sets it off. Its end is posted as the
    // id with `requestIsOver` behind it, here "cat.requestTimeExpended".
    addCountdown(
        layer,
        {.restart = comes, .stop = stop, .tick = id + ".requestTimerTicked", .expended = id + requestIsOver})
        .totalDuration.setFloat(float(game.requestTime.getInt()));
}

// The first image is the filling, the second its frame.
QzObject& addGauge(QzLayer& layer, const CMultipleItem& images, const CBaseXYPos& place, int style) {
    addPicture(layer, images.getStringSafely(1), place.getPos());
    auto& gauge = add<QzProgressView>(layer, valueOf(CObjectsTypeEnumData, "progress"));
    gauge.image.setStringList(images.getStringSafely(0));
    gauge.basePosition.setPos(place.getPos());
    gauge.progressStyle.setEnum(style);
    return gauge;
}

// For "progressTo" the percentage is the target, for "progressBy" a change that may be negative.
GroupBuilder::Action progress(ActionType type, float percent, float seconds) {
    return action<QzActionStructPercentageWithDuration>(type, [&](auto& a) {
        a.percent.setFloat(percent);
        a.duration.setFloat(seconds);
    });
}

// 8 steps give 12.5 percent each. Zero steps give 0 instead of a division by zero, and the gauge
// then stays where it is.
float percentOfOneIn(int steps) { return steps == 0 ? 0 : 100 / float(steps); }

void buildHappyMeter(const Game& game, QzLayer& layer) {
    QzObject& meter = addGauge(layer, game.happyMeterImage, game.happyMeterPosition,
                               valueOf(CProgressViewTypeEnumData, "BottomUp"));
    // With 5 requests a step is 20 percent, so five ups without a down fill the meter. A down
    // takes away as much as an up brings.
    const float step = percentOfOneIn(game.numberOfRequests.getInt());
    meter.parallelActionsGroup.setInt(2);  // two guests may be served at once
    group(meter, "automatic").then(progress("progressTo", 0, 0));
    notificationGroup(meter, meterUp).then(progress("progressBy", step, 0.2f));
    notificationGroup(meter, meterDown).then(progress("progressBy", -step, 0.2f));
    notificationGroup(meter, restartClock).then(progress("progressTo", 0, 1));
}

void buildProgressBar(Game& game, QzLayer& layer) {
    const int seconds = game.gameTime.getInt();
    // Without an `expended` name this timer is infinite and goes on ticking until `stopClock`. The
    // ticks move the gauge and run the manager's step; the end of the game is not announced from
    // here.
    addCountdown(layer,
                 {.start = startClock, .restart = restartClock, .stop = stopClock, .tick = clockTicked})
        .currentTimeVar.setString("serveItCurrentTime");

    QzObject& clock = addGauge(layer, game.progressViewImage, game.progressViewPosition,
                               valueOf(CProgressViewTypeEnumData, "Counterclockwise"));
    group(clock, "automatic").then(progress("progressTo", 100, 0));
    // For a game of 50 seconds each tick takes 2 percent, at once and without animation. The gauge
    // starts full, so it is empty after 50 ticks.
    notificationGroup(clock, clockTicked).then(progress("progressBy", -percentOfOneIn(seconds), 0));
    notificationGroup(clock, restartClock).then(progress("progressTo", 100, 1));

    auto& label = add<QzObjectStructLabel>(layer, valueOf(CObjectsTypeEnumData, "lable"));
    label.image.setStringList("");
    label.basePosition.setPos(game.progressViewPosition.getPos());
    for (CBaseInt* part : {&label.redPercentage, &label.greenPercentage, &label.bluePercentage})
        part->setInt(0);
    label.fontSize.setFloat(32);
    // Each call makes a new action, as two groups need one of their own.
    const auto showAllTime = [&] {
        return action<QzActionStructTextAndInt>("setLabelText", [&](auto& a) { a.integer.setInt(seconds); });
    };
    group(label, "automatic").then(showAllTime());
    // The step runs on the label, which is how gameTimerTick gets the label it is to work on.
    notificationGroup(label, clockTicked).then(delay(0.1f)).then(play("GameTimerTick", game));
    notificationGroup(label, restartClock).then(showAllTime());
}
}  // namespace

bool buildGameArtifacts(Game& game, QzScene& scene) {
    // A layer that the scene already has is taken as it is. Building it again would double the
    // timers, and each notification would be answered twice.
    if (!getLayer(&scene, dashBoard)) {
        QzLayer& layer = addClosedLayer(scene, dashBoard);
        initLayersZOrder(scene.m_layers);
        for (const std::string& id : game.requestersIdList.getStringList())
            buildRequestTimers(game, layer, id);
        buildHappyMeter(game, layer);
        buildProgressBar(game, layer);
    }
    IContentController& book = *CQZActionsInterfaces::ms_pContentController;
    // Asked before loadLayer, since afterwards the layer would count as loaded in either case and
    // the caller could not tell a first game from a repeated one.
    const bool isShown = book.checkIfLayerIsLoaded(dashBoard);
    book.loadLayer(dashBoard);
    return isShown;
}

}  // namespace CServeItGameHelper
