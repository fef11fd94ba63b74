/*
 * Tweezers that carry activated targets to the shared tray, one at a time. Dragging the tool over
 * a target picks it up and calls the tray; dragging on until the tool is over the shown tray
 * delivers it, and a release before that drops it. Delivery goes through the tray user's handover,
 * which calls back to report the cure, count down the group and strike the target off. The tool
 * can then pick the next one without being let go.
 */
#include "Tray.h"

namespace DoctorGame {

// "Extraction": tweezers. Picking an activated target ("targetpickedup") calls the tray. The target is
// "cured" when the tool reaches the tray with it, and "targetdropped" when it is let go before.
class ExtractionController : public TrayUser {
public:
    explicit ExtractionController(const ControllerContext& context) : TrayUser(context, sentTo("snot")) {
        onMessage("activate", [this](const Object& target, const Params& params) {
            if (!mayActivate(target, "Extraction Tool")) return;
            addToGroup(target, params, "Extraction Tool group object");
            m_activeTargets.addOnce(target);
            setIsCured(false);
        });
        takeTouchMessages();
        m_trayObject = require("Tray object", TrayController::objectId);
        m_tool = find(fullName("tool"));
        setIsCured(true);
        setCompletionState(unused);
        m_machine.start();
    }

private:
    using Machine = StrictStateMachine<ExtractionController>;
    static const Machine::Table& table() {
        using T = ExtractionController;
        // TargetDropped and TargetOnTray are passed through at once, as their entry actions send
        // EvRestart themselves. After a drop the tool becomes idle, because the finger is gone;
        // after a delivery it goes to ToolEmpty, because the finger still holds it.
        static const Machine::Table table{
            {
                {"ExtractionToolIdle", "Extraction tool idle", &T::resting},
                {"ToolEmpty", "Extraction tool moving", &T::pickedUp},
                {"ToolWithTarget", "Extraction tool picked up a target", &T::targetPickedUp},
                {"TargetDropped", "The target was dropped by Extraction tool", &T::targetDropped},
                {"TargetOnTray", "Extraction tool: The target is on the tray", &T::targetOnTray},
            },
            {
                {"ExtractionToolIdle", "EvDrag", always, nothing, "ToolEmpty"},
                {"ExtractionToolIdle", "EvRelease"},
                {"ToolEmpty", "EvDrag", &T::isToolOnTarget, nothing, "ToolWithTarget"},
                {"ToolEmpty", "EvRelease", always, nothing, "ExtractionToolIdle"},
                {"ToolWithTarget", "EvDrag", &T::isToolOnTray, nothing, "TargetOnTray"},
                {"ToolWithTarget", "EvRelease", always, nothing, "TargetDropped"},
                {"TargetDropped", "EvRestart", always, nothing, "ExtractionToolIdle"},
                {"TargetOnTray", "EvRestart", always, nothing, "ToolEmpty"},
            }};
        return table;
    }

    void touchBegan(const Object& object) override {
        if (isTool(object)) m_machine.process("EvDrag");
    }
    void touchMoved(const Object& object) override {
        if (!isTool(object)) return;
        toolOverTargetsGroup();
        m_machine.process("EvDrag");
    }
    void touchEnded(const Object& object) override {
        if (isTool(object)) m_machine.process("EvRelease");
    }

    // The assignment is intended: the target found here is the one that the later states report,
    // drop or deliver.
    bool isToolOnTarget() { return bool(m_targetInTool = firstUnderTool(m_activeTargets)); }
    // False while the tray is still moving in, so a tool that waits at its place delivers with the
    // first movement after the tray is shown.
    bool isToolOnTray() { return isOverTray(m_tool); }

    void resting() {
        m_tray->setObserver(nullptr);  // whoever that is
        post("tooldropped");
        leaveGroup();
    }
    void pickedUp() { reportPickUp(m_activeTargets); }
    void targetPickedUp() {
        callTray();
        report(m_targetInTool, "targetpickedup");
    }
    void targetDropped() {
        // The tray stays if another controller observes it.
        dismissTray();
        report(m_targetInTool, "targetdropped");
        // Leads to resting, so "tooldropped" follows "targetdropped".
        m_machine.process("EvRestart");
    }
    void targetOnTray() {
        // carriedAway has run by the time this returns, so the target is struck off before the
        // restart. In the other order, the next drag could pick the same target again.
        putOnTray(m_targetInTool);
        m_machine.process("EvRestart");
    }
    void carriedAway(const Object& target) override {
        report(target, "cured");
        removeGroupFromList(m_currentGroup);
        strikeOff(m_activeTargets, target);
    }

    Machine m_machine{*this, table(), "Extraction"};
    ObjectList m_activeTargets;
    Object m_targetInTool;
};

void registerExtraction(ControllersFactory& controllers) {
    // Registered through addType, so that none is made without a tray.
    TrayUser::addType<ExtractionController>(controllers, "Extraction");
}

}  // namespace DoctorGame
