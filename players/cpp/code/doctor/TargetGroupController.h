#pragma once

#include "DoctorController.h"

namespace DoctorGame {

// Targets may be activated as members of a group, the object "targetsgroup.G". The tool that comes over it
// posts "G.enter" and "N.G.enter"; when all members are done, "allvisited" and "exit" follow in both forms.
class TargetGroupController : public DoctorController {
protected:
    using DoctorController::DoctorController;

    // To the group that the first parameter names, if there is one. `what` names it in an alert.
    void addToGroup(const Object& target, const Params& params, const std::string& what);
    Object groupOf(const Object& target) { return m_groupOfTarget[target]; }
    void removeGroupFromList(Object group);  // one member is done; nothing for null

    // The group that the tool enters stays the current one until a group is done, or the tool is let go.
    void toolOverTargetsGroup();
    void leaveGroup();         // "G.exit", "N.G.exit", "common.exit"
    void leaveGroupBriefly();  // "G.exit" alone
    Object m_currentGroup;

private:
    void postAboutGroup(const Object& group, const std::string& word, const Object& sender) const;

    ObjectMap<Object> m_groupOfTarget;
    ObjectMap<int> m_remainingInGroup;
};

}  // namespace DoctorGame
