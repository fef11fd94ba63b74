/*
 * Schedules and removes local notifications and delayed changes of variables. A record becomes a
 * moment through timeOf, or a plain delay through delayOf, and goes to LocalNotificationManager or
 * to the shared VarsModificationScheduler. A change of a variable may bring a reminder with it,
 * and then both are made from the same record. Nothing is waited for here: the handlers only pass
 * on what is to happen.
 */
#include <cmath>

#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "ConfigurationService.h"
#include "LocalNotificationManager.h"
#include "Random.h"
#include "ReminderActionStructs.h"
#include "ReminderTexts.h"
#include "VarsModificationScheduler.h"
#include "qzLog.h"

// What is to happen later, also when the book is closed by then.

namespace {

// From now, in whole seconds.
double delayOf(const QzActionStructScheduleLocalNotification& data) {
    // The record holds minutes. Fractions of a second are cut off: 1.5 gives 90, and 0.99 gives 59
    // instead of 59.4.
    return std::trunc(data.notifyAfterTime.getFloat() * 60);
}

// In seconds since 1970. Minutes, even 0 of them, count more than a clock time.
std::optional<double> timeOf(const QzActionStructScheduleLocalNotification& data) {
    const double now = std::floor(stage::Clock::now());
    if (!data.notifyAfterTime.atDefault()) return now + delayOf(data);
    const std::string clock = data.notifyOnDeviceTime.getString();
    const auto today = whenClockShows(clock, 0);
    // A clock time that has passed today is asked for again with one day more: at 18:00, "17:30"
    // means tomorrow. The current second still counts as today, because now was rounded down. A
    // text without a time stays empty, and the caller logs it.
    return today && static_cast<double>(*today) < now ? whenClockShows(clock, 1) : today;
}

void CQZScheduleLocalNotification(const QzActionStructScheduleLocalNotification& data, const ActionInfo&) {
    if (!WUX::ConfigurationService::instance().getBool("enableActionNotification", true))
        return qzPrint(
            "CQZScheduleLocalNotification::update, Action notifications disabled, do not schedule.");
    const std::string id = data.notificationId.getString();
    const auto time = timeOf(data);
    if (!time)
        return qzLog(6, "QZ", "Reminder %s has no time: qzNotifyOnDeviceTime is \"%s\"", id.c_str(),
                     data.notifyOnDeviceTime.getString().c_str());
    const auto messages = static_cast<int>(data.messageBody.getStringListSize());
    // One of the messages is drawn at random. With an empty list nothing is drawn and the index
    // stays 0.
    const auto message = static_cast<size_t>(messages ? stage::Random::below(messages) : 0);
    LocalNotificationManager::sharedManager().scheduleNotification(
        id, *time, messageText(data.messageBody, message), data.receiveSound.getString(),
        {{"scene", data.landingScene.getString()}});
}

void CQZRemoveLocalNotification(const QzActionStructRemoveLocalNotification& data, const ActionInfo&) {
    LocalNotificationManager::sharedManager().removeNotification(data.notificationId.getString());
}

void CQZTestLocalNotification(const QzActionStructTestLocalNotifications&, const ActionInfo&) {
    LocalNotificationManager::sharedManager().setDebugMode(true);
}

void CQZScheduleSetVar(const QzActionStructScheduleSetVar& data, const ActionInfo& info) {
    // Without a scheduler the change is dropped, but the reminder below is still made if the
    // record asks for it.
    if (WUX::VarsModificationScheduler* changes = CQZActionsInterfaces::ms_pVarsModificationScheduler)
        changes->scheduleSetVar(data.variable.getString(), data.script.getString(),
                                data.notificationId.getString(), delayOf(data), data.repeatCount.getInt());
    if (data.addLocalNotification.getBool()) CQZScheduleLocalNotification(data, info);
}

// A reminder that came with the change stays.
void CQZUnscheduleSetVar(const QzActionStructUnscheduleSetVar& data, const ActionInfo&) {
    if (WUX::VarsModificationScheduler* changes = CQZActionsInterfaces::ms_pVarsModificationScheduler)
        changes->unscheduleSetVar(data.variable.getString());
}

}  // namespace

void registerReminderActions(CActionsFactory& actions) {
    actions.add("scheduleLocalNotification", CQZScheduleLocalNotification);
    actions.add("removeLocalNotification", CQZRemoveLocalNotification);
    actions.add("testLocalNotification", CQZTestLocalNotification);
    actions.add("scheduleSetVar", CQZScheduleSetVar);
    actions.add("unscheduleSetVar", CQZUnscheduleSetVar);
}
