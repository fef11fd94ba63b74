#pragma once

#include "StrictStateMachine.h"
#include "TargetGroupController.h"

namespace DoctorGame {

// A tool that is dragged over its targets, which it finds when it is made. Posts "exit" when it leaves one,
// and "tooldropped". Subclasses say what picking it up and entering a target mean, and start the machine.
class DraggedTool : public TargetGroupController {
protected:
    using Machine = StrictStateMachine<DraggedTool>;
    // `tool` names it in alerts about missing objects.
    DraggedTool(const ControllerContext& context, Unknown unknown, const std::string& tool);

    virtual void resting() {}
    virtual void pickedUp() = 0;  // also each time that it has left a target
    virtual void enteringTarget() = 0;
    void touchBegan(const Object& object) override;
    void touchMoved(const Object& object) override;
    void touchEnded(const Object& object) override;

    Machine m_stateMachine{*this, table(), "BasicTool"};
    ObjectList m_activeTargets;  // they win where targets overlap
    Object m_lastVisitedTarget;  // the one under the tool

private:
    static const Machine::Table& table();
    bool findsTarget();
    bool hasLeftTarget();
    void exitingTarget();
    void droppingTool() { post("tooldropped"); }
    void droppingOnTarget();

    ObjectList m_targets;
};

}  // namespace DoctorGame
