#include "DoctorController.h"

namespace DoctorGame {

// "Lamp": between "turnOn" and "turnOff", the activated object under the tool is lit ("enter", "exit"). One
// that stays lit for five seconds gets "visit".
class LampController : public DoctorController {
public:
    explicit LampController(const ControllerContext& context) : DoctorController(context, sentTo("Lamp")) {
        onMessage("activate", [this](const Object& target, const Params&) { m_targets.add(target); });
        onMessage("touchesMoved", [this](const Object&, const Params&) { shine(); });
        onMessage("turnOn", [this](const Params&) { m_lightOn = true, shine(); });
        onMessage("turnOff", [this](const Params&) { m_lightOn = false, exitingTarget(); });
        m_tool = require("Basic Tool object", fullName("tool"));
    }

private:
    static constexpr double secondsToVisit = 5;

    void touchMoved(const Object&) override { shine(); }

    // Targets that overlap take the light from each other, with every movement.
    void shine() {
        if (!m_lightOn) return;
        bool hits = false;
        for (const Object& target : m_targets.all()) {
            if (!isOver(m_tool, target)) continue;
            hits = true;
            if (same(target, m_currentTarget)) continue;
            exitingTarget();
            m_currentTarget = target;
            m_scope.after(secondsToVisit, [this] { setVisited(); });
            postAndTell(target, "enter");
        }
        if (!hits) exitingTarget();
    }

    void exitingTarget() {
        m_scope.cancelTimers();
        if (m_currentTarget) postAndTell(std::exchange(m_currentTarget, {}), "exit");
    }

    void setVisited() {
        m_targets.remove(m_currentTarget);
        if (m_currentTarget) postAndTell(std::exchange(m_currentTarget, {}), "visit");
    }

    ObjectList m_targets;
    Object m_currentTarget;
    bool m_lightOn = false;
};

void registerLamp(ControllersFactory& controllers) { controllers.add<LampController>("Lamp"); }

}  // namespace DoctorGame
