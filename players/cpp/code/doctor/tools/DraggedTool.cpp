/*
 * Turns the touches on a tool into drag and release events for a state machine that knows whether
 * the tool is idle, moving or over a target. A drag event runs a guard that looks for a target or
 * checks whether the current one has been left, and subclasses act when a target is entered.
 * Touches on other objects are ignored.
 */
#include "DraggedTool.h"

namespace DoctorGame {

const DraggedTool::Machine::Table& DraggedTool::table() {
    using T = DraggedTool;
    static const Machine::Table table{
        {
            {"ToolIdle", "Basic Tool idle", &T::resting},
            {"ToolNotOverTarget", "Basic Tool moving", &T::pickedUp},
            {"ToolOverTarget", "Basic Tool over a target"},
        },
        {
            {"ToolIdle", "EvDrag", always, nothing, "ToolNotOverTarget"},
            {"ToolIdle", "EvRelease"},
            {"ToolNotOverTarget", "EvDrag", &T::findsTarget, &T::enteringTarget, "ToolOverTarget"},
            {"ToolNotOverTarget", "EvRelease", always, &T::droppingTool, "ToolIdle"},
            {"ToolOverTarget", "EvDrag", &T::hasLeftTarget, &T::exitingTarget, "ToolNotOverTarget"},
            {"ToolOverTarget", "EvRelease", always, &T::droppingOnTarget, "ToolIdle"},
        }};
    return table;
}

DraggedTool::DraggedTool(const ControllerContext& context, Unknown unknown, const std::string& tool)
    : TargetGroupController(context, std::move(unknown)), m_targets(findTargets()) {
    m_tool = require(tool + " object", fullName("tool"));
    // Missing targets only raise an alert; the tool is still made.
    if (m_targets.empty()) xmlError(tool + " targets (" + fullName("target.*") + ") not found");
    takeTouchMessages();
}

void DraggedTool::touchBegan(const Object& object) {
    if (!isTool(object)) return;
    m_lastVisitedTarget = {};
    m_stateMachine.process("EvDrag");
}

void DraggedTool::touchMoved(const Object& object) {
    if (!isTool(object)) return;
    // The group comes first, so that its "enter" is posted before that of a member reached by the
    // same movement.
    toolOverTargetsGroup();
    m_stateMachine.process("EvDrag");
}

void DraggedTool::touchEnded(const Object& object) {
    if (isTool(object)) m_stateMachine.process("EvRelease");
}

// Not a pure test: it stores what it finds, and enteringTarget relies on that.
bool DraggedTool::findsTarget() {
    m_lastVisitedTarget = firstUnderTool(m_activeTargets);
    if (!m_lastVisitedTarget) m_lastVisitedTarget = firstUnderTool(m_targets);
    return bool(m_lastVisitedTarget);
}

// Also for another active target that it has reached, which the next movement enters.
bool DraggedTool::hasLeftTarget() {
    // touchBegan can clear the target while the machine is still over one. A new search then
    // decides, and the tool has left only if nothing is under it.
    if (!m_lastVisitedTarget) return !findsTarget();
    return !isOver(m_tool, m_lastVisitedTarget) || m_activeTargets.first([this](const Object& other) {
        return !same(other, m_lastVisitedTarget) && isOver(m_tool, other);
    });
}

void DraggedTool::exitingTarget() {
    m_lastVisitedTarget = {};
    post("exit");
}

// Only here is the target told of the exit.
void DraggedTool::droppingOnTarget() {
    report(std::exchange(m_lastVisitedTarget, {}), "exit");
    droppingTool();
}

}  // namespace DoctorGame
