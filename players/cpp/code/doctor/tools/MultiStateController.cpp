/*
 * Keeps a state name for each target and reports it when the tool enters that target. Content
 * changes the states by message, either for a named target or for the one under the tool. Each
 * change of a state or of the set of fixed states leads to a new check of whether the tool is
 * cured, and only a different result is announced.
 */
#include "DraggedTool.h"

namespace DoctorGame {

// "MultiStateController": content gives each target a state S with "activate", "setState" or
// "setCurrentTargetState", and the tool reports "enter.S". It is cured while all states are among those of
// "addFixedState", or there are no such; "isCheckedChanged" tells each change.
class MultiStateController : public DraggedTool {
public:
    explicit MultiStateController(const ControllerContext& context)
        : DraggedTool(context, sentTo("MultiStateController"), "multiStateController Tool") {
        onMessage("activate",
                  [this](const Object& target, const Params& params) { activate(target, params); });
        onMessage("setState",
                  [this](const Object& target, const Params& params) { setState(target, params); });
        onMessage("setCurrentTargetState",
                  [this](const Params& params) { setState(m_lastVisitedTarget, params); });
        onMessage("addFixedState", [this](const Params& params) { addFixedState(params); });
        m_stateMachine.start();
        // No target has a state yet and none is fixed, so the tool starts as cured.
        setIsCured(true);
    }

private:
    void activate(const Object& target, const Params& params) {
        if (!mayActivate(target, "MultiStateController")) return;
        if (params.empty()) return xmlError("MultiStateController illegal activation (missing state param)");
        // Replaces an earlier state without a "changeState" message, unlike setState.
        m_targetStates[target] = params[0];
        checkIsCuredAndSetIfNeeded();
    }

    // The target is taken by value, because "setCurrentTargetState" passes m_lastVisitedTarget,
    // which may be cleared or replaced while the target is still needed here.
    void setState(Object target, const Params& params) {
        if (params.empty())
            return WUX::qz_alert_user("xml error", "setState was sent without a new state as a param\n");
        if (!target)
            return xmlError("setCurrentTargetState was sent while " + fullName("tool") +
                            " is over no target");
        // Stored before the messages go out, so that a reaction to them meets the new state.
        m_targetStates[target] = params[0];
        post("changeState." + params[0], target);
        tell(target, "changeState." + params[0]);
        checkIsCuredAndSetIfNeeded();
    }

    void addFixedState(const Params& params) {
        if (params.empty())
            return WUX::qz_alert_user("xml error",
                                      "addFixedState was sent without a fixed state as a param\n");
        m_fixedStates.insert(params[0]);
        checkIsCuredAndSetIfNeeded();
    }

    void checkIsCuredAndSetIfNeeded() {
        const auto needsFixing = [this](const Object&, const std::string& state) {
            return !m_fixedStates.contains(state);
        };
        // With "ok" as the only fixed state, targets in "ok" and "sore" are not cured; setting the
        // second to "ok" makes them so. Without fixed states the targets aren't looked at.
        const bool cured = m_fixedStates.empty() || !m_targetStates.first(needsFixing);
        if (cured == getIsCured()) return;
        post("isCheckedChanged");
        setIsCured(cured);
    }

    // Posted again after each target that the tool leaves, not just at the start of a drag.
    void pickedUp() override { post("toolpickedup"); }

    void enteringTarget() override {
        const std::string state = m_targetStates[m_lastVisitedTarget];  // from now on an empty one counts
        // Reached by a target that was never given a state: it gets an alert instead of a report,
        // though the tool still counts as being over it.
        if (state.empty()) return xmlError("can't find the target state");
        report(m_lastVisitedTarget, "enter." + state);
    }

    ObjectMap<std::string> m_targetStates;
    std::set<std::string> m_fixedStates;
};

void registerMultiStateTool(ControllersFactory& controllers) {
    controllers.add<MultiStateController>("MultiStateController");
}

}  // namespace DoctorGame
