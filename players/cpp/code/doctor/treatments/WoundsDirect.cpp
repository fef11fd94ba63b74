/*
 * Runs a treatment in which the tool works straight on its targets, with no close-up between.
 * Touches on the tool or a patch become state machine events, and the guards decide when a target
 * is finished or a patch has reached the tray. Target and patch handling is largely inherited; the
 * code here supplies the table, sorts the touches and words the stage messages.
 */
#include "PatchRemover.h"
#include "RubbedTargets.h"

namespace DoctorGame {

// "WoundsDirect": wounds are rubbed where they are, and their stages are told to the wound alone. Patches go
// to the tray, but don't count towards the cure.
class WoundsDirectController : public RubbedTargets<PatchRemover> {
public:
    explicit WoundsDirectController(const ControllerContext& context)
        : RubbedTargets(context, {"WoundsDirectController received an unexpected message: "}) {
        onMessage("activate",
                  [this](const Object& object, const Params& params) { activate(object, params); });
        m_tool = require("Wound tool object", fullName("tool"));
        m_trayObject = require("Bandages tray object", TrayController::objectId);
        m_machine.start();
    }

private:
    using Machine = StrictStateMachine<WoundsDirectController>;
    static const Machine::Table& table() {
        using T = WoundsDirectController;
        // A finished target sends the machine to idle although the finger may still hold the tool.
        // The next move picks the tool up again, so one drag can finish several wounds, posting
        // "tooldropped" after each. If the finger lifts instead, the release arrives in idle,
        // where its row has no effect.
        static const Machine::Table table{
            {
                {"WoundIdle", "WoundsDirect: Ointment idle", &T::resting},
                {"HoldingAnticeptic", "WoundsDirect: Antiseptic moving", &T::pickedUp},
                {"HoldingBandage", "WoundsDirect: Holding bandage", &T::patchPickedUp},
            },
            {
                {"WoundIdle", "EvAntisepticDrag", always, nothing, "HoldingAnticeptic"},
                {"WoundIdle", "EvBandageDrag", always, nothing, "HoldingBandage"},
                {"WoundIdle", "EvAnticepticRelease"},
                {"WoundIdle", "EvBandageRelease"},
                {"HoldingAnticeptic", "EvAntisepticDrag", &T::finishesTarget, nothing, "WoundIdle"},
                {"HoldingAnticeptic", "EvAnticepticRelease", always, nothing, "WoundIdle"},
                {"HoldingBandage", "EvBandageDrag", &T::isTouchOverTray, &T::patchOnTray, "WoundIdle"},
                {"HoldingBandage", "EvBandageRelease", always, &T::patchDropped, "WoundIdle"},
            }};
        return table;
    }

    void activate(const Object& object, const Params& params) {
        if (isPatch(object)) return m_activePatches.add(object);
        if (!isTarget(object)) return unrecognized("WoundsDirectController", object);
        addTarget(object);
        addToGroup(object, params, "WoundsDirect group area");
    }

    // Patches too are picked up at the first touch, without waiting for a move.
    void touchBegan(const Object& object) override { touchMoved(object); }
    void touchMoved(const Object& object) override {
        if (isTool(object)) {
            // Runs at every move of the tool, whatever state the machine is in.
            toolOverTargetsGroup();
            m_machine.process("EvAntisepticDrag");
        } else if (isPatch(object)) {
            // Set before the event, as the guard isTouchOverTray reads it.
            m_heldPatch = object;
            m_machine.process("EvBandageDrag");
        }
    }
    void touchEnded(const Object& object) override {
        if (isTool(object)) {
            m_machine.process("EvAnticepticRelease");
            // By now the release has been processed, so the machine is idle when the group is
            // left.
            leaveGroupBriefly();
        } else if (isPatch(object)) {
            m_machine.process("EvBandageRelease");
        }
    }

    bool isTouchOverTray() { return isOverTray(m_heldPatch); }
    void resting() { post("tooldropped"); }
    void pickedUp() { reportPickUp(m_activeTargets); }
    void reportStage(const Object& wound, const std::string& stage) override {
        qzPrint("Disinfecting a wound stage %s", stage.c_str());
        // A stage "2" reaches the wound as "cure2".
        tell(wound, "cure" + stage);
    }

    Machine m_machine{*this, table(), "WoundsDirect", "Direct"};
};

void registerWoundsDirect(ControllersFactory& controllers) {
    TrayUser::addType<WoundsDirectController>(controllers, "WoundsDirect");
}

}  // namespace DoctorGame
