/*
 * Turns touches into strokes on targets that are rubbed in place, with a state machine of two
 * states. The tool is either idle or held, and each movement while it is held is passed to
 * finishesTarget(), which counts the stroke and reports it. RubbedTargets keeps the strokes that
 * each target still needs, and calls back reportStage() for the stages between.
 */
#include "BreadCrumbs.h"
#include "RubbedTargets.h"
#include "StrictStateMachine.h"

namespace DoctorGame {

// "RubbingDirect": an ointment. Stages are reported as "cure3", "cure2" and so on. A touch of any object is
// taken for one of the tool, and the tool is "tooldropped" after each target, though it is still held.
class RubbingDirectController : public RubbedTargets<TargetGroupController> {
public:
    explicit RubbingDirectController(const ControllerContext& context)
        : RubbedTargets(context, sentTo("RubbingDirect")) {
        onMessage("activate",
                  [this](const Object& target, const Params& params) { activate(target, params); });
        m_tool = require("Rubbing tool object", fullName("tool"));
        m_machine.start();
    }

private:
    using Machine = StrictStateMachine<RubbingDirectController>;
    static const Machine::Table& table() {
        using T = RubbingDirectController;
        // finishesTarget is a test with effects: asking it uses up a stroke, so it stands in one
        // row only. With three strokes needed, two calls leave 2 and 1 and return false, and the
        // third returns true. The next movement then only picks the tool up again, without a
        // stroke.
        static const Machine::Table table{
            {
                {"DirectOintmentIdle", "RubbingDirect: Ointment idle", &T::resting},
                {"DirectHoldingTool", "RubbingDirect: tool moving"},
            },
            {
                {"DirectOintmentIdle", "EvDrag", always, nothing, "DirectHoldingTool"},
                {"DirectOintmentIdle", "EvRelease"},
                {"DirectHoldingTool", "EvDrag", &T::finishesTarget, nothing, "DirectOintmentIdle"},
                {"DirectHoldingTool", "EvRelease", always, nothing, "DirectOintmentIdle"},
            }};
        return table;
    }

    void activate(const Object& target, const Params& params) {
        const WUX::ScopedCrumbClass crumb("RubbingDirectController", "HandleActivate" + idOf(target),
                                          "players/cpp/code/doctor/RubbingDirect", __LINE__);
        if (!mayActivate(target, "RubbingDirect")) return;
        addTarget(target);
        addToGroup(target, params, "RubbingDirect tool group object");
    }

    void touchBegan(const Object&) override {
        m_machine.process("EvDrag");
        reportPickUp(m_activeTargets);
    }
    void touchMoved(const Object&) override {
        // The group comes before the stroke, because finishesTarget() may remove m_currentGroup
        // during the same movement.
        toolOverTargetsGroup();
        m_machine.process("EvDrag");
    }
    void touchEnded(const Object&) override {
        m_machine.process("EvRelease");
        leaveGroupBriefly();
    }

    void resting() { post("tooldropped"); }
    void reportStage(const Object& target, const std::string& stage) override {
        qzPrint("RubbingDirect: target stage %s", stage.c_str());
        tell(target, "cure" + stage);
        post("cure" + stage);
    }

    Machine m_machine{*this, table(), "DirectRubbing"};
};

void registerRubbingDirect(ControllersFactory& controllers) {
    controllers.add<RubbingDirectController>("RubbingDirect");
}

}  // namespace DoctorGame
