/*
 * Lets an ointment be carried to a rash and then counts rubs on a close-up until the rash is
 * cured. Touches of the tool become drag and release events, touches of the close-up become rub
 * events, and the state machine decides which of them matter. m_lastVisitedRash is set by the test
 * that opens the close-up and names the rash that cured() or failed() reports.
 */
#include "DoctorController.h"
#include "StrictStateMachine.h"

namespace DoctorGame {

// "SkinRash": the tool that reaches an activated target posts "enter". Then each touch of the close-up,
// "N.zoomedin.target", is a rub ("cure1" to "cure3"), until it is "cured" or content sends "dismissPopup".
class SkinRashController : public DoctorController {
public:
    explicit SkinRashController(const ControllerContext& context)
        : DoctorController(context, sentTo("snot")) {
        onMessage("activate", [this](const Object& rash, const Params&) {
            if (!mayActivate(rash, "skin rash")) return;
            m_activeRashes.add(rash);
            setIsCured(false);
        });
        onMessage("dismissPopup", [this](const Params&) { m_machine.process("EvAbort"); });
        takeTouchMessages();
        takeZoomedInMessages();
        m_tool = require("Rash tool object", fullName("tool"));
        m_zoomedInRash = require("Zoomed-in rash object", fullName("zoomedin.target"));
        setIsCured(true);
        m_machine.start();
    }

private:
    // Stages come at 50, 100 and 150 rubs. The 200th returns from isLastRub() before the stage is
    // worked out, so there is no "cure4".
    static constexpr int rubsPerRash = 200, rubsPerStage = 50;

    using Machine = StrictStateMachine<SkinRashController>;
    static const Machine::Table& table() {
        using T = SkinRashController;
        // RubbingOintment can be left only by the last rub or by EvAbort. Releasing the tool has
        // no row there, so it does not end the rubbing.
        static const Machine::Table table{
            {
                {"OintmentIdle", "Ointment idle", &T::resting},
                {"HoldingOintment", "Ointment moving", &T::pickedUp},
                {"RubbingOintment", "Rubbing skin rash", &T::opened},
            },
            {
                {"OintmentIdle", "EvDrag", always, nothing, "HoldingOintment"},
                {"OintmentIdle", "EvRelease"},
                {"OintmentIdle", "EvRub"},
                {"HoldingOintment", "EvDrag", &T::isTouchingSkinRash, nothing, "RubbingOintment"},
                {"HoldingOintment", "EvRelease", always, nothing, "OintmentIdle"},
                {"RubbingOintment", "EvRub", &T::isLastRub, &T::cured, "OintmentIdle"},
                {"RubbingOintment", "EvAbort", always, &T::failed, "OintmentIdle"},
            }};
        return table;
    }

    bool isCloseUp(const Object& object) const { return idIs(object, "zoomedin.target"); }
    void touchBegan(const Object& object) override {
        if (isCloseUp(object) && isTouched(m_zoomedInRash)) post("startrub");
        // The start of a touch is handled as a movement too, so it can pick up the tool or count
        // as a rub by itself.
        touchMoved(object);
    }
    void touchMoved(const Object& object) override {
        if (isTool(object)) m_machine.process("EvDrag");
        if (isCloseUp(object)) m_machine.process("EvRub");
    }
    void touchEnded(const Object& object) override {
        if (isTool(object)) m_machine.process("EvRelease");
    }

    void resting() { post("tooldropped"); }
    void pickedUp() {
        post("toolpickedup");
        for (const Object& rash : m_activeRashes.all()) postAbout(rash, "toolpickedup");
    }
    bool isTouchingSkinRash() { return bool(m_lastVisitedRash = firstUnderTool(m_activeRashes)); }
    // Rubs are not kept from an earlier close-up: a rash that was given up at 120 starts again
    // from 0.
    void opened() {
        m_rubs = 0;
        post("enter");
    }
    bool isLastRub() {  // counts it, and reports the stages before
        // A rub counts only while the zoomed-in rash itself is touched. This test changes m_rubs,
        // so asking it twice for one movement would count twice.
        if (!isTouched(m_zoomedInRash)) return false;
        if (++m_rubs == rubsPerRash) return true;
        if (m_rubs % rubsPerStage == 0) {
            qzPrint("Rubbing skin rash stage %d", m_rubs / rubsPerStage);
            post("cure" + std::to_string(m_rubs / rubsPerStage));
        }
        return false;
    }
    void cured() {
        post("cured");
        postAbout(m_lastVisitedRash, "cured");
        m_activeRashes.remove(m_lastVisitedRash);
        if (!m_activeRashes.empty()) return;
        post("allcured");
        setIsCured(true);
    }
    // The rash stays in m_activeRashes, so the ointment can open it again.
    void failed() {
        post("failed");
        postAbout(m_lastVisitedRash, "failed");
    }

    // Built before the fields below it, so it is started only in the constructor body, when they
    // all exist.
    Machine m_machine{*this, table(), "SkinRash"};
    ObjectList m_activeRashes;
    Object m_zoomedInRash, m_lastVisitedRash;
    int m_rubs = 0;
};

void registerSkinRash(ControllersFactory& controllers) { controllers.add<SkinRashController>("SkinRash"); }

}  // namespace DoctorGame
