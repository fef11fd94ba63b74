/*
 * Handles two kinds of plaster with one state machine: a fresh one that is dragged to a bruise,
 * and used ones that are dragged to the tray. Touch handlers tell them apart by object and send
 * separate events, so each has its own holding state, and both end in BruiseIdle. Bruises and used
 * plasters are kept in separate lists. The steps for the used ones come from PatchRemover, which
 * works on m_heldPatch.
 */
#include "PatchRemover.h"

namespace DoctorGame {

// "Bruises": the tool is a fresh plaster, which sticks to the first activated target that it touches
// ("visit"). Used ones go to the tray, while that is enabled. Touches come only as touches, not as messages.
class BruisesController : public PatchRemover {
public:
    explicit BruisesController(const ControllerContext& context)
        : PatchRemover(context, {"BruisesController received an unexpected message: "}) {
        onMessage("activate", [this](const Object& object, const Params&) { activate(object); });
        m_tool = require("Tool object", fullName("tool"));
        m_trayObject = require("Bruises tray object", TrayController::objectId);
        setIsCured(true);
        setCompletionState(unused);
        m_machine.start();
    }

private:
    using Machine = StrictStateMachine<BruisesController>;
    static const Machine::Table& table() {
        using T = BruisesController;
        static const Machine::Table table{
            {
                {"BruiseIdle", "Band-aid idle", &T::resting},
                {"HoldingUsedBandAid", "Holding a used band-aid", &T::patchPickedUp},
                {"HoldingFreshBandAid", "Fresh band-aid moving", &T::pickedUp},
            },
            {
                {"BruiseIdle", "EvMoveFreshBandAid", always, nothing, "HoldingFreshBandAid"},
                {"BruiseIdle", "EvMoveUsedBandAid", always, nothing, "HoldingUsedBandAid"},
                {"BruiseIdle", "EvReleaseFreshBandAid"},
                {"BruiseIdle", "EvReleaseUsedBandAid"},
                {"HoldingFreshBandAid", "EvMoveFreshBandAid", &T::isTouchingBruise, &T::adhered,
                 "BruiseIdle"},
                {"HoldingFreshBandAid", "EvReleaseFreshBandAid", always, nothing, "BruiseIdle"},
                {"HoldingUsedBandAid", "EvMoveUsedBandAid", &T::isTouchOverTray, &T::patchOnTray,
                 "BruiseIdle"},
                {"HoldingUsedBandAid", "EvReleaseUsedBandAid", always, &T::patchDropped, "BruiseIdle"},
            }};
        return table;
    }

    void activate(const Object& object) {
        // A used plaster goes on its list without changing the cured state; only a bruise sets
        // that to false.
        if (isPatch(object)) return m_activePatches.add(object);
        if (!isTarget(object)) return unrecognized("BruisesController", object);
        m_bruises.add(object);
        setIsCured(false);
    }

    void noteTouch() override {}  // its usage is never "QZ_Touched"
    void touchBegan(const Object& object) override {
        // A used plaster is not picked up by the touch itself but by the first movement. If it is
        // released before that, the machine is still in BruiseIdle, which has a row for this.
        if (isTool(object)) touchMoved(object);
    }
    void touchMoved(const Object& object) override {
        if (isTool(object)) {
            m_machine.process("EvMoveFreshBandAid");
        } else if (isPatch(object)) {
            // Must be set before the event is processed, since patchPickedUp() and
            // isTouchOverTray() read it.
            m_heldPatch = object;
            m_machine.process("EvMoveUsedBandAid");
        }
    }
    void touchEnded(const Object& object) override {
        if (isTool(object)) m_machine.process("EvReleaseFreshBandAid");
        if (isPatch(object)) m_machine.process("EvReleaseUsedBandAid");
    }

    // Each call overwrites m_lastVisitedBruise, with null if no bruise is under the tool.
    // adhered() runs only when the test has succeeded, so it has a bruise to report.
    bool isTouchingBruise() { return bool(m_lastVisitedBruise = firstUnderTool(m_bruises)); }
    bool isTouchOverTray() { return isTrayEnabled() && isOverTray(m_heldPatch); }
    void resting() { post("tooldropped"); }
    void pickedUp() {
        post("toolpickedup");
        for (const Object& bruise : m_bruises.all()) tell(bruise, "toolpickedup");
    }
    void adhered() {
        postAndTell(m_lastVisitedBruise, "visit");
        strikeOff(m_bruises, m_lastVisitedBruise);
    }
    // PatchRemover calls this when the patch is already off the list. With two activated, the
    // first one carried away gives partial and the second gives completed.
    void patchRemoved() override { setCompletionState(m_activePatches.empty() ? completed : partial); }

    Machine m_machine{*this, table(), "Bruises"};
    ObjectList m_bruises;
    Object m_lastVisitedBruise;
};

void registerBruises(ControllersFactory& controllers) {
    TrayUser::addType<BruisesController>(controllers, "Bruises");
}

}  // namespace DoctorGame
