/*
 * Turns touches on the antiseptic, the close-up and the bandages into events for a state machine,
 * whose table decides what each one means in the present state. Guards do more than test: they
 * remember the touched wound and count the rubs, and the actions then use what was stored. A wound
 * leaves its list once it is disinfected, a bandage once it is carried away. Wounds alone decide
 * the cured flag, while both lists set the completion state.
 */
#include "Tray.h"

namespace DoctorGame {

// "Wounds": its ids and notifications begin with "wound.", whatever its name. A finger that drags
// "wound.antiseptic" onto an activated "wound.illness.…" posts "entered"; then each touch of the close-up,
// "wound.zoomedin.illness", is a rub, until the wound is "disinfected" or content sends "dismissPopup". Each
// "wound.bandage.…" goes to the tray.
class WoundsController : public TrayUser {
public:
    explicit WoundsController(const ControllerContext& context)
        : TrayUser(context, {"WoundsController received an unexpected message: "}) {
        onMessage("activate", [this](const Object& object, const Params&) { activate(object); });
        onMessage("dismissPopup", [this](const Params&) { m_machine.process("EvDisinfectionAbort"); });
        takeZoomedInMessages();
        // The prefix is set before the lookups below, because their ids begin with it.
        m_prefix = "wound.";
        m_tool = require("Wound ointment object", fullName("antiseptic"));
        m_zoomedInWound = require("Zoomed-in wound object", fullName("zoomedin.illness"));
        m_trayObject = require("Bandages tray object", TrayController::objectId);
        // Nothing needs a cure until a wound is activated, which sets this to false.
        setIsCured(true);
        setCompletionState(unused);
        // The machine starts last, when the handlers are in place and the objects are found.
        m_machine.start();
    }

private:
    static constexpr int rubsPerWound = 100, rubsPerStage = 25;

    using Machine = StrictStateMachine<WoundsController>;
    static const Machine::Table& table() {
        using T = WoundsController;
        // States give a name, a label and the method run on entering; rows give state, event,
        // guard, action and next state. Names are matched as text, and the spelling differs
        // between drag and release, so rename them here and in the touch handlers together. The
        // idle state accepts releases without effect: after a bandage reaches the tray, the
        // machine is already idle when the finger lifts.
        static const Machine::Table table{
            {
                {"WoundIdle", "Ointment idle", &T::resting},
                {"HoldingAnticeptic", "Antiseptic moving", &T::pickedUp},
                {"HoldingBandage", "Holding bandage", &T::bandagePickedUp},
                {"ApplyingAntiseptic", "Applying antiseptic", &T::opened},
            },
            {
                {"WoundIdle", "EvAntisepticDrag", always, nothing, "HoldingAnticeptic"},
                {"WoundIdle", "EvBandageDrag", always, nothing, "HoldingBandage"},
                {"WoundIdle", "EvAnticepticRelease"},
                {"WoundIdle", "EvBandageRelease"},
                {"HoldingAnticeptic", "EvAntisepticDrag", &T::isTouchingWound, nothing, "ApplyingAntiseptic"},
                {"HoldingAnticeptic", "EvAnticepticRelease", always, nothing, "WoundIdle"},
                {"ApplyingAntiseptic", "EvAntisepticRub", &T::isLastRub, &T::disinfected, "WoundIdle"},
                {"ApplyingAntiseptic", "EvDisinfectionAbort", always, &T::failed, "WoundIdle"},
                {"HoldingBandage", "EvBandageDrag", &T::isTouchOverTray, &T::bandageOnTray, "WoundIdle"},
                {"HoldingBandage", "EvBandageRelease", always, &T::bandageDropped, "WoundIdle"},
            }};
        return table;
    }

    bool isAntiseptic(const Object& object) const { return idIs(object, "antiseptic"); }
    bool isCloseUp(const Object& object) const { return idIs(object, "zoomedin.illness"); }
    bool isWound(const Object& object) const { return idBegins(object, "illness."); }
    bool isBandage(const Object& object) const { return idBegins(object, "bandage."); }

    void activate(const Object& object) {
        // A bandage leaves the cured flag alone; only a wound clears it.
        if (isBandage(object)) return m_activeBandages.add(object);
        if (!isWound(object)) return unrecognized("WoundsController", object);
        m_activeWounds.add(object);
        setIsCured(false);
    }

    void touchBegan(const Object& object) override {
        if (isCloseUp(object) && isTouched(m_zoomedInWound)) post("startdisinfect");
        // A bandage is picked up by the first move, not by a mere touch. The close-up goes on to
        // touchMoved, so the first touch is already a rub.
        if (!isBandage(object)) touchMoved(object);
    }
    void touchMoved(const Object& object) override {
        if (isAntiseptic(object)) {
            m_machine.process("EvAntisepticDrag");
        } else if (isCloseUp(object)) {
            m_machine.process("EvAntisepticRub");
        } else if (isBandage(object)) {
            // Stored before the event, since the guard isTouchOverTray reads it.
            m_lastVisitedBandage = object;
            m_machine.process("EvBandageDrag");
        }
    }
    void touchEnded(const Object& object) override {
        if (isAntiseptic(object)) m_machine.process("EvAnticepticRelease");
        if (isBandage(object)) m_machine.process("EvBandageRelease");
    }

    void resting() { post("restart"); }

    // --- Wounds
    void pickedUp() {
        post("toolpickedup");
        for (const Object& wound : m_activeWounds.all()) tell(wound, "toolpickedup");
    }
    bool isTouchingWound() {
        // The first touched wound is kept for disinfected and failed. No row asks this guard while
        // the close-up is open, so the wound can't change during the rubbing.
        m_lastVisitedWound = m_activeWounds.first([this](const Object& wound) { return isTouched(wound); });
        return bool(m_lastVisitedWound);
    }
    void opened() {
        // Each opening counts from zero, so the rubs of an aborted attempt are lost.
        m_rubs = 0;
        post("entered");
    }
    bool isLastRub() {  // counts it, and reports the stages before
        if (!isTouched(m_zoomedInWound)) return false;
        // The last rub returns before the stage test. With 100 rubs and stages of 25, rubs 25, 50
        // and 75 post "disinfected1" to "disinfected3", and rub 100 leads to the plain
        // "disinfected".
        if (++m_rubs == rubsPerWound) return true;
        if (m_rubs % rubsPerStage == 0) {
            qzPrint("Disinfecting a wound stage %d", m_rubs / rubsPerStage);
            post("disinfected" + std::to_string(m_rubs / rubsPerStage));
        }
        return false;
    }
    void disinfected() {
        postAndTell(m_lastVisitedWound, "disinfected");
        m_activeWounds.remove(m_lastVisitedWound);
        if (!m_activeWounds.empty()) return setCompletionState(partial);
        setIsCured(true);
        setCompletionState(completed);
        post("wound.alldisinfected");  // content listens for "wound." twice
    }
    void failed() {
        // The wound stays in the list, so it can be opened and rubbed again.
        post("failed");
        post("failed.specific", m_lastVisitedWound);  // to the whole scene, despite its name
    }

    // --- Bandages
    void bandagePickedUp() {
        callTray();
        post("bandagepickedup");
    }
    bool isTouchOverTray() { return isOverTray(m_lastVisitedBandage); }
    void bandageOnTray() {
        postAndTell(m_lastVisitedBandage, "bandageremoving");
        // The bandage still counts as active here; carriedAway takes it off the list.
        putOnTray(m_lastVisitedBandage);
    }
    void bandageDropped() {
        dismissTray();
        postAndTell(m_lastVisitedBandage, "bandagedropped");
    }
    void carriedAway(const Object& bandage) override {
        postAndTell(bandage, "bandageremoved");
        m_activeBandages.remove(bandage);
        if (!m_activeBandages.empty()) return setCompletionState(partial);
        setCompletionState(completed);
        post("wound.allbandagesremoved");
    }

    Machine m_machine{*this, table(), "Wounds"};
    ObjectList m_activeWounds, m_activeBandages;
    Object m_zoomedInWound, m_lastVisitedWound, m_lastVisitedBandage;
    int m_rubs = 0;
};

void registerWounds(ControllersFactory& controllers) {
    TrayUser::addType<WoundsController>(controllers, "Wounds");
}

}  // namespace DoctorGame
