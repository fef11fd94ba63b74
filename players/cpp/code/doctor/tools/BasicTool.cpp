/*
 * Tools that act on targets as soon as they are dragged over them, built on the state machine of
 * the dragged tool. Activation puts a target on the active list; entering it reports the visit,
 * strikes it off and counts down its group. The cured flags and the completion state follow from
 * which targets are still active and which have never been visited. The manual tool leaves the
 * striking off to content, and the measuring tools store a reading before the usual entry runs.
 */
#include "DraggedTool.h"

namespace DoctorGame {

// "BasicTool": each target that it comes over gets "enter", and "visit" too if content has sent "activate"
// for it. "allvisited" follows the last of these, "allvisitedFirstTime" the last that had never been visited.
class BasicToolController : public DraggedTool {
public:
    explicit BasicToolController(const ControllerContext& context, const std::string& title = "Basic Tool")
        : DraggedTool(context, sentTo(title), "Basic Tool") {
        onMessage("activate",
                  [this](const Object& target, const Params& params) { activate(target, params); });
        // Nothing is active yet, so the tool counts as cured until the first activation.
        setIsCured(true);
        setIsCuredFirstTime(true);
        setCompletionState(unused);
        m_stateMachine.start();
    }

protected:
    void enteringTarget() override {
        const Object target = m_lastVisitedTarget;
        report(target, "enter");
        if (m_activeTargets.contains(target)) {
            report(target, "visit");
            visited(target);
            removeGroupFromList(groupOf(target));
        }
        // An empty list ends the work here; the manual tool usually gets there through
        // "deactivate" instead, as its visits remove nothing.
        if (m_activeTargets.empty()) finish();
    }

    // With two new targets, the first visit leaves one in m_firstTimeTargets and the state at
    // partial; the second empties the list and makes it completed.
    virtual void visited(const Object& target) {
        m_activeTargets.remove(target);
        m_visitedTargets.addOnce(target);
        m_firstTimeTargets.remove(target);
        setCompletionState(partial);
        if (!m_firstTimeTargets.empty()) return;
        setCompletionState(completed);
        post("allvisitedFirstTime");
        setIsCuredFirstTime(true);
    }

private:
    void activate(const Object& target, const Params& params) {
        if (!mayActivate(target, "Basic Tool")) return;
        addToGroup(target, params, "Basic Tool group object");
        m_activeTargets.addOnce(target);
        // A target that was visited before makes the tool uncured again, but does not touch the
        // first-time flag.
        if (!m_visitedTargets.contains(target)) {
            m_firstTimeTargets.addOnce(target);
            setIsCuredFirstTime(false);
        }
        setIsCured(false);
    }
    // Letting the tool go is what ends its stay in a group; leaving a single target doesn't.
    void resting() override { leaveGroup(); }
    void pickedUp() override { reportPickUp(m_activeTargets); }

    ObjectList m_visitedTargets, m_firstTimeTargets;
};

// "BasicToolManual": a visited target stays active until content sends "deactivate" for it.
class BasicToolManualController : public BasicToolController {
public:
    explicit BasicToolManualController(const ControllerContext& context)
        : BasicToolController(context, "Basic Tool Manual") {
        // The only place where this tool's active list shrinks, so the check for the end is
        // repeated here.
        onMessage("deactivate", [this](const Object& target, const Params&) {
            m_activeTargets.remove(target);
            if (m_activeTargets.empty()) finish();
        });
    }

private:
    // Does nothing on purpose: the target stays active, and neither the completion state nor the
    // first-time list changes.
    void visited(const Object&) override {}
};

// "FeverMeasure", "EKG" and "HeartRate": basic tools that write a reading into a variable before they enter a
// target. It is 1, and 1 more for each of some controllers that isn't cured.
class MeasuringTool : public BasicToolController {
public:
    struct Gauge {
        const char *trace, *variable;
        std::vector<std::string> controllers;
    };
    MeasuringTool(const ControllerContext& context, Gauge gauge)
        : BasicToolController(context), m_gauge(std::move(gauge)) {}

private:
    void enteringTarget() override {
        qzPrint("%s", m_gauge.trace);
        // If of "fever", "wound" and "cough" only feverIsChecked is "1", the reading is 1 + 0 + 1
        // + 1 = 3. Three controllers thus give 1 to 4, and one gives 1 or 2. A value other than
        // "1" counts as not cured.
        int reading = 1;
        for (const std::string& controller : m_gauge.controllers)
            reading += m_creative.getVariable(controller + "IsChecked") != "1";
        // Must come before the base call, which reports "enter": content that reacts to it can
        // then read the new value.
        m_creative.setVariable(m_gauge.variable, std::to_string(reading));
        BasicToolController::enteringTarget();
    }

    Gauge m_gauge;
};

struct FeverMeasureController : MeasuringTool {
    explicit FeverMeasureController(const ControllerContext& context)
        : MeasuringTool(context, {"Thermometer measuring", "feverMeasurement", {"fever", "wound", "cough"}}) {
    }
};
struct EKGController : MeasuringTool {
    explicit EKGController(const ControllerContext& context)
        : MeasuringTool(context, {"EKG measuring", "ekgMeasurement", {"fever"}}) {}
};
struct HeartRateController : MeasuringTool {
    explicit HeartRateController(const ControllerContext& context)
        : MeasuringTool(context, {"Heart rate measuring", "heartrateMeasurement", {"fever"}}) {}
};

void registerBasicTools(ControllersFactory& controllers) {
    controllers.add<BasicToolController>("BasicTool");
    controllers.add<BasicToolManualController>("BasicToolManual");
    controllers.add<FeverMeasureController>("FeverMeasure");
    controllers.add<EKGController>("EKG");
    controllers.add<HeartRateController>("HeartRate");
}

}  // namespace DoctorGame
