/*
 * Leads the player through two drags for each fracture: the x-ray to find it, then the cast to
 * cover it. The state machine keeps the order, so the cast can be moved only from FractureFound.
 * m_currentFracture links the two halves: isXrayOnFracture() sets it, the cast methods and tray
 * callbacks use it, and it is cleared when the cast is applied or the tray exits.
 * m_fracturePatches gives the worn cast that belongs to it.
 */
#include "Tray.h"

namespace DoctorGame {

// "Fractures": the tool is an x-ray. When it finds an activated target ("enter"), the tray brings the cast,
// "N.patch", which is then dragged onto that fracture ("patch.enter"). Each "N.target.arm" needs a
// "N.patch.arm": the cast as it is worn. Moving the x-ray on, or "cancel", sends the tray away.
class FracturesController : public TrayUser {
public:
    explicit FracturesController(const ControllerContext& context) : TrayUser(context, sentTo("fracture")) {
        onMessage("activate", [this](const Object& fracture, const Params&) { activate(fracture); });
        // The event takes the machine from FractureFound back to Idle. The tray is sent away in
        // either case, whether or not a fracture had been found.
        onMessage("cancel", [this](const Params&) {
            m_machine.process("EvCancelCast");
            sendTrayAway();
        });
        takeTouchMessages();
        m_trayObject = require("Tray object", TrayController::objectId);
        m_tool = require("Xray object", fullName("tool"));
        m_cast = require("Cast object", fullName("patch"));
        setIsCured(true);
        setCompletionState(unused);
        m_machine.start();
    }

private:
    using Machine = StrictStateMachine<FracturesController>;
    static const Machine::Table& table() {
        using T = FracturesController;
        // Idle has no method of its own, because an applied cast and a cancel lead there too, and
        // neither means that the x-ray was dropped; touchEnded() reports that. In FractureFound,
        // any movement of the x-ray hides the tray, even one that stays over the fracture.
        static const Machine::Table table{
            {
                {"Idle", "Xray idle"},
                {"XrayMoving", "Xray moving", &T::xrayPickedUp},
                {"FractureFound", "Fracture Found", &T::found},
                {"CastMoving", "cast moving", &T::castPickedUp},
            },
            {
                {"Idle", "EvXrayMoved", always, nothing, "XrayMoving"},
                {"XrayMoving", "EvXrayMoved", &T::isXrayOnFracture, &T::callTray, "FractureFound"},
                {"XrayMoving", "EvXrayDropped", always, nothing, "Idle"},
                {"FractureFound", "EvCastMoved", always, nothing, "CastMoving"},
                {"FractureFound", "EvCancelCast", always, nothing, "Idle"},
                {"FractureFound", "EvXrayMoved", always, &T::hideTray, "XrayMoving"},
                {"CastMoving", "EvCastMoved", &T::isCastOnFracture, &T::castApplied, "Idle"},
                {"CastMoving", "EvCastDropped", always, nothing, "FractureFound"},
            }};
        return table;
    }

    void activate(const Object& fracture) {
        if (!mayActivate(fracture, "fractures")) return;
        // For "3.target.arm" the own name is "arm", which gives "3.patch.arm". A fracture without
        // that object is reported and not added, so it does not change the cured state.
        const std::string patchId = fullName("patch." + ownName(fracture));
        const Object patch = find(patchId);
        if (!patch) return xmlError("fracture has no cast ! (" + patchId + ").");
        m_activeFractures.add(fracture);
        m_fracturePatches[fracture] = patch;
        setIsCured(false);
    }

    void touchBegan(const Object& object) override { touchMoved(object); }
    void touchMoved(const Object& object) override {
        if (isTool(object)) m_machine.process("EvXrayMoved");
        if (idIs(object, "patch")) m_machine.process("EvCastMoved");
    }
    void touchEnded(const Object& object) override {
        if (isTool(object)) {
            m_machine.process("EvXrayDropped");
            tellAllFractures("tooldropped");
        } else if (idIs(object, "patch")) {
            m_machine.process("EvCastDropped");
            post("patch.tooldropped", m_cast);
            tell(m_currentFracture, "patch.tooldropped");
        }
    }

    // --- The x-ray
    void tellAllFractures(const std::string& word) {
        post(word);
        for (const Object& fracture : m_activeFractures.all()) tell(fracture, word);
    }
    void xrayPickedUp() { tellAllFractures("toolpickedup"); }
    // Unlike the similar test in Bruises, a miss leaves m_currentFracture as it was. After
    // hideTray() the x-ray is moving again, and onTrayExiting() still needs the old fracture to
    // find its patch.
    bool isXrayOnFracture() {
        const Object fracture = firstUnderTool(m_activeFractures);
        if (fracture) m_currentFracture = fracture;
        return bool(fracture);
    }
    // Also reached when the cast is dropped away from the fracture, so "enter" can come more than
    // once for the same one. The tray is not called again then, as callTray belongs to the x-ray's
    // row.
    void found() {
        tell(m_currentFracture, "enter");
        post("enter");
    }

    // --- The cast
    Object currentPatch() { return m_currentFracture ? m_fracturePatches[m_currentFracture] : Object{}; }
    void castPickedUp() {
        tell(m_currentFracture, "patch.toolpickedup");
        post("patch.toolpickedup", m_cast);
        tell(currentPatch(), "patch.toolpickedup");
    }
    // Only the fracture that the x-ray found counts; the cast does not stick to another active
    // one.
    bool isCastOnFracture() { return isOver(m_cast, m_currentFracture); }
    void castApplied() {
        dismissTray();
        tell(m_currentFracture, "patch.enter");
        tell(currentPatch(), "patch.enter");
        post("patch.enter", m_cast);
        // Must come last, since the messages above read m_currentFracture. The exchange empties
        // the field before strikeOff() runs and still passes the fracture on.
        strikeOff(m_activeFractures, std::exchange(m_currentFracture, {}));
    }

    // --- The tray
    void sendTrayAway() {
        // The observer has to be in place before exit(), so that onTrayExiting() is called; that
        // method takes it off again.
        m_tray->setObserver(this);
        m_tray->exit();
    }
    void hideTray() {
        sendTrayAway();
        post("removed", m_trayObject);
    }
    void onTrayEntering() override {
        if (m_currentFracture) post("patch.trayenter." + ownName(m_currentFracture), m_cast);
        post("patch.trayenter", m_cast);
    }
    void onTrayExiting() override {
        post("patch.trayexit", m_cast);
        // The patch is looked up through m_currentFracture, so this has to happen before the field
        // is cleared.
        tell(currentPatch(), "patch.tooldropped");
        m_currentFracture = {};
        m_tray->setObserver(nullptr);
    }

    Machine m_machine{*this, table(), "Fracture"};
    ObjectList m_activeFractures;
    ObjectMap<Object> m_fracturePatches;
    Object m_cast, m_currentFracture;
};

void registerFractures(ControllersFactory& controllers) {
    TrayUser::addType<FracturesController>(controllers, "Fractures");
}

}  // namespace DoctorGame
