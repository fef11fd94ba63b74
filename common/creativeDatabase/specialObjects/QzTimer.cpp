/*
 * Runs a timer object on an engine node, so that its ticks depend on the node being shown.
 * Notifications reach start, stop and restart, which act on the node's schedule: stop pauses it,
 * start resumes it or begins a new run, and restart drops it first. Each tick adds to the elapsed
 * time, posts notifications, ends a finite run and stores the time in a variable.
 */
#include "QzTimer.h"

#include <cmath>

#include "CVarsContainer.h"
#include "CallMethod.h"
#include "Director.h"
#include "GroupBuilder.h"
#include "Node.h"
#include "PostNotification.h"
#include "Scheduler.h"
#include "qzLog.h"

using namespace stage;

namespace {
// The ticks are scheduled on the node, so they end with it.
class TimerNode : public Node {
public:
    using Node::init;
    void init(QzTimer& owner) { m_owner = &owner; }

    void start() {
        Scheduler& scheduler = Director::get().scheduler();
        // A paused timer is still scheduled, so it keeps its elapsed time and the durations read
        // when its run began. One that has run out is not, and reads them again.
        if (!scheduler.isScheduled(this, &TimerNode::tick)) {
            m_elapsed = 0;
            m_total = m_owner->totalDuration.getFloat();
            m_infinite = m_owner->isInfinite.getBool();
            scheduler.schedule(this, &TimerNode::tick, {.interval = m_owner->oneTickDuration.getFloat()});
        }
        scheduler.resume(this);
    }
    void unschedule() { Director::get().scheduler().unschedule(this, &TimerNode::tick); }

private:
    void tick(float seconds) {
        if (!m_owner) return;
        const Ptr<Node> alive = this;  // what hears a notification may remove the timer
        // The ids are copied before the first post for the same reason: once a listener has
        // removed the timer object, m_owner is null.
        const std::string tick = m_owner->tickNotificationId.getString(),
                          expiry = m_owner->timeExpendedNotificationId.getString(),
                          variable = m_owner->currentTimeVar.getString();
        m_elapsed += seconds;
        // With a total of 60, the first one-second tick shows 59. An infinite countdown goes on
        // below zero.
        const double shown = m_owner->isCountdown.getBool() ? m_total - m_elapsed : m_elapsed;
        postNotification(tick, m_owner.get());
        qzPrint("Tick %f", m_elapsed);
        constexpr double rounding = 1e-3;  // of many ticks in floats
        // With a total of 10, a sum of 9.9995 already counts as run out, instead of costing one
        // more tick.
        if (!m_infinite && m_elapsed >= m_total - rounding) {
            // Unscheduling comes before the post, so a listener that starts the timer again gets a
            // new run that nothing here cancels.
            unschedule();
            postNotification(expiry, m_owner.get());
        }
        // Halves round up: 2.5 is stored as 3, and 2.4 as 2. Listeners of this tick still read the
        // previous value.
        WUX::variables().setVar(variable.empty() ? "currentTimer" : variable, float(std::floor(shown + 0.5)));
    }

    Weak<QzTimer> m_owner;
    double m_elapsed = 0, m_total = 0;
    bool m_infinite = true;
};
}  // namespace

void QzTimer::init() {
    notificationGroup(*this, startNotificationId.getString()).then(callMethod(&QzTimer::start));
    notificationGroup(*this, stopNotificationId.getString()).then(callMethod(&QzTimer::stop));
    notificationGroup(*this, restartNotificationId.getString()).then(callMethod(&QzTimer::restart));
}

Node* QzTimer::createEngineNode(QzLayer*) { return createPooled<TimerNode>(*this); }

void QzTimer::start() {
    qzPrint("Timer: Start!");
    if (auto* node = dynamic_cast<TimerNode*>(getEngineNode())) node->start();
}

void QzTimer::stop() {
    qzPrint("Timer: Stop!");
    if (Node* node = getEngineNode()) Director::get().scheduler().pause(node);
}

void QzTimer::restart() {
    qzPrint("Timer: Restart!");
    if (auto* node = dynamic_cast<TimerNode*>(getEngineNode())) {
        // If it stayed scheduled, start would merely resume the old run with its elapsed time.
        node->unschedule();
        node->start();
    }
}
