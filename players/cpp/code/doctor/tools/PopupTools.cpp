/*
 * Runs two kinds of tool that are carried to a target and then rubbed in its close-up. PopupTool
 * holds what they share: touches become events for a state machine that goes from Idle through
 * Moving to Rubbing, where drags and rubs lead to the rub() of the subclass. When rub() has seen
 * enough strokes, it calls visit(), restarts the machine and lets finishIfAllVisited() check
 * whether targets remain. m_lastVisitedTarget carries the target from the test that found it to
 * the reports that follow.
 */
#include "RubbingHelperController.h"
#include "StrictStateMachine.h"

namespace DoctorGame {

// A tool that is rubbed in a close-up. Content opens that when the tool comes onto an activated target
// ("enter"), and closes it at "visit", or at "failed" after it has cancelled the rubbing itself.
class PopupTool : public DoctorController {
protected:
    using Machine = StrictStateMachine<PopupTool>;

    // Members are built in the order of their declaration, m_machine before m_type, so the machine
    // gets the parameter and not the field. Each subclass starts the machine in its own
    // constructor; from this one, its overrides could not be reached yet.
    PopupTool(const ControllerContext& context, const char* type, const char* statePrefix)
        : DoctorController(context, sentTo(type)),
          m_machine(*this, table(), type, statePrefix),
          m_type(type) {
        takeTouchMessages();
        onMessage("rubbingSensitivity",
                  [this](const Params& params) { m_rubbing.handleRubbingSensitivity(params); });
        m_tool = require(m_type + " tool object", fullName("tool"));
        setIsCured(true);
    }

    virtual bool movesTool(const Object& object) const = 0;
    virtual bool isZoomedInTarget(const Object& object) const = 0;
    virtual bool isPartOfPopup(const Object& object) const { return isZoomedInTarget(object); }
    virtual void rub() = 0;  // any movement in the close-up

    void activateTarget(const Object& target) {
        if (!mayActivate(target, m_type)) return;
        m_activeTargets.add(target);
        setIsCured(false);
    }
    void visit() {
        report(m_lastVisitedTarget, "visit");
        m_activeTargets.remove(m_lastVisitedTarget);
        m_canOpenPopup = false;
        // A timer from an earlier visit would end the pause too soon. With visits at 0 and 0.6
        // seconds and a new touch between them, the first timer would fire at 1.0, only 0.4
        // seconds after the second visit.
        m_scope.cancelTimers();
        m_scope.after(1, [this] { m_canOpenPopup = true; });
    }
    // Relies on visit() having removed the target. Called before it, the list would still hold the
    // last one and "allvisited" would not be posted.
    void finishIfAllVisited() {
        if (!m_activeTargets.empty()) return;
        post("allvisited");
        setIsCured(true);
    }

    Machine m_machine;
    RubbingHelperController m_rubbing;
    Object m_lastVisitedTarget;  // whose close-up is open
    int64_t m_strokes = 0;       // in that close-up

private:
    static const Machine::Table& table() {
        using T = PopupTool;
        // Both tools share this table, which is built at first use. T::rub is virtual, so the
        // pointer to it reaches the override in the subclass. There is no row for a finished
        // close-up: rub() restarts the machine itself.
        static const Machine::Table table{{
                                              {"Idle", "tool idle", &T::resting},
                                              {"Moving", "tool moving", &T::pickedUp},
                                              {"Rubbing", "Rubbing target", &T::opened},
                                          },
                                          {
                                              {"Idle", "EvDrag", always, nothing, "Moving"},
                                              {"Idle", "EvRelease"},
                                              {"Idle", "EvRub"},
                                              {"Moving", "EvDrag", &T::isTouchingTarget, nothing, "Rubbing"},
                                              {"Moving", "EvRelease", always, nothing, "Idle"},
                                              {"Rubbing", "EvDrag", always, &T::rub},
                                              {"Rubbing", "EvRub", always, &T::rub},
                                              {"Rubbing", "EvRelease"},
                                              {"Rubbing", "EvAbort", always, &T::failed, "Idle"},
                                          }};
        return table;
    }

    void touchBegan(const Object& object) override {
        m_canOpenPopup = true;
        if (movesTool(object) || isZoomedInTarget(object)) m_machine.process("EvDrag");
    }
    void touchMoved(const Object& object) override {
        if (movesTool(object))
            m_machine.process("EvDrag");
        else if (isPartOfPopup(object))
            m_machine.process("EvRub");
    }
    void touchEnded(const Object& object) override {
        if (movesTool(object)) m_machine.process("EvRelease");
    }

    // This test also stores what it finds. During the pause, && stops before the assignment and
    // m_lastVisitedTarget keeps its value; otherwise it becomes the target found, or null. No row
    // of Rubbing asks it, so the target stays the same while the close-up is open.
    bool isTouchingTarget() {
        return m_canOpenPopup &&
               (m_lastVisitedTarget = m_rubbing.firstRubbed(m_creative, m_tool, m_activeTargets));
    }
    void resting() { post("tooldropped"); }
    void pickedUp() {
        post("toolpickedup");
        for (const Object& target : m_activeTargets.all()) postAbout(target, "toolpickedup");
    }
    void opened() {
        m_strokes = 0;
        postAndTell(m_lastVisitedTarget, "enter");
    }
    // The target stays in m_activeTargets, so it can be opened again, and there is no pause as
    // after visit().
    void failed() {
        post("failed");
        postAbout(m_lastVisitedTarget, "failed");
    }

    const std::string m_type;
    ObjectList m_activeTargets;
    bool m_canOpenPopup = true;  // not for a second after a visit, unless a new touch begins
};

// "BasicToolWithPopup": the close-up is done when each "N.miniTarget.…" activated in it has had one stroke.
// "cancelPopup" gives up. Objects are known by how their ids begin: "N.toolShadow" is the tool, too.
class BasicToolWithPopupController : public PopupTool {
public:
    explicit BasicToolWithPopupController(const ControllerContext& context)
        : PopupTool(context, "BasicToolWithPopup", "BasicToolWithPopup") {
        onMessage("activate", [this](const Object& object, const Params&) {
            isZoomedInTarget(object) ? m_activeZoomedInTargets.add(object) : activateTarget(object);
        });
        onMessage("cancelPopup", [this](const Params&) {
            // Mini targets left over from this close-up would otherwise have to be rubbed in the
            // next one as well.
            m_activeZoomedInTargets.clear();
            m_machine.process("EvAbort");
        });
        m_machine.start();
    }

private:
    bool movesTool(const Object& object) const override { return idBegins(object, "tool"); }
    bool isZoomedInTarget(const Object& object) const override { return idBegins(object, "miniTarget."); }
    bool isPartOfPopup(const Object& object) const override {
        return isZoomedInTarget(object) || idBegins(object, "popup");
    }

    // Takes at most one mini target off the list per call. With three activated, the first two
    // strokes return early and the third goes on to visit(). The machine restarts before
    // "allvisited" can be posted; in RubbingWithPopup it restarts after.
    void rub() override {
        const Object rubbed = m_rubbing.firstRubbed(m_creative, m_tool, m_activeZoomedInTargets);
        if (!rubbed) return;
        tell(rubbed, "visit");
        m_activeZoomedInTargets.remove(rubbed);
        if (!m_activeZoomedInTargets.empty()) return;
        visit();
        m_machine.start();
        finishIfAllVisited();
    }

    ObjectList m_activeZoomedInTargets;
};

// "RubbingWithPopup": the close-up has one area, "N.rubbing.target", that needs the strokes of
// "rubbingSensitivity". Stages are reported as "cure1", "cure2" and so on. "cancelRubbing" gives up.
class RubbingWithPopupController : public PopupTool {
public:
    explicit RubbingWithPopupController(const ControllerContext& context)
        : PopupTool(context, "RubbingWithPopup", "WithPopup"),
          m_zoomedInTarget(require("Zoomed-in RubbingWithPopup object", fullName("rubbing.target"))) {
        onMessage("activate", [this](const Object& target, const Params&) { activateTarget(target); });
        onMessage("cancelRubbing", [this](const Params&) { m_machine.process("EvAbort"); });
        m_machine.start();
    }

private:
    bool movesTool(const Object& object) const override { return isTool(object); }
    bool isZoomedInTarget(const Object& object) const override { return idIs(object, "rubbing.target"); }

    void rub() override {
        if (!m_rubbing.isRubbingTarget(m_creative, m_tool, m_zoomedInTarget)) return;
        // If five strokes are needed, the first four go on to stageAt(), where 0 means that there
        // is no stage to report, and the fifth ends the close-up. opened() sets the count back to
        // 0.
        if (++m_strokes >= m_rubbing.strokesNeeded()) {
            visit();
            finishIfAllVisited();
            m_machine.start();
        } else if (const int64_t stage = m_rubbing.stageAt(m_strokes)) {
            qzPrint("RubbingWithPopup target stage %s", std::to_string(stage).c_str());
            postAndTell(m_lastVisitedTarget, "cure" + std::to_string(stage));
        }
    }

    Object m_zoomedInTarget;
};

void registerPopupTools(ControllersFactory& controllers) {
    controllers.add<BasicToolWithPopupController>("BasicToolWithPopup");
    controllers.add<RubbingWithPopupController>("RubbingWithPopup");
}

}  // namespace DoctorGame
